# What each folder's CMakeLists.txt calls: the four kinds of target, and the ways in for assets and for screens.

set(QT_QML_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/qml)
set(VELKORA_TEST_TIMEOUT 600 CACHE STRING "Seconds after which a test counts as hung")

# Two precompiled headers for all targets: "core" for code without a window, "quick" for the rest.
function(_velkora_precompiled kind)
    cmake_parse_arguments(arg "" "" "HEADERS;USES" ${ARGN})
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/precompiled_${kind}.cpp CONTENT "")
    add_library(precompiled_${kind} OBJECT ${CMAKE_BINARY_DIR}/precompiled_${kind}.cpp)
    set_target_properties(precompiled_${kind} PROPERTIES AUTOMOC OFF)
    target_link_libraries(precompiled_${kind} PUBLIC ${arg_USES})
    target_precompile_headers(precompiled_${kind} PRIVATE ${arg_HEADERS})
endfunction()

set(core_headers <QCoreApplication> <QDateTime> <QDebug> <QDir> <QHash> <QJsonObject> <QPointer> <QTcpSocket> <QUrl>
    <QVariant> <any> <functional> <map> <memory> <optional> <google/protobuf/message.h>
    <google/protobuf/generated_message_reflection.h> <google/protobuf/extension_set.h>)
_velkora_precompiled(core HEADERS ${core_headers} USES Qt6::Network)
_velkora_precompiled(quick HEADERS ${core_headers} <QAbstractListModel> <QQmlEngine> <QQuickItem> <QQuickWindow>
    USES Qt6::Quick)

function(_velkora_common target with_window)
    target_include_directories(${target} PUBLIC ${CMAKE_SOURCE_DIR}/app)
    if(with_window)
        target_link_libraries(${target} PUBLIC Qt6::Quick)
        target_precompile_headers(${target} REUSE_FROM precompiled_quick)
    else()
        target_link_libraries(${target} PUBLIC Qt6::Network)
        target_precompile_headers(${target} REUSE_FROM precompiled_core)
    endif()
endfunction()

# velkora_library(NAME [WINDOW] SOURCES ... USES ...): plain C++.
function(velkora_library name)
    cmake_parse_arguments(arg "WINDOW" "" "SOURCES;USES" ${ARGN})
    qt_add_library(${name} STATIC ${arg_SOURCES})
    target_link_libraries(${name} PUBLIC ${arg_USES})
    _velkora_common(${name} ${arg_WINDOW})
endfunction()

# velkora_module(NAME URI Velkora.Xyz SOURCES ... LAYOUTS ... IMPORTS ... USES ...): C++ with QML types and layouts.
function(velkora_module name)
    cmake_parse_arguments(arg "" "URI" "SOURCES;LAYOUTS;IMPORTS;USES" ${ARGN})
    qt_add_library(${name} STATIC)
    set_property(DIRECTORY PROPERTY VELKORA_MODULE ${name})
    set_target_properties(${name} PROPERTIES QT_QMLCACHEGEN_ARGUMENTS --only-bytecode)
    foreach(layout IN LISTS arg_LAYOUTS) # whatever folder a layout lies in, its module knows it by its name
        cmake_path(GET layout FILENAME file)
        set_source_files_properties(${layout} PROPERTIES QT_RESOURCE_ALIAS ${file})
    endforeach()
    qt_add_qml_module(${name} URI ${arg_URI} VERSION 1.0 RESOURCE_PREFIX /qt/qml NO_PLUGIN
        DEPENDENCIES QtQuick IMPORTS ${arg_IMPORTS} SOURCES ${arg_SOURCES} QML_FILES ${arg_LAYOUTS})
    get_target_property(compiled_layouts ${name} SOURCES) # small files, quicker as one
    list(FILTER compiled_layouts INCLUDE REGEX "/qmlcache/")
    set_source_files_properties(${compiled_layouts} PROPERTIES UNITY_GROUP layouts)
    set_target_properties(${name} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
    foreach(source IN LISTS arg_SOURCES) # the generated type registration includes headers without their folder
        cmake_path(ABSOLUTE_PATH source)
        cmake_path(GET source PARENT_PATH folder)
        target_include_directories(${name} PRIVATE ${folder})
    endforeach()
    target_link_libraries(${name} PUBLIC ${arg_USES})
    _velkora_common(${name} TRUE)
endfunction()

# velkora_program(NAME [WINDOW] SOURCES ... USES ...)
function(velkora_program name)
    cmake_parse_arguments(arg "WINDOW" "" "SOURCES;USES" ${ARGN})
    add_executable(${name} ${arg_SOURCES})
    target_link_libraries(${name} PUBLIC ${arg_USES})
    _velkora_common(${name} ${arg_WINDOW})
endfunction()

# velkora_test(NAME [WINDOW] SOURCES ... USES ...): the program test_NAME, known to ctest as NAME.
function(velkora_test name)
    velkora_program(test_${name} ${ARGN})
    target_link_libraries(test_${name} PUBLIC Qt6::Test)
    set_source_files_properties(${CMAKE_CURRENT_BINARY_DIR}/test_${name}_autogen/mocs_compilation.cpp
        PROPERTIES SKIP_PRECOMPILE_HEADERS ON) # mostly empty: a test's own file includes its moc output
    add_test(NAME ${name} COMMAND test_${name})
    set_tests_properties(${name} PROPERTIES TIMEOUT ${VELKORA_TEST_TIMEOUT}
        ENVIRONMENT "QT_QPA_PLATFORM=offscreen;QT_QUICK_BACKEND=software;QT_SCALE_FACTOR=1")
endfunction()

# velkora_assets(FOLDER): makes a folder of pictures or sounds reachable by assetPath("FOLDER/...").
function(velkora_assets folder)
    file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/assets)
    file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR}/${folder} ${CMAKE_BINARY_DIR}/assets/${folder} SYMBOLIC)
    set_property(GLOBAL APPEND PROPERTY VELKORA_ASSETS ${CMAKE_CURRENT_SOURCE_DIR}/${folder})
endfunction()

# velkora_parts_folder(screens/xyz): makes a folder part of the client. It brings one module, Velkora.Xyz, and
# addXyzParts() in XyzParts.h.
macro(velkora_parts_folder folder)
    add_subdirectory(${folder})
    list(APPEND parts_folders ${folder})
endmacro()

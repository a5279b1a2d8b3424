cmake_minimum_required(VERSION 3.25)

file(GLOB_RECURSE sources ${ROOT}/app/*.h ${ROOT}/app/*.cpp ${ROOT}/hall/*.h ${ROOT}/hall/*.cpp
    ${ROOT}/tests/*.h ${ROOT}/tests/*.cpp ${ROOT}/bench/*.h ${ROOT}/bench/*.cpp)
find_program(clang_format NAMES clang-format-14 clang-format)
execute_process(COMMAND ${clang_format} --version OUTPUT_VARIABLE version)
if(NOT version MATCHES "version 14\\.")
    message("Skipped: it takes clang-format 14, others format differently.")
    return()
endif()
execute_process(COMMAND ${clang_format} --dry-run --Werror ${sources} RESULT_VARIABLE result)
if(NOT result EQUAL 0)
    message(FATAL_ERROR "These files aren't formatted: ${clang_format} -i FILE does it.")
endif()

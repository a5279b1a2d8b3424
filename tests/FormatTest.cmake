cmake_minimum_required(VERSION 3.25)

file(GLOB_RECURSE sources ${ROOT}/app/*.h ${ROOT}/app/*.cpp ${ROOT}/hall/*.h ${ROOT}/hall/*.cpp
    ${ROOT}/tests/*.h ${ROOT}/tests/*.cpp ${ROOT}/bench/*.h ${ROOT}/bench/*.cpp)
execute_process(COMMAND clang-format-14 --dry-run --Werror ${sources} RESULT_VARIABLE result)
if(NOT result EQUAL 0)
    message(FATAL_ERROR "These files aren't formatted: clang-format-14 -i FILE does it.")
endif()

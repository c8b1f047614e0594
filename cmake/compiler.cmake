# Chooses the compiler, unless somebody has named one. Read before `project`.

set(install_compiler "Run ./play or ./test, or: apt-get install clang-19 libclang-rt-19-dev")
if(NOT CMAKE_CXX_COMPILER AND NOT DEFINED ENV{CXX})
    find_program(CLANG clang++-19)
    if(NOT CLANG)
        message(FATAL_ERROR "The game is built with clang 19, which is not installed. ${install_compiler}")
    endif()
    set(CMAKE_CXX_COMPILER ${CLANG})
endif()

function(check_compiler)
    if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
        message(FATAL_ERROR "The game is built with clang 19, not with ${CMAKE_CXX_COMPILER_ID} "
            "${CMAKE_CXX_COMPILER_VERSION}: g++ 12 miscompiles several shapes of co_await without a warning. "
            "Unset CXX and remove this build folder. ${install_compiler}")
    endif()
endfunction()

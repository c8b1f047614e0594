# Compiler, linker and cache: what keeps the build short, and the warnings that count as errors.

find_program(CCACHE ccache)
if(CCACHE)
    # Paths inside the tree are hashed relative to it, so that a second checkout hits the same cache.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-fdiagnostics-color -ffp-contract=off)
set(warnings -Wall -Wextra -Wpedantic -Wnon-virtual-dtor -Woverloaded-virtual -Winvalid-pch)
if(SANITIZE)
    # Higher levels take minutes on sanitised coroutines.
    add_compile_options(-O0 -g1 -fsanitize=address,undefined -fno-sanitize-recover=undefined)
    add_compile_options(${warnings} -Werror)
    add_link_options(-fsanitize=address,undefined)
else()
    # Some faults show only to the optimiser, but g++ 12 also sees overlaps, overflows and unset values in
    # std::string that are not there. So these stay silent, and no warning keeps anyone from playing.
    add_compile_options(${warnings} -Wno-restrict -Wno-array-bounds -Wno-maybe-uninitialized
        -Wno-stringop-overflow -Wno-stringop-overread)
endif()
find_package(Threads REQUIRED)

# Programs export their functions, so that the stack traces of the log can name them.
set(CMAKE_ENABLE_EXPORTS ON)

# What every file reads, parsed once: for the modules, and with the test framework for the tests.
find_package(fmt REQUIRED)
find_package(GTest REQUIRED)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/precompiled.cpp CONTENT "")
add_library(precompiled STATIC ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_precompile_headers(precompiled PRIVATE <precompiled.h>)
target_include_directories(precompiled PRIVATE ${CMAKE_SOURCE_DIR}/cmake)
target_link_libraries(precompiled PRIVATE fmt::fmt)
add_library(precompiled_tests STATIC ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_precompile_headers(precompiled_tests PRIVATE <precompiled.h> <gmock/gmock.h> <gtest/gtest.h>)
target_include_directories(precompiled_tests PRIVATE ${CMAKE_SOURCE_DIR}/cmake)
target_link_libraries(precompiled_tests PRIVATE fmt::fmt GTest::gmock)

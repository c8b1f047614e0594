# Flags, linker and cache: what keeps the build short, and the warnings that count as errors.

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-fdiagnostics-color -ffp-contract=off)
add_compile_options(-Wall -Wextra -Wpedantic -Wnon-virtual-dtor -Woverloaded-virtual -Winvalid-pch)
# Records are filled by the names of their fields, and the rest keep their defaults.
add_compile_options(-Wno-missing-designated-field-initializers)
# The standard library's own std::stable_sort calls what it has marked as deprecated.
add_compile_options(-Wno-deprecated-declarations)
if(SANITIZE)
    # Higher levels take minutes on sanitised coroutines. The same -fPIC for all lets them share one
    # precompiled header.
    set(CMAKE_CXX_FLAGS_DEBUG "")
    add_compile_options(-O0 -g1 -fPIC -Werror -fsanitize=address,undefined -fno-sanitize-recover=undefined)

    # Shared libraries keep the test programs small, and a change relinks only its own library. With the
    # sanitizers' code in one as well, a library that misses a function fails to link.
    set(BUILD_SHARED_LIBS ON)
    set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=libclang_rt.asan-${CMAKE_SYSTEM_PROCESSOR}.so
        OUTPUT_VARIABLE sanitizer_library OUTPUT_STRIP_TRAILING_WHITESPACE)
    cmake_path(GET sanitizer_library PARENT_PATH sanitizer_folder)
    add_link_options(-fsanitize=address,undefined -shared-libsan LINKER:-rpath,${sanitizer_folder} LINKER:-z,defs)
elseif(FUZZ)
    # A fuzzer lives on speed. The checks of each pointer are what makes coroutines slow to optimise, and the address
    # sanitizer finds most of what they would; the standard library checks indices and empty optionals.
    set(CMAKE_CXX_FLAGS_DEBUG "")
    add_compile_options(-O1 -g1 -fno-omit-frame-pointer -D_GLIBCXX_ASSERTIONS -fsanitize=address,undefined
        -fno-sanitize=null,alignment,object-size,pointer-overflow,vptr,function
        -fsanitize-coverage=inline-8bit-counters,pc-table)
    add_link_options(-fsanitize=address,undefined)
endif()
find_package(Threads REQUIRED)

# Programs export their functions, so that the stack traces of the log can name them.
set(CMAKE_ENABLE_EXPORTS ON)

# What every file reads, parsed once: for the modules, and with the test framework for the tests.
find_package(fmt REQUIRED)
find_package(GTest REQUIRED)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/precompiled.cpp CONTENT "")
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS cmake/precompiled.txt)
file(STRINGS cmake/precompiled.txt common_headers REGEX "^<")

# CMake would name the header as well, by a full path that keeps a second checkout from the cache.
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)

# A package's files keep the dates of their making, so their times don't tell whether an update has changed them.
add_compile_options(-fpch-validate-input-files-content)

function(precompile name)
    add_library(${name} STATIC ${CMAKE_BINARY_DIR}/precompiled.cpp)
    target_precompile_headers(${name} PRIVATE ${ARGN})
    target_link_libraries(${name} PRIVATE fmt::fmt GTest::gmock)
    # A precompiled header holds the path of its checkout. The cache looks at this list in its place.
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum CONTENT "${ARGN}")
endfunction()
precompile(precompiled ${common_headers})
precompile(precompiled_tests ${common_headers} <gmock/gmock.h> <gtest/gtest.h>)

# Set after the precompiled headers, which must not come from another checkout.
find_program(CCACHE ccache)
if(CCACHE)
    # Paths inside the tree are hashed relative to it, so that a second checkout hits the same cache.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

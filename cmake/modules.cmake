# A folder with a CMakeLists.txt is a library, a test program or a program. It is found by itself, and takes the
# files below it, but for those of folders with a CMakeLists.txt of their own.

set_property(GLOBAL PROPERTY MODULE_TABLE "")
cmake_host_system_information(RESULT cores QUERY NUMBER_OF_LOGICAL_CORES)

function(add_folders_below top)
    file(GLOB_RECURSE lists CONFIGURE_DEPENDS ${top}/CMakeLists.txt)
    foreach(list ${lists})
        cmake_path(GET list PARENT_PATH folder)
        add_subdirectory(${folder})
    endforeach()
endfunction()

function(own_sources result)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
    file(GLOB_RECURSE lists */CMakeLists.txt)
    list(REMOVE_ITEM lists ${CMAKE_CURRENT_LIST_FILE})
    foreach(list ${lists})
        cmake_path(GET list PARENT_PATH folder)
        list(FILTER sources EXCLUDE REGEX "^${folder}/")
    endforeach()
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# Gives a target the calling folder's files, one compilation for each folder: headers are then read once a folder.
# CMake's own unity build would name the files by their full paths, and no second checkout would hit the cache.
function(compile_by_folder target)
    own_sources(sources)
    if(FILE_BY_FILE)
        target_sources(${target} PRIVATE ${sources})
        return()
    endif()
    set(folders "")
    foreach(source ${sources})
        file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${source})
        cmake_path(GET path PARENT_PATH folder)
        string(REPLACE "/" "_" folder ${folder})
        list(APPEND folders ${folder})
        string(APPEND includes_of_${folder} "#include \"${path}\"\n")
    endforeach()
    list(REMOVE_DUPLICATES folders)
    foreach(folder ${folders})
        file(CONFIGURE OUTPUT ${folder}.cpp CONTENT "${includes_of_${folder}}")
        target_sources(${target} PRIVATE ${CMAKE_CURRENT_BINARY_DIR}/${folder}.cpp)
    endforeach()
    target_compile_options(${target} PRIVATE -iquote ${CMAKE_SOURCE_DIR})
endfunction()

# `module(board USES foundation engine_core)` is a library. The layer check refuses an #include of anything but the
# named modules and what those use. LINKS names libraries from outside. A header in one of the folders of ORDER
# includes none of a later one. OPTIMISED is for code that is too slow to be tested otherwise.
function(module name)
    cmake_parse_arguments(ARG "OPTIMISED" "" "USES;LINKS;ORDER" ${ARGN})
    add_library(${name})
    compile_by_folder(${name})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ARG_USES} ${ARG_LINKS})
    if(ARG_OPTIMISED AND SANITIZE)
        target_compile_options(${name} PRIVATE -O2)
    else()
        target_precompile_headers(${name} REUSE_FROM precompiled)
    endif()
    file(RELATIVE_PATH folder ${CMAKE_SOURCE_DIR}/src ${CMAKE_CURRENT_SOURCE_DIR})
    list(JOIN ARG_USES " " uses)
    list(JOIN ARG_ORDER " " order)
    set_property(GLOBAL APPEND PROPERTY MODULE_TABLE "${name} ${folder} ${uses} | ${order}")
endfunction()

# `program(board_run USES tools)` makes a program of board_run.cpp.
function(program name)
    cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
    add_executable(${name} ${name}.cpp)
    target_precompile_headers(${name} REUSE_FROM precompiled)
    target_link_libraries(${name} PRIVATE ${ARG_USES})
endfunction()

# `test_library(board_test_support USES board)`, in a folder named support, is what several test programs or
# benchmarks share. They include its headers as "support/NAME.h".
function(test_library name)
    cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
    add_library(${name})
    compile_by_folder(${name})
    target_precompile_headers(${name} REUSE_FROM precompiled_tests)
    target_include_directories(${name} PUBLIC ${CMAKE_CURRENT_SOURCE_DIR}/..)
    target_link_libraries(${name} PUBLIC ${ARG_USES} GTest::gmock)
endfunction()

# `module_tests(board USES board)` is the program board_tests, which `./test board` runs. ASSETS has the game's
# assets built before it.
function(module_tests name)
    cmake_parse_arguments(ARG "ASSETS" "" "USES;LINKS" ${ARGN})
    add_executable(${name}_tests)
    compile_by_folder(${name}_tests)
    target_precompile_headers(${name}_tests REUSE_FROM precompiled_tests)
    target_include_directories(${name}_tests PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
    target_link_libraries(${name}_tests PRIVATE ${ARG_USES} ${ARG_LINKS} test_support GTest::gtest_main)
    if(ARG_ASSETS)
        add_dependencies(${name}_tests assets)
    endif()

    # Each core takes a share of the program's tests.
    own_sources(sources)
    list(LENGTH sources shares)
    if(shares GREATER cores)
        set(shares ${cores})
    endif()
    foreach(share RANGE 1 ${shares})
        math(EXPR index "${share} - 1")
        add_test(NAME ${name}.${share} COMMAND ${name}_tests --gtest_brief=1)
        set_tests_properties(${name}.${share} PROPERTIES
            ENVIRONMENT "GTEST_TOTAL_SHARDS=${shares};GTEST_SHARD_INDEX=${index}")
    endforeach()
endfunction()

function(check_layers)
    get_property(table GLOBAL PROPERTY MODULE_TABLE)
    string(REPLACE ";" "\n" table "${table}")
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/layers.txt CONTENT "${table}\n")
    find_program(PYTHON3 python3 REQUIRED)
    add_custom_target(layers ALL
        COMMAND ${PYTHON3} ${CMAKE_SOURCE_DIR}/checks/layers.py ${CMAKE_BINARY_DIR}/layers.txt ${CMAKE_SOURCE_DIR}/src
        COMMENT "Checking that no include breaks the order of the layers" VERBATIM)
    add_test(NAME layer_check COMMAND ${PYTHON3} ${CMAKE_SOURCE_DIR}/checks/layers_test.py)
endfunction()

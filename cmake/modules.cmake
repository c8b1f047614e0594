# One library per folder. `module(board USES foundation engine_core)` builds every source below the calling
# folder, and the layer check refuses an #include of anything but the named modules and what those use.

set_property(GLOBAL PROPERTY MODULE_TABLE "")

function(module name)
    cmake_parse_arguments(ARG "" "" "USES;LINKS;EXCEPT" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
    foreach(folder ${ARG_EXCEPT})
        list(FILTER sources EXCLUDE REGEX "^${CMAKE_CURRENT_SOURCE_DIR}/${folder}/")
    endforeach()
    add_library(${name} STATIC ${sources})
    set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_precompile_headers(${name} REUSE_FROM precompiled)
    target_link_libraries(${name} PUBLIC ${ARG_USES} ${ARG_LINKS})
    file(RELATIVE_PATH folder ${CMAKE_SOURCE_DIR}/src ${CMAKE_CURRENT_SOURCE_DIR})
    list(JOIN ARG_USES " " uses)
    set_property(GLOBAL APPEND PROPERTY MODULE_TABLE "${name} ${folder} ${uses}")
endfunction()

# `module_tests(board USES board)` builds the tests below the calling folder into one program, board_tests. ASSETS
# has the game's assets built before it.
function(module_tests name)
    cmake_parse_arguments(ARG "ASSETS" "" "USES;LINKS;EXCEPT" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
    foreach(folder ${ARG_EXCEPT})
        list(FILTER sources EXCLUDE REGEX "^${CMAKE_CURRENT_SOURCE_DIR}/${folder}/")
    endforeach()
    add_executable(${name}_tests ${sources})
    target_precompile_headers(${name}_tests REUSE_FROM precompiled_tests)
    target_link_libraries(${name}_tests PRIVATE ${ARG_USES} ${ARG_LINKS} test_support GTest::gmock GTest::gtest_main)
    if(ARG_ASSETS)
        add_dependencies(${name}_tests assets)
    endif()
    add_test(NAME ${name} COMMAND ${name}_tests)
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

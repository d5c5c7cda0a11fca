# Makes a library of all sources in this folder. `main.cpp` becomes the program pomerium-NAME, `tests/` a test program.
#     module(NAME libraries… [QT] [TEST_WITH libraries…] [TEST_COMMAND command…] [TEST_PARTS number])
# QT runs Qt's meta-object compiler. TEST_COMMAND starts the test program, for example in a virtual screen. With
# TEST_PARTS, so many processes share the tests.
function(module name)
  cmake_parse_arguments(PARSE_ARGV 1 option "QT" "TEST_PARTS" "TEST_COMMAND;TEST_WITH")
  set(folder ${CMAKE_CURRENT_SOURCE_DIR})
  # Relative, as the checkout's own path may contain "tests"
  file(GLOB_RECURSE sources RELATIVE ${folder} CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
  set(tests ${sources})
  list(FILTER sources EXCLUDE REGEX "(^|/)(tests/|main.cpp$)")
  list(FILTER tests INCLUDE REGEX "(^|/)tests/.*cpp$")

  add_library(${name} STATIC ${sources})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX AUTOMOC "${option_QT}")
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${option_UNPARSED_ARGUMENTS})

  if(EXISTS ${folder}/main.cpp)
    add_executable(${name}_program ${folder}/main.cpp)
    set_target_properties(${name}_program PROPERTIES OUTPUT_NAME pomerium-${name})
    target_link_libraries(${name}_program PRIVATE ${name})
  endif()
  if(tests AND BUILD_TESTING)
    add_executable(${name}_tests ${tests})
    set_target_properties(${name}_tests PROPERTIES AUTOMOC "${option_QT}")
    target_link_libraries(${name}_tests PRIVATE ${name} ${option_TEST_WITH} GTest::gmock GTest::gtest_main)
    add_suite(${name} ${name}_tests "${option_TEST_PARTS}" "${option_TEST_COMMAND}")
  endif()
endfunction()

# Registers a test program. The longest suites are divided among several processes, which run side by side: NAME-0,
# NAME-1, … `command` starts the program; only tests with a window have one.
function(add_suite name program parts command)
  if(NOT parts)
    set(parts 1)
  endif()
  math(EXPR last "${parts} - 1")
  foreach(part RANGE ${last})
    set(test ${name})
    if(parts GREATER 1)
      set(test ${name}-${part})
    endif()
    add_test(NAME ${test} COMMAND ${command} $<TARGET_FILE:${program}>
             WORKING_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR})  # so that tests can open their data as "tests/…"
    set(environment GTEST_TOTAL_SHARDS=${parts} GTEST_SHARD_INDEX=${part})
    if(SANITIZE AND command)
      # Qt and the graphics driver don't free all pictures and fonts at the end; ./dev leaks finds leaks there.
      list(APPEND environment ASAN_OPTIONS=detect_leaks=0)
    endif()
    # The limit only ends tests that hang. A part takes up to half a minute, but sanitizers or a busy machine can make it
    # many times slower. The longest suites begin first.
    set_tests_properties(${test} PROPERTIES ENVIRONMENT "${environment}" TIMEOUT 3600 COST ${parts})
  endforeach()
endfunction()

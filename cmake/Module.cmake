# Makes a library of all sources in this folder. `main.cpp` becomes the program pomerium-NAME, `tests/` a test program.
#     module(NAME libraries… [QT] [TEST_WITH libraries…] [TEST_COMMAND command…])
# QT runs Qt's meta-object compiler. TEST_COMMAND starts the test program, for example in a virtual screen.
function(module name)
  cmake_parse_arguments(PARSE_ARGV 1 option "QT" "" "TEST_COMMAND;TEST_WITH")
  set(folder ${CMAKE_CURRENT_SOURCE_DIR})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
  set(tests ${sources})
  list(FILTER sources EXCLUDE REGEX "/tests/|/bench/|/main.cpp$")
  list(FILTER tests INCLUDE REGEX "/tests/.*cpp$")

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
    add_test(NAME ${name} COMMAND ${option_TEST_COMMAND} $<TARGET_FILE:${name}_tests>
             WORKING_DIRECTORY ${folder})  # so that tests can open their data as "tests/…"
    set_tests_properties(${name} PROPERTIES TIMEOUT 300)
    if(SANITIZE)
      adapt_to_sanitizers(${name} "${option_TEST_COMMAND}")  # only tests with a window have a command
    endif()
  endif()
endfunction()

# Gives a test more time, since sanitizers make the longest suite ten times slower. Tests with a window aren't checked for
# leaks, since Qt and the graphics driver don't free all pictures and fonts at the end; ./dev leaks finds leaks there.
function(adapt_to_sanitizers test has_window)
  set_tests_properties(${test} PROPERTIES TIMEOUT 1800)
  if(has_window)
    set_tests_properties(${test} PROPERTIES ENVIRONMENT ASAN_OPTIONS=detect_leaks=0)
  endif()
endfunction()

# A folder is a library: all its sources, and the libraries that it may use. `main.cpp` becomes a program of the
# folder's name, `tests/` a test program.
#     module(model base)
function(module name)
  cmake_parse_arguments(PARSE_ARGV 1 the "QT" "" "TEST_COMMAND;TEST_WITH")
  set(folder ${CMAKE_CURRENT_SOURCE_DIR})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
  set(tests ${sources})
  list(FILTER sources EXCLUDE REGEX "/tests/|/bench/|/main.cpp$")
  list(FILTER tests INCLUDE REGEX "/tests/.*cpp$")

  add_library(${name} STATIC ${sources})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX AUTOMOC "${the_QT}")
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${the_UNPARSED_ARGUMENTS})

  if(EXISTS ${folder}/main.cpp)
    add_executable(${name}_program ${folder}/main.cpp)
    set_target_properties(${name}_program PROPERTIES OUTPUT_NAME pomerium-${name})
    target_link_libraries(${name}_program PRIVATE ${name})
  endif()
  if(tests AND BUILD_TESTING)
    add_executable(${name}_tests ${tests})
    set_target_properties(${name}_tests PROPERTIES AUTOMOC "${the_QT}")
    target_link_libraries(${name}_tests PRIVATE ${name} ${the_TEST_WITH} GTest::gmock GTest::gtest_main)
    add_test(NAME ${name} COMMAND ${the_TEST_COMMAND} $<TARGET_FILE:${name}_tests>
             WORKING_DIRECTORY ${folder})  # so that tests name their data as "tests/…"
    set_tests_properties(${name} PROPERTIES TIMEOUT 300)
    if(SANITIZE)
      soften(${name} "${the_TEST_COMMAND}")
    endif()
  endif()
endfunction()

# Sanitizers make the longest suite ten times slower. Where there is a window, Qt and the graphics driver keep pictures and
# fonts until the end, so leaks are counted only in what needs none; ./dev hour watches over the rest.
function(soften test has_window)
  set_tests_properties(${test} PROPERTIES TIMEOUT 1800)
  if(has_window)
    set_tests_properties(${test} PROPERTIES ENVIRONMENT ASAN_OPTIONS=detect_leaks=0)
  endif()
endfunction()

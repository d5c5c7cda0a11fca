# Adds a family of screens. Its folder contains:
#     PnlX.qml, PnlX.{h,cpp}  panels; the program reads the QML files from the source folder, so they aren't built
#     register.cpp            makes the family's panels available to the others, see ui/ways/
#     samples.cpp             opens each panel with sample data, for the gallery and the tests
#     modes/                  the effects of taps on the map
#     family(city)
function(family name)
  set(folder ${CMAKE_CURRENT_SOURCE_DIR})
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h ${folder}/modes/*.cpp ${folder}/modes/*.h)
  list(FILTER sources EXCLUDE REGEX "/samples.cpp$")
  add_library(screens_${name} STATIC ${sources})
  set_target_properties(screens_${name} PROPERTIES AUTOMOC ON)
  target_link_libraries(screens_${name} PUBLIC ui client)

  if(EXISTS ${folder}/samples.cpp)
    add_library(samples_${name} STATIC ${folder}/samples.cpp)
    target_link_libraries(samples_${name} PUBLIC screens_${name} world)
    set_property(GLOBAL APPEND PROPERTY SAMPLES ${name})
  endif()
  set_property(GLOBAL APPEND PROPERTY FAMILIES ${name})
endfunction()

# Links all families to a program, and generates registerFamilies(), which calls their register functions. With SAMPLES
# it also generates addSamples(), which lists the sample panels. Call this after the last family().
#     join_families(game)
function(join_families target)
  get_property(families GLOBAL PROPERTY FAMILIES)
  get_property(samples GLOBAL PROPERTY SAMPLES)
  set(text "#include \"ui/Families.h\"\n\n")
  foreach(family ${families})
    string(APPEND text "void register_${family}(ui::UICanvasManager& canvas);\n")
  endforeach()
  string(APPEND text "\nvoid ui::registerFamilies([[maybe_unused]] UICanvasManager& canvas)\n{\n")
  foreach(family ${families})
    string(APPEND text "    register_${family}(canvas);\n")
    target_link_libraries(${target} PRIVATE screens_${family})
  endforeach()
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/${target}/Families.cpp CONTENT "${text}}\n" @ONLY)
  target_sources(${target} PRIVATE ${CMAKE_BINARY_DIR}/generated/${target}/Families.cpp)

  if("SAMPLES" IN_LIST ARGN)
    set(text "#include \"ui/Samples.h\"\n\n")
    foreach(family ${samples})
      string(APPEND text "void samples_${family}(ui::Samples& samples);\n")
    endforeach()
    string(APPEND text "\nvoid ui::addSamples([[maybe_unused]] Samples& samples)\n{\n")
    foreach(family ${samples})
      string(APPEND text "    samples_${family}(samples);\n")
      target_link_libraries(${target} PRIVATE samples_${family})
    endforeach()
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/${target}/AddSamples.cpp CONTENT "${text}}\n" @ONLY)
    target_sources(${target} PRIVATE ${CMAKE_BINARY_DIR}/generated/${target}/AddSamples.cpp)
  endif()
endfunction()

# A family of screens: panels as PnlX.qml beside PnlX.{h,cpp}, `register.cpp` with its way into ui/Openers.h, `samples.cpp`
# that opens each panel with sample data for the gallery and the tests. One library, one QML module.
#     family(city)
function(family name)
  set(folder ${CMAKE_CURRENT_SOURCE_DIR})
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
  list(FILTER sources EXCLUDE REGEX "/samples.cpp$")
  add_library(screens_${name} STATIC ${sources})
  set_target_properties(screens_${name} PROPERTIES AUTOMOC ON)
  target_link_libraries(screens_${name} PUBLIC ui client)
  templates(screens_${name} ${name} ${folder})

  if(EXISTS ${folder}/samples.cpp)
    add_library(samples_${name} STATIC ${folder}/samples.cpp)
    target_link_libraries(samples_${name} PUBLIC screens_${name} world)
    set_property(GLOBAL APPEND PROPERTY SAMPLES ${name})
  endif()
  set_property(GLOBAL APPEND PROPERTY FAMILIES ${name})
endfunction()

# The templates of a folder become the QML module screens.NAME, at qrc:/qt/qml/screens/NAME/PnlX.qml.
function(templates target name folder)
  file(GLOB qml CONFIGURE_DEPENDS ${folder}/*.qml)
  foreach(file ${qml})
    get_filename_component(alias ${file} NAME)
    set_source_files_properties(${file} PROPERTIES QT_RESOURCE_ALIAS ${alias})
  endforeach()
  qt_add_qml_module(${target} URI screens.${name} VERSION 1.0 RESOURCE_PREFIX /qt/qml NO_PLUGIN
    OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/qml/screens/${name} DEPENDENCIES QtQuick QML_FILES ${qml})
endfunction()

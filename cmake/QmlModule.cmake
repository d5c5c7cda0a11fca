# Describes a folder of controls and the C++ types beside them as a QML module, so that qmllint and editors know what
# `import Rome` offers. The program doesn't need the module: it reads the controls from the source folder.
#     describe_qml_module(Rome controls Fader.h Gods.h)
function(describe_qml_module module controls)
  set(folder ${CMAKE_BINARY_DIR}/qml/${module})
  file(GLOB qml_files CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${controls}/*.qml)
  set(index "module ${module}\ntypeinfo ${module}.qmltypes\ndepends QtQuick\n")
  foreach(qml_file ${qml_files})
    cmake_path(GET qml_file STEM name)
    file(STRINGS ${qml_file} singleton REGEX "^pragma Singleton" LIMIT_COUNT 1)
    if(singleton)
      string(APPEND index "singleton ")
    endif()
    file(RELATIVE_PATH path ${folder} ${qml_file})
    string(APPEND index "${name} 1.0 ${path}\n")
  endforeach()
  file(CONFIGURE OUTPUT ${folder}/qmldir CONTENT "${index}" @ONLY)

  set(includes "$<TARGET_PROPERTY:Qt6::Quick,INTERFACE_INCLUDE_DIRECTORIES>")
  foreach(header ${ARGN})
    set(description ${folder}/${header}.moc)
    add_custom_command(OUTPUT ${description}.json DEPENDS ${header}
      COMMAND Qt6::moc --output-json -I${CMAKE_SOURCE_DIR} "-I$<JOIN:${includes},;-I>"
              -o ${description} ${CMAKE_CURRENT_SOURCE_DIR}/${header}
      COMMAND_EXPAND_LISTS VERBATIM)
    list(APPEND types ${description}.json)
  endforeach()
  # The folder with the descriptions of Qt's own types depends on Qt's version.
  file(GLOB qt_types ${QT6_INSTALL_PREFIX}/${QT6_INSTALL_LIBS}/metatypes/qt6*_metatypes.json
                     ${QT6_INSTALL_PREFIX}/${QT6_INSTALL_ARCHDATA}/metatypes/qt6*_metatypes.json)
  list(FILTER qt_types INCLUDE REGEX "/qt6(core|gui|qml|quick)_")
  list(JOIN qt_types "," qt_types)
  add_custom_command(OUTPUT ${folder}/${module}.qmltypes DEPENDS ${types}
    COMMAND Qt6::moc --collect-json -o ${folder}/types.json ${types}
    COMMAND Qt6::qmltyperegistrar --import-name ${module} --major-version 1 --minor-version 0
            --generate-qmltypes ${folder}/${module}.qmltypes --foreign-types ${qt_types}
            -o ${folder}/registration.cpp ${folder}/types.json
    VERBATIM)
  set(QML_IMPORT_PATH ${CMAKE_BINARY_DIR}/qml CACHE STRING "Where Qt Creator looks for modules")
  add_custom_target(qml_module ALL DEPENDS ${folder}/${module}.qmltypes)
endfunction()

#pragma once

#include <QUrl>

#include <filesystem>
#include <string_view>

namespace ui {

/// Returns a QML template's file. "city/PnlBuild" lies in `screens/city`, "ui/BehaviourQuestionPanel" in `ui/panels`,
/// "gallery/PnlControls" in `tools/gallery`. The name can also be a full path without ".qml". Changed templates need no
/// build, only a new start.
QUrl fileOfTemplate(std::string_view name);

/// Returns whether there is a panel with this name in any folder: "PnlBuild".
bool isTemplate(std::string_view panelName);

/// Returns the file of a control, such as "Button".
QUrl fileOfControl(std::string_view name);

/// Returns the name without its folder.
std::string_view shortName(std::string_view templateName);

/// Makes the controls in `ui/controls` available by `import Rome`.
void registerControls();

/// Deletes the compiled templates in Qt's cache if any template of the program has changed. Qt compiles a template
/// again only if the template itself changes, and would crash if the types that it uses have changed.
void deleteOldCompiledTemplates(const QString& cacheFolder, const std::filesystem::path& program);

}

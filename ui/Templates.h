#pragma once

#include <QUrl>

#include <string_view>

namespace ui {

/// The file of a template. "city/PnlBuild" lies in `screens/city`, "ui/BehaviourQuestionPanel" in `ui/panels`,
/// "gallery/PnlControls" in `tools/gallery`, a whole path where it says. A changed one shows at the program's next
/// start, nothing is built for it.
QUrl fileOfTemplate(std::string_view name);

/// The file of a control, such as "Button".
QUrl fileOfControl(std::string_view name);

/// Without its folder.
std::string_view shortName(std::string_view templateName);

/// Makes `import Rome` mean the controls in `ui/controls`.
void registerControls();

}

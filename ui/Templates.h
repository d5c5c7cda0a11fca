#pragma once

#include <QUrl>

#include <filesystem>
#include <string_view>

namespace ui {

/// The file of a template. "city/PnlBuild" lies in `screens/city`, "ui/BehaviourQuestionPanel" in `ui/panels`,
/// "gallery/PnlControls" in `tools/gallery`, a whole path where it says. A changed one shows at the program's next
/// start, nothing is built for it.
QUrl fileOfTemplate(std::string_view name);

/// Whether a panel of that name exists, in whatever folder: "PnlBuild".
bool isTemplate(std::string_view shortName);

/// The file of a control, such as "Button".
QUrl fileOfControl(std::string_view name);

/// Without its folder.
std::string_view shortName(std::string_view templateName);

/// Makes `import Rome` mean the controls in `ui/controls`.
void registerControls();

/// Qt keeps each template as it has translated it, in `translations`, until the template itself changes. What it is
/// made of may have changed as well, and then the program crashes: so all of them go when there is another version of
/// any.
void forgetOldTranslations(const QString& translations, const std::filesystem::path& program);

}

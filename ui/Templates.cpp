#include "ui/Templates.h"

#include "base/Resources.h"
#include "ui/Canvases.h"
#include "ui/Countdown.h"
#include "ui/Gods.h"
#include "ui/Refusal.h"
#include "ui/RichText.h"

#include <QDir>
#include <QQmlEngine>
#include <QStandardPaths>

#include <set>

namespace fs = std::filesystem;

namespace ui {
namespace {

constexpr const char* kModule = "Rome";

QUrl urlOf(const fs::path& file) { return QUrl::fromLocalFile(Text(file.string())); }

}

std::string_view shortName(std::string_view templateName)
{
    return templateName.substr(templateName.rfind('/') + 1);  // without a slash, npos + 1 is 0
}

QUrl fileOfTemplate(std::string_view name)
{
    const fs::path folder = fs::path(name).parent_path();
    fs::path sourceFolder = "screens" / folder;
    if (folder == "ui") sourceFolder = "ui/panels";
    if (folder == "gallery") sourceFolder = "tools/gallery";
    const std::string file = std::string(shortName(name)) + ".qml";
    return urlOf(folder.is_absolute() ? folder / file : Resources::programFolder() / sourceFolder / file);
}

bool isTemplate(std::string_view panelName)
{
    static const auto kNames = [] {
        std::set<std::string, std::less<>> names;
        std::error_code error;
        for (const char* folder : {"ui/panels", "screens", "tools/gallery"})
            for (const auto& file : fs::recursive_directory_iterator(Resources::programFolder() / folder, error))
                if (file.path().extension() == ".qml") names.insert(file.path().stem().string());
        return names;
    }();
    return kNames.contains(panelName);
}

QUrl fileOfControl(std::string_view name)
{
    return urlOf(Resources::programFolder() / "ui/controls" / (std::string(name) + ".qml"));
}

void registerControls()
{
    [[maybe_unused]] static const bool kIsRegistered = [] {  // runs only once
        deleteOldCompiledTemplates(QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + "/qmlcache",
                                   Resources::programFolder());
        // The types with QML_ELEMENT.
        qmlRegisterTypesAndRevisions<Canvases, Countdown, Fader, Gods, Refusal, Rich>(kModule, 1, nullptr);
        std::error_code error;
        for (const auto& file : fs::directory_iterator(Resources::programFolder() / "ui/controls", error)) {
            if (file.path().extension() != ".qml") continue;
            const std::string name = file.path().stem().string();
            if (name == "Style") qmlRegisterSingletonType(fileOfControl(name), kModule, 1, 0, name.c_str());
            else qmlRegisterType(fileOfControl(name), kModule, 1, 0, name.c_str());
        }
        return true;
    }();
}

void deleteOldCompiledTemplates(const QString& cacheFolder, const fs::path& program)
{
    size_t version = 0;
    std::error_code error;
    for (const char* folder : {"ui", "screens"})
        for (const auto& file : fs::recursive_directory_iterator(program / folder, error)) {
            if (file.path().extension() != ".qml") continue;
            const auto changed = file.last_write_time(error).time_since_epoch().count();
            version += std::hash<std::string>()(file.path().string() + std::to_string(changed));
        }
    QDir cache(cacheFolder);
    // An empty file in the cache, whose name tells for which templates it was filled.
    const QString versionFile = "of-" + QString::number(version, 16);
    if (cache.exists(versionFile)) return;
    cache.removeRecursively();
    cache.mkpath(".");
    QFile(cache.filePath(versionFile)).open(QFile::WriteOnly);
}

}

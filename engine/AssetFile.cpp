#include "engine/AssetFile.h"

#include "base/Log.h"
#include "base/Resources.h"

QString engine::assetFile(std::string_view name)
{
    const auto file = Resources::ofProgram().find(name);
    if (!file) logOnce(LogLevel::Error, "Missing file: " + std::string(name));
    return file ? QString::fromStdString(file->string()) : QString();
}

QJsonObject engine::assetJson(std::string_view name) { return readJson(assetFile(name)); }

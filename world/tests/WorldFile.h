#pragma once

#include "base/LocalWorldLines.h"

#include <QTemporaryDir>

#include <filesystem>

/// A new file for a world, which is deleted at the end of the test.
struct WorldFile {
    const QTemporaryDir folder;
    const std::filesystem::path path = folder.filePath(kWorldFile).toStdString();
};

#pragma once

#include "base/Resources.h"
#include "base/Settings.h"
#include "loc/LocalizationManager.h"

/// Loads the game's texts, unless an earlier test has done so. They are in English.
inline void loadTexts()
{
    MemorySettings settings;
    LocalizationManager::loadLocalizations(Resources::ofProgram(), settings);
}

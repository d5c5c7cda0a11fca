#include "loc/Labels.h"

#include "loc/LocalizationManager.h"

std::string withColon(const std::string& label)
{
    return label + (LocalizationManager::CurrentLanguageCode() == "fr" ? "\u00a0:" : ":");
}

/*
 * Turns a topper's enum name into the key of its name or description. A world's prize has its own
 * name for each world, but its description depends on the metal alone.
 */
#include "loc/TopperTexts.h"

#include "loc/LocalizationManager.h"
#include "model/rules/Skins.h"

static std::string topperText(const std::string& name)
{
    return LocalizationManager::GetTranslation("Toppers/key_" + name);
}

std::string GetTopperName(ForumTopperIDs topperID)
{
    if (const auto prize = worldTopper(topperID)) return topperText(prize->metal + "World" + prize->world + "Name");
    const std::string name(nameOf(topperID));
    // A value without an enum name, such as 1025, gives "MISSING NAME FOR 1025" rather than a key.
    return name.empty() ? "MISSING NAME FOR " + std::to_string(toInt(topperID)) : topperText(name + "Name");
}

std::string GetTopperDescription(ForumTopperIDs topperID)
{
    if (const auto prize = worldTopper(topperID)) return topperText(prize->metal + "WorldDescription");
    const std::string name(nameOf(topperID));
    return name.empty() ? "MISSING DESCRIPTION FOR " + std::to_string(toInt(topperID))
                        : topperText(name + "Description");
}

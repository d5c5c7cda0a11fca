#include "loc/TopperTexts.h"

#include "loc/LocalizationManager.h"

namespace {

constexpr std::string_view kWorld = "World";  // in the names of a world's toppers, followed by its number

/// Returns the topper's name as it stands in the keys of its texts: "alphaStone", but with a capital letter for the
/// toppers of worlds, "StoneWorld3". Empty for unknown toppers.
std::string nameOfText(ForumTopperIDs topper)
{
    std::string name(nameOf(topper));
    if (name.find(kWorld) != name.npos) name[0] = char(name[0] - 'a' + 'A');
    return name;
}

std::string topperText(const std::string& name) { return LocalizationManager::GetTranslation("Toppers/key_" + name); }

}

std::string GetTopperName(ForumTopperIDs topperID)
{
    const std::string name = nameOfText(topperID);
    return name.empty() ? "MISSING NAME FOR " + std::to_string(toInt(topperID)) : topperText(name + "Name");
}

std::string GetTopperDescription(ForumTopperIDs topperID)
{
    std::string name = nameOfText(topperID);
    if (const size_t world = name.find(kWorld); world != name.npos) name.resize(world + kWorld.size());
    return name.empty() ? "MISSING DESCRIPTION FOR " + std::to_string(toInt(topperID))
                        : topperText(name + "Description");
}

/*
 * Checks the names of skins against a table of prefixes, builds names of toppers from the same
 * table, and splits the enumeration name of a world's topper into metal and world.
 */
#include "model/rules/Skins.h"

#include "base/Texts.h"
#include "model/rules/RuleTables.h"
#include "model/rules/TextFilter.h"

namespace {

RULE_ROW(SkinRow, (SkinTypes, skin), (std::string, prefix))
const RuleTable<SkinRow> kSkins("skins");

}

std::string_view GetSkinItemStringFromSkinType(SkinTypes type) { return kSkins.rowOf(type).prefix; }

int validateSkinItemString(std::string_view itemName, SkinTypes type)
{
    constexpr size_t kNumberPosition = 8;  // the length of every prefix
    constexpr size_t kDigits = 4;
    if (itemName.size() < kNumberPosition + kDigits) return -1;
    // Text that is no number becomes 0 and is rejected together with a real 0, so "skin_ft_0012"
    // gives 12 and "skin_ft_0000" gives -1.
    const int number = int(numberIn<uint32_t>(itemName.substr(kNumberPosition, kDigits)).value_or(0));
    if (number == 0) return -1;
    const std::string name = inSmallLetters(itemName);
    const bool isKnown = std::ranges::any_of(kSkins.rows(), [&](const SkinRow& skin) {
        // An empty prefix has to be skipped, because every name starts with it.
        return (type == SkinTypes::Unknown || skin.skin == type) && !skin.prefix.empty() &&
               name.starts_with(skin.prefix);
    });
    return isKnown ? number : -1;
}

std::string nameOfTopper(int topper)
{
    return std::string(GetSkinItemStringFromSkinType(SkinTypes::ForumToppers)) + std::to_string(topper);
}

std::optional<WorldTopper> worldTopper(ForumTopperIDs topper)
{
    constexpr std::string_view kWorld = "World";
    const std::string name(nameOf(topper));
    const size_t endOfMetal = name.find(kWorld);
    if (endOfMetal == name.npos) return {};
    WorldTopper found{name.substr(0, endOfMetal), name.substr(endOfMetal + kWorld.size())};
    // The enumeration name begins with a small letter, so "gold" becomes "Gold".
    found.metal[0] = char(found.metal[0] - 'a' + 'A');
    return found;
}

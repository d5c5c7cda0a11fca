#include "model/rules/Skins.h"

#include "model/rules/RuleTables.h"

namespace {

RULE_ROW(SkinRow, (SkinTypes, skin), (std::string, prefix))
const RuleTable<SkinRow> kSkins("skins");

/// Capitals in the name count as small letters. An empty prefix matches no name.
bool beginsWith(std::string_view name, std::string_view prefix)
{
    return !prefix.empty() && name.size() >= prefix.size() &&
           std::ranges::equal(name.substr(0, prefix.size()), prefix, {},
                              [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 'a' - 'A') : c; });
}

}

std::string_view GetSkinItemStringFromSkinType(SkinTypes type) { return kSkins.rowOf(type).prefix; }

int validateSkinItemString(std::string_view itemName, SkinTypes type)
{
    constexpr size_t kNumberPosition = 8;  // the length of every prefix
    constexpr size_t kDigits = 4;
    if (itemName.size() < kNumberPosition + kDigits) return -1;
    int number = 0;
    for (char digit : itemName.substr(kNumberPosition, kDigits)) {
        if (digit < '0' || digit > '9') return -1;
        number = number * 10 + digit - '0';
    }
    if (number == 0) return -1;
    const bool isKnown = std::ranges::any_of(kSkins.rows(), [&](const SkinRow& skin) {
        return (type == SkinTypes::Unknown || skin.skin == type) && beginsWith(itemName, skin.prefix);
    });
    return isKnown ? number : -1;
}

/*
 * Finds a troop's strengths, weaknesses or abilities under a key joined from the troop's name and
 * the kind of line. Abilities can also get a number from the rules: the seconds of a shield, or
 * the damage of a charge.
 */
#include "loc/TroopStatTexts.h"

#include "loc/ArmyTexts.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "model/rules/Troops.h"

namespace {

const char* nameOfText(TroopStatTypes type)
{
    switch (type) {
    case TroopStatTypes::strengths: return "Strengths";
    case TroopStatTypes::weaknesses: return "Weaknesses";
    case TroopStatTypes::specialAbilities: return "Abilities";
    default: return "";
    }
}

}

std::string GetTroopStatValueLocalized(eTroopType tType, TroopStatTypes tsType, const SEntityParameters& sEntParam)
{
    // These keys use an earlier name for the light infantry.
    const std::string troop(tType == eTroopType::romanLightInf ? "Auxiliary" : nameOfText(tType));
    const std::string text = LocalizationManager::GetTranslation("Battles/key_" + troop + nameOfText(tsType) + "Value");
    if (tsType != TroopStatTypes::specialAbilities) return text;

    // 40 seconds append " – 40s"; a single digit is padded, as in "05s".
    if (const int seconds = getShieldSeconds(tType); seconds > 0)
        return text + " – " + FormatTimeFromSeconds(seconds, {.leadingZero = true});
    if (tType != eTroopType::romanHeavyCav) return text;
    // Damage 2.5 with bonus 3 is 7.5 per tick, which at 60 ticks a second fills in "450".
    const float damagePerSecond = sEntParam.damage * sEntParam.chargeBonus * battle::kTicksPerSecond;
    constexpr const char* kAllDigitsOfFloat = "%.7g";
    return fill(text, {FormatDecimal(double(damagePerSecond), kAllDigitsOfFloat)});
}

// Unused part of the agreed interface:

std::string GetLocalizedPower(eTacticalPowers power)
{
    return LocalizationManager::GetTranslation("TacticalPowers/key_" + wordOf(power));
}

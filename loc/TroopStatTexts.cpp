#include "loc/TroopStatTexts.h"

#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "model/rules/Troops.h"

namespace {

/// The keys use an earlier name for the light infantry.
const char* nameOfText(eTroopType type)
{
    using enum eTroopType;
    switch (type) {
    case romanRabble: return "Rabble";
    case romanLightInf: return "Auxiliary";
    case romanlegionary: return "Legionary";
    case romanLightCav: return "LightCavalry";
    case romanHeavyCav: return "HeavyCavalry";
    case romanArcher: return "Archer";
    case romanLegate: return "Legate";
    case romanVelite: return "Velite";
    case romanPreatorian: return "Praetorian";
    case romanSapper: return "Sapper";
    default: return "";
    }
}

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
    const std::string text = LocalizationManager::GetTranslation(std::string("Battles/key_") + nameOfText(tType) +
                                                                 nameOfText(tsType) + "Value");
    if (tsType != TroopStatTypes::specialAbilities) return text;

    if (const int seconds = getShieldSeconds(tType); seconds > 0)
        return text + " – " + FormatTimeFromSeconds(seconds, {.leadingZero = true});
    if (tType != eTroopType::romanHeavyCav) return text;
    const float damagePerSecond = sEntParam.damage * sEntParam.chargeBonus * battle::kTicksPerSecond;
    constexpr const char* kAllDigitsOfFloat = "%.7g";
    return fill(text, {FormatDecimal(double(damagePerSecond), kAllDigitsOfFloat)});
}

// Unused part of the agreed interface.

std::string GetLocalizedPower(eTacticalPowers power)
{
    return LocalizationManager::GetTranslation("TacticalPowers/key_" + std::string(nameOf(power)));
}

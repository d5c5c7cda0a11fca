/*
 * Turns troops, legions, enemies and attacks into translated texts by building a key from the enum
 * value or number and looking it up. nameOfText supplies the middle part of a troop's key; the
 * functions for names and descriptions add the section in front and, for descriptions, an ending.
 * Troops, troop types and legion numbers without a text give a message that contains the value, so
 * a gap can be traced from the result. The functions keep no state of their own.
 */
#include "loc/ArmyTexts.h"

#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "model/rules/Legions.h"

namespace {

std::string battleText(const std::string& name) { return LocalizationManager::GetTranslation("Battles/key_" + name); }

}

// The words are parts of keys and often differ from the enumerators, as with germanicRabble and
// "BarbRabble", so they must match the translations and not the enum. An empty result means that
// the troop has no text, and both callers test for that.
std::string_view nameOfText(eTroopType type)
{
    using enum eTroopType;
    switch (type) {
    case romanRabble: return "Rabble";
    case romanLightInf: return "LightInfantry";
    case romanlegionary: return "Legionary";
    case romanLightCav: return "LightCavalry";
    case romanHeavyCav: return "HeavyCavalry";
    case romanArcher: return "Archer";
    case romanLegate: return "Legate";
    case romanVelite: return "Velite";
    case romanPreatorian: return "Praetorian";
    case romanSapper: return "Sapper";
    case germanicRabble: return "BarbRabble";
    case germanicLightInf: return "BarbLightInfantry";
    case germanicWarrior: return "BarbWarrior";
    case germanicArcher: return "BarbArcher";
    case germanicChief: return "BarbChief";
    case italianPiratesChief: return "ItalianPirateChief";
    case italianPiratesHeavy: return "ItalianPirateHeavy";
    case italianPiratesSpearman: return "ItalianPirateSpearmen";
    case italianPiratesKnifeman: return "ItalianPirateKnifemen";
    default: return {};
    }
}

std::string GetTroopNameLocalized(eTroopType type)
{
    const std::string name(nameOfText(type));
    return name.empty() ? "Missing TroopType Key:" + wordOf(type) : battleText(name);
}

std::string GetTroopTypeLocalized(eEntType type)
{
    // Both tests are needed: Undefined is refused whatever its name is, and a value without a name
    // would otherwise give the incomplete key "TroopType".
    if (type == eEntType::Undefined || nameOf(type).empty()) return "Missing eEntType Key:" + wordOf(type);
    // The only troop of the type Sapper has the same name, so they share a text.
    return battleText(type == eEntType::Sapper ? "Sapper" : "TroopType" + wordOf(type));
}

std::string GetTroopDescriptionLocalized(eTroopType type)
{
    // Relies on the Roman troops coming first in eTroopType. A Roman troop added after romanSapper
    // would get the error message instead of its description.
    const bool isRoman = type <= eTroopType::romanSapper;  // the last Roman troop
    const std::string name(isRoman ? nameOfText(type) : "");
    // For romanArcher the key becomes "Battles/key_ArcherDesc".
    return name.empty() ? "Missing eTroopType Key:" + wordOf(type) : battleText(name + "Desc");
}

std::string GetLegionName(int legionNum)
{
    // Legion numbers start at 1, so kNumLegionNames itself is still valid. Number 3 reads
    // "LegionNames/key_Legion3", while 0 gives the error message.
    if (legionNum < 1 || legionNum > kNumLegionNames)
        return "Missing LegionName for Legion Num " + std::to_string(legionNum);
    return LocalizationManager::GetTranslation("LegionNames/key_Legion" + std::to_string(legionNum));
}

std::string GetEnemyTypeName(EmpireEnemyTypes enemy)
{
    // END isn't a people, only the number after the last one.
    return enemy == EmpireEnemyTypes::END ? "" : LocalizationManager::GetTranslation("EnemyTypes/key_" + wordOf(enemy));
}

std::string nameOfAttack(EmpireEnemyTypes enemy, bool isRaid)
{
    // The whole phrase is a translated pattern into which the enemy's name is filled, so each
    // language can choose its own word order.
    return fill(isRaid ? Loc::General::key_Raid() : Loc::General::key_Invasion(), {GetEnemyTypeName(enemy)});
}

std::string GetLegionBattleLockTimeErrorString(DateTime until, DateTime now, bool enemyLegion)
{
    using namespace Loc::General;
    // Only the sentence depends on whose legion it is; the time is computed from `until` and `now`
    // in the same way for both.
    return fill(enemyLegion ? key_EnemyLegionUnlocksFromBattleIn() : key_YourLegionUnlocksFromBattleIn(),
                {timeUntil(until, now)});
}

// Unused part of the agreed interface:

std::string GetBattleArmyLeaderName(eRace army)
{
    // The leader is an ordinary troop, so its name comes from GetTroopNameLocalized. Peoples
    // without a case get the untranslated name of the enum value followed by " LEADER".
    switch (army) {
    case eRace::Germanic: return GetTroopNameLocalized(eTroopType::germanicChief);
    case eRace::Picts: return GetTroopNameLocalized(eTroopType::pictishChief);
    case eRace::Roman: return GetTroopNameLocalized(eTroopType::romanLegate);
    case eRace::ItalianPirates: return GetTroopNameLocalized(eTroopType::italianPiratesChief);
    default: return wordOf(army) + " LEADER";
    }
}

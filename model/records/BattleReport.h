#pragma once

#include "model/records/Armies.h"
#include "model/records/Legions.h"
#include "model/records/Messages.h"
#include "model/rules/EconomyEnums.h"

// clang-format off

RECORD(ReportTroopData, Record, (eTroopType, troopType), (int32_t, count))

/// The battle of a report, with everything needed to show it and to replay it.
RECORD(Report_Battle, Report,
    (std::vector<Cohort_FormationSetup>, attackerDefs),
    (std::vector<TacticalSetup>, tacticals),
    (std::optional<Bytes>, armySetupData),  // the defenders before the battle
    (double, prestigeReward),
    (double, coinReward),
    (std::vector<int32_t>, attackTroopResearch),
    (std::vector<int32_t>, attackerCards),
    (std::vector<int32_t>, defenderCards),
    (std::vector<ReportTroopData>, startingAttackers),  // the leader comes first
    (std::vector<ReportTroopData>, startingDefenders),
    (std::vector<ReportTroopData>, endingAttackers),
    (std::vector<ReportTroopData>, endingDefenders),
    (List<Commodities>, randomRewardTypes),
    (List<int32_t>, randomRewardAmounts),       // what the player had room for
    (List<int32_t>, randomRewardFullAmounts),   // what the player would have got with enough room
    (eRace, attackingRace),
    (eRace, defendingRace),
    (int32_t, gloryReward),
    (int32_t, imperialPointReward),
    (int32_t, numBuildingsVandalised),
    (int32_t, buildingCapturedType, -1),
    (int32_t, commodityPillaged),
    (int32_t, numCommoditiesPillaged),
    (int32_t, numCommoditiesPillagedReceived),  // the part that the legion's home had room for
    (int32_t, barbLevel, -1),                   // -1 = no barbarians
    (int32_t, IPBattleCost, -1),
    (int32_t, DenariiBattleCost, -1),
    (int32_t, slowmodeCount),  // frames that slow motion held still; the battle's time limit counts them, too
    (bool, cityRazed),
    (bool, cityCaptured),
    (bool, barbsAttacking),
    (bool, ftueBattle),
    (int32_t, gloryRewardHouse, -1),
    (bool, FIXUP_ChargeOverridesShields),  // true = fought with the newer rule for charges
    (bool, FIXUP_ArcherDamage))            // true = fought with the newer rule for archers

// clang-format on

/// Reports store a battle as a text: values separated by colons, in sections that begin with a tag.
namespace ReportsCommonFunctions {

/// Writes version 16, the newest.
Report EncodeBattleData(const Report_Battle& report);
/// Reads all versions. Returns nothing if a section is missing or incomplete.
std::optional<Report_Battle> DecodeBattleData(const Report& report);

// Unused part of the agreed interface:

/// Returns 0 for a text that isn't a number.
int32_t getInt32FromString(std::string_view text);
int64_t getInt64FromString(std::string_view text);
double getDoubleFromString(std::string_view text);
float getFloatFromString(std::string_view text);

}

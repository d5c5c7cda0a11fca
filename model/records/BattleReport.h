#pragma once

#include "model/records/Armies.h"
#include "model/records/Legions.h"
#include "model/records/Messages.h"
#include "model/rules/EconomyEnums.h"

// clang-format off

RECORD(ReportTroopData, Record, (eTroopType, troopType), (int32_t, count))

/// A battle as its report tells it: enough to read about it, and to fight it again.
RECORD(Report_Battle, Report,
    (std::vector<Cohort_FormationSetup>, attackerDefs),
    (std::vector<TacticalSetup>, tacticals),
    (std::optional<Bytes>, armySetupData),  // the defenders before the battle
    (double, prestigeReward),
    (double, coinReward),
    (std::vector<int32_t>, attackTroopResearch),
    (std::vector<int32_t>, attackerCards),
    (std::vector<int32_t>, defenderCards),
    (std::vector<ReportTroopData>, startingAttackers),  // their leader comes first
    (std::vector<ReportTroopData>, startingDefenders),
    (std::vector<ReportTroopData>, endingAttackers),
    (std::vector<ReportTroopData>, endingDefenders),
    (List<Commodities>, randomRewardTypes),
    (List<int32_t>, randomRewardAmounts),       // what there was room for …
    (List<int32_t>, randomRewardFullAmounts),   // … of this
    (eRace, attackingRace),
    (eRace, defendingRace),
    (int32_t, gloryReward),
    (int32_t, imperialPointReward),
    (int32_t, numBuildingsVandalised),
    (int32_t, buildingCapturedType, -1),
    (int32_t, commodityPillaged),
    (int32_t, numCommoditiesPillaged),
    (int32_t, numCommoditiesPillagedReceived),
    (int32_t, barbLevel, -1),  // -1 = no barbarians
    (int32_t, IPBattleCost, -1),
    (int32_t, DenariiBattleCost, -1),
    (int32_t, slowmodeCount),
    (bool, cityRazed),
    (bool, cityCaptured),
    (bool, barbsAttacking),
    (bool, ftueBattle),
    (int32_t, gloryRewardHouse, -1),
    (bool, FIXUP_ChargeOverridesShields),
    (bool, FIXUP_ArcherDamage))

// clang-format on

/// The text in which a battle report carries its battle: values between colons, each part behind its tag.
namespace ReportsCommonFunctions {

/// Writes the newest form, 16.
Report EncodeBattleData(const Report_Battle& report);
/// Reads all forms since 0. None when a part is missing or cut off.
std::optional<Report_Battle> DecodeBattleData(const Report& report);

// The game doesn't use these yet.

/// 0 for whatever is no number.
int32_t getInt32FromString(std::string_view text);
int64_t getInt64FromString(std::string_view text);
double getDoubleFromString(std::string_view text);
float getFloatFromString(std::string_view text);

}

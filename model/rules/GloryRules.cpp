/*
 * Looks up the glory that places yield and cities can keep, and packs the houses of a donation
 * into one byte and back.
 */
#include "model/rules/GloryRules.h"

#include "base/Find.h"
#include "model/rules/RuleTables.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

namespace {

RULE_ROW(RegionGlory, (ProvinceZones, region), (int, town), (int, village), (int, capital), (int, lawlessStronghold),
         (int, dominatedStronghold), (int, pacifiedStronghold))
const RuleTable<RegionGlory> kRegions("glory-per-day");

RULE_ROW(CityGlory, (int, band), (int, gloryPoints))
const RuleTable<CityGlory> kCityLevels("city-levels");

const RuleList gloryCityCaps("gloryCityCaps");
const RuleList gloryDeliveryDurations("gloryDeliveryDurations");

}

int GetGloryPerDayFromShardTypeAndLevel(ShardType type, ProvinceZones region, int cityLevelBand, strongholdState state)
{
    using namespace ShardIdentifier;
    // Cities come first because their glory depends on the level band; the other places share the
    // row of their region.
    if (IsPlayerCityType(type)) return kCityLevels.rowOf(cityLevelBand).gloryPoints;
    const RegionGlory& glory = kRegions.rowOf(region);
    if (isResourceVillageType(type)) return glory.town;
    if (isSettlementType(type)) return glory.village;
    if (isCapitalShardType(type)) return glory.capital;
    if (!isBarbarianStrongholdVillageType(type)) return 0;
    switch (state) {
    case strongholdState::lawless: return glory.lawlessStronghold;
    case strongholdState::dominated: return glory.dominatedStronghold;
    case strongholdState::pacified: return glory.pacifiedStronghold;
    default: return 0;
    }
}

int getGloryCapFromCityForumLevel(int columnRank) { return int(gloryCityCaps[columnRank]); }
int getGloryDurationFromPercentInHours(int percent)
{
    // The division rounds down: 25 percent reads entry 2. Clamping keeps the index between 0 and
    // 10.
    return int(gloryDeliveryDurations[std::clamp(percent, 0, 100) / 10]);  // the list has an entry for each ten percent
}

uint8_t createGloryDonationByte(std::span<const SenateGods> houses)
{
    uint8_t bits = 0;
    // A god's enum value is the number of its bit, so the values 0 and 2 give 5. Repeated gods
    // change nothing, and values that are no god are skipped.
    for (const SenateGods god : houses)
        if (isGod(god)) bits |= uint8_t(1 << toInt(god));
    return bits;
}

std::vector<SenateGods> getGloryDonationHousesFromByte(uint8_t houses)
{
    // The byte keeps neither order nor repeats, so the houses are picked from kAllGods.
    return allWhere(kAllGods, [=](SenateGods god) { return houses >> toInt(god) & 1; });
}

#include "world/Legions.h"

#include "model/rules/Troops.h"

#include <algorithm>

namespace {

constexpr int legionsOfOne = 100;  // ids that each player has for his legions
constexpr int numLegionNames = 10;
constexpr int mostCohorts = 15;

}

void fitCohorts(Legion& legion, int barracksRank)
{
    if (!legion.formations) legion.formations.emplace();
    const auto wanted = size_t(std::clamp(barracksRank + 1, 1, mostCohorts));
    while (legion.formations->size() < wanted) {
        Cohort_FormationSetup& cohort = legion.formations->emplace_back();
        cohort.legionID = legion.legionID;
        cohort.setupID = int64_t{legion.legionID} * 100 + int64_t(legion.formations->size());
    }
    legion.maxCohorts = static_cast<int32_t>(legion.formations->size());
}

int getHealthPercent(const Legion& legion)
{
    int troops = 0, room = 0;
    for (const Cohort_FormationSetup& cohort : *legion.formations) {
        troops += cohort.currentOccupancy;
        room += cohort.softCap;
    }
    return room ? troops * 100 / room : 100;
}

Legion& raiseLegion(Citizen& citizen, Shard& shard, const Suburb& suburb)
{
    Legion& legion = citizen.legions.emplace_back();
    legion.UserID = citizen.userID;
    legion.legionID = static_cast<int32_t>(citizen.userID & 0xFFFFFF) * legionsOfOne + static_cast<int32_t>(citizen.legions.size());
    legion.legionNameID = 1 + (static_cast<int32_t>(citizen.legions.size()) - 1) % numLegionNames;
    legion.homeShard = legion.currentShard = legion.activeShard = shard.ShardID;
    legion.currentShardEntityID = suburb.legionEntityID;
    legion.fortHealthPercent = 100;

    auto barracks = shard.getBuildingPtr(suburb.barracksID);
    fitCohorts(legion, barracks ? barracks->buildingUpgradeRank() : 1);
    constexpr TroopTypes firstTroops[] = {TroopTypes::Rabble, TroopTypes::RangedArcher};
    for (size_t i = 0; i < std::min(std::size(firstTroops), legion.formations->size()); ++i) {
        Cohort_FormationSetup& cohort = (*legion.formations)[i];
        cohort.troopType = firstTroops[i];
        cohort.softCap = cohort.currentOccupancy = getFormationNumTroops(static_cast<eTroopType>(firstTroops[i]));
    }
    legion.healthPercent = getHealthPercent(legion);

    if (barracks) barracks->set_B4_LegionID(legion.legionID);
    if (auto marker = shard.getEPtr(suburb.legionEntityID)) marker->set_E4_LegionOrArmyID(legion.legionID);
    return legion;
}

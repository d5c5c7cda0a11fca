/*
 * Manages who is building what, and how long it takes. A team holds only the ID of a building;
 * whether it is busy follows from that building's completion time, so teams become free by the
 * clock, without a call. ShardResources and Building are passed by value but write through to the
 * city's data. Changing a completion time therefore also changes which teams are free.
 */
#include "model/city/BuildTeams.h"

#include "model/city/CityCards.h"
#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"

namespace {

// A team is free if its building doesn't exist or the end has been reached. Ticks are
// milliseconds: at tick 1,000,000 a site ending at 1,060,000 keeps its team busy, but with `later`
// at 60 s the team counts as free.
bool isTeamFree(const Shard& shard, const ShardResources& slot, int team, std::chrono::milliseconds later = {})
{
    const auto site = shard.findBuilding(slot.BuildTeam(team));
    return !site || shard.gameTick() + later / 1ms >= site->B5_CompletionTime();
}

}

int countActiveBuildTeams(const Shard& shard, const ShardResources& slot, std::chrono::milliseconds later)
{
    int active = 0;
    for (int team = 0; team < ShardResources::SR_MAX_BuildTeams; ++team)
        if (!isTeamFree(shard, slot, team, later)) ++active;
    return active;
}

// Takes the first free team and overwrites what a finished site left there. Until the new site has
// its completion time, the team still counts as free, and another call could take it again.
bool useBuildTeam(Shard& shard, ShardResources slot, int buildingID)
{
    for (int team = 0; team < ShardResources::SR_MAX_BuildTeams; ++team) {
        if (!isTeamFree(shard, slot, team)) continue;
        slot.set_BuildTeam(team, int16_t(buildingID));
        return true;
    }
    return false;
}

void freeFinishedBuildTeams(const Shard& shard, ShardResources slot)
{
    for (int team = 0; team < ShardResources::SR_MAX_BuildTeams; ++team)
        if (isTeamFree(shard, slot, team)) slot.set_BuildTeam(team, 0);
}

// Clears the first team with this ID, whether or not its site is finished. An ID of 0 matches an
// idle team and changes nothing.
void removeBuildingFromBuildTeam(ShardResources slot, int buildingID)
{
    for (int team = 0; team < ShardResources::SR_MAX_BuildTeams; ++team)
        if (slot.BuildTeam(team) == buildingID) return slot.set_BuildTeam(team, 0);
}

int countResourceShardBuildingsUnderConstruction(const Shard& shard, int64_t userID)
{
    return int(std::ranges::count_if(shard.buildings(), [&](const Building& building) {
        return building.B8_BuildTeamUser() == userID && building.isConstructing(shard.gameTick());
    }));
}

int getBuildingUpgradeTimeInSeconds(const Shard& shard, const Building& building, CardTypeList cardsInPlay,
                                    int currentEpoch)
{
    buildingTypes type = building.Type();
    if (isForum(type)) type = getUpgradedType(type);  // the table lists the time by the type after the upgrade
    int64_t milliseconds = getBuildingUpgradeTime(type, building.getLevel(), shard.ShardID, currentEpoch);
    if (!ShardIdentifier::isResourceShard(shard.ShardID))  // cards don't speed up construction in towns
        milliseconds = int64_t(double(milliseconds) / getBuildingConstructionCardSpeedDivider(cardsInPlay));
    // Cuts off fractions of a second. 600,000 ms with a divider of 1.25 become 480,000 ms, so 480
    // s.
    return int(milliseconds * 1ms / 1s);
}

std::vector<int> completeSomePlayerBuildingConstructionTime(Shard& shard, PlayerID player, int secondsCompleted,
                                                            int buildingID)
{
    constexpr int64_t kCycle = GameSettings::fullSimCyclePeriod;
    const int64_t now = shard.gameTick();
    std::vector<int> changed;
    for (Building site : shard.getPlayerBuildings(player)) {
        const bool isMeant = buildingID == kAllSites || buildingID == site.buildingID;
        if (!isMeant || !site.isConstructing(now)) continue;
        // 60 completed seconds move the end 60,000 ms forward in the queue of time: a site with 90
        // s left then has 30 s left, and is finished at once if that is less than a cycle.
        const int64_t end = site.B5_CompletionTime() - secondsCompleted * 1s / 1ms;
        // A site that would be finished within a cycle is finished at once: its end is set to the cycle before. 0 would
        // mean that there was no construction.
        site.set_B5_CompletionTime(end < now + kCycle ? std::max<int64_t>(1, now - kCycle) : end);
        changed.push_back(site.buildingID);
    }
    return changed;
}

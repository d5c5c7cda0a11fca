#pragma once

#include "model/rules/Cards.h"
#include "model/shard/Shard.h"

#include <chrono>

// Construction sites: the build teams of players, building times, and cards that shorten them.

/// Counts the player's build teams that are at work, or that still will be after some time.
int countActiveBuildTeams(const Shard& shard, const ShardResources& slot, std::chrono::milliseconds later = {});
/// Assigns a free build team to a building. Returns false if all teams are busy.
bool useBuildTeam(Shard& shard, ShardResources slot, int buildingID);
/// Releases teams from finished sites. Building IDs are reused, so a stale assignment would count for another building.
void freeFinishedBuildTeams(const Shard& shard, ShardResources slot);
void removeBuildingFromBuildTeam(ShardResources slot, int buildingID);

/// Counts a user's construction sites in a town. Towns have no build teams: each site stores who is building there.
int countResourceShardBuildingsUnderConstruction(const Shard& shard, int64_t userID);

/// `cardsInPlay` are the cards that the owner has in play in this city.
int getBuildingUpgradeTimeInSeconds(const Shard& shard, const Building& building, CardTypeList cardsInPlay,
                                    int currentEpoch);

constexpr int kAllSites = 0;  // in place of a building's ID
/// Shortens one construction site of the player, or all of them. Returns the IDs of the changed sites.
std::vector<int> completeSomePlayerBuildingConstructionTime(Shard& shard, PlayerID player, int secondsCompleted,
                                                            int buildingID);

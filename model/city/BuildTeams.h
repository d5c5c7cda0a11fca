#pragma once

#include "model/rules/Cards.h"
#include "model/shard/Shard.h"

// Construction sites: a player's teams, how long they take, and cards that hurry them.

/// How many of the player's build teams are at work.
int countActiveBuildTeams(const Shard& shard, const ShardResources& resources);
/// Sends a free build team to a building; false when all are busy.
bool useBuildTeam(Shard& shard, ShardResources resources, int buildingID);
/// Building ids are used again, so a team has to forget a site that is done.
void freeFinishedBuildTeams(const Shard& shard, ShardResources resources);
void removeBuildingFromBuildTeam(ShardResources resources, int buildingID);

/// In a town the sites themselves know whose they are.
int countResourceShardBuildingsUnderConstruction(const Shard& shard, int64_t userID);

/// How long the next upgrade of a building takes. The cards are those that its owner has in play here.
int getBuildingUpgradeTimeInSeconds(const Shard& shard, const Building& building, CardTypeList cardsInPlay,
                                    int currentEpoch);

/// Takes time off one site of the player, or off all (buildingID below 1). The ids of the sites that it changed.
std::vector<int> completeSomePlayerBuildingConstructionTime(Shard& shard, PlayerID player, int secondsCompleted,
                                                            int buildingID);

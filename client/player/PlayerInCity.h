#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/shard/Shard.h"

class ClientUserData;

// What the player has in the city that is shown.

/// His forum's slot; none in a city where he has no place.
std::optional<const ShardResources> GetMyUserShardResources(const ClientUserData& user, const Shard& shard);
std::optional<const Building> getMyForum(const ClientUserData& user, const Shard& shard);

int numTotalBuildTeams(const ClientUserData& user);
/// In a village of his own he builds with the same teams.
int numFreeBuildTeams(const ClientUserData& user, const Shard& shard, int64_t villageOwnerShardID = -1);

/// His buildings that need one, also those that have none.
int NumCurrentWorkers(const ClientUserData& user, const Shard& shard);
/// Places for workers; a forum that is being enlarged still has those of its old size.
int NumCurrentWorkerSlots(const ClientUserData& user, const Shard& shard);

#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/shard/Shard.h"

class ClientUserData;

// What the player has in the displayed city.

int numTotalBuildTeams(const ClientUserData& user);
/// The votes that the player can give to citizens now. Leaders of a low rank accumulate some, but can't use them yet.
int votesToCast(const ClientUserData& user, const Shard& shard);

// Unused part of the agreed interface:

/// Workers that the player's buildings have or wait for.
int NumCurrentWorkers(const ClientUserData& user, const Shard& shard);
/// Places for workers. A forum under construction still has the places of its previous level.
int NumCurrentWorkerSlots(const ClientUserData& user, const Shard& shard);

/// The slot of the player's forum; none in a city where the player has no place.
std::optional<const ShardResources> GetMyUserShardResources(const ClientUserData& user, const Shard& shard);

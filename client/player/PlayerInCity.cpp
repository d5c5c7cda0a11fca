/*
 * Answers questions about the player's place in a city by combining the account's data with the
 * city's. The functions keep no state, and where the player has no slot or forum there, the
 * numbers of votes, workers and places are 0.
 */
#include "client/player/PlayerInCity.h"

#include "client/player/ClientUserData.h"
#include "model/city/CityValues.h"
#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/rules/GameSettings.h"

int numTotalBuildTeams(const ClientUserData& user) { return numAllowedBuildTeams(user.AccountCardsActive()); }

int votesToCast(const ClientUserData& user, const Shard& shard)
{
    const auto ownSlot = shard.getUserShardResources(user.userID);
    // The slot is tested first, since the votes are read from it. A rank below the minimum gives 0
    // even if votes have accumulated.
    return ownSlot && user.rank >= GameSettings::CITY_VOTE_MIN_RANK ? ownSlot->SR2_VotesToCast() : 0;
}

// Unused part of the agreed interface:

int NumCurrentWorkers(const ClientUserData& user, const Shard& shard)
{
    // Counted here, since the number in the city's data is up to ten seconds old.
    const auto forum = shard.getUserForum(user.userID);
    return forum ? countTotalNeededWorkersForPlayer(shard, forum->Player()) : 0;
}

int NumCurrentWorkerSlots(const ClientUserData& user, const Shard& shard)
{
    const auto forum = shard.getUserForum(user.userID);
    return forum ? countWorkPermits(shard, *forum) : 0;
}

std::optional<const ShardResources> GetMyUserShardResources(const ClientUserData& user, const Shard& shard)
{
    return shard.getUserShardResources(user.userID);
}

#pragma once

#include "model/shard/Shard.h"

#include <array>
#include <vector>

// A city is governed by its leader and his deputies. Three of them together can throw a citizen out.

std::vector<int64_t> getCityCouncillors(const Shard& shard);
/// 0 = it never changed.
int lastCityLeaderChangeSecondsAgo(const Shard& shard);

/// Gives up his office, with all votes for him. After a leader comes who has the most votes: of equal ones a deputy,
/// then the higher rank. Without any votes nobody leads.
void giveUpOffice(Shard& shard, ShardResources citizen);

/// Somebody leads from now on; whoever did is a plain citizen.
void takeOffice(Shard& shard, ShardResources next);

/// He hasn't been here for ten days; from rank 100 on for fourteen.
bool isCityUserInactive(const ShardResources& citizen, int64_t gameTick);

/// Who votes for throwing a citizen out, each in his place; 0 is an empty one. Only councillors count.
using EvictionVoters = std::array<int64_t, 4>;
EvictionVoters getEvicterUserIDsArray(const Shard& shard, const ShardResources& target);
std::vector<int64_t> getEvicterUserIDs(const Shard& shard, const ShardResources& target);
void setEvictionVoters(ShardResources target, const EvictionVoters& voters);
/// Whether the votes are enough now.
bool addEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID);
bool removeEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID);

/// Each citizen gets a vote whenever its time has come, as many as he can save up.
void handOutVotes(Shard& shard);
/// A tenth of the votes for somebody is gone with each day.
void letVotesFade(Shard& shard);

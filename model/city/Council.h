#pragma once

#include "model/shard/Shard.h"

#include <vector>

// A city is governed by its leader and his deputies. Three of them together can throw a citizen out.

std::vector<int64_t> getCityCouncillors(const Shard& shard);
/// 0 = it never changed.
int lastCityLeaderChangeSecondsAgo(const Shard& shard);

/// Gives up his office, with all votes for him. After a leader comes who has the most votes: of equal ones a deputy,
/// then the higher rank. Without any votes nobody leads.
void giveUpOffice(Shard& shard, ShardResources citizen);

/// Who votes for throwing a citizen out. Only councillors count.
std::vector<int64_t> getEvicterUserIDs(const Shard& shard, const ShardResources& target);
/// Whether the votes are enough now.
bool addEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID);
bool removeEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID);

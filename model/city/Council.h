#pragma once

#include "model/rules/GameSettings.h"
#include "model/shard/Shard.h"

#include <array>
#include <chrono>
#include <vector>

// A city is governed by a leader and deputies. Three of them can evict a citizen together.

/// Returns the user IDs of the leader and the deputies.
std::vector<int64_t> getCityCouncillors(const Shard& shard);
std::optional<const ShardResources> getCityLeader(const Shard& shard);
std::vector<ShardResources> deputiesOf(const Shard& shard);
/// Returns how long the leader has been in office, or 0 if the leader has never changed.
std::chrono::milliseconds leadersTimeInOffice(const Shard& shard);

/// Returns who follows this citizen as leader: the one with the greatest precedence() of those who have votes.
/// Without any votes the office stays vacant.
std::optional<ShardResources> findSuccessor(const Shard& shard, const ShardResources& citizen);
/// Removes a citizen from office and deletes all votes for the citizen. If it was the leader, the successor takes over.
void removeFromOffice(Shard& shard, ShardResources citizen);

/// Makes a citizen the leader. The previous leader loses the office.
void makeLeader(Shard& shard, ShardResources citizen);

/// Returns after how many days of absence a citizen counts as inactive: ten, or fourteen from rank 100 on.
int getDaysUntilInactive(int rank);
bool isCityUserInactive(const ShardResources& citizen, int64_t gameTick);

/// The user IDs of the councillors who vote for an eviction; 0 = no vote. Votes of former councillors are left out.
using EvictionVoters = std::array<int64_t, GameSettings::NUM_COUNCILERS>;
EvictionVoters getEvicterUserIDsArray(const Shard& shard, const ShardResources& target);
/// The same without the zeros.
std::vector<int64_t> getEvicterUserIDs(const Shard& shard, const ShardResources& target);
bool hasEnoughEvictionVotes(const Shard& shard, const ShardResources& target);
/// Returns whether the eviction ends as soon as one of its votes is withdrawn.
bool needsEveryEvictionVote(const Shard& shard, const ShardResources& target);
void setEvictionVoters(ShardResources target, const EvictionVoters& voters);
/// Adds or removes a councillor's vote for the eviction. Returns whether there are enough votes afterwards.
bool addEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID);
bool removeEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID);

/// Gives all citizens the votes that are due, up to the number that they can accumulate.
void grantDueVotes(Shard& shard);
/// Removes a tenth of the votes that each citizen has received. Called once a day.
void decayVotes(Shard& shard);

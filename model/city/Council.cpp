/*
 * Decides who leads a city, which votes for an eviction count and how many votes citizens hold.
 * Changes of leader go through setIsLeader(), and the callers then store the time of the change,
 * from which leadersTimeInOffice() is derived. Eviction votes lie in the target's slot and pass
 * through getEvicterUserIDsArray() before they are counted, added or withdrawn. grantDueVotes()
 * raises the votes that a citizen can cast, while decayVotes() lowers those received.
 */
#include "model/city/Council.h"

#include "base/DateTime.h"
#include "base/Find.h"
#include "model/politics/Election.h"
#include "model/rules/CityVotes.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Income.h"
#include "model/shard/PlayerSlots.h"

#include <algorithm>

namespace {

/// Makes a citizen the leader, or removes a leader or deputy from office. Also updates the votes per day, of which a
/// leader has one more.
void setIsLeader(ShardResources slot, bool isLeader, int64_t now)
{
    slot.set_SR1_Status_IsLeader(isLeader);
    slot.set_SR1_Status_IsDeputy(false);
    // The flags must be set before this call, because the votes per day depend on who is the
    // leader. The rank itself is passed on unchanged.
    updateRankAndVotes(slot, slot.SR2_Rank(), now);
}

}

std::vector<int64_t> getCityCouncillors(const Shard& shard)
{
    std::vector<int64_t> councillors;
    for (const ShardResources& slot : shard.getResidents())
        if (slot.HasAuthorityToEvictOtherPlayers()) councillors.push_back(slot.SR8_UserID());
    return councillors;
}

std::optional<const ShardResources> getCityLeader(const Shard& shard)
{
    for (const ShardResources& slot : shard.getResidents())
        if (slot.SR1_Status_IsLeader()) return slot;
    return {};
}

std::vector<ShardResources> deputiesOf(const Shard& shard)
{
    return allWhere(shard.getResidents(), &ShardResources::isDeputy);
}

std::chrono::milliseconds leadersTimeInOffice(const Shard& shard)
{
    const int64_t change = shard.variables().VAR5_LastCityLeaderChangeTime();
    // 0 stands for no change so far. Without this case, the whole game time would count as time in
    // office.
    return change == 0 ? 0ms : (shard.gameTick() - change) * 1ms;
}

std::optional<ShardResources> findSuccessor(const Shard& shard, const ShardResources& citizen)
{
    const auto candidates = allWhere(shard.getResidents(), [&](const ShardResources& candidate) {
        return candidate.ID != citizen.ID && candidate.SR2_CurrentVotes() > 0;
    });
    const auto successor = std::ranges::max_element(candidates, {}, [](const ShardResources& candidate) {
        return precedence(candidate.SR2_CurrentVotes(), candidate.isDeputy(), candidate.SR2_Rank(),
                          candidate.SR8_UserID());
    });
    return successor != candidates.end() ? std::optional(*successor) : std::nullopt;
}

void removeFromOffice(Shard& shard, ShardResources citizen)
{
    const int64_t now = shard.gameTick();
    // Read before setIsLeader() clears the flag. Removing anyone but the leader must neither
    // appoint a successor nor restart the time in office.
    const bool wasLeader = citizen.SR1_Status_IsLeader();
    citizen.set_SR2_CurrentVotes(0);
    setIsLeader(citizen, false, now);
    if (!wasLeader) return;
    if (const auto successor = findSuccessor(shard, citizen)) setIsLeader(*successor, true, now);
    shard.variables().set_VAR5_LastCityLeaderChangeTime(now);
}

void makeLeader(Shard& shard, ShardResources citizen)
{
    if (citizen.SR1_Status_IsLeader()) return;
    const int64_t now = shard.gameTick();
    // The former leader goes first, so that the flag isn't set in two slots, of which
    // getCityLeader() would find just one. Unlike in removeFromOffice(), the votes received stay.
    if (const auto formerLeader = getCityLeader(shard)) setIsLeader(*formerLeader, false, now);
    setIsLeader(citizen, true, now);
    shard.variables().set_VAR5_LastCityLeaderChangeTime(now);
}

int getDaysUntilInactive(int rank)
{
    using namespace GameSettings;
    return rank >= CITY_INACTIVITY_LOW_RANK_CUTOFF ? CITY_INACTIVITY_DAYS : CITY_INACTIVITY_DAYS_LOW_RANK;
}

bool isCityUserInactive(const ShardResources& citizen, int64_t gameTick)
{
    // The division yields whole days, rounded down: 13 days and 23 hours give 13, which isn't
    // enough where the limit is 14.
    return (gameTick - citizen.SR5_LastActivityTime()) * 1ms / 24h >= getDaysUntilInactive(citizen.SR2_Rank());
}

EvictionVoters getEvicterUserIDsArray(const Shard& shard, const ShardResources& target)
{
    const std::vector<int64_t> councillors = getCityCouncillors(shard);
    EvictionVoters voters{};
    for (size_t i = 0; i < voters.size(); ++i)
        if (const int64_t voter = target.SR8_EvictionVoter_UserID(int(i)); voter > 0 && contains(councillors, voter))
            voters[i] = voter;
    return voters;
}

std::vector<int64_t> getEvicterUserIDs(const Shard& shard, const ShardResources& target)
{
    return allWhere(getEvicterUserIDsArray(shard, target), [](int64_t voter) { return voter > 0; });
}

bool hasEnoughEvictionVotes(const Shard& shard, const ShardResources& target)
{
    return getEvicterUserIDs(shard, target).size() >= size_t{GameSettings::EVICTION_NEEDS_NUM_OFFICERS};
}

// Also true while there are too few votes. If three are needed, three votes give true, but four
// give false, as one can be spared.
bool needsEveryEvictionVote(const Shard& shard, const ShardResources& target)
{
    return getEvicterUserIDs(shard, target).size() <= size_t{GameSettings::EVICTION_NEEDS_NUM_OFFICERS};
}

void setEvictionVoters(ShardResources target, const EvictionVoters& voters)
{
    for (size_t i = 0; i < voters.size(); ++i) target.set_SR8_EvictionVoter_UserID(int(i), voters[i]);
}

bool addEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID)
{
    // Starts from the filtered votes, so writing them back also frees the entries of former
    // councillors.
    EvictionVoters voters = getEvicterUserIDsArray(shard, target);
    const bool hasVoted = contains(voters, voterUserID);
    auto* freeEntry = findIn(voters, 0);
    // A second vote of the same councillor changes nothing, nor does a vote that finds no free
    // entry.
    if (!hasVoted && freeEntry) *freeEntry = voterUserID;
    setEvictionVoters(target, voters);
    return hasEnoughEvictionVotes(shard, target);
}

bool removeEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID)
{
    EvictionVoters voters = getEvicterUserIDsArray(shard, target);
    std::ranges::replace(voters, voterUserID, 0);
    setEvictionVoters(target, voters);
    return hasEnoughEvictionVotes(shard, target);
}

void grantDueVotes(Shard& shard)
{
    const int64_t now = shard.gameTick();
    for (ShardResources slot : shard.getResidents()) {
        const int perDay = slot.SR1_VotesPerDay();
        if (perDay < 1 || slot.SR5_NextVote() == 0 || slot.SR5_NextVote() > now) continue;
        const int64_t interval = getCityVoteInterval(perDay) / 1ms;
        // Several votes can be due at once. With the next vote at 1000, an interval of 500 and the
        // present at 2100, this is 1 + 1100 / 500 = 3, and the next vote moves to 2500.
        const int64_t dueVotes = 1 + (now - slot.SR5_NextVote()) / interval;
        slot.set_SR2_VotesToCast(addIncome(slot.SR2_VotesToCast(), double(dueVotes), getCityVoteCap(perDay)));
        // Counts from the old time, not from now, to keep the rhythm. Votes above the cap are
        // passed over as well and don't come due again.
        slot.set_SR5_NextVote(slot.SR5_NextVote() + dueVotes * interval);
    }
}

void decayVotes(Shard& shard)
{
    for (ShardResources slot : shard.getResidents()) {
        const int votes = slot.SR2_CurrentVotes();
        // At 10 percent, 25 votes lose (250 + 99) / 100 = 3. Even a single vote is lost, while 0
        // stays 0.
        const int lost = (votes * GameSettings::CITY_VOTE_DECAY + 99) / 100;  // percent, rounded up
        slot.set_SR2_CurrentVotes(int16_t(votes - lost));
    }
}

#include "model/city/Council.h"

#include "model/shard/PlayerSlots.h"

#include <algorithm>
#include <tuple>

namespace {

constexpr int kVoters = 4;
constexpr size_t kEnough = 3;

void write(ShardResources target, const std::vector<int64_t>& voters)
{
    for (int place = 0; place < kVoters; ++place)
        target.set_SR8_EvictionVoter_UserID(place, place < int(voters.size()) ? voters[size_t(place)] : 0);
}

}

std::vector<int64_t> getCityCouncillors(const Shard& shard)
{
    std::vector<int64_t> councillors;
    for (const ShardResources& resources : shard.getAllActiveShardResources())
        if (resources.HasAuthorityToEvictOtherPlayers()) councillors.push_back(resources.SR8_UserID());
    return councillors;
}

int lastCityLeaderChangeSecondsAgo(const Shard& shard)
{
    const int64_t change = shard.variables().VAR5_LastCityLeaderChangeTime();
    return change == 0 ? 0 : int((shard.gameTick() - change) / 1000);
}

void giveUpOffice(Shard& shard, ShardResources citizen)
{
    const int64_t now = shard.gameTick();
    const auto hold = [now](ShardResources slot, bool isLeader) {
        slot.set_SR1_Status_IsLeader(isLeader);
        slot.set_SR1_Status_IsDeputy(false);
        updateRankAndVotes(slot, slot.SR2_Rank(), now);
    };
    const bool hasLed = citizen.SR1_Status_IsLeader();
    citizen.set_SR2_CurrentVotes(0);
    hold(citizen, false);
    if (!hasLed) return;

    std::vector<ShardResources> others = shard.getAllActiveShardResources();
    std::erase_if(others,
                  [&](const ShardResources& other) { return other.ID == citizen.ID || other.SR2_CurrentVotes() < 1; });
    const auto next = std::ranges::max_element(others, {}, [](const ShardResources& other) {
        return std::tuple(other.SR2_CurrentVotes(), other.SR1_Status_IsDeputy(), other.SR2_Rank(), -other.SR8_UserID());
    });
    if (next != others.end()) hold(*next, true);
    shard.variables().set_VAR5_LastCityLeaderChangeTime(now);
}

std::vector<int64_t> getEvicterUserIDs(const Shard& shard, const ShardResources& target)
{
    const std::vector<int64_t> councillors = getCityCouncillors(shard);
    std::vector<int64_t> voters;
    for (int place = 0; place < kVoters; ++place)
        if (const int64_t voter = target.SR8_EvictionVoter_UserID(place);
            voter > 0 && std::ranges::find(councillors, voter) != councillors.end())
            voters.push_back(voter);
    return voters;
}

bool addEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID)
{
    std::vector<int64_t> voters = getEvicterUserIDs(shard, target);
    if (std::ranges::find(voters, voterUserID) == voters.end()) voters.push_back(voterUserID);
    write(target, voters);
    return voters.size() >= kEnough;
}

bool removeEvictionVoter(Shard& shard, ShardResources target, int64_t voterUserID)
{
    std::vector<int64_t> voters = getEvicterUserIDs(shard, target);
    std::erase(voters, voterUserID);
    write(target, voters);
    return voters.size() >= kEnough;
}

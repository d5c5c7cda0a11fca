#include "world/citizens/Council.h"

#include "model/city/Council.h"
#include "model/city/Glory.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/GloryRules.h"
#include "world/citizens/Turn.h"
#include "world/homes/Evictions.h"
#include "world/politics/Rankings.h"

#include <algorithm>

namespace {

constexpr auto kWeek = 7 * 24h;
constexpr int kVotesOfALeader = 300;  // the votes of three citizens who vote every day

/// Returns whether no simulated citizen has a lower rank. Players don't count, as they begin below all others.
bool isLowest(Citizens& records, const std::vector<ShardResources>& citizens, const ShardResources& candidate)
{
    return std::ranges::none_of(citizens, [&](const ShardResources& other) {
        if (other.SR2_Rank() >= candidate.SR2_Rank()) return false;
        const Citizen* citizen = records.read(other.SR8_UserID());
        return citizen && !isPerson(*citizen);
    });
}

/// Returns the highest rank among residents who are active and haven't resigned recently.
const ShardResources* chooseLeader(const World& world, Citizens& records, const std::vector<ShardResources>& citizens,
                                   int64_t gameTick)
{
    const ShardResources* best = nullptr;
    for (const ShardResources& resources : citizens) {
        const Citizen* citizen = records.read(resources.SR8_UserID());
        const bool hasResignedRecently =
            citizen && isPerson(*citizen) && citizen->lastResignation + kWeek > world.now();
        if (hasResignedRecently || isCityUserInactive(resources, gameTick)) continue;
        if (!best || resources.SR2_Rank() > best->SR2_Rank()) best = &resources;
    }
    return best;
}

}

void formCouncil(Shard& city)
{
    std::vector<ShardResources> citizens = city.getAllActiveShardResources();
    std::ranges::stable_sort(citizens, std::ranges::greater(), &ShardResources::SR2_Rank);
    constexpr size_t kNumCouncillors = 4;
    for (size_t i = 0; i < std::min(citizens.size(), kNumCouncillors); ++i) {
        if (i > 0) {
            citizens[i].set_SR1_Status_IsDeputy(true);
            continue;
        }
        makeLeader(city, citizens[i]);
        citizens[i].set_SR2_CurrentVotes(kVotesOfALeader);
    }
    if (citizens.size() > 1) citizens.back().set_SR5_LastActivityTime(0);  // absent for good, see actInCity()
}

/// Returns how many barbarians the citizen beats in a day. Citizens of equal rank differ, too.
static int64_t countBeatenPerDay(const Citizen& citizen)
{
    constexpr int kRanks = 6;
    constexpr int64_t kBeatenPerSixRanks[] = {1, 9, 4, 14, 2, 6, 11, 3, 7};
    return citizen.rank * kBeatenPerSixRanks[size_t(citizen.userID) % std::size(kBeatenPerSixRanks)] / kRanks;
}

/// Beats barbarians, votes for the city's leader, and supports evictions that players have started. A leader also sends
/// glory to the houses and appoints deputies. The simulated citizen of the lowest rank stays absent for good.
void actInCity(Turn& turn)
{
    turn.everyDays(1, "barbarians", [&] {
        addBeatenBarbarians(turn.world, turn.citizen, countBeatenPerDay(turn.citizen));
        return true;
    });
    const int64_t cityID = turn.citizen.cityData[0].thisShardID;
    City* city = cityID > 0 ? turn.world.cities.findAwake(cityID) : nullptr;
    const auto resources = city ? city->shard.getUserShardResources(turn.citizen.userID) : std::nullopt;
    if (!resources) return;
    const std::vector<ShardResources> citizens = city->shard.getAllActiveShardResources();
    if (!isLowest(turn.world.citizens, citizens, *resources)) recordActivity(turn.world, turn.citizen);

    const ShardResources* candidate = chooseLeader(turn.world, turn.world.citizens, citizens, city->shard.gameTick());
    if (candidate && resources->SR2_VotesToCast() > 0)
        turn.call(CastCityVoteParams{
            .thisShardID = cityID, .slotID = candidate->ID, .targetUserID = candidate->SR8_UserID()});
    if (!resources->HasAuthorityToEvictOtherPlayers()) return;
    if (resources->SR1_Status_IsLeader() && isDayOfDeliveries(turn.world.now())) {
        DonateGloryToHouseParams delivery{
            .shardID = cityID,
            .percent = kPercentOfADelivery,
            .houseByte = createGloryDonationByte(getHousesPresent(city->shard, turn.world.alliances))};
        turn.call(delivery);  // refused while another is on its way, or without a house in the city
    }
    for (const ShardResources& other : citizens) {
        CityLeaderActionParams action{.thisShardID = cityID, .slotID = other.ID, .targetUserID = other.SR8_UserID()};
        const Citizen* target = turn.world.citizens.read(action.targetUserID);
        const std::vector<int64_t> voters = getEvicterUserIDs(city->shard, other);
        const bool isWantedByPlayer = std::ranges::any_of(voters, [&](int64_t voter) {
            const Citizen* citizen = turn.world.citizens.read(voter);
            return citizen && isPerson(*citizen);
        });
        if (isWantedByPlayer && target && !isPerson(*target) && other.ID != resources->ID &&
            std::ranges::find(voters, turn.citizen.userID) == voters.end()) {
            action.action = CityLeaderActions::StartKickUnwanted;
            turn.call(action);
        }
        if (resources->SR1_Status_IsLeader() && other.ID != resources->ID && !other.SR1_Status_IsDeputy()) {
            action.action = CityLeaderActions::AppointDeputy;
            turn.call(action);  // refused when there are enough
        }
    }
}

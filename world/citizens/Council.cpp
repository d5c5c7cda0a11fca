#include "world/citizens/Council.h"

#include "base/Find.h"
#include "model/city/Council.h"
#include "model/city/Glory.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/GloryRules.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Turn.h"
#include "world/homes/Evictions.h"
#include "world/politics/GloryOfCities.h"
#include "world/politics/Merits.h"
#include "world/politics/Rankings.h"

#include <algorithm>

namespace {

constexpr int kVotesOfALeader = 300;  // the votes of three citizens who vote every day

/// Returns whether the citizen stops playing, so that players have somebody to evict: the simulated resident of the
/// lowest rank, unless another has stopped already, somebody new is still settling in, or few would be left.
bool stopsPlaying(World& world, const std::vector<ShardResources>& slots, const Citizen& citizen)
{
    constexpr size_t kFewNeighbours = 3;
    constexpr auto kTimeToSettle = 90 * 24h;
    std::vector<const Citizen*> neighbours;  // including the citizen
    for (const ShardResources& slot : slots)
        if (const Citizen* other = world.citizens.read(slot.SR8_UserID()); other && !isPerson(*other))
            neighbours.push_back(other);
    const auto precedence = [](const Citizen* other) { return std::pair(other->rank, other->userID); };
    const auto hasLeftOrIsNew = [&](const Citizen* other) {
        return hasLeft(*other) || other->movedIn + kTimeToSettle > world.now();
    };
    return neighbours.size() > kFewNeighbours && std::ranges::none_of(neighbours, hasLeftOrIsNew) &&
           *std::ranges::min_element(neighbours, {}, precedence) == &citizen;
}

/// Returns whether a player has given up the lead of this city recently.
bool hasResigned(const Citizen& citizen, int64_t cityShardID, DateTime now)
{
    if (!isPerson(citizen)) return false;
    const auto* resignation = findIn(citizen.cityResignations, cityShardID, &CityResignation::shardID);
    return resignation && resignation->time + kPauseAfterResignation > now;
}

/// Returns what the residents have done for the city, as the citizen judges it: a player's friend has promised to
/// support the player who does a fair part of it.
std::map<int64_t, double> judgeMerits(const Turn& turn, const Shard& city)
{
    constexpr double kOwnPart = 0.1;  // as much as a place won for the city
    constexpr double kPromise = 1;    // as much as all donations
    std::map<int64_t, double> merits = meritsOfResidents(turn.world, city);
    for (const Citizen* person : personsWith(turn.world, turn.citizen, &Companions::friendID))
        if (merits[person->userID] >= kOwnPart) merits[person->userID] += kPromise;
    return merits;
}

/// Returns the resident for whom the citizen votes: of all others who are active and haven't resigned recently, the one
/// who has done most for the city. Of equal ones the highest rank counts.
const ShardResources* chooseLeader(const Turn& turn, const Shard& city, const std::vector<ShardResources>& slots)
{
    std::map<int64_t, double> merits = judgeMerits(turn, city);
    const auto precedence = [&](const ShardResources& slot) {
        return std::pair(merits[slot.SR8_UserID()], slot.SR2_Rank());
    };
    const ShardResources* best = nullptr;
    for (const ShardResources& slot : slots) {
        const Citizen* citizen = turn.world.citizens.read(slot.SR8_UserID());
        const bool canLead = citizen && citizen != &turn.citizen && !isCityUserInactive(slot, city.gameTick()) &&
                             !hasResigned(*citizen, city.ShardID, turn.world.now());
        if (canLead && (!best || precedence(slot) > precedence(*best))) best = &slot;
    }
    return best;
}

/// Returns whether these votes would give the candidate a lead that the leader's own votes could turn again on the same
/// evening. Neighbours save such votes for some days, as the office would change hands every evening.
bool isLeadNarrow(const Shard& city, const ShardResources& candidate, int votes)
{
    constexpr int kVotesOfThreeDays = 36;
    const auto leader = getCityLeader(city);
    if (!leader || leader->ID == candidate.ID) return false;
    const int lead = candidate.SR2_CurrentVotes() + votes - leader->SR2_CurrentVotes();
    return lead > 0 && lead < std::min(kVotesOfThreeDays, leader->SR2_CurrentVotes() / 4);
}

/// Returns whether the citizen supports an eviction: if a player wants it, and against another player only if the first
/// one has done more for the city. A player's friend never helps to evict that player.
bool supportsEviction(const Turn& turn, const Shard& city, const std::vector<int64_t>& voters, int64_t targetID)
{
    const std::vector<int64_t> persons =
        allWhere(voters, [&](int64_t voter) { return turn.world.citizens.isPerson(voter); });
    if (persons.empty() || !turn.world.citizens.isPerson(targetID)) return !persons.empty();
    if (turn.world.citizens.read(targetID)->companions.friendID == turn.citizen.userID) return false;
    std::map<int64_t, double> merits = judgeMerits(turn, city);
    return std::ranges::any_of(persons, [&](int64_t voter) { return merits[voter] > merits[targetID]; });
}

}

bool isDayOfDeliveries(const World& world)
{
    constexpr int64_t kTuesday = 1;  // year 1 began on a Monday
    constexpr int64_t kFriday = 4;
    const std::vector<Absence>& absences = world.clock.calendar.absences;
    DateTime day = world.now().startOf(24h);
    const bool wasAbsent = !absences.empty() && absences.back().until >= day;
    do {
        const int64_t weekday = day.day() % 7;
        if (weekday == kTuesday || weekday == kFriday) return true;
        day -= 24h;
    } while (wasAbsent && day > absences.back().from);
    return false;
}

DonateGloryToHouseParams orderToDeliver(int64_t cityShardID, SenateGods house)
{
    return {.shardID = cityShardID, .percent = kPercentOfADelivery, .houseByte = createGloryDonationByte({&house, 1})};
}

void formCouncil(Shard& city)
{
    std::vector<ShardResources> slots = city.getResidents();
    std::ranges::stable_sort(slots, std::greater(), &ShardResources::SR2_Rank);
    if (slots.empty()) return;
    makeLeader(city, slots.front());
    slots.front().set_SR2_CurrentVotes(kVotesOfALeader);
    if (slots.size() > 1) {
        slots.back().set_SR5_LastActivityTime(0);  // has stopped playing long ago, see actInCity()
        slots.pop_back();
    }
    for (size_t i = 1; i < std::min<size_t>(slots.size(), GameSettings::NUM_COUNCILERS); ++i)
        slots[i].set_SR1_Status_IsDeputy(true);
}

/// Returns how many barbarians the citizen beats in a day. Citizens of equal rank differ, too.
static int64_t countBeatenPerDay(const Citizen& citizen)
{
    constexpr int64_t kBeatenPerSixRanks[] = {1, 9, 4, 14, 2, 6, 11, 3, 7};
    return citizen.rank * kBeatenPerSixRanks[size_t(citizen.userID) % std::size(kBeatenPerSixRanks)] / 6;
}

/// Beats barbarians, votes for the city's leader, and supports evictions as long as a player wants them. A leader also
/// sends glory to the houses and appoints deputies.
void actInCity(Turn& turn)
{
    turn.everyDays(1, "barbarians", [&] {
        addBeatenBarbarians(turn.world, turn.citizen, countBeatenPerDay(turn.citizen));
        return true;
    });
    const int64_t cityShardID = homeOf(turn.citizen);
    City* city = turn.world.cities.findAwake(cityShardID);
    const auto ownSlot = slotIn(city, turn.citizen.userID);
    if (!ownSlot) return;
    const std::vector<ShardResources> slots = city->shard.getResidents();
    const bool hadLeftBefore = ownSlot->SR5_LastActivityTime() == 0;  // see formCouncil()
    if (hadLeftBefore || stopsPlaying(turn.world, slots, turn.citizen)) {
        turn.citizen.leftAt = hadLeftBefore ? turn.world.clock.calendar.startDate : turn.world.now();
        return;  // the last turn, see takeTurn()
    }
    recordActivity(turn.world, turn.citizen);

    if (const int votes = ownSlot->SR2_VotesToCast(); votes > 0)
        if (const ShardResources* candidate = chooseLeader(turn, city->shard, slots);
            candidate && !isLeadNarrow(city->shard, *candidate, votes))
            turn.call(CastCityVoteParams{
                .thisShardID = cityShardID, .slotID = candidate->ID, .targetUserID = candidate->SR8_UserID()});
    if (!ownSlot->HasAuthorityToEvictOtherPlayers()) return;
    const std::vector<SenateGods> houses = getHousesPresent(city->shard, turn.world.alliances);
    if (ownSlot->SR1_Status_IsLeader() && isDayOfDeliveries(turn.world) && !houses.empty()) {
        turn.call(orderToDeliver(cityShardID, chooseHouseForGlory(turn.world, houses)));  // refused during another one
    }
    for (const ShardResources& other : slots) {
        if (other.ID == ownSlot->ID) continue;
        CityLeaderActionParams action{
            .thisShardID = cityShardID, .slotID = other.ID, .targetUserID = other.SR8_UserID()};
        const Citizen* target = turn.world.citizens.read(action.targetUserID);
        const std::vector<int64_t> voters = getEvicterUserIDs(city->shard, other);
        const bool isEvictionWanted = supportsEviction(turn, city->shard, voters, action.targetUserID);
        const bool hasOwnVote = contains(voters, turn.citizen.userID);
        const bool isTargetSimulated = target && !isPerson(*target);
        if (target && isEvictionWanted != hasOwnVote && (hasOwnVote || turn.mayHarm(target->userID))) {
            action.action = isEvictionWanted ? CityLeaderActions::StartKickUnwanted  // adds a vote
                                             : CityLeaderActions::CancelKickUnwanted;
            turn.call(action);
        }
        if (!ownSlot->SR1_Status_IsLeader()) continue;
        const bool isInactive = isCityUserInactive(other, city->shard.gameTick());
        const bool isDeputy = other.isDeputy();
        if (isDeputy && isInactive && isTargetSimulated) action.action = CityLeaderActions::RemoveDeputy;
        else if (!isDeputy && !isInactive) action.action = CityLeaderActions::AppointDeputy;
        else continue;
        turn.call(action);  // an appointment is refused when there are enough deputies
    }
}

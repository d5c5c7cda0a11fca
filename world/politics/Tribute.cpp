#include "world/politics/Tribute.h"

#include "model/actions/TributeHall.h"
#include "model/rules/TradeRules.h"
#include "world/World.h"
#include "world/citizens/Senators.h"

#include <algorithm>

namespace {

// A cargo of the hall is worth several of a ship, so that it matters to all players.
constexpr int kShipCargoesPerCargo = 5;
constexpr int kMinCargoes = kFullShelf * kMinTribute / 100;

constexpr int kCollectionsPerCargo = 10;
constexpr int kMaxCollections = 255;  // the largest number in the empire's file

/// Returns the goods of slot 1 or 2. Both go through the list of goods that can be voted for in slot 3, a step each day
/// and half a list apart.
Commodities scheduledGoods(int slot, int64_t today)
{
    const auto list = getTributeHallVoteCommodities(kThirdShelf);
    return list[size_t(today + (slot - 1) * int64_t(list.size()) / 2) % list.size()];
}

/// Fills a shelf for the day. It gets fewer cargoes than on the previous day if much was collected then, otherwise one
/// more.
void fillShelf(TributeHallSlot& shelf, int32_t& cargoes, Commodities commodity)
{
    const int reduction = shelf.collectionCounter / kCollectionsPerCargo;
    cargoes = std::clamp(reduction > 0 ? cargoes - reduction : cargoes + 1, kMinCargoes, kFullShelf);
    const int unitsPerCargo = commodity == Commodities::nothing ? 0 : kShipCargoesPerCargo * getCargoSizes(commodity);
    shelf = {.commodity = commodity,
             .startingAmount = kFullShelf * unitsPerCargo,
             .currentAmount = cargoes * unitsPerCargo,
             .decrementer = unitsPerCargo,
             .collectionCounterTarget = kCollectionsPerCargo};
}

/// Returns whether the player has had a turn, or has voted. New senators can vote before their first turn.
bool isUsed(const TributeTurn& turn)
{
    const bool hasVoted = turn.voteType3 != Commodities::nothing || turn.voteType4 != Commodities::nothing;
    return turn.allocatedRow >= 0 || hasVoted;
}

/// Gives each senator a turn, and removes the turns and votes of players who have left.
void giveTurns(World& world)
{
    world.citizens.forEach([&world](const Citizen& citizen) {
        const TributeTurn turn = turnAfterRestocking(world.senate, citizen.userID, world.now());
        // The records of all others stay untouched.
        if (isUsed(turn) || isUsed(citizen.tribute)) world.citizens.find(citizen.userID)->tribute = turn;
    });
}

}

std::vector<int32_t> countTributeVotes(World& world, int slot)
{
    std::vector<int32_t> votes(kNumCommodities);
    for (const SenateEmpireData& seat : world.senate.seats) {
        const Citizen* senator = world.citizens.read(seat.userID);
        if (!senator) continue;
        const auto vote = size_t(senator->tribute.*voteOf(slot));
        if (vote > 0 && vote < votes.size()) ++votes[vote];
    }
    return votes;
}

Commodities mostVotedGoods(World& world, int slot)
{
    const std::vector<int32_t> votes = countTributeVotes(world, slot);
    const auto votesFor = [&votes](Commodities commodity) { return votes[size_t(commodity)]; };
    const auto list = getTributeHallVoteCommodities(slot);
    const auto best = std::ranges::max_element(list, {}, votesFor);
    return best != list.end() && votesFor(*best) > 0 ? *best : Commodities::nothing;
}

void restockTributeHall(World& world)
{
    TributeShelves& hall = world.tribute;
    const int64_t today = world.now().day();
    const Commodities goods[] = {scheduledGoods(1, today), scheduledGoods(2, today), mostVotedGoods(world, kThirdShelf),
                                 mostVotedGoods(world, kFourthShelf),
                                 Commodities::nothing};  // the fifth shelf stays empty
    for (size_t shelf = 0; shelf < std::size(goods); ++shelf)
        fillShelf(hall.shelves[shelf], hall.cargoes[shelf], goods[shelf]);
    hall.lastReset = world.now().startOf(24h);
    hall.nextReset = hall.lastReset + 24h;
    giveTurns(world);
    voteForTribute(world);  // at once, as the server may not run again before the next restocking
}

void recordTributeCollection(World& world, int slot)
{
    int32_t& numCollections = world.tribute.shelves[slot - 1].collectionCounter;
    numCollections = std::min(numCollections + 1, kMaxCollections);
}

#pragma once

#include "model/records/TributeHall.h"

#include <vector>

class World;

constexpr int kFullShelf = 10;   // cargoes
constexpr int kMinTribute = 50;  // in percent of a full shelf

// clang-format off

/// The shelves of the senate's tribute hall. Elsewhere they are called slots and counted from 1.
RECORD(TributeShelves, Record,
    (std::vector<TributeHallSlot>, shelves, std::vector<TributeHallSlot>(kNumShelves)),
    // On each shelf, depending on the demand
    (std::vector<int32_t>, cargoes, std::vector<int32_t>(kNumShelves, kFullShelf)),
    (DateTime, lastReset),
    (DateTime, nextReset))

// clang-format on

/// Restocks the hall at midnight, and resets all turns and votes. Senators in higher rows have their turn sooner, and
/// simulated ones vote again.
void restockTributeHall(World& world);
/// Returns the senators' votes for slot 3 or 4, by commodity.
std::vector<int32_t> countTributeVotes(World& world, int slot);
/// Returns the goods with most votes, which the slot holds next; of equal ones the first in the list, without votes
/// none.
Commodities mostVotedGoods(World& world, int slot);
/// Counts a collection from a slot. The more there are, the less the shelf holds on the next day.
void recordTributeCollection(World& world, int slot);

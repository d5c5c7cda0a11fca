#pragma once

#include "model/records/TributeHall.h"

#include <vector>

class World;

// clang-format off

/// What the senate's hall of tribute holds, shelf by shelf from the first on.
RECORD(TributeShelves, Record,
    (std::vector<TributeHallSlot>, shelves, std::vector<TributeHallSlot>(5)),
    (std::vector<int32_t>, cargoes, std::vector<int32_t>(5, 10)),  // of each, by how much was asked for
    (DateTime, lastReset),
    (DateTime, nextReset))

// clang-format on

constexpr int kLeastTribute = 50;  // percent of what a shelf can hold

/// Midnight: other goods, and everybody's turn and vote anew. Who sits higher comes sooner.
void restockTributeHall(World& world);
/// Of a shelf from 3 on, by commodity.
std::vector<int32_t> countTributeVotes(World& world, int slot);
/// A senator has taken some; the more do, the less there is the next day.
void noteTribute(World& world, int slot);

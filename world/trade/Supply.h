#pragma once

#include "base/DateTime.h"

class World;
struct Absence;

// The trade of all the cities that nobody sees. They bring to each capital what its province makes, and buy what it
// lacks. Both change from week to week, and so do the prices.

/// Fills the markets of a new world.
void stockMarkets(World& world);
/// Lets the cities trade, a day at a time. What players have bought or sold counts a tenth less each day.
void tradeWithCapitals(World& world, DateTime from, DateTime until);
/// Makes up for the nights of an absence of the server, except for the last one, which the clock makes up for.
void tradeWithCapitals(World& world, const Absence& absence);

#pragma once

#include <cstdint>

struct Player;

// What command points are spent on and earned by.

/// The most that grows by itself, by rank and cards in play.
double getCommandPointCap(const Player& player);
double getTacticalPointCap(const Player& player);
/// Points in a millisecond.
double getTacticalPointRate(const Player& player);
/// A card has been played or has ended: his points grow as far and as fast as they may now.
void updatePointLimits(Player& player);

/// For cargoes that others collected in the player's city yesterday.
int getCommandPointsFromCollectionCargoes(int cargoes);
/// Premium currency for one more of the daily cards.
int GetVevovoCostForFreeCardSlot(int freeCardSlotTargeted);

// The game doesn't use these yet.

constexpr int CalcCommandPointCollectionCost(int distance) { return (distance + 1) / 2 + 2; }
constexpr int GetRoadDeleteCPCost(int numRoads) { return numRoads; }
constexpr int GetRoadMoveCPCost(int numRoads) { return numRoads; }
/// To fight a fire, and the milliseconds until it grows.
int getFireCPCosts(int fireLevel, int percentReduction);
int64_t getFireRankUpTime(int fireLevel);

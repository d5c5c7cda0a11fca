#pragma once

#include "model/rules/GameSettings.h"

#include <cstdint>

struct Player;

// Limits, growth and prices of a player's points.

/// The limit up to which command points grow by themselves, by rank, epoch and cards in play.
double getCommandPointCap(const Player& player);
double getTacticalPointCap(const Player& player);
/// The limit of imperial points, by research.
double getImperialPointCap(const Player& player);
/// How many points a card or a new rank can add. Those above the limit count, too, so a bonus leaves less room.
double roomForCommandPoints(const Player& player);
double roomForTacticalPoints(const Player& player);
/// A prize of tactical points may exceed the limit a little.
double roomForTacticalPrize(const Player& player);
void addTacticalPrize(Player& player, double points);
/// Points per millisecond.
double getTacticalPointRate(const Player& player);
/// Recalculates the limits and growth of the points. Call it when a card is played or expires.
void updatePointLimits(Player& player);

/// The command points for removing road tiles.
constexpr int GetRoadDeleteCPCost(int numRoads) { return numRoads * GameSettings::ROAD_DELETE_COST; }
/// The command points for cargoes that other players collected in the player's city yesterday.
int getCommandPointsFromCollectionCargoes(int cargoes);
/// The price in aurei for opening a slot for daily cards. Slots are counted from 0.
int GetVevovoCostForFreeCardSlot(int freeCardSlotTargeted);

// Unused part of the agreed interface:

constexpr int CalcCommandPointCollectionCost(int distance) { return (distance + 1) / 2 + 2; }
constexpr int GetRoadMoveCPCost(int numRoads) { return numRoads; }
/// The command points for fighting a fire.
int getFireCPCosts(int fireLevel, int percentPaid);
/// The milliseconds until a fire grows.
int64_t getFireRankUpTime(int fireLevel);

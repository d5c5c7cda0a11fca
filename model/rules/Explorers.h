#pragma once

#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

struct DateTime;
struct Explorer;
struct Player;

/// Coins for one explorer more.
double getMakeExplorerCoinCost(int numExplorers);
double getExplorerResearchSpeed(int researchLevel);
/// How many the player has in a city, at home or on their way.
int countExplorers(const Player& player, int64_t cityShardID);
/// Until they have unpacked, a moment after they have come home.
bool isOnItsWay(const Explorer& party, DateTime now);
/// What they find in a place: a town's own goods; villages have some building material each.
Commodities getCollectedGoods(int64_t shardID);
/// How long a player's collectors walk, with his studies and cards.
int getCollectorSeconds(const Player& player, int64_t fromShardID, int64_t toShardID);
/// How long a way over the empire map takes. `distance` in map units; the first card counts.
int CalcExplorerDistanceInSeconds(double distance, int64_t targetID, int speedResearchLevel, CardTypeList cardsInPlay,
                                  int currentEpoch);
/// Units that they bring back from a place that holds so many cargoes.
int GetAmountOfRawCommoditiesExplorersWillReturn(Commodities commodity, int numExplorers, Cards carryBoostCard,
                                                 int numCargoesInShard);

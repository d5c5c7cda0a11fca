#pragma once

#include "model/records/Empire.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

struct Player;

/// Coins for one explorer more.
double getMakeExplorerCoinCost(int numExplorers);
double getExplorerResearchSpeed(int researchLevel);
/// How many the player has in a city, at home or on their way.
int countExplorers(const Player& player, int64_t cityShardID);
/// Those of them who are at home.
int countExplorersAtHome(const Player& player, int64_t cityShardID, DateTime now);

/// On the island each newcomer has three villages of his own, which go by their numbers. Nobody can empty them.
constexpr bool isNewcomersVillage(int64_t target) { return target >= 1 && target <= 3; }
constexpr int kCargoesOfNewcomersVillage = 100;
/// As calls tell of them.
FeedInSettlements listNewcomersVillages();

/// Where a party goes: the id of a place, or the number of a newcomer's village.
inline int64_t targetOf(const Explorer& party)
{
    return isNewcomersVillage(party.fakeTarget) ? party.fakeTarget : party.SettlementID;
}
/// What they find there: a town's own goods; villages have some raw material each.
Commodities getCollectedGoods(int64_t target);
/// How long a player's collectors walk, with his studies and cards.
int getCollectorSeconds(const Player& player, int64_t cityShardID, int64_t target);
/// How long a way over the empire map takes. `distance` in map units; the first card counts.
int CalcExplorerDistanceInSeconds(double distance, int64_t targetID, int speedResearchLevel, CardTypeList cardsInPlay,
                                  int currentEpoch);
/// Units that they bring back from a place that holds so many cargoes.
int GetAmountOfRawCommoditiesExplorersWillReturn(Commodities commodity, int numExplorers, Cards carryBoostCard,
                                                 int numCargoesInShard);

#pragma once

#include "model/records/Empire.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

struct Player;

// The code also calls collectors explorers. They fetch goods from towns and villages.

/// The price in coins of the next collector.
double getMakeExplorerCoinCost(int numExplorers);
/// The factor by which research makes collectors faster.
double getExplorerResearchSpeed(int researchLevel);
/// Counts the collectors of a city, at home and away.
int countCollectors(const Player& player, int64_t cityShardID);
/// Sends collectors back home if they have reached their target. The way back takes as long as the way there, until the
/// server tells of a shorter one: a card in play on arrival speeds it up.
void turnBackIfArrived(Explorer& party, DateTime now);
/// Counts the collectors of a city that are at home.
int countCollectorsAtHome(const Player& player, int64_t cityShardID, DateTime now);

/// Each newcomer has three villages on the island, with the numbers 1 to 3 in place of shard IDs. They never run out of
/// cargoes.
constexpr bool isNewcomersVillage(int64_t target) { return target >= 1 && target <= kNumFeedInVillages; }
constexpr int kCargoesOfNewcomersVillage = 100;
/// Returns the newcomers' villages in the form in which calls send them.
FeedInSettlements listNewcomersVillages();

/// The destination of a party: the ID of a place, or the number of a newcomers' village.
inline int64_t targetOf(const Explorer& party)
{
    return isNewcomersVillage(party.fakeTarget) ? party.fakeTarget : party.SettlementID;
}
/// The goods that collectors find at a place: a town's own product, or the raw material of a village.
Commodities getCollectedGoods(int64_t target);
/// The time that a player's collectors walk to a place. Research and cards in play shorten them.
std::chrono::seconds getCollectorTime(const Player& player, int64_t cityShardID, int64_t target);
/// The time in seconds for `distance` map units. Collectors are faster in later epochs of the world. `speedCard` may be
/// nullptr.
int CalcExplorerDistanceInSeconds(double distance, int64_t targetID, int speedResearchLevel,
                                  const CardDefinitionData* speedCard, int currentEpoch);
/// The units that collectors return with from a place that has `numCargoesInShard` cargoes.
int GetAmountOfRawCommoditiesExplorersWillReturn(Commodities commodity, int numExplorers, Cards carryBoostCard,
                                                 int numCargoesInShard);

#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"

#include <array>
#include <chrono>
#include <vector>

// Costs and prizes of an attack on another player's city.

/// The price of an attack in coins.
int CalculatePvPCost(int attackerRank, int defenderRank, CityAttackPrizeTypes prize);
/// The price of an attack in imperial points, which an attacker pays in addition. `attackCount` is the number of the
/// attacker's recent attacks on the same player; each raises the price.
int CalculatePvPIPCost(int attackerRank, int defenderRank, int attackCount);
/// The command points that the way to the target's forum takes. The legion enters at the edge of the city.
constexpr int kCommandPointsToForum = 20;
/// The time in which the target can't be attacked again.
constexpr auto kPeaceAfterAttack = 1h;

/// The glory that an attack on a resident can take: the city's, shared by rank. `ranks` is the sum of the ranks of all
/// whom the attacker can choose.
constexpr int getGloryShare(int cityGlory, int rank, int64_t ranks)
{
    return ranks > 0 ? int(int64_t{cityGlory} * rank / ranks) : 0;
}

/// The research that a prize requires.
Researches getResearchForPrize(CityAttackPrizeTypes prize);

/// The goods that a level of the pillaging research adds; `includeAllPrevious` includes those of lower levels.
std::vector<Commodities> getCityAttackPillageCommodities(int researchLevel, bool includeAllPrevious = false);
/// The part of the target's imperial points that a raid yields, in percent.
int getCityAttackImperialPoints(int researchLevel);

constexpr int kNumHouseBrackets = 6;
/// The bracket that a house belongs to, from hovels (0) to palaces (5). Attackers choose a bracket and capture one of
/// its houses.
int GetCaptureBuildingHouseRangeID(buildingTypes type);
/// The first and the last level of a bracket, from 1 on. The level of a house is the number of its building type.
struct HouseLevels {
    int lowerLevel = 0;
    int upperLevel = 0;
};
HouseLevels GetHouseCaptureBracketLevels(int bracket);

/// Cards that take effect in a battle, by side.
std::vector<Cards> getAttackerCardsFromCardsList(AccountCardList cards);
std::vector<Cards> getDefenderCardsFromCardsList(AccountCardList cards);
/// Returns the defender's cards that come into effect in the first battle and haven't been used yet.
std::vector<InPlayAccountCard> getCardsToActivate(AccountCardList cards, DateTime now);

// Unused part of the agreed interface:

/// The chances in percent that one, two … six buildings are vandalised.
std::array<int, 6> getCityAttackVandaliseChance(int researchLevel);
struct VandaliseChance {
    int num = 1;
    int chance = 100;
};
/// Returns the smallest number of buildings whose chance is below 100 %, or one building with 100 % if there can't be
/// more.
VandaliseChance getCityAttackVandaliseChanceForResearchPanel(int researchLevel);

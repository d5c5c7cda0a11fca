#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"

#include <array>
#include <vector>

// What an attack on another player's city costs and can bring.

/// What an attack costs: denarii by its prize, and imperial points, of which every further attack in a row takes more.
int CalculatePvPCost(int attackerRank, int defenderRank, CityAttackPrizeTypes prize);
int CalculatePvPIPCost(int attackerRank, int defenderRank, int attackCount);

/// What has to be studied for it.
Researches getResearchForPrize(CityAttackPrizeTypes prize);

/// Goods that a level of the pillaging research adds; with `includeAllPrevious` those of the levels before it, too.
std::vector<Commodities> getCityAttackPillageCommodities(int researchLevel, bool includeAllPrevious);
/// Imperial points that a raid brings.
int getCityAttackImperialPoints(int researchLevel);

/// Houses are carried off by their kind, from hovels (0) to palaces (5).
int GetCaptureBuildingHouseRangeID(buildingTypes type);
struct HouseLevels {
    int lowerLevel = 0;
    int upperLevel = 0;
};
HouseLevels GetHouseCaptureBracketLevels(int bracket);

/// Cards that go into a battle with each side.
std::vector<Cards> getAttackerCardsFromCardsList(AccountCardList cards);
std::vector<Cards> getDefenderCardsFromCardsList(AccountCardList cards);
/// Those of the defender's that wait for their first battle.
std::vector<InPlayAccountCard> getCardsToActivate(AccountCardList cards, DateTime now);

// The game doesn't use these yet.

/// Percent: how likely it is that one, two … six buildings are vandalised.
std::array<int, 6> getCityAttackVandaliseChance(int researchLevel);
struct VandaliseChance {
    int num = 1;
    int chance = 100;
};
/// The first number that isn't sure yet.
VandaliseChance getCityAttackVandaliseChanceForResearchPanel(int researchLevel);

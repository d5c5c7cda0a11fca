#pragma once

#include "model/records/Armies.h"
#include "model/records/Research.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/MilitaryEnums.h"

#include <vector>

int getResearchLevel(ResearchList researches, Researches research);
/// Of the entries with a level at all the first one counts.
int getFirstLevelAboveZero(ResearchList researches, Researches research);
/// At any level, even 0.
bool isResearchTypeResearched(ResearchList researches, Researches research);
bool isResearchTypeResearched(ResearchList researches, Researches research, int neededLevel);

/// -1000 for a number that can't be a research.
int getNumResearchLevels(Researches research);
/// Started together with this one; NONE if nothing is.
Researches getAttachedResearch(Researches research);
/// What has to be studied to begin with this one: the one that it is attached to, or itself.
Researches getResearchThatOpens(Researches research);

/// The player's rank that the next level asks for. -1 = complete, 0 = no such research.
int getRankNeededForNextResearch(ResearchList researches, Researches research);
/// The same for the research panel: 10,000,000 = complete, -1 = no such research.
int getResearchRankRequired(ResearchList researches, Researches research);
/// The highest level that a player of a rank can hold.
int getResearchRankAtRank(Researches research, int playerRank);
int GetHighestRankNeededFromAllResearches();
/// The god, counted from 1, whom a level of politics opens at a rank.
int getSenatePoliticsUnlockGod(int rank);

/// Milliseconds. Every completed research makes the next one longer.
int getResearchDuration(int numCompletedResearches, int nextResearchLevel, Researches research, int currentEpoch);

// What a research is about

ResearchGroups getResearchGroup(Researches research);  // Goods = none
bool IsATypeOfResearch(ResearchCategoryType category, Researches research);
ResearchCategoryType GetResearchCategory(Researches research);
/// NONE if a group has no research for the commodity (goods, services, and coins for what a purse holds).
Researches findResearch(ResearchGroups group, Commodities commodity);
Commodities getCommoditiesFromResearch(Researches research);
inline Researches getProductionResearchFromCommodity(Commodities commodity)
{
    return findResearch(ResearchGroups::Production, commodity);
}
inline Researches getCentralStorageResearchTypeFromCommodity(Commodities commodity)
{
    return findResearch(ResearchGroups::Resources, commodity);
}

Researches getProductionResearchFromBuildingType(buildingTypes type);
Researches GetResearchFromTroopType(TroopTypes troop);

/// -1 for barracks, which need none.
int getRankNeededForNextResearchFromBuildingType(ResearchList researches, buildingTypes type);
/// 0 once its research has a level.
int getRankNeededForNextResearchFromBuildingTypeForBuildingPlacement(ResearchList researches, buildingTypes type);
bool canPlaceBuilding(ResearchList researches, buildingTypes type);
bool canMakeTroop(ResearchList researches, TroopTypes troop);

/// The kind of house that an attacker of a research level may carry off; -1 = none.
int getCaptureBuildingCaptureLevel(int researchLevel);
int GetNumCapturedBuildingsCanSaveInVault(int researchLevel);

// What the two sides bring to a battle

/// The attacker's levels by battle slot: troops by their number, then the tactical powers.
std::vector<int32_t> getAttackerResearchesFromResearchList(ResearchList researches);
DefenderResearchInfo getDefenderResearchesFromResearchList(ResearchList researches);
/// -1 for a research without a slot.
int GetBattleResearchIndexFromResearch(Researches research);

// The game doesn't use these yet.

int GetLegionBlockingRank(int currentResearchLevel);
int GetExplorerPerCityRanks(int currentResearchLevel);
Researches GetTacticalPowerResearchFromTacticalPower(eTacticalPowers power);

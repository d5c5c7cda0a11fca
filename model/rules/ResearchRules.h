#pragma once

#include "model/records/Armies.h"
#include "model/records/Research.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/MilitaryEnums.h"

#include <vector>

int getResearchLevel(ResearchList researches, Researches research);
/// The list can contain a research several times. This ignores entries with level 0.
int getLevelIgnoringZeroEntries(ResearchList researches, Researches research);
/// Returns true for an entry with any level, even 0. This decides which buildings, troops and prizes of attacks are
/// allowed.
bool isResearchTypeResearched(ResearchList researches, Researches research);

/// Returns 50 for a research that isn't in the table, and -1000 for a number that can't be a research.
int getNumResearchLevels(Researches research);
/// The research that starts together with this one, or NONE.
Researches getAttachedResearch(Researches research);
/// The research that has to be started to obtain this one: the one that it is attached to, or itself.
Researches getResearchThatOpens(Researches research);

/// The player's rank required for the next level. -1 = complete, 0 = unknown research.
int getRankNeededForNextResearch(ResearchList researches, Researches research);
/// The same for the research panel: 10,000,000 = complete, -1 = unknown research.
int getResearchRankRequired(ResearchList researches, Researches research);
/// The highest level that a player of a rank can have.
int getResearchRankAtRank(Researches research, int playerRank);
int GetHighestRankNeededFromAllResearches();
/// The god, counted from 1, that a level of politics unlocks at a rank. Ranks that unlock none also return 1.
int getSenatePoliticsUnlockGod(int rank);

/// In milliseconds. Every completed research makes the next one longer.
int getResearchDuration(int numCompletedResearches, int nextResearchLevel, Researches research, int currentEpoch);

// ---- Properties of researches

ResearchGroups getResearchGroup(Researches research);  // Goods = no group
bool IsATypeOfResearch(ResearchCategoryType category, Researches research);
ResearchCategoryType GetResearchCategory(Researches research);
/// Returns NONE if the group has no research for the commodity. Commodities include services, and coins for the
/// capacity of the purse.
Researches findResearch(ResearchGroups group, Commodities commodity);
Commodities getCommoditiesFromResearch(Researches research);
inline Researches getProductionResearchFromCommodity(Commodities commodity)
{
    return findResearch(ResearchGroups::Production, commodity);
}
inline Researches getCentralStorageResearchTypeFromCommodity(Commodities commodity)
{
    if (commodity == Commodities::fakeCoin) return Researches::Coin_Cap;
    return findResearch(ResearchGroups::Resources, commodity);
}

Researches getProductionResearchFromBuildingType(buildingTypes type);
/// Returns the research whose levels raise the limit for a type of building.
Researches researchOfLimit(buildingTypes type);
Researches GetResearchFromTroopType(TroopTypes troop);

/// Returns 0 for buildings that need no research, but -1 for barracks, as if their research were complete.
int getRankNeededForNextResearchFromBuildingType(ResearchList researches, buildingTypes type);
/// The same, but 0 as soon as the required research has a level.
int getRankNeededForNextResearchFromBuildingTypeForBuildingPlacement(ResearchList researches, buildingTypes type);
bool canPlaceBuilding(ResearchList researches, buildingTypes type);
bool canMakeTroop(ResearchList researches, TroopTypes troop);

/// The bracket of houses that an attacker can capture at a research level; -1 = none.
int getCaptureBuildingCaptureLevel(int researchLevel);
int GetNumCapturedBuildingsCanSaveInVault(int researchLevel);

// ---- The researches of both sides in a battle

/// The attacker's levels by battle slot: troops by type, then tactical powers.
std::vector<int32_t> getAttackerResearchesFromResearchList(ResearchList researches);
/// Returns -1 for a research without a slot.
int GetBattleResearchIndexFromResearch(Researches research);

// Unused part of the agreed interface:

DefenderResearchInfo getDefenderResearchesFromResearchList(ResearchList researches);
bool isResearchTypeResearched(ResearchList researches, Researches research, int neededLevel);
int GetLegionBlockingRank(int currentResearchLevel);
int GetExplorerPerCityRanks(int currentResearchLevel);

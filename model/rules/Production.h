#pragma once

#include "model/records/Research.h"
#include "model/records/Users.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/MilitaryEnums.h"

// What producers make and hold, and what a city's warehouse and a purse hold.

using AccountCardList = std::span<const InPlayAccountCard>;

/// Thousandths of a unit in ten seconds. A negative rate -n stands for one thousandth every n times ten seconds.
int getProductionRateFromUpgrade(buildingTypes type, int upgradeRank);
/// Whole units that a producer holds before it is collected from.
int getLocalStorageBasedOnUpgrade(Commodities commodity, int upgradeLevel);

/// Whole units that the warehouse holds. Services know no limit.
int getCentralStorageBasedOnResearch(Commodities commodity, ResearchList researches);
int getCommodityCentralCapOffset(Commodities commodity);
int getResearchWarehouseStorageValues_primary(int level, int offset);
int getResearchWarehouseStorageValues_Resources(int level, int offset);

/// Coins that the purse holds; a card raises them.
int getCoinCapBaseLevel(int researchLevel);
int getCoinCap(int researchLevel, AccountCardList inPlayCards);
double getCoinCapCardMultiplier(AccountCardList inPlayCards);

/// Tiles around a legion or a fort that others can't pass.
int getLegionRadius(int researchLevel);
int getLegionRadiusFromResearches(ResearchList researches);
int getFortRadius(int researchLevel);
int getFortRadiusFromResearches(ResearchList researches);

// The game doesn't use this yet.

/// As many as he likes once the troop is researched, else none.
int getNumFormationsByTroopType(ResearchList researches, TroopTypes troop);

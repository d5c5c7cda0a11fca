#pragma once

#include "model/records/Research.h"
#include "model/records/Users.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/MilitaryEnums.h"

// Output and storage of producers, and the capacities of a player's stores and purse.

// `upgradeRank` and `upgradeLevel` both mean the level of the producer.

/// Thousandths of a unit per ten seconds. A rate of -n yields one thousandth every 10 · n seconds.
int getProductionRateFromUpgrade(buildingTypes type, int upgradeRank);
/// The whole units that a producer stores until they are collected.
int getLocalStorageBasedOnUpgrade(Commodities commodity, int upgradeLevel);

/// The whole units of a commodity that a player's store can hold. Services are unlimited.
int getCentralStorageBasedOnResearch(Commodities commodity, ResearchList researches);
int getCentralStorageAt(Commodities commodity, int researchLevel);
/// The commodity's row in the table of store sizes. It is the `offset` of the next two functions, which return the
/// whole units that the store can hold at a research level: the first for wood, stone, iron and clay, the second
/// for all other goods.
int getCommodityCentralCapOffset(Commodities commodity);
int getResearchWarehouseStorageValues_primary(int level, int offset);
int getResearchWarehouseStorageValues_Resources(int level, int offset);

/// The coins that the purse can hold. The "base level" is their number before a card in play multiplies it.
int getCoinCapBaseLevel(int researchLevel);
int getCoinCap(int researchLevel, AccountCardList inPlayCards);
double getCoinCapCardMultiplier(AccountCardList inPlayCards);

/// The radius in tiles around a legion or fort that others can't pass.
int getLegionRadius(int researchLevel);
int getLegionRadiusFromResearches(ResearchList researches);
int getFortRadius(int researchLevel);
int getFortRadiusFromResearches(ResearchList researches);

// Unused part of the agreed interface:

/// Unlimited once the troop has been researched, otherwise none.
int getNumFormationsByTroopType(ResearchList researches, TroopTypes troop);

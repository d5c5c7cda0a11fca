#pragma once

#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

/// Coins for one explorer more.
double getMakeExplorerCoinCost(int numExplorers);
double getExplorerResearchSpeed(int researchLevel);
/// How long a way over the empire map takes. `distance` in map units; the first card counts.
int CalcExplorerDistanceInSeconds(double distance, int64_t targetID, int speedResearchLevel, CardTypeList cardsInPlay,
                                  int currentEpoch);
/// Units that they bring back from a place that holds so many cargoes.
int GetAmountOfRawCommoditiesExplorersWillReturn(Commodities commodity, int numExplorers, Cards carryBoostCard,
                                                 int numCargoesInShard);

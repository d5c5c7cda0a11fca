#pragma once

#include "model/rules/Player.h"

// The prestige required for the next rank, and the rewards of each rank.

/// In stored prestige, which is 10,000 per displayed point.
double getRankupPrestigeCost(int currentRank);

/// The rank at which the player has to leave a region: the newcomers' island, or the homeland, if one of the player's
/// cities is there.
int getHighestRank(const Player& player, bool isIsland);

int GetResearchPointsUnlockedForRankUp(int rank);
int GetDenariiUnlockedForRankUp(int rank);

/// The relocation points that reaching a rank earns; late epochs double them.
int getRelocationPointsFromRank(int rank, int epoch);

double getNumImperialPointsPerDay(int playerRank);
/// The imperial points that a player can store, by the level of Researches::Imperial_Points_Cap.
int getImperialPointsCapBaseLevel(int researchLevel);

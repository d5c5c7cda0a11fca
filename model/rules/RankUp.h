#pragma once

#include "model/rules/GameSettings.h"

#include <cstdint>

// What it takes to rise a rank, and what the new rank brings.

constexpr int kHighestRank = GameSettings::MAXIMUM_RANK;

/// In stored prestige, ten thousand for a point that is shown.
int64_t getRankupPrestigeCost(int currentRank);

int GetResearchPointsUnlockedForRankUp(int rank);
int GetDenariiUnlockedForRankUp(int rank);

/// Points for moving cities; late epochs give twice as many.
int getRelocationPointsFromRank(int rank, int epoch);

double getNumImperialPointsPerDay(int playerRank);
int getImperialPointsCapBaseLevel(int researchLevel);

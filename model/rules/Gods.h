#pragma once

#include "model/records/Research.h"
#include "model/rules/SenateEnums.h"

// What the researches of the senate and its gods come to.

/// NONE for a god without such a research.
Researches getGodResearch(SenateGods god, SenateResearchType type);
int GetGodResearchLevel(ResearchList researches, SenateGods god, SenateResearchType type);

/// A player's own house gains twice as much while its god is the active one.
int getGodsDevotionLevel(int researchLevel, int userHouseID, SenateGods activeGod, SenateGods selectedGod);
/// Hours.
int getGodsFanaticismLevel(int researchLevel);
int GetGodsBriberyCooldownHours(int researchLevel);
/// All of these by type. `researchLevelOverride` of -1 takes the player's own level.
int GetGodResearchValue(ResearchList researches, SenateGods god, SenateResearchType type, int researchLevelOverride,
                        int userHouseID, SenateGods activeGod);

int GetBribeDenariiCost(int playerRank);

/// Imperial points a day for a seat, by its row from the middle (0) outwards; the last epochs double them.
int getDailySenateImperialAmountAndCap(int senateRow, int currentEpoch);

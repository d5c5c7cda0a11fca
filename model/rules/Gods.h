#pragma once

#include "model/records/Research.h"
#include "model/rules/SenateEnums.h"

// Effects of the researches on the senate and the gods.

/// Returns NONE if this type of research doesn't exist, or if it needs a god and `god` is none.
Researches getGodResearch(SenateGods god, SenateResearchType type);
int GetGodResearchLevel(ResearchList researches, SenateGods god, SenateResearchType type);

/// The most power that a senator can have with a god. It is doubled for the god of the player's own house while this
/// god rules the senate (`rulingGod`).
int getGodsDevotionLevel(int researchLevel, int userHouseID, SenateGods rulingGod, SenateGods selectedGod);
/// The hours between two actions of a senator.
int getGodsFanaticismLevel(int researchLevel);
/// The hours between two bribes by a senator.
int GetGodsBriberyCooldownHours(int researchLevel);
/// What a research achieves: the most power for devotion, hours for fanaticism and bribery, for worship the level
/// itself. It is calculated for the level `researchLevelOverride`; -1 = the player's own level.
int GetGodResearchValue(ResearchList researches, SenateGods god, SenateResearchType type, int researchLevelOverride,
                        int userHouseID, SenateGods rulingGod);

/// Returns whether a senator with these researches can activate the god.
bool isOpenedBy(ResearchList researches, SenateGods god);
int GetBribeDenariiCost(int playerRank);

/// The imperial points that a seat yields per day, which is also the most that it can store. `senateRow` counts from
/// the centre (0). The last epochs double the points.
int getDailySenateImperialAmountAndCap(int senateRow, int currentEpoch);

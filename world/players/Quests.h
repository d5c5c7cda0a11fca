#pragma once

#include "world/World.h"

/// Opens new quests until each branch has five, if there are enough. Updates the quests that count the player's cities.
void refreshQuests(const World& world, Citizen& citizen);
/// Removes a completed quest and puts the next one in its place.
void completeQuest(Citizen& citizen, Quest_Stage_Name stageName, DateTime now);

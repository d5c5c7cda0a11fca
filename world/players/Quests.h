#pragma once

#include "world/World.h"

/// Fills each branch up to five open quests, as long as there are any, and updates the number of the player's cities.
void refreshQuests(const World& world, Citizen& citizen);
/// Removes a completed quest and puts the next one in its place.
void completeQuest(Citizen& citizen, Quest_Stage_Name stageName, DateTime now);

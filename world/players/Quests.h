#pragma once

#include "world/World.h"

/// Sees to it that the player has three quests open in each branch, as long as there are any, and knows how many cities
/// he has now.
void refreshQuests(const World& world, Citizen& citizen);
/// This one is done: the next takes its place.
void completeQuest(Citizen& citizen, Quest_Stage_Name stageName, DateTime now);

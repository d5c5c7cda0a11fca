#pragma once

#include "world/World.h"

// How players come into the world, and cities with them.

/// In a province nobody attacks a newcomer so long.
constexpr auto kFirstPeace = 7 * 24h;

/// A new player, with his first home.
Citizen& enterCitizen(World& world, const std::string& name, int64_t accountID);

/// The same without a session and a home, for those whom nobody plays.
Citizen& addPlayerWithMeans(World& world, const std::string& name, int64_t accountID);

/// The place (1 … 16) on a city's land that the empire map knows by a forum slot (0 … 15); 0 = none.
int placeOfForumSlot(int64_t cityShardID, int forumSlot);

/// Builds a player's first suburb on a place (1 … 16) of a city; false when that is taken.
bool buildHome(World& world, Citizen& citizen, City& city, int place, bool isNewcomer = false);
/// Tells the world and himself that he lives there, in one of his slots (0 … 4).
void enterInLists(World& world, Citizen& citizen, int64_t cityShardID, int place, int slot);

/// Gives a player a free place (1 … 16) of a city, and a slot (0 … 4) among his own; false when one of them is
/// taken. His first home is a whole suburb; to the others he brings what that slot has lost.
bool moveIn(World& world, Citizen& citizen, City& city, int place, int slot);

/// Makes the land of a place on the map, with neighbours where people live.
City* foundCity(World& world, int64_t shardID);

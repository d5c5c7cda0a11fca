#pragma once

#include "world/World.h"

// Adds players and their homes to a world, and cities to its map.

/// How long players can't be attacked after they have moved into a city of the main world.
constexpr auto kPeaceAfterMove = 7 * 24h;

/// Adds a player with a first home.
Citizen& addPlayerWithHome(World& world, const std::string& name, int64_t accountID);

/// Adds a simulated citizen, or a player who gets a home only at the next login.
Citizen& addPlayerWithoutHome(World& world, const std::string& name, int64_t accountID);

/// Converts a forum slot, a plot's number on the empire map (0 … 15), to the plot's number in the city (1 … 16).
/// Returns 0 if there is no such plot.
int plotOfForumSlot(int64_t cityShardID, int forumSlot);

/// Builds a player's first suburb on a plot (1 … 16) of a city. Returns false when the plot is taken. `isNewcomer` is
/// false for simulated citizens, who get more houses.
bool buildHome(World& world, Citizen& citizen, City& city, int plot, bool isNewcomer = false);
constexpr int kFirstHome = 0;  // the `cityID` of a player's first city
/// Enters a new home in the records of the player and the world. `cityID` (0 … 4) is its PlayerCityData::ID, also
/// its index in the player's `cityData`.
void registerHome(World& world, Citizen& citizen, int64_t cityShardID, int plot, int cityID);

/// Gives a player a plot (1 … 16) in a city for the home with this `cityID`. Returns false when the plot is
/// taken, or the player already has a home with this ID. The first home is a complete suburb; later ones get a
/// forum and the belongings that were kept for them.
bool moveIn(World& world, Citizen& citizen, City& city, int plot, int cityID);

/// Creates the land of a place on the empire map. A city also gets simulated residents. Returns nullptr for places
/// without land.
City* foundCity(World& world, int64_t shardID);
/// Makes the land for foundCity() in another thread. Returns whether it is ready; until then it has to be called again.
bool prepareLand(World& world, int64_t shardID);

#pragma once

#include "world/players/Citizen.h"

class Turn;
class World;
enum class Encounter;

// Each player has a friend and a rival among the simulated residents of the first city. They remain the same as long as
// they live there.

/// Returns the players whose friend or rival the citizen is. `role` is the companion's ID in their records.
std::vector<Citizen*> personsWith(World& world, const Citizen& companion, int64_t Companions::*role);

/// Returns the rank to which a companion rises quickly, so that a player who rises fast doesn't lose a strong friend
/// and an equal rival; 0 for other citizens. A rival is ahead again some days after saying that the player has a higher
/// rank.
int rankOfCompanion(World& world, const Citizen& citizen);

/// Returns whether the player's friend, whose turn it is, can strike raiders in the player's suburb. The friend rests
/// after each strike, as a strong one would beat all raiders and leave nothing to the player's fort.
bool canStrikeRaiders(const Turn& turn, const Citizen& person);
/// Lets the friend's legion strike a raider in the player's suburb, and writes to the player about it. `turn` is the
/// raider's.
Encounter strikeRaiderOfFriend(const Turn& turn, Citizen& person, const Legion& raidersLegion);
/// The friend writes to a player whom a raider has just robbed in this city, and helps for some days. A friend who
/// lives elsewhere couldn't fill the robbed store.
void comfort(const Turn& turn, Citizen& person, int64_t robbedCityID);

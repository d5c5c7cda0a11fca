#pragma once

#include "base/DateTime.h"

#include <cstdint>

class CallTable;
class World;
struct Absence;
struct Citizen;

/// When raiders next think of a raid on this player.
DateTime nextRaidOn(const Citizen& citizen);
/// Sends raiders to the player, or decides when they think of it next. They come every one to two weeks, by chance, and
/// only while the player is there.
void planRaidOn(World& world, Citizen& person);

/// Returns whether a raider's legion is on its way to the player's suburb in this city, or still attacks it.
bool areRaidersNear(World& world, const Citizen& person, int64_t cityShardID);

/// Carries out the next step of one of the raids that have begun, if it is due.
void continueRaids(World& world, CallTable& calls);
/// Postpones the next steps of raids by an absence of the server.
void postponeRaids(World& world, const Absence& absence);

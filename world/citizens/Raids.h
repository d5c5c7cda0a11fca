#pragma once

#include "base/DateTime.h"

class CallTable;
class World;
struct Absence;
struct Citizen;

/// When raiders next think of a raid on this player.
DateTime nextRaidOn(const Citizen& citizen);
/// Sends raiders to the player, or decides when they think of it next. They come every one to two weeks, by chance, and
/// only while the player is there.
void planRaidOn(World& world, Citizen& person);

/// Carries out the next step of one of the raids that have begun, if it is due.
void continueRaids(World& world, CallTable& calls);
/// Postpones the next steps of raids by an absence of the server.
void delayRaids(World& world, const Absence& absence);

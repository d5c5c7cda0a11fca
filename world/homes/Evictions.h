#pragma once

#include "model/records/PoliticsCalls.h"

class Shard;
class World;
struct Citizen;

// Carries out the evictions that a city's council has decided. The evicted player's record holds the time.

/// Informs the player concerned and the council after an action of the city's leader or deputy.
void announceEviction(World& world, const Citizen& actor, const CityLeaderActionParams& request,
                      const CityLeaderAction_ReturnData& reply);

DateTime nextEviction(const Citizen& citizen);
void carryOutEvictions(World& world, Citizen& citizen);

/// Postpones evictions by the time in which the server didn't run.
void delayEvictions(World& world, int64_t seconds);

/// Writes the resident's last activity into a city that awakes.
void recordAbsence(const World& world, Shard& city, const Citizen& resident);
/// Writes the player's activity into the cities and cancels evictions for absence.
void recordActivity(World& world, Citizen& citizen);

/// Frees plots on the newcomers' island, which has no evictions. Once every city there is inhabited, players absent for
/// a month lose their plots. They get another one when they return.
void clearAbsentNewcomers(World& island);

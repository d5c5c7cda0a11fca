#pragma once

#include "model/records/PoliticsCalls.h"

class Shard;
class World;
struct Citizen;

// What becomes of a council's decision to put somebody out. His own record tells when he has to go.

/// After a leader's or deputy's action: the one whom it is about and the council are told.
void announceEviction(World& world, const Citizen& actor, const CityLeaderActionParams& request,
                      const CityLeaderAction_ReturnData& reply);

DateTime nextEviction(const Citizen& citizen);
void carryOutEvictions(World& world, Citizen& citizen);

/// Time when nobody ran the world doesn't count.
void delayEvictions(World& world, int64_t seconds);

/// A city that has rested hears how long he has been away.
void noteAbsence(const World& world, Shard& city, const Citizen& resident);
/// He is here: his cities know, and nobody puts him out for his absence.
void noteActivity(World& world, Citizen& citizen);

/// Nobody can put anybody out on the newcomers' island. Once people live in each of its cities, those who haven't been
/// seen for a month give way to the next: they get another plot when they come back.
void clearAbsentNewcomers(World& island);

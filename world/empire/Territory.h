#pragma once

#include "model/records/Messages.h"

#include <cstdint>
#include <vector>

class World;
struct Citizen;

/// Villages and settlements beside what a city has that belong to nobody. Those near no other city come first.
std::vector<int64_t> listFreePlaces(const World& world, int64_t cityShardID);
std::vector<int64_t> listPersonsIn(World& world, int64_t cityShardID);
/// What has become of one of a city's places: one who lives there hears of it, or everybody. Only persons read reports.
void tellPerson(World& world, Citizen& reader, int64_t cityShardID, ReportTypes type, int64_t placeShardID,
                Report facts);
void tellCity(World& world, int64_t cityShardID, ReportTypes type, int64_t placeShardID, Report facts = {});

/// What both sides read when somebody has tried to take a place. None tells of a capital that stood.
ReportTypes reportOfClaim(int64_t placeShardID, bool isAttacker, bool isTaken);

/// Settles what follows from a change of `ownerShardID`. Every place that writes it calls this afterwards.
/// - Legions before the place and on their way there are friends if their home is the new owner, else enemies.
/// - Legions inside are led out. Those in a battle stay, and are enemies once they come out.
/// - Cards in play in a town forget who played them: players' numbers are those of the city that owned it.
void ownerHasChanged(World& world, int64_t placeShardID);

/// Towns, strongholds and capitals lose points to those who besiege them, but never the last one.
void wearDownBesieged(World& world);
/// A place that has just been taken can be defended for as long.
void delayProtection(World& world, int64_t seconds);

/// A new city has two of them.
void takeNeighbourhood(World& world, int64_t cityShardID);

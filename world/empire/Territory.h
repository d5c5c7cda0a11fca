#pragma once

#include "base/DateTime.h"
#include "model/records/Messages.h"

#include <cstdint>
#include <vector>

class World;
struct Absence;
struct Citizen;
struct Legion;
struct Place;

/// Returns free villages and towns next to the city and its places. Those far from all other cities come first. Those
/// that another city has begun to claim come last.
std::vector<int64_t> listFreePlaces(const World& world, int64_t cityShardID);
/// Returns the places of other cities next to the city and its places.
std::vector<int64_t> listPlacesOfNeighbours(const World& world, int64_t cityShardID);
/// Returns whether the city can claim the place at present, with no more points than the citizen has.
bool canClaimNow(const World& world, const Citizen& citizen, int64_t cityShardID, int64_t placeID);
std::vector<int64_t> listPersonsIn(World& world, int64_t cityShardID);
/// Returns whether the place is besieged, or will be attacked by barbarians.
bool isInDanger(World& world, int64_t placeID);
/// Report news of a city or one of its places to one resident, or to all but the `actor`. Only players get reports.
void reportToResident(World& world, Citizen& reader, ReportTypes type, int64_t placeID, Report facts);
void reportToResidents(World& world, int64_t cityShardID, ReportTypes type, int64_t placeID, Report facts = {},
                       const Citizen* actor = nullptr);
/// Reports an attack on a place to its owner's city, with what the place has lost of its former points.
void reportAttack(World& world, const Place& place, ReportTypes type, int formerPoints, int64_t attackerID = 0);

/// Returns the type of the report about an attempt to take a place.
ReportTypes claimReportType(int64_t placeID, bool isAttacker, bool isTaken);
/// Returns the report's numbers: the points of the claim, and how many of them were lost. `formerOwner` is a city, or
/// below 1.
Report describeClaim(int64_t formerOwner, int claimPoints, int loss);

/// Carries out what follows from a change of `ownerShardID`. All code that changes it has to call this afterwards.
/// `formerOwner` is a city, or below 1.
/// - Legions before the place, or on their way there, are friends if the new owner is one of their player's cities or a
///   city of their alliance, otherwise enemies.
/// - Legions inside are led out, unless the new owner is their home. Those in a battle stay until it has ended, see
///   leaveLostPlace().
/// - A siege begins anew.
/// - Cards in play in a town lose their player, who gets a report.
void applyOwnerChange(World& world, int64_t placeID, int64_t formerOwner);
/// Leads a legion out of a town or stronghold that doesn't belong to its home. Called after a battle.
void leaveLostPlace(World& world, Legion& legion);

/// Tell a place's owner that a siege begins, when a hostile legion arrives and no other is there, or has ended.
DateTime nextSiege(const World& world);
void reportSieges(World& world);
/// Takes points from besieged towns, strongholds and capitals, but never the last one.
void wearDownBesiegedPlaces(World& world);
/// Extends the protection of places that players have taken recently by the time in which the server didn't run.
void extendPlacesProtection(World& world, const Absence& absence);

/// Gives a place to a city, with the points that a free one costs.
void giveTo(World& world, int64_t cityShardID, int64_t placeID);

constexpr int kFirstPlacesOfACity = 2;
/// Gives a new city its first places, which lie beside it.
void giveFirstPlaces(World& world, int64_t cityShardID);

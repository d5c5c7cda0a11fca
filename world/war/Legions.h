#pragma once

#include "model/rules/Legions.h"
#include "model/shard/Shard.h"
#include "world/players/Citizen.h"

class World;

// Players' legions. They are stored with their owners, their markers with the maps on which they stand.

/// Adds a legion's marker on this tile. Returns its ID, 0 when there are too many.
int setUpMarker(Shard& shard, IPoint tile, PlayerID owner);
/// Adds a marker on the free tile nearest to `wantedTile`. Returns its ID, 0 when no tile is free or there are too many
/// markers.
int placeMarker(Shard& shard, IPoint wantedTile, PlayerID owner);

/// Returns the ID of the player's legion with this number. For a legion from another world, pass its ID there: the last
/// two digits are its number.
int32_t legionIDOf(const Citizen& citizen, int32_t number);
/// Returns the player to whom a legion belongs, or nullptr.
Citizen* findOwner(World& world, int32_t legionID);
/// Adds a legion without a marker, for a city that isn't founded yet.
Legion& enlist(Citizen& citizen, int64_t homeShardID);
/// Gives a barracks its legion: one that was enlisted before, or a new one. The legion gets the marker, unless it is
/// outside the city.
Legion& raiseLegion(Citizen& citizen, Shard& shard, Building barracks, int markerID);
/// Gives new barracks their legions, and the legions of upgraded ones their further cohorts.
void raiseMissingLegions(Citizen& citizen, Shard& shard);
/// Leads in legions that wait outside the city, after their barracks were taken from the vault.
void leadInWaitingLegions(const World& world, Citizen& citizen, Shard& shard);

/// Adds empty cohorts until the legion has as many as its barracks allow.
void fitCohorts(Legion& legion, int barracksRank);

/// Leads a legion into a city or other place, with a marker on the free tile nearest to `wantedTile`. Returns false
/// when there is no room for the marker.
bool leadIn(const Citizen& citizen, Legion& legion, Shard& shard, IPoint wantedTile, PlayerID owner);
/// Leads a legion out of the city or other place in which it stands. On the empire map it then stands before that
/// place.
void leadOut(World& world, Legion& legion);

/// Updates the legions' markers in a place that awakes, as their owners' researches may have changed.
void showLegionsIn(World& world, Shard& shard);
/// Shows a legion's strength on the map on which it stands.
void updateMarker(World& world, const Citizen& citizen, int legionID);

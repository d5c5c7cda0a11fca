#pragma once

#include "model/rules/Legions.h"
#include "model/shard/Shard.h"
#include "world/players/Citizen.h"

class World;

// A player's legions: their records belong to him, their markers to the maps on which they stand.

/// A marker for a legion, on this tile; 0 when there are too many.
int setUpMarker(Shard& shard, IPoint at, PlayerID owner);
/// The same on the free tile nearest to a place; 0 when the map is full, too.
int placeMarker(Shard& shard, IPoint near, PlayerID owner);

/// The number of his legion that had another one before.
int32_t legionIDOf(const Citizen& citizen, int32_t before);
/// A legion that has no place on any map yet: its city is one that nobody has looked at.
Legion& enlist(Citizen& citizen, int64_t homeShardID);
/// A legion for a barracks, with its marker; whoever was enlisted before moves in.
Legion& raiseLegion(Citizen& citizen, Shard& shard, Building barracks, int markerID);
/// Barracks that were built since get theirs.
void raiseMissingLegions(Citizen& citizen, Shard& shard);
/// Their barracks have just come out of the vault: legions that wait outside the city's gate enter.
void bringIn(const World& world, Citizen& citizen, Shard& shard);

/// As many cohorts as its barracks allow; new ones are empty.
void fitCohorts(Legion& legion, int barracksRank);

/// Out of the city in which it stands, to the place outside the walls.
void leadOut(World& world, Legion& legion);

/// The place has woken up: its legions bar the way as far as their owners have studied by now.
void showLegionsIn(World& world, Shard& place);
/// Shows a legion's strength on the map on which it stands.
void updateMarker(World& world, const Citizen& citizen, int legionID);

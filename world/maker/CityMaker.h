#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include <climits>
#include <cstdint>
#include <optional>
#include <string>

class Shard;

// Creates the maps of a world: cities, towns, strongholds and sacred spaces as they are before players come.
//
// A city has sixteen plots for suburbs, Rome has eight. They are numbered from 1: first those of the north side, then
// of the east, south and west sides. `plot` is always this number, which is also the ID of the plot's forum.

/// Creates a city with sixteen suburbs, four on each side of a centre with docks, wharves and public buildings. Water
/// and a road run between them, and a road leads out of the city from each suburb. Rome has eight suburbs of double
/// width.
void makeCity(Shard& shard);

/// Restores the ground of a free plot as it was when the city was made.
void laySuburbGround(Shard& shard, int plot);

/// Creates a town that produces the goods of its shard's type, occupied by barbarians.
void makeTown(Shard& shard);

/// Creates barbarian land with 25 stone circles. It is pacified once all of them are silent.
void makeStronghold(Shard& shard);

/// Creates a sacred space: treasures guarded by barbarians, with a lane for each legion that may come.
void makeSacredSpace(Shard& shard);
/// Returns the tile where a legion enters, by the number of its lane from 0.
IPoint entryOfLane(int lane);

/// A player who moves into a city.
struct Settler {
    int64_t userID = 0;
    std::string name;
    int rank = 1;
    int numHouses = 4;                // to build, at most 4
    bool bringsOwnBuildings = false;  // only a forum is built; the player brings the other buildings
    bool hasGuide = false;            // the player builds all houses, and barbarians wait beside the forum
};

/// What a new suburb contains.
struct Suburb {
    int forumID = 0;  // also the number of the plot and the PlayerID of its owner
    int barracksID = 0;
    int legionEntityID = 0;   // the first legion; E4_LegionOrArmyID and B4_LegionID are still to be set
    int barbarianCampID = 0;  // the nearest camp to the forum; 0 = there was no room
};

/// The army of the camps in a new suburb: a chief and three bands of rabble. An army's ID is that of its battle map,
/// here of `GermanicArmy001A`.
constexpr int kFirstCampArmy = 2;

/// Builds a forum on a free plot and gives the plot to the player.
void takePlot(Shard& shard, int plot, const Settler& settler);
/// Builds a suburb on a free plot: fresh ground with a forum, a few houses, barracks and barbarian camps. Returns
/// nothing when the plot is taken.
std::optional<Suburb> settle(Shard& shard, int plot, const Settler& settler);

/// Prepares the guide's two battles: against barbarians beside the forum, who never move, and against the nearest hut.
/// Adds what is missing, and moves the legion to its starting position.
void prepareGuidesBattles(Shard& shard, int plot, int legionEntityID);
/// Prepares only the second of these battles.
void prepareGuidesHutBattle(Shard& shard, int plot);

/// Builds the store for a town's products, across the road from its docks.
void buildColony(Shard& shard);

/// Builds a barbarian camp on open ground near `wantedTile`, within the same player's area. Returns false when there is
/// no room.
bool settleBarbarians(Shard& shard, IPoint wantedTile, int level);

/// What may be built and improved at once.
struct Works {
    int most = INT_MAX;
    int epoch = 0;  // the works take as long as a player's in that epoch; 0 = they are finished at once
};
/// Extends a suburb to what suits its owner's rank. What stands there is improved.
void growSuburb(Shard& shard, int plot, int rank, const Works& works = {});

bool isFreePlot(const Shard& shard, int plot);
/// Returns the first free plot; 0 in a full city.
int findFreePlot(const Shard& shard);

/// Returns the north-west tile of a plot's forum.
IPoint forumTile(int64_t cityShardID, int plot);
/// Returns its middle tile.
IPoint forumCentre(int64_t cityShardID, int plot);

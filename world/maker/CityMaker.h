#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include <cstdint>
#include <optional>
#include <string>

class Shard;

// Makes the maps of a world: what a city, a village and a stronghold look like before anybody has come.

/// A city for sixteen players. Four times four suburbs lie round a centre with docks, wharves and public buildings;
/// water and a road run between them, and from each suburb a road leads out of the city. Rome has half as many, of
/// double width.
void makeCity(Shard& shard);

/// The ground of a free place as it is before anybody has lived there, each time the same.
void laySuburb(Shard& shard, int place);

/// A village that yields what its shard's type says, held by barbarians.
void makeTown(Shard& shard);

/// Barbarian land with 25 stone circles; whoever silences all of them has pacified it.
void makeStronghold(Shard& shard);

/// Old treasure, guarded by barbarians: a lane for each of the legions that may come for it.
void makeSacredSpace(Shard& shard);
/// Where a legion comes in, by the number of its lane, from 0.
IPoint entryOfLane(int lane);

/// Somebody who moves into a city.
struct Settler {
    int64_t userID = 0;
    std::string name;
    int rank = 1;
    int allianceID = -1;
    int houses = 4;
    bool bringsAll = false;  // he has lived elsewhere: he gets a forum, and builds the rest himself
    bool hasGuide = false;   // he builds everything himself, and barbarians wait beside his forum
};

/// What a settler finds in his suburb.
struct Suburb {
    int forumID = 0;  // also the number of his slot, and of the player
    int barracksID = 0;
    int legionEntityID = 0;  // his first legion, which the world has yet to number (E4_LegionOrArmyID, B4_LegionID)
    int barbarianCampID = 0;
};

/// The army that holds a new settler's barbarian camp: the map id of `GermanicArmy001A`, a chief and three bands of
/// rabble.
constexpr int kFirstCampArmy = 2;

/// Gives a free place (1 … 16) to a settler, on fresh ground, with a forum, a few houses, barracks and a barbarian camp
/// to fight.
/// None when the place is taken.
std::optional<Suburb> settle(Shard& shard, int place, const Settler& settler);

/// The guide's first battle is fought beside a place's forum, against a band that never moves, and his second one
/// against the nearest hut. Puts there what is missing, and the legion where he expects it.
void layGuidesGround(Shard& shard, int place, int legionEntityID);
void layGuidesHut(Shard& shard, int place);
void removeGuidesBand(Shard& shard, int place);
/// None where the band isn't, or is another one's.
std::optional<int> findGuidesBand(const Shard& shard, int place, IPoint tile);

/// Where a town keeps what is made there, across the road from its docks.
void buildColony(Shard& shard);

/// Puts up a barbarian camp on open ground near a place, within the same player's area. False when there is no room.
bool settleBarbarians(Shard& shard, IPoint near, int level);

/// What somebody who has lived here for a while has made of his suburb since: side streets, better houses, gardens and
/// shrines. `wealth` goes from 1, a village street, to 3, villas.
void growSuburb(Shard& shard, int place, int wealth);
buildingTypes grownForum(int wealth);

/// The first free place; 0 in a full city.
int findFreePlace(const Shard& shard);

/// North-west tile of a place's forum.
IPoint forumTile(int64_t cityShardID, int place);

#pragma once

#include "client/city/CityViewer.h"
#include "client/city/TileSpriteData.h"
#include "model/records/BuildingCalls.h"

#include <string>

class Shard;
struct Player;

/// What a tap on a building's bubble will bring. The server works it out again.
struct Collecting {
    std::string refusal;  // what stands in the way; empty: the tap goes ahead
    int amount = 0;       // units, coins or points
    int commandPoints = 0;
    int forOwner = 0;  // what a neighbour gets of his own goods, if he has room

    bool operator==(const Collecting&) const = default;
};
Collecting foreseeCollecting(const Shard& shard, const Player& player, const CreateWorkerCommandParams& request);

/// The same at a glance, for all bubbles of a city: would a tap bring anything?
bool isCollectable(const TileSpriteData& record, const Shard& shard, const Player& player, const CityViewer& viewer);

/// Coins and points fly to their counter, goods to the forum.
bool goesToTopBar(Commodities commodity);

/// As many pictures fly as units are fetched, up to ten. From another player's ground half of them are his.
int numFlyingSprites(int amount, bool isOwnGround);

#pragma once

#include "client/city/CityViewer.h"
#include "client/city/TileSpriteData.h"
#include "model/records/BuildingCalls.h"

#include <string>

class Shard;
struct Player;

/// What a tap on a building's bubble will bring. The server calculates it again when the client sends the call, which
/// is named CreateWorkerCommand.
struct Collecting {
    std::string refusal;  // why nothing can be collected; empty: the tap is valid
    int amount = 0;       // units, coins or points
    int commandPoints = 0;
    int forOwner = 0;  // units that the neighbour who owns the building receives as well, if there is room

    bool operator==(const Collecting&) const = default;
};
Collecting previewCollecting(const Shard& shard, const Player& player, const CreateWorkerCommandParams& request);

/// A quick check for all bubbles of a city: would a tap bring anything?
bool isCollectable(const TileSpriteData& record, const Shard& shard, const Player& player, const CityViewer& viewer);

/// Pictures of collected coins and points fly to the counter at the top, those of goods to the forum.
bool goesToTopBar(Commodities commodity);

/// One picture for each unit, or two on another player's ground: the second flies to the owner. At most ten in all.
int numFlyingSprites(int amount, bool isOwnGround);

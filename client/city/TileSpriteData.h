#pragma once

#include "client/city/CityViewEnums.h"
#include "client/city/SpritePiece.h"
#include "model/rules/EconomyEnums.h"

#include <cstdint>
#include <vector>

/// Everything that one tile of the city map shows. A building's record is on its south-west tile, the leftmost on the
/// screen. Equal records look the same, so a map redraws only tiles whose record has changed.
struct TileSpriteData {
    SpriteCollectionStringData mapGraphicCollectionData;
    std::vector<SpritePiece> pieces;  // on, under and around the picture
    int xWidth = 1;                   // footprint in tiles: to the right …
    int yWidth = 1;                   // … and upwards

    int buildingID = 0;                                             // 0 = none
    int buildingRank = 0;                                           // the number on the building; 0 = none
    BuildingOverlayType overlayStatus = BuildingOverlayType::None;  // why the building doesn't work
    Commodities missingCommodity = Commodities::nothing;            // for a status that names a commodity

    Commodities commodityType = Commodities::nothing;  // waiting to be collected
    int commodityValue = 0;                            // 0 = no bubble
    int commodityMaximum = 0;                          // the most that the building holds; 0 = no limit
    bool isFull() const { return commodityMaximum > 0 && commodityValue >= commodityMaximum; }

    int64_t completionTime = 0;  // game time in ms when the scaffolding is removed; 0 = no scaffolding
    bool isCurrentPlayersBuilding = false;
    bool isAScrub = false;
    bool isARuin = false;
    bool isBurning = false;    // smoke: a damaged fort, or an inhabited barbarian hut
    bool isTintedRed = false;  // under attack; the player's own buildings keep their colours
    bool shouldBeGrayscale = false;
    std::string animation;  // the clip of the people at work; empty: no one works there

    bool isShown() const { return mapGraphicCollectionData.isShown(); }
    bool isABridge() const { return mapGraphicCollectionData.spriteName.starts_with("environment_bridge"); }
    bool operator==(const TileSpriteData&) const = default;
};

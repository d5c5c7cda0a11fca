#pragma once

#include "client/city/CityViewer.h"
#include "model/layer/IPoint.h"

#include <span>

class Shard;

/// What a tap on the city's map means while nothing is being placed or moved.
struct MapTap {
    enum Target {
        Nothing,
        Commodity,     // goods, taxes or points are collected
        Building,      // its ring of actions opens
        RoadScrubRuin  // the same for what can be cleared away
    };
    Target target = Nothing;
    IPoint tile = IPoint::minusOne();
    int buildingID = 0;

    bool operator==(const MapTap&) const = default;
};

/// A guest only looks: he has no forum in this city, or may not build in this town.
bool isGuest(const Shard& shard, const CityViewer& viewer, bool canBuildInTown);

/// `hits` are the tiles whose pictures lie under the finger, front to back; `bubble` the one whose goods do, or (-1,
/// -1). `canBuildInTown`: the player's city owns this village and he may build there.
MapTap readTap(const Shard& shard, const CityViewer& viewer, std::span<const IPoint> hits, IPoint bubble,
               bool canBuildInTown);

#pragma once

#include "client/city/CityViewer.h"
#include "model/layer/IPoint.h"

#include <span>

class Shard;

/// What a tap on the city's map means while nothing is being placed or moved.
struct MapTap {
    enum Target {
        Nothing,
        Commodity,  // collects goods, taxes or points
        Building,   // opens the building's ring of actions
        Clearable   // the same for a road, scrub or a ruin
    };
    Target target = Nothing;
    IPoint tile = IPoint::minusOne();
    int buildingID = 0;

    bool operator==(const MapTap&) const = default;
};

/// Returns whether the player has no forum in this city, or isn't allowed to build in this town.
bool canOnlyLook(const Shard& shard, const CityViewer& viewer, bool canBuildInTown);

/// `hits`: the tiles whose pictures lie under the finger, front to back. `bubble`: the tile whose bubble lies there;
/// (-1, -1) without one. `canBuildInTown`: the player's city owns this town and the player may build there.
MapTap readTap(const Shard& shard, const CityViewer& viewer, std::span<const IPoint> hits, IPoint bubble,
               bool canBuildInTown);

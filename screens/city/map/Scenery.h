#pragma once

#include "engine/map/MapScene.h"

#include <vector>

class CityMapView;
class Shard;

/// Adds the rocks of a city, the woods around its map, and the roads and canals that lead on beyond the edge. They
/// disappear when the returned sprites are destroyed.
std::vector<engine::Sprite> layScenery(CityMapView& map, const Shard& shard);

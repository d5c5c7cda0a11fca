#pragma once

#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"

class Resources;

/// Which of a server's worlds this is. The ids of all its places and players carry its number and system, so that one
/// database holds them all.
struct WorldPlan {
    int worldID = 1;
    int system = ShardIdentifier::SYSTEM_TYPE_LIVE;
    std::string name = "Latium";
    std::string mapName = "EmpireMap2";
    std::string callPath = "/rpc";  // where its clients' calls go
    int firstProvinceLevel = 1;     // where newcomers begin; beyond the homeland they come with a senator's rank

    /// Where newcomers of a world learn the game.
    static WorldPlan islandOf(const WorldPlan& world);
    static WorldPlan island();  // of the first one
    /// The world that begins when this one has ended.
    WorldPlan next() const;
    bool isIsland() const { return system == ShardIdentifier::SYSTEM_TYPE_FEEDIN_LIVE; }

    /// From the first id on, and below the second.
    std::pair<int64_t, int64_t> places() const;
    std::pair<int64_t, int64_t> players() const;

    /// None with a sentence in `fault` when the program's own file is damaged or missing.
    std::optional<MapDefinition> readMap(const Resources& resources, std::string* fault = nullptr) const;
};

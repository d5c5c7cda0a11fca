#pragma once

#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"

class Resources;

/// Identifies one of a server's worlds. The IDs of its places and players contain its number and system, so that one
/// database can hold all worlds.
struct WorldPlan {
    int worldID = 1;
    int system = ShardIdentifier::SYSTEM_TYPE_LIVE;  // for an island SYSTEM_TYPE_FEEDIN_LIVE
    std::string name = "Latium";
    std::string mapName = "EmpireMap2";
    std::string callPath = "/rpc";  // the HTTP path of its clients' calls
    int firstProvinceLevel = 1;     // where newcomers begin; beyond level 1 they start with a senator's rank

    /// The island on which newcomers of `world` learn the game.
    static WorldPlan islandOf(const WorldPlan& world);
    static WorldPlan island();  // of the first world
    /// The world that follows this one.
    WorldPlan next() const;
    bool isIsland() const { return system == ShardIdentifier::SYSTEM_TYPE_FEEDIN_LIVE; }

    /// The IDs of its places and players: the first one, and the one after the last.
    std::pair<int64_t, int64_t> placeIDs() const;
    std::pair<int64_t, int64_t> playerIDs() const;

    /// Returns nothing, and the reason in `fault`, when the map's file is damaged or missing.
    std::optional<MapDefinition> readMap(const Resources& resources, std::string* fault = nullptr) const;
};

/// Reads a world's map from the program's own files, for tests and tools. Empty if it can't be read.
MapDefinition loadEmpire(const WorldPlan& plan = {});

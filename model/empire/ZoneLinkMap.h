#pragma once

#include "base/SparseArray.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

/// Which places of the empire lie beside each other. Places go by their xyID or by the shard's full id; links are asked
/// for in the order in which they were added, and that order decides between equally short ways.
class ZoneLinkMap {
public:
    /// Joins two shards in both directions.
    void addNewLink(int64_t shardID1, int64_t shardID2);

    const std::vector<int64_t>& getShardLinksFromXY(int32_t xyID) const { return m_places[xyID].links; }
    const std::vector<int64_t>& getShardLinks(int64_t shardID) const { return getShardLinksFromXY(int32_t(shardID)); }

    /// All shards within so many steps of a player's, without his own.
    std::vector<int64_t> getNeighbouringShards(std::span<const int64_t> userShards, int depth) const;

    // The game doesn't use these yet.
    std::vector<int32_t> getXYLinks(int64_t shardID) const;
    /// How many places lie between a shard and the nearest destination; -1 when there is no way.
    int routeToTargetZone(int64_t targetShardID, std::span<const int32_t> destinationXYs) const;
    /// The shards on the way from one place to another through `waypoints`, without the first. None for an unknown
    /// place.
    std::optional<std::vector<int64_t>> generateRoute(int32_t startXYID, int32_t endXYID,
                                                      std::span<const int32_t> waypoints = {}) const;

private:
    struct Place {
        int64_t shardID = 0;
        std::vector<int64_t> links;
    };
    SparseArray<int32_t, Place> m_places;
};

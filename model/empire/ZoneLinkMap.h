#pragma once

#include "base/SparseArray.h"
#include "model/rules/ShardIdentifier.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

/// The connections between neighbouring places of the empire. Places are identified by their shard's ID or by its lower
/// half, the xyID. Links keep the order in which they were added, which decides between routes of equal length.
class ZoneLinkMap {
public:
    /// Joins two shards in both directions.
    void addNewLink(int64_t shardID1, int64_t shardID2);

    const std::vector<int64_t>& getShardLinksFromXY(int32_t xyID) const { return m_places[xyID].links; }
    const std::vector<int64_t>& getShardLinks(int64_t shardID) const
    {
        return getShardLinksFromXY(ShardIdentifier::getXYID(shardID));
    }

    /// Returns all shards within `depth` steps of `userShards`, except for `userShards` themselves.
    std::vector<int64_t> getNeighbouringShards(std::span<const int64_t> userShards, int depth) const;

    // Unused part of the agreed interface:
    std::vector<int32_t> getXYLinks(int64_t shardID) const;
    /// Returns the number of places between a shard and the nearest destination, or -1 if there is no route.
    int routeToTargetZone(int64_t startShardID, std::span<const int32_t> destinationXYs) const;
    /// Returns the shards on the route from one place to another through `waypoints`, without the first. Returns
    /// nothing for an unknown place.
    std::optional<std::vector<int64_t>> generateRoute(int32_t startXYID, int32_t endXYID,
                                                      std::span<const int32_t> waypoints = {}) const;

private:
    struct Place {
        int64_t shardID = 0;
        std::vector<int64_t> links;
    };
    SparseArray<int32_t, Place> m_places;
};

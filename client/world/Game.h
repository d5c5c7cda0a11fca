#pragma once

#include "model/records/Cities.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"

/// Where the player is. For all IDs, -1 stands for none.
struct Game {
    int64_t PlayingShardID = -1;

    /// For a newcomer: the main world to move to, the city on the newcomers' island, and the place on the empire map
    /// that stands for the island.
    int32_t RealWorldID = -1;
    int64_t FeedInHomeShardID = -1;
    int64_t FakeRazuzivShardID = -1;
    std::vector<ShardOccupancyData> FakeRazuzivOccupancyData;  // residents of the island, for that place

    /// Sets the number of the main world's current update, which increases by one every ten seconds; -1 = unknown.
    void setRealEmpireMapUpdateID(int64_t updateID, int64_t now)
    {
        m_realEmpireUpdate = updateID;
        m_realEmpireTime = now;
    }
    int64_t realEmpireUpdateID(int64_t now) const
    {
        return m_realEmpireUpdate < 0
                   ? -1
                   : m_realEmpireUpdate + (now - m_realEmpireTime) / GameSettings::fullSimCyclePeriod;
    }

    /// The signs that lead a newcomer with enough points, step by step, to the panel for moving to Italy. Each
    /// disappears once the player has followed it.
    struct MigrationSigns {
        bool toSuburbs = true;
        bool toPermissions = true;
        bool toItaly = true;
    } migrationSigns;

    bool isOnFeedInWorld() const { return FeedInHomeShardID > 0; }
    bool hasMainWorld() const { return RealWorldID > 0; }
    /// Returns the city's place on the empire map. All cities of the newcomers' island share one.
    int64_t placeOnMap(int64_t cityShardID) const
    {
        return ShardIdentifier::isFeedInShard(cityShardID) ? FakeRazuzivShardID : cityShardID;
    }

private:
    int64_t m_realEmpireUpdate = -1;
    int64_t m_realEmpireTime = 0;  // when m_realEmpireUpdate was set, in milliseconds of the clock
};

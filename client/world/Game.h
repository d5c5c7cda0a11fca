#pragma once

#include "model/records/Cities.h"
#include "model/rules/GameSettings.h"

/// Which city the player plays, and where he comes from. -1 stands for none.
struct Game {
    int64_t PlayingShardID = -1;
    int64_t focusedShardID = -1;  // a city that he looks at without playing it

    /// While a newcomer lives on his island: the world he will move to, his island's city, and the place on the empire
    /// map that shows it with all who live there.
    int32_t RealWorldID = -1;
    int64_t FeedInHomeShardID = -1;
    int64_t FakeRazuzivShardID = -1;
    std::vector<ShardOccupancyData> FakeRazuzivOccupancyData;  // who live on his island

    /// The main world's update goes on by itself, one every ten seconds; -1 = unknown.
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

    /// The signs that lead him to leave it, as soon as he has points enough: each goes once he has followed it.
    struct MigrationSigns {
        bool toSuburbs = true, toPermissions = true, toItaly = true;
    } migrationSigns;

    bool isOnFeedInWorld() const { return FeedInHomeShardID > 0; }
    int64_t FocusedShardID() const { return focusedShardID > 0 ? focusedShardID : PlayingShardID; }

private:
    int64_t m_realEmpireUpdate = -1;
    int64_t m_realEmpireTime = 0;  // by the clock
};

#pragma once

#include "model/records/Cities.h"

/// Which city the player plays, and where he comes from. -1 stands for none.
struct Game {
    int64_t PlayingShardID = -1;
    int64_t focusedShardID = -1;  // a city that he looks at without playing it

    /// While a newcomer lives on his island: the world he will move to, his island's city, and the place on the empire map
    /// that shows it with all who live there.
    int32_t RealWorldID = -1;
    int64_t FeedInHomeShardID = -1;
    int64_t FakeRazuzivShardID = -1;
    std::vector<ShardOccupancyData> FakeRazuzivOccupancyData;

    bool isOnFeedInWorld() const { return FeedInHomeShardID > 0; }
    int64_t FocusedShardID() const { return focusedShardID > 0 ? focusedShardID : PlayingShardID; }
};

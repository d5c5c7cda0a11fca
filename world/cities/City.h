#pragma once

#include "model/city/CityLife.h"
#include "world/cities/ShardPublisher.h"

/// One city, town, stronghold or sacred space as the server keeps it: the true image, and the files that tell the
/// clients about it.
class City {
public:
    City(Database& database, std::map<int64_t, CityOutline>& outlines, int64_t shardID, int provinceLevel)
        : shard(shardID, provinceLevel),
          publisher(database, outlines)
    {
    }
    City(const City&) = delete;
    ~City() { giveMemoryBack(shard.innerSpace); }

    Shard shard;
    ShardPublisher publisher;
    CityLife life;
};

/// Returns the player's slot, or nothing if there is no such city or the player doesn't live there.
auto slotIn(auto* city, int64_t userID) { return city ? city->shard.getUserShardResources(userID) : std::nullopt; }

#pragma once

#include "model/politics/Alliances.h"
#include "model/rules/SenateEnums.h"
#include "model/shard/Shard.h"

#include <vector>

/// Returns the houses of the citizens' alliances without duplicates, in the order of the forum slots.
std::vector<SenateGods> getHousesPresent(const Shard& shard, const Alliances& alliances);

/// The amount of glory that the city can hold, which depends on the rank of its glory column.
int getGloryCap(const Shard& shard);

/// What each house gets from the delivery under way. Glory that was stolen meanwhile reduces it.
int getDeliveredGloryPerHouse(const Shard& shard, int gloryHeld);

/// A delivery of a city's glory, or a raid on it. The city's data has the last ten.
struct CityGloryInfo {
    GloryCityInfoEventTypes eventType = GloryCityInfoEventTypes::none;
    int64_t tick = 0;  // game time in milliseconds
    int64_t userID = 0;
    int amount = 0;
    int shardXY = 0;                 // raids: the raiders' city, as a place on the empire map
    std::vector<SenateGods> houses;  // deliveries: the houses that received glory
};
/// Returns the newest first.
std::vector<CityGloryInfo> getGloryDonationEvents(const Shard& shard);
void addGloryDonationEvent_Delivered(Shard& shard, int64_t userID, int amount, const std::vector<SenateGods>& houses);
void addGloryDonationEvent_Raided(Shard& shard, int64_t userID, int amount, int64_t shardID);

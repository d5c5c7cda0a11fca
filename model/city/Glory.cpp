/*
 * Records what happens to a city's glory and derives how much of it the city can hold and hand
 * out. Events lie in a ring of fixed size: addEvent() overwrites the oldest entry, and
 * getGloryDonationEvents() reads the ring backwards from there. The functions that add an event
 * fill in the fields of its type through the view that addEvent() returns.
 */
#include "model/city/Glory.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/city/BuildingPlacement.h"
#include "model/rules/GloryRules.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

namespace {

constexpr int kNumEvents = ShardVariables::VAR_GloryEvent_Count;

/// The index of the oldest event, which the next one replaces. The stored number may be too large.
int nextEventOf(const Shard& shard) { return shard.variables().VAR1_GloryEvent_Next() % kNumEvents; }

/// Returns a view of the new event in the city's data, so that the caller can add what depends on the type.
GloryEventEntry addEvent(Shard& shard, GloryCityInfoEventTypes type, int64_t userID, int amount)
{
    // Must be read before the next line moves the stored number on. Fields that belong to another
    // event type keep their old contents, so readers have to check the type first.
    const int index = nextEventOf(shard);
    shard.variables().set_VAR1_GloryEvent_Next(uint8_t((index + 1) % kNumEvents));
    GloryEventEntry event = *shard.variables().VAR_GloryEvents(index);
    event.set_VAR1_GloryEvent_Type(type);
    event.set_VAR5_GloryEvent_Time(shard.gameTick());
    // The shard is left out of the stored ID; getGloryDonationEvents() adds it again from the
    // city's own.
    event.set_VAR4_GloryEvent_User(ShardIdentifier::getBaseUserIDfromFullUserID(userID));
    event.set_VAR4_GloryEvent_Amount(amount);
    return event;
}

}

std::vector<SenateGods> getHousesPresent(const Shard& shard, const Alliances& alliances)
{
    std::vector<SenateGods> houses;
    for (const ShardResources& citizen : shard.getResidents()) {
        const SenateGods house = alliances.houseOf(citizen.SR4_AllianceID());
        if (house != SenateGods::none) addOnce(houses, house);
    }
    return houses;
}

int getGloryCap(const Shard& shard)
{
    const std::vector<Building> columns = findByBuildingTypeList(shard, buildingTypes::Vavurod_column);
    // Without a column the level is 0. If there are several, the first one found counts.
    return getGloryCapFromCityForumLevel(columns.empty() ? 0 : columns.front().buildingUpgradeRank());
}

int getDeliveredGloryPerHouse(const Shard& shard, int gloryHeld)
{
    const size_t numHouses = getGloryDonationHousesFromByte(shard.variables().VAR1_GloryDonationHouses()).size();
    const int planned = shard.variables().VAR4_GloryDonationAmountPerHouse();
    // With 100 glory, three houses and 40 planned, each house gets min(40, 33) = 33, and 1
    // remains. The check for houses also prevents a division by zero.
    return numHouses > 0 ? std::min(planned, gloryHeld / int(numHouses)) : 0;
}

std::vector<CityGloryInfo> getGloryDonationEvents(const Shard& shard)
{
    std::vector<CityGloryInfo> events;
    for (int age = 1; age <= kNumEvents; ++age) {
        // Age 1 is the newest event, just before the one to be replaced. The index can fall below
        // 0 and must then continue at the end of the ring: if the next event is 0, age 1 is the
        // last entry.
        const GloryEventEntry entry = *shard.variables().VAR_GloryEvents(wrapped(nextEventOf(shard) - age, kNumEvents));
        if (entry.VAR1_GloryEvent_Type() == GloryCityInfoEventTypes::none) continue;
        CityGloryInfo& event =
            events.emplace_back(CityGloryInfo{.eventType = entry.VAR1_GloryEvent_Type(),
                                              .tick = entry.VAR5_GloryEvent_Time(),
                                              .userID = ShardIdentifier::createFullUserIDFrombaseUserIDAndKnownShardID(
                                                  entry.VAR4_GloryEvent_User(), shard.ShardID),
                                              .amount = entry.VAR4_GloryEvent_Amount()});
        // Shard and houses are read just for the types that write them, as other entries may hold
        // leftovers of earlier events.
        if (event.eventType == GloryCityInfoEventTypes::steal) event.shardXY = entry.VAR4_GloryEvent_Shard();
        if (event.eventType == GloryCityInfoEventTypes::successfulDelivery)
            event.houses = getGloryDonationHousesFromByte(entry.VAR1_GloryEvent_House());
    }
    return events;
}

void addGloryDonationEvent_Delivered(Shard& shard, int64_t userID, int amount, const std::vector<SenateGods>& houses)
{
    addEvent(shard, GloryCityInfoEventTypes::successfulDelivery, userID, amount)
        .set_VAR1_GloryEvent_House(createGloryDonationByte(houses));
}

void addGloryDonationEvent_Raided(Shard& shard, int64_t userID, int amount, int64_t shardID)
{
    // The shard is stored in its XY form, which getGloryDonationEvents() passes on as it is.
    addEvent(shard, GloryCityInfoEventTypes::steal, userID, amount)
        .set_VAR4_GloryEvent_Shard(ShardIdentifier::getXYID(shardID));
}

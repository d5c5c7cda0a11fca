#include "world/Alliance.h"

#include "world/Progress.h"
#include "world/World.h"

#include <algorithm>

namespace {

/// Where no leader was ever chosen, because nobody has looked yet, the highest rank speaks for all.
int64_t leaderOf(World& world, const Place& place)
{
    if (const City* city = world.cities.findAwake(place.shardID)) {
        for (const ShardResources& slot : city->shard.getAllActiveShardResources())
            if (slot.SR1_Status_IsLeader()) return slot.SR8_UserID();
        return -1;
    }
    if (world.cities.isFounded(place.shardID) || place.residents.empty()) return place.leaderUserID;
    return std::ranges::max_element(place.residents, {}, &ShardOccupancyData::rank)->userID;
}

}

void showCityLeader(World& world, int64_t cityShardID)
{
    Place& place = world.places.at(cityShardID);
    place.leaderUserID = leaderOf(world, place);
    const Alliance* alliance = world.alliances.allianceOf(place.leaderUserID);
    place.allianceID = alliance ? alliance->AllianceID : -1;
}

void setAlliance(World& world, Citizen& citizen, int32_t allianceID)
{
    world.alliances.setMember(citizen.userID, citizen.rank, allianceID, world.now());
    for (Legion& legion : citizen.legions) legion.AllianceID = allianceID;
    for (SenateEmpireData& seat : world.senate.seats)
        if (seat.userID == citizen.userID) seat.allianceID = allianceID;
    for (SenateAntechamberData& waiting : world.senate.antechamber)
        if (waiting.userID == citizen.userID) waiting.allianceID = allianceID;
    updateSlots(world, citizen);
    for (const PlayerCityData& city : citizen.cityData)
        if (city.thisShardID > 0) showCityLeader(world, city.thisShardID);
}

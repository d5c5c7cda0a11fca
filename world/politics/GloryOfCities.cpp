/*
 * Gathers glory in the cities and passes it on to the houses of the senate. Once a day,
 * giveGloryOfDay() fills each inhabited city's store, and on days of deliveries a city without an
 * image gives a part away at once. Founded cities deliver by a timed event instead:
 * scheduleGloryDelivery() sets it, nextGloryEvent() finds the earliest, and advanceDeliveries()
 * carries it out and then uses the same field for the cooldown. The mode in the city's variables
 * tells which of the two an event ends.
 */
#include "world/politics/GloryOfCities.h"

#include "base/Find.h"
#include "model/city/Glory.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/GloryRules.h"
#include "model/rules/Income.h"
#include "model/rules/ShardIdentifier.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/citizens/Council.h"
#include "world/citizens/Donations.h"

#include <algorithm>

namespace {

int gloryPerDay(const World& world, int64_t shardID)
{
    const Place place = world.places.stateOf(shardID);
    return GetGloryPerDayFromShardTypeAndLevel(ShardIdentifier::getType(shardID),
                                               ProvinceZones(world.map.levelOf(shardID)),
                                               getCityLevelBand(place.cityLevel), stateOfStronghold(place));
}

/// Gives a part of a city's glory to a house at once. Used for cities that aren't founded yet: they have no image,
/// where a delivery would be stored.
void sendWithoutDelivery(World& world, Place& city)
{
    // Each house is listed once, however many of its members live here, so numbers don't raise its
    // chance.
    std::vector<SenateGods> houses;
    for (const ShardOccupancyData& resident : city.residents) {
        const SenateGods house = world.alliances.houseOfPlayer(resident.userID);
        if (house != SenateGods::none) addOnce(houses, house);
    }
    if (houses.empty()) return;
    const int amount = GetNumGloryToDeliverBasedOnPercentage(city.glory, kPercentOfADelivery);
    addGlory(world.alliances, chooseHouseForGlory(world, houses), amount);
    city.glory -= amount;
}

void deliver(World& world, Place& place, Shard& city)
{
    // Without chosen houses the city keeps its glory, but advanceDeliveries() still begins the
    // cooldown.
    const std::vector<SenateGods> houses = getGloryDonationHousesFromByte(city.variables().VAR1_GloryDonationHouses());
    if (houses.empty()) return;
    const int share = getDeliveredGloryPerHouse(city, place.glory);
    for (const SenateGods house : houses) addGlory(world.alliances, house, share);
    // The share is meant per house, so the store loses it once for each: a share of 40 for three
    // houses takes 120.
    place.glory -= share * int(houses.size());
    const int64_t giver = ShardIdentifier::createFullUserIDFrombaseUserIDAndKnownShardID(
        city.variables().VAR4_GloryDonationUser(), city.ShardID);
    addGloryDonationEvent_Delivered(city, giver, share, houses);
}

}

// The list must not be empty, since its size is the divisor in the draw below.
SenateGods chooseHouseForGlory(World& world, const std::vector<SenateGods>& housesPresent)
{
    constexpr int kTimesAsOften = 4;
    constexpr int kOpenRound = 3;  // each third round has no favourite, so that others win some
    const Calendar& calendar = world.clock.calendar;
    const auto favourite = SenateGods(calendar.epoch % kNumGods);
    std::vector<SenateGods> choices = housesPresent;
    // The favourite is in the list once already, so three more entries make four. With three
    // houses present it has 4 of 6 entries, and each other house has 1 of 6. In rounds 3, 6, 9 and
    // so on, each has 1 of 3.
    if (calendar.round % kOpenRound != 0 && contains(housesPresent, favourite))
        choices.insert(choices.end(), kTimesAsOften - 1, favourite);
    return choices[nextGenerator(world.chance)() % choices.size()];
}

void giveGloryOfDay(World& world)
{
    const Places& places = world.placesAndLegions();
    for (Place& city : world.places.places) {
        if (city.residents.empty()) continue;  // only cities have any
        int glory = gloryPerDay(world, city.shardID);
        // Places that the city owns add their glory to the city's store, under the city's own cap.
        for (const int64_t owned : world.places.ownedBy(city.shardID)) glory += gloryPerDay(world, owned);
        const bool hasImage = world.cities.isFounded(city.shardID);
        if (hasImage && city.gloryCap == 0)  // earlier versions didn't store it
            if (const City* image = world.cities.read(city.shardID)) city.gloryCap = getGloryCap(image->shard);
        const int cap = city.gloryCap > 0 ? city.gloryCap : gloryCapOfNewCity();  // 0 = not founded yet
        city.glory = addIncome(city.glory, glory, cap);  // glory won in battles can exceed the cap
        if (!hasImage && isDayOfDeliveries(world) &&
            !places.isHostileLegionBlockingGloryCollection(city.shardID, world.now()))
            sendWithoutDelivery(world, city);
    }
}

void scheduleGloryDelivery(World& world, int64_t cityShardID, const DonateGloryToHouse_ReturnData& delivery)
{
    // The mode in the city's variables must be inDelivery when this event is due. Otherwise
    // advanceDeliveries() takes it for the end of a cooldown and delivers nothing.
    world.places.at(cityShardID).gloryEvent = world.now() + getGloryDurationFromPercentInHours(delivery.percent) * 1h;
}

static DateTime gloryEventOf(const Place& place)
{
    // An unset event counts as the latest possible time, so it doesn't hide real events from
    // nextGloryEvent(), and advanceDeliveries() skips the place.
    return place.gloryEvent != DateTime() ? place.gloryEvent : DateTime::maximum();
}

DateTime nextGloryEvent(const World& world) { return earliestTime(world.places.places, gloryEventOf); }

void advanceDeliveries(World& world)
{
    for (Place& place : world.places.places) {
        if (gloryEventOf(place) > world.now()) continue;
        // Cleared before the city is looked up, so that an event without a city doesn't stay due.
        // After a cooldown it remains unset.
        place.gloryEvent = {};
        City* city = world.city(place.shardID);
        if (!city) continue;
        ShardVariables variables = city->shard.variables();
        // What ends now is either a delivery or the cooldown after it.
        const bool isDeliveryOver = variables.VAR1_GloryDonationMode() == GloryDonationMode::inDelivery;
        variables.set_VAR1_GloryDonationMode(isDeliveryOver ? GloryDonationMode::cooldown : GloryDonationMode::none);
        if (!isDeliveryOver) continue;
        deliver(world, place, city->shard);
        // The cooldown counts from the moment of processing, not from the time at which the
        // delivery was due.
        place.gloryEvent = world.now() + getGloryDonationCooldownDurationInMS() * 1ms;
        variables.set_VAR5_GloryDonationEndTime(world.cities.present.tickOf(place.gloryEvent));
    }
}

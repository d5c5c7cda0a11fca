/*
 * Finds out where a player may found a home or move it to, what that costs, and why a city refuses
 * it. offerFor() and offerForHomeless() make the offer, and its isMove() then decides which
 * request is built and which price rule applies. canLiveIn() combines the checks on a city, and
 * suggestCity() picks among the cities that pass them. whyNoHome() goes further and has the
 * request itself checked for one plot. Negative slots, prices and city IDs stand for "none", so 0
 * is a valid slot and a valid price.
 */
#include "screens/empire/HomeOffer.h"

#include "base/Find.h"
#include "battle/forts/Forts.h"
#include "client/Act.h"
#include "client/city/CityOwnership.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "model/actions/NewHome.h"
#include "model/city/Occupants.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Belongings.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <climits>
#include <tuple>

using namespace Loc::General;

namespace {

AddUserToShardParams foundingRequest(const HomeOffer& offer, int64_t cityShardID, int uiSlot)
{
    return {.thisShardID = cityShardID,
            .slot = forumSlotOf(cityShardID, uiSlot),
            .cityID = offer.cityID,
            .preAllocate = true};  // the first of two calls, which reserves the plot
}

MoveShardsParams movingRequest(const HomeOffer& offer, int64_t cityShardID, int uiSlot)
{
    return {.oldShardID = offer.currentShardID,
            .newShardID = cityShardID,
            .forumSlot = forumSlotOf(cityShardID, uiSlot),
            .preAllocate = true};
}

}

HomeOffer offerFor(const Client& client, int32_t cityID)
{
    const PlayerCityData* suburb = findSuburb(client.user, cityID);
    // The empty offer has cityID -1, and priceOf() answers -1 for it, so canLiveIn() refuses every
    // city without a check of its own.
    if (!suburb || client.game.isOnFeedInWorld() || client.user.isWorldEnded) return {};
    return {.cityID = suburb->ID, .currentShardID = suburb->thisShardID, .hasBeenLost = suburb->lostShardID > 0};
}

HomeOffer offerForHomeless(const Client& client)
{
    if (client.user.cities.NumPlayerCities() > 0) return {};
    // The first home that isPermitted accepts is taken. It still goes through offerFor(), so the
    // island and the end of the world rule out this offer too.
    const PlayerCityData* suburb = findWhere(client.user.cityData, isPermitted);
    return suburb ? offerFor(client, suburb->ID) : HomeOffer();
}

int priceOf(const Client& client, const HomeOffer& offer, int64_t cityShardID)
{
    const MapDefinition* map = client.empire.map();
    if (!map || offer.cityID < 0) return -1;
    return offer.isMove() ? getMovingCost(client.user, *map, offer.currentShardID, cityShardID)
                          : getFoundingCost(client.user, *map, offer.cityID, cityShardID);
}

// Exile applies to a whole province, so the city is looked up for its ProvinceID first. A city
// that the map doesn't know counts as one without exile.
static std::optional<DateTime> exileEnd(const Client& client, int64_t cityShardID)
{
    const VillageMapData* city = client.empire.GetVillageMapDataFromShardID(cityShardID);
    return city ? client.user.cities.exileEnd(city->ProvinceID) : std::nullopt;
}

bool canLiveIn(const Client& client, const HomeOffer& offer, int64_t cityShardID)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // The price only has to exist here: one above the player's fund passes, and suggestCity()
    // weighs that separately.
    return ShardIdentifier::isPlayerShard(cityShardID) && !exileEnd(client, cityShardID) &&
           checkCity(client.things.places, client.user, now, cityShardID) == kAccepted &&
           priceOf(client, offer, cityShardID) >= 0 && freeUISlotIn(client, cityShardID) >= 0;
}

std::string whyNoHome(Client& client, const HomeOffer& offer, int64_t cityShardID, int uiSlot)
{
    // This runs before the request is built, as forumSlotOf() needs a real slot. A plot that the
    // caller has chosen is passed on without a look at who lives there.
    const int chosenSlot = uiSlot < 0 ? freeUISlotIn(client, cityShardID) : uiSlot;
    if (chosenSlot < 0) return key_CityFull();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    if (const auto end = exileEnd(client, cityShardID))
        return fill(key_ExiledFromProvinceFor(), {timeUntil(*end, now)});
    const Shard* home = client.shards.playingShard(offer.currentShardID);
    // `home` can be null, and then only the player's own data can reveal a fight, through
    // isAttackingFrom().
    const bool isInFight = home && battle::isInFight(*home, client.user, now);
    if (offer.isMove() && (isInFight || battle::isAttackingFrom(client.user, offer.currentShardID)))
        return explainRefusal(ErrorCodes::ERROR_CODE_ADD_USER_TO_SHARD__CITY_UNDERATTACK_BY_USERS);
    return offer.isMove() ? client.explain<MoveShards>(movingRequest(offer, cityShardID, chosenSlot))
                          : client.explain<AddUserToShard>(foundingRequest(offer, cityShardID, chosenSlot));
}

int forumSlotOf(int64_t cityShardID, int uiSlot)
{
    // The mapping differs for Rome, so a UI slot can't be converted without its city.
    return mapUISlotIDToDisplaySlot(uiSlot, ShardIdentifier::isRome(cityShardID));
}

int freeUISlotIn(const Client& client, int64_t cityShardID)
{
    const VillageMapData* city = client.empire.GetVillageMapDataFromShardID(cityShardID);
    if (!city) return -1;
    const auto occupants = city->occupancyData();
    // The occupants are indexed by UI slot, and countPlots() sets the limit for this city.
    for (int uiSlot = 0; uiSlot < countPlots(cityShardID); ++uiSlot)
        if (!occupants[uiSlot]) return uiSlot;
    return -1;
}

// Works in two passes. The first returns the first open city that suits the region, wasn't lost
// and passes canLiveIn(), whatever its price or distance. The second treats region, price and
// earlier loss as mere preferences, so the result may lie outside the region.
int64_t suggestCity(const Client& client, const HomeOffer& offer, ProvinceZones region)
{
    const auto isElsewhere = [=](int64_t shardID) {
        return region != ProvinceZones::none && regionOf(shardID) != region;
    };
    const std::vector<PlayerCityData> lost = client.user.cities.getLostCityInfo();
    const auto wasLost = [&](int64_t shardID) { return contains(lost, shardID, &PlayerCityData::lostShardID); };
    // Right after the login the map doesn't know yet who lives where, but the server has named cities with room.
    for (const int64_t city : client.cityOwnership.openCities)
        if (!isElsewhere(city) && !wasLost(city) && canLiveIn(client, offer, city)) return city;

    // Distances are measured from the city that was lost, or else from the selected one.
    const int64_t reference = lost.empty() ? client.game.PlayingShardID : lost.front().lostShardID;
    std::tuple fewestDrawbacks{true, true, true, true, INT_MAX};  // worse than any city
    int64_t chosen = -1;
    for (const VillageMapData& city : client.empire.places()) {
        if (!canLiveIn(client, offer, city.shardID)) continue;
        // canLiveIn() has ruled out the price -1, which would otherwise pass for a cheap one.
        const bool isTooExpensive = priceOf(client, offer, city.shardID) > client.user.relocationFund;
        // The first difference between two cities decides.
        const std::tuple drawbacks{isElsewhere(city.shardID), isTooExpensive, wasLost(city.shardID),
                                   !client.things.places.isInhabited(city.shardID),
                                   getMapDistance(reference, city.shardID)};
        // Tuples compare from left to right, and false comes before true: a city in the region at
        // distance 9 beats one elsewhere at distance 2. Between equals, the first one stays.
        if (drawbacks < fewestDrawbacks) {
            fewestDrawbacks = drawbacks;
            chosen = city.shardID;
        }
    }
    return chosen;
}

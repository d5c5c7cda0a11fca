/*
 * Takes a snapshot of the playing city's glory: the stock and its cap, then, from the shard's
 * variables, whether a delivery or the waiting time after it is running.
 */
#include "client/politics/GloryDelivery.h"

#include "client/Client.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/world/GameTick.h"
#include "model/city/Glory.h"
#include "model/rules/GloryRules.h"

DonateGloryInfo getDonateGloryInfo(const Client& client)
{
    DonateGloryInfo info;
    const Shard* city = client.shards.playingShard();
    // Without a city everything stays zero, and isFull() is false because the capacity isn't above
    // 0.
    if (!city) return info;
    info.gloryHeld = client.things.places.stateOf(city->ShardID).glory;
    info.gloryCapacity = getGloryCap(*city);

    const ShardVariables variables = city->variables();
    info.inDelivery = variables.VAR1_GloryDonationMode() == GloryDonationMode::inDelivery;
    info.inCooldown = variables.VAR1_GloryDonationMode() == GloryDonationMode::cooldown;
    if (info.inDelivery || info.inCooldown)
        info.endTime = client.gameTick.timeOf(variables.VAR5_GloryDonationEndTime());
    if (info.inDelivery) {
        info.houses = getGloryDonationHousesFromByte(variables.VAR1_GloryDonationHouses());
        info.percent = variables.VAR1_GloryDonationPercent();
        info.amountPerHouse = getDeliveredGloryPerHouse(*city, info.gloryHeld);
        return info;
    }
    // Also reached in cooldown, so `percent` and `amountPerHouse` stay 0 there.
    info.houses = getHousesPresent(*city, client.things.alliances);
    return info;
}

/*
 * Measures what residents do for a city from two sources: the donations in the city's history and
 * the services noted in the citizen's record. Both count for kRemembered. Donations are added up
 * by forum slot and then assigned to the resident in that slot, while services are counted
 * directly for the citizen.
 */
#include "world/politics/Merits.h"

#include "base/Share.h"
#include "model/city/CityHistory.h"
#include "model/rules/TradeRules.h"
#include "world/World.h"

#include <algorithm>

namespace {

constexpr auto kRemembered = 14 * 24h;

/// Returns the value of a donation in coins.
double worthOf(const ShardHistory& donation)
{
    const bool isInCoins = donation.Commodity == Commodities::fakeCoin;
    return double(donation.amount) * (isInCoins ? 1 : getResourceTradeBaseCost(donation.Commodity));
}

}

void recordService(const World& world, Citizen& citizen, int64_t cityShardID)
{
    if (!isPerson(citizen)) return;
    const DateTime now = world.now();
    // Old services are removed whenever a new one is added, which keeps the list short. Readers
    // must still check the time, as a citizen without new services keeps old entries.
    std::erase_if(citizen.cityServices, [now](const CityService& service) { return service.time + kRemembered < now; });
    citizen.cityServices.push_back({.shardID = cityShardID, .time = now});
}

std::map<int, double> donationsWithin(const Shard& city, DateTime::Duration time)
{
    std::map<int, double> donations;
    for (const ShardHistory& entry : getShardHistory(city)) {
        // Game ticks are milliseconds, so the duration is converted before the comparison.
        if (entry.tick + time / 1ms < city.gameTick()) break;  // the newest come first
        if (entry.type == ShardHistoryTypes::Donation) donations[entry.forumSlotID] += worthOf(entry);
    }
    return donations;
}

std::map<int64_t, double> meritsOfResidents(World& world, const Shard& city)
{
    std::map<int, double> donations = donationsWithin(city, kRemembered);
    double all = 0;
    for (const auto& [slot, value] : donations) all += value;
    std::map<int64_t, double> merits;
    for (const ShardResources& slot : city.getResidents()) {
        constexpr double kMeritOfAService = 0.1;
        const Citizen* resident = world.citizens.read(slot.SR8_UserID());
        if (!resident) continue;
        const auto numServices = std::ranges::count_if(resident->cityServices, [&](const CityService& service) {
            return service.shardID == city.ShardID && service.time + kRemembered >= world.now();
        });
        // For example, 300 of 1000 donated coins and two services give 0.3 + 0.2 = 0.5. A slot
        // without donations gets 0 from the map.
        const double part = shareOf(donations[slot.ID], all);
        merits[resident->userID] = part + kMeritOfAService * double(numServices);
    }
    return merits;
}

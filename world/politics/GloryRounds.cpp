#include "world/politics/GloryRounds.h"

#include "base/Find.h"
#include "model/politics/GloryRounds.h"
#include "model/politics/Senator.h"
#include "model/rules/WorldSettings.h"
#include "world/World.h"
#include "world/gifts/EpochPrizes.h"
#include "world/politics/LostHouses.h"

namespace {

void finishEpoch(World& world)
{
    Calendar& calendar = world.clock.calendar;
    const std::vector<SenateGods> result = endEpoch(world.alliances);  // the winner first
    calendar.lastPlaces = partOfEach(result, toInt<SenateGods>);
    const std::map<int64_t, SenateGods> lostHouses = listLostHouses(world);
    world.citizens.forEach([&](const Citizen& citizen) {
        auto account = citizen.accountID ? world.accounts.find(citizen.accountID) : std::nullopt;
        if (!account) return;
        SenateGods house = rewardedHouseOf(world.alliances, citizen.userID, world.now());
        if (house == SenateGods::none) house = valueFor(lostHouses, citizen.userID, house);
        const int index = indexIn(result, house);
        const int place = index >= 0 ? index + 1 : -1;
        rewardForEpoch(account->goods, world.plan.worldID, calendar.epoch, place, house);
        world.accounts.save(*account);
    });
    ++calendar.epoch;
    calendar.round = 1;
    // Seats bring a different number of imperial points in each epoch.
    for (const SenateEmpireData& seat : world.senate.seats)
        if (Citizen* senator = world.citizens.find(seat.userID)) {
            world.growPoints(*senator);
            copyFromSenate(world.senate, *senator, calendar.epoch);  // settings() still has the former epoch
        }
}

}

void finishGloryRound(World& world)
{
    Calendar& calendar = world.clock.calendar;
    if (world.hasEnded()) return;
    const auto result = endGloryRound(world.alliances, calendar.epoch, world.now());
    if (!result) return;  // no house has glory, so the round continues
    calendar.lastRound = result;
    calendar.lastRoundWinningHouse = result->houseID;
    ++calendar.round;
    const bool hasEpochEnded =
        isEpochWon(world.alliances, WorldSettings::GetNumGloryRoundsForCurrentEpoch(world.settings()));
    if (hasEpochEnded) finishEpoch(world);
    // After the world's end the houses keep the glory of the last round, so that players can see it.
    if (!world.hasEnded()) beginGloryRound(world.alliances, hasEpochEnded);
}

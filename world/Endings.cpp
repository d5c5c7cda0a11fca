#include "world/Endings.h"

#include "model/rules/GameSettings.h"
#include "world/WorldClock.h"
#include "world/cities/Towns.h"
#include "world/citizens/Welcome.h"
#include "world/empire/Territory.h"
#include "world/homes/Evictions.h"
#include "world/news/CardReports.h"
#include "world/players/Progress.h"
#include "world/politics/GloryOfCities.h"
#include "world/politics/GloryRounds.h"
#include "world/politics/Membership.h"
#include "world/politics/Senate.h"
#include "world/trade/Explorers.h"
#include "world/trade/Ships.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"
#include "world/war/Forts.h"
#include "world/war/SacredSpaces.h"
#include "world/war/StoneCircles.h"
#include "world/war/Travel.h"

namespace {

DateTime nextCardEnd(const Citizen& citizen)
{
    return firstOf(citizen.accountCards,
                   [](const InPlayAccountCard& card) { return card.expired ? DateTime::maximum() : card.endTime; });
}

void endCards(World& world, Citizen& citizen)
{
    for (InPlayAccountCard& card : citizen.accountCards) {
        if (card.expired || card.endTime > world.now()) continue;
        card.expired = true;
        reportCard(world, citizen, ReportTypes::Cards_Card_Expired, card.cardType, -1, world.now());
    }
}

void delayCards(World& world, int64_t seconds)
{
    for (Citizen* citizen :
         world.citizens.findAll([](const Citizen& candidate) { return !candidate.accountCards.empty(); }))
        for (InPlayAccountCard& card : citizen->accountCards)
            if (!card.expired) card.endTime += seconds * 1s;
}

}

void addEndings(WorldClock& clock)
{
    clock.ends(
        "research", [](const Citizen& citizen) { return citizen.researchEndTime; },
        [](World& world, Citizen& citizen) { finishResearches(world, citizen); });
    clock.ends(
        "barbarians' return",
        [](const Citizen& citizen) { return firstOf(citizen.beatenCamps, &BeatenCamp::comesBack); },
        letBarbariansReturn);
    clock.ends(
        "explorers", [](const Citizen& citizen) { return firstOf(citizen.explorers, &Explorer::EndDate); },
        moveExplorers);
    clock.ends("card", nextCardEnd, endCards);
    clock.ends("homecoming", nextHomecoming, admitReturningLegions);
    clock.ends("battle lock", nextLockEnd, endUnfoughtBattle);
    clock.ends("city attack", nextCityAttackEnd, endCityAttacks);
    clock.ends("fort repairs", nextRepairEnd, endRepairs);
    clock.ends("welcome", nextWelcome, welcome);

    clock.afterAbsence(delayEvictions);
    clock.afterAbsence(delayIdleGuests);
    clock.afterAbsence(delayWaiting);
    clock.afterAbsence(delayBattles);
    clock.afterAbsence(delayCityAttacks);
    clock.afterAbsence(delayPeace);
    clock.afterAbsence(delayCards);
    clock.afterAbsence(delaySacredSpaceVisits);
    clock.afterAbsence(delayProtection);

    clock.every(Recurring::GloryRound, endGloryRound);
    clock.ends("ships", nextShip, landShips);
    clock.every(Recurring::MarketStocks, [](World& world) { world.markets.restock(world.now()); });
    clock.ends("house applications", nextHouseAnswer, acceptUnansweredApplications);
    clock.ends("eviction", nextEviction, carryOutEvictions);
    clock.ends("idle guest", nextIdleGuest, removeIdleGuest);
    clock.every(Recurring::TownGoods, countTownGoods);
    clock.every(Recurring::SenateBill, takeSenateBill);
    clock.every(Recurring::SenatePower, passSenateDay);
    clock.every(Recurring::TributeHall, restockTributeHall);
    clock.ends("deliveries of glory", nextGloryEvent, moveDeliveries);
    clock.every(Recurring::CityGlory, giveGloryOfDay);
    clock.ends("invasions", nextInvasionStep, moveInvasions);
    clock.ends("raids", nextRaid, sendRaids);
    clock.ends("waves", nextWave, sendWave);
    clock.ends("sacred space visit", nextSacredSpaceEnd, endSacredSpaceVisit);
    clock.ends("sacred spaces", nextSacredSpaceOpening, openSacredSpaces);
    clock.ends("stone circles", nextCircleWaking, wakeCircles);
    clock.every(Recurring::Sieges, wearDownBesieged);
    clock.every(Recurring::GloryRound, announcePeople);
    clock.every(Recurring::SmallAlliances, releaseSmallAlliances);
    clock.every(Recurring::AbsentNewcomers, clearAbsentNewcomers);
    clock.every(Recurring::OldReports, [](World& world) {
        constexpr auto kDay = 24h;
        const DateTime oldest = world.now() - GameSettings::REPORTS_DAYS_TO_KEEP * kDay;
        // Players who return after a long absence still find the reports from when they left.
        world.citizens.forEach([&](const Citizen& reader) {
            if (reader.lastSeen > world.now() - kDay) world.reports.removeOlder(reader.userID, oldest);
        });
    });
}

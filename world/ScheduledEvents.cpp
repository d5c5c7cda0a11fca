#include "world/ScheduledEvents.h"

#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "world/WorldClock.h"
#include "world/cities/Towns.h"
#include "world/citizens/Population.h"
#include "world/citizens/Raids.h"
#include "world/citizens/Rivals.h"
#include "world/citizens/Welcome.h"
#include "world/empire/Territory.h"
#include "world/homes/Evictions.h"
#include "world/news/CardReports.h"
#include "world/players/Progress.h"
#include "world/politics/GloryOfCities.h"
#include "world/politics/GloryRounds.h"
#include "world/politics/Membership.h"
#include "world/politics/Senate.h"
#include "world/trade/Collectors.h"
#include "world/trade/Ships.h"
#include "world/trade/Supply.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"
#include "world/war/Forts.h"
#include "world/war/SacredSpaces.h"
#include "world/war/StoneCircles.h"
#include "world/war/Travel.h"

namespace {

DateTime endOf(const InPlayAccountCard& card) { return card.expired ? DateTime::maximum() : card.endTime; }

DateTime nextCardEnd(const Citizen& citizen) { return earliestTime(citizen.accountCards, endOf); }

void endCards(World& world, Citizen& citizen)
{
    for (InPlayAccountCard& card : citizen.accountCards) {
        if (endOf(card) > world.now()) continue;
        card.expired = true;
        reportCard(world, citizen, ReportTypes::Cards_Card_Expired, card.cardType, kWholeAccount, world.now());
    }
    updatePointLimits(citizen);
}

/// Cards were bought by the hour, so that the whole absence counts.
void postponeCards(World& world, const Absence& absence)
{
    for (Citizen* citizen :
         world.citizens.findAll([](const Citizen& candidate) { return !candidate.accountCards.empty(); })) {
        for (InPlayAccountCard& card : citizen->accountCards)
            if (!card.expired) card.endTime += absence.length();
        citizen->haveCardsChanged = true;  // otherwise a client that has stayed open ends them too early
    }
}

void postponeErasures(World& world, const Absence& absence)
{
    const bool isTimeOfAccounts = &world == world.worlds.all().front();  // see Worlds::now()
    if (isTimeOfAccounts) world.worlds.erasures.postpone(absence);
}

/// Postpones the attacks of barbarians who have arrived at a person's place. Those on their way march on.
void postponeInvaders(World& world, const Absence& absence)
{
    for (ClientInvasionData& invasion : world.places.invasions)
        if (invasion.State == InvasionStates::Waiting &&
            !listPersonsIn(world, world.places.ownerOf(invasion.DestShard)).empty())
            invasion.EndDate =
                absence.postponeStart(invasion.EndDate, GameSettings::INVASION_SPAWNER_InvasionPauseDuration * 1s);
}

}

void addScheduledEvents(WorldClock& clock)
{
    // Events of a citizen.
    clock.schedule(
        "research", [](const Citizen& citizen) { return citizen.researchEndTime; },
        [](World& world, Citizen& citizen) { finishResearches(world, citizen); });
    clock.schedule(
        "barbarians' return",
        [](const Citizen& citizen) { return earliestTime(citizen.beatenCamps, &BeatenCamp::comesBack); },
        letBarbariansReturn);
    clock.schedule(
        "explorers", [](const Citizen& citizen) { return earliestTime(citizen.explorers, &Explorer::EndDate); },
        moveCollectors);
    clock.schedule("card", nextCardEnd, endCards);
    clock.schedule("homecoming", nextHomecoming, admitReturningLegions);
    clock.schedule("battle lock", nextBattleEnd, endUnfoughtBattle);
    clock.schedule("city attack", nextCityAttackEnd, endOverdueCityAttacks);
    clock.schedule("fort repairs", nextRepairEnd, endRepairs);
    clock.schedule("sacred space visit", nextSacredSpaceEnd, endSacredSpaceVisit);
    clock.schedule("raiders", nextRaidOn, planRaidOn);
    clock.schedule("welcome", nextWelcome, welcome);
    clock.schedule("eviction", nextEviction, carryOutEvictions);
    clock.schedule("idle guest", idleGuestDeadline, removeIdleGuest);

    // Events of the world.
    clock.schedule("ships", nextShip, landShips);
    clock.schedule("house applications", nextHouseAnswer, acceptUnansweredApplications);
    clock.schedule("deliveries of glory", nextGloryEvent, advanceDeliveries);
    clock.schedule("sieges", nextSiege, reportSieges);
    clock.schedule("invasions", nextInvasionStep, moveInvasions);
    clock.schedule("raids", nextRaid, sendRaids);
    clock.schedule("waves", nextWave, sendWave);
    clock.schedule("sacred spaces", nextSacredSpaceOpening, openSacredSpaces);
    clock.schedule("stone circles", nextCircleWaking, wakeCircles);

    // Deadlines that an absence of the server postpones.
    clock.afterAbsence(postponeEvictions);
    clock.afterAbsence(postponeIdleGuests);
    clock.afterAbsence(extendAntechamberTime);
    clock.afterAbsence(postponeHouseAnswers);
    clock.afterAbsence(postponeBattles);
    clock.afterAbsence(postponeInvaders);
    clock.afterAbsence(postponeBarbariansReturn);
    clock.afterAbsence(postponeCityAttacks);
    clock.afterAbsence(extendPlayersProtection);
    clock.afterAbsence(postponeRaids);
    clock.afterAbsence(postponeCards);
    clock.afterAbsence(postponeErasures);
    clock.afterAbsence(postponeSacredSpaceVisits);
    clock.afterAbsence(extendPlacesProtection);
    clock.afterAbsence(postponeCircles);

    clock.afterAbsence(tradeWithCapitals);  // no deadline, but the prices of many days

    clock.every(Recurring::GloryRound, finishGloryRound);
    clock.every(Recurring::GloryRound, releaseSmallAlliances);
    clock.every(Recurring::GloryRound, chooseNextInvaders);
    clock.every(Recurring::MarketStocks,
                [](World& world) { tradeWithCapitals(world, world.now() - 24h, world.now()); });
    clock.every(Recurring::TownGoods, countTownGoods);
    clock.every(Recurring::SenateBill, chargeSenators);
    clock.every(Recurring::SenatePower, endSenateDay);
    clock.every(Recurring::TributeHall, restockTributeHall);
    clock.every(Recurring::CityGlory, giveGloryOfDay);
    clock.every(Recurring::Sieges, wearDownBesiegedPlaces);
    clock.every(Recurring::SmallAlliances, [](World& world) {
        // If a round ends now, GloryRound releases them after it: an epoch may end with the round, and its prizes
        // depend on the house.
        const bool isRoundEnding = world.clock.calendar.roundEnds <= world.now();
        if (!isRoundEnding) releaseSmallAlliances(world);
    });
    clock.every(Recurring::SmallAlliances, replaceAbsentLeaders);
    clock.every(Recurring::AbsentNewcomers, clearAbsentNewcomers);
    clock.every(Recurring::AbsentNewcomers, settleRivals);
    clock.every(Recurring::AbsentNewcomers, replaceNeighbours);
    clock.every(Recurring::OldReports, [](World& world) {
        const DateTime oldest = world.now() - GameSettings::REPORTS_DAYS_TO_KEEP * 24h;
        // Players who return after a long absence still find the reports from when they left.
        world.citizens.forEach([&](const Citizen& reader) {
            if (reader.lastSeen > world.now() - 24h) world.reports.removeOlder(reader.userID, oldest);
        });
    });
}

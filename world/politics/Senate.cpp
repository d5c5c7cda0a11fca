/*
 * Keeps the senate and the records of its senators in step. Senate changes collect news, which
 * spreadSenateNews() turns into updated records and reports. Every charge takes an hour's price
 * from the senate points of persons and removes those who can't pay, and the end of a day gives
 * glory to houses and power to senators. In both directions the copying functions carry values
 * between senate and citizen, so they must follow the change that they are to show. The replies
 * are built from the same data without changing it.
 */
#include "world/politics/Senate.h"

#include "base/Find.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Gods.h"
#include "world/World.h"

#include <algorithm>
#include <utility>

namespace {

constexpr size_t SENATE_ANTECHAMBER_LEADERBOARD_SIZE = 50;

void removeFromSenate(World& world, Citizen& citizen, ReportTypes reason, double price = 0)
{
    // Must come before the copy, which passes the lost seat on to the citizen's record.
    world.senate.leave(citizen.userID);
    copyFromSenate(world.senate, citizen, world.settings().currentEpoch);
    Report report;
    report.reportType = reason;
    // The report holds the price as a 32-bit number. A price of 25,000 is sent as it is, with 1 as
    // the second number; 3,000,000,000 wouldn't fit, so it is sent as 300,000 whole points with 0.
    const bool isInWholePoints = price > INT32_MAX;  // an emperor's price rises every day
    report.reportData1 = int32_t(isInWholePoints ? price / GameSettings::senatePointMultiplier : price);
    report.reportData2 = price > 0 && !isInWholePoints ? 1 : 0;  // 1 = the price is in ten thousandths of a point
    world.reports.write(citizen, report, world.now());
}

/// Returns the players with a seat or in the antechamber, without simulated senators, who pay nothing.
std::vector<Citizen*> listPayingSenators(World& world)
{
    std::vector<Citizen*> persons;
    const auto addPerson = [&](int64_t userID) {
        if (world.citizens.isPerson(userID)) persons.push_back(world.citizens.find(userID));
    };
    for (const SenateEmpireData& seat : world.senate.seats) addPerson(seat.userID);
    for (const SenateAntechamberData& waiting : world.senate.antechamber) addPerson(waiting.userID);
    return persons;
}

}

// ---- Replies

SenateClientData describeSenate(const World& world, const Citizen& citizen)
{
    const Senate& senate = world.senate;
    const DateTime now = world.now();
    SenateClientData reply;
    citizen.fillIn(reply);
    reply.activeGod = senate.activeGod;
    reply.nextGod = rulingGodOn(now + 24h);
    reply.nextChange = now.endOf(24h);

    SenateUserData& user = reply.userData.emplace();
    user.userID = citizen.userID;
    const int seatID = senate.seatOf(citizen.userID);
    // A player outside the senate has a lower seat ID and is raised to the antechamber's. The next
    // field is set from the original ID, so the two cases can still be told apart.
    user.nodeID = std::max(seatID, Senate::kInAntechamber);  // also for players outside the senate
    user.inAntechamber = seatID == Senate::kInAntechamber;
    user.senatePoints = citizen.senatePointLevel;
    if (const SenateEmpireData* seat = senate.find(seatID)) user.daysInCircle = seat->daysInCircle;
    if (const auto* waiting = findIn(senate.antechamber, citizen.userID, &SenateAntechamberData::userID))
        user.enteredAntechamber = waiting->entryDate;
    // The full hours since midnight: 14 at 14:35.
    user.hourCount = int32_t(now.sinceYearOne() % 24h / 1h);
    user.rank = citizen.rank;
    user.lastActionTime = citizen.senate.lastActionTime;
    user.lastBribeDateTime = citizen.senate.lastBribeDateTime;
    if (seatID != Senate::kNotInSenate) user.nextProcessTime = now.endOf(1h);
    user.now = now;
    user.godData = citizen.senate.godData;
    // The reply's copy gets each god's type from its position in the list.
    for (size_t god = 0; god < user.godData->size(); ++god) (*user.godData)[god].godType = SenateGods(god);
    return reply;
}

std::vector<SenateAntechamberData> listAntechamber(const World& world, int64_t readerID)
{
    std::vector<SenateAntechamberData> list = world.senate.antechamber;
    // A stable order, so that those with equal power stay in the order of the antechamber.
    std::ranges::stable_sort(list, std::greater(), &SenateAntechamberData::power);
    if (list.size() <= SENATE_ANTECHAMBER_LEADERBOARD_SIZE) return list;
    const auto firstLeftOut = list.begin() + SENATE_ANTECHAMBER_LEADERBOARD_SIZE;
    const auto reader = std::ranges::find(firstLeftOut, list.end(), readerID, &SenateAntechamberData::userID);
    // The reader is added after the strongest, even if others with more power are left out.
    if (reader != list.end()) std::iter_swap(firstLeftOut, reader);
    // If the reader is left out, one entry more remains. With 80 waiting and the reader in 70th
    // place, the reply has the 50 strongest and then the reader, 51 in all.
    list.erase(reader != list.end() ? firstLeftOut + 1 : firstLeftOut, list.end());
    return list;
}

void spreadSenateNews(World& world)
{
    // The list is emptied first, so no news is reported twice.
    for (const SenateNews& news : std::exchange(world.senate.news, {})) {
        Citizen* reader = world.citizens.find(news.readerID);
        if (!reader) continue;
        world.growPoints(*reader);  // up to now, with the former seat's income
        copyFromSenate(world.senate, *reader, world.settings().currentEpoch);
        Report report;
        report.reportType = news.type;
        report.reportData1 = news.data1;
        report.reportData2 = news.data2;
        if (const Citizen* about = world.citizens.read(news.aboutID)) setOther(report, *about);
        world.reports.write(*reader, report, world.now());
    }
}

// ---- Scheduled events

void chargeSenators(World& world)
{
    // Loops over a copy, as removeFromSenate() changes the list.
    for (const SenateAntechamberData& waiting : std::vector(world.senate.antechamber))
        if (Citizen* citizen = world.citizens.find(waiting.userID);
            citizen && isPerson(*citizen) && waiting.entryDate + SenateStructure::kLongestWait <= world.now())
            removeFromSenate(world, *citizen, ReportTypes::Senate_Removed_TimedOut);

    // Listed after the removals above, so those whose waiting time is over aren't charged for this
    // hour.
    for (Citizen* citizen : listPayingSenators(world)) {
        // The daily price in the small units of senatePointLevel, divided by the hours of a day.
        // With 10,000 units to a point, 12 points a day cost 5,000 units an hour.
        const double price =
            GetSenatePointsPerDay(world.senate, *citizen) * double(GameSettings::senatePointMultiplier) / kHoursPerDay;
        const bool canPay = citizen->senatePointLevel >= price;
        // A single paid hour isn't enough: after each absence of the server, eight are charged at once.
        if (citizen->senatePointLevel >= 8 * price) citizen->owesSenateSince = {};
        // Whoever has too little loses the rest, so the level can't become negative.
        citizen->senatePointLevel = canPay ? citizen->senatePointLevel - price : 0;
        if (canPay) continue;
        // Noted at the first unpaid hour and kept during later ones, so that the time limit isn't
        // renewed by each charge.
        if (citizen->owesSenateSince == DateTime()) citizen->owesSenateSince = world.now();
        // After an absence of the server, players can first collect senate points from their houses.
        const DateTime end = postpone(citizen->owesSenateSince, world.clock.calendar.absences);
        // If no absence postpones it, the end is the present moment, and the senator is removed at
        // the first unpaid hour.
        if (end > world.now()) continue;
        citizen->owesSenateSince = {};
        removeFromSenate(world, *citizen, ReportTypes::Senate_Removed_Cost, price);
    }
}

void endSenateDay(World& world)
{
    Senate& senate = world.senate;
    std::vector<Citizen*> senators;
    for (SenateEmpireData& seat : senate.seats) {
        const SenateNode* node = SenateStructure::getNode(seat.nodeID);
        if (!node) continue;  // a damaged seat is skipped
        // The glory goes to the house of the seat's alliance. This has to happen before
        // endDayOfGlory() closes the day.
        addGlory(world.alliances, world.alliances.houseOf(seat.allianceID), node->gloryAmount);
        if (node->isInCircle()) ++seat.daysInCircle;
        senators.push_back(world.citizens.find(seat.userID));
    }
    endDayOfGlory(world.alliances);  // the seats' glory is the last of the day
    for (const SenateAntechamberData& waiting : senate.antechamber)
        senators.push_back(world.citizens.find(waiting.userID));
    // Seats and waiting entries may belong to citizens who can't be found. Their null pointers
    // must go before the loops below use them.
    std::erase(senators, nullptr);

    // Power is added while activeGod is still the god of the ending day. All senators get theirs
    // before the god changes, and a second loop then copies the results.
    for (Citizen* senator : senators) addPower(*senator, senate, world.alliances, getDailyPower);
    senate.activeGod = rulingGodOn(world.now());
    for (Citizen* senator : senators) {
        copyToSenate(senate, *senator, world.alliances);  // the power with the next god
        copyFromSenate(senate, *senator, world.settings().currentEpoch);
    }
}

void extendAntechamberTime(World& world, const Absence& absence)
{
    // Moves the entry date because chargeSenators() measures the longest wait from it. Otherwise
    // the time in which the server didn't run would count as waiting.
    for (SenateAntechamberData& waiting : world.senate.antechamber)
        waiting.entryDate = absence.postponeStart(waiting.entryDate, SenateStructure::kLongestWait);
}

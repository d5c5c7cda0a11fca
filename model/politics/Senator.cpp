#include "model/politics/Senator.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/politics/Members.h"
#include "model/politics/SenateStructure.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Gods.h"
#include "model/rules/Income.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

namespace {

/// Returns nullptr for an invalid god.
SenateUserGodData* find(Player& player, SenateGods god)
{
    const auto index = size_t(god);
    return index < player.senate.godData.size() ? &player.senate.godData[index] : nullptr;
}

}

int getActivePower(const Player& player, SenateGods god) { return valueAt(player.senate.godData, god).power; }

bool isGodActive(const Player& player, SenateGods god) { return valueAt(player.senate.godData, god).active; }

int numActiveGods(const Player& player)
{
    return int(std::ranges::count_if(player.senate.godData, &SenateUserGodData::active));
}

void setGodActive(Player& player, SenateGods god, bool isActive)
{
    SenateUserGodData* data = find(player, god);
    if (!data) return;
    data->active = isActive;
    if (!isActive) data->power = 0;
}

void setGodPower(Player& player, SenateGods god, int power)
{
    if (SenateUserGodData* data = find(player, god)) data->power = std::max(0, power);
}

int getPowerCap(const Player& player, SenateGods god, SenateGods house, SenateGods rulingGod)
{
    constexpr int kOwnLevel = -1;  // the level that the player has researched
    return GetGodResearchValue(player.researches, god, SenateResearchType::Devotion, kOwnLevel, houseIDOf(house),
                               rulingGod);
}

int getDailyPower(const Player& player, SenateGods god)
{
    return GetGodResearchLevel(player.researches, god, SenateResearchType::Worship);
}

void addPower(Player& player, const Senate& senate, const Alliances& alliances,
              int (*amount)(const Player&, SenateGods))
{
    const SenateGods house = alliances.houseOfPlayer(player.userID);
    for (const SenateGods god : kAllGods) {
        if (!isGodActive(player, god)) continue;
        const int power = getActivePower(player, god);
        const int cap = getPowerCap(player, god, house, senate.activeGod);
        setGodPower(player, god, addIncome(power, amount(player, god), cap));
    }
}

int GetSenatePointsPerDayForSeat(const Senate& senate, const Player& player, int seat)
{
    const SenateEmpireData* ownSeat = senate.find(senate.seatOf(player.userID));
    const int numDays = ownSeat ? ownSeat->daysInCircle : 0;
    return SenateStructure::calcDailySenatePointCost(seat, /*inAntechamber=*/false, numDays, numActiveGods(player));
}

int GetSenatePointsPerDay(const Senate& senate, const Player& player)
{
    const int seat = senate.seatOf(player.userID);
    if (seat == Senate::kNotInSenate) return 0;
    if (seat != Senate::kInAntechamber) return GetSenatePointsPerDayForSeat(senate, player, seat);
    return SenateStructure::calcDailySenatePointCost(seat, /*inAntechamber=*/true, /*numDays=*/0,
                                                     numActiveGods(player));
}

int getDailyRise(const Player& player, int row)
{
    return SenateStructure::GetSenatePointDayCost(row) *
           SenateStructure::GetActiveGodsMultiplier(numActiveGods(player));
}

int64_t countPaidHours(const Senate& senate, const Player& player, DateTime now)
{
    double pricePerDay = GetSenatePointsPerDay(senate, player);
    if (pricePerDay <= 0) return 0;
    const SenateNode* seat = SenateStructure::getNode(senate.seatOf(player.userID));
    const int dailyRise = seat ? getDailyRise(player, seat->y) : 0;
    double points = player.senatePointLevel / GameSettings::senatePointMultiplier;
    int64_t hours = 0;
    int64_t hoursUntilMidnight = kHoursPerDay - now.sinceYearOne() % 24h / 1h;
    // A price that rises every midnight is paid day by day, as long as the points last until midnight.
    while (dailyRise > 0) {
        const double priceUntilMidnight = pricePerDay * double(hoursUntilMidnight) / kHoursPerDay;
        if (points < priceUntilMidnight) break;
        points -= priceUntilMidnight;
        hours += hoursUntilMidnight;
        hoursUntilMidnight = kHoursPerDay;
        pricePerDay += dailyRise;
    }
    return hours + int64_t(points * kHoursPerDay / pricePerDay);
}

std::chrono::hours pauseAfterSenateAction(const Player& player)
{
    return getGodsFanaticismLevel(getResearchLevel(player.researches, Researches::Senate_Fanaticism)) * 1h;
}

std::chrono::hours pauseAfterBribe(const Player& player)
{
    return GetGodsBriberyCooldownHours(getResearchLevel(player.researches, Researches::Senate_Bribery)) * 1h;
}

DateTime nextSenateAction(const Player& player)
{
    return player.senate.lastActionTime + pauseAfterSenateAction(player);
}

DateTime nextBribe(const Player& player) { return player.senate.lastBribeDateTime + pauseAfterBribe(player); }

void copyToSenate(Senate& senate, const Player& player, const Alliances& alliances)
{
    const Alliance* alliance = alliances.allianceOf(player.userID);
    const auto updateEntry = [&](auto& entry) {
        entry.power = getActivePower(player, senate.activeGod);
        entry.allianceID = idOf(alliance);
    };
    if (auto* waiting = findIn(senate.antechamber, player.userID, &SenateAntechamberData::userID)) {
        updateEntry(*waiting);
        waiting->rank = player.rank;
    }
    if (SenateEmpireData* seat = senate.find(senate.seatOf(player.userID))) {
        updateEntry(*seat);
        seat->researchLevel = getResearchLevel(player.researches, Researches::Senate_Politics);
        seat->devotionResearchLevel =
            GetGodResearchLevel(player.researches, senate.activeGod, SenateResearchType::Devotion);
    }
}

void copyFromSenate(const Senate& senate, Player& player, int currentEpoch)
{
    const int seatID = senate.seatOf(player.userID);
    const SenateNode* node = SenateStructure::getNode(seatID);
    const int pointsPerDay = node ? getDailySenateImperialAmountAndCap(node->y, currentEpoch) : 0;
    player.senateImperialPointsCap = pointsPerDay;                       // a seat stores the points of one day
    player.senateImperialPointsRate = pointsPerDay / double(24h / 1ms);  // per millisecond
    if (const SenateEmpireData* seat = senate.find(seatID)) setGodPower(player, senate.activeGod, seat->power);
    if (seatID != Senate::kNotInSenate) return;
    player.senateImperialPointsBase = 0;
    player.senate.godData.assign(player.senate.godData.size(), {});
}

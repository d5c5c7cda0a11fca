/*
 * Keeps the score of the contest between the houses: ranks them, closes rounds and epochs, and
 * finds the house that a player is rewarded for. The order of calls matters. endGloryRound() reads
 * the points that beginGloryRound() clears, and endEpoch() ranks by the won rounds and epoch
 * points that beginGloryRound() clears for a new epoch, so both have to come first.
 */
#include "model/politics/GloryRounds.h"

#include "base/Find.h"

#include <algorithm>

namespace {

/// Returns the princepes of the alliances that lead the house.
std::vector<GloryRoundEndMemberInfo> officersOf(const Alliances& alliances, SenateGods house)
{
    std::vector<GloryRoundEndMemberInfo> officers;
    // An alliance without a princeps is left out.
    for (const Alliance* alliance : alliances.leadersOf(house))
        if (const AllianceMember* princeps = GetPrincep(*alliance))
            officers.push_back({.allianceName = alliance->name,
                                .housePosition = alliance->alliancePositionWithinHouse,
                                .userID = princeps->UserID,
                                .rank = princeps->rank});
    // leadersOf() puts the dux first, so the cut to four can only drop deputies when the dux has a
    // princeps.
    officers.resize(std::min(officers.size(), kMaxOfficers));
    return officers;
}

}

std::vector<SenateGods> rankHouses(const Alliances& alliances)
{
    // Sorts a copy, because the order of the stored houses breaks ties. Won rounds come first: 2
    // rounds with 500 points precede 1 round with 900.
    std::vector<House> ranked = alliances.houses;
    std::ranges::stable_sort(ranked, std::greater(),
                             [](const House& house) { return std::pair(house.RoundsWon, house.EpochPoints); });
    return partOfEach(ranked, [](const House& house) { return HouseIDForClient(house.HouseID); });
}

std::optional<GloryRoundEndInfo> endGloryRound(Alliances& alliances, int epoch, DateTime now)
{
    House* winner = leadingHouse(alliances);
    if (!winner || winner->Points < 1) return {};
    // Counted before the result is built, so that roundsWon includes this round.
    ++winner->RoundsWon;
    return GloryRoundEndInfo{.officers = officersOf(alliances, HouseIDForClient(winner->HouseID)),
                             .houseID = winner->HouseID,
                             .gloryPoints = winner->Points,
                             .roundsWon = winner->RoundsWon,
                             .currentEpoch = epoch,
                             .date = now};
}

void beginGloryRound(Alliances& alliances, bool isNewEpoch)
{
    for (House& house : alliances.houses) {
        house.Points = house.YesterdaysGlory = 0;
        if (isNewEpoch) house.RoundsWon = house.EpochPoints = 0;
    }
}

bool isEpochWon(const Alliances& alliances, int roundsToWin)
{
    return std::ranges::any_of(alliances.houses, [&](const House& house) { return house.RoundsWon >= roundsToWin; });
}

std::vector<SenateGods> endEpoch(Alliances& alliances)
{
    const std::vector<SenateGods> ranked = rankHouses(alliances);
    if (!ranked.empty()) ++alliances.find(ranked.front())->EpochsWon;
    return ranked;
}

SenateGods rewardedHouseOf(const Alliances& alliances, int64_t userID, DateTime now)
{
    const AllianceMember* member = alliances.memberOf(userID);
    return member ? rewardedHouseOf(*alliances.allianceOf(userID), *member, now) : SenateGods::none;
}

SenateGods rewardedHouseOf(const Alliance& alliance, const AllianceMember& member, DateTime now)
{
    // The later date counts: if the alliance joined the house ten days ago but the player joined
    // the alliance three days ago, the membership is three days old and gives no reward. Exactly
    // seven days are enough.
    const DateTime memberSince = std::max(alliance.lastHouseMove, member.joinDate);
    return memberSince + kMinMembership <= now ? HouseIDForClient(alliance) : SenateGods::none;
}

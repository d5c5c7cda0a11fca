/*
 * Reads or writes the houses, the epochs and the result of the latest glory round. Each function
 * serves both directions, so counts and flags are prepared from the current values, passed through
 * the file, and then applied; when reading, the prepared values are overwritten on the way.
 */
#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"

#include <cmath>

namespace EmpireFile {
namespace {

void house(Fields& file, House& house)
{
    file.uint8(house.HouseID);
    uint8_t unused = 0;
    // Older files have an additional byte here. It is written as 0 and ignored when read, but must
    // be passed over to keep the next fields in place.
    if (!file.since(48)) file.uint8(unused);
    file.int32(house.Points);
    if (file.since(62)) file.int32(house.EpochPoints);
    else house.EpochPoints = house.Points;
    file.uint8(house.RoundsWon);
    if (file.since(56)) file.uint8(house.EpochsWon);
    file.text(house.DuxName);
    // The multiplier is stored in tenths: 1.5 becomes 15 and is read back as 15 / 10. Files before
    // version 65 leave it as it is.
    auto tenths = int32_t(std::lround(house.GloryMultiplier * 10));
    if (file.since(65)) file.uint8(tenths);
    if (file.isReading() && file.since(65)) house.GloryMultiplier = float(tenths) / 10;
    if (file.since(66)) file.int32(house.YesterdaysGlory);
}

}

void houses(Fields& file, EmpireChanges& changes)
{
    file.list(changes.houses, [&](House& entry) { house(file, entry); });
}

/// The file first lists the number of rounds of every epoch, then the glory per round of every epoch.
void epochs(Fields& file, EmpireStatus& status)
{
    file.uint8(status.currentEpoch);
    // Both lists share one count. If they differ when written, say 3 and 2 entries, the longer is
    // cut to 2; when read, both get the length from the file.
    int32_t count = int32_t(std::min(status.numRoundsPerEpoch.size(), status.gloryPerRound.size()));
    file.uint8(count);
    status.numRoundsPerEpoch.resize(size_t(count));
    status.gloryPerRound.resize(size_t(count));
    for (int32_t& rounds : status.numRoundsPerEpoch) file.uint8(rounds);
    for (int32_t& glory : status.gloryPerRound) file.int32(glory);
    constexpr int32_t kHighestHouse = 50;  // larger numbers mean "no house"; -1 is stored as 255
    file.uint8(status.lastGloryRoundWinningHouse);
    if (status.lastGloryRoundWinningHouse > kHighestHouse) status.lastGloryRoundWinningHouse = -1;
}

void gloryRound(Fields& file, EmpireChanges& changes)
{
    std::optional<GloryRoundEndInfo>& round = changes.latestGloryRoundInfo;
    // A count of -1 stands for "no round", which differs from a round with 0 officers.
    int32_t officers = round ? int32_t(round->officers.size()) : -1;
    file.int16(officers);
    if (officers < 0) return round.reset();
    if (file.isReading()) round.emplace().officers.resize(size_t(officers));
    for (GloryRoundEndMemberInfo& officer : round->officers) {
        file.text(officer.allianceName);
        file.uint8(officer.housePosition);
        file.user(officer.userID);
        file.int16(officer.rank);
    }
    file.uint8(round->houseID);
    file.int32(round->gloryPoints);
    file.uint8(round->roundsWon);
    file.uint8(round->currentEpoch);
    file.date(round->date);
}

}

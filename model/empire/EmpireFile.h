#pragma once

#include "model/records/Alliances.h"
#include "model/records/Armies.h"
#include "model/records/Cities.h"
#include "model/records/Empire.h"
#include "model/records/Glory.h"
#include "model/records/Legions.h"
#include "model/records/Senate.h"
#include "model/records/TributeHall.h"
#include "model/rules/ShardTypes.h"

#include <functional>
#include <map>

// How a whole world stands, as the empire map shows it: published with every update, read by every client.

/// The places: written whole each time, and packed as the difference from a former state.
struct EmpireStatus {
    std::vector<EmpireMapShardStatus> empireMap;
    std::map<int64_t, std::vector<ShardOccupancyData>> occupancyData;  // who lives in each city, by forum slot
    std::vector<TradeNodeData> tradeNodeData;
    std::vector<Settlements> settlements;

    DateTime downtimeStart;
    DateTime downtimeEnd;
    DateTime gloryRoundEndDate;
    int32_t currentEpoch = 1;
    std::vector<int32_t> numRoundsPerEpoch;  // one for each epoch of the world
    std::vector<int32_t> gloryPerRound;      // the same
    int32_t lastGloryRoundWinningHouse = -1;
    TributeHallSlot tributeHall[5];  // slots 1 to 5
    DateTime tributeHallNextReset;
    DateTime tributeHallLastReset;
    std::vector<int32_t> tributeHallVotes3;
    std::vector<int32_t> tributeHallVotes4;
    bool wipeImperialPointsPostEpoch = false;
};

/// Who is on his way, who belongs together, and what they are called. A difference lists here only what is new.
struct EmpireChanges {
    std::vector<House> houses;
    std::vector<Legion> legions;
    std::vector<TradeShipment> tradeShipments;
    std::vector<Explorer> explorers;
    std::vector<int64_t> existingExplorers;  // in a difference: who is missing here is gone
    std::vector<Alliance> alliances;
    std::vector<int32_t> existingAlliances;  // the same
    std::map<int64_t, std::string> userNames;
    std::vector<ClientInvasionMarkerInfo> invasionMarkersInfo;
    std::vector<ClientInvasionData> invasions;
    SenateGods activeGod = SenateGods::none;
    std::vector<SenateEmpireData> senateMap;
    int32_t numSenateAntechamberMembers = 0;
    std::vector<SenateAntechamberData> senateAntechamber;
    std::map<int64_t, Bytes> shields;
    std::vector<int32_t> activeProvinces;
    std::optional<GloryRoundEndInfo> latestGloryRoundInfo;
};

namespace EmpireFile {

constexpr int32_t kNewestVersion = 66;

/// What the numbers in a file refer to.
struct Context {
    int32_t version = kNewestVersion;
    int64_t knownShardID = 0;  // any place of the world: its world and system complete the short ids
    DateTime now;              // many times are told as seconds from now
    std::function<ShardType(int32_t xyID)> typeOf = [](int32_t) { return ShardType{}; };  // by the map
};

enum class Kind : int32_t { Complete = 1, Difference = 3 };

/// A file taken apart; its two sections are read below.
struct Parts {
    int32_t version = 0;
    int64_t knownShardID = 0;
    Kind kind = Kind::Complete;
    Bytes status;  // the image, or how it differs from the base
    Bytes changes;

    // A difference only
    bool refreshBase = false;  // from now on differences start from this image
    int64_t baseNumber = 0;
    bool isBaseFull = false;  // the base ends in .empireFull
};

std::string path(int32_t worldID, int64_t number);
std::string basePath(int32_t worldID, const Parts& difference);

/// None for a file that is cut, broken or of no known kind.
std::optional<Parts> open(std::span<const uint8_t> file);
/// The image that a difference makes of its base; none when the two don't belong together.
std::optional<Bytes> imageAfter(std::span<const uint8_t> base, const Parts& difference);
[[nodiscard]] bool readStatus(std::span<const uint8_t> image, const Context& context, EmpireStatus& status);
[[nodiscard]] bool readChanges(std::span<const uint8_t> section, const Context& context, Kind kind,
                               EmpireChanges& changes);

/// The image that differences start from.
Bytes writeStatus(const EmpireStatus& status, const Context& context);
Bytes writeComplete(const EmpireStatus& status, const EmpireChanges& changes, const Context& context);
/// `base` is the image of the complete file `baseNumber`, or a later one that was written with `refreshBase`.
Bytes writeDifference(const EmpireStatus& status, const EmpireChanges& changes, const Context& context,
                      std::span<const uint8_t> base, int64_t baseNumber, bool refreshBase);

}

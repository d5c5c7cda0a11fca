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

// The state of a whole world as the empire map shows it. It is published with every update and read by all clients.

/// The section about places. A file with differences only contains the bytes that have changed since an earlier file.
struct EmpireStatus {
    std::vector<EmpireMapShardStatus> empireMap;
    std::map<int64_t, std::vector<ShardOccupancyData>> occupancyData;  // the residents of each city, by forum slot
    std::vector<TradeNodeData> tradeNodeData;
    std::vector<Settlements> settlements;

    DateTime downtimeStart;
    DateTime downtimeEnd;
    DateTime gloryRoundEndDate;
    int32_t currentEpoch = 1;
    std::vector<int32_t> numRoundsPerEpoch;  // one entry for each epoch of the world
    std::vector<int32_t> gloryPerRound;      // one entry for each epoch
    int32_t lastGloryRoundWinningHouse = -1;
    TributeHallSlot tributeHall[kNumShelves];
    DateTime tributeHallNextReset;
    DateTime tributeHallLastReset;
    std::vector<int32_t> tributeHallVotes3;  // votes for the next contents of the third shelf, by commodity
    std::vector<int32_t> tributeHallVotes4;  // the same for the fourth shelf
    bool wipeImperialPointsPostEpoch = false;
};

/// The section about moving objects, alliances and names. A file with differences only contains new and changed
/// entries.
struct EmpireChanges {
    std::vector<House> houses;
    std::vector<Legion> legions;
    std::vector<TradeShipment> tradeShipments;
    std::vector<Explorer> explorers;
    std::vector<int64_t> existingExplorers;  // only in differences: collectors that still exist
    std::vector<Alliance> alliances;
    std::vector<int32_t> existingAlliances;  // only in differences: alliances that still exist
    std::map<int64_t, std::string> userNames;
    std::vector<ClientInvasionMarkerInfo> invasionMarkersInfo;
    std::vector<ClientInvasionData> invasions;
    SenateGods activeGod = SenateGods::none;
    std::vector<SenateEmpireData> senateMap;
    int32_t numSenateAntechamberMembers = 0;
    std::vector<SenateAntechamberData> senateAntechamber;  // only the strongest members
    std::map<int64_t, Bytes> shields;
    std::vector<int32_t> activeProvinces;
    std::optional<GloryRoundEndInfo> latestGloryRoundInfo;
};

namespace EmpireFile {

constexpr int32_t kNewestVersion = 66;

/// The context that the numbers in a file depend on.
struct Context {
    int32_t version = kNewestVersion;
    int64_t knownShardID = 0;  // any place of the world; its world and system complete the short IDs
    DateTime now;              // many times are stored as seconds from now
    /// The type of a place on the map. Needed only for reading.
    std::function<ShardType(int32_t xyID)> typeOf = [](int32_t) { return ShardType{}; };
};

enum class Kind : int32_t { Complete = 1, Difference = 3 };

/// The parts of a file. The two sections are read by the functions below.
struct Parts {
    int32_t version = 0;
    int64_t knownShardID = 0;
    Kind kind = Kind::Complete;
    Bytes status;  // the image, that is the bytes of a whole EmpireStatus; or its difference from the base
    Bytes changes;

    // Only in differences
    bool refreshBase = false;  // later differences start from the image that this one leads to
    int64_t baseNumber = 0;    // number of the file with the base
    bool isBaseFull = false;   // the name of the base ends with .empireFull
};

/// The server writes the file `number` together with the cities' update `number` + 1.
std::string path(int32_t worldID, int64_t number);
std::string basePath(int32_t worldID, const Parts& difference);

/// Returns nothing for a truncated or damaged file and for unknown kinds.
std::optional<Parts> open(std::span<const uint8_t> file);
/// Applies a difference to its base. Returns nothing if they don't belong together.
std::optional<Bytes> imageAfter(std::span<const uint8_t> base, const Parts& difference);
[[nodiscard]] bool readStatus(std::span<const uint8_t> image, const Context& context, EmpireStatus& status);
[[nodiscard]] bool readChanges(std::span<const uint8_t> section, const Context& context, Kind kind,
                               EmpireChanges& changes);

/// Returns the image that differences start from.
Bytes writeStatus(const EmpireStatus& status, const Context& context);
Bytes writeComplete(const EmpireStatus& status, const EmpireChanges& changes, const Context& context);
/// `base` is the image that the file `baseNumber` leads to: a complete file, or a difference with `refreshBase`.
Bytes writeDifference(const EmpireStatus& status, const EmpireChanges& changes, const Context& context,
                      std::span<const uint8_t> base, int64_t baseNumber, bool refreshBase);

}

#pragma once

#include "model/records/Cities.h"
#include "model/records/Empire.h"
#include "model/rules/ShardTypes.h"

#include <array>
#include <string>

/// What every place of the empire map has: where it lies, whose it is and what it would take to get it.
struct CommonMapShardData {
    int64_t shardID = -1;
    int x = 0, y = 0;
    int ProvinceID = -1;
    std::string cityName;

    int64_t ownerShardID = -1;  // the city that owns it; below 1 = nobody's
    int32_t captureIPs = 0;
    int64_t claimerShardID = -1;
    int32_t claimerIPs = 0;
    int32_t IPDecayCount = 0;
    DateTime captureProtectionExpiry;
    int32_t numCommodityCargoes = 0;
    std::vector<int32_t> strongholdNeighbours;  // by xyID
};

/// A city, a village, a capital, a stronghold or a sacred space.
struct VillageMapData : CommonMapShardData {
    ShardType type{};
    int provinceLevel = -1;
    std::string capitalName;
    int32_t allianceID = -1;
    int32_t glory = 0;
    int32_t cityLevel = 0;
    int cityLevelBand = 0;  // 0 … 39, one picture each
    int32_t activePlayerCount = 0;
    int32_t numPlayersCanExit = 0;
    int32_t numHutsDestroyed = 0;
    bool dominatedStronghold = false;
    bool pacifiedStronghold = false;
    bool barbPresence = false;
    DateTime strongholdNextInvasion;
    std::array<std::optional<ShardOccupancyData>, 16> occupancyData;  // by the place where the map shows them

    Commodities CommodityType() const;
    bool sacredSpacesSpaceAvailable() const { return activePlayerCount + numPlayersCanExit < 16; }
    bool canBeEntered() const;
};

struct SettlementMapData : CommonMapShardData {
    Commodities CommodityType{};
};

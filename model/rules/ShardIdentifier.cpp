#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <cstdio>

namespace ShardIdentifier {

namespace {

/// Settlement types are numbered by province and level; the ranges of neighbouring provinces share a level.
struct SettlementRange {
    int firstType, firstLevel, lastLevel;
};
constexpr SettlementRange kSettlements[] = {{150, 0, 2}, {153, 3, 6}, {157, 6, 10}, {162, 10, 15}, {168, 15, 20}};

}

bool isSettlementType(ShardType type, int& provinceLevel, int& settlementLevel)
{
    if (!isSettlementType(type)) return false;
    provinceLevel = 4;
    while (kSettlements[provinceLevel].firstType > int(type)) --provinceLevel;
    const SettlementRange& range = kSettlements[provinceLevel];
    settlementLevel = range.firstLevel + int(type) - range.firstType;
    return true;
}

ShardType generateSettlementTypeID(int provinceLevel, int settlementLevel)
{
    if (provinceLevel < 0 || provinceLevel > 5) return ShardType::SETTLEMENT_START;
    const SettlementRange& range = kSettlements[std::min(provinceLevel, 4)];
    if (settlementLevel < range.firstLevel || settlementLevel > range.lastLevel) return ShardType::SETTLEMENT_START;
    return ShardType(range.firstType + settlementLevel - range.firstLevel);
}

Commodities GetCommodityFromShardType(ShardType type)
{
    const int commodity = int(type) - int(ShardType::BARB);
    const bool isKnown = (commodity >= 1 && commodity <= 5) || (commodity >= 8 && commodity <= 48);
    return isKnown ? Commodities(commodity) : Commodities::nothing;
}

MapFileType getMapFileType(int64_t shardID, int provinceLevel)
{
    const ShardType type = getType(shardID);
    if (IsPlayerCityType(type)) return MapFileType(std::clamp(int(type), 11, 16) - 10);
    if (isBarbarianStrongholdVillageType(type)) return MapFileType(int(type) - 35);
    if (isSacredSpaceVillageType(type)) return MapFileType(int(type) - 42);
    if (isResourceVillageType(type) && provinceLevel >= 1 && provinceLevel <= 4) return MapFileType(9 + provinceLevel);
    return MAP_FILE_TYPE_BARB2;
}

// The game doesn't use these yet.

std::string getVillageTypeName(ShardType type)
{
    if (IsPlayerCityType(type)) return "Player City";
    if (isCapitalShardType(type)) return "Trade";
    if (isBarbarianStrongholdVillageType(type)) return "Barb Stronghold";
    if (isResourceVillageType(type)) return "Barb Town - " + std::string(nameOf(GetCommodityFromShardType(type)));
    if (isSettlementType(type)) return "Settlement";
    return {};
}

std::string ToString(int64_t shardID)
{
    static constexpr const char* kSystems[] = {
        "Dev-Experimental:",         "Dev-WIP:",         "Dev-Stable:",         "Live:",
        "Dev-Experimental(feedin):", "Dev-WIP(feedin):", "Dev-Stable(feedin):", "Live(feedin):"};
    return std::string(kSystems[getSystem(shardID)]) + "  World:" + std::to_string(getWorldID(shardID)) +
           "  Type:" + getVillageTypeName(getType(shardID)) + " X:" + std::to_string(getXPos(shardID)) +
           " Y:" + std::to_string(getYPos(shardID));
}

std::string ToShortString(int64_t shardID)
{
    char text[40];
    std::snprintf(text, sizeof text, "%02d:%04d:%03d:%04d:%04d", getSystem(shardID), getWorldID(shardID),
                  int(getType(shardID)), getXPos(shardID), getYPos(shardID));
    return text;
}

}

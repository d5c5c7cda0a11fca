/*
 * Turns the type of a place, or the shard ID that contains it, into a province and level, a
 * commodity, a map or a text. The types of one kind are consecutive, so most results are the
 * distance from the first type of a range, added to the first value of the result. One table,
 * kSettlements, serves both directions of the settlement numbering, which keeps them consistent.
 */
#include "model/rules/ShardIdentifier.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "model/rules/Relocation.h"

#include <algorithm>

namespace ShardIdentifier {
namespace {

/// Settlement types are numbered by province and level. The levels 6, 10 and 15 exist in two provinces.
struct SettlementRange {
    // The rows must stay sorted by this field, and the index of a row is its province level. Both
    // the search by type and the direct access by province depend on that.
    ShardType firstType;
    int firstLevel;
    int lastLevel;
};
constexpr SettlementRange kSettlements[] = {{ShardType::SETTLEMENT0_0, 0, 2},
                                            {ShardType::SETTLEMENT1_3, 3, 6},
                                            {ShardType::SETTLEMENT2_6, 6, 10},
                                            {ShardType::SETTLEMENT3_10, 10, 15},
                                            {ShardType::SETTLEMENT4_15, 15, 20}};

}

bool isSettlementType(ShardType type, int& provinceLevel, int& settlementLevel)
{
    // For other types the two results stay untouched. This check also keeps out types before the
    // first row, for which the index below would be -1.
    if (!isSettlementType(type)) return false;
    provinceLevel = countReached(kSettlements, type, &SettlementRange::firstType) - 1;
    const SettlementRange& range = kSettlements[provinceLevel];
    // The third type of the row {SETTLEMENT1_3, 3, 6} is 2 after its first, so it has level 3 + 2
    // = 5 in province 1.
    settlementLevel = range.firstLevel + toInt(type) - toInt(range.firstType);
    return true;
}

ShardType generateSettlementTypeID(int provinceLevel, int settlementLevel)
{
    // SETTLEMENT_START is the answer for a province or level that has no settlement type.
    // Provinces above kFrontier, up to kRome, share the row of kFrontier, as the table has none
    // for them.
    if (provinceLevel < 0 || provinceLevel > kRome) return ShardType::SETTLEMENT_START;
    const SettlementRange& range = kSettlements[std::min(provinceLevel, kFrontier)];
    if (settlementLevel < range.firstLevel || settlementLevel > range.lastLevel) return ShardType::SETTLEMENT_START;
    // Province 2 and level 8 give SETTLEMENT2_6 + 2. Level 6 gives a different type in province 1
    // than in province 2.
    return ShardType(toInt(range.firstType) + settlementLevel - range.firstLevel);
}

Commodities GetCommodityFromShardType(ShardType type)
{
    const bool hasProduct = isBetween(type, ShardType::RESOURCE_Wood, ShardType::RESOURCE_Marble) ||
                            isBetween(type, ShardType::RESOURCE_Gold, ShardType::RESOURCE_Amber);
    // Resource types are numbered like the commodities, counted from RESOURCE_nothing, so one
    // subtraction serves both ranges.
    return hasProduct ? Commodities(toInt(type) - toInt(ShardType::RESOURCE_nothing)) : Commodities::nothing;
}

MapFileType getMapFileType(int64_t shardID, int provinceLevel)
{
    const ShardType type = getType(shardID);
    // Each kind of place has consecutive types and consecutive maps.
    const auto mapAfter = [](MapFileType first, ShardType type, ShardType firstType) {
        return MapFileType(first + toInt(type) - toInt(firstType));
    };
    if (IsPlayerCityType(type)) {
        using enum ShardType;
        // A city type outside the known levels gets the map of the nearest known one. Without the
        // clamp the shift would leave the maps of player cities.
        const ShardType knownType = std::clamp(type, PLAYER_LEVEL_0_FEEDIN, PLAYER_LEVEL_5_ROME);
        return mapAfter(MAP_FILE_TYPE_PLAYER1, knownType, PLAYER_LEVEL_0_FEEDIN);
    }
    if (isBarbarianStrongholdVillageType(type))
        return mapAfter(MAP_FILE_TYPE_STRONGHOLD3, type, ShardType::BARB_STRONGHOLD_2_INNER);
    if (isSacredSpaceVillageType(type))
        return mapAfter(MAP_FILE_TYPE_SACREDSPACE2, type, ShardType::SACRED_SPACE_2_MAINLAND);
    // The shift by 1 makes province 1 start at MAP_FILE_TYPE_BARB2 itself. Resource villages in
    // provinces outside the range get that map too, by the last line.
    if (isResourceVillageType(type) && isBetween(provinceLevel, kHomeland, kFrontier))
        return MapFileType(MAP_FILE_TYPE_BARB2 + provinceLevel - 1);
    return MAP_FILE_TYPE_BARB2;
}

// Unused part of the agreed interface:

std::string getVillageTypeName(ShardType type)
{
    if (IsPlayerCityType(type)) return "Player City";
    if (isCapitalShardType(type)) return "Trade";
    if (isBarbarianStrongholdVillageType(type)) return "Barb Stronghold";
    if (isResourceVillageType(type)) return "Barb Town - " + wordOf(GetCommodityFromShardType(type));
    if (isSettlementType(type)) return "Settlement";
    return {};
}

std::string ToString(int64_t shardID)
{
    // The order is that of the system numbers, which index this list directly: 3 is "Live:" and 7
    // is "Live(feedin):".
    constexpr const char* kSystems[] = {
        "Dev-Experimental:",         "Dev-WIP:",         "Dev-Stable:",         "Live:",
        "Dev-Experimental(feedin):", "Dev-WIP(feedin):", "Dev-Stable(feedin):", "Live(feedin):"};
    return std::string(kSystems[getSystem(shardID)]) + "  World:" + std::to_string(getWorldID(shardID)) +
           "  Type:" + getVillageTypeName(getType(shardID)) + " X:" + std::to_string(getXPos(shardID)) +
           " Y:" + std::to_string(getYPos(shardID));
}

std::string ToShortString(int64_t shardID)
{
    // The type appears as a number here, so types for which getVillageTypeName() returns an empty
    // text can still be told apart.
    return digits(getSystem(shardID), 2) + ':' + digits(getWorldID(shardID), 4) + ':' +
           digits(toInt(getType(shardID)), 3) + ':' + digits(getXPos(shardID), 4) + ':' + digits(getYPos(shardID), 4);
}

}

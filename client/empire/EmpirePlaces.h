#pragma once

#include "model/empire/Places.h"
#include "model/rules/ShardTypes.h"

#include <array>
#include <string>

struct Things;

/// What every place of the empire map has: where it lies. How it stands is known in Things.
struct CommonMapShardData {
    int64_t shardID = -1;
    int x = 0, y = 0;
    int ProvinceID = -1;
    std::string cityName;

    const Things* things = nullptr;
    /// As the world has last told. Good until its next file.
    const Place& known() const;
    /// The highest claim whose city stands before it; nobody's when it isn't besieged.
    ShardClaim siege() const;
    bool barbPresence(DateTime now) const;
};

/// A city, a town, a capital, a stronghold or a sacred space.
struct VillageMapData : CommonMapShardData {
    ShardType type{};
    int provinceLevel = -1;
    std::string capitalName;

    int cityLevelBand() const;  // 0 … 39, one picture each
    int activePlayerCount() const;
    int numPlayersCanExit() const;
    std::array<std::optional<ShardOccupancyData>, 16> occupancyData() const;  // by the place where the map shows them

    Commodities CommodityType() const;
    bool sacredSpacesSpaceAvailable() const { return activePlayerCount() + numPlayersCanExit() < 16; }
    bool canBeEntered() const;
};

struct SettlementMapData : CommonMapShardData {
    Commodities goods{};
    /// Nothing while it is empty.
    Commodities CommodityType() const { return known().cargoes > 0 ? goods : Commodities::nothing; }
};

#pragma once

#include "model/empire/Places.h"
#include "model/empire/SacredSpaces.h"
#include "model/rules/Invasions.h"
#include "model/rules/ShardTypes.h"
#include "model/shard/ShardLayout.h"

#include <algorithm>
#include <array>
#include <string>

struct Things;

/// What all places of the empire map have in common: name and position. Their changing state is in Things.
struct CommonMapShardData {
    int64_t shardID = -1;
    int x = 0;
    int y = 0;
    int ProvinceID = -1;
    std::string cityName;  // from the map's file, so it needs no escaped()

    const Things* things = nullptr;
    /// The place's state as the server last sent it. Valid until the next file.
    const Place& status() const;
    /// The highest claim on the place; an empty one if there is none.
    ShardClaim siege() const;
    bool barbPresence(DateTime now) const;
};

/// A city, a town, a capital, a stronghold or a sacred space.
struct VillageMapData : CommonMapShardData {
    ShardType type{};
    int provinceLevel = -1;
    std::string capitalName;  // unused part of the agreed interface: a capital's `cityName`

    int cityLevelBand() const;      // 0 … 39; each has a picture of its own
    int activePlayerCount() const;  // residents of a city; players whose legions are in a sacred space
    int numPlayersCanExit() const;  // lanes of a sacred space that a legion has visited and left
    /// By the position at which the map shows the residents.
    std::array<std::optional<ShardOccupancyData>, ShardLayout::kNumPlayerSlots> occupancyData() const;

    Commodities CommodityType() const;
    int numFreeLanes() const { return std::max(0, kLanesOfASacredSpace - activePlayerCount() - numPlayersCanExit()); }
    bool sacredSpacesSpaceAvailable() const { return numFreeLanes() > 0; }
    bool canBeEntered() const { return canLegionEnterThisShardType(shardID); }  // by legions
};

/// A village, where collectors fetch goods. (VillageMapData is any other place.)
struct SettlementMapData : CommonMapShardData {
    Commodities goods = Commodities::nothing;
    /// Commodities::nothing while the village is empty.
    Commodities CommodityType() const { return status().cargoes > 0 ? goods : Commodities::nothing; }
};

#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/shard/ShardResources.h"

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

class Shard;

/// Notices what neighbours collect from the player's buildings. A visit leads from one building to the next; the player
/// is told once, when an update has brought nothing more.
class NeighboursVisits {
public:
    struct Visit {
        std::vector<std::string> names;
        std::vector<std::pair<Commodities, int>> goods;
    };
    /// Called after each change of a city. Returns nothing while neighbours still collect, or if they took nothing.
    std::optional<Visit> findFinished(const Shard& shard, int64_t userID);

private:
    /// Totals since the day began.
    struct Sums {
        std::array<int32_t, ShardLayout::kNumPlayerSlots + 1> byForum{};
        std::array<int32_t, ShardResources::SR_NUM_CollectionsStored> byGoods{};
        bool operator==(const Sums&) const = default;
    };
    static Sums read(const ShardResources& slot);
    static Visit between(const Sums& from, const Sums& to, const Shard& shard);

    struct City {
        int64_t updateID = 0;  // the last one that was read
        Sums reported;         // at the end of the last visit
        Sums latest;           // in the last update
    };
    std::map<std::pair<int64_t, int64_t>, City> m_cities;  // by city and player
};

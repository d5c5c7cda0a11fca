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

/// What neighbours fetch from a player's buildings, which brings him as much. They go from one to the next: he hears of
/// it once, when an update has brought nothing more.
class NeighboursRounds {
public:
    struct Round {
        std::vector<std::string> names;
        std::vector<std::pair<Commodities, int>> goods;
    };
    /// After each change of a city. Nothing while somebody is still at it, and when nobody was.
    std::optional<Round> findFinished(const Shard& shard, int64_t userID);

private:
    /// Since the day began.
    struct Sums {
        std::array<int32_t, ShardLayout::kNumPlayerSlots + 1> byForum{};
        std::array<int32_t, ShardResources::SR_NUM_CollectionsStored> byGoods{};
        bool operator==(const Sums&) const = default;
    };
    static Sums read(const ShardResources& resources);
    static Round between(const Sums& from, const Sums& to, const Shard& shard);

    struct Known {
        int64_t updateID = 0;
        Sums told, seen;
    };
    std::map<std::pair<int64_t, int64_t>, Known> m_known;  // by city and player
};

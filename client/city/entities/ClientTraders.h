#pragma once

#include "client/city/entities/EntityFigure.h"
#include "client/city/entities/MoveRoute.h"
#include "model/city/Docks.h"

#include <array>
#include <vector>

class Shard;

/// Where a dock's ships appear at the edge of the map, and where they moor.
struct Waterway {
    IPoint outside;
    IPoint dock;
};
inline constexpr Waterway kWaterways[kNumDocks] = {
    {{1, 56}, {61, 56}}, {{104, 1}, {104, 61}}, {{56, 159}, {56, 99}}, {{159, 104}, {99, 104}}};

/// Carts for the forums' trade and ships for the docks. They are only decoration: the server knows the goods under way,
/// but no vehicles.
class ClientTraders {
public:
    /// Sends out the carts and ships that are due. Called after each update of the city and in every frame.
    void addClientTraders(const Shard& shard, int64_t now, bool isAfterUpdate, LayerData& data);
    void appendFigures(std::vector<EntityFigure>& figures, int64_t now);
    void clear();

private:
    struct FakeClientEntity {
        int fakeEntityID = -1;
        entityType type = entityType::TradeCart;
        Commodities commodity = Commodities::nothing;
        /// Of a cart: its forum's slot. Of a ship that brings goods: its delivery's slot. Of a ship that takes goods
        /// away: minus its dock's number.
        int tradeID = 0;
        MoveRoute route;
        int64_t staticEndTick = 0;  // when the cart or ship disappears
        float shiftX = 0;           // in tiles; keeps a ship in the middle of the canal
        float shiftY = 0;
    };

    struct Journey {
        IPoint from;
        IPoint to;
        int64_t start = 0;
        int64_t stay = 0;  // time at the destination before it disappears
    };

    void addCarts(const Shard& shard, int64_t now, LayerData& data);
    void addShips(const Shard& shard, int64_t now, bool isAfterUpdate, LayerData& data);
    void addFakeClientEntity(entityType type, Commodities commodity, int tradeID, const Journey& journey, int64_t now,
                             const Shard& shard, LayerData& data);
    /// `commodity`: `nothing` stands for any.
    bool exists(entityType type, int tradeID, Commodities commodity = Commodities::nothing) const;

    std::vector<FakeClientEntity> m_fakeClientEntities;
    int m_nextID = -1;  // counts down, so that no ID equals one of the server's entities
    int64_t m_lastTimeTradersTest = 0;
    /// By forum, in game ticks. An old trade only gets a cart from time to time.
    std::array<int64_t, ShardLayout::kNumPlayerSlots + 1> m_lastCartForOldTrade{};
};

#include "client/city/entities/ClientTraders.h"

#include "base/Share.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/layer/GridSpread.h"
#include "model/layer/Movement.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr int kLongestRoute = 1000;  // steps
/// The tiles beside the wharves where carts load and unload.
constexpr IPoint wharfTradeDests[] = {{62, 70}, {62, 91}, {70, 62}, {91, 62}, {99, 70}, {99, 91}, {91, 99}, {70, 99}};

/// Searches for the shortest route over water, also below bridges. The result is in `data`.
void spreadOverWater(LayerData& data, const Shard& shard, IPoint from, IPoint to)
{
    spreadFrom(data, {&from, 1}, kMainDirections, kLongestRoute, [&](const GridNode&, IPoint tile, int tileIndex) {
        if (!isWater(typeAt(shard, tileIndex))) return Step::Skip;
        return tile == to ? Step::Found : Step::Enter;
    });
}

}

void ClientTraders::clear()
{
    m_fakeClientEntities.clear();
    m_lastTimeTradersTest = 0;
    m_lastCartForOldTrade = {};
}

bool ClientTraders::exists(entityType type, int tradeID, Commodities commodity) const
{
    return std::ranges::any_of(m_fakeClientEntities, [&](const FakeClientEntity& entity) {
        return entity.type == type && entity.tradeID == tradeID &&
               (commodity == Commodities::nothing || entity.commodity == commodity);
    });
}

void ClientTraders::addClientTraders(const Shard& shard, int64_t now, bool isAfterUpdate, LayerData& data)
{
    if (!ShardIdentifier::isPlayerShard(shard.ShardID)) return;
    // Called in every frame, but a check every two seconds is enough.
    if (!isAfterUpdate && now < m_lastTimeTradersTest + 2s / 1ms) return;
    m_lastTimeTradersTest = now;
    addCarts(shard, now, data);
    addShips(shard, now, isAfterUpdate, data);
}

/// Sends a cart for each forum's newest trade that has none yet.
void ClientTraders::addCarts(const Shard& shard, int64_t now, LayerData& data)
{
    constexpr int64_t kOldestTrade = 1h / 1ms;  // older trades get no cart
    constexpr int64_t kOldTrade = 5min / 1ms;   // a trade older than this gets a cart only …
    constexpr int64_t kPause = 5min / 1ms;      // … this long after the forum's last cart for such a trade
    for (const ShardResources& slot : shard.getAllActiveShardResources()) {
        std::optional<RecentTrade> newest;
        Commodities traded = Commodities::nothing;
        for (const Commodities goods : getCombinedDisplayOrder()) {
            const auto trade = getRecentTrade(slot, goods);
            if (!trade || trade->tick < now - kOldestTrade) continue;
            if (newest && trade->tick <= newest->tick) continue;
            if (exists(entityType::TradeCart, slot.ID, goods)) continue;  // it has a cart already
            newest = trade;
            traded = goods;
        }
        if (!newest) continue;
        if (newest->tick < now - kOldTrade) {
            int64_t& lastSent = m_lastCartForOldTrade[slot.ID];
            if (lastSent > 0 && now < lastSent + kPause) continue;
            lastSent = now;
        }
        const IPoint home = centreOf(*shard.getBuildingPtr(slot.ID));
        const IPoint wharf =
            std::ranges::min(wharfTradeDests, {}, [home](IPoint tile) { return distanceSquared(tile, home); });
        const Journey journey{.from = newest->isPurchase ? wharf : home,
                              .to = newest->isPurchase ? home : wharf,
                              .start = now,
                              .stay = 1s / 1ms};
        addFakeClientEntity(entityType::TradeCart, traded, slot.ID, journey, now, shard, data);
    }
}

void ClientTraders::addShips(const Shard& shard, int64_t now, bool isAfterUpdate, LayerData& data)
{
    for (const ResourceShardWharfDeliveryData& delivery : getActiveWharfDeliveries(shard)) {
        if (!isDockTarget(delivery.dockTarget) || exists(entityType::DockShip, delivery.slotID)) continue;
        const Waterway& waterway = kWaterways[delivery.dockTarget - 1];
        const Journey journey{.from = waterway.outside, .to = waterway.dock, .start = now, .stay = 1min / 1ms};
        addFakeClientEntity(entityType::DockShip, delivery.commodity, delivery.slotID, journey, now, shard, data);
    }
    if (!isAfterUpdate) return;  // only updates tell what the docks export
    for (int dock = 0; dock < kNumDocks; ++dock) {
        const Commodities cargo = shard.variables().VAR1_DockShipmentOut(dock);
        const int tradeID = -(dock + 1);  // negative, unlike the IDs of deliveries
        if (cargo == Commodities::nothing || exists(entityType::DockShip, tradeID)) continue;
        const Journey journey{.from = kWaterways[dock].dock,
                              .to = kWaterways[dock].outside,
                              .start = shard.variables().VAR5_Dock_ExportLastTime(dock)};
        addFakeClientEntity(entityType::DockShip, cargo, tradeID, journey, now, shard, data);
    }
}

/// Adds a cart or ship, unless there is no route or its journey would be over already.
void ClientTraders::addFakeClientEntity(entityType type, Commodities commodity, int tradeID, const Journey& journey,
                                        int64_t now, const Shard& shard, LayerData& data)
{
    const bool isCart = type == entityType::TradeCart;
    if (isCart) spreadRoadMovement(data, shard, journey.from, journey.to, kLongestRoute);
    else spreadOverWater(data, shard, journey.from, journey.to);
    const TracedRoute traced = tracebackRoute(data, shard, type, journey.to);
    if (traced.steps < 1 || traced.start != journey.from) return;
    MoveRoute route(data, journey.from, journey.start);
    const int64_t end = route.end() + journey.stay;
    if (end <= now) return;
    FakeClientEntity& entity =
        m_fakeClientEntities.emplace_back(FakeClientEntity{m_nextID, type, commodity, tradeID, std::move(route), end});
    --m_nextID;
    if (isCart) return;
    // A canal is two tiles wide and the route leads over one of them: shift the ship by half a tile towards the other.
    const IPoint distance = journey.to - journey.from;
    const bool isAlongX = std::abs(distance.x) > std::abs(distance.y);
    const auto isWaterBeside = [&](int offset) {
        return typeAt(shard, journey.from + (isAlongX ? IPoint(0, offset) : IPoint(offset, 0))) == logicType::River;
    };
    float shift = 0;
    if (isWaterBeside(1)) shift += 0.5f;
    if (isWaterBeside(-1)) shift -= 0.5f;
    if (isAlongX) entity.shiftY = shift;
    else entity.shiftX = shift;
}

void ClientTraders::appendFigures(std::vector<EntityFigure>& figures, int64_t now)
{
    std::erase_if(m_fakeClientEntities, [now](const FakeClientEntity& entity) { return entity.staticEndTick <= now; });
    for (const FakeClientEntity& entity : m_fakeClientEntities) {
        MoveRoute::Moment moment = entity.route.momentAt(now);
        moment.x += entity.shiftX;
        moment.y += entity.shiftY;
        constexpr int kFade = 500;  // milliseconds
        const double opacity = shareOf(std::min(now - entity.route.start(), entity.staticEndTick - now), kFade);
        figures.push_back({moment, entity.fakeEntityID, entity.type, eStates::Null, entity.commodity, float(opacity)});
    }
}

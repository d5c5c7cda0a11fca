#include "model/layer/Movement.h"

#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"

using Layer = LayerData::Layer;

namespace {

// Milliseconds
constexpr int kCycle = GameSettings::fullSimCyclePeriod;
constexpr int kQuickStep = 1s / 1ms;

// Stands in for the number of steps to a tile within the barbarians' reach. Routes follow the lowest numbers, so they
// can end on such a tile, but not lead across it.
constexpr int kInBarbariansReach = 30'000;

/// The strips for legions outside of the walls: one along each side of a city, beginning at a corner.
bool isBorderStrip(IPoint tile)
{
    using ShardLayout::kLastTile;
    constexpr int kDepth = 7;
    constexpr int kLength = 103;
    const auto isFirst = [](int coordinate) { return coordinate >= 1 && coordinate <= kDepth; };
    const auto isLast = [](int coordinate) { return coordinate > kLastTile - kDepth && coordinate <= kLastTile; };
    if (!isInside(tile)) return false;
    return (isFirst(tile.y) && tile.x <= kLength) || (isLast(tile.x) && tile.y <= kLength) ||
           (isLast(tile.y) && tile.x > kLastTile - kLength) || (isFirst(tile.x) && tile.y > kLastTile - kLength);
}

/// Returns whether the tile is walkable and hasn't been reached yet.
bool canEnter(const Shard& shard, const LayerData::Spread& spread, IPoint tile)
{
    return isWalkable(typeAt(shard, tile)) && !spread.isReached(tileIndexOf(tile));
}

void markBlockedTiles(LayerData& data, const std::vector<BlockingCircle>& circles)
{
    data.clientChainBlockingLayer.fill(false);
    data.clientChainAIBlockingLayer.fill(false);
    for (const BlockingCircle& circle : circles)
        markTiles(circle.aiTarget ? data.clientChainAIBlockingLayer : data.clientChainBlockingLayer, circle);
}

bool isVehicle(entityType walker) { return walker == entityType::TradeCart || walker == entityType::DockShip; }

/// The milliseconds that a single step takes.
int stepTimeOf(entityType walker)
{
    return walker == entityType::LegionMarker || isVehicle(walker) ? kQuickStep : kCycle;
}

}

bool spreadMovementDirc(LayerData& data, const Shard& shard, IPoint from, IPoint to)
{
    constexpr int kMaxTiles = 1000;
    LayerData::Spread spread(data);
    spread.enter(from, 1);
    while (const LayerData::Node* node = spread.next()) {
        if (spread.numProcessed() > kMaxTiles) return false;
        const IPoint position(node->x, node->y);
        if (getDistToTarget(position, to) <= 1) return true;
        const int steps = spread.value(Layer::First, node->mapOfset) + 1;
        const auto tryDirection = [&](int direction) {
            const IPoint tile = position + stepOf(Dircs(direction));
            if (!canEnter(shard, spread, tile)) return false;
            spread.enter(tile, steps);
            return true;
        };
        // Tries the direct way first, then pairs of directions that deviate more and more from it.
        const std::array<int, 8>& directions = bestDircTable[size_t(getDircToTarget(position, to))];
        if (tryDirection(directions[0])) continue;
        for (size_t pair = 1; pair < directions.size(); pair += 2) {
            const bool isFirstOpen = tryDirection(directions[pair]);
            const bool isSecondOpen = pair + 1 < directions.size() && tryDirection(directions[pair + 1]);
            if (isFirstOpen || isSecondOpen) break;
        }
    }
    return false;
}

bool spreadMovementLegion(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum, const EPtr& legion,
                          bool attackCityMode)
{
    const int usualRange = getUnitMoveRange(toInt(entityType::LegionMarker), /*cityAttack=*/false);
    int limitedZone = kAllZones;
    const std::vector<BlockingCircle> circles = getMovementBlockingCircles(shard, legion, attackCityMode, limitedZone);
    markBlockedTiles(data, circles);
    const bool isCity = ShardIdentifier::isPlayerShard(shard.ShardID);
    if (isCity && isBorderStrip(to)) return false;
    const bool isLimitedInCity = isCity && limitedZone != kAllZones;

    const auto isBlocked = [&](int tileIndex) { return data.clientChainBlockingLayer[tileIndex]; };

    const int startDistance = distanceSquared(from, to);
    const Zones zones(shard);
    LayerData::Spread spread(data);
    spread.enter(from, 1);

    while (const LayerData::Node* node = spread.next()) {
        const IPoint position(node->x, node->y);
        if (position == to) return true;
        const int steps = spread.value(Layer::First, node->mapOfset);
        if (steps > maximum) continue;
        for (const Dircs direction : kAllDirections) {
            const IPoint tile = position + stepOf(direction);
            if (!Shard::isOnMap(tile)) continue;
            const int tileIndex = tileIndexOf(tile);
            const logicType type = typeAt(shard, tileIndex);
            const bool isInZone = limitedZone == kAllZones || zones[tileIndex] == limitedZone;

            // The circles around other players' legions and buildings are no passage. They can't be left, and can only
            // be entered if the target is inside of one.
            const bool leavesCircle = isBlocked(node->mapOfset) && !isBlocked(tileIndex);
            const bool entersCircle = !isBlocked(node->mapOfset) && isBlocked(tileIndex);
            if (leavesCircle || (entersCircle && !isBlocked(tileIndexOf(to)))) continue;
            // Within the barbarians' reach, the way ends on the first tile.
            if (data.clientChainAIBlockingLayer[tileIndex]) {
                if (!isWalkable(type) || !isInZone) continue;
                if (!spread.isReached(tileIndex)) spread.reach(Layer::First, tileIndex, kInBarbariansReach);
                if (tile == to) return true;
                continue;
            }
            // Legions march through buildings, but can't stop there.
            const bool canPass = isWalkable(type) || isBuildingTile(type);
            if (!(isInZone && canPass) && !(isLimitedInCity && isBorderStrip(tile))) continue;
            // Attackers of a city have a longer range than other legions, for detours along the city's border. Once the
            // search finds a tile of their own area that is closer to the target than the start, they need no detour,
            // and the usual range is enough. If the search is already further out, it ends at the present distance.
            const bool isCloser = isInZone && isWalkable(type) && distanceSquared(tile, to) < startDistance;
            if (isLimitedInCity && isCloser) maximum = std::min(maximum, std::max(steps, usualRange));
            if (!spread.isReached(tileIndex)) spread.enter(tile, steps + 1);
        }
    }
    return false;
}

TracedRoute tracebackRoute(LayerData& data, const Shard& shard, entityType walker, IPoint target, Layer layer)
{
    const std::span<const Dircs> directions =
        isVehicle(walker) ? std::span<const Dircs>(kMainDirections) : std::span<const Dircs>(kAllDirections);
    constexpr int kFirstNumber = 1;      // number of the tile where a search starts
    TracedRoute route{.start = target};  // `start` moves back from the target, step by step
    data.route.clear();
    int lowest = 0;  // number of the neighbour that is nearest to the start; 0 = none
    while (lowest != kFirstNumber) {
        if (!isUsable(typeAt(shard, route.start))) break;
        Dircs towardsStart = Dircs::None;
        lowest = 0;
        for (const Dircs direction : directions) {
            const IPoint tile = route.start + stepOf(direction);
            if (!Shard::isOnMap(tile) || !data.isReachedByLast(tileIndexOf(tile))) continue;
            const int steps = data.getSpreadData(layer, tile);
            if (steps == 0 || (lowest != 0 && steps >= lowest)) continue;
            lowest = steps;
            towardsStart = direction;
        }
        if (lowest == 0) break;
        if (route.steps == LayerData::MAXROUTESIZE - 1) return {-1, route.start, route.totalWalkTime};
        ++route.steps;
        route.totalWalkTime += stepTimeOf(walker);
        data.route.push_back({toInt(towardsStart), stepTimeOf(walker)});
        route.start = route.start + stepOf(towardsStart);
    }

    // Legions and people arrive at the end of a cycle. If the last cycle isn't full, all steps take a little longer.
    if (!isVehicle(walker) && route.totalWalkTime % kCycle != 0) {
        const int fullCycles = route.totalWalkTime / kCycle + 1;
        for (LayerData::RouteStep& step : data.route) step.time = fullCycles * kCycle / route.steps;
    }
    return route;
}

std::vector<IPoint> tilesOfRoute(const LayerData& data, IPoint target)
{
    std::vector<IPoint> tiles{target};
    for (const LayerData::RouteStep& step : data.route) tiles.push_back(tiles.back() + stepOf(Dircs(step.direction)));
    return tiles;
}

std::optional<IPoint> findClosestLegionMarkerLocation(LayerData& data, const Shard& shard, IPoint base)
{
    if (!isInside(base)) return {};
    IPoint freeTile;
    const auto seenFrom =
        spreadFrom(data, {&base, 1}, kAllDirections, kNoLimit, [&](const GridNode&, IPoint tile, int) {
            freeTile = tile;
            return isMapLocationValidForLegionPlacement(shard, tile) ? Step::Found : Step::Enter;
        });
    return seenFrom ? std::optional(freeTile) : std::nullopt;
}

// Unused part of the agreed interface:

bool spreadMovement(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum)
{
    return from == to ||
           spreadFrom(data, {&from, 1}, kClockwise, maximum, [&](const GridNode&, IPoint tile, int tileIndex) {
               if (!isWalkable(typeAt(shard, tileIndex))) return Step::Skip;
               return tile == to ? Step::Found : Step::Enter;
           }).has_value();
}

bool placeNearOwn(LayerData& data, const Shard& shard, PlayerID player, IPoint corner, int maxRange, int size)
{
    const auto isOwn = [player](const Building& building) { return building.Player() == player; };
    return spreadFrom(data, squareOf(corner, size), kAllDirections, maxRange, lookForBuildings(shard, corner, isOwn))
        .has_value();
}

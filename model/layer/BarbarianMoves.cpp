// Unused part of the agreed interface:

#include "model/layer/BarbarianMoves.h"

#include "model/city/Threats.h"
#include "model/layer/Barbarians.h"
#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/layer/Movement.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"

#include <climits>
#include <queue>

namespace {

/// Of all buildings that pass the test, only the closest to `source` in a straight line is considered. Returns nothing
/// if the way to it has more than `range` steps.
template <class Test>
std::optional<Building> findClosest(LayerData& data, const Shard& shard, const Building& source, int range, Test test)
{
    // Must stay alive as long as `closest` is used, which points into it.
    const std::vector<Building> candidates = shard.findBuildings(test);
    const Building* closest = findNearest(candidates, INT_MAX, [&](const Building& building) {
        return distanceSquared(tileOf(building), tileOf(source));
    });
    if (!closest) return {};
    // The search leads from the closest building back to `source`.
    if (!checkBarbHallInRange(data, shard, tileOf(*closest), getBuildingSize(closest->Type()), range, source))
        return {};
    return *closest;
}

/// Searches for a target with `look`, and returns the next tile on the attacker's way to it.
template <class Look>
std::optional<IPoint> nextTileTo(LayerData& data, const Shard& shard, const EPtr& attacker, int maximum, Look look)
{
    const IPoint position = tileOf(attacker);
    // The result is the tile from which `look` saw the target, not the target itself, which may be
    // a tile that nobody can enter.
    const auto seenFrom = spreadFrom(data, {&position, 1}, kAllDirections, maximum, look);
    if (!seenFrom) return {};
    // The target is right beside the attacker, who has arrived and stays.
    if (seenFrom->tile == position) return position;
    // Gets only the end of the way. The rest comes from what the spread left in `data`, so no
    // other search may use `data` between the two calls.
    if (tracebackRoute(data, shard, attacker.E1_Type(), seenFrom->tile).steps < 1) return {};
    // The route leads from `seenFrom` back to the attacker. Its last step, reversed, is the attacker's first.
    return position + stepOf(Dircs(reverseDirections[data.route.back().direction]));
}

// Spreads over free open ground until a ruin is beside the tile reached. Buildings can't be
// crossed here, not even barbarian huts, and nothing limits the distance.
std::optional<FoundRuin> findRuin(LayerData& data, const Shard& shard, IPoint start, bool includeInactiveCircles)
{
    FoundRuin found;
    const auto look = [&](const GridNode&, IPoint tile, int tileIndex) {
        const logicType type = typeAt(shard, tileIndex);
        const bool isRuin = ::isRuin(type);
        // The building is only looked up if circles count, since ruins are recognised by the type
        // of the tile alone.
        const auto building = includeInactiveCircles && isBuildingTile(type) ? buildingOn(shard, tile) : std::nullopt;
        if (isRuin || (building && building->isInactiveCircle())) {
            found = {.ruin = tile, .isRuin = isRuin};
            return Step::Found;
        }
        return isOpenGround(shard, tileIndex) && isFree(shard, tileIndex) ? Step::Enter : Step::Skip;
    };
    const auto seenFrom = spreadFrom(data, {&start, 1}, kAllDirections, kNoLimit, look);
    if (!seenFrom) return {};
    // This is `start` itself if the ruin is right beside it.
    found.target = seenFrom->tile;
    return found;
}

/// Returns the nearest legion whose reach covers the barbarian.
std::optional<const EPtr> findNearestLegion(const Shard& shard, const EPtr& moving, int lockedZone)
{
    const Zones zones(shard);
    const auto distanceTo = [&](const EPtr& legion) { return distanceSquared(tileOf(legion), tileOf(moving)); };
    // The reach is compared in squares and excludes its edge: with a radius of 10, a legion at a
    // squared distance of 99 counts, one at 100 doesn't. A negative `lockedZone` admits legions in
    // all areas, while 0 only admits those on tiles whose area is 0.
    const std::vector<EPtr> legions = allWhere(shard.entities(), [&](const EPtr& legion) {
        return isLegion(legion) && (lockedZone < 0 || zones[tileOf(legion)] == lockedZone) &&
               distanceTo(legion) < legion.BlockingRadius() * legion.BlockingRadius() &&
               can2EntitiesFight(shard, moving, legion);
    });
    const EPtr* nearest = findNearest(legions, INT_MAX, distanceTo);
    return nearest ? std::optional(*nearest) : std::nullopt;
}

}

std::optional<Building> findClosestProductionBuildingInTown(LayerData& data, const Shard& shard,
                                                            const Building& sourceBarb, int range)
{
    return findClosest(data, shard, sourceBarb, range, [](const Building& building) {
        return isBuildingResourceShardProductionBuilding(building.Type());
    });
}

// Greater stone circles don't count, even if one is closer than the circle returned.
std::optional<Building> findClosestStoneCircleInStronghold(LayerData& data, const Shard& shard,
                                                           const Building& sourceBarb, int range)
{
    return findClosest(data, shard, sourceBarb, range, [](const Building& building) {
        return IsStoneCircle(building.Type()) && !building.IsGreaterStoneCircle();
    });
}

std::optional<IPoint> barbSpreadForBuildings(LayerData& data, const Shard& shard, int maximum, const EPtr& attacker,
                                             int lockedZone)
{
    const Zones zones(shard);
    // A building covers several tiles but is judged once, at the first of them that the search
    // meets. That tile also decides which area the building belongs to.
    BuildingSet seen;
    const auto look = [&](const GridNode&, IPoint tile, int tileIndex) {
        if (isOpenGround(shard, tileIndex)) return isFree(shard, tileIndex) ? Step::Enter : Step::Skip;
        const auto building = buildingOn(shard, tile);
        if (!building) return Step::Skip;
        // Must come before the test of `seen`: barbarians walk across huts, so each tile of a hut
        // has to be enterable, not just the first.
        if (isBarbBuilding(building->Type())) return Step::Enter;
        if (seen[building->buildingID]) return Step::Skip;
        seen.set(size_t(building->buildingID));
        const bool isInZone = lockedZone < 0 || zones[tileIndex] == lockedZone;
        // A building that already has an attacker is passed over, so the search goes on to another
        // one.
        const bool isTarget =
            isInZone && !attackerOf(shard, *building) && canEntityAttackBuilding(shard, attacker, *building).canAttack;
        return isTarget ? Step::Found : Step::Skip;
    };
    return nextTileTo(data, shard, attacker, maximum, look);
}

std::optional<IPoint> barbSpreadForFortBarracks(LayerData& data, const Shard& shard, const EPtr& attacker,
                                                int targetBuildingID)
{
    const auto look = [&](const GridNode&, IPoint tile, int tileIndex) {
        if (!isOpenGround(shard, tileIndex)) {
            const auto building = buildingOn(shard, tile);
            // Comes before the test for huts, which would otherwise skip the target as an
            // obstacle.
            if (building && building->buildingID == targetBuildingID) return Step::Found;
            if (!building || !isBarbBuilding(building->Type())) return Step::Skip;
        }
        // Reached by open ground and by the tiles of huts; both must be free.
        return isFree(shard, tileIndex) ? Step::Enter : Step::Skip;
    };
    return nextTileTo(data, shard, attacker, kNoLimit, look);
}

std::optional<IPoint> barbSpreadForLegion(LayerData& data, const Shard& shard, const EPtr& attacker, IPoint legion)
{
    const auto look = [&](const GridNode&, IPoint tile, int tileIndex) {
        // Must come first: the legion stands on this tile, so the test for a free tile below would
        // skip it and the search would never end there.
        if (tile == legion) return Step::Found;
        const auto building = buildingOn(shard, tile);
        const bool canPass = isOpenGround(shard, tileIndex) || (building && isBarbBuilding(building->Type()));
        return canPass && isFree(shard, tileIndex) ? Step::Enter : Step::Skip;
    };
    return nextTileTo(data, shard, attacker, kNoLimit, look);
}

std::optional<FoundRuin> barbSpreadTownRuin(LayerData& data, const Shard& shard, IPoint start)
{
    return findRuin(data, shard, start, /*includeInactiveCircles=*/false);
}

std::optional<FoundRuin> barbSpreadTownRuinOrDeactivatedCircle(LayerData& data, const Shard& shard, IPoint start)
{
    return findRuin(data, shard, start, /*includeInactiveCircles=*/true);
}

BarbarianTargets findBarbarianBattleTargets(const Shard& shard, const EPtr& moving)
{
    BarbarianTargets targets;
    const IPoint position = tileOf(moving);
    BuildingSet seen;
    forEachTileAround(position, getLargestBlockingRadius() + 1, [&](IPoint tile) {
        // The larger of the two radii decides. With radii of 2 and 5, two armies 4 tiles apart are
        // in contact, whichever of them is moving.
        if (const auto entity = entityOn(shard, tile);
            entity && can2EntitiesFight(shard, moving, *entity) &&
            isWithin(position, tile, std::max(moving.BlockingRadius(), entity->BlockingRadius())))
            targets.entities.push_back(*entity);
        // Returns a building only at the first of its tiles, so none is listed twice.
        const auto building = unseenBuildingOn(shard, tile, seen);
        if (!building || !hasBlockingRadius(building->Type())) return;
        if (canEntityAttackBuilding(shard, moving, *building, /*ignoreAttackerHPS=*/true).canAttack &&
            isWithin(position, *building, building->B1_BlockingRadius()))
            targets.blockingBuildings.push_back(*building);
    });
    return targets;
}

BarbarianTarget findBarbarianBattleTargetsNew(const Shard& shard, const EPtr& moving, int lockedZone)
{
    BarbarianTarget target;
    const Zones zones(shard);
    // Without a positive `lockedZone`, the barbarian's own area is used, but only for
    // `bestSameZoneBuilding`.
    const int zone = lockedZone > 0 ? lockedZone : getTargetEntityLimitedZone(shard, moving);
    int nearestDistance = INT_MAX;
    int nearestDistanceInZone = nearestDistance;
    for (const Building building : shard.buildings()) {
        if (!hasBlockingRadius(building.Type()) || building.B1_FortDestroyed()) continue;
        const int distance = distanceSquared(tileOf(moving), centreOf(building));
        // Both sides are squared, and a barbarian exactly on the edge of the circle is outside.
        if (distance >= building.B1_BlockingRadius() * building.B1_BlockingRadius()) continue;
        // The two minima are kept apart, as the nearest building may lie in another area. With
        // squared distances of 25 outside the area and 49 inside, `building` becomes the first and
        // `bestSameZoneBuilding` the second.
        if (lockedZone < 0 && distance < nearestDistance) {
            nearestDistance = distance;
            target.building.emplace(building);
        }
        if (zone > 0 && distance < nearestDistanceInZone && zones[centreOf(building)] == zone) {
            nearestDistanceInZone = distance;
            target.bestSameZoneBuilding.emplace(building);
        }
    }
    // The loop leaves `building` empty when an area is locked, so the best one of that area is
    // taken over here, before the search for legions depends on it.
    if (lockedZone > 0 && target.bestSameZoneBuilding) target.building.emplace(*target.bestSameZoneBuilding);
    if (!target.building) {
        if (const auto legion = findNearestLegion(shard, moving, lockedZone)) target.legion.emplace(*legion);
    }
    return target;
}

/// Returns a legion, in spite of the name.
std::optional<const EPtr> findBarbarianBattleTown(const Shard& shard, const EPtr& moving)
{
    return findNearestLegion(shard, moving, kNoLockedZone);
}

void moveLegionToStoneCircleTeleport(Shard& shard, EPtr legion, const Building& target)
{
    const auto tile = findPlaceAtBuilding(shard, legion, target);
    // Without a free tile, the legion remains where it is, with its state unchanged.
    if (!tile) return;
    moveLegionTo(shard, legion, *tile);
    // 1s / 1ms is 1000, so the action starts 1000 ticks from now.
    legion.set_E5_ActionStartTick(shard.gameTick() + 1s / 1ms);
    legion.set_E4_ActionDuration(0);
    legion.set_E1_State(eStates::onMap);
}

std::vector<uint8_t> buildBarbRouteMap(const Shard& shard)
{
    constexpr uint8_t kBlocked = 255;
    const bool isStronghold = ShardIdentifier::isBarbarianStrongholdShard(shard.ShardID);
    // All tiles start with 0, which the search below takes as "not visited yet".
    std::vector<uint8_t> map(ShardLayout::kNumTiles);
    std::queue<IPoint> queue;
    const auto startFrom = [&](IPoint tile) {
        map[tileIndexOf(tile)] = 1;
        queue.push(tile);
    };
    for (const IPoint tile : allTiles()) {
        // Compares the positions of the types in the enum, so reordering `logicType` changes which
        // tiles are blocked.
        const logicType type = typeAt(shard, tile);
        // Barbarians can cross Plateau1. Tiles of the type Star are blocked further below, with their neighbours.
        const bool isRough = type <= logicType::Plateau && type != logicType::Star && type != logicType::Plateau1;
        // In strongholds roads aren't starting points. They keep 0 here and are numbered from the
        // centre like other ground.
        if (isRough || type == logicType::Building || type == logicType::River) map[tileIndexOf(tile)] = kBlocked;
        else if (!isStronghold && (type == logicType::Road1 || type == logicType::BridgeRoad)) startFrom(tile);
    }
    // A tile of the type Star also blocks the eight around it.
    for (const IPoint star : allTiles()) {
        if (typeAt(shard, star) != logicType::Star) continue;
        // May overwrite a road that is already in the queue. The search then reads 255 from it and
        // goes no further from there.
        for (const IPoint tile : squareAround(star, 1))
            if (Shard::isOnMap(tile)) map[tileIndexOf(tile)] = kBlocked;
    }
    // Comes after all the blocking, so the centre is a starting point whatever type its tile has.
    if (isStronghold) startFrom(kMiddleOfMap);

    // Breadth-first: roads have 1, their neighbours 2, the next tiles 3. The first number a tile
    // gets is therefore its smallest. The tile is removed in the loop's header, so that `continue`
    // removes it, too.
    for (; !queue.empty(); queue.pop()) {
        const IPoint position = queue.front();
        // An int, because a blocked tile gives 256, which would wrap to 0 in a uint8_t and pass
        // the next test.
        const int steps = map[tileIndexOf(position)] + 1;
        // The highest number given is 254. Tiles further away keep 0.
        if (steps >= kBlocked) continue;  // larger numbers would mean "blocked"
        for (const Dircs direction : kAllDirections) {
            const IPoint tile = position + stepOf(direction);
            // Anything but 0 is a starting point, a blocked tile or one that already has its
            // number.
            if (!Shard::isOnMap(tile) || map[tileIndexOf(tile)] != 0) continue;
            map[tileIndexOf(tile)] = uint8_t(steps);
            queue.push(tile);
        }
    }
    return map;
}

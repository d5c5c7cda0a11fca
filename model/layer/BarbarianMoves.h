// How barbarians move and choose their targets. Unused part of the agreed interface.
#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <vector>

// Both return the target that is closest to a barbarian hut, if it is within `range`.
std::optional<Building> findClosestProductionBuildingInTown(LayerData& data, const Shard& shard,
                                                            const Building& sourceBarb, int range);
std::optional<Building> findClosestStoneCircleInStronghold(LayerData& data, const Shard& shard,
                                                           const Building& sourceBarb, int range);

constexpr int kNoLockedZone = -1;  // the whole map is searched

// These return the next tile on a barbarian's way, the present one at the destination, or nothing if there is no way.
std::optional<IPoint> barbSpreadForBuildings(LayerData& data, const Shard& shard, int maximum, const EPtr& attacker,
                                             int lockedZone);
std::optional<IPoint> barbSpreadForFortBarracks(LayerData& data, const Shard& shard, const EPtr& attacker,
                                                int targetBuildingID);
std::optional<IPoint> barbSpreadForLegion(LayerData& data, const Shard& shard, const EPtr& attacker, IPoint legion);

struct FoundRuin {
    IPoint target;  // the free tile in front of the ruin
    IPoint ruin;
    bool isRuin = true;  // false: an inactive stone circle
};
std::optional<FoundRuin> barbSpreadTownRuin(LayerData& data, const Shard& shard, IPoint start);
std::optional<FoundRuin> barbSpreadTownRuinOrDeactivatedCircle(LayerData& data, const Shard& shard, IPoint start);

/// The targets that a barbarian can fight without moving.
struct BarbarianTargets {
    std::vector<EPtr> entities;
    std::vector<Building> blockingBuildings;
};
BarbarianTargets findBarbarianBattleTargets(const Shard& shard, const EPtr& moving);

struct BarbarianTarget {
    std::optional<Building> building;
    std::optional<EPtr> legion;
    std::optional<Building> bestSameZoneBuilding;  // the nearest in `lockedZone`, or else in the barbarian's own area
};
/// Returns the nearest fort or barracks whose reach covers the barbarian, or else the nearest legion whose reach does.
/// A positive `lockedZone` restricts the search to that area, a negative one doesn't. With 0, `building` stays
/// empty, and only legions outside of all areas are found.
BarbarianTarget findBarbarianBattleTargetsNew(const Shard& shard, const EPtr& moving, int lockedZone);
/// Returns the nearest legion whose reach covers the barbarian.
std::optional<const EPtr> findBarbarianBattleTown(const Shard& shard, const EPtr& moving);

/// Places the legion beside a stone circle or a treasure hut immediately.
void moveLegionToStoneCircleTeleport(Shard& shard, EPtr legion, const Building& target);

/// Returns a number for each tile: 1 on roads, or at the centre of a stronghold, and one more with each step away from
/// them. Barbarians walk towards smaller numbers. 255 = blocked, 0 = out of reach.
std::vector<uint8_t> buildBarbRouteMap(const Shard& shard);

// The game doesn't use these yet: how barbarians move and choose their targets.
#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <vector>

/// Return the closest target of a camp, if it is within `range`.
std::optional<Building> findClosestProductionBuildingInTown(LayerData& data, const Shard& shard,
                                                            const Building& sourceBarb, int range);
std::optional<Building> findClosestStoneCircleInStronghold(LayerData& data, const Shard& shard,
                                                           const Building& sourceBarb, int range);

// These return the next tile on a barbarian's way, the present one at the destination, or nothing if there is no way.
std::optional<IPoint> barbSpreadForBuildings(LayerData& data, const Shard& shard, int maximum, const EPtr& attacker,
                                             int lockedZone);
std::optional<IPoint> barbSpreadForFortBarracks(LayerData& data, const Shard& shard, const EPtr& attacker,
                                                int targetBuildingID);
std::optional<IPoint> barbSpreadForLegion(LayerData& data, const Shard& shard, const EPtr& attacker, IPoint legion);

/// A ruin or an inactive stone circle, and the free tile in front of it.
struct FoundRuin {
    IPoint target;
    IPoint ruin;
    bool isRuin = true;
};
std::optional<FoundRuin> barbSpreadTownRuin(LayerData& data, const Shard& shard, IPoint start);
std::optional<FoundRuin> barbSpreadTownRuinOrDeactivatedCircle(LayerData& data, const Shard& shard, IPoint start);

/// The targets that a barbarian can fight without moving.
struct BarbarianTargets {
    std::vector<EPtr> entities;
    std::vector<Building> blockingBuildings;
};
BarbarianTargets findBarbarianBattleTargets(const Shard& shard, const EPtr& moving);
/// Returns the nearest fort or barracks whose reach covers the barbarian, or else the nearest such legion. A positive
/// `lockedZone` restricts the search to that area, a negative one doesn't.
struct BarbarianTarget {
    std::optional<Building> building;
    std::optional<EPtr> legion;
    std::optional<Building> bestSameZoneBuilding;
};
BarbarianTarget findBarbarianBattleTargetsNew(const Shard& shard, const EPtr& moving, int lockedZone);
std::optional<EPtr> findBarbarianBattleTown(const Shard& shard, const EPtr& moving);

/// Places the legion beside a stone circle or a treasure hut immediately.
void moveLegionToStoneCircleTeleport(Shard& shard, EPtr legion, const Building& target);

/// Returns the distance of each tile from the roads, or from the centre of a stronghold, which barbarians follow
/// downwards. 255 = blocked, 0 = out of reach.
std::vector<uint8_t> buildBarbRouteMap(const Shard& shard);

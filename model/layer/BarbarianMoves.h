// The game doesn't use these yet: where barbarians go by themselves, and whom they attack.
#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <vector>

/// What a camp attacks next, if it is within its range.
std::optional<Building> findClosestProductionBuildingInTown(LayerData& data, const Shard& shard,
                                                            const Building& sourceBarb, int range);
std::optional<Building> findClosestStoneCircleInStronghold(LayerData& data, const Shard& shard,
                                                           const Building& sourceBarb, int range);

// The next tile on a barbarian's way; his own when he is there. None = there is no way.
std::optional<IPoint> barbSpreadForBuildings(LayerData& data, const Shard& shard, int maximum, const EPtr& attacker,
                                             int lockedZone);
std::optional<IPoint> barbSpreadForFortBarracks(LayerData& data, const Shard& shard, const EPtr& attacker,
                                                int targetBuildingID);
std::optional<IPoint> barbSpreadForLegion(LayerData& data, const Shard& shard, const EPtr& attacker, IPoint legion);

/// A ruin, or a stone circle that has fallen silent, and the free tile in front of it.
struct FoundRuin {
    IPoint target;
    IPoint ruin;
    bool isRuin = true;
};
std::optional<FoundRuin> barbSpreadTownRuin(LayerData& data, const Shard& shard, IPoint start);
std::optional<FoundRuin> barbSpreadTownRuinOrDeactivatedCircle(LayerData& data, const Shard& shard, IPoint start);

/// Whom a barbarian can fight where he stands.
struct BarbarianTargets {
    std::vector<EPtr> entities;
    std::vector<Building> blockingBuildings;
};
BarbarianTargets findBarbarianBattleTargets(const Shard& shard, const EPtr& moving);
/// The nearest fort or barracks that has him in its reach, else the nearest legion. `lockedZone` above 0: only there;
/// negative: anywhere.
struct BarbarianTarget {
    std::optional<Building> building;
    std::optional<EPtr> legion;
    std::optional<Building> bestSameZoneBuilding;
};
BarbarianTarget findBarbarianBattleTargetsNew(const Shard& shard, const EPtr& moving, int lockedZone);
std::optional<EPtr> findBarbarianBattleTown(const Shard& shard, const EPtr& moving);

/// Puts it there at once: beside a stone circle or a treasure.
void moveLegionToStoneCircleTeleport(Shard& shard, EPtr legion, const Building& target);

/// How far each tile of a map is from the roads, or from the middle of a stronghold: barbarians go downhill on it.
/// 255 = blocked, 0 = out of reach.
std::vector<uint8_t> buildBarbRouteMap(const Shard& shard);

#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/ErrorCodes.h"
#include "model/shard/Shard.h"

#include <vector>

// Who stands where on a city map, and who may fight whom. A `limitedZone` above 0 confines a legion to one area of the
// city: in a sacred space, and while it attacks a city.

// Every tile knows the entity on it. One that walks stands already where it goes.
void removeFromCombatLayer(Shard& shard, const EPtr& entity);
void addToCombatLayer(Shard& shard, const EPtr& entity);
/// An army as a reply tells it, before the server's update comes. Its id names its slot, whoever had that before.
void setUpArmy(Shard& shard, int entityID, const Bytes& record);
void arriveAtTarget(EPtr entity);
/// At one stroke; the client lets it walk there.
void moveLegionTo(Shard& shard, EPtr legion, IPoint tile);

inline bool isLegion(const EPtr& entity) { return entity.E1_Type() == entityType::LegionMarker; }
bool isFriend(const EPtr& entity, const EPtr& other);
/// Nobody's city is a sacred space: whoever has come there for the treasure leaves the others in peace.
bool isEnemyOfCity(const Shard& shard, const EPtr& army);
bool can2LegionsFight(const Shard& shard, const EPtr& entity, const EPtr& other);
bool can2EntitiesFight(const Shard& shard, const EPtr& attacker, const EPtr& defender);

struct BuildingTarget {
    bool canAttack = false;
    int blockingRadius = 0;   // from its sides; who comes nearer is in its reach
    bool aiBuilding = false;  // of barbarians
};
/// A legion without a fort can't attack, but `ignoreAttackerHPS` asks what it would meet.
BuildingTarget canEntityAttackBuilding(const Shard& shard, const EPtr& attacker, const Building& building,
                                       bool ignoreAttackerHPS);

/// A legion that stands in an enemy's reach is caught there until it has fought.
bool canLegionMove(const Shard& shard, const EPtr& moving, int limitedZone);
/// Whether it could, once it stands there.
bool canLegionLeave(const Shard& shard, const EPtr& moving, IPoint place, int limitedZone);

struct AttackableItems {
    std::vector<EPtr> attackableEntities;
    std::vector<Building> attackableBuildings;
};
AttackableItems getAttackableItems(const Shard& shard, const EPtr& moving, bool ignoreDeadLegion, bool attackCityMode);

/// At a place it would have only sleeping huts in its reach: nobody can attack those but whoever owns their land.
bool isBesideHutOfOthers(const Shard& shard, const EPtr& legion, IPoint place);

/// What the server would say to an attack on a tile; kAccepted = go ahead.
ErrorCodes canPlayerAttackLocation(const Shard& shard, const EPtr& attacker, int mapX, int mapY,
                                   int* blockingCircle = nullptr);
ErrorCodes canPlayerAttackLocationWithRangeCheck(const Shard& shard, const EPtr& attacker, int mapX, int mapY);
bool isAttackInRange(const Shard& shard, const EPtr& moving, int x, int y, int blockingCircle);

// Shared with the searches for ways and targets

/// The largest reach that anybody can have.
int getLargestBlockingRadius();
/// The area that a tile belongs to, or that it borders on.
int getTargetEntityLimitedZone(const Shard& shard, const EPtr& target);
int getLimitedZone(const Shard& shard, IPoint tile);
IPoint centreOf(const Building& building);
constexpr bool isWithin(IPoint a, IPoint b, int radius)
{
    return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y) <= radius * radius;
}
inline IPoint tileOf(const EPtr& entity) { return {entity.E2_X(), entity.E2_Y()}; }
std::optional<const EPtr> entityOn(const Shard& shard, int x, int y);

/// All tiles up to a distance, column by column.
template <class Visit> void forEachTileAround(IPoint centre, int range, Visit visit)
{
    constexpr int kLast = ShardLayout::kMapWidth - 2;
    for (int x = std::max(1, centre.x - range); x <= std::min(kLast, centre.x + range); ++x)
        for (int y = std::max(1, centre.y - range); y <= std::min(kLast, centre.y + range); ++y) visit(IPoint(x, y));
}

// The game doesn't use these yet.

void updateCombatLayer(Shard& shard, const EPtr& entity);
/// The client moves a legion before the server's update comes: from one tile to another.
void updateCombatLayerClient(Shard& shard, const EPtr& entity, IPoint orig, IPoint target);
void removeFromCombatLayerClient(Shard& shard, const EPtr& entity, IPoint orig, IPoint target = IPoint::minusOne());
/// Barbarians of invasions around a fort, barracks or a forum.
int countSurroundingInvaders(const Shard& shard, const Building& building);

#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/ErrorCodes.h"
#include "model/shard/Shard.h"

#include <vector>

// The positions of entities on a city map, and which of them can fight each other.

constexpr int kAllZones = 0;  // the legion isn't limited
/// Returns the only area of the map that a legion on this tile can use in a sacred space, and while it attacks a city.
int getLegionZone(const Shard& shard, IPoint tile, bool attacksCity);

// Each tile stores the entity on it. A moving entity already occupies its target tile.
void removeFromCombatLayer(Shard& shard, const EPtr& entity);
void addToCombatLayer(Shard& shard, const EPtr& entity);
/// Removes an army from its tiles and clears its record.
void removeArmy(Shard& shard, EPtr army);
/// Writes an army from a reply into the city's data, before the server's update arrives. The ID determines the slot,
/// whose previous entity is replaced.
void writeArmy(Shard& shard, int entityID, const Bytes& record);
void arriveAtTarget(EPtr entity);  // only sets its position
/// Moves the legion immediately; the client animates the march.
void moveLegionTo(Shard& shard, EPtr legion, IPoint tile);

inline bool isLegion(const EPtr& entity) { return entity.E1_Type() == entityType::LegionMarker; }
inline bool isBarbarian(const EPtr& entity) { return entity.E1_Type() == entityType::Barbarian; }
inline bool isAlive(const EPtr& legion) { return legion.E1_FortHealthPercent() > 0; }
/// In all states up to `Walking` an entity is on its way somewhere.
constexpr bool isOnItsWay(eStates state) { return state <= eStates::Walking; }
/// Returns the ID of the legion that a marker stands for, and -1 for barbarians: their army's ID could match a
/// legion's.
inline int32_t markedLegionID(const EPtr& marker) { return isLegion(marker) ? marker.E4_LegionOrArmyID() : -1; }
/// Legions are no enemies of a sacred space, where they only fight for the treasure.
bool isEnemyOfCity(const Shard& shard, const EPtr& army);
bool can2LegionsFight(const Shard& shard, const EPtr& entity, const EPtr& other);
bool can2EntitiesFight(const Shard& shard, const EPtr& attacker, const EPtr& defender);
/// The same for an attacker that stays in `limitedZone`. Barbarians who stand beside the zone belong to it, too.
bool canFightInZone(const Shard& shard, const EPtr& attacker, const EPtr& defender, int limitedZone);

struct BuildingTarget {
    bool canAttack = false;
    int blockingRadius = 0;   // measured from the building's sides
    bool aiBuilding = false;  // belongs to barbarians
};
/// A legion is dead while its fort has no hit points (HPS). It can't attack then, unless the hit points are ignored.
BuildingTarget canEntityAttackBuilding(const Shard& shard, const EPtr& attacker, const Building& building,
                                       bool ignoreAttackerHPS = false);

/// A legion within an enemy's reach can't move until it has fought.
bool canLegionMove(const Shard& shard, const EPtr& moving, int limitedZone);
/// Returns whether the legion could move on from `position`.
bool canLegionLeave(const Shard& shard, const EPtr& moving, IPoint position, int limitedZone);

struct AttackableItems {
    std::vector<EPtr> attackableEntities;
    std::vector<Building> attackableBuildings;
    bool isEmpty() const { return attackableEntities.empty() && attackableBuildings.empty(); }
};
/// Returns what the entity can attack from its tile. A dead legion has no targets, unless `ignoreDeadLegion`
/// is set. `attackCityMode` = the legion is attacking another player's city.
AttackableItems getAttackableItems(const Shard& shard, const EPtr& moving, bool ignoreDeadLegion, bool attackCityMode);
/// The same from any tile, for a legion that stays in `limitedZone`.
AttackableItems getItemsInReach(const Shard& shard, const EPtr& moving, int limitedZone, IPoint position,
                                bool ignoreDeadLegion);

/// Returns whether the only huts in reach at `position` are inactive ones that the legion can't attack.
bool hasOnlyInactiveHutsInReach(const Shard& shard, const EPtr& legion, IPoint position);

/// Checks an attack on a tile as the server does; kAccepted = possible. `blockingCircle` is set to the blocking radius
/// of the building there, which isAttackInRange() needs.
ErrorCodes canPlayerAttackLocation(const Shard& shard, const EPtr& attacker, IPoint tile,
                                   int* blockingCircle = nullptr);
ErrorCodes canPlayerAttackLocationWithRangeCheck(const Shard& shard, const EPtr& attacker, IPoint tile);
bool isAttackInRange(const Shard& shard, const EPtr& moving, IPoint tile, int blockingCircle);

// ---- Shared with the searches for ways and targets

constexpr int kHutReach = 4;  // blocking radius of huts in cities, in tiles from their sides
/// The same on any map.
int getHutReach(const Shard& shard);
/// The largest blocking radius of any legion or fort.
int getLargestBlockingRadius();
/// The area that a barbarian stands in or beside; 0 for legions.
int getTargetEntityLimitedZone(const Shard& shard, const EPtr& target);
/// The area of a tile, or of a neighbouring tile if it has none.
int getLimitedZone(const Shard& shard, IPoint tile);
constexpr bool isWithin(IPoint a, IPoint b, int radius) { return distanceSquared(a, b) <= radius * radius; }
/// Returns whether the building's edge is that close.
bool isWithin(IPoint position, const Building& building, int radius);
inline IPoint tileOf(const EPtr& entity) { return {entity.E2_X(), entity.E2_Y()}; }
inline IPoint targetOf(const EPtr& entity) { return {entity.E2_TargetX(), entity.E2_TargetY()}; }
std::optional<const EPtr> entityOn(const Shard& shard, IPoint tile);

/// Visits all tiles up to a distance, column by column. The outermost tiles of the map are left out.
template <class Visit> void forEachTileAround(IPoint centre, int range, Visit visit)
{
    using ShardLayout::kLastTile;
    for (int x = std::max(1, centre.x - range); x <= std::min(kLastTile, centre.x + range); ++x)
        for (int y = std::max(1, centre.y - range); y <= std::min(kLastTile, centre.y + range); ++y)
            visit(IPoint(x, y));
}

// Unused part of the agreed interface:

/// Returns whether both are legions or both are barbarians. Such legions can still be enemies.
bool isFriend(const EPtr& entity, const EPtr& other);
void updateCombatLayer(Shard& shard, const EPtr& entity);
/// Updates the tiles of a legion that the client moves before the server's update arrives.
void updateCombatLayerClient(Shard& shard, const EPtr& entity, IPoint orig, IPoint target);
void removeFromCombatLayerClient(Shard& shard, const EPtr& entity, IPoint orig, IPoint target = IPoint::minusOne());
/// Counts the barbarians of invasions around a fort, barracks or a forum.
int countSurroundingInvaders(const Shard& shard, const Building& building);

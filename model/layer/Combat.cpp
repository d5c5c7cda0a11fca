/*
 * Decides who can fight whom on a city map and from how far away, and keeps the entity ID stored
 * on the tiles in step with the entities' coordinates. The verdict on a pair comes from
 * can2EntitiesFight() or canEntityAttackBuilding(); the searches around a position add the limits
 * of zone and distance. A verdict on a building carries its blocking radius along, because the
 * distance test needs it. Tiles are found through an entity's own coordinates, so an army has to
 * leave the layer before these change and enter it again afterwards.
 */
#include "model/layer/Combat.h"

#include "base/Log.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/rules/Production.h"
#include "model/rules/ShardIdentifier.h"

using namespace ShardIdentifier;

namespace {

// Clears the tile only while it still stores this entity's ID. Another entity may have taken the
// tile since, and its entry must stay.
void leaveTile(Shard& shard, const EPtr& entity, IPoint tile)
{
    if (Shard::isOnMap(tile) && shard.tile(tile).combat() == entity.rawEntityID) shard.tile(tile).set_combat(0);
}

/// Returns the area of the tile, or else of the first neighbour that has one, or 0.
int zoneBeside(const Shard& shard, IPoint tile, std::array<Dircs, 4> order)
{
    const Zones zones(shard);
    if (zones[tile] > 0) return zones[tile];
    // The first neighbour with an area wins, so the order matters on the border between two areas.
    // Neighbours off the map read as 0 and are passed over.
    for (const Dircs direction : order)
        if (const int zone = zones[tile + stepOf(direction)]) return zone;
    return 0;
}

// The first matching type decides, and an empty result means no attack and no blocking. The
// legion's hit points aren't looked at here; canEntityAttackBuilding() tests them first.
BuildingTarget targetOfLegion(const Shard& shard, const EPtr& legion, const Building& building)
{
    const bool isTown = isResourceShard(shard.ShardID);
    const bool isStronghold = isBarbarianStrongholdShard(shard.ShardID);
    const bool isSacred = isSacredSpaceShard(shard.ShardID);
    const bool isEnemy = !legion.E1_FriendToCity();
    const buildingTypes type = building.Type();
    const bool canAttackPlayersBuilding = isEnemy && !isTown && !building.B1_FortDestroyed();

    if (hasBlockingRadius(type)) {
        // Radius 0 goes with the refusal, so a fort of the legion's own side or a destroyed one
        // doesn't hold it either.
        if (!canAttackPlayersBuilding) return {};
        return {.canAttack = true, .blockingRadius = building.B1_BlockingRadius()};
    }
    if (isTreasureHut(type))
        return {.canAttack = isSacred, .blockingRadius = isSacred ? kHutReach : 0, .aiBuilding = true};
    if (IsStoneCircle(type)) {
        // No radius is set for a stone circle: it doesn't hold a legion, which must come within
        // its own radius to attack.
        const bool isActive = (isStronghold || isTown) && !building.B1_StoneCircleInactive();
        return {.canAttack = isActive, .aiBuilding = true};
    }
    if (isBarbBuilding(type)) {
        // In a city only visitors and the player who owns the ground can attack a hut that is turned off.
        const bool canAttack = isTown || isStronghold || isSacred || building.turnedOn() ||
                               legion.E2_Player() == PlayerID::Visitor ||
                               shard.getOwnerDataXY(tileOf(building)) == legion.E2_Player();
        // The radius is returned even if the hut can't be attacked. hasOnlyInactiveHutsInReach()
        // relies on this to notice such huts, while canLegionLeave() ignores them because it asks
        // for `canAttack` as well.
        return {.canAttack = canAttack, .blockingRadius = getHutReach(shard), .aiBuilding = true};
    }
    if (isForum(type) && canAttackPlayersBuilding) return {.canAttack = true, .blockingRadius = kForumReach};
    return {};
}

}

int getHutReach(const Shard& shard)
{
    constexpr int kInTownsAndStrongholds = 7;
    return hasEntrances(shard.ShardID) ? kInTownsAndStrongholds : kHutReach;
}

bool isWithin(IPoint position, const Building& building, int radius)
{
    // Measures from the centre and adds half the size, rounded down. With size 3 and radius 4 the
    // limit is 4 + 1 = 5: an offset of (3, 4) gives 25 <= 25 and is inside, (4, 4) gives 32 and is
    // outside.
    return isWithin(position, centreOf(building), radius + getBuildingSize(building.Type()) / 2);
}

std::optional<const EPtr> entityOn(const Shard& shard, IPoint tile)
{
    return Shard::isOnMap(tile) ? shard.findEntity(shard.tile(tile).combat()) : std::nullopt;
}

int getLargestBlockingRadius()
{
    constexpr int kAboveAllLevels = 100'000;  // counts as the highest one
    return std::max(getLegionRadius(kAboveAllLevels), getFortRadius(kAboveAllLevels));
}

// Must run while the entity still has its old coordinates, because they name the tiles to clear.
// Both are tried, as the ID can be on either one.
void removeFromCombatLayer(Shard& shard, const EPtr& entity)
{
    leaveTile(shard, entity, tileOf(entity));
    leaveTile(shard, entity, targetOf(entity));
}

void removeArmy(Shard& shard, EPtr army)
{
    // The tiles come first: once the record is cleared, its coordinates no longer lead to them.
    removeFromCombatLayer(shard, army);
    army.clearEntity();
}

void addToCombatLayer(Shard& shard, const EPtr& entity)
{
    if (!Shard::isOnMap(targetOf(entity))) return;
    Tile tile = shard.tile(targetOf(entity));
    // An occupied tile is only reported. The new ID still replaces the old one, after which
    // entityOn() no longer finds the previous entity there.
    if (tile.combat() != 0 && tile.combat() != entity.rawEntityID)
        logWarning("addToCombatLayer:Error! - Moved into another Entities Tile");
    tile.set_combat(int16_t(entity.rawEntityID));
}

void writeArmy(Shard& shard, int entityID, const Bytes& record)
{
    const int slot = EPtr::slotOf(entityID);
    auto army = entityID > 0 ? shard.getEPtr(slot) : std::nullopt;
    if (!army) return;
    // The slot still holds the previous entity here, so its tiles are cleared before the record
    // overwrites the coordinates.
    removeFromCombatLayer(shard, *army);
    if (!army->setFromByteArray(record)) return;
    addToCombatLayer(shard, *army);
    shard.extendEntityScan(slot);
}

void arriveAtTarget(EPtr entity)
{
    entity.set_E2_X(entity.E2_TargetX());
    entity.set_E2_Y(entity.E2_TargetY());
}

void moveLegionTo(Shard& shard, EPtr legion, IPoint tile)
{
    // The old tiles have to be cleared before the target changes. Afterwards position and target
    // are the same tile, so the legion occupies just this one.
    removeFromCombatLayer(shard, legion);
    legion.set_E2_TargetX(int16_t(tile.x));
    legion.set_E2_TargetY(int16_t(tile.y));
    arriveAtTarget(legion);
    legion.set_E1_State(eStates::LegionAfterMove);
    addToCombatLayer(shard, legion);
}

bool isEnemyOfCity(const Shard& shard, const EPtr& army)
{
    return isBarbarian(army) || (!army.E1_FriendToCity() && !isSacredSpaceShard(shard.ShardID));
}

bool can2LegionsFight(const Shard& shard, const EPtr& entity, const EPtr& other)
{
    // Legions on the same side of the city don't fight, which includes two foreign legions of
    // different players.
    if (entity.E1_FriendToCity() == other.E1_FriendToCity()) return false;
    const bool isOfCitizen = entity.E2_Player() > PlayerID::Nobody;
    // Only `entity`, the attacker in can2EntitiesFight(), is tested for a forum, so the order of
    // the arguments matters.
    if (!entity.E1_FriendToCity() || !isPlayerShard(shard.ShardID) || !isOfCitizen) return true;
    // A citizen's legion only defends the city while the citizen has a forum there.
    return shard.findForum(entity.E2_Player()) != 0;
}

bool can2EntitiesFight(const Shard& shard, const EPtr& attacker, const EPtr& defender)
{
    // A barbarian that waits at home is inside of its hut.
    if (isBarbarian(defender)) return !isBarbarian(attacker) && defender.E1_State() != eStates::waitingForTaskAtHome;
    // Barbarians can attack living legions of either side; between legions the sides decide. A
    // dead legion is no target. The attacker's own hit points play no part here.
    return isLegion(defender) && isAlive(defender) &&
           (isBarbarian(attacker) || can2LegionsFight(shard, attacker, defender));
}

BuildingTarget canEntityAttackBuilding(const Shard& shard, const EPtr& attacker, const Building& building,
                                       bool ignoreAttackerHPS)
{
    // A dead legion whose hit points count falls through to the next check, which turns away all
    // that aren't barbarians.
    if (isLegion(attacker) && (ignoreAttackerHPS || isAlive(attacker)))
        return targetOfLegion(shard, attacker, building);
    if (!isBarbarian(attacker) || attacker.E2_Player() == building.Player()) return {};
    if (hasBlockingRadius(building.Type())) {
        if (building.B1_FortDestroyed()) return {};
        return {.canAttack = true, .blockingRadius = building.B1_BlockingRadius()};
    }
    // Other buildings need hit points left and get no blocking radius, so a barbarian has to reach
    // them with its own.
    return {.canAttack = building.HPs() > 0 && canAiDestroyOnlyBuilding(building.Type())};
}

/// A limited zone is the only area of the map that an army can use; 0 = it can use all.
int getTargetEntityLimitedZone(const Shard& shard, const EPtr& target)
{
    // Not kMainDirections: the rules have an order of their own for barbarians.
    constexpr std::array kOrder = {Dircs::East, Dircs::West, Dircs::South, Dircs::North};
    // The 0 for legions is no limit of their own: canFightInZone() lets them pass before it
    // compares zones.
    return isBarbarian(target) ? zoneBeside(shard, tileOf(target), kOrder) : 0;
}

bool canFightInZone(const Shard& shard, const EPtr& attacker, const EPtr& defender, int limitedZone)
{
    const bool isInZone =
        limitedZone == kAllZones || isLegion(defender) || getTargetEntityLimitedZone(shard, defender) == limitedZone;
    return isInZone && can2EntitiesFight(shard, attacker, defender);
}

// The order differs from the one for barbarians. A tile without an area that has area 2 to its
// north and area 5 to its east counts as 2 here, but as 5 in getTargetEntityLimitedZone().
int getLimitedZone(const Shard& shard, IPoint tile) { return zoneBeside(shard, tile, kMainDirections); }

int getLegionZone(const Shard& shard, IPoint tile, bool attacksCity)
{
    // If neither the tile nor its four neighbours have an area, the result is 0, which equals
    // kAllZones: the legion is then unlimited.
    return attacksCity || isSacredSpaceShard(shard.ShardID) ? getLimitedZone(shard, tile) : kAllZones;
}

bool canLegionMove(const Shard& shard, const EPtr& moving, int limitedZone)
{
    return canLegionLeave(shard, moving, tileOf(moving), limitedZone);
}

bool canLegionLeave(const Shard& shard, const EPtr& moving, IPoint position, int limitedZone)
{
    const Zones zones(shard);
    bool isFree = true;
    forEachTileAround(position, getLargestBlockingRadius() + 1, [&](IPoint tile) {
        // The visit can't be stopped from inside, so the remaining tiles are skipped once
        // something holds the legion.
        if (!isFree) return;
        const auto entity = entityOn(shard, tile);
        // Only the other's radius counts, not that of `moving`: a legion that can strike an enemy
        // from outside its reach may still walk away.
        if (entity && canFightInZone(shard, moving, *entity, limitedZone) &&
            isWithin(position, tile, entity->BlockingRadius()))
            isFree = false;
        // Buildings hold legions only; barbarians are held by entities alone.
        if (!isLegion(moving) || (limitedZone != kAllZones && zones[tile] != limitedZone)) return;
        const auto building = buildingOn(shard, tile);
        if (!building) return;
        // Enemy buildings hold a dead legion, too.
        const BuildingTarget target = canEntityAttackBuilding(shard, moving, *building, /*ignoreAttackerHPS=*/true);
        if (target.canAttack && target.blockingRadius > 0 && isWithin(position, *building, target.blockingRadius))
            isFree = false;
    });
    return isFree;
}

AttackableItems getAttackableItems(const Shard& shard, const EPtr& moving, bool ignoreDeadLegion, bool attackCityMode)
{
    // Hit points matter for legions only, so barbarians always pass.
    const bool canFight = !isLegion(moving) || isAlive(moving) || ignoreDeadLegion;
    if (!canFight) return {};
    const IPoint position = tileOf(moving);
    return getItemsInReach(shard, moving, getLegionZone(shard, position, attackCityMode), position, ignoreDeadLegion);
}

AttackableItems getItemsInReach(const Shard& shard, const EPtr& moving, int limitedZone, IPoint position,
                                bool ignoreDeadLegion)
{
    AttackableItems items;
    const int reach = moving.BlockingRadius();
    const Zones zones(shard);
    BuildingSet seen;

    // The centre tile is visited too, but an entity doesn't list itself: a legion is on its own
    // side, and barbarians don't fight each other.
    forEachTileAround(position, getLargestBlockingRadius() + 1, [&](IPoint tile) {
        const auto entity = entityOn(shard, tile);
        // The larger radius counts, so it's enough if one of the two reaches the other. With
        // radius 3 against 5, a distance of 4 allows the fight from both sides.
        if (entity && canFightInZone(shard, moving, *entity, limitedZone) &&
            isWithin(position, tile, std::max(reach, entity->BlockingRadius())))
            items.attackableEntities.push_back(*entity);
        // `seen` is kept across the tiles, because a building that covers several of them must be
        // listed once.
        const auto building = unseenBuildingOn(shard, tile, seen);
        if (!building) return;
        if (limitedZone != kAllZones && zones[tile] != limitedZone) return;
        const BuildingTarget target = canEntityAttackBuilding(shard, moving, *building, ignoreDeadLegion);
        if (target.canAttack && isWithin(position, *building, std::max(reach, target.blockingRadius)))
            items.attackableBuildings.push_back(*building);
    });
    return items;
}

bool hasOnlyInactiveHutsInReach(const Shard& shard, const EPtr& legion, IPoint position)
{
    bool isHutInReach = false;
    for (const Building hut : shard.buildings()) {
        if (!isBarbBuilding(hut.Type())) continue;
        const BuildingTarget target = targetOfLegion(shard, legion, hut);
        // Distance is tested before `canAttack`, so an attackable hut far away doesn't spoil the
        // answer. One in reach ends the search with false, and so does finding no hut at all.
        if (!isWithin(position, hut, std::max(legion.BlockingRadius(), target.blockingRadius))) continue;
        if (target.canAttack) return false;
        isHutInReach = true;
    }
    return isHutInReach;
}

// Tests distance only; whether the attack is allowed is up to canPlayerAttackLocation(), which
// also supplies `blockingCircle`. The tile itself is tried first, then the reach of an entity on
// it, then the edge of a building, which can be closer than the chosen tile.
bool isAttackInRange(const Shard& shard, const EPtr& moving, IPoint tile, int blockingCircle)
{
    const IPoint position = tileOf(moving);
    if (!Shard::isOnMap(tile)) return false;
    if (isWithin(position, tile, moving.BlockingRadius())) return true;
    if (const auto entity = entityOn(shard, tile); entity && isWithin(position, tile, entity->BlockingRadius()))
        return true;
    const auto building = buildingOn(shard, tile);
    return building && isWithin(position, *building, std::max(moving.BlockingRadius(), blockingCircle));
}

ErrorCodes canPlayerAttackLocation(const Shard& shard, const EPtr& attacker, IPoint tile, int* blockingCircle)
{
    using enum ErrorCodes;
    if (!attacker.exists()) return ERROR_CODE_PRE_BATTLE__NO_ARMY;
    if (!Shard::isOnMap(tile)) return ERROR_CODE_DO_BATTLE__NO_TARGET;
    const auto entity = entityOn(shard, tile);
    const bool canFight = entity && can2EntitiesFight(shard, attacker, *entity);
    if (const auto building = buildingOn(shard, tile)) {
        const BuildingTarget target = canEntityAttackBuilding(shard, attacker, *building);
        // Written only if a building stands there, even when the attack is refused. Callers must
        // set a starting value.
        if (blockingCircle) *blockingCircle = target.blockingRadius;
        // One valid target is enough: an enemy on a building's tile can be attacked even if the
        // building can't.
        return canFight || target.canAttack ? kAccepted : ERROR_CODE_DO_BATTLE__INVALID_ATTACK;
    }
    if (canFight) return kAccepted;
    return entity ? ERROR_CODE_DO_BATTLE__INVALID_ATTACK : ERROR_CODE_DO_BATTLE__NO_TARGET;
}

ErrorCodes canPlayerAttackLocationWithRangeCheck(const Shard& shard, const EPtr& attacker, IPoint tile)
{
    int blockingCircle = 0;
    const ErrorCodes answer = canPlayerAttackLocation(shard, attacker, tile, &blockingCircle);
    // An earlier refusal takes precedence, so the range error is returned only for attacks that
    // are otherwise possible.
    if (answer != kAccepted || isAttackInRange(shard, attacker, tile, blockingCircle)) return answer;
    return ErrorCodes::ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET;
}

// Unused part of the agreed interface:

bool isFriend(const EPtr& entity, const EPtr& other)
{
    return entity.E1_Type() == other.E1_Type() && (isLegion(entity) || isBarbarian(entity));
}

// Clears only the tiles that the present coordinates name. If these have already changed, the old
// tiles keep the ID.
void updateCombatLayer(Shard& shard, const EPtr& entity)
{
    removeFromCombatLayer(shard, entity);
    addToCombatLayer(shard, entity);
}

// The caller names the tiles, so this works even if the entity's own coordinates differ from them.
void removeFromCombatLayerClient(Shard& shard, const EPtr& entity, IPoint orig, IPoint target)
{
    leaveTile(shard, entity, orig);
    leaveTile(shard, entity, target);
}

void updateCombatLayerClient(Shard& shard, const EPtr& entity, IPoint orig, IPoint target)
{
    removeFromCombatLayerClient(shard, entity, orig, target);
    // Whoever was stored here is replaced without the warning that addToCombatLayer() logs.
    if (Shard::isOnMap(target)) shard.tile(target).set_combat(int16_t(entity.rawEntityID));
}

int countSurroundingInvaders(const Shard& shard, const Building& building)
{
    if (!hasFort(building.Type())) return 0;
    int invaders = 0;
    // The square reaches one tile beyond each side and includes the building itself: size 3 gives
    // 5 × 5 = 25 tiles, starting diagonally above the corner.
    for (const IPoint tile : squareOf(tileOf(building) - IPoint(1, 1), getBuildingSize(building.Type()) + 2)) {
        const auto entity = entityOn(shard, tile);
        invaders += entity && isBarbarian(*entity) && entity->E1_FromInvasionsAndSuburb() != 0;
    }
    return invaders;
}

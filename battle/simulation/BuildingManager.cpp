/*
 * Turns the lists of the defender's fort into slots of `buildingList`, describes these buildings
 * to other managers and the display, and writes their damage back after the battle.
 * importBuildings() fills the slots from 1 upwards in the order of the lists, and
 * retrievePostBattleShardArmyInfo() relies on that order. In between, calcMaxBuildings() has to
 * run, since `maxBuildings` is 1 until then and the loops that update, damage or search buildings
 * would visit none.
 */
#include "battle/simulation/BuildingManager.h"

#include "battle/simulation/Simulation.h"
#include "model/rules/Cards.h"
#include "model/rules/Shooters.h"

#include <algorithm>

namespace battle {
namespace {

// One row links a card effect to one type of building; an effect for several types, such as that
// for tower and tower3, needs several rows.
struct CardBoost {
    CardEffectType effect;
    eBuildings building;
    bool isRate;  // otherwise it boosts the damage
};

constexpr CardBoost kCardBoosts[] = {
    {CardEffectType::Fort_Tower_Fire_Speed_Boost, eBuildings::tower, true},
    {CardEffectType::Fort_Tower_Fire_Speed_Boost, eBuildings::tower3, true},
    {CardEffectType::Fort_Onager_Fire_Rate_Boost, eBuildings::onager, true},
    {CardEffectType::Fort_Balista_Fire_Rate_Boost, eBuildings::ballista, true},
    {CardEffectType::Fort_Fire_Tower_Damage_Boost, eBuildings::firetower, false},
    {CardEffectType::Fort_Fire_Trap_Damage_Boost, eBuildings::firepot, false},
    {CardEffectType::Fort_Spike_Trap_Damage_Boost, eBuildings::caltrops, false},
    {CardEffectType::Fort_Scorpian_Damage_Boost, eBuildings::scorpio, false},
};

/// Cards double the value, regardless of how many are played.
float boostOf(std::span<const int32_t> cards, eBuildings type, bool isRate)
{
    constexpr float kBoost = 2;
    for (const int32_t card : cards)
        for (const auto& [effect, building, boostsRate] : kCardBoosts)
            if (building == type && boostsRate == isRate && getCardDefinition(Cards(card), effect)) return kBoost;
    // 1 means no boost. A card with the scorpio effect, for example, gives scorpios a
    // `damageBoost` of 2 but leaves their `rateBoost` at 1.
    return 1;
}

}

// Expects lists of equal length, which findFault() checks. Slots and list entries can differ by
// more than one, because destroyed buildings get no slot: if the second of three entries is
// destroyed, the third one gets slot 2.
void BuildingManager::importBuildings(const ShardArmy_Army& army, std::span<const int32_t> defenderBattleCardsInPlay)
{
    if (!army.buildings_Type) return;
    for (size_t i = 0; i < army.buildings_Type->size(); ++i) {
        const int damage = (*army.buildings_Damage)[i];
        if (damage >= kFullDamage) continue;
        const eBuildings type = battleBuildingOf((*army.buildings_Type)[i]);
        const Cell anchor{(*army.buildings_X)[i], (*army.buildings_Y)[i]};
        placeBuilding(type, anchor, (*army.buildings_levels)[i], damage,
                      boostOf(defenderBattleCardsInPlay, type, /*isRate=*/false),
                      boostOf(defenderBattleCardsInPlay, type, /*isRate=*/true));
    }
}

void BuildingManager::placeBuilding(eBuildings type, Cell anchor, int level, int damage, float damageBoost,
                                    float rateBoost)
{
    // Slot 0 stands for no building, so the last usable slot is kMaxBuildings itself.
    if (m_nextBuilding > kMaxBuildings) return;
    const int thisBuilding = m_nextBuilding++;
    building& self = buildingList[thisBuilding];
    self.isAlive = true;
    self.type = type;
    self.player = kDefender;
    self.x = anchor.x;
    self.y = anchor.y;
    self.level = level;
    self.height = battleParent.gameMap.getMapMaxHeight(anchor.x, anchor.y, getBuildingSize(type));
    self.damageBoost = damageBoost;
    self.rateBoost = rateBoost;
    self.obs = isSiegeEngine(type);
    // Slot 1 starts at 1 and a trap searches when its clock reaches 31, so it first searches in
    // its 30th update, and slot 19 in its 12th. Slots that are 20 apart still coincide.
    self.updateClock = thisBuilding % 20;  // so that traps don't all look for enemies in the same tick

    self.HPs = self.maxHPs = getBuildingHPs(type, level);
    // Earlier damage lowers HPs but not maxHPs: a quarter of kFullDamage leaves 300 of 400.
    // `damageLevel` is derived as in applyHit(), so it has the same meaning whether or not the
    // building is hit later.
    if (damage > 0) {
        self.HPs = float(kFullDamage - damage) / kFullDamage * self.maxHPs;
        self.damageLevel = kFullDamage - getPercent(self.HPs, self.maxHPs);
    }
    // destroyBuilding() undoes both registrations with the same anchor and size, so these must not
    // change during the battle.
    battleParent.scanZone.addBuildingToCollisionZone(thisBuilding, anchor);
    battleParent.gameMap.addBuildingToMap(thisBuilding, anchor.x, anchor.y, getBuildingSize(type), self.obs);
}

/// Buildings have the same order as the army's lists, so each survivor's entry follows that of the previous one.
void BuildingManager::retrievePostBattleShardArmyInfo(ShardArmy_Army& army) const
{
    if (!army.buildings_Damage) return;
    // Everything counts as destroyed until a survivor is found for it. This also covers entries
    // that importBuildings() skipped.
    std::ranges::fill(*army.buildings_Damage, kFullDamage);
    size_t entry = 0;
    for (const building& structure : buildingList) {
        if (!structure.isAlive) continue;
        // Entries are matched by their upper left cell. If the second of three buildings has
        // fallen, the third one's search starts at entry 1, skips it and stops at entry 2. The
        // army must therefore still have the positions and order it was imported with.
        while (entry < army.buildings_Damage->size() &&
               ((*army.buildings_X)[entry] != structure.x || (*army.buildings_Y)[entry] != structure.y))
            ++entry;
        if (entry == army.buildings_Damage->size()) return;
        (*army.buildings_Damage)[entry++] = uint8_t(structure.damageLevel);
    }
}

// Links hold the ID as well as the slot, so another call would invalidate those made before it.
void BuildingManager::refreshBuildingIDs()
{
    for (building& structure : buildingList)
        // getBuildingID() returns a new ID with each call.
        if (structure.isAlive) structure.Id = battleParent.playerManager.getBuildingID(structure.player);
}

// The limit is exclusive: after three buildings `m_nextBuilding` is 4, and loops visit slots 1 to
// 3.
void BuildingManager::calcMaxBuildings() { maxBuildings = m_nextBuilding; }

float BuildingManager::getBuildingMapX(int thisBuilding) const
{
    const building& structure = buildingList[thisBuilding];
    return float(structure.x) + float(getBuildingSize(structure.type)) * 0.5f;
}

float BuildingManager::getBuildingMapY(int thisBuilding) const
{
    const building& structure = buildingList[thisBuilding];
    return float(structure.y) + float(getBuildingSize(structure.type)) * 0.5f;
}

Vector3 BuildingManager::getBuildingPosition(int thisBuilding) const
{
    const building& structure = buildingList[thisBuilding];
    // Rounded down to a whole cell, unlike in getBuildingMapX(): recorded battles depend on it.
    const int offset = getBuildingSize(structure.type) / 2;
    // A building of size 3 at x = 10 is at 11 here, but at 11.5 in getBuildingMapX(). For even
    // sizes both agree.
    return {float(structure.x + offset), structure.height, float(structure.y + offset)};
}

// Slot 0 is a valid argument and gives false, as no building is ever placed there.
bool BuildingManager::isBuildingAlive(int thisBuilding, int buildingID) const
{
    return buildingList[thisBuilding].isAlive && buildingList[thisBuilding].Id == buildingID;
}

// Start with a `lastID` of 0 or less and pass the returned slot to the next call, until -1 marks
// the end. Fallen buildings are skipped.
int BuildingManager::getNextBuildingForDisplay(int lastID, BuildingDisplay& shown) const
{
    shown = {};
    for (int thisBuilding = std::max(0, lastID) + 1; thisBuilding < m_nextBuilding; ++thisBuilding)
        if (updateDisplayBuilding(thisBuilding, shown)) return thisBuilding;
    return -1;
}

// Returns false and leaves `shown` untouched if the slot is out of range or its building is gone.
// `shown` isn't cleared first, so without a target `facing` keeps the caller's previous value.
bool BuildingManager::updateDisplayBuilding(int thisBuilding, BuildingDisplay& shown) const
{
    if (thisBuilding < 1 || thisBuilding > kMaxBuildings || !buildingList[thisBuilding].isAlive) return false;
    const building& structure = buildingList[thisBuilding];
    shown.pos = getBuildingPosition(thisBuilding);
    // A building without hit points gets a full bar, which avoids a division by zero.
    shown.hpsBar = structure.maxHPs == 0 ? 1 : structure.HPs / structure.maxHPs;
    shown.buildingType = structure.type;
    shown.player = structure.player;
    shown.upgradeLevel = structure.level;
    shown.buildingState = structure.buildingState;
    shown.isSabotaged = isBuildingSabotaged(thisBuilding);
    const int remainingShots = battleParent.shooterManager.doesShooterAndHaveAmmo(structure.shooter);
    shown.ammo = remainingShots;

    // Shooters are only created in the first tick, but the player needs to see the ranges before.
    shown.range = structure.range;
    if (structure.range == 0 && battleParent.director.gameTick == 0) {
        const eShooterType shooterType = GetShooterTypeFromBuildingType(structure.type);
        shown.range = float(calculateBuildingShooterRange(shooterType, structure.player));
    }

    // Only siege engines turn towards their target. The angle is taken from X and Z, because Y is
    // the height.
    const int enemy = structure.obs ? battleParent.shooterManager.getShooterEntityTarget(structure.shooter) : 0;
    if (enemy > 0) {
        const Vector3 position = battleParent.entityManager.getEntityPosition(enemy);
        shown.facing = getAngleToPoint(position.X - shown.pos.X, position.Z - shown.pos.Z);
    }
    return true;
}

}

/*
 * Answers questions about the dangers to a city or stronghold from its current data, and keeps the
 * few records that fights need. Buildings are tied to a place through the zone of their tile.
 * Three kinds of state live in the shard and are changed here: the ordered list of watch
 * buildings, from which the defending legion is built; the marks and clocks that tie buildings and
 * armies to fights; and a short table of battles between legions, emptied when the last army's
 * lock runs out. Times are game ticks in milliseconds, while locks are counted in steps.
 */
#include "model/city/Threats.h"

#include "base/Find.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Towns.h"
#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/Troops.h"
#include "model/shard/Tiles.h"

#include <algorithm>

namespace {

constexpr int kMaxBattles = 10;  // client and server use no more, though a city's data has room for 32
// Marks a free entry of the table, so searching for this value finds room for a new battle.
constexpr int64_t kNoBattle = 0;

int zoneOf(const Shard& shard, const Building& building) { return shard.getZone(tileOf(building)); }

// Returns the lowest matching index, or -1 if no entry matches.
int findBattle(const Shard& shard, int64_t battleID)
{
    for (int i = 0; i < kMaxBattles; ++i)
        if (shard.variables().VAR_PvPBattleIdents(i) == battleID) return i;
    return -1;
}
// The attacker fills the upper 32 bits and the defender the lower ones: 3 against 7 gives
// 12884901895. The roles matter, so 7 against 3 is another battle. The unsigned cast keeps a
// negative defender from setting the attacker's bits.
int64_t battleIDOf(int attacker, int defender) { return int64_t{attacker} << 32 | uint32_t(defender); }

}

std::vector<Building> getInactiveBarbHutList(const Shard& shard, const Building& forum)
{
    const int zone = zoneOf(shard, forum);
    // Without this, a forum in no numbered zone would match every hut that shares its zone value.
    if (zone < 1) return {};
    std::vector<Building> huts = shard.findBuildings([&](const Building& hut) {
        return isBarbBuilding(hut.Type()) && !hut.turnedOn() && zoneOf(shard, hut) == zone;
    });
    // Squared distances sort like real ones. The stable sort keeps huts at equal distance in the
    // order of the search, so the same data yields the same first hut.
    std::ranges::stable_sort(huts, {},
                             [&](const Building& hut) { return distanceSquared(tileOf(hut), tileOf(forum)); });
    return huts;
}

// Picks the nearest switched-off hut in the forum's zone, as the list is sorted by distance.
std::optional<const Building> getBarbHutForTutorialSpawn(const Shard& shard, const Building& forum)
{
    const std::vector<Building> huts = getInactiveBarbHutList(shard, forum);
    return huts.empty() ? std::nullopt : std::optional(huts.front());
}

// The army is recognised by its state and its closeness to the forum, since no ID of it is stored.
// The first match in entity order is returned.
std::optional<const EPtr> getGuidesBarbarians(const Shard& shard, IPoint forum)
{
    constexpr int kBesideForum = 6;  // tiles; the next forum is much further away
    for (const EPtr army : shard.entities())
        if (isBarbarian(army) && army.E1_State() == eStates::tutorialBarbDummyState &&
            isWithin(tileOf(army), forum, kBesideForum))
            return army;
    return {};
}

void removeGuidesBarbarians(Shard& shard, IPoint forum)
{
    if (const auto army = getGuidesBarbarians(shard, forum)) removeArmy(shard, *army);
}

// Includes treasure huts, and huts whether switched on or off. The zone list and its count build
// on this wider set.
std::vector<Building> getBarbHuts(const Shard& shard)
{
    return shard.findBuildings(
        [](const Building& building) { return isBarbBuilding(building.Type()) || isTreasureHut(building.Type()); });
}

std::vector<Building> getBarbHutsInZone(const Shard& shard, int zone)
{
    return allWhere(getBarbHuts(shard), [&](const Building& hut) { return zoneOf(shard, hut) == zone; });
}

int countBarbHutsInZone(const Shard& shard, int zone) { return int(getBarbHutsInZone(shard, zone).size()); }

bool isBarbHutPresentInZone(const Shard& shard, const Building& forum)
{
    const int zone = zoneOf(shard, forum);
    // Tests only for barbarian buildings, without the extra treasure hut test of getBarbHuts, and
    // stops at the first match.
    return std::ranges::any_of(shard.buildings(), [&](const Building& hut) {
        return isBarbBuilding(hut.Type()) && zoneOf(shard, hut) == zone;
    });
}

std::vector<Building> getStoneCircles(const Shard& shard)
{
    return shard.findBuildings([](const Building& building) { return IsStoneCircle(building.Type()); });
}

int GetNumStoneCirclesInactive(const Shard& shard)
{
    return int(std::ranges::count_if(getStoneCircles(shard), &Building::B1_StoneCircleInactive));
}

bool isStrongholdPacified(const Shard& shard)
{
    return GetNumStoneCirclesInactive(shard) >= GameSettings::STRONGHOLD_NUMBER_OF_STONE_CIRCLES;
}

bool isMainCircleSilent(const Shard& shard)
{
    return std::ranges::any_of(getStoneCircles(shard), [&shard](const Building& circle) {
        return isMainStoneCircle(circle, shard.ShardID) && circle.B1_StoneCircleInactive();
    });
}

strongholdState stateByCircles(const Shard& shard)
{
    // Pacified is tested first because it outranks dominated: the main circle may be silent in
    // both cases.
    if (isStrongholdPacified(shard)) return strongholdState::pacified;
    return isMainCircleSilent(shard) ? strongholdState::dominated : strongholdState::none;
}

// Appends the building to the watch order on its first upgrade. The list has no gaps, so the first
// 0 is its end, and an ID found before it is already listed. Later upgrades therefore keep the
// place, and a full list stays unchanged.
void cityWatchUpgraded(Shard& shard, const Building& watchBuilding)
{
    if (watchBuilding.Type() != buildingTypes::CityWatch || watchBuilding.buildingUpgradeRank() == 0) return;
    for (int index = 0; index < kMaxWatchCohorts; ++index) {
        const int id = shard.variables().VAR2_CityWatchOrder(index);
        if (id == watchBuilding.buildingID) return;
        if (id == 0) return shard.variables().set_VAR2_CityWatchOrder(index, int16_t(watchBuilding.buildingID));
    }
}

int64_t cityWatchReadyTime(const ShardResources& resident)
{
    const int64_t lastUse = resident.SR5_LastCityWatchUsage();
    // 0 stands for a watch that was never used, which makes it ready at once.
    return lastUse > 0 ? lastUse + GameSettings::CITY_WATCH_REUSE_TIME : 0;
}

ErrorCodes checkCityWatch(const Shard& shard, const ShardResources& resident, int64_t gameTick)
{
    if (getCityWatchLevels(shard).totalLevels < 1) return ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_CITY_WATCH;
    // The watch is ready from the very tick at which the waiting time ends.
    return cityWatchReadyTime(resident) > gameTick ? ErrorCodes::ERROR_CODE_PRE_BATTLE__CITY_WATCH_NOT_READY
                                                   : kAccepted;
}

CityWatchLevels getCityWatchLevels(const Shard& shard)
{
    CityWatchLevels levels;
    for (int index = 0; index < kMaxWatchCohorts; ++index) {
        const auto watch = shard.findBuilding(shard.variables().VAR2_CityWatchOrder(index));
        // An entry without a building adds neither levels nor a cohort. Two listed buildings of
        // ranks 3 and 2 give 5 levels and 2 cohorts.
        if (!watch) continue;
        levels.totalLevels += watch->buildingUpgradeRank();
        ++levels.numCohorts;
    }
    return levels;
}

// The total of levels decides the troops and their research, while the number of buildings decides
// how many cohorts there are. The caller's research list is changed in place, but only where the
// watch has a level above 0 and the list has an entry for that troop type.
std::optional<Legion> generateCityWatchLegion(int64_t shardID, CityWatchLevels watch,
                                              std::vector<int32_t>& attackTroopResearch)
{
    if (watch.totalLevels < 1 || watch.numCohorts < 1) return {};
    const CityWatchTroops troops = getCityWatchTroops(watch.totalLevels);
    for (const auto& [type, level] :
         {std::pair(troops.melee, troops.meleeLevel), {troops.missile, troops.missileLevel}})
        if (level > 0 && size_t(type) < attackTroopResearch.size()) attackTroopResearch[size_t(type)] = level;

    Legion legion{.UserID = 0, .legionID = kCityWatchLegionID, .homeShard = shardID, .currentShard = shardID};
    auto& cohorts = legion.formations.emplace();
    // Numbering starts at 1, and only the last possible cohort gets missile troops. With two watch
    // buildings, both cohorts are melee.
    for (int i = 1; i <= std::min(watch.numCohorts, kMaxWatchCohorts); ++i) {
        // Three melee cohorts in front, one missile cohort behind.
        const eTroopType type = i < kMaxWatchCohorts ? troops.melee : troops.missile;
        fillCohort(cohorts.emplace_back(Cohort_FormationSetup{.setupID = i}), TroopTypes(type));
    }
    return legion;
}

std::optional<const EPtr> attackerOf(const Shard& shard, const Building& building)
{
    const buildingTypes type = building.Type();
    const bool canBeAttacked = canAiDestroyOrLegionPillageBuilding(type) || hasFort(type);
    // Other types are looked up with ID 0 instead of reading their attacker field.
    const int id = canBeAttacked ? building.B4_UnderAttackFromEntityID() : 0;
    return shard.findEntity(id);
}

// Estimates the remaining time between two updates of the clocks. With 30 seconds locked and 2500
// ms since the update, whole seconds count, so 28 remain if a step lasts at least 2 seconds. The
// clamp ignores a tick older than the shard's, and never takes off more than one step.
int64_t secondsLeftOfLock(const Shard& shard, int secondsLocked, int64_t gameTick)
{
    const int64_t secondsSinceUpdate = (gameTick - shard.gameTick()) * 1ms / 1s;
    return std::max<int64_t>(0, secondsLocked - std::clamp<int64_t>(secondsSinceUpdate, 0, kSecondsPerLockStep));
}

bool isLockedInBattle(const Building& building)
{
    const bool canBeLocked = hasFort(building.Type()) || isOfBarbarians(building.Type());
    return canBeLocked && building.B1_BattleLockedClock() > 0;
}

// Houses have no lock of their own here: they count as contested while their owner's slot is under
// attack. A house without an owner's slot is not contested.
bool isContested(const Shard& shard, const Building& building)
{
    if (!isHouse(building.Type())) return isLockedInBattle(building);
    const auto slot = shard.getPlayerSlot(building.Player());
    return slot && slot->isUnderAttack();
}

std::optional<const ShardResources> slotUnderAttack(const Shard& shard, const Legion& attacker)
{
    if (!isAttackingCity(attacker) || attacker.currentShard != shard.ShardID) return {};
    return shard.getPlayerSlot(attackedResident(attacker));
}

bool isAttackingResident(const Legion& attacker, const Shard& shard, PlayerID resident)
{
    return attacker.currentShard == shard.ShardID && attackedResident(attacker) == resident;
}

// Takes one step off each running clock. Clocks at 0 are skipped, because subtracting from them
// would wrap the 8-bit value to 255.
void countDownBattleLocks(Shard& shard)
{
    for (Building building : shard.buildings())
        if (isLockedInBattle(building)) building.set_B1_BattleLockedClock(uint8_t(building.B1_BattleLockedClock() - 1));
    bool isAnyLocked = false;
    for (EPtr entity : shard.entities()) {
        if (entity.E1_BattleLockedClock() == 0) continue;
        entity.set_E1_BattleLockedClock(uint8_t(entity.E1_BattleLockedClock() - 1));
        // Read after the subtraction: armies at 1 and 2 become 0 and 1, so the battles stay; the
        // next call brings both to 0 and clears them. Locks of buildings don't keep battles alive.
        isAnyLocked |= entity.E1_BattleLockedClock() > 0;
    }
    if (!isAnyLocked) clearPvPBattles(shard);
}

bool isPvPBattle(const Shard& shard, int attackingLegion, int defendingLegion)
{
    return findBattle(shard, battleIDOf(attackingLegion, defendingLegion)) >= 0;
}

void addPvPBattle(Shard& shard, int attackingLegion, int defendingLegion)
{
    // If no entry is free, the battle is not recorded.
    if (const int freeIndex = findBattle(shard, kNoBattle); freeIndex >= 0)
        shard.variables().set_VAR_PvPBattleIdents(freeIndex, battleIDOf(attackingLegion, defendingLegion));
}

void clearPvPBattle(Shard& shard, int attackingLegion, int defendingLegion)
{
    if (const int index = findBattle(shard, battleIDOf(attackingLegion, defendingLegion)); index >= 0)
        shard.variables().set_VAR_PvPBattleIdents(index, kNoBattle);
}

void clearPvPBattles(Shard& shard)
{
    for (int index = 0; index < kMaxBattles; ++index) shard.variables().set_VAR_PvPBattleIdents(index, kNoBattle);
}

void triggerSacredSpaceRespawn(Shard& shard, std::chrono::hours time)
{
    // Ticks are milliseconds, so 2 hours add 7200000.
    shard.variables().set_VAR5_SacredSpaceRespawner(shard.gameTick() + time / 1ms);
}

// Unused part of the agreed interface:

FireRisk countFireRiskBuildings(const Shard& shard)
{
    FireRisk risk;
    for (const Building building : shard.buildings()) {
        // Counted before the filter below, so a forum counts here whatever its rank or risk of
        // fire.
        if (isForum(building.Type())) ++risk.numForums;
        if (!isBuildingFireRiotDestroyable(building.Type()) || building.buildingUpgradeRank() < 1) continue;
        ++risk.buildings;
        risk.levelCounts += building.buildingUpgradeRank();
    }
    return risk;
}

int getFireDepotBonus(const Shard& shard)
{
    constexpr int kPercentPerRank = 2;
    int percent = 0;
    // Depots add up: ranks 3 and 1 give 8 percent. A negative rank counts as 0 and can't lower the
    // bonus.
    for (const Building& depot : findByBuildingTypeList(shard, buildingTypes::FireDepot))
        percent += kPercentPerRank * std::max<int>(0, depot.buildingUpgradeRank());
    return percent;
}

// Closes the gap that the building leaves, which cityWatchUpgraded relies on. Removing 9 from 7,
// 9, 4, 0 gives 7, 4, 0, 0. The write index never passes the read index, so no entry is
// overwritten before it is read.
void cityWatchDowngradedTo0(Shard& shard, const Building& watchBuilding)
{
    ShardVariables variables = shard.variables();
    int nextIndex = 0;
    for (int index = 0; index < kMaxWatchCohorts; ++index)
        if (const int16_t id = variables.VAR2_CityWatchOrder(index); id != watchBuilding.buildingID)
            variables.set_VAR2_CityWatchOrder(nextIndex++, id);
    while (nextIndex < kMaxWatchCohorts) variables.set_VAR2_CityWatchOrder(nextIndex++, 0);
}

// Returns whether the marked attacker still exists, is fighting and targets this building;
// otherwise clears the outdated mark. The map check comes before the tile is read, as a target may
// lie off the map.
bool validateBuildingUnderAttack(Shard& shard, Building building)
{
    if (!canAiDestroyOrLegionPillageBuilding(building.Type()) || building.B4_UnderAttackFromEntityID() == 0)
        return false;
    const auto attacker = shard.findEntity(building.B4_UnderAttackFromEntityID());
    const bool isStillAttacking = attacker && attacker->E1_State() == eStates::fighting &&
                                  Shard::isOnMap(targetOf(*attacker)) &&
                                  shard.tile(targetOf(*attacker)).building() == building.buildingID;
    if (!isStillAttacking) building.set_B4_UnderAttackFromEntityID(0);
    return isStillAttacking;
}

void cancelBuildingUnderAttack(Shard& shard, EPtr attacker)
{
    if (attacker.E1_State() != eStates::fighting) return;
    // The building is found through the attacker's target, so this must happen before the target
    // is reset below. The mark is removed only if it names this attacker, which leaves another
    // army's attack alone.
    std::optional<Building> building = buildingOn(shard, targetOf(attacker));
    if (!building || !canAiDestroyOrLegionPillageBuilding(building->Type()) ||
        building->B4_UnderAttackFromEntityID() != attacker.entityID())
        return;
    building->set_B4_UnderAttackFromEntityID(0);
    // Starts a new action of 1000 ms at the current tick and makes the army's own position its
    // target, so it no longer points at the building.
    attacker.set_E4_ActionDuration(1s / 1ms);
    attacker.set_E5_ActionStartTick(shard.gameTick());
    attacker.set_E1_State(isBarbarian(attacker) ? eStates::workingAtJob : eStates::onMap);
    attacker.set_E2_TargetX(attacker.E2_X());
    attacker.set_E2_TargetY(attacker.E2_Y());
}

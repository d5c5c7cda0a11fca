/*
 * Runs a battle behind one object that holds nothing but the simulation. setUpBattle() checks a
 * setup and has fill() load terrain, buildings, troops and recorded inputs. After that, update()
 * moves the director's clock, addClientSideEvent() brings in the player's inputs, and the display
 * methods ask the managers what there is to show. Replayed and live inputs end up in the same
 * list, from which record() makes a setup that can be run again.
 */
#include "battle/Battle.h"

#include "base/ValueAt.h"
#include "battle/forts/FortItems.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "battle/simulation/ArmyCheck.h"
#include "battle/simulation/Simulation.h"
#include "model/records/GameSettingsDataCore.h"
#include "model/rules/Legions.h"

namespace battle {
namespace {

/// Barbarians are led by the chief of their race.
eTroopType captainOf(const BattleSetup& setup)
{
    if (!setup.barbsAttacking) return eTroopType::romanLegate;
    // The first formation with a type that barbarians may use decides, and later ones don't count.
    // If there is none, or its race is neither of the two below, the Germanic chief leads.
    for (const Cohort_FormationSetup& formation : setup.formations) {
        const auto type = eTroopType(formation.troopType);
        if (!isValidPlayerAttackTroopType(type, /*barbsAttacking=*/true)) continue;
        if (getRace(type) == eRace::ItalianPirates) return eTroopType::italianPiratesChief;
        return getRace(type) == eRace::Picts ? eTroopType::pictishChief : eTroopType::germanicChief;
    }
    return eTroopType::germanicChief;
}

}

void applyWorldSettings(BattleSetup& setup, const GameSettingsDataCore& settings)
{
    // The world's settings are in seconds, the battle counts ticks: at 60 per second, 180 seconds
    // become 10800 ticks.
    setup.battleTicks = settings.BattleDurationInSeconds * kTicksPerSecond;
    setup.inactivityTicks = settings.BattleInactivityDurationInSeconds * kTicksPerSecond;
    // Rules are cumulative: a world with version 1110 has this one but not the next, and 1111 has
    // both.
    setup.FIXUP_ChargeOverridesShields = settings.clientServerSyncValue >= kChargeOverridesShieldsVersion;
    setup.FIXUP_ArcherDamage = settings.clientServerSyncValue >= kArcherDamageVersion;
}

BattleOrError setUpBattle(const BattleSetup& setup)
{
    // Faults can show up in two places: here, before anything exists, and in fill(), after which
    // the partly filled battle is destroyed on return.
    if (std::string fault = findFault(setup); !fault.empty()) return {nullptr, std::move(fault)};
    // std::make_unique couldn't call the private constructor, which is open to this function as a
    // friend.
    std::unique_ptr<SBattles> battle(new SBattles);
    if (std::string fault = battle->fill(setup); !fault.empty()) return {nullptr, std::move(fault)};
    return {std::move(battle), {}};
}

SBattles::SBattles() : m_simulation(std::make_unique<Simulation>()) {}

// Defined here because the header only declares Simulation, and std::unique_ptr needs the complete
// type to delete it.
SBattles::~SBattles() = default;

/// The order matters: terrain, buildings, defenders, attackers, then the clock. Returns the reason if the setup is
/// invalid.
std::string SBattles::fill(const BattleSetup& setup)
{
    Simulation& battle = *m_simulation;
    battle.setup = setup;
    // Refers to the simulation's own copy, so it lives as long as the battle, and imports that
    // change the defenders leave the caller's setup alone.
    ShardArmy_Army& defenders = battle.setup.defenders;
    EntityManager& entities = battle.entityManager;
    entities.FIXUP_ChargeOverridesShields = setup.FIXUP_ChargeOverridesShields;
    battle.shooterManager.FIXUP_ArcherDamage = setup.FIXUP_ArcherDamage;

    battle.gameMap.setupLayers(SBattleMapDefinitions::getRockDefinitions(defenders.armyMapID));
    battle.buildingManager.importBuildings(defenders, setup.defenderCards);
    importUnplacedDefenders(defenders, battle.gameMap);
    entities.importDefenderCohorts(defenders);
    std::optional<Cell> chief;
    // Can only be read after the defenders' import above. Without a chief, the zones are generated
    // from an empty optional.
    if (entities.enemyBossEntity > 0) chief = entities.entityList[entities.enemyBossEntity].spawn;
    battle.gameMap.generateNoGoZones(chief);

    int cohortsToPlace = int(getTroopTypes(setup.formations).size());
    // The leader is placed like a cohort of its own, so the total includes one more.
    if (setup.hasLegate) ++cohortsToPlace;
    entities.importAttackers({setup.formations, setup.attackersResearch, setup.barbsAttacking, captainOf(setup)},
                             cohortsToPlace);
    for (TacticalSetup input : elementsOf(setup.tacticals)) {
        // Recorded inputs pass the same check as live ones. One refusal rejects the whole setup,
        // since a replay that skipped an input would be a different battle.
        if (std::string fault = battle.inputCheck.admit(input); !fault.empty()) return fault;
        entities.queueEvent(input);
        battle.recorded.push_back(input);
    }

    battle.director.ftueBattle = setup.ftueBattle;
    battle.director.fromClientBattleReport = setup.fromClientBattleReport;
    battle.director.slowmodeCount = setup.slowmodeCount;
    battle.director.startGameSimulation(setup.countdownTicks, setup.battleTicks, setup.inactivityTicks);
    return {};
}

void SBattles::update() { m_simulation->director.Update(); }
int SBattles::gameOver() const { return m_simulation->director.gameOver; }
int SBattles::gameTick() const { return m_simulation->director.gameTick; }
int SBattles::preGameTick() const { return m_simulation->director.preGameTick; }
void SBattles::endCountdown() { m_simulation->director.preGameTick = 0; }
int SBattles::fullBattleDuration() const { return m_simulation->director.fullBattleDuration; }
void SBattles::slowmodeFrame() { m_simulation->director.slowmodeFrame(); }
int SBattles::slowmodeCount() const { return m_simulation->director.slowmodeCount; }
void SBattles::setFollowOnMode(int ticks) { m_simulation->director.setFollowOnMode(ticks); }
bool SBattles::inFollowOnMode() const { return m_simulation->director.followOnMode > 0; }
int SBattles::getInactiveTimerInSeconds() const { return m_simulation->director.getInactiveTimerInSeconds(); }
bool SBattles::canRetreat() const { return m_simulation->director.canRetreat(); }
float SBattles::retreatButtonFill() const { return m_simulation->director.retreatButtonFill(); }

std::optional<TacticalSetup> SBattles::addClientSideEvent(TacticalSetup input)
{
    Simulation& battle = *m_simulation;
    // Whether a retreat is possible depends on the director's clock, so it is decided here, before
    // the general check.
    if (gameOver() != 0 || (input.powerType == eTacticalPowers::retreatFromBattle && !canRetreat())) return {};
    if (const std::string fault = battle.inputCheck.admit(input); !fault.empty()) return {};
    const bool isCountdown = gameTick() < 1;
    // An input made when gameTick() is 100 gets 101, the next tick to be calculated. The tick is
    // stored with the input, so that a replay can apply it at the same moment. During the
    // countdown it is 0, and the input is processed at once, as no tick is running that would
    // fetch it from the queue.
    input.triggerTick = isCountdown ? 0 : gameTick() + 1;
    if (isCountdown) battle.entityManager.processEvent(input);
    else battle.entityManager.queueEvent(input);
    // Recorded only now, with its tick filled in; the returned copy has the same tick.
    battle.recorded.push_back(input);
    return input;
}

const std::vector<TacticalSetup>& SBattles::tacticals() const { return m_simulation->recorded; }

BattleSetup SBattles::record() const
{
    BattleSetup recorded = m_simulation->setup;
    // No input of the original setup is lost by this, because fill() has already added those to
    // the list.
    recorded.tacticals = m_simulation->recorded;
    // The copied setup still has the count from the beginning, without the frames skipped since.
    recorded.slowmodeCount = slowmodeCount();
    recorded.countdownTicks = 0;  // the troops placed during it are among the inputs
    return recorded;
}

int SBattles::numTotalCohortsToPlace() const { return m_simulation->entityManager.numTotalCohortsToPlace; }
bool SBattles::firstTroopPlaced() const { return m_simulation->director.firstTroopPlaced; }
int SBattles::bonusTacticalPoints() const { return m_simulation->director.bonusTacticalPoints; }

bool SBattles::isPlaced(int formation) const
{
    const EntityManager& entities = m_simulation->entityManager;
    // Must come before the lookup: kCaptain is -1, and valueAt() treats negative positions as
    // outside the list, which reads as not placed.
    if (formation == kCaptain) return entities.placedCenturion;
    return valueAt(entities.placedFormations, formation);
}

/// The right edge counts as part of the last column. Points below the map belong to the area, too.
bool SBattles::IsPointInDeploymentArea(int x, int y) { return x >= 0 && x <= kMapSize && y >= kFirstAttackerRow; }

/// Positions up to one cell outside of the map are rounded into its first column or row.
bool SBattles::BoundsCheck(int x, int y)
{
    // Integer division rounds towards zero: with 1000 units to a cell, -999 still gives cell 0,
    // but -1000 would give -1.
    constexpr int kFirst = -kInputUnits + 1;
    constexpr int kLast = kMapEdge - 1;
    return x >= kFirst && x <= kLast && y >= kFirst && y <= kLast;
}

bool SBattles::BoundsAndLogicCheck(int x, int y) const
{
    // The bounds come first, so that isRockLogic() isn't asked about cells outside the map.
    return BoundsCheck(x, y) && !m_simulation->gameMap.isRockLogic(x / kInputUnits, y / kInputUnits);
}

bool SBattles::CanPlaceAttackerHere(eTroopType troopType, int x, int y, int numToPlace) const
{
    int adjustedX = 0;
    // Drops the adjusted position. A yes may therefore hold only for a place further left than
    // `x`; callers that need the actual one use the overload below.
    return CanPlaceAttackerHere(troopType, x, y, numToPlace, adjustedX);
}

bool SBattles::CanPlaceAttackerHere(eTroopType troopType, int x, int y, int numToPlace, int& adjustedX) const
{
    return canPlaceAttacker(m_simulation->gameMap, troopType, x, y, numToPlace, adjustedX);
}

int SBattles::getNextEntityForDisplay(int lastID, EntityDisplay& shown)
{
    return m_simulation->entityManager.getNextEntityForDisplay(lastID, shown);
}

// Not const, unlike its counterpart for buildings: an impact is reported in two calls only, so an
// extra call for the same troop uses up one of them.
bool SBattles::updateDisplayEntity(int thisEntity, EntityDisplay& shown)
{
    return m_simulation->entityManager.updateDisplayEntity(thisEntity, shown);
}

int SBattles::getNextBuildingForDisplay(int lastID, BuildingDisplay& shown) const
{
    return m_simulation->buildingManager.getNextBuildingForDisplay(lastID, shown);
}

bool SBattles::updateDisplayBuilding(int thisBuilding, BuildingDisplay& shown) const
{
    return m_simulation->buildingManager.updateDisplayBuilding(thisBuilding, shown);
}

// The returned number is a slot, which isn't unique during the battle. To follow one missile from
// tick to tick, compare FlyDisplay's `ID` instead.
int SBattles::getNextFlyForDisplay(int lastID, FlyDisplay& shown) const
{
    return m_simulation->flyManager.getNextFlyForDisplay(lastID, shown);
}

}

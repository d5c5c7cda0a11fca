#pragma once

#include "battle/BattleVocabulary.h"
#include "battle/Vector3.h"
#include "model/records/Armies.h"
#include "model/records/Legions.h"

#include <memory>
#include <string>
#include <vector>

struct GameSettingsDataCore;

/// A battle is a calculation: the same armies and inputs give the same battle on every machine. The client calculates
/// it live and sends the inputs, the server repeats it with them and decides, and a report replays it.
///
///     auto [battle, error] = battle::setUpBattle(setup);
///     if (!battle) return show(error);
///     while (!battle->gameOver()) battle->update();  // 60 ticks are a second
///
/// The map has 64 × 64 cells; row 0 is the defender's end, attackers are placed from row 49 on. Inputs contain
/// thousandths of a cell.
namespace battle {

struct Simulation;

// Instead of the index of an attacking formation
constexpr int kCaptain = -1;
constexpr int kAnyDefender = -1000;

// States of a troop's shields. The first missile that hits a cohort makes all its troops raise them.
constexpr int kNoShields = 0;
constexpr int kShieldsReady = 1;
constexpr int kShieldsRaised = 2;

// Versions of the world that introduced a new rule
constexpr int kChargeOverridesShieldsVersion = 1110;
constexpr int kArcherDamageVersion = 1111;
constexpr int kNewestVersion = kArcherDamageVersion;

constexpr int kCountdownTicks = 10 * kTicksPerSecond;  // before a battle that the player fights
constexpr int kFollowOnTicks = 3 * kTicksPerSecond;    // in which the last defenders fall after the attacker's victory
constexpr int kInvisibleTicks = 10 * kTicksPerSecond;  // of a velite, from its first shot on
constexpr int kFireBursts = 6;                         // in which firepots and fire towers burn their targets

/// Everything that determines a battle. With `tacticals` it is a recorded one; as JSON it can be replayed with `./dev
/// replay`.
// clang-format off
RECORD(BattleSetup, Record,
    (ShardArmy_Army, defenders),                // as the server sent them; the map ID selects the terrain
    (std::vector<int32_t>, defenderCards),      // IDs of battle cards in play
    (std::vector<Cohort_FormationSetup>, formations),
    (std::vector<int32_t>, attackersResearch),  // levels; entries 1 to 13 = basic troops, 14 to 19 = powers
    (bool, hasLegate, true),                    // false for the city watch
    (bool, barbsAttacking),
    (bool, ftueBattle),                         // the tutorial, in which arrow volleys hurt chiefs more than usual
    (int32_t, battleTicks, 180 * kTicksPerSecond),
    (int32_t, inactivityTicks, 20 * kTicksPerSecond),  // time without troops on the map after which the attacker loses
    (int32_t, countdownTicks, kCountdownTicks),        // 0 for a report
    // False in worlds with the former rules, and in reports from there
    (bool, FIXUP_ChargeOverridesShields, true),  // shields don't stop a charge
    (bool, FIXUP_ArcherDamage, true),            // archers cause more damage at higher levels
    (List<TacticalSetup>, tacticals),            // inputs; none = live battle, to which `addClientSideEvent` adds them
    (int32_t, slowmodeCount),                    // frames without a tick in slow motion; they use up `battleTicks`, too
    (bool, fromClientBattleReport))              // a replay: accepts retreats of both sides at any time
// clang-format on

/// Sets the times and rules of the world in which the battle takes place.
void applyWorldSettings(BattleSetup& setup, const GameSettingsDataCore& settings);
/// In the guide's lessons every battle counts as won.
inline bool countsAsWon(const BattleSetup& setup, bool attackerWins) { return attackerWins || setup.ftueBattle; }

/// The numbers of troops of one type before and after the battle.
struct BattleResults {
    eTroopType troopType;
    int starting;
    int ending;
};

/// A troop as it is displayed. `pos` is (map x, height, map y). Angles are in degrees: 0 faces row 0, 90 faces
/// increasing x.
struct EntityDisplay {
    Vector3 pos;
    float facing = 0;
    float hpsBar = 1;  // 0 to 1
    eTroopType troopType = eTroopType::none;
    int player = 0;
    eStates state = eStates::Undefined;
    int upgradeLevel = 0;
    /// For defending cohorts with stakes around their base, which begins at formationX, formationY.
    int formationID = -1;
    int formationX = -1;
    int formationY = -1;
    int cohortID = 0;  // index of an attacking formation, kCaptain or kAnyDefender
    int shields = kNoShields;
    float speed = 0;
    float range = 0;
    int ammo = 0;
    int impactDamage = 0;  // above 0 in the first two calls of updateDisplayEntity() after an impact
    int invisibility = 0;  // remaining ticks
    bool rallying = false;
    bool isBeingHealed = false;
    bool isBeingSabotaged = false;
    bool hasPath = true;
    bool sapperHasNoTarget = false;
};

struct BuildingDisplay {
    Vector3 pos;
    float hpsBar = 1;
    eBuildings buildingType = eBuildings::Undefined;
    int player = 0;
    int upgradeLevel = 0;
    int buildingState = 0;  // for traps: 0 = hidden, 1 and more = sprung; firepots burn up to kFireBursts
    float range = 0;
    float facing = 180;  // towards the attackers; siege engines turn as soon as they have a target
    int ammo = 0;
    bool isSabotaged = false;
};

/// A missile or the marker of an effect.
struct FlyDisplay {
    Vector3 pos;
    Vector3 rot;  // direction of flight
    float facing = 0;
    eFlyType flyType = eFlyType::Undefined;
    eStates state = eStates::Undefined;
    Vector3 targPos;
    int ID = 0;          // unique during the battle, unlike the slot
    float lifeTime = 0;  // seconds
    float radius = 0;    // cells
};

class SBattles {
public:
    ~SBattles();

    // The clock
    void update();                   // one tick; no effect after the end of the battle
    int gameOver() const;            // the winner: kAttacker or kDefender; 0 = the battle is still in progress
    int gameTick() const;            // 0 during the countdown
    int preGameTick() const;         // remaining ticks of the countdown
    void endCountdown();             // the next update() is the first tick
    int fullBattleDuration() const;  // ticks
    void slowmodeFrame();            // call it instead of update() for frames that slow motion skips
    int slowmodeCount() const;
    /// Lets the last defenders fall after the attacker's victory while update() continues, usually for kFollowOnTicks.
    void setFollowOnMode(int ticks);
    bool inFollowOnMode() const;
    /// The seconds until the battle ends due to inactivity; -1 if no countdown is shown yet.
    int getInactiveTimerInSeconds() const;
    bool canRetreat() const;
    float retreatButtonFill() const;  // remaining part of the time in which retreating isn't possible

    // The player's inputs
    /// Accepts an input, which takes effect immediately during the countdown and otherwise in the next tick. Returns
    /// nothing if it isn't allowed.
    std::optional<TacticalSetup> addClientSideEvent(TacticalSetup input);
    /// All accepted inputs in the form that the server expects.
    const std::vector<TacticalSetup>& tacticals() const;
    /// The whole battle up to now, as a recording that can be replayed.
    BattleSetup record() const;
    int numTotalCohortsToPlace() const;
    bool isPlaced(int formation) const;  // an index or kCaptain
    bool firstTroopPlaced() const;
    int bonusTacticalPoints() const;  // earned during the battle: one for each cohort that is placed or defeated

    // Checks of a position, in thousandths of a cell except for the first one
    static bool IsPointInDeploymentArea(int x, int y);  // in cells
    static bool BoundsCheck(int x, int y);
    bool BoundsAndLogicCheck(int x, int y) const;
    bool CanPlaceAttackerHere(eTroopType troopType, int x, int y, int numToPlace) const;
    /// Also sets `adjustedX`: `x`, or less if the formation would extend beyond the right edge.
    bool CanPlaceAttackerHere(eTroopType troopType, int x, int y, int numToPlace, int& adjustedX) const;

    // Objects to display between two ticks. Pass -1 to the first call, then the number that the previous one returned,
    // until it is -1.
    int getNextEntityForDisplay(int lastID, EntityDisplay& shown);   // returns each troop once
    bool updateDisplayEntity(int thisEntity, EntityDisplay& shown);  // false = the object is gone
    int getNextBuildingForDisplay(int lastID, BuildingDisplay& shown) const;
    bool updateDisplayBuilding(int thisBuilding, BuildingDisplay& shown) const;
    int getNextFlyForDisplay(int lastID, FlyDisplay& shown) const;

    // The result
    /// Returns whether no attacker can fight any more and at least one has gone home without ammunition.
    bool areOutOfAmmunition() const;
    std::vector<BattleResults> getAttackerResults() const;
    std::vector<BattleResults> getDefenderResults() const;
    /// Writes the losses into the records that the battle was set up from.
    void getBattleResultsData(ShardArmy_Army& defenders, std::vector<Cohort_FormationSetup>& formations,
                              bool& captainAlive) const;
    /// Equal values mean that two battles are equal up to this tick.
    uint64_t stateHash() const;

private:
    friend struct BattleOrError setUpBattle(const BattleSetup&);
    SBattles();
    std::string fill(const BattleSetup& setup);
    bool isLegateAlive() const;  // or wasn't placed

    std::unique_ptr<Simulation> m_simulation;
};

struct BattleOrError {
    std::unique_ptr<SBattles> battle;
    std::string error;  // the reason if there is no battle
};

/// Sets up any battle: live, from a report, on the server or in the test program. Armies and inputs come from outside,
/// so they are checked first, and an invalid setup creates no battle at all.
[[nodiscard]] BattleOrError setUpBattle(const BattleSetup& setup);

}

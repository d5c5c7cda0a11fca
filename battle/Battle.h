#pragma once

#include "battle/BattleVocabulary.h"
#include "battle/Vector3.h"
#include "model/records/Armies.h"
#include "model/records/Legions.h"

#include <memory>
#include <string>
#include <vector>

struct GameSettingsDataCore;

/// A battle is a calculation: the same armies and the same inputs give the same battle on every machine. The client
/// fights it live and sends its inputs, the server fights it again from them and decides, a report shows it once more.
///
///     auto [battle, error] = battle::setUpBattle(setup);
///     if (!battle) return show(error);
///     while (!battle->gameOver()) battle->update();  // 60 ticks are a second
///
/// The map has 64 × 64 cells; row 0 is the defender's end, attackers are placed from row 49 on. Inputs hold thousandths
/// of a cell. Player 1 attacks, player 2 defends.
namespace battle {

struct Simulation;

constexpr int kTicksPerSecond = 60;
constexpr int kCountdownTicks = 600;  // before a battle that the player fights
constexpr int kFollowOnTicks = 180;   // after an attacker's victory, while the last defenders fall

/// All that decides a battle. With `tacticals` it is a recorded one: this record as JSON is a file that `./dev replay`
/// fights again.
// clang-format off
RECORD(BattleSetup, Record,
    (ShardArmy_Army, defenders),                // as the server sent it; its map id selects the ground
    (std::vector<int32_t>, defenderCards),      // battle cards in play, by their ids
    (std::vector<Cohort_FormationSetup>, formations),
    (std::vector<int32_t>, attackersResearch),  // levels: 1 to 13 by basic troop, 14 to 19 by tactical power
    (bool, hasLegate, true),                    // false for the city guard
    (bool, barbsAttacking),
    (bool, ftueBattle),                         // of the tutorial: arrow volleys spare the chief
    (int32_t, battleTicks, 180 * kTicksPerSecond),
    (int32_t, inactivityTicks, 20 * kTicksPerSecond),  // the attacker loses when he has nobody on the map for so long
    (int32_t, countdownTicks, kCountdownTicks),  // 0 for a report
    (bool, FIXUP_ChargeOverridesShields, true),  // rules of older servers; a report tells which held
    (bool, FIXUP_ArcherDamage, true),
    (List<TacticalSetup>, tacticals),           // absent: the player fights, through `addClientSideEvent`
    (int32_t, slowmodeCount),                   // recorded with them
    (bool, fromClientBattleReport))
// clang-format on

/// Times and rules of the world in which a battle is fought.
void takeWorldSettings(BattleSetup& setup, const GameSettingsDataCore& settings);

/// Troops of one type, before and after.
struct BattleResults {
    eTroopType troopType;
    int starting;
    int ending;
};

/// A troop as it is drawn. `pos` is (map x, height, map y), angles are degrees: 0 to row 0, 90 to growing x.
struct EntityDisplay {
    Vector3 pos;
    float facing = 0;
    float hpsBar = 1;  // 0 to 1
    eTroopType troopType = eTroopType::none;
    int player = 0;
    eStates state = eStates::Undefined;
    int upgradeLevel = 0;
    int formationID = -1;  // of a defending cohort with stakes around its base, which begins at formationX, formationY
    int formationX = -1;
    int formationY = -1;
    int cohortID = 0;  // index of an attacking formation, -1 the captain, -1000 every defender
    int shields = 0;   // 0 none, 1 ready, 2 raised
    float speed = 0;
    float range = 0;
    int ammo = 0;
    int impactDamage = 0;  // above 0 for two readings after an impact
    int invisibility = 0;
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
    int buildingState = 0;  // of traps: 0 hidden, from 1 on sprung
    float range = 0;
    float facing = 0;  // only siege engines turn
    int ammo = 0;
    bool isSabotaged = false;
};

/// A missile or the mark of an effect.
struct FlyDisplay {
    Vector3 pos;
    Vector3 rot;  // direction of flight
    float facing = 0;
    eFlyType flyType = eFlyType::Undefined;
    eStates state = eStates::Undefined;
    Vector3 targPos;
    int ID = 0;  // never used twice, unlike the slot
    float lifeTime = 0;
    float radius = 0;
};

class SBattles {
public:
    ~SBattles();

    // The clock
    void update();            // one tick; nothing once the battle is over
    int gameOver() const;     // 0 running, 1 the attacker won, 2 the defender won
    int gameTick() const;     // 0 during the countdown
    int preGameTick() const;  // ticks of countdown left
    void endCountdown();      // the next update() is the first tick
    int fullBattleDuration() const;
    void slowmodeFrame();  // instead of update() on a frame that slow motion skips
    int slowmodeCount() const;
    /// After the attacker's victory the last defenders fall while update() goes on; usually for kFollowOnTicks.
    void setFollowOnMode(int ticks);
    bool inFollowOnMode() const;
    /// Seconds until inactivity ends the battle; -1 while that is far.
    int getInactiveTimerInSeconds() const;
    bool canRetreat() const;
    float retreatButtonFill() const;  // the part of the retreat's lock that is left

    // The player's inputs
    /// Takes an input, which works at once during the countdown and else in the next tick. None when it is not allowed.
    std::optional<TacticalSetup> addClientSideEvent(TacticalSetup input);
    /// All inputs that were taken, as the server wants them.
    const std::vector<TacticalSetup>& tacticals() const;
    /// The whole battle so far as one that can be fought again.
    BattleSetup record() const;
    int numTotalCohortsToPlace() const;
    bool isPlaced(int formation) const;  // -1 asks for the captain
    bool firstTroopPlaced() const;
    int bonusTacticalPoints() const;  // earned in the battle, for placements and fallen cohorts

    // May it stand there? Thousandths of a cell.
    static bool IsPointInDeploymentArea(int x, int y);  // in cells
    static bool BoundsCheck(int x, int y);
    bool BoundsAndLogicCheck(int x, int y) const;
    bool CanPlaceAttackerHere(eTroopType troopType, int x, int y, int numToPlace) const;
    /// Also tells the x at which a formation stands that would reach over the edge.
    bool CanPlaceAttackerHere(eTroopType troopType, int x, int y, int numToPlace, int& adjustedX) const;

    // What to draw, between two ticks. The first call takes -1, each further the number that came back, until -1.
    int getNextEntityForDisplay(int lastID, EntityDisplay& shown);   // each troop once in its life
    bool updateDisplayEntity(int thisEntity, EntityDisplay& shown);  // false once it is gone
    int getNextBuildingForDisplay(int lastID, BuildingDisplay& shown) const;
    bool updateDisplayBuilding(int thisBuilding, BuildingDisplay& shown) const;
    int getNextFlyForDisplay(int lastID, FlyDisplay& shown) const;

    // The result
    /// Whoever of the attackers still lives has shot all he had, and went back to where he came from.
    bool haveShotAllTheyHad() const;
    std::vector<BattleResults> getAttackerResults() const;
    std::vector<BattleResults> getDefenderResults() const;
    /// Writes the losses into the records from which the battle was set up.
    void getBattleResultsData(ShardArmy_Army& defenders, std::vector<Cohort_FormationSetup>& formations,
                              bool& captainAlive) const;
    /// Equal numbers mean equal battles up to this tick.
    uint64_t stateHash() const;

private:
    friend struct BattleOrError setUpBattle(const BattleSetup&);
    SBattles();
    std::string fill(const BattleSetup& setup);

    std::unique_ptr<Simulation> m_simulation;
};

struct BattleOrError {
    std::unique_ptr<SBattles> battle;
    std::string error;  // why there is none
};

/// The one way into a battle: live, from a report, on the server and in the tester. Armies and inputs come from
/// outside, so they are checked first; a battle is set up whole or not at all.
[[nodiscard]] BattleOrError setUpBattle(const BattleSetup& setup);

}

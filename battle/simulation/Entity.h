#pragma once

#include "battle/simulation/PathManager.h"
#include "model/rules/Troops.h"

namespace battle {

constexpr int kChargeUsed = -1;         // `charging` after the only charge
constexpr int kImpactDue = -1;          // `impactBonus` before the first blow
constexpr int kTimesImpactIsShown = 2;  // calls of updateDisplayEntity() that report an impact

/// A troop on the map. Links to other objects consist of slot and ID, and are only valid while both match; slot 0 =
/// none. Times are remaining ticks, but names that end in Tick are points in time.
struct entity {
    bool isAlive = false;  // also true while the body is shown
    int Id = 0;
    eEntType type = eEntType::Undefined;
    eTroopType subType = eTroopType::none;
    int player = 0;
    int level = 0;
    int cohortID = 0;   // for the display: index of an attacking formation, kCaptain or kAnyDefender
    int unitBrain = 0;  // its cohort: a slot of UnitManager::unitBrainList
    int shooter = 0;
    int range = 0;  // range of its shooter

    eStates state = eStates::Undefined;
    int stateStartTick = 0;  // can be in the future, in which case the troop waits until then
    float x = 0;
    float y = 0;
    float HPs = 0;
    SEntityParameters parameters;

    // Movement: the sum of three forces, each with a speed of its own
    float height = 0;
    int mapX = 0;  // the cell of x, y
    int mapY = 0;
    Cell spawn;  // where it was placed and where it retreats to
    float facing = 0;
    float desiredFacing = 0;
    float speed = 0;  // towards the next point of the route
    float xForce = 0;
    float yForce = 0;
    float counterSpeed = 0;  // away from friends that are too close
    float xCounterForce = 0;
    float yCounterForce = 0;
    int counterForceCD = 0;  // ticks until friends can push it again
    int collision = 0;       // ticks without acceleration, counted once counterForceCD has ended
    float PushSpeed = 0;     // away from a firepot that has exploded
    float xPushForce = 0;
    float yPushForce = 0;

    // Route
    float targetX = 0;  // next point
    float targetY = 0;
    enum class Distance { Far, Near, Reached };
    Distance closeToTarget = Distance::Far;
    Cell destination;  // target of the next route; 0, 0 = none
    Waypoints waypoints;
    int waypointPos = 0;
    bool routeComplete = false;  // has arrived or stopped
    bool stuck = false;          // cavalry that has no target or no route to it
    int buildingScanClock = 0;   // steps since the last search for a building

    // Position in a marching cohort
    bool inFormation = false;
    float formXOfset = 0;
    float formYOfset = 0;

    // Targets. Slot -1 also means none; in targetBuilding it keeps the troop from looking for buildings on its way.
    int targetEntity = 0;
    int targetEntityID = 0;
    int targetBuilding = 0;
    int targetBuildingID = 0;
    Cell claim;  // the cell where it will stand; x = 0: none, x = -1: on the target itself
    int fightingEntity = 0;
    int fightingEntityId = 0;
    int bashingBuilding = 0;
    int bashingBuildingId = 0;
    bool noSapperTarget = false;  // a sapper that finds no building

    // The player's order to move, called deploying
    int deployDurationLeft = 0;  // ticks; the order ends in the tick in which 1 is left
    Cell deployTarget;
    bool retreating = false;  // returns to its spawn because it has no ammunition left

    // Effects on the troop
    int takenDamage = 0;          // remaining ticks in which the troop counts as just hit; nothing depends on it
    int invisible = 0;            // remains kInvisibleTicks until its first shot
    bool isInitialShoot = false;  // the next shot doesn't wait until the weapon is reloaded
    int charging = 0;             // positive = fast enough to charge; kChargeUsed after the only charge
    int shielded = kNoShields;
    int rally = 0;
    float rallyEffect = 0;
    int heal = 0;
    float healEffect = 0;
    int sabotaged = 0;
    int impactBonus = 0;           // remaining ticks, or kImpactDue before the first blow
    bool knifemanTrigger = false;  // a knifeman whose blast hasn't been set off yet
    float knifemanDamage = 0;

    // Only for the display
    bool knownToGameEngine = false;  // whether getNextEntityForDisplay() has returned it
    int impactEffect = 0;            // how many more calls of updateDisplayEntity() report an impact
};

}

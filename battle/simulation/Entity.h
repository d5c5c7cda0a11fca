#pragma once

#include "battle/simulation/PathManager.h"
#include "model/rules/Troops.h"

namespace battle {

/// A troop on the map. Links to others hold slot and id and count only while both match; 0 is nobody.
/// Times are ticks left, which every tick lowers, unless they are called ...Tick.
struct entity {
    bool isAlive = false;  // also while its body still lies there
    int Id = 0;
    eEntType type = eEntType::Undefined;
    eTroopType subType = eTroopType::none;
    int player = 0;
    int level = 0;
    int cohortID = 0;
    int unitBrain = 0;
    int shooter = 0;
    int range = 0;  // of its shooter

    eStates state = eStates::Undefined;
    int stateStartTick = 0;  // or a later tick, before which it does not act
    float x = 0;
    float y = 0;
    float HPs = 0;
    SEntityParameters parameters;

    // What moves it: steering, friends that crowd it, the blast of a firepot.
    float height = 0;
    int mapX = 0;
    int mapY = 0;
    Cell spawn;  // where it was placed and where it goes home to
    float facing = 0;
    float desiredFacing = 0;
    float speed = 0;
    float xForce = 0;
    float yForce = 0;
    float counterSpeed = 0;
    float xCounterForce = 0;
    float yCounterForce = 0;
    int counterForceCD = 0;
    int collision = 0;  // ticks without acceleration
    float PushSpeed = 0;
    float xPushForce = 0;
    float yPushForce = 0;

    // The way that it walks.
    float targetX = 0;  // the next point
    float targetY = 0;
    int closeToTarget = 0;  // 0 far, 1 near, 2 there
    Cell destination;       // to be routed to; 0, 0 is none
    Waypoints waypoints;
    int waypointPos = 0;
    int routeComplete = 0;  // 0 on its way, 1 there or stopped, 2 there is no way
    bool stuck = false;
    int buildingScanClock = 0;

    // Its place in a marching cohort.
    bool inFormation = false;
    float formXOfset = 0;
    float formYOfset = 0;

    // Whom it wants. -1 instead of a slot: somebody once, who is no more.
    int targetEntity = 0;
    int targetEntityID = 0;
    int targetBuilding = 0;
    int targetBuildingID = 0;
    Cell claim;  // where it will stand; x 0 is nowhere, x -1 on the target itself
    int fightingEntity = 0;
    int fightingEntityId = 0;
    int bashingBuilding = 0;
    int bashingBuildingId = 0;
    bool noSapperTarget = false;

    // Orders of the player.
    int deployDurationLeft = 0;
    Cell deployTarget;
    bool retreating = false;

    // What works on it and for it.
    int takenDamage = 0;
    int invisible = 0;  // 600: until its first shot
    bool isInitialShoot = false;
    int charging = 0;  // above 0 ready, -1 spent
    int shielded = 0;  // 0 none, 1 ready, 2 raised
    int rally = 0;
    float rallyEffect = 0;
    int heal = 0;
    float healEffect = 0;
    int sabotaged = 0;
    int impactBonus = 0;  // -1 due, above 0 ticks left
    bool knifemanTrigger = false;
    float knifemanDamage = 0;

    // For the display alone.
    bool knownToGameEngine = false;
    int impactEffect = 0;
};

}

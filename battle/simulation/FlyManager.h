#pragma once

#include "battle/simulation/Geometry.h"

#include <vector>

namespace battle {

/// What decides the path and the effect of an object that flies.
struct FlySpawn {
    eFlyType type = eFlyType::Undefined;
    float damage = 0;
    float radius = 0;
    float lifeTime = 0;  // seconds
    float x = 0;
    float y = 0;
    float heightOfset = 3;   // at the start, above the ground
    Vector3 target;          // aim point: map x, height, map y; missiles don't follow a moving target
    int targetEntity = 0;    // slot; 0 = none
    int targetBuilding = 0;  // the same
    float splashDamage = 0;
    float splashRadius = 0;
    bool obsAttacker = false;  // fired by a siege engine
};

/// An object that flies or exists for a limited time: a missile, an arrow of a volley, the marker of an effect. Only
/// missiles and burning ground cause damage. `type` determines how it moves: `arrow` for all kinds of arrows.
struct fly : FlySpawn {
    bool isAlive = false;
    int unique = 0;                              // its ID; never reused, unlike its slot
    eFlyType displayType = eFlyType::Undefined;  // determines how it looks: the exact kind
    eStates state = eStates::Undefined;
    int stateStartTime = 0;  // tick
    float height = 0;
    Vector3 forward;  // unit direction
    float facing = 0;
    float targetInitialDistance = 0;
    int lastParabolicTravelled = 0;  // percentage of the arc
    int targetEntityID = 0;          // of the troop that was in this slot when the missile was fired
    int targetBuildingID = 0;
};

class FlyManager {
public:
    explicit FlyManager(Simulation& battle) : flyList(kMaxFlies), battleParent(battle) {}

    /// Returns the unique ID. If the table is full, the object isn't created.
    int spawnFly(const FlySpawn& spawn);
    /// Creates a stationary marker of an effect for `lifeTime` seconds. Burning ground causes `damage` at their end.
    int spawnMarker(eFlyType type, float x, float y, float radius, float lifeTime, float damage = 0);
    /// Ends an object early if it still exists.
    void killFly(int uniqueID);

    void updateFlies();
    /// `lastID` is the slot that the previous call returned, not a unique ID: see SBattles.
    int getNextFlyForDisplay(int lastID, FlyDisplay& shown) const;

    static constexpr int kMaxFlies = 2000;  // slots start at 1 and are reused
    std::vector<fly> flyList;

private:
    void updateThisFly(fly& self);
    void updateMissile(fly& self);
    void updateVolley(fly& self);
    void updateMarker(fly& self);
    void updateDeployMarker(fly& self);
    void updateDamageFly(fly& self);
    void adjustFlyPosition(fly& self, float speed);
    void collisionDetection(fly& self);
    void burnGround(fly& self);
    void enterState(fly& self, eStates state);
    bool isLifeTimeOver(const fly& self) const;
    bool isStateOlderThan(const fly& self, int ticks) const;

    Simulation& battleParent;
    int uniqueID = 1001;  // of the next object
    int m_end = 1;        // after the last slot that has been used
};

}

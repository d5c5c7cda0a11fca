#pragma once

#include "battle/simulation/Geometry.h"

#include <vector>

namespace battle {

/// What flies or lasts for a while: a missile, a volley's falling arrow, the mark of an effect. Only missiles and the
/// bursts of burning ground hurt anybody.
struct fly {
    bool isAlive = false;
    int unique = 0;
    eFlyType type = eFlyType::Undefined;         // how it behaves: all arrows are `arrow`
    eFlyType displayType = eFlyType::Undefined;  // what it is
    eStates state = eStates::Undefined;
    int stateStartTime = 0;
    float lifeTime = 0;  // seconds
    float radius = 0;

    float x = 0;
    float y = 0;
    float height = 0;
    Vector3 target;   // aim point; nobody is followed
    Vector3 forward;  // unit direction
    float facing = 0;
    float targetInitialDistance = 0;
    int lastParabolicTravelled = 0;  // percent of an arc

    int targetEntity = 0;
    int targetEntityID = 0;
    int targetBuilding = 0;
    int targetBuildingID = 0;
    float damage = 0;
    float splashDamage = 0;
    float splashRadius = 0;
    bool obsAttacker = false;  // comes from a siege engine
};

class FlyManager {
public:
    explicit FlyManager(Simulation& battle) : flyList(kMaxFlies), battleParent(battle) {}

    struct Spawn {
        eFlyType type;
        float damage = 0;
        float radius = 0;
        float lifeTime = 0;
        float x = 0;
        float y = 0;
        float heightOfset = 3;  // above the ground
        Vector3 target;
        int targetEntity = 0;
        int targetBuilding = 0;
        float splashDamage = 0;
        float splashRadius = 0;
        bool obsAttacker = false;
    };
    /// Answers its unique id. When the table is full it is lost.
    int spawnFly(const Spawn& spawn);
    /// Something that stays where it is and shows an effect, for `lifeTime` seconds.
    int spawnMark(eFlyType type, float x, float y, float radius, float lifeTime);
    /// Ends one early, if it still lives.
    void killFly(int uniqueID);

    void updateFlies();
    int getNextFlyForDisplay(int lastID, FlyDisplay& shown) const;

    static constexpr int kMaxFlies = 2000;  // slots from 1 on, used again when free
    std::vector<fly> flyList;

private:
    void updateThisFly(fly& self);
    void updateMissile(fly& self);
    void updateVolley(fly& self);
    void updateMark(fly& self);
    void updateDeployMark(fly& self);
    void updateDamageFly(fly& self);
    void adjustFlyPosition(fly& self, float speed);
    void collisionDetection(fly& self);
    void burnGround(fly& self);
    void enterState(fly& self, eStates state);
    bool isOver(const fly& self) const;
    bool isPast(const fly& self, int ticks) const;

    Simulation& battleParent;
    int uniqueID = 1001;
    int m_end = 1;  // behind the last slot that was ever used
};

}

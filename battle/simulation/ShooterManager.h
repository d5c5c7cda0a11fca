#pragma once

#include "battle/simulation/Geometry.h"

#include <vector>

namespace battle {

/// The weapon of a troop or building that shoots. It selects the target and fires missiles; a troop also has to be
/// ready to fire.
struct shooter {
    bool isAlive = false;
    eShooterType type = eShooterType::Undefined;
    int team = 0;
    int range = 0;
    int minRange = 0;
    int linkedBuilding = 0;        // slot of the owner if it is a building
    int linkedEntity = 0;          // slot of the owner if it is a troop
    bool linkReadyToFire = false;  // the owner is ready to fire in this tick
    bool targetAquired = false;
    float spawnX = 0;  // start of its missiles
    float spawnY = 0;
    eShooterStates state = eShooterStates::Undefined;
    int stateStartTick = 0;
    int missileFiredTick = -100'000;  // long before the battle, so the first shot doesn't wait
    int animStartTick = 0;            // start of aiming
    int targetEntity = 0;
    int targetEntityID = 0;
    int targetBuilding = 0;  // only for javelins, against siege engines
    int targetBuildingID = 0;
    float missileDamage = 0;
    float buildingDamage = 0;  // of a javelin that hits a siege engine
    float splashRadius = 0;
    int ammunition = 0;
    int reloadTicks = 0;
    int tickOfLastChunk = 0;  // when a scorpio last regained a shot
};

class ShooterManager {
public:
    explicit ShooterManager(Simulation& battle) : shooterList(kMaxShooters), battleParent(battle) {}

    bool FIXUP_ArcherDamage = true;  // false on older servers, where archers cause less damage

    /// Return the slot, or 0 if all are used.
    int AddShooterToBuilding(eShooterType type, int thisBuilding, int level, float damageBoost, float rateBoost);
    int AddShooterToEntity(eShooterType type, int thisEntity);
    void setDamageAndRadius(int thisShooter, float damage, float radius);
    void deleteshooter(int thisShooter);

    void updateShooters();

    /// In spite of its name, returns the number of remaining shots; 0 if there is no shooter.
    int doesShooterAndHaveAmmo(int thisShooter) const { return shooterList[thisShooter].ammunition; }
    bool doesShooterHaveTarget(int thisShooter) const;
    int getShooterEntityTarget(int thisShooter) const { return shooterList[thisShooter].targetEntity; }
    void tellShooterToFire(int thisShooter) { shooterList[thisShooter].linkReadyToFire = true; }
    void restartAfterDeploy(int thisShooter) { shooterList[thisShooter].state = eShooterStates::LookingForTarget; }
    void stopShooting(int thisShooter);
    void SetShooterStateStartTickToGameTick(int thisShooter);
    void SetToWaitingState(int thisShooter);
    bool IsShooterPastCooldown(int thisShooter) const;
    /// Returns whether the troop has aimed long enough to shoot.
    bool IsShooterPastAnimatonLoadDelay(int thisShooter) const;
    /// Returns whether the troop's movement for the shot is over, so that it can prepare the next one.
    bool ShouldShootersEntitySwitchToFireAtTarget(int thisShooter) const;

    std::vector<shooter> shooterList;  // slot 0 is unused

private:
    static constexpr int kMaxShooters = 1000;

    int addShooter(eShooterType type, int level, int player, float damageBoost);
    void updateThisShooter(shooter& self);
    bool prepareToAim(shooter& self);
    void startRecharge(shooter& self);
    void recharge(shooter& self);
    void aimAndFire(shooter& self);
    bool selectBuildingTarget(shooter& self);
    bool hasEntityTarget(const shooter& self) const;
    bool isTargetInRange(const shooter& self) const;
    int findShooterTarget(const shooter& self) const;
    void clearTarget(shooter& self);
    void enterState(shooter& self, eShooterStates state);
    bool isPastCooldown(const shooter& self) const;
    void fireMissile(shooter& self);
    void fireMissileAtBuilding(shooter& self);

    Simulation& battleParent;
    int m_end = 1;  // after the last slot that has been used
};

}

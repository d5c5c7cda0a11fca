#pragma once

#include "battle/simulation/Geometry.h"
#include "model/rules/BattleBuildings.h"

#include <span>
#include <vector>

namespace battle {

constexpr int kFirePeriod = 30;  // ticks between two bursts of fire from a firepot or a fire tower
constexpr float kSecondsPerBurst = float(kFirePeriod) / kTicksPerSecond;

/// A building of the defender's fort.
struct building {
    bool isAlive = false;
    int Id = 0;
    eBuildings type = eBuildings::Undefined;
    int player = 0;
    int x = 0;  // upper left cell
    int y = 0;
    int level = 0;
    float height = 0;
    float HPs = 0;
    float maxHPs = 0;
    float damageLevel = 0;  // in percent
    float damageBoost = 1;  // from the defender's cards
    float rateBoost = 1;
    bool obs = false;  // whether it is a siege engine, called OBS in other names
    int shooter = 0;
    bool armed = false;        // whether it has been given its shooter
    float range = 0;           // of its shooter
    int sabotageScreened = 0;  // remaining ticks for which it is sabotaged

    // State of traps. Firepots: 0 = hidden, 1 to 6 = next burst of fire, 7 = burnt out. Caltrops: 0 = hidden, 1 =
    // sprung.
    int buildingState = 0;
    int updateClock = 0;  // ticks since the last search or hit; for a burning firepot, ticks until the next burst
    int flyID = 0;        // ID of the `fly` that marks the trap's effect on the map
};

/// The buildings of a battle. `thisBuilding` is a slot of `buildingList`. Links to a building consist of slot and ID,
/// and are only valid while both match; slot 0 = none.
class BuildingManager {
public:
    explicit BuildingManager(Simulation& battle) : buildingList(kMaxBuildings + 1), battleParent(battle) {}

    // ---- BuildingManager.cpp
    void importBuildings(const ShardArmy_Army& army, std::span<const int32_t> defenderBattleCardsInPlay);
    void retrievePostBattleShardArmyInfo(ShardArmy_Army& army) const;
    // Both are called once, when all buildings have been placed.
    void refreshBuildingIDs();
    void calcMaxBuildings();

    eBuildings getBuildingType(int thisBuilding) const { return buildingList[thisBuilding].type; }
    int getBuildingPlayer(int thisBuilding) const { return buildingList[thisBuilding].player; }
    int getBuildingId(int thisBuilding) const { return buildingList[thisBuilding].Id; }
    Cell getBuildingAnchor(int thisBuilding) const
    {
        return {buildingList[thisBuilding].x, buildingList[thisBuilding].y};
    }
    /// The centre of its cells.
    float getBuildingMapX(int thisBuilding) const;
    float getBuildingMapY(int thisBuilding) const;
    /// (x, height, y) at which missiles aim and the picture is drawn.
    Vector3 getBuildingPosition(int thisBuilding) const;
    bool isBuildingAlive(int thisBuilding) const { return buildingList[thisBuilding].isAlive; }
    bool isBuildingAlive(int thisBuilding, int buildingID) const;
    void setRange(int thisBuilding, int range) { buildingList[thisBuilding].range = float(range); }
    bool isBuildingSabotaged(int thisBuilding) const { return buildingList[thisBuilding].sabotageScreened > 0; }

    int getNextBuildingForDisplay(int lastID, BuildingDisplay& shown) const;
    bool updateDisplayBuilding(int thisBuilding, BuildingDisplay& shown) const;

    // ---- BuildingBehaviour.cpp
    void updateBuildings();
    bool isBuildingUntriggeredFirepot(int thisBuilding) const;
    /// Ignites a firepot that hasn't been triggered. Has no effect on other buildings.
    void triggerFirepot(int thisBuilding);
    void triggerFirepotsInArea(float centreX, float centreY, float radius);
    void setSabotage(int thisBuilding, int sabotageDuration);
    /// Siege engines take `obsDamage`, other buildings `buildingDamage`. Returns whether the building is still
    /// standing.
    bool damageThisBuilding(int thisBuilding, int thisBuildingID, float buildingDamage, float obsDamage);
    void damageAllBuildingsInRadiusCatapultVolley(float mapX, float mapY, float radius, float damage);
    /// Makes the buildings collapse one after the other when the attacker has won. `curTime` is the number of the call,
    /// counted from 1. After `totalTime` calls all are gone.
    void followonDeaths(int totalTime, int curTime);

    // ---- BuildingTargets.cpp
    struct Target {
        int building = 0;
        Cell claim;  // the free cell beside the building
        int distanceSquared = 0;
    };
    Target findClosestBuildingTargetForSappers(Cell from) const;
    // These find siege engines (OBS), the second one for cavalry.
    Target findClosestBuildingTargetOBS(Cell from) const;
    Target findClosestBuildingTargetOBSCavalry(Cell from, std::span<const int> reachable) const;
    /// Returns the nearest building within three cells that has a shooter, or 0.
    int findCloseBuilding(Cell centre, bool obsOnly) const;
    bool isTouchingBuilding(Cell centre, int thisBuilding) const;

    static constexpr int kMaxBuildings = 1000;  // slots start at 1 and are used only once in a battle
    std::vector<building> buildingList;

private:
    void placeBuilding(eBuildings type, Cell anchor, int level, int damage, float damageBoost, float rateBoost);

    void updateTowerOrSiegeBuilding(int thisBuilding);
    void updateFirepotBuilding(int thisBuilding);
    void UpdateCaltropsBuilding(int thisBuilding);
    void destroyBuilding(int thisBuilding);
    bool applyHit(int thisBuilding, float damage);

    Simulation& battleParent;
    int maxBuildings = 1;  // upper limit of loops, exclusive
    int m_nextBuilding = 1;
};

}

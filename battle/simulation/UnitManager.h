#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <optional>
#include <vector>

namespace battle {

/// A cohort on the map: its troops and what they do together.
struct unitBrain {
    bool isAlive = false;
    int player = 0;
    eTroopType troopType = eTroopType::none;
    eEntType entType = eEntType::Undefined;
    int attackingCohortID = 0;  // finds it again when the losses are counted

    std::array<int, 6> entities{};  // 0 = free
    float x = 0;                    // centre of the living
    float y = 0;
    Cell base;  // where it was placed, upper left
    int width = 0;
    int height = 0;

    bool running = false;      // false until its first update
    int stateStartTick = 0;    // a running cohort acts after it
    int age = 0;               // updates of an attacking cohort
    bool inFormation = true;   // until it is released, once and for all
    bool eagleActive = false;  // pushed or fighting
    bool hasCharged = false;
    bool rallied = false;
    bool everActive = true;  // false if it came to the battle dead
    int shieldsUP = 0;       // -1 ready, above 0 ticks left, 0 none
    int shieldsDuration = 0;
};

class UnitManager {
public:
    explicit UnitManager(Simulation& battle) : battleParent(battle) {}

    /// 0 when the table is full; such a cohort fights without a brain.
    int addUnitBrain(int thisPlayer, eTroopType thisTroopType, Cell base);
    void registerAttackingCohortID(int thisBrain, int cohortID)
    {
        unitBrainList[thisBrain].attackingCohortID = cohortID;
    }
    void setUnitAsNeverActive(int thisBrain) { unitBrainList[thisBrain].everActive = false; }
    void addEntityToUnit(int thisBrain, int thisEntity);
    void removeEntityFromUnit(int thisBrain, int thisEntity);

    void updateBrains();

    /// Lets its troops act for themselves.
    void unleashUnit(int thisBrain);
    /// Somebody pushes or fights: its formation is about to break.
    void holdFormation(int thisBrain) { unitBrainList[thisBrain].eagleActive = true; }

    void deployAllUnits(int player, Cell target, int duration, eTacticalPowers deployType);
    void deployUnit(int thisBrain, Cell target, int duration);
    static eTacticalPowers getPowerTypeFromTroopType(eTroopType troopType);

    void shieldsTriggered(int thisBrain);
    void praetorianRally(int thisBrain);
    void setUnitHasCharged(int thisBrain) { unitBrainList[thisBrain].hasCharged = true; }
    bool hasUnitCharged(int thisBrain) const { return unitBrainList[thisBrain].hasCharged; }
    void clearKnifemanStatus(int thisBrain);
    void delayDefendersFromSearchingTarget(int thisBrain);

    /// A defending cohort on foot plants stakes around its base.
    bool isStakedUnit(int thisBrain) const;

    int countEntitiesInUnit(int cohortID) const;
    /// Lost health of each survivor in percent.
    std::vector<int> getEntitiesInUnitDamages(int cohortID) const;

    static constexpr int kMaxBrains = 300;
    std::array<unitBrain, kMaxBrains> unitBrainList{};  // slot 0 stays empty; a slot is used once in a battle
    int nextBrain = 1;

private:
    bool isUnitActive(const unitBrain& brain) const;
    void updateThisBrain(int thisBrain);
    void updateGeneralAttackerBrain(int thisBrain);
    void updateGeneralDefenderBrain(int thisBrain);
    void calculateUnitPosition(unitBrain& brain);
    void clearShields(const unitBrain& brain);
    const unitBrain* findCohort(int cohortID) const;

    Simulation& battleParent;
};

}

#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <optional>
#include <vector>

namespace battle {

/// A cohort on the map: its troops and their common actions.
struct unitBrain {
    bool isAlive = false;
    int player = 0;
    eTroopType troopType = eTroopType::none;
    eEntType entType = eEntType::Undefined;
    int attackingCohortID = 0;  // identifies any cohort, also a defending one, when losses are counted

    std::array<int, 6> entities{};  // 0 = free
    float x = 0;                    // centre of the living troops
    float y = 0;
    Cell base;  // upper left cell where it was placed
    int width = 0;
    int height = 0;

    bool running = false;      // false until its first update
    int stateStartTick = 0;    // a running cohort acts after this tick
    int age = 0;               // how many updates an attacking cohort has had
    bool inFormation = true;   // false once its troops act independently
    bool eagleActive = false;  // pushed or fighting
    bool hasCharged = false;
    bool rallied = false;
    bool everActive = true;  // false if it was dead when the battle started
    int shieldsUP = 0;       // -1 = ready, positive = remaining ticks, 0 = none
    int shieldsDuration = 0;
};

class UnitManager {
public:
    explicit UnitManager(Simulation& battle) : battleParent(battle) {}

    /// Returns the cohort's slot, or 0 if all are used; its troops then fight without a cohort.
    int addUnitBrain(int thisPlayer, eTroopType thisTroopType, Cell base);
    void registerAttackingCohortID(int thisBrain, int cohortID)
    {
        unitBrainList[thisBrain].attackingCohortID = cohortID;
    }
    void setUnitAsNeverActive(int thisBrain) { unitBrainList[thisBrain].everActive = false; }
    void addEntityToUnit(int thisBrain, int thisEntity);
    void removeEntityFromUnit(int thisBrain, int thisEntity);

    void updateBrains();

    /// Releases its troops, which then act independently.
    void unleashUnit(int thisBrain);
    /// Ends the formation, in spite of the name. Called when a troop of the cohort fights or is pushed.
    void holdFormation(int thisBrain) { unitBrainList[thisBrain].eagleActive = true; }

    // Send cohorts that are already on the map to a deploy marker, for `duration` ticks.
    void deployAllUnits(int player, Cell target, int duration, eTacticalPowers deployType);
    void deployUnit(int thisBrain, Cell target, int duration);

    void shieldsTriggered(int thisBrain);
    void praetorianRally(int thisBrain);
    void setUnitHasCharged(int thisBrain) { unitBrainList[thisBrain].hasCharged = true; }
    bool hasUnitCharged(int thisBrain) const { return unitBrainList[thisBrain].hasCharged; }
    /// Called after the blast of a cohort's knifemen, which happens only once.
    void clearKnifemanStatus(int thisBrain);
    void delayDefendersFromSearchingTarget(int thisBrain);

    /// Defending cohorts on foot, except sappers, have stakes around their base.
    bool isStakedUnit(int thisBrain) const;

    int countEntitiesInUnit(int cohortID) const;
    /// The lost health of each survivor in percent.
    std::vector<int> getEntitiesInUnitDamages(int cohortID) const;

    static constexpr int kMaxBrains = 300;
    std::array<unitBrain, kMaxBrains> unitBrainList{};  // slot 0 is unused; the others are used only once in a battle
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

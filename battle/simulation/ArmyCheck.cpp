/*
 * Tests a battle setup before it is used and describes the first fault found, or returns an empty
 * string. findFault() checks values that concern the whole battle, then the defending cohorts
 * through checkCohort() and finally the fort through checkBuildings(). Nothing is changed or
 * repaired.
 */
#include "battle/simulation/ArmyCheck.h"

#include "battle/maps/SBattleMapDefinitions.h"
#include "battle/simulation/BuildingManager.h"
#include "battle/simulation/CombatRand.h"
#include "battle/simulation/Placement.h"
#include "model/rules/Troops.h"

#include <algorithm>

namespace battle {
namespace {

// The table of troops has room for 190 defending cohorts and 50 formations of four troops each. The largest fort has
// 181 cohorts.
constexpr size_t kMaxDefendingCohorts = 190;
constexpr size_t kMaxFormations = 50;  // the inputs that place them are place_cohort_1 to place_cohort_50
constexpr size_t kMaxInputs = 5000;

// Returns the end of a sentence, which findFault() completes with the index, as in "Defending
// cohort 3 is outside of the map".
std::string checkCohort(const ShardArmy_Cohorts& cohort)
{
    const auto type = eTroopType(cohort.type);
    // The level doesn't matter here, as the lookup only shows whether the type exists.
    if (!getEntityParameters(type, /*level=*/1)) return "has an unknown troop type";
    if (elementsOf(cohort.damage).size() < kTroopsWithDamage) return "lacks the health of its troops";
    // An unplaced cohort has no position to compare with the map, but its type and damage have
    // been checked by now.
    if (isUnplaced(cohort)) return {};
    const FormationSize size = getFormationSize(type, /*asDefenders=*/true);
    // The sum may equal kMapSize: a formation of width 3 that starts at kMapSize - 3 covers the
    // last three columns.
    return cohort.x + size.width > kMapSize || cohort.y + size.height > kMapSize ? "is outside of the map" : "";
}

std::string checkBuildings(const ShardArmy_Army& army)
{
    const size_t count = elementsOf(army.buildings_Type).size();
    // Equal lengths allow one index to be used for all lists, here and in importBuildings().
    if (std::ranges::any_of(kBuildingLists, [&](const auto list) { return elementsOf(army.*list).size() != count; }))
        return "The lists of the fort's buildings differ in length";
    // placeBuilding() would silently drop the surplus, because each building needs a slot of its
    // own.
    if (count > BuildingManager::kMaxBuildings) return "The fort has too many buildings";
    for (size_t i = 0; i < count; ++i) {
        const eBuildings type = battleBuildingOf((*army.buildings_Type)[i]);
        const int size = getBuildingSize(type);
        const bool isInside = (*army.buildings_X)[i] + size <= kMapSize && (*army.buildings_Y)[i] + size <= kMapSize;
        if (!isInside) return "Building " + std::to_string(i) + " is outside of the map";
        if (!isBattleBuilding(toInt(type))) return "Building " + std::to_string(i) + " has an unknown type";
    }
    return {};
}

}

std::string findFault(const BattleSetup& setup)
{
    const int mapID = setup.defenders.armyMapID;
    // An ID without a name is valid: the battle then takes place on open ground. A named setup must be in the file.
    const bool isSetupMissing = !SBattleMapDefinitions::getMapSetupName(mapID).empty() &&
                                !SBattleMapDefinitions::getUnitDefinitions(mapID).has_value();
    if (randomValues().empty() || isSetupMissing) return "The battle rules are missing or damaged";
    // The countdown and the slow mode may be 0, but the battle and its inactivity limit need at
    // least one tick.
    if (setup.battleTicks < 1 || setup.inactivityTicks < 1 || setup.countdownTicks < 0 || setup.slowmodeCount < 0)
        return "The battle has no duration";
    if (setup.formations.size() > kMaxFormations) return "The legion has too many formations";
    if (elementsOf(setup.tacticals).size() > kMaxInputs) return "There are too many inputs";

    const auto cohorts = elementsOf(setup.defenders.cohorts);
    if (cohorts.size() > kMaxDefendingCohorts) return "The defending army has too many cohorts";
    for (size_t i = 0; i < cohorts.size(); ++i)
        if (const std::string fault = checkCohort(cohorts[i]); !fault.empty())
            return "Defending cohort " + std::to_string(i) + " " + fault;
    return checkBuildings(setup.defenders);
}

}

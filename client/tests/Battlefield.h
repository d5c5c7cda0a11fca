#pragma once

#include "battle/Cell.h"
#include "battle/forts/FortItems.h"
#include "client/ClientParts.h"
#include "model/rules/TacticalPowers.h"

#include <gtest/gtest.h>

/// The input that places the legate at the attacker's edge of the battlefield.
inline TacticalSetup placementOfLegate()
{
    return {.powerType = eTacticalPowers::place_centurion,  // the legate's name in records
            .x = 5 * battle::kInputUnits,
            .y = 60 * battle::kInputUnits};
}

/// Destroys all items of a fort but the first, the legate.
inline void destroyItems(CityDefenseSetups_Forts& fort)
{
    battle::generateItemList(fort);
    for (size_t i = 1; i < fort.itemList->size(); ++i)
        (*fort.itemList)[i].damage.assign(kTroopsWithDamage, kFullDamage);
    battle::packDamage(fort);
}

/// Places the legate and all cohorts side by side, facing the enemy.
inline void placeCohorts(ClientBattles& battles)
{
    constexpr int kLegateX = 26 * battle::kInputUnits;
    constexpr int kDistance = 6 * battle::kInputUnits;
    constexpr int kY = 52 * battle::kInputUnits;
    // A copy, since each placement changes the list.
    for (const CohortPlacementGroup& group : std::vector(battles.cohortPlacementGroups())) {
        const TacticalSetup cohort{.powerType = placementOf(group.cohortID),
                                   .objectID = group.cohortID,
                                   .x = kLegateX + kDistance * (group.cohortID + 1),  // the legate has the ID -1
                                   .y = kY};
        EXPECT_TRUE(battles.AddPlacementOrTacticIfValid(cohort));
    }
}

/// Fights the rest of the battle. The server's answer arrives with the next updates of the client.
inline void autoResolve(ClientBattles& battles)
{
    battles.map.fastResolve = true;
    constexpr int kFramesToTheEnd = 5;  // the first one decides the battle, which runs on for a moment after a victory
    for (int frame = 0; frame < kFramesToTheEnd; ++frame) battles.update(0.1);
}

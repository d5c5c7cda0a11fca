#include "base/Find.h"
#include "model/rules/Legions.h"
#include "world/World.h"
#include "world/empire/Sections.h"

#include <algorithm>

std::ranges::subrange<std::vector<Legion>::const_iterator> legionsOf(const World& world, int64_t userID)
{
    return std::ranges::equal_range(world.places.legions, userID, {}, &Legion::UserID);  // sorted by player
}

static void addLegion(const Legion& legion, EmpireChanges& changes)
{
    // Without cohorts and forts, which the file doesn't contain and which take long to copy.
    Legion& entry = changes.legions.emplace_back();
    static_cast<MapMovementObject&>(entry) = legion;
    entry.UserID = legion.UserID;
    entry.legionID = legion.legionID;
    entry.legionNameID = legion.legionNameID;
    entry.hostile = legion.hostile;
    entry.healthPercent = legion.healthPercent;
    entry.fortHealthPercent = legion.fortHealthPercent;
    entry.maxCohorts = legion.maxCohorts;
    entry.AllianceID = legion.AllianceID;
    entry.battleLockTimeout = legion.battleLockTimeout;
    entry.empireEnemyLegionID = legion.empireEnemyLegionID;
    // A legion inside a city has no place on the map. `startShard` tells the city's residents that it attacks them.
    if (isAttackingCity(legion)) entry.startShard = legion.currentShard;
}

void addLegions(World& world, EmpireChanges& changes)
{
    for (const int64_t userID : world.empireNews.changedPlayers)
        for (const Legion& legion : legionsOf(world, userID)) addLegion(legion, changes);
}

void addExplorers(World& world, EmpireChanges& changes)
{
    for (const auto& [userID, shown] : world.empireNews.shownPlayers) append(changes.explorers, shown.explorers);
}

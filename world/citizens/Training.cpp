/*
 * Once a day, trainTroops() brings a resident's war studies and rank up to date first, then the
 * plans of all forts, and last the legions at home, each through fillRanks(). The stored records
 * change even while the city isn't awake. Then just the forts and markers shown on its map are
 * left as they are.
 */
#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "model/rules/Legions.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Turn.h"
#include "world/players/Progress.h"
#include "world/war/Forts.h"
#include "world/war/Legions.h"

void fillRanks(const Player& citizen, Legion& legion)
{
    const std::vector<TroopTypes> troops = troopsOf(citizen);
    // fillCohort() below indexes the formations by troop, so the cohorts must be fitted first.
    // Five troops give a barracks rank of 4.
    fitCohorts(legion, /*barracksRank=*/int(troops.size()) - 1);
    for (size_t i = 0; i < troops.size(); ++i) fillCohort((*legion.formations)[i], troops[i]);
    battle::makeMissingFort(legion);
    legion.legionFortPlans->damageData.reset();
    legion.healthPercent = legion.fortHealthPercent = 100;
}

/// Brings the citizen's forts and legions up to the rank once a day, and repairs them. Legions on the march are filled
/// when they come home.
void trainTroops(Turn& turn)
{
    World& world = turn.world;
    Citizen& citizen = turn.citizen;
    const int64_t homeID = homeOf(citizen);
    if (homeID < 1) return;
    turn.everyDays(1, "training", [&] {
        const City* home = world.cities.findAwake(homeID);
        // Returning false during a fight leaves the day unrecorded, so the next turn tries again.
        if (home && battle::isInFight(home->shard, citizen, world.now())) return false;
        studyWar(citizen);
        copyRankAndAbilities(world, citizen);
        for (CityDefenseSetups_Forts& fort : citizen.forts) {
            fort.setupData = battle::writeFortPlan(fortPlanOf(citizen));
            fort.damageData.reset();
        }
        if (home) showForts(world, citizen, homeID);
        for (Legion& legion : citizen.legions)
            if (isAtHome(legion)) {
                fillRanks(citizen, legion);
                if (home) updateMarker(world, citizen, legion.legionID);
            }
        return true;
    });
}

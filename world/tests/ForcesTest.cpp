#include "world/citizens/Forces.h"

#include "battle/Rows.h"
#include "battle/forts/FortArmy.h"
#include "battle/forts/FortDeeds.h"
#include "battle/forts/FortItems.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/WorldSettings.h"

#include <gtest/gtest.h>

namespace {

/// An army of a player or a simulated citizen.
struct Side {
    Player owner;
    std::vector<TroopTypes> troops;
    std::vector<CityDefenseItem> fort;

    std::vector<Cohort_FormationSetup> cohorts() const
    {
        std::vector<Cohort_FormationSetup> cohorts;
        for (const TroopTypes type : troops)
            fillCohort(cohorts.emplace_back(Cohort_FormationSetup{.setupID = int64_t(cohorts.size()) + 1}), type);
        return cohorts;
    }
};

Side neighbour(int rank, int ranksForALevel = kRanksForALevel)
{
    Side side;
    side.owner.rank = rank;
    studyWar(side.owner, ranksForALevel);
    side.troops = troopsOf(side.owner);
    side.fort = fortPlanOf(side.owner);
    return side;
}

/// A player of the same rank who studies war a little more than the neighbours.
Side goodPlayer(int rank) { return neighbour(rank, 8); }

/// A player who has hardly studied war, recruits few and cheap troops, and leaves the fort as it is.
Side carelessPlayer(int rank)
{
    Side side = neighbour(rank, 16);
    side.troops.resize(side.troops.size() * 3 / 5);
    for (TroopTypes& type : side.troops)
        if (type != TroopTypes::RangedArcher) type = rank < 150 ? TroopTypes::Rabble : TroopTypes::LightInfantry;
    side.fort = battle::defaultCityPlans();
    return side;
}

/// Returns whether the attacker wins with all cohorts placed in rows and without tactical powers.
bool wins(const Side& attacker, const Side& defender)
{
    const CityDefenseSetups_Forts fort{.setupData = battle::writeFortPlan(defender.fort)};
    const battle::BattleSetup setup{.defenders = battle::armyOfFort(fort, defender.owner.researches),
                                    .formations = attacker.cohorts(),
                                    .attackersResearch =
                                        getAttackerResearchesFromResearchList(attacker.owner.researches),
                                    .countdownTicks = 0};
    const auto battle = battle::setUpBattle(setup).battle;
    if (!battle) return false;
    battle::placeAll(*battle, /*tacticalPoints=*/100, /*isCaptainInFront=*/false);
    while (!battle->gameOver()) battle->update();
    return battle->gameOver() == battle::kAttacker;
}

TEST(Forces, aPlayerOfTheSameRankWhoPlaysWellWins)
{
    for (const int rank : {20, 40, 60, 100, 160, 250, 400}) {
        const Side opponent = neighbour(rank);
        EXPECT_EQ(battle::checkFortPlan(opponent.fort, opponent.owner, /*isLegion=*/false), kAccepted) << rank;
        EXPECT_TRUE(wins(goodPlayer(rank), opponent)) << rank;
        EXPECT_FALSE(wins(carelessPlayer(rank), opponent)) << rank;
        EXPECT_TRUE(wins(opponent, carelessPlayer(rank))) << rank;
    }
}

/// A player's friend and rival follow up to the highest ranks.
TEST(Forces, noRankHasMoreCohortsThanALegionHolds) { EXPECT_EQ(neighbour(1000).troops.size(), size_t(kMaxCohorts)); }

TEST(Forces, onlyHighRanksRaidForGlory)
{
    for (const int rank : {60, 99, 100})
        EXPECT_EQ(isResearchTypeResearched(neighbour(rank).owner.researches, Researches::CityAttack_GloryRaid),
                  rank >= 100)
            << rank;
}

}

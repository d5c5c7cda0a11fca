/*
 * Measures how long the client needs for one frame of a large battle, with its simulation step and
 * its drawing taken together. openGreatBattle assembles both armies and opens them as a test
 * battle. The test then starts the fight, places the attackers by the same inputs that orders use,
 * and collects one time per frame for the median.
 */
#include "base/tests/Speed.h"
#include "battle/Cell.h"
#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Legions.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"
#include "screens/battle/map/BattleMapView.h"
#include "ui/tests/Desk.h"

namespace {

// Cohorts of four soldiers
constexpr int kAttackingCohorts = 16;
// With four soldiers in each cohort, 16 * 4 + 134 * 4 makes 600.
constexpr int kDefendingCohorts = 134;

// At 1/60 s each, these frames cover ten seconds of battle.
constexpr int kFrames = 600;

bool openGreatBattle(ClientBattles& battles)
{
    Legion legion{.legionID = 1};
    auto& formations = legion.formations.emplace();
    for (int i = 0; i < kAttackingCohorts; ++i)
        fillCohort(formations.emplace_back(), i % 3 ? TroopTypes::Legionary : TroopTypes::RangedArcher);
    ShardArmy_Army army = emptyArmy();
    constexpr int kAnyBattlefield = 46;
    army.armyMapID = kAnyBattlefield;
    for (int i = 0; i < kDefendingCohorts; ++i) {
        eTroopType type = i % 4 ? eTroopType::germanicLightInf : eTroopType::germanicArcher;
        if (i == 0) type = eTroopType::germanicChief;  // the defenders need a chief
        // Twenty cohorts stand in a row, three cells apart, and the rows are four cells apart.
        // Cohort 133 is in column 13 of row 6, at x = 2 + 39 = 41 and y = 18 + 24 = 42.
        addCohort(army, uint8_t(type), uint8_t(2 + i % 20 * 3), uint8_t(18 + i / 20 * 4), /*level=*/20);
    }
    constexpr int kHighLevel = 20;
    const std::vector<int32_t> researchLevels(kAttackerResearches, kHighLevel);
    return battles.openTest(army, legion, researchLevels, /*tacticalPoints=*/0);
}

// GoogleTest skips names that begin with DISABLED_ unless it is told to run them too.
TEST(Speed, DISABLED_sixHundredSoldiers)
{
    Desk desk;
    ClientBattles& battles = desk.client.battles;
    ASSERT_TRUE(openGreatBattle(battles)) << desk.warnings;
    BattleMapView view(battles.map, battles.currentArmy(), *battles.currentSetupLegion().formations,
                       desk.view.contentItem());
    view.setSize({1920, 1080});
    view.lookAtDeployment();
    view.moveCamera().jumpTo({{32, 36}, view.camera().farthest, /*yaw=*/135, /*tilt=*/45});  // the whole field
    battles.DoBattle();
    for (int i = 0; i < kAttackingCohorts; ++i) {
        // Twelve cohorts fit into a row: cohort 15 goes to the cell (17, 52).
        const TacticalSetup input{.powerType = placementOf(i),
                                  .objectID = i,
                                  .x = (2 + i % 12 * 5) * battle::kInputUnits,
                                  .y = (50 + i / 12 * 2) * battle::kInputUnits};
        battles.AddPlacementOrTacticIfValid(input);
    }
    ASSERT_GE(battles.map.defenders.size(), 500u);

    std::vector<Milliseconds> times;
    size_t maxSoldiers = 0;
    for (int frame = 0; frame < kFrames; ++frame) {
        times.push_back(durationOf([&] {
            battles.update(1 / 60.0);
            view.drawFrame(1 / 60.0, battles.currentBattle()->gameTick(), /*isFirstTroopPlaced=*/true);
        }));
        // Counted outside of the measured lambda, so that it doesn't add to the frame's time.
        maxSoldiers = std::max(maxSoldiers, battles.map.attackers.size() + battles.map.defenders.size());
    }
    checkMedian("client: 600 soldiers, a frame", 4, std::move(times));
    EXPECT_GE(maxSoldiers, 580u);
    EXPECT_FALSE(battles.map.gameOver()) << "the frames are measured during the fight";
}

}

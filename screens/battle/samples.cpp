/*
 * Registers ready-made battles by name, so that the battle screen can be opened in many states
 * without playing up to them. Some open a battle through openTest(). The others use openReport(),
 * which fights a battle to its end without showing it and hands the resulting report to the
 * client. The setup given to that fight is also the one stored in the report, so both describe the
 * same battle.
 */
#include "battle/Rows.h"
#include "battle/TestArmy.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "model/city/Threats.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"
#include "model/rules/Legions.h"
#include "model/rules/TacticalPowers.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

// Maps of the enemy's armies
constexpr int kCampMap = 46;
constexpr int kFortMap = 516;

/// An army of five hundred troops in seven rows, to see whether a large battle is still readable.
ShardArmy_Army greatArmy()
{
    ShardArmy_Army army = emptyArmy();
    army.armyMapID = kCampMap;
    constexpr int kCohortsPerRow = 18;
    // 7 * 18 = 126 cohorts, which at four men each make 504 troops.
    for (int i = 0; i < 7 * kCohortsPerRow; ++i) {
        constexpr eTroopType kTypes[] = {eTroopType::germanicLightInf, eTroopType::germanicWarrior,
                                         eTroopType::germanicArcher};
        // Without a captain they give up at once.
        const eTroopType type = i == 0 ? eTroopType::germanicChief : kTypes[i / kCohortsPerRow % 3];
        // Cohort 20 is in row 1 and column 2: a germanicWarrior at x = 4 + 2 * 3 = 10 and y = 18 +
        // 1 * 4 = 22. The last column is at 55 and the last row at 42, so both fit into a byte.
        addCohort(army, uint8_t(type), uint8_t(4 + i % kCohortsPerRow * 3), uint8_t(18 + i / kCohortsPerRow * 4),
                  /*level=*/8);
    }
    return army;
}

/// Opens a battle that can be fought to its end.
void openBattle(ui::UICanvasManager& canvas, const std::optional<ShardArmy_Army>& enemy, int researchLevel)
{
    Legion legion{.legionID = 1};
    auto& cohorts = legion.formations.emplace();
    using enum TroopTypes;
    for (const TroopTypes type : {Legionary, Legionary, Legionary, LightInfantry, LightInfantry, RangedArcher,
                                  RangedArcher, HeavyCavalry, RangedVelite, Sapper})
        fillCohort(cohorts.emplace_back(), type);
    // The last cohort is the one of type Sapper, and it has to be filled by the loop before it can
    // be reduced.
    cohorts.back().currentOccupancy = 2;  // a cohort with losses
    constexpr int kTacticalPoints = 40;
    // One entry for each of the attacker's researches, all at the same level.
    const std::vector<int32_t> researches(kAttackerResearches, researchLevel);
    // If the map yields no army, nothing opens.
    if (enemy) canvas.client.battles.openTest(*enemy, legion, researches, kTacticalPoints);
}

std::vector<int32_t> researchesOf(const battle::TestArmy& army)
{
    return {army.researches.begin(), army.researches.end()};
}

/// Fights a battle and opens its report.
void openReport(ui::UICanvasManager& canvas, const battle::TestArmy& army, const std::optional<ShardArmy_Army>& enemy)
{
    const battle::BattleSetup setup{.defenders = enemy.value_or(ShardArmy_Army()),
                                    .formations = army.createFormations(),
                                    .attackersResearch = researchesOf(army),
                                    .countdownTicks = 0};
    constexpr double kTacticalPoints = 100;  // enough for all cohorts
    const auto battle = battle::setUpBattle(setup).battle;
    // If the setup yields no battle, no report opens.
    if (!battle) return;
    // The troops are placed before the first update. The loop then runs until gameOver() returns
    // something other than zero, which tells the winner.
    battle::placeAll(*battle, kTacticalPoints, /*isCaptainInFront=*/false);
    while (!battle->gameOver()) battle->update();
    Report_Battle report;
    const bool hasAttackerWon = battle->gameOver() == battle::kAttacker;
    report.reportType =
        hasAttackerWon ? ReportTypes::Battle_Win_Attack_Vs_Legion : ReportTypes::Battle_Lose_Attack_Vs_Legion;
    report.armySetupData = ToArray(setup.defenders);
    report.attackerDefs = setup.formations;
    report.attackTroopResearch = setup.attackersResearch;
    report.tacticals = battle->tacticals();
    // A defeat leaves the reward fields at their defaults. The three lists run in parallel: of the
    // wood 40 out of 65 are received, of the wine all 12.
    if (hasAttackerWon) {
        report.prestigeReward = 120;
        report.coinReward = 350;
        report.randomRewardTypes.emplace({Commodities::Wood, Commodities::Wine});
        report.randomRewardAmounts = std::vector{40, 12};
        report.randomRewardFullAmounts = std::vector{65, 12};  // no room for some of the wood
    }
    canvas.client.battles.startFromReport(report, /*cameFromShard=*/true);
}

}

void samples_battle(ui::Samples& samples)
{
    using battle::SBattleMapDefinitions::createShardArmy;
    samples.add("PnlBattleMap, a camp", [](ui::UICanvasManager& canvas) {
        openBattle(canvas, createShardArmy(kCampMap), /*researchLevel=*/12);
    });
    samples.add("PnlBattleMap, a fort", [](ui::UICanvasManager& canvas) {
        openBattle(canvas, createShardArmy(kFortMap), /*researchLevel=*/30);
    });
    samples.add("PnlBattleMap, a great army",
                [](ui::UICanvasManager& canvas) { openBattle(canvas, greatArmy(), /*researchLevel=*/45); });
    samples.add("PnlBattleMap, the city watch", [](ui::UICanvasManager& canvas) {
        // All researches start at level 0, and the generator and the battle get the same vector.
        std::vector<int32_t> researches(kAttackerResearches);
        const auto watch = generateCityWatchLegion(/*shardID=*/1, {.totalLevels = 1, .numCohorts = 1}, researches);
        const auto enemy = createShardArmy(kCampMap);
        // Both are optional, so the sample does nothing if either of them is absent.
        if (watch && enemy) canvas.client.battles.openTest(*enemy, *watch, researches, /*tacticalPoints=*/20);
    });
    for (const size_t index : {0, 4, 9, 10}) {  // from the first camp to the last, and an army of velites only
        const battle::TestArmy& army = battle::readyArmies()[index];
        // The name counts from 1, so index 4 appears as army 5.
        samples.add("PnlBattleMap, army " + std::to_string(index + 1), [&army](ui::UICanvasManager& canvas) {
            const Legion legion{.legionID = 1, .formations = army.createFormations()};
            canvas.client.battles.openTest(army.enemy().value_or(ShardArmy_Army()), legion, researchesOf(army),
                                           /*tacticalPoints=*/20);
        });
    }
    const auto armies = battle::readyArmies();
    // This army fights its own enemy. Unlike the two samples below, this one leaves fastResolve as
    // it is.
    samples.add("PnlBattleMap, a report",
                [armies](ui::UICanvasManager& canvas) { openReport(canvas, armies[4], armies[4].enemy()); });
    // Both fight the enemy of armies[4], which only the much stronger armies[9] defeats.
    for (const auto& [name, index] : {std::pair("victory", 9), {"defeat", 4}})
        samples.add(std::string("PnlBattleMap, ") + name, [armies, index](ui::UICanvasManager& canvas) {
            openReport(canvas, armies[index], armies[4].enemy());
            canvas.client.battles.map.fastResolve = true;  // shows the result at once
        });
}

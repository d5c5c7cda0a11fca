#include "battle/Rows.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"
#include "model/rules/Troops.h"
#include "screens/battle/PnlBattleMap.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// Five hundred men: whoever draws a battle wants to see whether it can still be read.
ShardArmy_Army greatArmy()
{
    ShardArmy_Army army;
    army.armyMapID = 46;
    auto& cohorts = army.cohorts.emplace();
    for (int i = 0; i < 126; ++i) {
        ShardArmy_Cohorts& cohort = cohorts.emplace_back();
        constexpr eTroopType kTypes[] = {eTroopType::germanicLightInf, eTroopType::germanicWarrior,
                                         eTroopType::germanicArcher};
        cohort.cohortID = uint8_t(i);
        // Without somebody who leads them they give up at once.
        cohort.type = uint8_t(toInt(i == 0 ? eTroopType::germanicChief : kTypes[i / 18 % 3]));
        cohort.level = 8;
        cohort.x = uint8_t(4 + i % 18 * 3), cohort.y = uint8_t(18 + i / 18 * 4);
    }
    return army;
}

/// A battle that can be fought from here to its end.
void openBattle(ui::UICanvasManager& canvas, const std::optional<ShardArmy_Army>& camp, int level)
{
    Legion legion;
    legion.legionID = 1;
    auto& cohorts = legion.formations.emplace();
    using enum TroopTypes;
    for (const TroopTypes type : {Legionary, Legionary, Legionary, LightInfantry, LightInfantry, RangedArcher,
                                  RangedArcher, HeavyCavalry, RangedVelite, Sapper}) {
        Cohort_FormationSetup& cohort = cohorts.emplace_back();
        cohort.troopType = type;
        cohort.currentOccupancy = getFormationNumTroops(eTroopType(toInt(type)));
    }
    cohorts.back().currentOccupancy = 2;
    if (camp) canvas.client.battles.openTest(*camp, legion, std::vector<int32_t>(20, level), 40);
}

/// An army ready to fight: its cohorts, how far they are researched, and whom they meet. Each is a whole step in the
/// life of a legion, from its first camp to its last.
struct Preset {
    const char* name;
    std::vector<int> cohorts;
    std::vector<int32_t> researches;  // by troop type and tactical power
    battle::MapSetupTypes enemy;
    int level;
};
const Preset presets[] = {
    {"rank 8", {1, 1}, {0, 2, 0, 0, 0, 0, 1, 0, 4, 0, 0, 0, 0, 0, 3, 2, 0, 0, 0, 1}, battle::MapSetupTypes::Army, 5},
    {"rank 50",
     {2, 2, 2, 2, 4, 4},
     {0, 13, 9, 0, 2, 0, 11, 0, 14, 0, 0, 0, 0, 5, 17, 13, 5, 1, 7, 9},
     battle::MapSetupTypes::Hut,
     19},
    {"rank 1000",
     {12, 12, 12, 12, 12, 12, 9, 9, 13, 13, 13, 13, 5, 5, 5, 5},
     {0, 30, 30, 30, 30, 30, 30, 0, 30, 30, 0, 0, 30, 30, 30, 30, 30, 30, 30, 30},
     battle::MapSetupTypes::Hut,
     50},
    {"velites only",
     std::vector(16, 9),
     {0, 2, 0, 0, 0, 0, 1, 0, 4, 30, 0, 0, 0, 0, 30, 30, 30, 30, 30, 30},
     battle::MapSetupTypes::Army,
     5},
};

Legion legionOf(const Preset& preset)
{
    Legion legion;
    legion.legionID = 1;
    auto& cohorts = legion.formations.emplace();
    for (const int type : preset.cohorts) {
        cohorts.emplace_back().troopType = TroopTypes(type);
        cohorts.back().currentOccupancy = getFormationNumTroops(eTroopType(type));
    }
    return legion;
}

ShardArmy_Army enemyOf(const Preset& preset)
{
    using namespace battle::SBattleMapDefinitions;
    return createShardArmy(getMapSetupID(preset.level - 1, preset.enemy, 0, eRace::Germanic))
        .value_or(ShardArmy_Army());
}

/// It was fought before; now it is looked at.
void openReport(ui::UICanvasManager& canvas, const Preset& preset)
{
    battle::BattleSetup setup;
    setup.defenders = enemyOf(preset);
    setup.formations = *legionOf(preset).formations;
    setup.attackersResearch = preset.researches;
    setup.countdownTicks = 0;
    const auto battle = battle::setUpBattle(setup).battle;
    if (!battle) return;
    battle::placeAll(*battle, int(setup.formations.size()), 100, false);
    while (!battle->gameOver()) battle->update();
    Report_Battle report;
    report.reportType =
        battle->gameOver() == 1 ? ReportTypes::Battle_Win_Attack_Vs_Legion : ReportTypes::Battle_Lose_Attack_Vs_Legion;
    report.armySetupData = ToArray(setup.defenders);
    report.attackerDefs = setup.formations;
    report.attackTroopResearch = setup.attackersResearch;
    report.tacticals = battle->tacticals();
    canvas.client.battles.startFromReport(report, true);
}

}

void samples_battle(ui::Samples& samples)
{
    using battle::SBattleMapDefinitions::createShardArmy;
    samples.add("PnlBattleMap, a camp",
                [](ui::UICanvasManager& canvas) { openBattle(canvas, createShardArmy(46), 12); });
    samples.add("PnlBattleMap, a fort",
                [](ui::UICanvasManager& canvas) { openBattle(canvas, createShardArmy(516), 30); });
    samples.add("PnlBattleMap, a great army", [](ui::UICanvasManager& canvas) { openBattle(canvas, greatArmy(), 45); });
    for (const Preset& preset : presets)
        samples.add(std::string("PnlBattleMap, ") + preset.name, [&preset](ui::UICanvasManager& canvas) {
            canvas.client.battles.openTest(enemyOf(preset), legionOf(preset), preset.researches, 20);
        });
    samples.add("PnlBattleMap, a report", [](ui::UICanvasManager& canvas) { openReport(canvas, presets[1]); });
}

#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "model/rules/Troops.h"
#include "screens/battle/PnlBattleMap.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// A battle that can be fought from here to its end.
void openBattle(ui::UICanvasManager& canvas, int mapID, int level)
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
    const auto camp = battle::SBattleMapDefinitions::createShardArmy(mapID);
    if (camp) canvas.client.battles.openTest(*camp, legion, std::vector<int32_t>(20, level), 40);
}

}

void samples_battle(ui::Samples& samples)
{
    samples.add("PnlBattleMap, a camp", [](ui::UICanvasManager& canvas) { openBattle(canvas, 46, 12); });
    samples.add("PnlBattleMap, a fort", [](ui::UICanvasManager& canvas) { openBattle(canvas, 516, 30); });
}

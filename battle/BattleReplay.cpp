#include "battle/BattleReplay.h"

#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"
#include "model/rules/Troops.h"

namespace battle {

std::optional<BattleSetup> setupFromReport(const Report_Battle& report, const GameSettingsDataCore& settings)
{
    const auto defenders = FromArray(elementsOf(report.armySetupData));
    if (!defenders) return {};
    BattleSetup setup;
    applyWorldSettings(setup, settings);
    setup.defenders = *defenders;
    setup.defenderCards = report.defenderCards;
    setup.formations = report.attackerDefs;
    setup.attackersResearch = report.attackTroopResearch;
    // The list of attackers begins with their legate; only a city watch has no legate. If the list is empty, a legate
    // is assumed.
    setup.hasLegate =
        report.startingAttackers.empty() || isTroopTypeACaptain(report.startingAttackers.front().troopType);
    setup.barbsAttacking = report.barbsAttacking;
    setup.ftueBattle = report.ftueBattle;
    setup.countdownTicks = 0;
    setup.FIXUP_ChargeOverridesShields = report.FIXUP_ChargeOverridesShields;
    setup.FIXUP_ArcherDamage = report.FIXUP_ArcherDamage;
    setup.tacticals = report.tacticals;
    setup.slowmodeCount = report.slowmodeCount;
    setup.fromClientBattleReport = true;
    return setup;
}

}

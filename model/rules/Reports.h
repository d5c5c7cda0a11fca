#pragma once

#include "model/rules/ReportEnums.h"

/// None for types that belong nowhere.
ReportSections getReportSection(ReportTypes type);

constexpr bool isBattleReport(ReportTypes type)
{
    return type >= ReportTypes::BATTLE_REPORTS_START && type < ReportTypes::BATTLE_REPORTS_END;
}
/// Whether the report's owner has won, as attacker or as defender.
bool isBattleReportWin(ReportTypes type);
/// Another player has taken something from the report's owner.
bool isRobbery(ReportTypes type);
/// Barbarians have taken a place from his city: it belongs to nobody.
bool isReclaim(ReportTypes type);
/// It has lost a place, to them or to another city.
bool isLossOfPlace(ReportTypes type);

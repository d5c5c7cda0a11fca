#pragma once

#include "model/rules/ReportEnums.h"

// clang-format off

/// What is told besides, under numbers that were free. Of an office, `reportData3` is 1 for who leads, 0 for a deputy.
/// Of a donation, `reportData1` is the building's type, `reportData2` its new level, `dataString` all who donated.
ENUM(MoreReportTypes,
    Stronghold_Lawless = 5019,
    City_OfficeGained = 5030, City_OfficeLost, City_DonationUsed,
    Capital_Claim_Attack_Fail = 5053, Capital_Claim_Defend_Success, Place_Has_Barbs, Place_Besieged,
    Alliance_ApplicationRefused = 6011,
    House_ApplicationRefused = 6104)

// clang-format on

constexpr ReportTypes typeOf(MoreReportTypes type) { return ReportTypes(toInt(type)); }
/// As the texts know it.
std::string_view nameOfReport(ReportTypes type);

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
bool isLossOfLegion(ReportTypes type);  // another player has beaten it

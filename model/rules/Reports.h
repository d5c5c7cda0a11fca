#pragma once

#include "model/rules/ReportEnums.h"

struct ReportHeader;

// clang-format off

/// Additional reports under unused numbers. For offices, `reportData3` is 1 for the leader and 0 for a deputy. For
/// donations, `reportData1` is the building type, `reportData2` its new level, and `dataString` lists the donors. For an
/// attack on a city that has ended without a battle, `reportData1` is the returned price. When a friend has beaten the
/// attacker, `dataString` names the latter.
ENUM(MoreReportTypes,
    CityAttack_TargetGone = 4025, CityAttack_HomeGone, CityAttack_TimeIsUp, CityAttack_MovedThere,
    CityAttack_BeatenByFriend,
    Stronghold_Lawless = 5019,
    City_OfficeGained = 5030, City_OfficeLost, City_DonationUsed,
    Capital_Claim_Attack_Fail = 5053, Capital_Claim_Defend_Success, Place_Has_Barbs, Place_Besieged,
    SacredSpace_TimeIsUp,
    Alliance_ApplicationRefused = 6011,
    House_ApplicationRefused = 6104)

// clang-format on

constexpr ReportTypes typeOf(MoreReportTypes type) { return ReportTypes(type); }
/// The name that the texts use.
std::string_view nameOfReport(ReportTypes type);
/// Returns whether the value is a report. Others, with names in capitals, mark where a group begins or ends.
bool isReport(ReportTypes type);

/// Returns None for types without a section.
ReportSections getReportSection(ReportTypes type);

constexpr bool isBattleReport(ReportTypes type)
{
    return type >= ReportTypes::BATTLE_REPORTS_START && type < ReportTypes::BATTLE_REPORTS_END;
}
/// Returns whether the report's owner has won, as attacker or defender.
bool isBattleReportWin(ReportTypes type);
/// Returns whether another player has taken something from the report's owner.
bool isRobbery(ReportTypes type);
/// Returns whether barbarians have retaken a place that the owner's city held. Nobody owns it now.
bool isReclaim(ReportTypes type);
/// Returns whether the owner's city has lost a place to barbarians or to another city.
bool isLossOfPlace(ReportTypes type);
bool isGainOfPlace(ReportTypes type);  // by a claim
/// Returns whether a place of the owner's city is in danger.
bool isThreat(ReportTypes type);
bool isLossOfLegion(ReportTypes type);  // defeated by another player
/// Returns whether the owner has lost an office, a seat, the place in an alliance or a suburb. All reports of an
/// eviction count, also of one that was dropped: a player who was away only reads the latest.
bool isLossOfOffice(ReportTypes type);
bool isLossOfSuburb(ReportTypes type);  // the game tells of it without the report
/// Returns whether another player has sent the report on to its present owner.
bool isForwarded(const ReportHeader& report);

#include "model/rules/Reports.h"

#include "base/Find.h"
#include "model/records/CommonReturnData.h"

#include <algorithm>

using enum ReportTypes;

ReportSections getReportSection(ReportTypes type)
{
    // Each section includes its start, but not its end.
    struct Section {
        ReportSections section;
        ReportTypes start;
        ReportTypes end;
    };
    constexpr Section kSections[] = {
        {ReportSections::Attacks, BATTLE_REPORTS_START, BATTLE_REPORTS_ATTACKS_END},
        {ReportSections::Defences, BATTLE_REPORTS_DEFENSE_START, BATTLE_REPORTS_END},
        {ReportSections::Senate, SENATE_REPORTS_START, SENATE_REPORTS_END},
        {ReportSections::Cards, CARD_REPORTS_START, CARD_REPORTS_END},
        {ReportSections::Research, RESEARCH_REPORTS_START, RESEARCH_REPORTS_END},
        {ReportSections::CityAttacks, CITYATTACKS_REPORTS_START, CITYATTACKS_REPORTS_END},
        {ReportSections::City, CITY_REPORTS_START, CITY_REPORTS_END},
        {ReportSections::Alliances, ALLIANCES_REPORTS_START, ALLIANCES_REPORTS_END},
        {ReportSections::BarbBuildingAttacks, BARB_BUILDING_ATTACKS_REPORTS_START, BARB_BUILDING_ATTACKS_REPORTS_END},
        {ReportSections::TaxCollectors, TAX_COLLECTORS_START, TAX_COLLECTORS_END},
    };
    for (const auto& [section, start, end] : kSections)
        if (type >= start && type < end) return section;
    return ReportSections::None;
}

std::string_view nameOfReport(ReportTypes type)
{
    const std::string_view name = nameOf(type);
    return name.empty() ? nameOf(MoreReportTypes(type)) : name;
}

bool isReport(ReportTypes type)
{
    return std::ranges::any_of(nameOfReport(type), [](char c) { return c >= 'a' && c <= 'z'; });
}

bool isBattleReportWin(ReportTypes type)
{
    constexpr ReportTypes kWins[] = {
        Battle_Win_Attack_Vs_Legion,
        Battle_Win_Attack_Vs_Barbarian,
        Battle_Win_Attack_Vs_EnemyBuilding,
        Battle_Win_Attack_Vs_BarbarianHut,
        Battle_Win_Attack_CityWatch_Vs_Barbarian,
        Battle_Win_Attack_CityWatch_Vs_Legion,
        Battle_Win_Attack_Vs_Empire_Raid,
        Battle_Win_Attack_Vs_Empire_Invasion,
        Battle_Win_Attack_Vs_TreasureCamp,
        Battle_Win_Defense_Vs_Legion,
        Battle_Win_DefenseAsBuilding_Vs_Legion,
        Battle_Win_Defense_Vs_Barbarian,
        Battle_Win_DefenseAsBuilding_Vs_Barbarian,
        Battle_Win_Defense_CityWatch_Vs_Legion,
        Battle_Win_Defense_Vs_Empire_Raid,
        Battle_Win_Defense_Vs_Empire_Invasion,
    };
    return contains(kWins, type);
}

bool isRobbery(ReportTypes type)
{
    return type == CityAttack_Glory_Stolen || type == CityAttack_Vandalized_Buildings ||
           type == CityAttack_ImperialPoints_Stolen || type == CityAttack_PillageCommodities_Stolen ||
           type == CityAttack_Captured_BuildingLost;
}

bool isReclaim(ReportTypes type)
{
    return type == Invasion_Reclaimed_Village ||
           isBetween(type, Invasion_Reclaimed_Capital, Invasion_Reclaimed_Stronghold) ||
           isBetween(type, Raid_Reclaimed_Village, Raid_Reclaimed_Stronghold);
}

bool isLossOfLegion(ReportTypes type) { return type == Battle_Lose_Defense_Vs_Legion; }

bool isLossOfOffice(ReportTypes type)
{
    constexpr ReportTypes kLosses[] = {CityAttack_Captured_CityLost,
                                       Eviction_Started_Target,
                                       Eviction_Cancelled_Target,
                                       Eviction_Evicted_Target,
                                       Eviction_Activity_Cleared_Eviction_Target,
                                       typeOf(MoreReportTypes::City_OfficeLost),
                                       Alliance_LostLeadership,
                                       Alliance_DemotedToMember,
                                       Alliance_Kicked,
                                       Senate_Removed_Cost,
                                       Senate_Removed_Moved,
                                       Senate_Removed_TimedOut};
    return contains(kLosses, type);
}

bool isLossOfSuburb(ReportTypes type)
{
    return type == CityAttack_Captured_CityLost || type == Eviction_Evicted_Target;
}

bool isLossOfPlace(ReportTypes type)
{
    return isReclaim(type) || type == Town_Claim_Defend_Fail || type == Village_Claim_Defend_Fail ||
           type == Strongholds_Claim_Defend_Fail || type == Capital_Claim_Defend_Fail;
}

bool isGainOfPlace(ReportTypes type)
{
    return type == Village_Claim_Attack_Success || type == Town_Claim_Attack_Success ||
           type == Strongholds_Claim_Attack_Success || type == Capital_Claim_Attack_Success;
}

bool isThreat(ReportTypes type)
{
    return type == Town_Has_Barbs || type == typeOf(MoreReportTypes::Place_Has_Barbs) ||
           type == typeOf(MoreReportTypes::Place_Besieged);
}

bool isForwarded(const ReportHeader& report) { return report.reportForwarderUserID > 0; }

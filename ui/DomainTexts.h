#pragma once

#include "client/ClientEnums.h"
#include "model/rules/CityEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/MailEnums.h"
#include "model/rules/ReportEnums.h"

#include <cstdint>
#include <string>

struct Report;

/// The one-line texts of a city's logs, and the names of regions, reports and rankings.
namespace ui {

struct HistoryLine {
    ShardHistoryTypes type{};
    std::string userName{};
    Commodities commodity{};
    int64_t amount = 0;
    std::string buildingName{};
};
std::string ConvertShardHistoryToString(const HistoryLine& line, bool withBuildingName);

/// Who has upgraded what with the donations of whom, of City_DonationUsed.
std::string tellOfDonation(const Report& report);

/// Empty for an event that has no line.
std::string ConvertGloryLogToString(GloryCityInfoEventTypes type);

/// "Inner Empire"; empty for no region.
std::string ConvertProvinceZoneToName(ProvinceZones zone);
/// The same in bold and in the region's colour, dark enough for parchment.
std::string GetProvinceNameColoured(ProvinceZones zone);
/// Where a suburb may be founded or moved to when all regions up to `allowedLevel` are open.
std::string GetStringOfAllowedProvinceLevelsForFounding(int allowedLevel);
std::string GetStringOfAllowedProvinceLevelsForRelocation(int allowedLevel);
/// What a commodity or service is good for; empty for what is neither.
struct CommodityTooltip {
    std::string title{}, body{};
};
CommodityTooltip GetTooltipForCommodity(Commodities commodity);
/// How long a card in play lasts: "2h : 3m : 4s".
std::string GetTimeStringLeftForCard(int64_t seconds);
std::string GetReportsSectionString(ReportSections section);
/// An icon for ui::Icon; empty for no section.
std::string GetReportsCategoryIcon(ReportSections section);
std::string FormatReportString(ReportTypes type);
/// "Lower chamber", "Second ring"; empty for no place.
std::string getSenatePositionName(ClientSenateLocation location);

// The game doesn't use these yet.

/// "Anna collected Bruno's <wood>12": `otherUserName` is empty when it was her own.
std::string ConvertCollectionHistoryToString(const std::string& userName, const std::string& otherUserName,
                                             Commodities commodity, int64_t amount);
std::string ConvertLeaderboardTypeTostring(LeaderboardTypes type);

}

#pragma once

#include "model/rules/CityEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/MailEnums.h"
#include "model/rules/ReportEnums.h"

#include <string>

/// The one-line texts of a city's logs, and the names of regions, reports and rankings.
namespace ui {

/// "Anna collected Bruno's <wood>12": `otherUserName` is empty when it was her own.
std::string ConvertCollectionHistoryToString(const std::string& userName, const std::string& otherUserName,
                                             Commodities commodity, int64_t amount);

struct HistoryLine {
    ShardHistoryTypes type{};
    std::string userName{};
    Commodities commodity{};
    int64_t amount = 0;
    std::string buildingName{};
};
std::string ConvertShardHistoryToString(const HistoryLine& line, bool withBuildingName);

/// Empty for an event that has no line.
std::string ConvertGloryLogToString(GloryCityInfoEventTypes type);

/// "Inner Empire"; empty for no region.
std::string ConvertProvinceZoneToName(ProvinceZones zone);
std::string GetReportsSectionString(ReportSections section);
/// An icon for ui::Icon; empty for no section.
std::string GetReportsCategoryIcon(ReportSections section);
std::string FormatReportString(ReportTypes type);
std::string ConvertLeaderboardTypeTostring(LeaderboardTypes type);

}

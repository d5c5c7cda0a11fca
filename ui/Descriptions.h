#pragma once

#include "client/ClientEnums.h"
#include "model/rules/CityEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/MailEnums.h"
#include "model/rules/ReportEnums.h"
#include "ui/Text.h"

#include <cstdint>
#include <string>

struct Report;
struct ShardHistory;

/// Lines of the city's logs, the names of reports and seats in the senate, and explanations of goods.
namespace ui {

/// Describes what somebody has done for a building. `withBuildingName` only matters for command points that were given
/// against a fire: it adds the name of the building.
std::string ConvertShardHistoryToString(const ShardHistory& entry, bool withBuildingName);

/// Describes a City_DonationUsed report: who has upgraded which building with whose donations.
std::string describeDonation(const Report& report);

/// Returns the text of an event in the glory log; empty if it has none.
std::string ConvertGloryLogToString(GloryCityInfoEventTypes type);

/// Returns a word like "City" or "Stronghold" for the place.
std::string nameOfKind(int64_t shardID);
/// Returns a region's name in bold and in its colour, dark enough for parchment.
std::string GetProvinceNameColoured(ProvinceZones region);
/// Names the regions where a suburb may be founded or moved to, if all regions up to `allowedLevel` are open.
std::string GetStringOfAllowedProvinceLevelsForFounding(int allowedLevel);
std::string GetStringOfAllowedProvinceLevelsForRelocation(int allowedLevel);
/// Returns the "Title" or "Body" of a button's tooltip, when `name` varies. Otherwise loc/texts/Tooltips.h has a
/// function for each.
std::string tooltip(const std::string& name, const char* part);
/// Returns both parts, as hint() joins them.
Text wholeTooltip(const std::string& name);
struct TitledText {
    std::string title;
    std::string body;
};
/// Explains the use of a commodity or service; empty for others.
TitledText GetTooltipForCommodity(Commodities commodity);
std::string GetReportsSectionString(ReportSections section);
/// Returns the name of a place in the senate, "Lower chamber" or "Second ring"; empty for none.
std::string getSenatePositionName(ClientSenateLocation location);
/// Returns the name of a ranking, "Barbarians killed".
std::string ConvertLeaderboardTypeTostring(LeaderboardTypes type);

// Unused part of the agreed interface:

/// Returns "Anna collected Bruno's <wood>12". `otherUserName` is empty if the goods were Anna's own.
std::string ConvertCollectionHistoryToString(const std::string& userName, const std::string& otherUserName,
                                             Commodities commodity, int64_t amount);

}

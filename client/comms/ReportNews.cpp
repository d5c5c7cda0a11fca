#include "client/comms/ReportNews.h"

#include "base/Find.h"
#include "client/comms/ReportsManager.h"
#include "client/player/ClientUserData.h"
#include "model/rules/Reports.h"

#include <algorithm>
#include <set>
#include <utility>

namespace {

bool isDefenceOfPlace(ReportTypes type)
{
    using enum ReportTypes;
    return type == Village_Claim_Defend_Success || type == Town_Claim_Defend_Success ||
           type == Strongholds_Claim_Defend_Success || type == typeOf(MoreReportTypes::Capital_Claim_Defend_Success);
}

/// Returns the kind of news, the most important kind first; -1 for news that can wait in the list of reports.
int importanceOf(ReportTypes type)
{
    const bool isAttackOnLegion = getReportSection(type) == ReportSections::Defences;
    const bool kinds[] = {isRobbery(type) || (isAttackOnLegion && !isBattleReportWin(type)),
                          isLossOfPlace(type),
                          isLossOfOffice(type),
                          isThreat(type),
                          isAttackOnLegion,
                          isGainOfPlace(type),
                          isDefenceOfPlace(type)};
    return indexIn(kinds, true);
}

}

bool wantsAlerts(const ClientUserData& user, ReportSections section)
{
    return user.getNotificationFlag(NotificationStates::Flags::reports) &&
           user.getReportSectionsNotificationFlag(section);
}

std::vector<const ReportHeader*> findImportantNews(const ReportsManager& reports, const ClientUserData& user,
                                                   int64_t newestKnownID)
{
    constexpr size_t kMaxNews = 3;
    std::vector<const ReportHeader*> news;
    std::set<std::pair<ReportSections, int64_t>> knownPlaces;
    for (const ReportHeader* report : reports.getReports(ReportSections::None)) {  // newest first
        if (report->reportID <= newestKnownID) break;
        const ReportSections section = getReportSection(report->reportType);
        const bool isWanted = !report->read && !isForwarded(*report) && wantsAlerts(user, section);
        if (isWanted && importanceOf(report->reportType) >= 0 && knownPlaces.emplace(section, report->shardID).second)
            news.push_back(report);
    }
    std::ranges::stable_sort(news, {}, [](const ReportHeader* report) { return importanceOf(report->reportType); });
    news.resize(std::min(news.size(), kMaxNews));
    return news;
}

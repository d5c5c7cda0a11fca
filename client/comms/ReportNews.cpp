/*
 * Picks from the loaded report headers those that deserve an alert or a place in a short list of
 * news. Nothing is stored here: the functions read the client's report list and the player's
 * notification flags, and check reports of threats and lost offices against the present state of
 * the game. findImportantNews walks the headers from the newest down, filters them, and ranks the
 * rest by importanceOf.
 */
#include "client/comms/ReportNews.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/comms/ReportsManager.h"
#include "client/empire/PlacesInDanger.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "client/world/ServerClock.h"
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
    // The position in this array is the rank, and the first true entry wins. A lost defence gets
    // 0, like a robbery; a won one that fits nothing else gets 4, behind threats. Moving an entry
    // therefore reorders the news.
    const bool kinds[] = {isRobbery(type) || (isAttackOnLegion && !isBattleReportWin(type)),
                          isLossOfPlace(type),
                          isLossOfOffice(type),
                          isThreat(type),
                          isAttackOnLegion,
                          isGainOfPlace(type),
                          isDefenceOfPlace(type)};
    return indexIn(kinds, true);
}

/// Returns whether the report warns of barbarians who have struck or left since. If the place has lost anything, a
/// later report tells so.
bool isPastThreat(const Client& client, const ReportHeader& report)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    return isThreat(report.reportType) && report.reportType != typeOf(MoreReportTypes::Place_Besieged) &&
           barbariansAt(client.things.places, report.shardID, now) != Barbarians::AboutToStrike;
}

}

bool wantsAlerts(const ClientUserData& user, ReportSections section)
{
    return user.getNotificationFlag(NotificationStates::Flags::reports) &&
           user.getReportSectionsNotificationFlag(section);
}

bool hasWantedReports(const Client& client)
{
    return client.reports.NewReportsAvailable &&
           std::ranges::any_of(allReportSections(), [&client](ReportSections section) {
               return client.reports.reportSectionHasNewReports(section) && wantsAlerts(client.user, section);
           });
}

bool isOfficeHeldAgain(const Client& client, const ReportHeader& loss)
{
    const bool hasSuccessor = loss.otherUserID > 0;  // a Praefectus or Princeps has one; a Deputy or Dux isn't told it
    if (loss.reportType == typeOf(MoreReportTypes::City_OfficeLost)) {
        const Shard* city = client.shards.playingShard(loss.shardID);
        const auto ownSlot = city ? city->getUserShardResources(client.user.userID) : std::nullopt;
        // A player who leads the city again has lost nothing, whoever the report names. Being a
        // deputy is enough only if no successor is named, because a named one means that the lost
        // office was the leader's.
        return ownSlot && (ownSlot->SR1_Status_IsLeader() || (ownSlot->isDeputy() && !hasSuccessor));
    }
    if (loss.reportType != ReportTypes::Alliance_LostLeadership || !client.alliance.isPrinceps()) return false;
    return hasSuccessor || isDux(*client.alliance.UserAlliance());
}

std::vector<const ReportHeader*> findImportantNews(const Client& client, int64_t newestKnownID)
{
    constexpr size_t kMaxNews = 3;
    std::vector<const ReportHeader*> news;
    std::set<std::pair<ReportSections, int64_t>> knownPlaces;
    for (const ReportHeader* report : client.reports.getReports(ReportSections::None)) {  // newest first
        if (report->reportID <= newestKnownID) break;
        const ReportSections section = getReportSection(report->reportType);
        const bool isWanted = !report->read && !isForwarded(*report) && wantsAlerts(client.user, section) &&
                              !isOfficeHeldAgain(client, *report) && !isPastThreat(client, *report);
        // A place is recorded only by a report that has passed the tests before, so a read or
        // minor report doesn't hide older news of the same place. The suburb test comes last on
        // purpose: such a loss isn't shown, yet it takes the place's entry and hides older news
        // there in the same section.
        if (isWanted && importanceOf(report->reportType) >= 0 && knownPlaces.emplace(section, report->shardID).second &&
            !isLossOfSuburb(report->reportType))
            news.push_back(report);
    }
    // Stable, so that reports of one kind stay newest first: ranks 4, 0, 3, 0, 1 become 0, 0, 1,
    // 3, 4, and the first three are kept.
    std::ranges::stable_sort(news, {}, [](const ReportHeader* report) { return importanceOf(report->reportType); });
    news.resize(std::min(news.size(), kMaxNews));
    return news;
}

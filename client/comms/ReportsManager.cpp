/*
 * Keeps the player's reports in a map by ID and in step with the server. The login fills it
 * through enter(); later, onReply() only notes that there is news, and refreshHeaders() or
 * loadInBackground() then asks for headers above the newest known ID. A whole report is fetched on
 * demand and replaces the entry that had just a header. Deleted reports are hidden by a flag
 * instead of being erased, so that a refusal can bring them back. Changes are announced through
 * changed().
 */
#include "client/comms/ReportsManager.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Comms.h"
#include "model/records/MessageCalls.h"
#include "model/records/SessionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Reports.h"
#include "net/Networking.h"

#include <algorithm>
#include <utility>

using namespace Loc::Comms;
using enum ErrorCodes;

namespace {

/// Shows what has failed, with the error's number and its reason.
void showFailure(ClientContext& context, const std::string& text, const CommonReturnData& reply)
{
    const auto code = ErrorCodes(reply.ErrorCode);
    context.showError(code,
                      fill(text, {std::to_string(reply.ErrorCode)}) + "\n" + explainRefusal(code, reply.ErrorString));
}
// Good news takes the same way to the player as errors; the code kAccepted tells it apart.
void showSuccess(ClientContext& context, const std::string& text) { context.showError(kAccepted, text); }

}

ReportsManager::ReportsManager(ClientContext& context) : m_context(context) {}

void ReportsManager::changed() const { m_context.notices.changed(Topic::Reports); }

bool ReportsManager::isListedIn(ReportSections section, const LocalReportData& report)
{
    // Hidden reports belong to no list, not even that of ReportSections::None. They stay in
    // m_reports, where newestID() still counts them, so deleting the newest report doesn't make
    // the next request start from an older ID.
    if (report.locallyDeleted) return false;
    return section == ReportSections::None || getReportSection(report.report.reportType) == section;
}

// `use` may change a report but must not erase entries of m_reports, because the loop stands on
// one of them.
template <class Use> void ReportsManager::forEachIn(ReportSections section, Use use)
{
    for (auto& [id, report] : m_reports)
        if (isListedIn(section, report)) use(id, report);
}

std::vector<const ReportHeader*> ReportsManager::getReports(ReportSections section) const
{
    std::vector<const ReportHeader*> reports;
    for (const auto& [id, report] : m_reports)
        if (isListedIn(section, report)) reports.push_back(&report.report);
    std::ranges::reverse(reports);  // newest first: IDs are ascending
    return reports;
}

int ReportsManager::countReports(ReportSections section) const { return int(getReports(section).size()); }

bool ReportsManager::isFullReportAvailable(int64_t reportID) const
{
    const auto* entry = findIn(m_reports, reportID);
    return entry && entry->locallyDownloaded;
}

const Report* ReportsManager::getFullReport(int64_t reportID, const Lifetime& owner,
                                            std::function<void(const Report&)> arrived)
{
    const auto* entry = findIn(m_reports, reportID);
    if (!entry) return nullptr;
    if (entry->locallyDownloaded) return &entry->report;
    // Has to be asked before the next line, where operator[] creates the very entry that
    // isDownloading() looks for. Only the first requester sends a call; those who come before its
    // reply just join the queue.
    const bool wasRequested = isDownloading(reportID);
    m_downloading[reportID].push_back(owner.guard(std::move(arrived)));
    if (wasRequested) return nullptr;

    m_context.calls.send(CallKind::question(), GetReportParams{.reportID = reportID}, m_lifetime,
                         [this, reportID](const GetReport_ReturnData& reply) {
                             // The queue is emptied and its entry erased before any callback runs.
                             // The report thus no longer counts as downloading, a failed one can
                             // be requested again, and a callback that asks for further reports
                             // can't disturb the loop over `requesters`.
                             const auto requesters = std::exchange(m_downloading[reportID], {});
                             m_downloading.erase(reportID);
                             changed();
                             // The entry can have vanished during the download, as forget() and a
                             // new login clear the map. Without the last test importFullReport()
                             // would create it again.
                             if (!reply.Success || !reply.report || !m_reports.contains(reportID)) {
                                 m_context.showError(ERROR_CODE_GENERIC_MISMATCHED_VALUES,
                                                     fill(key_ReportNotDownloaded(), {std::to_string(reportID)}));
                                 return;
                             }
                             importFullReport(*reply.report);
                             for (const auto& arrived : requesters) arrived(m_reports[reportID].report);
                         });
    return nullptr;
}

bool ReportsManager::showSectionExpandButton(ReportSections section) const
{
    const auto* entry = findIn(m_sections, section);
    return entry && entry->extra > 0 && !entry->requested;
}

bool ReportsManager::reportSectionHasNewReports(ReportSections section) const
{
    return section != ReportSections::None && valueAt(m_sectionsNewReports, section);
}

void ReportsManager::forgetNews(ReportSections section)
{
    // The mark is asked for first because m_sectionsNewReports can be empty or shorter than the
    // list of sections. Where a mark is set, the index is in range.
    if (reportSectionHasNewReports(section)) m_sectionsNewReports[size_t(section)] = false;
}

// ---- Asking the server

int64_t ReportsManager::newestID() const { return m_reports.empty() ? -1 : m_reports.rbegin()->first; }

void ReportsManager::refreshHeaders()
{
    // While new headers are loading the mark stays, so that a later call can fetch what has come
    // in since.
    if (!NewReportsAvailable || isLoadingHeaders(ReportSections::None)) return;
    // Cleared before the request goes out: news that arrives while it runs can set the mark again,
    // and a failure restores it in askForHeaders().
    NewReportsAvailable = false;  // the player is looking at the list
    askForHeaders(ReportSections::None, newestID());
}

void ReportsManager::loadInBackground()
{
    if (!m_isBackgroundLoadDue || isLoadingHeaders(ReportSections::None)) return;
    m_isBackgroundLoadDue = false;
    askForHeaders(ReportSections::None, newestID());
}

void ReportsManager::downloadExtraSectionHeaders(ReportSections section)
{
    if (!showSectionExpandButton(section)) return;
    m_sections[section].requested = true;
    // The request asks for reports older than the oldest one listed: with 40, 52 and 61 it passes
    // 40. A section without listed reports passes INT64_MAX, which excludes none.
    int64_t oldestID = INT64_MAX;
    forEachIn(section, [&](int64_t id, const LocalReportData&) { oldestID = std::min(oldestID, id); });
    askForHeaders(section, oldestID);
}

void ReportsManager::askForHeaders(ReportSections section, int64_t knownID)
{
    const GetReportsParams request{.lastHighestID = knownID, .rSection = section};
    m_loadingSections.insert(section);
    m_context.calls.send(
        CallKind::refresh(Topic::Reports), request, m_lifetime, [this, section](const GetReports_ReturnData& reply) {
            // Comes first, for success and failure alike. If the section stayed in the set,
            // isLoadingHeaders() would block further loads of new headers.
            m_loadingSections.erase(section);
            if (!reply.Success) {  // the mark or the section's button returns, for another attempt
                if (section == ReportSections::None) NewReportsAvailable = true;
                else {
                    m_sections[section].requested = false;
                    changed();
                }
                return;
            }
            for (const ReportHeader& header : elementsOf(reply.newReportData)) importSingleReport(header);
            importCategoryChanges(reply.categoryChanges);
            // The new entry also resets `requested`, which brings the button back. If no more
            // reports are available, the old entry keeps `requested` set and the button stays
            // hidden.
            if (toInt(reply.section) > 0 && reply.moreAvailable)
                m_sections[reply.section] = {.extra = 1};  // at least; the reply doesn't tell the number
            changed();
        });
}

void ReportsManager::deleteReport(int64_t reportID)
{
    auto* entry = findIn(m_reports, reportID);
    // A second click on a report that is already hidden sends nothing.
    if (!entry || entry->locallyDeleted) return;
    entry->locallyDeleted = true;
    changed();
    sendDelete(DeleteReportParams{.reportID = reportID}, {reportID});
}

void ReportsManager::deleteReports(const std::vector<ReportSections>& sections)
{
    if (sections.empty()) return;
    // Holds just the reports hidden by this call, since forEachIn() skips those hidden earlier. A
    // refusal therefore doesn't revive reports from a previous deletion, and overlapping sections
    // don't list an ID twice.
    std::vector<int64_t> deleted;
    for (const ReportSections section : sections) {
        forEachIn(section, [&](int64_t id, LocalReportData& report) {
            report.locallyDeleted = true;
            deleted.push_back(id);
        });
        forgetNews(section);
    }
    changed();
    sendDelete(DeleteReportParams{.reportID = -1, .reportSections = sections}, deleted);
}

/// The reports are hidden already. They reappear if the server refuses.
void ReportsManager::sendDelete(const DeleteReportParams& request, const std::vector<int64_t>& reportIDs)
{
    // The reply comes after this function has returned, so the lambda holds its own copies of the
    // IDs and sections.
    const auto onReply = [this, reportIDs,
                          sections = vectorOf(request.reportSections)](const DeleteReport_ReturnData& reply) {
        if (reply.Success) {
            for (const ReportSections section : sections) m_sections.erase(section);  // those not loaded are gone, too
            if (reply.reportID >= 0) showSuccess(m_context, key_ReportDeleted());
        } else {
            for (const int64_t id : reportIDs) m_reports[id].locallyDeleted = false;
            showFailure(m_context, key_ReportNotDeleted(), reply);
        }
        changed();
    };
    m_context.calls.send(CallKind::deed(Topic::Reports), request, m_lifetime, onReply);
}

void ReportsManager::forwardReport(int64_t reportID, int64_t targetUserID, const std::string& targetUserName)
{
    // A targetUserID of -1 with an empty name, as forwardReportToAdmin() passes them, stands for
    // the admin.
    const ForwardReportParams request{
        .reportID = reportID, .targetUserID = targetUserID, .targetUserName = targetUserName};
    m_context.calls.send(CallKind::deed(Topic::Reports), request, m_lifetime,
                         [this](const ForwardReport_ReturnData& reply) {
                             if (reply.Success) showSuccess(m_context, key_ReportForwarded());
                             else showFailure(m_context, key_ReportNotForwarded(), reply);
                         });
}

void ReportsManager::reportSectionVisited(ReportSections section)
{
    // Without a mark there is nothing to tell the server, so repeated visits cost no calls.
    if (!reportSectionHasNewReports(section)) return;
    forgetNews(section);
    const ReportCategoryReadParams request{.section = section};
    m_context.calls.send(CallKind::deed(Topic::Reports), request, m_lifetime, [](const auto&) {});
    changed();
}

void ReportsManager::markReportsRead(const std::vector<ReportSections>& sections)
{
    if (sections.empty()) return;
    for (const ReportSections section : sections) {
        // With ReportSections::None this reaches all listed reports, but the forgetNews() below
        // then clears no mark, as None has none of its own.
        forEachIn(section, [](int64_t, LocalReportData& report) { report.report.read = true; });
        forgetNews(section);
    }
    constexpr ReportSections kSeveral{-1};  // they are listed in `reportSections`
    const ReportCategoryReadParams request{.section = kSeveral, .reportSections = sections};
    m_context.calls.send(CallKind::deed(Topic::Reports), request, m_lifetime, [](const auto&) {});
    changed();
}

// ---- Received data

void ReportsManager::importSingleReport(const ReportHeader& header)
{
    // An existing entry keeps its flags for downloaded and deleted, so a header that is received
    // again doesn't make a hidden report reappear.
    LocalReportData& stored = m_reports[header.reportID];
    static_cast<ReportHeader&>(stored.report) = header;  // keeps a report's body if it has been loaded
}

void ReportsManager::importFullReport(const Report& report)
{
    LocalReportData& stored = m_reports[report.reportID];
    stored.report = report;
    stored.report.read = true;  // the server marks it as read when it is requested
    stored.locallyDownloaded = true;
    changed();
}

void ReportsManager::importInitialReportHeaders(const List<ReportHeader>& headers)
{
    m_reports.clear();
    for (const ReportHeader& header : elementsOf(headers)) importSingleReport(header);
    changed();
}

void ReportsManager::ImportSectionTotals(const List<int32_t>& totals)
{
    m_sections.clear();
    if (!totals) return;
    // `extra` is what the server has beyond the loaded headers: a total of 30 with 20 listed gives
    // 10 and shows the button, 20 with 20 gives 0. Sections beyond the end of `totals` get no
    // entry and thus no button.
    for (int i = 0; i < kNumReportSections && size_t(i) < totals->size(); ++i)
        m_sections[ReportSections(i)] = {std::max(0, (*totals)[i] - countReports(ReportSections(i))), false};
}

void ReportsManager::importCategoryChanges(const List<bool>& changes)
{
    // A reply without the list leaves the marks as they are.
    if (changes) m_sectionsNewReports.assign(changes->begin(), changes->end());
}

void ReportsManager::enter(const LoginUserAccountToken_ReturnData& reply)
{
    // The headers must come before the totals, because ImportSectionTotals() subtracts the number
    // of reports already listed.
    importInitialReportHeaders(reply.newReportData);
    ImportSectionTotals(reply.reportSectionTotals);
    importCategoryChanges(reply.categoryChanges);
    CollectionData = reply.collectionData;
}

void ReportsManager::onReply(const CommonReturnData& reply)
{
    if (!reply.newReports) return;
    // Set before the early return: the mark can still stand from earlier news although
    // loadInBackground() has used up this flag, and the new headers would then not be fetched.
    m_isBackgroundLoadDue = true;
    if (NewReportsAvailable) return;
    NewReportsAvailable = true;
    changed();
}

void ReportsManager::forget()
{
    m_reports.clear();
    m_sections.clear();
    m_loadingSections.clear();
    m_sectionsNewReports.clear();
    CollectionData.reset();
    NewReportsAvailable = m_isBackgroundLoadDue = false;
    m_downloading.clear();
}

// Unused part of the agreed interface:

std::vector<int32_t> ReportsManager::getLoginCollectionDataPerCommodity_ForShard(int64_t shardID) const
{
    // A city without an entry or without a list falls through to a list of zeros, one for each
    // commodity, instead of an empty one.
    if (CollectionData)
        for (const CityCommoditiesCollected& city : CollectionData->cityCommoditiesSinceLastLogin)
            if (city.shardID == shardID && city.collected) return *city.collected;
    return std::vector<int32_t>(kNumCommodities);
}

OtherPlayersCollected ReportsManager::getLoginCollectionDataFromUsers_ForShard(int64_t shardID) const
{
    if (CollectionData)
        for (const OtherPlayersCollected& players : CollectionData->otherPlayersSinceLastLogin)
            if (players.shardID == shardID) return players;
    return {};
}

std::vector<int32_t> ReportsManager::getLoginCollectionAllTimeCollected() const
{
    return CollectionData && CollectionData->allTimeTotalCollected ? *CollectionData->allTimeTotalCollected
                                                                   : std::vector<int32_t>(kNumCommodities);
}

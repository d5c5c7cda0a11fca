#include "model/records/MessageCalls.h"

#include "model/rules/Contacts.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/news/Readers.h"

#include <algorithm>
#include <set>

using enum ErrorCodes;

namespace {

constexpr int kMaxNews = 200;  // clients load older ones section by section

/// Marks the news of a section as seen.
void markSeen(Citizen& citizen, ReportSections section) { citizen.newReportSections &= ~(1 << toInt(section)); }

/// Calls `change` for each section in a request. Returns false, without a call, when one of them doesn't exist.
template <class Change> bool forEachSection(const List<ReportSections>& sections, Change change)
{
    if (!sections || !std::ranges::all_of(*sections, isReportSection)) return false;
    std::ranges::for_each(std::set(sections->begin(), sections->end()), change);
    return true;
}

}

void addReportCalls(CallTable& calls, World& world)
{
    calls.on<GetReportsParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        reply.section = request.rSection;
        // `lastHighestID` is the newest report that the client has or, with a section, the oldest one there.
        if (request.rSection == ReportSections::None) {
            reply.newReportData = world.reports.listAfter(citizen.userID, request.lastHighestID, kMaxNews);
            citizen.hasNewReports = false;
        } else if (isReportSection(request.rSection)) {
            reply.newReportData = world.reports.listBefore(citizen.userID, request.lastHighestID, request.rSection);
            reply.moreAvailable = reply.newReportData->size() == Reports::kPageLength;
        } else {
            return setError(reply, ERROR_CODE_REPORTS__UNKNOWN_SECTION);
        }
        reply.categoryChanges = world.reports.unreadSections(citizen);
    });
    calls.on<GetReportParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        reply.report = world.reports.find(citizen.userID, request.reportID);
        if (!reply.report) return setError(reply, ERROR_CODE_GENERIC_MISMATCHED_VALUES);
        updateNames(world, *reply.report);
        world.reports.markRead(citizen.userID, request.reportID);
    });
    calls.on<DeleteReportParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        reply.reportID = request.reportID;
        if (request.reportID >= 0) return world.reports.remove(citizen.userID, request.reportID);
        // Without an ID whole sections are deleted.
        const bool isKnown = forEachSection(request.reportSections, [&](ReportSections section) {
            world.reports.remove(citizen.userID, section);
            markSeen(citizen, section);
        });
        if (!isKnown) setError(reply, ERROR_CODE_REPORTS__UNKNOWN_SECTION);
    });
    calls.on<ReportCategoryReadParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        // Opening a section marks its news as seen. Its reports are only marked as read when the player asks for it.
        if (isReportSection(request.section)) return markSeen(citizen, request.section);
        const bool isKnown = forEachSection(request.reportSections, [&](ReportSections section) {
            world.reports.markRead(citizen.userID, section);
            markSeen(citizen, section);
        });
        if (!isKnown) setError(reply, ERROR_CODE_REPORTS__UNKNOWN_SECTION);
    });
    calls.on<ForwardReportParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        auto report = world.reports.find(citizen.userID, request.reportID);
        if (!report) return setError(reply, ERROR_CODE_GENERIC_MISMATCHED_VALUES);
        const bool isForOperator = request.targetUserID < 1 && request.targetUserName.empty();
        Citizen* target = nullptr;
        if (!isForOperator) {
            target = request.targetUserID > 0 ? world.citizens.find(request.targetUserID)
                                              : findReader(world, request.targetUserName);
            if (!target || target == &citizen) return setError(reply, ERROR_CODE_GENERIC_UNKNOWN_USER);
        }
        const int64_t readerID = target ? target->userID : 0;  // 0 = the operator
        if (!world.letters.countLetterIfAllowed(citizen.userID, {readerID}))
            return setError(reply, ERROR_CODE_SEND_MAIL__MAIL_ERROR);
        if (!target) {
            if (!world.worlds.keepReport(*report)) setError(reply, ERROR_CODE_GENERIC_UNKNOWN_ERROR);
            return;
        }
        if (isBlocked(*target, citizen.userName)) return;  // neither side learns of it
        report->reportForwarderUserID = citizen.userID;
        report->reportForwarderUsername = citizen.userName;
        world.reports.write(*target, *report, world.now());
    });
}

#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Messages.h"
#include "model/records/Users.h"

#include <functional>
#include <map>
#include <set>
#include <vector>

class ClientContext;
struct DeleteReportParams;

/// The player's reports. The headers are loaded first, each whole report when the player opens it.
class ReportsManager : public ClientPart {
public:
    explicit ReportsManager(ClientContext& context);

    bool NewReportsAvailable = false;  // the mark for new reports, until the player opens the list

    /// Newest first; ReportSections::None returns all. Pointers are valid until the next reply.
    std::vector<const ReportHeader*> getReports(ReportSections section) const;
    int countReports(ReportSections section) const;

    bool isFullReportAvailable(int64_t reportID) const;
    /// Returns nullptr if the report isn't loaded yet; `arrived` runs once it is.
    const Report* getFullReport(int64_t reportID, const Lifetime& owner, std::function<void(const Report&)> arrived);
    bool isDownloading(int64_t reportID) const { return m_downloading.contains(reportID); }

    /// Returns whether to show the button that loads more reports of a section: the server has some that weren't
    /// requested yet.
    bool showSectionExpandButton(ReportSections section) const;
    bool reportSectionHasNewReports(ReportSections section) const;
    /// Returns whether older headers of the section are on their way, or with ReportSections::None new ones.
    bool isLoadingHeaders(ReportSections section) const { return m_loadingSections.contains(section); }

    // ---- Calls to the server. Topic::Reports announces changed lists.
    /// Loads new headers for the open list, and clears the mark for new reports.
    void refreshHeaders();
    /// Loads new headers while the list is closed. The mark stays.
    void loadInBackground();
    /// Loads older headers of a section.
    void downloadExtraSectionHeaders(ReportSections section);
    void deleteReport(int64_t reportID);
    void deleteReports(const std::vector<ReportSections>& sections);
    void forwardReport(int64_t reportID, int64_t targetUserID, const std::string& targetUserName);
    void forwardReportToAdmin(int64_t reportID) { forwardReport(reportID, -1, {}); }
    /// Clears the section's mark for new reports, on the server too.
    void reportSectionVisited(ReportSections section);
    void markReportsRead(const std::vector<ReportSections>& sections);

    // ---- Data from the login
    void importInitialReportHeaders(const List<ReportHeader>& headers);
    void importFullReport(const Report& report);
    void ImportSectionTotals(const List<int32_t>& totals);
    /// `changes` tells for each section whether it has new reports.
    void importCategoryChanges(const List<bool>& changes);
    std::optional<LoginCollectionData> CollectionData;  // goods collected since the last login

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void onReply(const CommonReturnData& reply) override;
    void forget() override;

    // Unused part of the agreed interface:
    std::vector<int32_t> getLoginCollectionDataPerCommodity_ForShard(int64_t shardID) const;
    OtherPlayersCollected getLoginCollectionDataFromUsers_ForShard(int64_t shardID) const;
    std::vector<int32_t> getLoginCollectionAllTimeCollected() const;

private:
    struct LocalReportData {
        Report report;  // until the whole report is loaded, only its header is set
        bool locallyDownloaded = false;
        bool locallyDeleted = false;
    };
    struct ReportSectionData {
        int32_t extra = 0;       // number of reports that only the server has
        bool requested = false;  // the client has asked for them
    };
    /// Asks for the section's reports that are older than `knownID`, or with ReportSections::None for all newer ones.
    void askForHeaders(ReportSections section, int64_t knownID);
    void sendDelete(const DeleteReportParams& request, const std::vector<int64_t>& reportIDs);
    void importSingleReport(const ReportHeader& header);
    void forgetNews(ReportSections section);
    int64_t newestID() const;  // -1 without reports
    void changed() const;
    static bool isListedIn(ReportSections section, const LocalReportData& report);
    template <class Use> void forEachIn(ReportSections section, Use use);

    ClientContext& m_context;
    std::map<int64_t, LocalReportData> m_reports;  // by report id
    std::vector<bool> m_sectionsNewReports;        // by section
    std::map<ReportSections, ReportSectionData> m_sections;
    std::set<ReportSections> m_loadingSections;
    bool m_isBackgroundLoadDue = false;  // the server has new headers
    /// What waits for whole reports that are being loaded, by their ID.
    std::map<int64_t, std::vector<std::function<void(const Report&)>>> m_downloading;
    Lifetime m_lifetime;
};

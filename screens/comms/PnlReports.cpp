/*
 * Shows the menu of report sections, the list of one section or log, or a single report, depending
 * on the `View` that `m_views` holds. Navigation goes through `m_views.show`, which leads to
 * `draw`; changes of data go through `refresh`, which refills the same view. A report that isn't
 * loaded yet is remembered in `m_awaitedReport` and opens on arrival, unless `draw` has reset that
 * field meanwhile. Ticking sections is a mode of the menu, held in `m_isChoosing` and `m_selected`
 * and shared with the options page.
 */
#include "screens/comms/PnlReports.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/comms/ReportsManager.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/GameTick.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Reports.h"
#include "screens/comms/BehaviourSubPnlReportView.h"
#include "screens/comms/PnlReportOptions.h"
#include "screens/comms/SubPnlUsernameSearch.h"
#include "ui/Descriptions.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <utility>

using namespace Loc::General;
using namespace Loc::Tooltips;

namespace {

// Negative, so that it can't be taken for a report's ID or an entry's index, both of which count
// as reports in a `View` only from 0.
constexpr int64_t kDownloadMore = -1;  // ID of the list's last entry, which loads more reports

}

void PnlReports::Init()
{
    m_settings.setHint(key_ReportsMainSettingsTitle(), key_ReportsMainSettingsBody());
    m_settings.onClick([this] { toggleOptions(); });
    back.setHint(key_ReportsMainBackTitle(), key_ReportsMainBackBody());
    exit.setHint(key_ReportsMainCloseTitle(), key_ReportsMainCloseBody());

    m_menu.onTap([this](const ReportsMenuItem& item) {
        const auto section = ReportSections(item.id);
        if (!m_isChoosing) return m_views.show({section});
        // `erase` returns how many elements it removed. If that is 0, the section wasn't ticked
        // and is inserted, so one tap ticks and the next one unticks.
        if (!m_selected.erase(section)) m_selected.insert(section);
        fillMenu();
    });
    m_items.onTap([this](const ReportItem& item) { ShowReportDetails(item); });
    m_upgrades.setText(key_UpgradedCenterBuildings());
    m_upgrades.onClick([this] { m_views.show({.log = Log::Upgrades}); });
    m_fires.setText(key_FiresExtinguished());
    m_fires.onClick([this] { m_views.show({.log = Log::Fires}); });

    // Close when another panel, such as a profile, opens at the same place.
    const auto closeIfMoreIsCovered = [this, coveredWidth = canvas.widthCoveredAtLeft()]() mutable {
        const double widthBefore = std::exchange(coveredWidth, canvas.widthCoveredAtLeft());
        if (coveredWidth > widthBefore) FadeAwayAndDestroyPanel();
    };
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, closeIfMoreIsCovered);
    onChange({Topic::Reports, Topic::Settings, Topic::City}, [this] { refresh(); });  // the logs come with the city
    m_views.show({});
    client.reports.refreshHeaders();
}

/// While the options are open, the exit button closes only them.
void PnlReports::OnCustomClose()
{
    if (m_isChoosing) toggleOptions();
    else FadeAwayAndDestroyPanel();
}

/// Escape first closes the options, or the search for a player who gets a report.
bool PnlReports::ClosePopup()
{
    if (m_isChoosing) {
        toggleOptions();
        return true;
    }
    if (!canvas.find<SubPnlUsernameSearch>()) return false;
    canvas.closeIn(m_sideArea);
    return true;
}

// ---- Views

void PnlReports::draw(const View& view)
{
    // Everything that belongs to the earlier view goes first: side page, open report, ticking mode
    // and awaited report. Resetting `m_awaitedReport` is what stops a late download from pulling
    // the player out of the new view.
    canvas.closeIn(m_sideArea);
    canvas.closeIn(m_reportArea);
    m_isChoosing = false;
    m_awaitedReport = -1;
    const bool isReport = view.reportID >= 0;
    // The default `View` has no section, log or report, and that combination stands for the menu.
    const bool isMenu = view == View();
    root.set("isChoosing", false);
    if (isReport) root.set("view", "report");
    else if (isMenu) root.set("view", "menu");
    else root.set("view", "list");
    if (view.section != ReportSections::None) heading.setText(ui::GetReportsSectionString(view.section));
    else if (view.log == Log::Glory) heading.setText(Loc::Reports::key_GloryLog());
    else if (view.log != Log::None) heading.setText(key_ActivityLog());
    else heading.setText(key_Reports());
    if (isReport) return openReport(view);
    if (isMenu) return fillMenu();
    if (view.section != ReportSections::None) root.set("sprite", ui::GetReportsCategoryIcon(view.section));
    else if (view.log == Log::Upgrades) root.set("sprite", "IcnCenterUpgraded_64");
    else if (view.log == Log::Fires) root.set("sprite", "IcnFireExtinguished_64");
    else root.set("sprite", "IcnGlory");
    m_items.setEmptyText(Loc::Comms::key_NoReportsHere());
    // Empties the list before it is filled, so that rows of the earlier section don't remain.
    // `refresh` skips this step and only calls `fillList`.
    m_items.showAnew({});
    // The login loads the newest reports of all sections together, so this section may have none yet.
    if (view.section != ReportSections::None && client.reports.getReports(view.section).empty())
        client.reports.downloadExtraSectionHeaders(view.section);
    fillList(view);
}

/// Updates the current view without changing it. If the shown report was deleted, the list opens.
void PnlReports::refresh()
{
    // Data can change before the first view has been shown, and then there is nothing to fill.
    if (!m_views.shown()) return;
    const View view = *m_views.shown();
    client.reports.refreshHeaders();  // loads reports that have arrived meanwhile, if any
    if (view == View()) return fillMenu();
    if (view.reportID < 0) return fillList(view);
    if (view.log != Log::None) return;  // entries of a log can't be deleted
    const std::vector<const ReportHeader*> reports = client.reports.getReports(view.section);
    // The check looks only at the headers of the view's section. It has to come after the returns
    // above, because in a log `reportID` is an index and would not be found among the headers.
    const bool isDeleted = !contains(reports, view.reportID, &ReportHeader::reportID);
    if (isDeleted) m_views.goBack();
}

void PnlReports::fillMenu()
{
    std::vector<ReportsMenuItem> items;
    for (const ReportSections section : allReportSections()) {
        const std::vector<const ReportHeader*> reports = client.reports.getReports(section);
        const bool isMuted = !client.user.getReportSectionsNotificationFlag(section);
        ReportsMenuItem& item = items.emplace_back();
        item.id = toInt(section);
        item.name = ui::GetReportsSectionString(section);
        item.sprite = ui::GetReportsCategoryIcon(section);
        const bool hasMoreOnServer = client.reports.showSectionExpandButton(section);
        // A section may have nothing loaded and still have older reports on the server. It counts
        // as filled then, so that the player can open it and load them.
        item.hasReports = !reports.empty() || hasMoreOnServer;
        // For a section without loaded reports `all_of` is true, so it has no unread ones.
        item.hasUnread = !std::ranges::all_of(reports, &ReportHeader::read);
        item.hasNews = !isMuted && client.reports.reportSectionHasNewReports(section);
        item.isMuted = isMuted;
        item.isTicked = m_selected.contains(section);
    }
    m_menu.show(std::move(items));
    m_upgrades.enable(!GetCentreHistoryByType(client, ShardHistoryTypes::Upgrade).empty());
    m_fires.enable(!GetCentreHistoryByType(client, ShardHistoryTypes::FireExtinguished).empty());
    // Both conditions are needed, since this method also fills the menu when nobody is choosing.
    // The page then learns how many sections are ticked.
    if (auto* options = canvas.find<PnlReportOptions>(); options && m_isChoosing)
        options->updateButtonStates(int(m_selected.size()));
}

void PnlReports::fillList(const View& view)
{
    if (view.section != ReportSections::None) SpawnItems(view.section);
    else fillLog(view.log);
    m_items.setLoading(view.section != ReportSections::None && client.reports.isLoadingHeaders(view.section));
}

void PnlReports::SpawnItems(ReportSections section)
{
    std::vector<ReportItem> items;
    for (const ReportHeader* report : client.reports.getReports(section)) {
        ReportItem& item = items.emplace_back();
        item.id = report->reportID;
        item.message = titleOf(*report);
        item.note = FormatTimeAndDate(report->reportGeneratedDate);
        // A report from one of the player's suburbs shows its numeral; otherwise the name of a
        // place on the empire map goes in front of the time. If neither is known, the note is the
        // time alone.
        const int suburb = client.user.cities.GetCityID(report->shardID);
        if (suburb >= 0) item.note = fill(Loc::Comms::key_OfSuburb(), {suburbNumeral(suburb), item.note});
        else if (const std::string place = client.empire.nameOf(report->shardID); !place.empty())
            item.note = place + " · " + item.note;
        if (!isBattleReport(report->reportType)) item.outcome = 0;
        else if (isBattleReportWin(report->reportType)) item.outcome = 1;
        else item.outcome = -1;
        item.isRead = report->read;
        item.isLoading = client.reports.isDownloading(report->reportID);
        item.canOpen = true;
    }
    const bool hasMoreOnServer = client.reports.showSectionExpandButton(section);
    // This row isn't a report, so it is marked as read to keep it from looking like a new one.
    // `ShowReportDetails` recognises it by its ID.
    if (hasMoreOnServer)
        items.push_back(
            {.id = kDownloadMore, .message = Loc::Reports::key_DownloadMore(), .isRead = true, .canOpen = true});
    m_items.show(std::move(items));
    // Runs with each refill and not just on opening, so reports that arrive while the list is
    // visible don't count as news in the menu.
    client.reports.reportSectionVisited(section);
}

void PnlReports::fillLog(Log log)
{
    std::vector<ReportItem> items;
    // The returned reference is good only until the next call, because `emplace_back` may move the
    // elements. Callers have to use it at once, as the glory log does to set `canOpen`.
    const auto add = [&](const std::string& text, int64_t tick) -> ReportItem& {
        ReportItem& item = items.emplace_back();
        item.id = int64_t(items.size()) - 1;  // the entry's index
        item.message = text;
        item.note = FormatTimeAndDate(client.gameTick.timeOf(tick));
        item.isRead = true;
        return item;
    };
    if (log == Log::Glory) {
        // Kept in a member because a tapped row passes on only its index, which `openReport` looks
        // up in these entries.
        m_glory = getCityGloryAuditInfo(client);
        for (const GloryAuditEntry& entry : m_glory)
            add(ui::ConvertGloryLogToString(entry.eventType), entry.tick).canOpen = true;
    } else {
        const auto type = log == Log::Upgrades ? ShardHistoryTypes::Upgrade : ShardHistoryTypes::FireExtinguished;
        for (const ShardHistory& entry : GetCentreHistoryByType(client, type))
            add(ui::ConvertShardHistoryToString(entry, /*withBuildingName=*/true), entry.tick);
    }
    m_items.show(std::move(items));
}

// ---- One report

void PnlReports::ShowReport(int64_t reportID)
{
    const std::vector<const ReportHeader*> reports = client.reports.getReports(ReportSections::None);  // all sections
    const auto* report = findIn(reports, reportID, &ReportHeader::reportID);
    if (!report) return;
    // The section has to be shown first: `openWhenLoaded` reads it from the current view, and
    // `draw` would clear an awaited report that was set earlier. Going back from the report then
    // leads to its section.
    m_views.show({getReportSection((*report)->reportType)});
    openWhenLoaded(reportID);
}

void PnlReports::ShowReportDetails(const ReportItem& item)
{
    const View& view = *m_views.shown();
    if (view.log != Log::None) return m_views.show({.log = view.log, .reportID = item.id});
    if (item.id == kDownloadMore) return client.reports.downloadExtraSectionHeaders(view.section);
    openWhenLoaded(item.id);
}

/// Opens a report, or loads it and opens it when it arrives, unless the player has changed the view.
void PnlReports::openWhenLoaded(int64_t reportID)
{
    // Taken now and captured by value, since the view may be another one when the report arrives.
    // If the player taps report 7 and then 9, the arrival of 7 is ignored, because 9 is awaited.
    const ReportSections section = m_views.shown()->section;
    const Report* report = client.reports.getFullReport(reportID, lifetime, [this, section](const Report& arrived) {
        if (m_awaitedReport == arrived.reportID) m_views.show({.section = section, .reportID = arrived.reportID});
    });
    if (report) return m_views.show({.section = section, .reportID = reportID});
    // A deleted report can't be loaded, so it isn't awaited.
    if (client.reports.isDownloading(reportID)) m_awaitedReport = reportID;
    // Fills the list again, so that the row shows that its report is loading, or vanishes if the
    // report is gone.
    refresh();
}

void PnlReports::openReport(const View& view)
{
    if (view.log == Log::Glory) {
        // The entry may be missing if the log was read anew and is shorter now. The cast is
        // harmless because `draw` calls this method only for IDs from 0.
        if (size_t(view.reportID) >= m_glory.size()) return;
        const GloryAuditEntry& entry = m_glory[view.reportID];
        canvas.openIn<BehaviourSubPnlReportView>(m_reportArea, entry, client.gameTick.timeOf(entry.tick));
    } else if (const Report* report = client.reports.getFullReport(view.reportID, lifetime, /*arrived=*/{})) {
        canvas.openIn<BehaviourSubPnlReportView>(m_reportArea, *report,
                                                 [this, id = view.reportID] { toggleForwarding(id); });
    }
}

/// Opens the search for the player who gets the report; a second tap closes it.
void PnlReports::toggleForwarding(int64_t reportID)
{
    // Has to be read before `closeIn`, which removes the search. Otherwise each tap would open it
    // again.
    const bool isOpen = canvas.find<SubPnlUsernameSearch>();
    canvas.closeIn(m_sideArea);
    if (!isOpen) canvas.openIn<SubPnlUsernameSearch>(m_sideArea, reportID, [this] { canvas.closeIn(m_sideArea); });
}

void PnlReports::OpenGloryLogSection()
{
    root.set("isDocked", true);
    ShouldShowCloseButton(false);
    m_views.show({.log = Log::Glory});
    m_views.forget();  // the earlier views, so that there is no back button
}

// ---- Several sections

void PnlReports::toggleOptions()
{
    // The side area is emptied in both directions, and a new round of choosing starts without
    // ticks. `fillMenu` comes last, so that the page just opened gets its first count, 0.
    canvas.closeIn(m_sideArea);
    m_isChoosing = !m_isChoosing;
    m_selected.clear();
    root.set("isChoosing", m_isChoosing);
    if (m_isChoosing) canvas.openIn<PnlReportOptions>(m_sideArea, *this);
    fillMenu();
}

// The set gives each section once, in the order of the enum's values.
std::vector<ReportSections> PnlReports::selectedSections() const { return {m_selected.begin(), m_selected.end()}; }

void PnlReports::setAllSelected(bool isSelected)
{
    m_selected.clear();
    if (isSelected)
        for (const ReportSections section : allReportSections()) m_selected.insert(section);
    fillMenu();
}

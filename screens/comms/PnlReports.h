#pragma once

#include "client/city/CityRecords.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/ViewsSeen.h"

#include <set>

// clang-format off

RECORD(ReportsMenuItem, Record,
    (int32_t, id),  // ReportSections
    (std::string, name),
    (std::string, sprite),
    (bool, hasReports),
    (bool, hasUnread),
    (bool, hasNews),  // reports have arrived since the section was last opened
    (bool, isMuted),
    (bool, isTicked))

RECORD(ReportItem, Record,
    (int64_t, id),
    (std::string, message),
    (std::string, note),  // suburb and time
    (int32_t, outcome),   // of a battle: 1 won, -1 lost; 0 = no battle
    (bool, isRead),
    (bool, isLoading),
    (bool, canOpen))

// clang-format on

/// The player's reports in ten sections, the newest first, and the city's logs. The city stays visible beside them.
class PnlReports : public ui::Panel<"comms/PnlReports"> {
public:
    using Panel::Panel;
    /// On other maps the panel would cover theirs. It isn't for one scene alone, so it stays when another city follows.
    static constexpr SceneSet kScenes{SceneKind::None, SceneKind::Shard};
    void Init();
    void OnCustomClose() override;
    bool ClosePopup() override;

    void ShowReport(int64_t reportID);
    /// Shows only the glory log, within the panel where glory is delivered.
    void OpenGloryLogSection();

    // ---- For the page of options
    void toggleOptions();
    std::vector<ReportSections> selectedSections() const;
    void setAllSelected(bool isSelected);

private:
    enum class Log { None, Upgrades, Fires, Glory };
    struct View {
        ReportSections section = ReportSections::None;
        Log log = Log::None;
        int64_t reportID = -1;  // or the index of an entry in the glory log
        bool operator==(const View&) const = default;
    };

    void draw(const View& view);
    void refresh();
    void fillMenu();
    void fillList(const View& view);
    void SpawnItems(ReportSections section);
    void fillLog(Log log);
    void ShowReportDetails(const ReportItem& item);
    void openWhenLoaded(int64_t reportID);
    void openReport(const View& view);
    void toggleForwarding(int64_t reportID);

    ui::Rows<ReportsMenuItem> m_menu{content, "MenuScrollView"};
    ui::Rows<ReportItem> m_items{content, "ItemsScrollView"};
    Button m_settings{content, "btnSettings"};
    Button m_upgrades{content, "btnUpgrades"};
    Button m_fires{content, "btnFires"};
    Item m_reportArea{content, "subPnlReportView"};
    Item m_sideArea{content, "side"};

    std::vector<GloryAuditEntry> m_glory;  // the entries of the glory log
    std::set<ReportSections> m_selected;   // the sections that the player has ticked
    bool m_isChoosing = false;             // the player ticks sections for the options
    int64_t m_awaitedReport = -1;          // the report that opens as soon as it is loaded, or -1
    ui::ViewsSeen<View> m_views{*this, [this](const View& view) { draw(view); }};
};

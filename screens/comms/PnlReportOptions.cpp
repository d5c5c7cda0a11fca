/*
 * Connects the buttons of the options page to the report sections ticked in `PnlReports`. The page
 * keeps no selection of its own: each action asks `selectedSections` at the moment of the click,
 * so later ticks count. The handlers hold a reference to `reports`, which therefore has to outlive
 * this page.
 */
#include "screens/comms/PnlReportOptions.h"

#include "client/Client.h"
#include "client/comms/ReportsManager.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "screens/comms/PnlReports.h"
#include "ui/Dialogs.h"

using namespace Loc::General;

void PnlReportOptions::Init(PnlReports& reports)
{
    root.set("title", key_ReportOptions());
    Button(root, "btnClose").onClick([&reports] { reports.toggleOptions(); });
    m_select.setOptions({{.text = key_SelectAll()}, {.text = key_SelectNone()}});
    constexpr int kSelectAll = 0;  // index of the first option
    m_select.onTap([&reports](int index) { reports.setAllSelected(index == kSelectAll); });

    const auto switchAlerts = [this, &reports](bool isOn) {
        const std::vector<ReportSections> sections = reports.selectedSections();
        // The two lists run in parallel, one flag for each section. Three ticked sections and
        // `isOn` give {true, true, true}; with no ticks both lists are empty.
        client.user.SetReportSectionsNotificationFlags(sections, std::vector<bool>(sections.size(), isOn));
    };
    const auto setUp = [this](const char* name, const std::string& text, Action action) {
        const Button button(root, name);
        button.setText(text);
        button.onClick(std::move(action));
    };
    setUp("btnAllSelectedTurnOnAlerts", key_TurnOnAlerts(), [switchAlerts] { switchAlerts(/*isOn=*/true); });
    setUp("btnAllSelectedTurnOffAlerts", key_TurnOffAlerts(), [switchAlerts] { switchAlerts(/*isOn=*/false); });
    // `toggleOptions` closes this page, so it comes last.
    setUp("btnAllSelectedRead", key_MarkAsRead(), [this, &reports] {
        client.reports.markReportsRead(reports.selectedSections());
        reports.toggleOptions();
    });
    setUp("btnAllSelectedDelete", key_DeleteReports(), [this, &reports] {
        // Runs from the question's answer, so the sections are read then and not when the question
        // opens. They have to be read before `toggleOptions`, which clears the selection.
        const auto deleteAll = [this, &reports] {
            client.reports.deleteReports(reports.selectedSections());
            reports.toggleOptions();
        };
        ui::CreateQuestionPanel(*this, {.heading = key_DeleteReports(),
                                        .message = Loc::Comms::key_DeleteChosenReports(),
                                        .answers = ui::deleteOrCancel(deleteAll)});
    });
}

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
    m_close.onClick([&reports] { reports.toggleOptions(); });
    m_select.setOptions({{.text = key_SelectAll()}, {.text = key_SelectNone()}});
    constexpr int kSelectAll = 0;  // index of the first option
    m_select.onTap([&reports](int index) { reports.setAllSelected(index == kSelectAll); });

    const auto switchAlerts = [this, &reports](bool isOn) {
        const std::vector<ReportSections> sections = reports.selectedSections();
        client.user.SetReportSectionsNotificationFlags(sections, std::vector<bool>(sections.size(), isOn));
    };
    const auto setUp = [](const Button& button, const std::string& text, Action action) {
        button.setText(text);
        button.onClick(std::move(action));
    };
    setUp(m_alertsOn, key_TurnOnAlerts(), [switchAlerts] { switchAlerts(/*isOn=*/true); });
    setUp(m_alertsOff, key_TurnOffAlerts(), [switchAlerts] { switchAlerts(/*isOn=*/false); });
    // `toggleOptions` closes this page, so it comes last.
    setUp(m_read, key_MarkAsRead(), [this, &reports] {
        client.reports.markReportsRead(reports.selectedSections());
        reports.toggleOptions();
    });
    setUp(m_delete, key_DeleteReports(), [this, &reports] {
        const auto deleteAll = [this, &reports] {
            client.reports.deleteReports(reports.selectedSections());
            reports.toggleOptions();
        };
        ui::CreateQuestionPanel(*this, {.heading = key_DeleteReports(),
                                        .message = Loc::Comms::key_DeleteChosenReports(),
                                        .answers = ui::deleteOrCancel(deleteAll)});
    });
}

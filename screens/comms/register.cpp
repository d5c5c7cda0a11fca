#include "screens/comms/PnlReports.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"

void register_comms(ui::UICanvasManager& canvas)
{
    auto& to = canvas.to<ui::ways::Comms>();
    to.OpenReportsPanel = [&canvas] { canvas.openOnce<PnlReports>(); };
    to.ShowReport = [&canvas](int64_t reportID) { canvas.openOnce<PnlReports>().ShowReport(reportID); };
    to.ShowGloryLog = [&canvas](const ui::Item& place) { canvas.openIn<PnlReports>(place).OpenGloryLogSection(); };
    to.OpenCommunicationsPanel = [&canvas](ui::Panels, const std::string&, const ui::Action&) {
        canvas.openOnce<PnlReports>();
    };
}

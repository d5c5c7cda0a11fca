#include "client/Client.h"
#include "client/comms/CityChat.h"
#include "client/player/ClientUserData.h"
#include "client/world/Downtime.h"
#include "loc/Markup.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "screens/comms/MailDrafts.h"
#include "screens/comms/PnlBottomMessage.h"
#include "screens/comms/PnlReports.h"
#include "screens/comms/pnlSmallChat.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Hud.h"

namespace {

/// Opens a new letter to a player. If the communications panel is open, the letter opens there, and its back button
/// returns to the previous view. Otherwise the panel is opened for the letter, and its back button runs `goBack`.
void compose(ui::UICanvasManager& canvas, const std::string& name, const ui::Action& goBack)
{
    if (auto* panel = canvas.findOpen<BehaviourPnlCommunications>()) panel->write({.recipients = {name}});
    else canvas.open<BehaviourPnlCommunications>(ui::Panels::compose).writeTo(name, goBack);
}

}

void register_comms(ui::UICanvasManager& canvas)
{
    canvas.client.downtime.warn = [&canvas](const std::string& text) {
        canvas.openOnce<PnlBottomMessage>().ShowMessage(escaped(text), 5s);
    };
    canvas.to<MailDrafts>().storeIn(canvas.settings);
    auto& ways = canvas.to<ui::ways::Comms>();
    ways.OpenReportsPanel = [&canvas] { canvas.openOnce<PnlReports>(); };
    ways.ShowReport = [&canvas](int64_t reportID) { canvas.openOnce<PnlReports>().ShowReport(reportID); };
    ways.ShowGloryLog = [&canvas](const ui::Item& container) {
        canvas.openIn<PnlReports>(container).OpenGloryLogSection();
    };
    ways.OpenCommunicationsPanel = [&canvas](ui::Panels page, const std::string& name, const ui::Action& goBack) {
        if (page == ui::Panels::compose && !name.empty()) return compose(canvas, name, goBack);
        auto& panel = canvas.open<BehaviourPnlCommunications>(page);
        if (goBack) panel.SetBackButtonListener([&panel, goBack] { panel.FadeAwayAndDestroyPanel(goBack); });
    };
    canvas.to<ui::ways::Hud>().SmallChat = [&canvas](const ui::Item& container) {
        canvas.openIn<pnlSmallChat>(container);
    };
}

#include "client/Client.h"
#include "client/comms/CityChat.h"
#include "client/player/ClientUserData.h"
#include "client/world/Downtime.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "screens/comms/PnlBottomMessage.h"
#include "screens/comms/PnlReports.h"
#include "screens/comms/pnlSmallChat.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Hud.h"

static constexpr double kSecondsOfWarning = 5;

/// Opens a letter to these players. If the communications panel is open, it opens there, and the back button returns to
/// the previous view.
static void compose(ui::UICanvasManager& canvas, const std::vector<std::string>& names, const ui::Action& back)
{
    if (auto* panel = canvas.findOpen<BehaviourPnlCommunications>()) panel->write({.recipients = names});
    else canvas.open<BehaviourPnlCommunications>(ui::Panels::compose).writeTo(names, back);
}

void register_comms(ui::UICanvasManager& canvas)
{
    canvas.client.downtime.warn = [&canvas](const std::string& text) {
        canvas.openOnce<PnlBottomMessage>().ShowMessage(ui::escaped(text), kSecondsOfWarning);
    };
    auto& ways = canvas.to<ui::ways::Comms>();
    ways.hasUnreadChat = [&client = canvas.client] { return client.chat.hasUnread(); };
    ways.OpenReportsPanel = [&canvas] { canvas.openOnce<PnlReports>(); };
    ways.ShowReport = [&canvas](int64_t reportID) { canvas.openOnce<PnlReports>().ShowReport(reportID); };
    ways.ShowGloryLog = [&canvas](const ui::Item& container) {
        canvas.openIn<PnlReports>(container).OpenGloryLogSection();
    };
    ways.OpenCommunicationsPanel = [&canvas](ui::Panels page, const std::string& name, const ui::Action& back) {
        if (page == ui::Panels::compose && !name.empty()) return compose(canvas, {name}, back);
        auto& panel = canvas.open<BehaviourPnlCommunications>(page);
        if (back) panel.onClose(back);
    };
    ways.ComposeMail = [&canvas](const std::vector<int64_t>& userIDs, const ui::Action& back) {
        std::vector<std::string> names;
        for (const int64_t userID : userIDs)
            if (std::string name = canvas.client.user.names.getUserName(userID); !name.empty())
                names.push_back(std::move(name));
        if (!names.empty()) compose(canvas, names, back);
    };
    canvas.to<ui::ways::Hud>().SmallChat = [&canvas](const ui::Item& container) {
        canvas.openIn<pnlSmallChat>(container);
    };
}

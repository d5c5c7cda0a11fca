#include "client/Client.h"
#include "client/player/PlayerQuests.h"
#include "screens/tutorial/PnlQuests.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Hud.h"

namespace {

/// Screens whose first visit counts for a quest.
constexpr std::pair<const char*, Statistics> screens[] = {
    {"PnlAlliance", Statistics::STAT_ScreenViewed_Alliance},
    {"PnlSuburbMenu", Statistics::STAT_ScreenViewed_Relocation},
    {"PnlShieldEditor", Statistics::STAT_ScreenViewed_Seal},
    {"PnlStorefront", Statistics::STAT_ScreenViewed_FreeCards},
};

}

void register_tutorial(ui::UICanvasManager& canvas)
{
    canvas.to<ui::ways::Hud>().Advisors = [&canvas](const ui::Item& place) { canvas.openIn<PnlQuests>(place); };
    QObject::connect(&canvas, &ui::UICanvasManager::panelsChanged, &canvas, [&canvas] {
        for (const auto& [panel, screen] : screens)
            if (canvas.find(panel)) canvas.client.quests.Quest_FlagScreenViewed(screen);
    });
}

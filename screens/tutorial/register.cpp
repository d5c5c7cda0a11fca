/*
 * Connects the tutorial's panels with the rest of the game. `register_tutorial` gives the canvas
 * the functions by which other code opens the advisors' column and the guide. It then installs two
 * reactions: one to a city being shown, which may start the guide, and one to changes of the
 * panels, which reports opened screens to the quests. The functions hold the canvas by reference,
 * so they must not outlive it.
 */
#include "client/Client.h"
#include "client/Notices.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerQuests.h"
#include "client/world/Game.h"
#include "screens/tutorial/PnlQuests.h"
#include "screens/tutorial/pnlFTUE.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Hud.h"
#include "ui/ways/Tutorial.h"

namespace {

/// The canvas keeps it, so the listener ends with the canvas.
struct TutorialStart {
    Lifetime lifetime;
};

/// Panels that quests ask the player to open.
constexpr std::pair<const char*, Statistics> kScreens[] = {
    {"PnlAlliance", Statistics::STAT_ScreenViewed_Alliance},
    {"PnlSuburbMenu", Statistics::STAT_ScreenViewed_Relocation},
    {"PnlShieldEditor", Statistics::STAT_ScreenViewed_Seal},
    {"PnlStorefront", Statistics::STAT_ScreenViewed_FreeCards},
};

}

void register_tutorial(ui::UICanvasManager& canvas)
{
    canvas.to<ui::ways::Hud>().Advisors = [&canvas](const ui::Item& container) { canvas.openIn<PnlQuests>(container); };
    canvas.to<ui::ways::Tutorial>().OpenTutorial = [&canvas] { canvas.openOnce<pnlFTUE>(); };
    canvas.client.notices.listen(Topic::CityShown, canvas.to<TutorialStart>().lifetime, [&canvas] {
        const Client& client = canvas.client;
        const TutorialProgress& tutorial = client.user.tutorial;
        const bool isNewcomersIslandShown = client.game.isOnFeedInWorld() && client.shards.playingShard();
        // A request that waits for its answer may be the one to quit the tutorial.
        const bool mayBeOver = client.user.isWorldEnded || tutorial.IsTutorialFinished() || tutorial.isAsking();
        if (isNewcomersIslandShown && !mayBeOver) canvas.openOnce<pnlFTUE>();
    });
    QObject::connect(&canvas, &ui::UICanvasManager::panelsChanged, &canvas, [&canvas] {
        // The whole table is checked at each change, so a panel that stays open is reported again
        // whenever the signal comes.
        for (const auto& [panel, screen] : kScreens)
            if (canvas.find(panel)) canvas.client.quests.Quest_FlagScreenViewed(screen);
    });
}

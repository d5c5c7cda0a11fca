/*
 * Plays the game from inside its own process: logs in, enters the first active world, calls `play`
 * with the canvas and then quits the application. It all starts from a timer; from there `act`
 * posts steps to the event loop, and `waitFor` polls until the game has reacted. This needs `wait`
 * to keep events running, or the posted steps would have no effect.
 */
#include "tools/autoplay.h"

#include "base/Log.h"
#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/WorldManagement.h"
#include "ui/BehaviourPanel.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Store.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QTimer>

// Callers capture locals by reference and read results right afterwards, as `closePanels` does
// with `hasClosedOne`, so the action has to run within this wait.
void autoplay::act(const std::function<void()>& action)
{
    QTimer::singleShot(0, qApp, action);
    wait(100ms);
}

bool autoplay::waitFor(const std::function<bool()>& condition)
{
    for (int i = 0; i < 600 && !condition(); ++i) wait(100ms);  // a minute
    // Asks once more, so a change during the last wait still counts. A condition must therefore
    // bear being asked again after it was true.
    return condition();
}

void autoplay::closePanels(ui::UICanvasManager& canvas)
{
    constexpr int kMaxOpenPanels = 5;  // a panel may have opened others
    bool hasClosedOne = true;
    // Ends at the first step that closes nothing: with two panels open, the third step ends the
    // loop.
    for (int i = 0; i < kMaxOpenPanels && hasClosedOne; ++i) act([&] { hasClosedOne = canvas.stepBack(); });
}

ui::Samples autoplay::everydayPanels()
{
    ui::Samples panels;
    panels.add("build", [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::City>().OpenBuildMenu(); });
    panels.add("research", [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::Profile>().OpenResearchPanel(); });
    panels.add("player", [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::Profile>().OpenMyPlayerInfoPanel({}); });
    panels.add("alliances", [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::Politics>().OpenAlliancePanel(); });
    panels.add("rankings",
               [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::Politics>().OpenLeaderboardsPanel(); });
    panels.add("cards", [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::Store>().OpenCardsPanel({}, {}, {}); });
    panels.add("shop", [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::Store>().OpenShop({}); });
    panels.add("reports", [](ui::UICanvasManager& canvas) { canvas.to<ui::ways::Comms>().OpenReportsPanel(); });
    return panels;
}

using namespace autoplay;

namespace {

/// Logs in and enters the first world.
bool enter(ui::UICanvasManager& canvas)
{
    // Each of the three waits depends on the step before it, and the first that runs out ends the
    // attempt.
    Client& client = canvas.client;
    if (!waitFor([&] { return canvas.find("PnlLogin"); })) return false;
    act([&] { ui::Button(&canvas.find("PnlLogin")->fader(), "form/btnLogin").press(); });
    if (!waitFor([&] { return !client.worlds.activeWorlds().empty(); })) return false;
    act([&] { client.enterWorld(client.worlds.activeWorlds().front(), Lifetime::forever(), {}); });
    if (!waitFor([&] { return client.scenes.IsInShardScene(); })) return false;
    wait(5s);  // until the guide has appeared, if there is one
    if (auto* guide = canvas.find("pnlFTUE")) act([&] { guide->DestroyPanel(); });  // it would open other panels
    return true;
}

void startPlaying()
{
    constexpr auto kStart = 5s;  // until the game has opened its window
    QTimer::singleShot(kStart, qApp, [] {
        for (QWindow* window : QGuiApplication::allWindows())
            if (auto* view = qobject_cast<QQuickWindow*>(window))
                if (auto* canvas = ui::UICanvasManager::of(view->contentItem())) {
                    if (enter(*canvas)) play(*canvas);
                    else logError("No city has opened.");
                }
        // Also reached when no city has opened, so the process ends either way.
        QCoreApplication::quit();
    });
}

}

// Runs startPlaying() when the application starts; the rest is the game's own main function.
Q_COREAPP_STARTUP_FUNCTION(startPlaying)

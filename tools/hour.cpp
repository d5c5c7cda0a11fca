// The game that plays by itself: city, panels, a battle, the empire map, again and again, in the window that players
// see. It writes how much memory each takes; what grows from round to round is never given back. See ./dev hour.

#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "client/battle/ClientBattles.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/WorldManagement.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/map/BattleMapView.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Store.h"

#include <QEventLoop>
#include <QGuiApplication>
#include <QQuickWindow>
#include <QTimer>

#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <fstream>

namespace {

using namespace std::chrono_literals;

void wait(std::chrono::milliseconds time)
{
    QEventLoop loop;
    QTimer::singleShot(time, &loop, &QEventLoop::quit);
    loop.exec();
}

/// What a tap sets off. It runs within the event loop, as for a player: closed panels go when that loop comes round, and
/// this program's own loop never does.
void act(const ui::Action& deed)
{
    QTimer::singleShot(0ms, qApp, deed);
    wait(100ms);
}

/// False when it hasn't come true within a minute.
bool waitFor(const std::function<bool()>& condition)
{
    for (int i = 0; i < 600 && !condition(); ++i) wait(100ms);
    return condition();
}

void tellMemory(const char* when)
{
    std::ifstream file("/proc/self/statm");
    int64_t all = 0, resident = 0;  // pages
    file >> all >> resident;
    std::printf("%s %d MB", when, int(resident * sysconf(_SC_PAGESIZE) >> 20));
    std::fflush(stdout);
}

/// Through the first page of the game into the first world.
bool enter(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    if (!waitFor([&] { return canvas.find("PnlLogin"); })) return false;
    act([&] { ui::Button(ui::Item(&canvas.find("PnlLogin")->fader()), "form/btnLogin").press(); });
    if (!waitFor([&] { return !client.worlds.activeWorlds().empty(); })) return false;
    act([&] { client.enterWorld(client.worlds.activeWorlds().front(), Lifetime::forever(), [] {}); });
    if (!waitFor([&] { return client.scenes.IsInShardScene(); })) return false;
    wait(5s);
    if (auto* guide = canvas.find("pnlFTUE")) act([&] { guide->DestroyPanel(); });  // he would lead a newcomer elsewhere
    return true;
}

void openPanels(ui::UICanvasManager& canvas)
{
    const ui::Action panels[] = {
        [&] { canvas.to<ui::ways::City>().OpenBuildMenu(); },
        [&] { canvas.to<ui::ways::Profile>().OpenResearchPanel(); },
        [&] { canvas.to<ui::ways::Profile>().OpenMyPlayerInfoPanel({}); },
        [&] { canvas.to<ui::ways::Politics>().OpenAlliancePanel(); },
        [&] { canvas.to<ui::ways::Politics>().OpenLeaderboardsPanel(); },
        [&] { canvas.to<ui::ways::Store>().OpenCardsPanel({}, {}, {}); },
        [&] { canvas.to<ui::ways::Store>().OpenShopPanel({}, {}, {}); },
        [&] { canvas.to<ui::ways::Comms>().OpenReportsPanel(); },
    };
    for (const ui::Action& open : panels) {
        act(open);
        wait(1500ms);
        for (bool closes = true; closes; wait(300ms)) act([&] { closes = canvas.stepBack(); });
    }
    wait(8s);  // what they leave behind has gone
}

void fight(ui::UICanvasManager& canvas, const ui::Samples::Sample& battle)
{
    Client& client = canvas.client;
    act([&] { battle.open(canvas); });
    auto* panel = canvas.find<PnlBattleMap>();
    if (!panel) return;
    wait(3s);
    const ui::Item root(&panel->fader());
    act([&] { ui::Button(root, "MainUI/btnAttack").press(); });
    for (int i = 0; i < 12; ++i) {  // the next card is taken up by itself
        wait(400ms);
        const QPointF cell(12 + i % 6 * 7, 51 + i / 6 * 5);
        act([&] { Q_EMIT panel->view().tapped(panel->view().camera().toScreen(cell)); });
    }
    wait(15s);
    tellMemory(", in a battle");
    client.battles.map.fastResolve = true;
    waitFor([&] { return ui::Item(root, "BattleEndPanel").isShown(); });
    wait(2s);
    act([&] { client.battles.leave(); });
    waitFor([&] { return client.scenes.IsInShardScene(); });
    wait(3s);
    tellMemory(", after it");
}

void play(ui::UICanvasManager& canvas, std::chrono::minutes time)
{
    if (!enter(canvas)) return void(std::fprintf(stderr, "No city has opened.\n"));
    ui::Samples samples;
    ui::addSamples(samples);
    std::erase_if(samples.all, [](const auto& sample) { return !sample.name.starts_with("PnlBattleMap"); });
    const auto start = std::chrono::steady_clock::now();
    const auto passed = [&] {
        return std::chrono::floor<std::chrono::minutes>(std::chrono::steady_clock::now() - start);
    };
    for (size_t round = 0; round == 0 || passed() < time; ++round) {
        std::printf("minute %d:", int(passed().count()));
        tellMemory(" in the city");
        fight(canvas, samples.all[round % samples.all.size()]);
        act([&] { canvas.client.scenes.OpenEmpireMap(); });
        wait(10s);
        tellMemory(", on the empire map");
        act([&] { canvas.client.scenes.OpenShardScene(); });
        wait(80s);  // what waits for his return has gone
        tellMemory(", a minute later");
        openPanels(canvas);
        tellMemory(", after panels");
        std::printf("\n");
    }
}

void begin()
{
    QTimer::singleShot(5s, qApp, [] {
        for (QWindow* window : QGuiApplication::allWindows())
            if (auto* view = qobject_cast<QQuickWindow*>(window))
                if (auto* canvas = ui::UICanvasManager::of(view->contentItem()))
                    play(*canvas, std::chrono::minutes(qEnvironmentVariableIntValue("MINUTES")));
        QCoreApplication::quit();
    });
}

}

// The rest is the game's own main function.
Q_COREAPP_STARTUP_FUNCTION(begin)

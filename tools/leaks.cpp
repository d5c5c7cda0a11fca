// Plays the game automatically in its window, in rounds: city, battle, empire map and panels. Prints the memory used in
// each step. If it grows from round to round, there is a leak. See ./dev leaks.

#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/map/BattleMapView.h"
#include "tools/Memory.h"
#include "tools/autoplay.h"
#include "ui/UICanvasManager.h"

#include <cstdio>

using namespace autoplay;

namespace {

void printMemory(const char* when)
{
    std::printf("%s %.0f MB", when, megabytes("VmRSS:"));
    std::fflush(stdout);
}

void openPanels(ui::UICanvasManager& canvas)
{
    for (const auto& panel : everydayPanels().all) {
        act([&] { panel.open(canvas); });
        wait(1500ms);
        closePanels(canvas);
    }
    wait(8s);  // until the memory of closed panels is freed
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
    constexpr int kCohorts = 12;
    constexpr int kCohortsInRow = 6;
    for (int i = 0; i < kCohorts; ++i) {  // the card of the next cohort is selected automatically
        wait(400ms);
        const QPointF cell(12 + i % kCohortsInRow * 7, 51 + i / kCohortsInRow * 5);  // in the deployment area
        act([&] { Q_EMIT panel->view().tapped(panel->view().camera().toScreen(cell)); });
    }
    wait(15s);
    printMemory(", in a battle");
    engine::Pose nearPose = panel->view().camera().wanted();
    nearPose.zoom = panel->view().camera().nearest;
    act([&] { panel->view().moveCamera().glideTo(nearPose); });
    wait(5s);
    printMemory(", from near");
    client.battles.map.fastResolve = true;
    waitFor([&] { return ui::Item(root, "BattleEndPanel").isShown(); });
    wait(2s);
    act([&] { client.battles.leave(); });
    waitFor([&] { return client.scenes.IsInShardScene(); });
    wait(3s);
    printMemory(", after it");
}

}

void autoplay::play(ui::UICanvasManager& canvas)
{
    const std::chrono::minutes duration(qEnvironmentVariableIntValue("MINUTES"));
    ui::Samples battles;
    ui::addSamples(battles);
    std::erase_if(battles.all, [](const auto& sample) { return !sample.name.starts_with("PnlBattleMap"); });
    const auto start = std::chrono::steady_clock::now();
    const auto passed = [&] { return std::chrono::steady_clock::now() - start; };
    for (size_t round = 0; round == 0 || passed() < duration; ++round) {
        std::printf("minute %d:", int(passed() / 1min));
        printMemory(" in the city");
        fight(canvas, battles.all[round % battles.all.size()]);
        act([&] { canvas.client.scenes.OpenEmpireMap(); });
        wait(10s);
        printMemory(", on the empire map");
        act([&] { canvas.client.scenes.OpenShardScene(); });
        wait(80s);  // until the memory kept for a quick return is freed
        printMemory(", a minute later");
        openPanels(canvas);
        printMemory(", after panels");
        std::printf("\n");
    }
}

// Measures how long panels take to open when they have been open before. See ./dev panels.

#include "tools/autoplay.h"
#include "ui/BehaviourPanel.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <cstdio>
#include <span>

using namespace std::chrono_literals;
using namespace autoplay;

namespace {

constexpr size_t kBatchSize = 8;  // number of panels that are opened in turn

/// Processor time of this thread in milliseconds, which other programs hardly affect.
double timeUsed()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double openAndClose(ui::UICanvasManager& canvas, const ui::Samples::Sample& panel)
{
    const auto* alreadyOpen = canvas.find(panel.name);  // may be open already as a part of the display
    double took = 0;
    if (panel.before) act([&] { panel.before(canvas); });
    act([&] {
        const double start = timeUsed();
        panel.open(canvas);
        took = timeUsed() - start;
    });
    wait(500ms);
    bool closes = true;
    for (int i = 0; i < 5 && closes; ++i) act([&] { closes = canvas.stepBack(); });
    act([&] {
        // If the panel can't be closed with stepBack().
        if (auto* stillOpen = canvas.find(panel.name); stillOpen && stillOpen != alreadyOpen) stillOpen->DestroyPanel();
    });
    wait(300ms);
    return took;
}

/// The panels that players open most, then one sample of each other panel.
ui::Samples allPanels()
{
    ui::Samples samples;
    ui::Samples all = everydayPanels();
    ui::addSamples(samples);
    for (auto& [name, open, before] : samples.all) {
        const std::string kind = name.substr(0, name.find(','));
        const bool isPanel = !kind.starts_with("PnlBattleMap") && !kind.starts_with("PnlLogin");
        if (isPanel && std::ranges::find(all.all, kind, &ui::Samples::Sample::name) == all.all.end())
            all.add(kind, std::move(open), std::move(before));
    }
    return all;
}

}

void autoplay::play(ui::UICanvasManager& canvas)
{
    if (!enter(canvas)) return void(std::fprintf(stderr, "No city has opened.\n"));
    auto panels = allPanels().all;
    const auto wanted = qEnvironmentVariable("PANELS").split(' ', Qt::SkipEmptyParts);
    if (!wanted.isEmpty())
        std::erase_if(panels, [&](const auto& panel) { return !wanted.contains(QString::fromStdString(panel.name)); });

    const int rounds = wanted.isEmpty() ? 3 : 10;  // the quickest one counts, since other programs may delay some
    for (size_t first = 0; first < panels.size(); first += kBatchSize) {
        const std::span batch(panels.begin() + first, std::min(kBatchSize, panels.size() - first));
        for (const auto& panel : batch) openAndClose(canvas, panel);
        std::vector<double> quickest(batch.size(), 1e9);
        for (int round = 0; round < rounds; ++round) {
            wait(4s);  // until the memory of closed panels is freed
            for (size_t i = 0; i < batch.size(); ++i)
                quickest[i] = std::min(quickest[i], openAndClose(canvas, batch[i]));
        }
        for (size_t i = 0; i < batch.size(); ++i) std::printf("%5.1f ms  %s\n", quickest[i], batch[i].name.c_str());
        std::fflush(stdout);
    }
    std::printf("%5d MB  at once\n", memory());
    std::fflush(stdout);
    wait(70s);  // until the memory of closed panels is freed
    std::printf("%5d MB  a minute later\n", memory());
}

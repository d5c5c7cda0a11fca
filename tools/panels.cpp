// Measures how long panels take to open when they have been open before. See ./dev panels.

#include "base/Clock.h"
#include "base/Find.h"
#include "tools/Memory.h"
#include "tools/autoplay.h"
#include "ui/BehaviourPanel.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <cstdio>
#include <span>

using namespace autoplay;

namespace {

constexpr size_t kBatchSize = 8;  // panels that are measured in the same rounds

double openAndClose(ui::UICanvasManager& canvas, const ui::Samples::Sample& panel)
{
    const auto* alreadyOpen = canvas.find(panel.name);  // some panels are always open
    double duration = 0;
    if (panel.before) act([&] { panel.before(canvas); });
    act([&] {
        const auto start = processorTime();
        panel.open(canvas);
        duration = (processorTime() - start) / 1.0ms;
    });
    wait(500ms);
    closePanels(canvas);
    act([&] {
        // Some panels can't be closed with stepBack().
        if (auto* stillOpen = canvas.find(panel.name); stillOpen && stillOpen != alreadyOpen) stillOpen->DestroyPanel();
    });
    wait(300ms);
    return duration;
}

/// The panels that players open most, then the first sample of each panel that doesn't fill the screen.
ui::Samples allPanels()
{
    ui::Samples panels = everydayPanels();
    ui::Samples samples;
    ui::addSamples(samples);
    for (auto& [name, open, before] : samples.all) {
        const std::string panelName = name.substr(0, name.find(','));  // "PnlAlliance, own"
        const bool isWholeScreen = panelName.starts_with("PnlBattleMap") || panelName.starts_with("PnlLogin");
        const bool isAdded = contains(panels.all, panelName, &ui::Samples::Sample::name);
        if (!isWholeScreen && !isAdded) panels.add(panelName, std::move(open), std::move(before));
    }
    return panels;
}

}

void autoplay::play(ui::UICanvasManager& canvas)
{
    auto panels = allPanels().all;
    const auto chosenNames = qEnvironmentVariable("PANELS").split(' ', Qt::SkipEmptyParts);
    if (!chosenNames.isEmpty())
        std::erase_if(panels, [&](const auto& panel) { return !chosenNames.contains(ui::Text(panel.name)); });

    const int rounds = chosenNames.isEmpty() ? 3 : 10;  // the quickest one counts, since other programs may delay some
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
    std::printf("%5.0f MB  after the last panel\n", megabytes("VmRSS:"));
    std::fflush(stdout);
    wait(70s);  // the game frees unused memory once a minute
    std::printf("%5.0f MB  a minute later\n", megabytes("VmRSS:"));
}

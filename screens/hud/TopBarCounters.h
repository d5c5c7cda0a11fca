#pragma once

#include "ui/TopBarItem.h"

#include <vector>

class Client;
class Shard;

namespace ui {
class UICanvasManager;
}

/// What the player has, in one bar: nine counters in the order of InfoType. What he gains counts up.
class TopBarCounters {
public:
    /// `city`: the one in sight, if any; his build teams are counted there.
    TopBarCounters(ui::UICanvasManager& canvas, const ui::Group& bar, std::function<const Shard*()> city);

    /// `open` is told which one was tapped; goods that are given go into `store`.
    void SetupTopBarItems(std::function<void(InfoType)> open, const ui::Item& store);
    /// A loss is written at once. While one of them counts, or something flies there, all wait, unless `force` is set.
    void AssignTopBarStats(bool shouldAnimate, bool force);

    ui::Item at(InfoType type) const;
    static Commodities pointsOf(InfoType type);

private:
    ui::Amount amountOf(InfoType type) const;
    bool isCounting() const;

    struct Counter {
        ui::Item item;
        ui::TopBarItem bar;
    };
    ui::UICanvasManager& m_canvas;
    Client& m_client;
    const ui::Group m_bar;
    const std::function<const Shard*()> m_city;
    std::vector<Counter> m_topBarItems;  // by InfoType
    int64_t m_countsFrom = 0;            // milliseconds; until then the last count stays to be read
};

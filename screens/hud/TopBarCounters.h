#pragma once

#include "ui/TopBarItem.h"

#include <vector>

class Client;
class Shard;

namespace ui {
class UICanvasManager;
}

/// The player's balances in one bar: nine counters in the order of InfoType. Gains are animated.
class TopBarCounters {
public:
    /// `city` returns the city on show, whose build teams are counted, or nullptr.
    TopBarCounters(ui::UICanvasManager& canvas, const ui::Group& bar, std::function<const Shard*()> city);

    /// `onTap` is called with the tapped counter; collected goods fly to `store`.
    void SetupTopBarItems(std::function<void(InfoType)> onTap, const ui::Item& store);
    /// Losses are shown at once. Does nothing while a counter is animated or something flies there, unless `force` is
    /// set.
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
    // Milliseconds; until then the counters keep their values, so that they can be read.
    int64_t m_keepsValuesUntil = 0;
};

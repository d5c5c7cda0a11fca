#pragma once

#include "client/Pause.h"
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

    /// `onTap` is called with the tapped counter. Collected goods fly to `storeButton`.
    void SetupTopBarItems(std::function<void(InfoType)> onTap, const ui::Item& storeButton);
    /// Updates all counters: losses at once, gains with an animation if `shouldAnimate`. Without `force` it does
    /// nothing while a counter is still animated or something is flying to one.
    void AssignTopBarStats(bool shouldAnimate, bool force);

    ui::Item at(InfoType type) const;
    /// Returns the pseudo-commodity of a counter's balance; `nothing` for the build teams.
    static Commodities commodityOf(InfoType type);

private:
    TopBarCount countOf(InfoType type) const;
    bool isCounting() const;

    struct Counter {
        ui::Item item;
        ui::TopBarItem topBarItem;
    };
    ui::UICanvasManager& m_canvas;
    Client& m_client;
    ui::Group m_bar;
    const std::function<const Shard*()> m_city;
    std::vector<Counter> m_topBarItems;  // by InfoType
    Pause m_pause;                       // after a gain, so that the player can read the new value
};

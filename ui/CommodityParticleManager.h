#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

#include <optional>

namespace ui {

/// Goods and points that fly from where they were collected to where they are counted. Only for the eye: what the
/// player has is told by the server. The canvas has the one that all maps use; points are those of the window.
class CommodityParticleManager {
public:
    explicit CommodityParticleManager(const Group& flights) : m_flights(flights) {}

    /// Up to the counter of these points, which counts them when they arrive. Where none is in sight, nothing flies.
    void GoToUIAnimation(Commodities points, int amount, QPointF from);
    /// In a handful of pictures, one after the other.
    void FlyCommodityToForum(int numSprites, Commodities goods, QPointF from, QPointF forum) const;
    /// The server has refused: whatever is in the air falls.
    void CancelCommodityAnimation();

    /// Whoever shows counters.
    struct Counter {
        Item item;
        std::function<void(int amount)> count;
    };
    std::function<std::optional<Counter>(Commodities points)> counterOf = [](Commodities) { return std::nullopt; };
    /// Counters aren't written anew until it has arrived.
    bool isAnyOnItsWayUp() const { return m_onTheirWayUp > 0; }

private:
    void fly(Commodities commodity, QPointF from, QPointF to, double pause, Action landed = {}) const;

    Group m_flights;
    int m_onTheirWayUp = 0;
};

}

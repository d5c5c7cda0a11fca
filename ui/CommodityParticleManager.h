#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

#include <optional>

namespace ui {

/// Shows goods and points that fly from the place of collection to their counter. This is only an animation; the
/// amounts come from the server. All maps use the canvas's instance; positions are in window coordinates.
class CommodityParticleManager {
public:
    explicit CommodityParticleManager(const Group& flights) : m_flights(flights) {}

    /// Lets points fly to their counter, which adds them on arrival. Does nothing if there is no visible counter.
    void GoToUIAnimation(Commodities points, int amount, QPointF from);
    /// Lets several pictures of the goods fly to the forum, one after the other.
    void FlyCommodityToForum(int numSprites, Commodities goods, QPointF from, QPointF forum) const;
    /// Lets all flying goods fall, because the server has refused the collection.
    void CancelCommodityAnimation();

    /// A counter in the display, and the function that adds an amount to it.
    struct Counter {
        Item item;
        std::function<void(int amount)> add;
    };
    std::function<std::optional<Counter>(Commodities points)> counterOf = [](Commodities) { return std::nullopt; };
    /// Returns whether something is flying to a counter, which isn't updated until then.
    bool isAnyFlyingToCounter() const { return m_numFlying > 0; }

private:
    void fly(Commodities commodity, QPointF from, QPointF to, Seconds delay, Action landed = {}) const;

    Group m_flights;
    int m_numFlying = 0;
};

}

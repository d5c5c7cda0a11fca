#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

/// Goods and points that fly from where they were collected to where they are counted. Only for the eye: what the
/// player has is told by the server.
class CommodityParticleManager {
public:
    explicit CommodityParticleManager(const ui::Group& flights) : m_flights(flights) {}

    /// Points are those of the panel that the flights belong to. `landed` runs unless the flight is cancelled.
    void fly(Commodities commodity, QPointF from, QPointF to, double pause, ui::Action landed = {}) const;
    void FlyCommodityToForum(int numSprites, Commodities commodity, QPointF from, QPointF forum) const;
    /// The server has refused: whatever is in the air falls.
    void CancelCommodityAnimation() const;

private:
    ui::Group m_flights;
};

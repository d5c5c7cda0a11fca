#include "ui/CommodityParticleManager.h"

#include "ui/IconNames.h"

namespace ui {
namespace {

constexpr double kPictureX = 28;          // from a counter's left edge to the middle of its picture
constexpr Seconds kBetweenGoods = 0.04s;  // between two pictures that fly to the forum

}

void CommodityParticleManager::fly(Commodities commodity, QPointF from, QPointF to, Seconds delay, Action landed) const
{
    const Item flight = m_flights.add();
    if (!flight) return;
    const QQuickItem* layer = m_flights.get();
    flight.set("sprite", GetComIcon(commodity));
    flight.set("from", layer->mapFromScene(from));
    flight.set("to", layer->mapFromScene(to));
    flight.set("delay", delay / 1ms);
    if (landed) flight.on("landed()", std::move(landed));
    flight.on("gone()", [flight] { flight.get()->deleteLater(); });
    flight.call("fly");
}

void CommodityParticleManager::GoToUIAnimation(Commodities points, int amount, QPointF from)
{
    const auto counter = counterOf(points);
    if (!counter || !counter->item.isShown() || !m_flights) return;
    const QQuickItem* item = counter->item.get();
    ++m_numFlying;
    fly(points, from, item->mapToScene(QPointF(kPictureX, item->height() / 2)), 0s, [this, counter = *counter, amount] {
        m_numFlying = std::max(0, m_numFlying - 1);
        if (counter.item) counter.add(amount);  // the counter may have been deleted meanwhile
    });
}

void CommodityParticleManager::FlyCommodityToForum(int numSprites, Commodities goods, QPointF from, QPointF forum) const
{
    for (int i = 0; i < numSprites; ++i) fly(goods, from, forum, kBetweenGoods * i);
}

void CommodityParticleManager::CancelCommodityAnimation()
{
    m_numFlying = 0;
    for (QQuickItem* flight : m_flights.entries()) Item(flight).call("fall");
}

}

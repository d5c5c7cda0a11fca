/*
 * Shows each flying good as an item of its own in one shared group; an item is deleted once it
 * reports that it is gone, and cancelling makes those still there fall.
 */
#include "screens/city/CommodityParticleManager.h"

#include "client/city/BuildingSprites.h"

void CommodityParticleManager::fly(Commodities commodity, QPointF from, QPointF to, double pause,
                                   ui::Action landed) const
{
    const ui::Item flight = m_flights.add();
    if (!flight) return;
    flight.set("sprite", ui::Text(GetCommodityImageSpriteString(commodity)));
    flight.set("from", from), flight.set("to", to), flight.set("pause", pause);
    if (landed) flight.on("landed()", std::move(landed));
    flight.on("gone()", [flight] { flight.get()->deleteLater(); });
    QMetaObject::invokeMethod(flight.get(), "fly");
}

void CommodityParticleManager::FlyCommodityToForum(int numSprites, Commodities commodity, QPointF from,
                                                   QPointF forum) const
{
    // Each sprite gets a pause 0.04 longer than the one before: three sprites get 0, 0.04 and 0.08
    // and so follow each other in a row.
    for (int i = 0; i < numSprites; ++i) fly(commodity, from, forum, 0.04 * i);
}

void CommodityParticleManager::CancelCommodityAnimation() const
{
    if (!m_flights) return;
    for (QQuickItem* flight : m_flights.get()->childItems()) QMetaObject::invokeMethod(flight, "fall");
}

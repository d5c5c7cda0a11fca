/*
 * Shows a cohort as one unit, with a standard, a health bar and, unless it is a captain, stakes.
 * add() takes in the soldiers one by one, then update() turns their sums into the bar that draw()
 * shows. The fallen count in the total but add no health: men with 1, 1, 0.5 and a dead one give
 * 2.5 of 4.
 */
#include "screens/battle/map/BattleUnderlayBuilding.h"

#include "base/Share.h"
#include "screens/battle/map/BattleTroopTracker.h"

void BattleUnderlayBuilding::add(const BattleTroop& troop)
{
    m_type = troop.troopType;
    m_corner = {double(troop.formationX), double(troop.formationY)};
    m_healthBar.rank = troop.upgradeLevel;
    m_healthBar.readableFrom = 30;  // lower than usual, as cohorts are few and scouted from far away
    ++m_total;
    if (!troop.alive) return;
    ++m_alive;
    m_health += troop.hpsBar;
    // One covered soldier is enough to give the whole cohort the sign.
    if (const char* cover = BattleTroopTracker::coverOf(troop)) {
        m_healthBar.icon = cover;
        m_healthBar.isGoodNews = true;
    }
}

void BattleUnderlayBuilding::update(double seconds)
{
    m_healthBar.UpdateHealth(shareOf(m_health, m_total));
    m_healthBar.advance(seconds);
}

void BattleUnderlayBuilding::draw(BattleBrush& brush) const
{
    const QPointF middle = this->middle();
    if (hasFallen()) return;
    if (!isCaptain())
        brush.stand(brush.sprites.sides("stakes"), QVector3D(middle + QPointF(0, 1.5)), 180, {.scale = 0.9f});
    // The flag is behind the men, seen from the camera.
    const QVector3D pole(middle + (isCaptain() ? 0.5 : 1.25) * brush.ahead.toPointF());
    if (brush.isInView(pole)) brush.standard(pole, 2.1, "#6e2ca0", "#deceb0", int(m_corner.x()));
    m_healthBar.draw(brush, QVector3D(middle), isCaptain() ? 1.5 : 1.7, /*size=*/1.5);
}

#include "screens/battle/map/BattleMissileTracker.h"

#include "battle/BattleVocabulary.h"

#include <cmath>

using States = battle::eStates;
using battle::FlyDisplay;
using engine::Shape;
using engine::tint;
using enum eFlyType;

namespace {

QVector3D placeOf(const battle::Vector3& pos) { return {pos.X, pos.Z, std::max(0.f, pos.Y)}; }

bool isStone(eFlyType type)
{
    return type == fireball || type == artillaryVolley || type == fireball_Onagar || type == fireball_TowerFirepot ||
           type == missile_RabbleRock;
}
bool isShaft(eFlyType type)
{
    return type == arrow || type == arrowVolley ||
           (type >= missile_ItalianSpearmenSpear && type <= missile_ItalianChiefSword && !isStone(type));
}
bool isDeploy(eFlyType type)
{
    return type == deployInfantry || type == deployCavalry || type == deployMissile || type == deploySapper ||
           type == deployAll;
}
constexpr double kSticksFor = 12;  // seconds that a shaft stays in the ground

bool hasEnded(States state)
{
    return state == States::death || state == States::destroy || state == States::forcedDeath;
}

}

void BattleMissileTracker::update(const std::vector<FlyDisplay>& missiles, double seconds, int gameTick,
                                  bool isFirstTroopPlaced)
{
    m_gameTick = gameTick;
    for (auto& [id, known] : m_known) known.isSeen = false;
    for (const FlyDisplay& missile : missiles) {
        if (hasEnded(missile.state)) continue;
        const int endTick = gameTick + int(missile.lifeTime * 60);
        const auto [it, isNew] =
            m_known.try_emplace(missile.ID, Known{missile.pos, missile.pos, missile.flyType, endTick, true});
        Known& known = it->second;
        if (known.pos != missile.pos) known.before = std::exchange(known.pos, missile.pos);
        if (isDeploy(missile.flyType) && !isFirstTroopPlaced) known.endTick = endTick;
        known.isSeen = true;
    }
    for (auto it = m_known.begin(); it != m_known.end();) {
        const Known& known = it->second;
        if (known.isSeen) {
            ++it;
            continue;
        }
        if (isStone(known.type) || known.type == arrowVolley)
            m_marks.push_back({placeOf(known.pos), known.type != arrowVolley && known.type != missile_RabbleRock});
        if (isShaft(known.type)) {
            const QVector3D end = placeOf(known.pos), point(end.x(), end.y(), 0);
            QVector3D way = end - placeOf(known.before);
            way.setZ(std::min(way.z(), -.8f * way.toVector2D().length()));
            if (!way.isNull()) m_stuck.push_back({point, point - .42f * way.normalized()});
        }
        it = m_known.erase(it);
    }
    constexpr size_t kMostShafts = 400;
    while (m_stuck.size() > kMostShafts) m_stuck.pop_front();
    for (Stuck& shaft : m_stuck) shaft.age += seconds;
    while (!m_stuck.empty() && m_stuck.front().age > kSticksFor) m_stuck.pop_front();
    for (Mark& mark : m_marks) mark.age += seconds;
    std::erase_if(m_marks, [](const Mark& mark) { return mark.age > 1; });
}

void BattleMissileTracker::drawStuck(BattleBrush& brush) const
{
    const double width = std::max(.022, 1.1 / brush.zoom);
    for (const Stuck& shaft : m_stuck) {
        if (!brush.isInView(shaft.point)) continue;
        const double alpha = std::min(1., kSticksFor - shaft.age);
        const QVector3D feathers = shaft.tail + .22f * (shaft.point - shaft.tail);
        brush.marks.line(shaft.point, shaft.point + QVector3D(.22f, .1f, 0), .03, tint(Qt::black, .16 * alpha));
        brush.streak(shaft.point, shaft.tail, width, tint(QColor(82, 52, 30), alpha));
        brush.streak(feathers, shaft.tail, width * 1.5, tint(QColor(206, 190, 160), .85 * alpha));
    }
}

void BattleMissileTracker::draw(BattleBrush& brush, const std::vector<FlyDisplay>& missiles) const
{
    drawStuck(brush);
    for (const FlyDisplay& missile : missiles) {
        if (hasEnded(missile.state)) continue;
        if (isShaft(missile.flyType) || isStone(missile.flyType)) drawMissile(brush, missile);
        else drawPower(brush, missile);
    }
    for (const Mark& mark : m_marks) {
        const QVector3D ground(mark.at.x(), mark.at.y(), 0);
        if (!brush.isInView(ground)) continue;
        const double left = 1 - mark.age, size = mark.isBlast ? 1 : .35;
        if (mark.isBlast && mark.age < .35)
            brush.puff(ground + QVector3D(0, 0, .4f), 1.3, QColor(255, 190, 90), left, .8);
        for (int k = 0; k < (mark.isBlast ? 12 : 4); ++k) {
            const double turn = chance(k) * 2 * M_PI, far = size * (.3 + 1.2 * chance(k + 5)) * std::sqrt(mark.age);
            brush.puff(ground + QVector3D(float(std::cos(turn) * far), float(std::sin(turn) * far),
                                          float(size * .9 * chance(k + 9) * mark.age)),
                       size * (.25 + .35 * mark.age), QColor(158, 134, 100), .8 * left);
        }
    }
}

void BattleMissileTracker::drawMissile(BattleBrush& brush, const FlyDisplay& missile) const
{
    const QVector3D at = placeOf(missile.pos);
    if (!brush.isInView(at)) return;
    const auto known = m_known.find(missile.ID);
    QVector3D way = known == m_known.end() ? QVector3D() : at - placeOf(known->second.before);
    if (way.lengthSquared() < 1e-6f) way = QVector3D(missile.rot.X, missile.rot.Z, missile.rot.Y);
    way.normalize();
    const QVector3D shade(at.x(), at.y(), 0);
    if (isStone(missile.flyType)) {
        const bool burns = missile.flyType == fireball || missile.flyType == fireball_TowerFirepot;
        const double size = missile.flyType == missile_RabbleRock ? .1 : .24;
        brush.disc(shade.toPointF(), size, Qt::black, .25);
        if (burns) brush.puff(at, size * 2.4, QColor(255, 140, 40), .9, .7);
        for (int k = 1; k < 6; ++k)
            brush.puff(at - way * float(k * size * .9), size * (1.2 - k * .14),
                       burns ? QColor(255, 120, 40) : QColor(120, 112, 104), .35, burns ? .6 : 0);
        brush.effects.facing(at, QRectF(-size, -size, 2 * size, 2 * size), Shape::Disc, tint(QColor(112, 104, 96)));
        const double lit = size * .62;  // size of the light spot
        brush.effects.facing(at, QRectF(-size * .75, -size * .1, 2 * lit, 2 * lit), Shape::Puff,
                             tint(QColor(214, 206, 194), .9));
        return;
    }
    const bool isHeavy = missile.flyType == missile_BallistaBolt || missile.flyType == missile_ScorpionBolt;
    const float length = isHeavy ? 1.1f : .68f;
    const double width = std::max(isHeavy ? .06 : .035, 1.6 / brush.zoom);
    const QVector3D tail = at - way * length;
    brush.streak(tail - way * (1.9f * length), tail, width * .7, tint(QColor(255, 248, 225), .3));
    brush.streak(tail, at, width, tint(QColor(82, 52, 30)));
    brush.streak(tail, tail + way * (length * .25f), width * 1.8, tint(QColor(250, 244, 228)));
    if (missile.flyType == missile_FireArrow || missile.flyType == missile_TowerArrow)
        brush.puff(at, .14, QColor(255, 150, 50), .8, .7);
    brush.marks.line({tail.x(), tail.y(), 0}, shade, .04, tint(Qt::black, .14));
}

void BattleMissileTracker::drawPower(BattleBrush& brush, const FlyDisplay& effect) const
{
    QVector3D at(effect.targPos.X, effect.targPos.Z, 0);
    const auto known = m_known.find(effect.ID);
    const double left = known == m_known.end() ? 0 : (known->second.endTick - m_gameTick) / 60.;
    const double radius = effect.radius > 0 ? effect.radius : 1;
    const double line = std::max(.08, 3 / brush.zoom);
    // Motes that rise within the circle.
    const auto motes = [&](QColor colour) {
        for (int k = 0; k < 26; ++k) {
            const double life = brush.time * .7 + chance(k), age = life - std::floor(life),
                         turn = chance(k + int(life) * 31) * 2 * M_PI;
            const double far = radius * std::sqrt(chance(k + int(life) * 17));
            brush.puff(at + QVector3D(float(std::cos(turn) * far), float(std::sin(turn) * far), float(1.6 * age)), .13,
                       colour, .9 * (1 - age), .6);
        }
    };
    const auto circle = [&](QColor colour, double alpha) {
        brush.disc(at.toPointF(), radius, colour, .2 * alpha);
        brush.ring(at.toPointF(), radius, line, colour, alpha);
    };
    switch (effect.flyType) {
    case arrowVolleyVis:
    case artillaryVolleyVis: return circle(QColor(196, 36, 40), .95);
    case firePotVis:
    case caltropsVis: at += QVector3D(.5f, .5f, 0); return circle(Qt::red, .3);
    case knifemanEffect: at += QVector3D(.5f, .5f, 0); return circle(Qt::red, .75);
    case rally: circle(QColor(220, 80, 220), .8); return motes(QColor(255, 130, 255));
    case heal: circle(QColor(90, 220, 90), .8); return motes(QColor(150, 255, 140));
    case sabotageEffect:
        circle(QColor(255, 150, 40), .8);
        brush.smoke(at, radius * .4, effect.ID);
        return brush.countdown(at, left, .8);
    default: break;
    }
    if (!isDeploy(effect.flyType)) return;
    // A flag that drops into the ground, with the seconds that it stays.
    const double sinceBirth = effect.lifeTime - left, drop = sinceBirth < .25 ? (1 - sinceBirth / .25) * 3 : 0;
    const QVector3D foot = at + QVector3D(0, 0, float(drop));
    circle(QColor(255, 214, 96), .8);
    brush.streak(foot, foot + QVector3D(0, 0, 2.1f), .09, tint(QColor(96, 62, 34)));
    const double wave = .06 * std::sin(brush.time * 7);
    brush.effects.facing(foot, QRectF(.04, 1.45 + wave, .95, .62), Shape::Fill, tint(QColor(168, 30, 40)));
    brush.effects.facing(foot, QRectF(.04, 1.72 + wave, .95, .08), Shape::Fill, tint(QColor(240, 207, 134)));
    brush.countdown(foot, left, .75);
}

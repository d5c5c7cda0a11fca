/*
 * Draws one building of the battle map from the simulation's data and a few clocks of its own.
 * update() notes losses of health and counts the seconds since the last hit and since the fall;
 * draw() turns these into shaking, dust, fire and the choice between the intact and the broken
 * picture. BattleMapView pairs trackers with buildings by index and calls update() before draw(),
 * so a tracker has to get the same building until the view clears its trackers for another battle.
 */
#include "screens/battle/map/BattleBuildingTracker.h"

#include "base/Share.h"
#include "engine/map/Ground.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Shooters.h"

#include <algorithm>
#include <cmath>

using engine::randomOf;
using engine::tint;
using enum eBuildings;

namespace {

// Seconds after a building has fallen
constexpr double kDustTime = 1.2;
constexpr double kFireTime = 14;

/// Walls and towers change their picture every ten levels, fire towers at level 21.
std::string pictureOf(const BattleBuilding& building)
{
    // Integer division gives picture 1 for levels 1 to 10, 2 for 11 to 20 and 3 for 21 to 30.
    // Without the lower limit, level 0 would ask for a picture "tower_0".
    const int level = std::clamp(int(building.upgradeLevel), 1, kHighestBattleLevel);
    const std::string band = std::to_string((level + 9) / 10);
    switch (building.buildingType) {
    case tower:
    case tower3: return "tower_" + band;
    case firetower: return level > 20 ? "firetower_2" : "firetower_1";
    case wall1: return "wall_" + (level == 30 ? "4" : band);  // a wall gets its fourth picture at level 30 already
    case firepot: return "firepot";
    case caltrops: return "caltrops";
    case scorpio: return "scorpio";
    case onager: return "onager";
    default: return "ballista";
    }
}

}

double BattleBuildingTracker::heightOf(eBuildings type)
{
    switch (type) {
    case tower:
    case tower3: return 3.2;
    case firetower: return 3.4;
    case wall1: return 1.6;
    case caltrops: return 0.7;
    default: return 1.4;
    }
}

QVector3D BattleBuildingTracker::middleOf(const BattleBuilding& building)
{
    // The simulation rounds the middle down to whole cells.
    const float half = getBuildingSize(building.buildingType) % 2 ? 0.5f : 0;
    // A building of size 3 on the cells 4 to 6 has its middle at 5.5, which the simulation stores
    // as 5, so half a cell is added back. With an even size the middle lies on a border between
    // cells and nothing was lost.
    return {building.pos.X + half, building.pos.Z + half, 0};
}

void BattleBuildingTracker::preview(BattleBrush& brush, eBuildings type, int level, QVector3D middle, quint32 tint)
{
    BattleBuilding building;
    building.buildingType = type;
    building.upgradeLevel = level;
    brush.stand(brush.sprites.sides(pictureOf(building)), middle, 180, {.tint = tint});
}

void BattleBuildingTracker::update(const BattleBuilding& building, double seconds, bool isFollowOn)
{
    m_secondsSinceHit += seconds;
    if (!building.alive) {
        // The first frame after the fall lifts the -1 to 0 before it adds the time. Nothing sets
        // the clock back, so a ruin stays a ruin for as long as this tracker exists.
        m_secondsSinceDeath = std::max(0.0, m_secondsSinceDeath) + seconds;
        return;
    }
    // A hit restarts the shaking, unless the last one was less than a tenth of a second ago.
    if (building.hpsBar < m_health && m_secondsSinceHit > 0.1) m_secondsSinceHit = 0;
    // Stored even if the shaking wasn't restarted. Otherwise the same loss of health would count
    // as a new hit in a later frame.
    m_health = building.hpsBar;
    m_hidesBar = isFollowOn;
    const eBuildings type = building.buildingType;
    const bool showsRank = type != wall1 && !isTrap(type);
    m_healthBar.rank = showsRank ? building.upgradeLevel : 0;
    if (type == scorpio)
        m_healthBar.ammunition = shareOf(building.ammo, getShooterRules(eShooterType::scorpianBolt).ammunition);
    m_healthBar.UpdateHealth(building.hpsBar);
    m_healthBar.advance(seconds);
}

void BattleBuildingTracker::draw(BattleBrush& brush, const BattleBuilding& building) const
{
    const QVector3D position = middleOf(building);
    if (!brush.isInView(position)) return;
    const double facing = building.facing;
    const std::string picture = pictureOf(building);
    const double height = heightOf(building.buildingType);
    if (m_secondsSinceDeath >= 0) {
        brush.stand(brush.sprites.sides(picture + "_broken"), position, facing, {.shadow = 0.5f, .nearer = -0.3f});
        if (m_secondsSinceDeath < kDustTime)
            for (int k = 0; k < 14; ++k) {  // dust and splinters
                // The random numbers depend on k and the building's ID but not on the time, so
                // each puff keeps its own course from frame to frame.
                const double distance = (0.4 + randomOf(k)) * m_secondsSinceDeath * 1.6;
                const double rise = 0.3 + height * 0.3 * randomOf(k + 9);
                brush.puff(position + offsetInCloud(randomOf(k + building.ID), distance, rise),
                           0.25 + 0.5 * m_secondsSinceDeath, "#968064", 0.8 * (1 - m_secondsSinceDeath / kDustTime));
            }
        const bool burns = !isTrap(building.buildingType) && randomOf(building.ID * 7) < 0.4f;  // two ruins in five
        // The fire shrinks during its last four seconds: 12 seconds after the fall the share is
        // (14 - 12) / 4, so it has half its size.
        if (burns && m_secondsSinceDeath < kFireTime)
            brush.fire(position + QVector3D(0, 0, 0.2f), 0.55 * shareOf(kFireTime - m_secondsSinceDeath, 4),
                       building.ID * 50);
        return;
    }
    // In 0.12 seconds the sine passes through about 19 radians, which is three swings of 0.05
    // cells. Only the picture moves; smoke and health bar stay at the true position.
    const bool shakes = m_secondsSinceHit < 0.12;
    const QVector3D drawnPosition =
        shakes ? position + brush.right * float(0.05 * std::sin(m_secondsSinceHit * 160)) : position;
    const quint32 colour = building.isSabotaged ? tint("#ff8c78") : engine::kUntinted;
    brush.stand(brush.sprites.sides(picture), drawnPosition, facing, {.tint = colour});
    if (building.isSabotaged) brush.smoke(position + QVector3D(0, 0, float(height * 0.5)), 0.5, building.ID * 31);
    const bool isTrapBurning =
        building.buildingType == firepot && building.buildingState > 0 && building.buildingState <= battle::kFireBursts;
    if (isTrapBurning) brush.fire(position, 1.3, building.ID * 50);
    if (!m_hidesBar) m_healthBar.draw(brush, position, height, 1.2);
}

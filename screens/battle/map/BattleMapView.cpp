#include "screens/battle/map/BattleMapView.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "battle/Cell.h"
#include "battle/forts/FortItems.h"
#include "engine/AssetFile.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Legions.h"
#include "model/rules/Troops.h"
#include "ui/Text.h"

#include <QQuickWindow>

#include <algorithm>
#include <cmath>

using engine::tint;

namespace {

ui::Text sheetOf(int type) { return BattleTroopTracker::sheetOf(eTroopType(type)); }

QStringList sheetsOf(const ShardArmy_Army& defenders)
{
    QStringList sheets;
    for (const ShardArmy_Cohorts& cohort : elementsOf(defenders.cohorts)) sheets << sheetOf(cohort.type);
    if (!elementsOf(defenders.buildings_Type).empty())
        sheets << "walls"
               << "towers"
               << "engines";
    return sheets;
}

QStringList sheetsOf(const std::vector<Cohort_FormationSetup>& attackers)
{
    QStringList sheets{sheetOf(toInt(eTroopType::romanLegate))};
    for (const Cohort_FormationSetup& cohort : attackers)
        if (hasTroops(cohort)) sheets << sheetOf(toInt(cohort.troopType));
    return sheets;
}

// Half the view's height, in cells that stand upright. As the camera is tilted, more cells of the ground are in view.
constexpr double kUsualHalfHeight = 15;

}

BattleMapView::BattleMapView(const BattleMapCreator& battle, const ShardArmy_Army& defenders,
                             const std::vector<Cohort_FormationSetup>& attackers, QQuickItem* parent)
    : MapCanvas(parent),
      m_battle(battle),
      m_sprites(sheetsOf(defenders) + sheetsOf(attackers)),
      m_field(m_sprites, defenders),
      m_brush([this]() -> BattleBrush {
          // The layers are drawn in the order in which they are added.
          engine::MapLayer& meadow = addLayer(engine::loadRepeatingTexture(engine::assetFile("battle/meadow.png")));
          engine::MapLayer& earth = addLayer(engine::loadRepeatingTexture(engine::assetFile("battle/earth.png")));
          m_field.layGround(meadow, earth);
          engine::MapLayer& marks = addLayer();
          engine::MapLayer& shadows = addLayer(m_sprites.textures());
          engine::MapLayer& things = addLayer(m_sprites.textures());
          engine::MapLayer& effects = addLayer();
          engine::MapLayer& bars = addLayer();
          engine::MapLayer& signs = addLayer(m_sprites.textureOfSigns());
          engine::MapLayer& numbers = addLayer(m_sprites.numerals.textures());
          return {m_sprites, marks, shadows, things, effects, bars, signs, numbers};
      }())
{
    setAcceptedMouseButtons(Qt::LeftButton | Qt::RightButton);
    engine::MapCamera& camera = moveCamera();
    camera.bounds = QRectF(5, 5, 53.5, 53.5);  // cells that can be in the middle of the view
    if (parent) fillParent();
    if (window()) window()->contentItem()->installEventFilter(&m_keys);  // gets what no control has handled
    lookAtDeployment();
}

void BattleMapView::changeAttackers(const std::vector<Cohort_FormationSetup>& attackers)
{
    m_sprites.add(sheetsOf(attackers));
}

void BattleMapView::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton) MapCanvas::mousePressEvent(event);
}

void BattleMapView::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton) MapCanvas::mouseReleaseEvent(event);
    else selectionCancelled();
}

/// Keeps the visible part of the field when the window changes its size.
void BattleMapView::geometryChange(const QRectF& now, const QRectF& before)
{
    const double growth = std::max(1.0, now.height()) / std::max(1.0, before.height());
    MapCanvas::geometryChange(now, before);
    if (growth == 1) return;
    engine::MapCamera& camera = moveCamera();
    engine::Pose pose = camera.wanted();
    camera.nearest *= growth;
    camera.farthest *= growth;
    pose.zoom *= growth;
    camera.jumpTo(pose);
}

void BattleMapView::lookAtDeployment()
{
    engine::MapCamera& camera = moveCamera();
    const double halfHeight = camera.screen().height() / 2;  // pixels
    // In pixels per cell: half the view's height shows from 4 to 22 cells.
    camera.nearest = halfHeight / 4;
    camera.farthest = halfHeight / 22;
    camera.jumpTo({.target = {29.5, 34.5}, .zoom = halfHeight / kUsualHalfHeight, .yaw = 135, .tilt = 45});
}

void BattleMapView::lookAtFort(double coveredPixels)
{
    lookAtDeployment();
    engine::MapCamera& camera = moveCamera();
    engine::Pose pose = camera.pose();
    constexpr double kHalfHeight = 17;  // cells
    pose.zoom = camera.screen().height() / 2 / kHalfHeight;
    pose.target = {32, 23};  // the middle of the ground that a plan can use
    pose.target -= camera.right().toPointF() * coveredPixels / 2 / pose.zoom;
    camera.jumpTo(pose);
}

std::optional<QPointF> BattleMapView::middleOfEnemy() const
{
    const auto middle = middleOfArmy(m_battle.defenders);
    return middle ? std::optional(QPointF(middle->X, middle->Z)) : std::nullopt;
}

void BattleMapView::lookAtEnemy()
{
    const auto enemy = middleOfEnemy();
    if (!enemy) return;
    engine::MapCamera& camera = moveCamera();
    engine::Pose pose = camera.wanted();
    constexpr double kCellsAboveMiddle = 4;  // the enemy's place in the view
    pose.target = *enemy - kCellsAboveMiddle * camera.ahead().toPointF();
    camera.jumpTo(pose);
}

void BattleMapView::lookAtBothSides()
{
    constexpr double kSize = battle::kMapSize;
    constexpr double kFromEdge = 8;  // cells
    const QPointF enemy = middleOfEnemy().value_or(QPointF(kSize, kSize) / 2);
    // The part of the deployment area that faces the enemy
    const QPointF front(std::clamp(enemy.x(), kFromEdge, kSize - kFromEdge), battle::kFirstAttackerRow + 4);
    engine::Pose pose = camera().wanted();
    const QPointF up = camera().ahead().toPointF();
    const QPointF right = camera().right().toPointF();
    const double foreshortening = std::sin(pose.tilt * M_PI / 180);  // of distances on the ground
    const double rise = QPointF::dotProduct(enemy - front, up);
    const double run = QPointF::dotProduct(enemy - front, right);

    // The parts of the view between both sides. The rest is for the armies, and for the headings and buttons around.
    constexpr double kPartOfHeight = 0.46;
    constexpr double kPartOfWidth = 0.5;
    const QSizeF screen = camera().screen();
    const double aspect = screen.width() / screen.height();
    const double halfHeight = std::max({kUsualHalfHeight, std::abs(rise) * foreshortening / kPartOfHeight / 2,
                                        std::abs(run) / aspect / kPartOfWidth / 2});
    pose.zoom = screen.height() / 2 / halfHeight;
    // The deployment area is closer to the middle than the enemy. The headings take more room than the buttons below.
    constexpr double kToMiddle = 0.4;     // of the way to the right or left between both sides
    constexpr double kBelowMiddle = 0.1;  // of half the view's height
    pose.target = front + right * (run * kToMiddle) + up * (rise / 2 + kBelowMiddle * halfHeight / foreshortening);
    moveCamera().glideTo(pose);
}

std::optional<QPointF> BattleMapView::pointAt(QPointF pixel) const
{
    const QPointF point = camera().toGround(pixel);
    constexpr double kSize = battle::kMapSize;
    return QRectF(0, 0, kSize, kSize).contains(point) ? std::optional(point) : std::nullopt;
}

/// Returns the defender at a pixel. Troops are upright and about one cell high.
const BattleTroop* BattleMapView::defenderAt(QPointF pixel) const
{
    return findNearest(m_battle.defenders, 0.75 * camera().pose().zoom, [&](const BattleTroop& troop) {
        const QPointF point = camera().toScreen(QVector3D(troop.pos.X, troop.pos.Z, 0.5f));
        return troop.alive ? engine::lengthOf(point - pixel) : HUGE_VAL;
    });
}

const BattleBuilding* BattleMapView::buildingAt(QPointF pixel) const
{
    return findWhere(m_battle.buildings, [&](const BattleBuilding& building) {
        if (!building.alive || building.player == battle::kAttacker) return false;
        // Half a cell around it counts as well.
        const double reach = getBuildingSize(building.buildingType) / 2.0 + 0.5;
        const QPointF point = camera().toScreen(BattleBuildingTracker::middleOf(building) + QVector3D(0, 0, 0.6f));
        return engine::lengthOf(point - pixel) < reach * camera().pose().zoom;
    });
}

void BattleMapView::drawFrame(double seconds, int gameTick, bool isFirstTroopPlaced)
{
    if (setIfDifferent(m_shownBattle, m_battle.edition())) {
        m_attackers.clear();
        m_defenders.clear();
        m_buildings.clear();
        m_formations.clear();
        m_missiles.clear();
    }
    m_sprites.setPixelsPerCell(camera().pose().zoom * dotsPerPixel());
    m_brush.begin(camera(), seconds);
    if (showsDeploymentArea) drawDeploymentArea();
    m_field.draw(m_brush);

    m_buildings.resize(m_battle.buildings.size());
    for (size_t i = 0; i < m_buildings.size(); ++i) {
        m_buildings[i].update(m_battle.buildings[i], seconds, m_battle.inFollowOn());
        m_buildings[i].draw(m_brush, m_battle.buildings[i]);
    }
    const BattleTroopTracker::Pace pace{.seconds = seconds,
                                        .isOver = m_battle.mapState == BattleMapState::BattleEnded,
                                        .isPaused = m_battle.shouldBePaused,
                                        .isSlow =
                                            m_battle.SlowMode && m_battle.mapState == BattleMapState::ViewingBattle};
    for (auto& [id, formation] : m_formations) formation.clear();
    const auto showSide = [&](std::vector<BattleTroopTracker>& trackers, const std::vector<BattleTroop>& troops) {
        trackers.resize(troops.size());
        std::vector<int> cohortsWithBearer;  // cohorts that already have a standard bearer
        for (size_t i = 0; i < troops.size(); ++i) {
            const BattleTroop& troop = troops[i];
            const bool isBearer = troop.alive && !::contains(cohortsWithBearer, troop.cohortID);
            if (isBearer) cohortsWithBearer.push_back(troop.cohortID);
            trackers[i].update(troop, pace, m_sprites);
            trackers[i].draw(m_brush, troop, isBearer);
            if (troop.formationID >= 0) m_formations[troop.formationID].add(troop);  // attackers have none
        }
    };
    showSide(m_defenders, m_battle.defenders);
    showSide(m_attackers, m_battle.attackers);
    for (auto& [id, formation] : m_formations) {
        formation.update(seconds);
        formation.draw(m_brush);
        if (!formation.hasFallen() || formation.isReported) continue;
        formation.isReported = true;
        // The attacker gets a tactical point for a fallen cohort, but not for a captain.
        if (!formation.isCaptain() && !m_battle.gameOver()) formationFell(formation.middle());
    }
    drawGhost();
    extras(m_brush);
    m_missiles.update(m_battle.missiles, seconds, gameTick, isFirstTroopPlaced);
    m_missiles.draw(m_brush, m_battle.missiles);
    rangeCircle.draw(m_brush);
    powerPreview.draw(m_brush);
    m_brush.end();
    update();
}

/// Draws the ground on which the attacker can place troops.
void BattleMapView::drawDeploymentArea()
{
    const QRectF area(0, battle::kFirstAttackerRow, battle::kMapSize, battle::kMapSize - battle::kFirstAttackerRow);
    const QColor gold("#fad678");
    const double pulse = 0.75 + 0.2 * std::sin(m_brush.time * 3);
    m_brush.outline(area, std::max(0.2, 6 / m_brush.zoom), gold, pulse);
    m_brush.area(area, gold, 0.35);
}

void BattleMapView::drawGhost()
{
    if (!ghost || ghost->troops < 1) return;
    const FormationSize size = getFormationSize(ghost->troopType, /*asDefenders=*/false);
    const Sides& soldier = m_sprites.sides(BattleTroopTracker::sheetOf(ghost->troopType) + "_Idle_0");
    const QColor colour = ghost->isValid ? "#aaff78" : "#ff5a46";
    for (int i = 0; i < ghost->troops; ++i) {
        const QVector3D position(float(ghost->corner.x() + 0.5 + i % size.width),
                                 float(ghost->corner.y() + 0.5 + i / size.width), 0);
        m_brush.stand(soldier, position, 0, {.tint = tint(ghost->isValid ? Qt::white : QColor("#ff968c"), 0.75)});
        m_brush.disc(position.toPointF(), 0.48, colour, 0.5);
    }
}

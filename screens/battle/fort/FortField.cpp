/*
 * Turns a fort's plan into troops and buildings for the view, and paints the markings on top: the
 * grid, the item being placed, the colours of damage and the flag. Once a frame update() compares
 * the plan and the placement with what was shown last, and does further work if they differ; the
 * view then calls draw() through the hook that setView() installs. Input goes the other way, from
 * a pixel to a cell, an arrow or the flag. The plan, the repairs and the placement are only read
 * here. setView() has to come before the pixel lookups and before a range is shown, as these use
 * the view.
 */
#include "screens/battle/fort/FortField.h"

#include "base/SetIfDifferent.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Shooters.h"
#include "model/rules/Troops.h"
#include "screens/battle/map/BattleTroopTracker.h"
#include "ui/Colours.h"

#include <cmath>

using battle::Cell;
using engine::Shape;
using engine::tint;

namespace {

constexpr int kTowardsAttackers = 180;  // degrees
constexpr float kFlagHeight = 3.4f;     // of the flag that marks the centre of repairs
// Size of the area that a plan can use, in cells
constexpr int kPlanWidth = battle::kMapSize;
constexpr int kPlanHeight = battle::BattleMapCutoffPoint();
const QColor kSelected("#8cff00");
const QColor kRepairable("#5ac83c");
const QColor kTooExpensive("#d73c28");
const QColor kDamaged("#f0aa3c");

// Items are square, and `cell` is their corner with the lowest x and y. An item of size 2 at (5,
// 7) reaches from 5 to 7 and from 7 to 9, so its centre is (6, 8).
QRectF areaOf(uint8_t type, Cell cell)
{
    const int size = battle::getFortItemSize(type);
    return QRectF(cell.x, cell.y, size, size);
}

/// Returns the middle of a cell. The troops of an item at `cell` fill two cells of each row.
QVector3D middleOf(Cell cell, int troop = 0)
{
    // `troop` counts along x first: for the cell (4, 6), troops 0 to 3 stand at (4.5, 6.5), (5.5,
    // 6.5), (4.5, 7.5) and (5.5, 7.5).
    return {float(cell.x + troop % 2) + 0.5f, float(cell.y + troop / 2) + 0.5f, 0};
}

}

// Keeps references, so these three objects must outlive the field.
FortField::FortField(const FortPlans& plans, const FortRepairs& repairs,
                     const BattleFormationPlacementManager& placement)
    : m_plans(plans),
      m_repairs(repairs),
      m_placement(placement)
{
}

ShardArmy_Army FortField::armyOfAllItems()
{
    // The army tells the view which pictures to load, so nothing in it needs a place on the field.
    constexpr uint8_t kNowhere = battle::kNoPosition;
    ShardArmy_Army army = emptyArmy();
    for (const eTroopType type : kFortTroops) addCohort(army, uint8_t(type), kNowhere, kNowhere, /*level=*/1);
    // One type is enough, as the pictures of all buildings are loaded together.
    addBuilding(army, {battle::kWallItem, kNowhere, kNowhere, /*damage=*/0, /*level=*/1});
    return army;
}

void FortField::setView(BattleMapView& view)
{
    m_view = &view;
    // The hook captures `this`, so the field must stay at its address for as long as the view
    // draws.
    view.extras = [this](BattleBrush& brush) { draw(brush); };
}

void FortField::update()
{
    const bool isNew = m_placement.placementPreview();
    // An item that was picked up from the plan has an old place, which must be left out of the
    // picture. A new item has none, so movedFrom stays at minusOne().
    const bool isMoved = m_placement.IsPlacing() && !isNew;
    const Shown values{.edition = m_plans.edition(),
                       .movedFrom = isMoved ? m_placement.initialFormationPos() : Cell::minusOne(),
                       .type = m_placement.battleObjectType(),
                       .position = m_placement.lastGoodPos(),
                       .walls = m_placement.wallRect()};
    // Everything below is skipped while these values stay the same. A new input that should change
    // the picture must therefore become a field of Shown.
    if (values == m_shown) return;
    // While an item is moved about, only its quad, walls and range change. The objects are rebuilt
    // when the plan changes, or when an item is lifted out or put back.
    const bool hasPlanChanged = values.edition != m_shown.edition || values.movedFrom != m_shown.movedFrom;
    // Must precede SpawnPlanObjects(), which reads movedFrom from m_shown.
    m_shown = values;
    if (hasPlanChanged) SpawnPlanObjects();
    m_walls = m_placement.ShowWallsInRect();
    if (!m_placement.IsPlacing()) return hideRange();
    m_quad.place(values.position, battle::getFortItemSize(values.type), values.walls, m_placement.isWallPreview());
    showRange(values.type, values.position);
}

void FortField::SpawnPlanObjects()
{
    m_objects.setBattle(nullptr);
    int number = 0;
    for (const CityDefenseItem& item : m_plans.latestPlansItems()) {
        ++number;  // also counts the item that is being moved, so that the others keep their numbers
        if (Cell(item.x, item.y) != m_shown.movedFrom) add(item, number);
    }
}

// A building becomes one object, even at full damage, when it is marked as not alive. Other items
// become one troop for each part, and parts at full damage are left out.
void FortField::add(const CityDefenseItem& item, int number)
{
    const int level = std::max(0, m_plans.GetResearchLevelForTroopOrBuilding(item.type));
    if (battle::isFortBuilding(item.type)) {
        BattleBuilding& building = m_objects.buildings.emplace_back();
        building.ID = number;
        building.buildingType = eBuildings(item.type);
        // From the corner to the middle, which the simulation rounds down to whole cells.
        const int toMiddle = battle::getFortItemSize(item.type) / 2;
        // The field's y goes into the third component, as the second is the height. A building of
        // size 3 at (4, 10) has toMiddle = 1 and gets the position (5, 0, 11).
        building.pos = {float(item.x + toMiddle), 0, float(item.y + toMiddle)};
        building.player = battle::kDefender;
        building.upgradeLevel = level;
        building.hpsBar = 1 - float(item.damage[0]) / kFullDamage;
        building.alive = item.damage[0] < kFullDamage;
        building.facing = kTowardsAttackers;
        return;
    }
    for (int part = 0; part < battle::getFortItemParts(item.type); ++part) {
        if (item.damage[part] >= kFullDamage) continue;
        BattleTroop& troop = m_objects.defenders.emplace_back();
        // Unique as long as `part` stays below kTroopsWithDamage. If that were 4, part 2 of item 3
        // would get 3 * 4 + 2 = 14.
        troop.ID = number * int(kTroopsWithDamage) + part;
        troop.troopType = eTroopType(item.type);
        const QVector3D middle = middleOf({item.x, item.y}, part);
        troop.pos = {middle.x(), 0, middle.y()};
        troop.facing = kTowardsAttackers;
        troop.player = battle::kDefender;
        troop.upgradeLevel = level;
        troop.hpsBar = 1 - float(item.damage[part]) / kFullDamage;
        troop.formationID = number;
        troop.formationX = item.x;
        troop.formationY = item.y;
        troop.cohortID = battle::kAnyDefender;
    }
}

// ---- The range

void FortField::showRange(uint8_t type, Cell cell)
{
    double radius = 0;
    if (battle::isFortBuilding(type)) {
        const auto building = eBuildings(type);
        const int range = calculateBuildingShooterRange(GetShooterTypeFromBuildingType(building), battle::kDefender);
        radius = GetNonShooterBuildingRange(building, float(range));
    } else {
        radius = CalcRangeForClient(eTroopType(type), battle::kDefender);
    }
    if (radius <= 0) return hideRange();
    const QPointF middle = areaOf(type, cell).center();
    // The circle is set up again for another type or after it was hidden. While the same item
    // moves, its radius stays, and SetPosition() is enough.
    const bool isOtherType = setIfDifferent(m_rangeType, type);
    if (isOtherType || !m_view->rangeCircle.isVisible())
        m_view->rangeCircle.SetupCommandTarget(middle, eTacticalPowers::none, radius, kSelected, 0.7);
    m_view->rangeCircle.SetPosition(middle);
}

void FortField::hideRange()
{
    // Can be called before setView(), when there is no circle yet.
    if (m_view) m_view->rangeCircle.Hide();
}

// ---- What is at a pixel

Cell FortField::cellAt(QPointF pixel) const
{
    // Rounds down instead of cutting off the fraction: -0.3 becomes cell -1, outside the field,
    // where a plain conversion to int would give cell 0.
    const QPointF point = m_view->camera().toGround(pixel);
    return {int(std::floor(point.x())), int(std::floor(point.y()))};
}

Cell FortField::itemCellAt(QPointF pixel, const std::function<uint8_t(Cell)>& typeOn) const
{
    constexpr double kHeightOfTroop = 1.4;
    // From 3.4 down in steps of 0.2, this makes about 17 probes for a pixel with no item.
    constexpr double kStep = 0.2;
    const QVector3D ground(m_view->camera().toGround(pixel));
    // A tall item in front hides items behind it, so the search begins with the greatest height.
    for (double height = kHighestItem; height > 0; height -= kStep) {
        // `rise` is how far a point at this height is shifted on the screen against the ground
        // below it. If that is 60 pixels upwards, the pixel (300, 200) leads to a foot at (300,
        // 260), which is nearer to the viewer.
        const QPointF rise = m_view->camera().toScreen(ground + QVector3D(0, 0, float(height))) - pixel;
        const Cell foot = cellAt(pixel - rise);  // where an item of this height stands if its top is at the pixel
        const uint8_t type = typeOn(foot);
        const bool isBuilding = battle::isFortBuilding(type);
        // An item counts only if it reaches the tested height. A troop is passed over at a height
        // of 2, since it is 1.4 high, but matches at 1.2.
        if (type && height <= (isBuilding ? BattleBuildingTracker::heightOf(eBuildings(type)) : kHeightOfTroop))
            return foot;
    }
    // No picture is at the pixel, so the result is the cell of the ground, which may be empty.
    // Callers still have to check what is there.
    return cellAt(pixel);
}

BattleUnderlayQuad::Arrow FortField::arrowAt(QPointF pixel) const
{
    // The quad keeps its last place after a placement ends, so it is asked only while one is
    // running.
    return m_placement.IsPlacing() ? m_quad.arrowAt(m_view->camera(), pixel) : BattleUnderlayQuad::Arrow();
}

/// Returns whether the flag's pole or cloth is at this pixel.
bool FortField::isFlagAt(QPointF pixel) const
{
    // Almost a cell, but never too small for a finger.
    const double reach = std::max(28.0, 0.9 * m_view->camera().pose().zoom);  // in pixels
    const QVector3D foot = middleOf(m_repairs.centre());
    // Tests circles around the points at heights 0, 1, 2 and 3 of the pole. With a reach of almost
    // a cell they overlap, which leaves no gap along it.
    for (float height = 0; height <= kFlagHeight; ++height) {
        const QPointF point = m_view->camera().toScreen(foot + QVector3D(0, 0, height));
        if (engine::lengthOf(point - pixel) < reach) return true;
    }
    return false;
}

// ---- Drawing

void FortField::draw(BattleBrush& brush) const
{
    // The border of the area that a plan can use.
    brush.outline(QRectF(0, 0, kPlanWidth, kPlanHeight), std::max(0.08, 2.5 / brush.zoom), "#fad678", 0.6);
    if (m_plans.state() != FortPlanningState::editing) return drawRepairs(brush);
    if (m_placement.IsPlacing()) drawPlacement(brush);
}

void FortField::drawPlacement(BattleBrush& brush) const
{
    const uint8_t type = m_placement.battleObjectType();
    const Cell position = m_placement.lastGoodPos();
    const quint32 grid = tint("#3c2c14", 0.4);
    // Widths are in cells. Dividing by the zoom keeps a line at least 1.5 pixels wide: 0.075 cells
    // at zoom 20, while from 37.5 on the minimum of 0.04 applies.
    const double thin = std::max(0.04, 1.5 / brush.zoom);
    for (int x = 1; x < kPlanWidth; ++x)
        brush.marks.line({float(x), 0, 0}, {float(x), float(kPlanHeight), 0}, thin, grid);
    for (int y = 1; y < kPlanHeight; ++y)
        brush.marks.line({0, float(y), 0}, {float(kPlanWidth), float(y), 0}, thin, grid);
    if (type == battle::kLegateItem) {
        // The last cell belongs to the area, hence the + 1 below: cells 3 to 5 have a width of 3.
        const auto [firstX, firstY] = battle::kFirstLegateCell;
        const auto [lastX, lastY] = battle::kLastLegateCell;
        brush.area(QRectF(firstX, firstY, lastX + 1 - firstX, lastY + 1 - firstY), "#80ff80", 0.16);
    }
    m_quad.draw(brush, kSelected);
    const int level = std::max(0, m_plans.GetResearchLevelForTroopOrBuilding(type));
    if (m_placement.isWallPreview()) {
        // Validity is checked before the position, so the cell at `position` is also red if no
        // wall can stand there.
        for (const auto& [cell, isValid] : m_walls) {
            QColor colour("#aaff82");
            if (!isValid) colour = "#ff6e5a";
            else if (cell == position) colour = "#fff078";
            BattleBuildingTracker::preview(brush, eBuildings(type), level, middleOf(cell), tint(colour, 0.85));
        }
        return;
    }
    const QVector3D middle(areaOf(type, position).center());
    if (battle::isFortBuilding(type))
        return BattleBuildingTracker::preview(brush, eBuildings(type), level, middle, tint("#c8ffa0"));
    const Sides& soldier = brush.sprites.sides(BattleTroopTracker::sheetOf(eTroopType(type)) + "_Idle_0");
    for (int part = 0; part < battle::getFortItemParts(type); ++part)
        brush.stand(soldier, middleOf(position, part), kTowardsAttackers, {.tint = tint("#c8ffa0")});
}

/// Marks damaged items, those that will be repaired, and the area around the flag.
void FortField::drawRepairs(BattleBrush& brush) const
{
    for (const CityDefenseItem& item : m_repairs.items()) {
        if (!item.damaged) continue;
        // Three cases: damaged but not chosen for repair, chosen and affordable, chosen but too
        // expensive. Whether it can be paid matters only for chosen items.
        QColor colour = kTooExpensive;
        if (!item.markedForRepair) colour = kDamaged;
        else if (item.canAffordRepair) colour = kRepairable;
        brush.area(areaOf(item.type, {item.x, item.y}).adjusted(-0.1, -0.1, 0.1, 0.1), colour,
                   item.markedForRepair ? 0.75 : 0.35);
    }
    if (m_plans.state() != FortPlanningState::needsRepair) return;
    const Cell centre = m_repairs.centre();
    // The radius is negative if nothing is selected; the area then still covers the flag's own
    // cell. A radius of 2 gives 2.5 to each side, a square of 5 by 5 cells, which is then cut off
    // at the edges of the field.
    const double halfSize = std::max(0, m_repairs.radius()) + 0.5;
    const QPointF middle(centre.x + 0.5, centre.y + 0.5);
    // The flag can also stand on the row below the plan.
    const QRectF area = QRectF(middle.x() - halfSize, middle.y() - halfSize, 2 * halfSize, 2 * halfSize) &
                        QRectF(0, 0, kPlanWidth, kPlanHeight + 1);
    brush.area(area, "#beebf5", 0.28);
    brush.outline(area, brush.lineWidth(), Qt::white, 0.9);
    // The flag at the centre of repairs. It is larger than the cohorts' standards and reaches the ground, so that it
    // can be dragged.
    const QVector3D foot = QVector3D(middle) + QVector3D(0, 0, isFlagDragged ? 0.7f : 0);
    // The pole keeps its height at any zoom, but gets thicker and its cloth larger when the map is
    // small. At zoom 10 the cloth is 3.8 cells wide and 2.66 high, so it hangs down to 0.74 above
    // the foot.
    const double pole = std::max(0.14, 3 / brush.zoom);
    const double width = std::max(2.1, 38 / brush.zoom);
    const double height = width * 0.7;
    const QColor gold(ui::kGold);
    // Stays on the ground while the dragged flag is lifted by 0.7, like a shadow.
    brush.disc(middle, 0.45, Qt::black, 0.3);
    brush.effects.addFacingCamera(foot, {-pole / 2, 0, pole, kFlagHeight}, Shape::Fill, tint("#5c3e24"));
    brush.effects.addFacingCamera(foot, {-pole, kFlagHeight - pole / 2, 2 * pole, 2 * pole}, Shape::Disc, tint(gold));
    brush.banner(foot, {pole / 2, kFlagHeight - height, width, height}, "#3f6a1f", gold, 0);
    brush.sign(brush.sprites.picture("Icon/IcnBuild"), foot, {pole / 2 + width / 2, kFlagHeight - height * 0.45},
               height * 0.72);
}

// Taps on the battlefield, and the preview of what they will do.

#include "battle/Cell.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/battle/ClientBattles.h"
#include "engine/AudioManager.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Shooters.h"
#include "model/rules/TacticalPowers.h"
#include "screens/battle/PnlBattleMap.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

namespace {

/// Returns the cell whose corner is nearest to a point.
battle::Cell nearestCell(QPointF point) { return {int(point.x() + 0.5), int(point.y() + 0.5)}; }

TacticalSetup GetTacticalSetup(QPointF point, int objectID, eTacticalPowers power, bool wasOnEnemy)
{
    return {.powerType = power,
            .objectID = objectID,
            .x = int(point.x() * battle::kInputUnits),
            .y = int(point.y() * battle::kInputUnits),
            .data = wasOnEnemy && isDeployPower(power)};  // only recorded; the simulation ignores it
}

}

void PnlBattleMap::tap(QPointF pixel)
{
    m_pointer = pixel;
    if (m_isResultShown) return;
    const auto point = m_view->pointAt(pixel);
    const bool isOnEnemy = m_view->defenderAt(pixel) || m_view->buildingAt(pixel);
    if (m_powers.tacPowerSelected() != eTacticalPowers::none) {
        if (point) HandlePowerPlace(*point, isOnEnemy);
        else m_powers.DeselectTacticalPowers();
        return;
    }
    const bool hasTroops = m_troops.TroopCardSelected() && m_battles.CanPlaceTroop();
    if (point && !isOnEnemy && hasTroops) return PlaceTroopAtPoint(*point);
    showRangeOfDefender(pixel);
}

void PnlBattleMap::HandlePowerPlace(QPointF point, bool wasOnEnemy)
{
    if (battle::SBattles::IsPointInDeploymentArea(int(point.x()), int(point.y())))
        return ui::ShowError(canvas, Loc::Battles::key_CannotUsePowerInDeploymentZone());
    const eTacticalPowers power = m_powers.tacPowerSelected();
    const battle::Cell cell = nearestCell(point);
    const auto allowedPlace = client.guide().adjustBattlePlace(GuideEvent::PowerPlaced, cell);
    if (!allowedPlace) return client.guide().refuse();
    const bool hasGuideMovedPlace = *allowedPlace != cell;
    if (hasGuideMovedPlace) point = QPointF(allowedPlace->x, allowedPlace->y);
    constexpr int kNoCohort = -1;
    if (!m_battles.AddPlacementOrTacticIfValid(GetTacticalSetup(point, kNoCohort, power, wasOnEnemy))) {
        if (isDeployPower(power) && m_battles.canPay(power))  // a tree or rock is in the way
            ui::ShowError(canvas, Loc::Error::key_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATIO());
        return;
    }
    if (hitsNothing(power, point)) ui::ShowError(canvas, Loc::Battles::key_StonesHitNothing());
    client.guide().happened(GuideEvent::PowerPlaced, *allowedPlace, toInt(power));
    // Troops are deployed once. Other powers stay selected, so that a volley can be repeated at once.
    if (isDeployPower(power)) m_powers.DeselectTacticalPowers();
}

/// Returns whether a catapult's volley would hit nothing that it can damage: buildings other than traps.
bool PnlBattleMap::hitsNothing(eTacticalPowers power, QPointF point) const
{
    return power == eTacticalPowers::artillaryVolley &&
           std::ranges::none_of(m_battles.map.buildings, [&](const BattleBuilding& building) {
               const QPointF middle = BattleBuildingTracker::middleOf(building).toPointF();
               return building.alive && !isTrap(building.buildingType) &&
                      engine::lengthOf(middle - point) <= radiusOfPower(power);
           });
}

void PnlBattleMap::PlaceTroopAtPoint(QPointF point)
{
    const auto cell = client.guide().adjustBattlePlace(GuideEvent::TroopPlaced, nearestCell(point));
    if (!cell) return client.guide().refuse();
    if (!battle::SBattles::IsPointInDeploymentArea(cell->x, cell->y))
        return ui::ShowError(canvas, Loc::Battles::key_PlaceTroopsInDeploymentZone());
    const int cohortID = m_troops.TroopCardSelected()->cohortID;
    battle::Cell corner = *cell;
    if (!canPlace(*m_troops.TroopCardSelected(), corner) ||
        !m_battles.AddPlacementOrTacticIfValid(
            GetTacticalSetup(QPointF(corner.x, corner.y), cohortID, placementOf(cohortID), /*wasOnEnemy=*/false)))
        return ui::ShowError(canvas, Loc::Battles::key_NoRoomForTroops());
    canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::PlaceFortItem);
    client.guide().happened(GuideEvent::TroopPlaced, *cell);
    // Each placed cohort brings a tactical point, the legate doesn't.
    if (cohortID != battle::kCaptain) AnimateGainingTacticalPoint(m_view->camera().toScreen(point));
    m_troops.SelectNextAvailableTroopCard();
    onSelectionChanged();
}

/// Returns whether a cohort can be placed. `corner` is where its formation begins; it moves to the left or up where the
/// formation would extend beyond the field.
bool PnlBattleMap::canPlace(const CohortPlacementGroup& card, battle::Cell& corner) const
{
    corner.y = std::min(corner.y, battle::kMapSize - 1);  // the lower edge belongs to the last row
    int x = corner.x * battle::kInputUnits;
    const bool isFree = m_battles.currentBattle()->CanPlaceAttackerHere(
        card.troopType, x, corner.y * battle::kInputUnits, card.troopsAlive, x);
    corner.x = x / battle::kInputUnits;
    return isFree && !isOccupied(card, corner);
}

/// Returns whether the player's own troops stand where a cohort would be placed. The simulation only checks the ground,
/// so that a double tap would place one cohort inside another. The guide's lessons mark places that are close together,
/// so nothing counts as occupied in them.
bool PnlBattleMap::isOccupied(const CohortPlacementGroup& card, battle::Cell cell) const
{
    if (client.guide().isPresent()) return false;
    const QRectF area(cell.x, cell.y, card.troopsAlive, 1);  // attackers stand in a row, a cell for each man
    return std::ranges::any_of(m_battles.map.attackers, [&](const BattleTroop& troop) {
        return troop.alive && area.contains(troop.pos.X, troop.pos.Z);
    });
}

/// Shows how far a defender reaches; a second tap hides it.
void PnlBattleMap::showRangeOfDefender(QPointF pixel)
{
    BehaviourCommandTarget& circle = m_view->rangeCircle;
    QPointF point;
    double radius = 0;
    if (const BattleTroop* troop = m_view->defenderAt(pixel)) {
        // In spite of its name, the class is a cohort.
        const QPointF toMiddle = BattleUnderlayBuilding::cornerToMiddle(troop->troopType);
        // The range is shown around the middle of the troop's formation, not around the troop itself.
        const bool isInFormation = troop->formationX >= 0;
        point = isInFormation ? QPointF(troop->formationX, troop->formationY) + toMiddle
                              : QPointF(troop->pos.X, troop->pos.Z);
        radius = double(troop->range);
    } else if (const BattleBuilding* building = m_view->buildingAt(pixel)) {
        point = BattleBuildingTracker::middleOf(*building).toPointF();
        radius = double(GetNonShooterBuildingRange(building->buildingType, building->range));
    }
    if (radius <= 0 || circle.CheckIfRangeCircleIsOpenAtThisPosition(point)) return circle.Hide();
    circle.SetupCommandTarget(point, eTacticalPowers::none, radius, Qt::red, 1);
}

/// Called when a card or power was selected or deselected.
void PnlBattleMap::onSelectionChanged()
{
    const eTacticalPowers power = m_powers.tacPowerSelected();
    m_view->rangeCircle.Hide();
    m_view->setProperty("ignoresDoubleTap", power != eTacticalPowers::none);  // it would pay for the power twice
    if (power == eTacticalPowers::none) return m_view->powerPreview.Hide();
    QColor colour = kVolleyColour;
    if (isDeployPower(power)) colour = kDeployColour;
    else if (helpsTroops(power)) colour = "#6ee664";
    m_view->powerPreview.SetupCommandTarget({}, power, radiusOfPower(power), colour, 1);
}

void PnlBattleMap::updatePreview()
{
    m_view->ghost.reset();
    // While the pointer is over a card or button, `m_pointer` stays where it was last seen on the field.
    const QPointF distance = m_view->mapToScene(m_pointer) - canvas.pointer();
    const bool isPointerOnField = distance.manhattanLength() < 3;
    std::optional<QPointF> point;
    if (isPointerOnField) point = m_view->pointAt(m_pointer);
    if (m_powers.tacPowerSelected() != eTacticalPowers::none) {
        m_view->powerPreview.SetPosition(point.value_or(QPointF()));
        m_view->powerPreview.SetAlpha(point && hitsNothing(m_powers.tacPowerSelected(), *point) ? 0.3 : 1);
        if (point) m_view->powerPreview.Show();
        else m_view->powerPreview.Hide();
        return;
    }
    const CohortPlacementGroup* card = m_troops.TroopCardSelected();
    if (!card || !point || m_isResultShown) return;
    const auto cell = client.guide().adjustBattlePlace(GuideEvent::TroopPlaced, nearestCell(*point));
    if (!cell) return;  // beside the guide's mark, a refused cohort would look like another mark
    battle::Cell corner = *cell;
    const bool isValid = canPlace(*card, corner);
    m_view->ghost = {card->troopType, card->troopsAlive, QPointF(corner.x, corner.y), isValid};
}

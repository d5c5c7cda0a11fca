#include "screens/city/modes/SendLegionMode.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/Guide.h"
#include "loc/Refusals.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/layer/Movement.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityLegions.h"
#include "screens/city/EntitySelectedCanvas.h"
#include "screens/city/map/CityMapView.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using namespace Loc::General;

namespace {

constexpr int kCloseBy = 9;  // tiles; a legion that stops this close to the tapped tile has reached it
constexpr int kMedalSize = 96;
constexpr auto kTooFewPoints = ErrorCodes::ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_ENOUGH_COMMAND_POINTS;
constexpr auto kHeld = ErrorCodes::ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE;

}

std::optional<const EPtr> SendLegionMode::marker() const { return m_legions.client().shards.entity(m_entityID); }

bool SendLegionMode::begin()
{
    const auto entity = marker();
    const bool isStanding = entity && !isOnItsWay(entity->E1_State());
    const bool isOwn = m_legions.myLegion(m_entityID);
    if (!isStanding || !isOwn || wouldBeHeldAt(tileOf(*entity))) return false;
    PlacementCharacterSprite& ghost = m_legions.ghost();
    ghost.ActivatePlacementSprite(m_entityID, m_legions.lookOf(m_entityID), tileOf(*entity),
                                  [this](IPoint tile) { return plan(tile); });
    CityMapView& map = m_legions.map();
    map.takesDrag = [this](QPointF pixel) { return takesDrag(pixel); };
    connect(&map, &CityMapView::dragged, this, [this, &map](QPointF pixel) {
        if (m_legions.ghost().isActive()) preview(goalAt(pixel));
    });
    connect(&map, &CityMapView::dropped, this, [this] { drop(); });
    connect(&map, &CityMapView::dragCancelled, this, [this] {
        if (m_legions.ghost().isActive()) preview(m_legions.ghost().originalPosition());
    });
    return true;
}

/// Sends the legion to where the player has dropped it. Asks first if the player has to know something: after a quick
/// drag the price or a warning may have gone unnoticed.
void SendLegionMode::drop()
{
    if (!m_legions.ghost().isActive() || m_legions.ghost().IsAtOriginalPos()) return;
    const IPoint tile = m_legions.ghost().GetMapPosition();
    const IPoint reachable = nearestReachable(tile);  // also sets the refusal and the price for this goal
    // The guide leads the legion to enemies on purpose.
    const bool wouldBeHeld = wouldBeHeldAt(reachable) && !m_legions.client().guide().isRunning();
    const bool needsWarning = m_commandPoints > 0 || wouldBeHeld || m_legions.isAtHutOfOthers(m_entityID, reachable);
    if (reachable != tile || (m_refusal == kAccepted && needsWarning)) askToConfirm(reachable, tile);
    else send();  // also explains a refusal
}

void SendLegionMode::end()
{
    m_legions.ghost().ClearCharacter();
    m_legions.client().guide().happened(GuideEvent::LegionCarried, IPoint::minusOne());  // the choice is over
    m_legions.map().takesDrag = {};
    m_legions.map().setProperty("ignoresDoubleTap", false);
    if (m_costPin) std::exchange(m_costPin, nullptr)->remove();
}

bool SendLegionMode::hidesDisplays() const { return !m_legions.ghost().IsAtOriginalPos(); }

void SendLegionMode::refresh()
{
    m_legions.ghost().replan();
    if (!m_costPin) return;
    const bool isAsking = m_confirm.isShown();
    showCost();  // hides both buttons
    if (isAsking) {
        m_confirm.show();
        m_cancel.show();
    }
}

bool SendLegionMode::takesDrag(QPointF pixel) const
{
    return m_legions.ghost().isUnder(pixel) || m_legions.armyAt(pixel) == m_entityID;
}

bool SendLegionMode::tap(QPointF pixel)
{
    const PlacementCharacterSprite& ghost = m_legions.ghost();
    if (!ghost.IsAtOriginalPos() && ghost.isUnder(pixel)) {
        send();
        return true;
    }
    if (ghost.IsAtOriginalPos() && m_legions.offerAttackAt(pixel)) return true;
    const int army = m_legions.armyAt(pixel);
    if (army == m_entityID) {
        if (ghost.IsAtOriginalPos()) m_legions.tapSelected();
        else stepBack();
        return true;
    }
    if (army) {
        m_legions.OpenLegionMarkerSelectOptions(army);
        return true;
    }

    const IPoint tile = goalAt(pixel);
    if (!Shard::isOnMap(tile)) {
        m_legions.RemoveCharacterControls();
        return true;
    }
    const auto building = buildingOn(*m_legions.shard(), tile);
    if (building && !canApproach(*building)) {
        ui::ShowError(m_legions.canvas(), key_CantGoThere());
        m_legions.RemoveCharacterControls();
        return true;
    }
    const IPoint reachable = nearestReachable(tile);
    if (!plan(reachable).isValid) {
        showRefusal();
        m_legions.RemoveCharacterControls();
        return true;
    }
    askToConfirm(reachable, tile);
    return true;
}

/// In a sacred space each legion fights in its own zone and can't enter another.
bool SendLegionMode::isInAnotherZone(IPoint tile) const
{
    const Shard& shard = *m_legions.shard();
    const auto legion = marker();
    if (!legion || !ShardIdentifier::isSacredSpaceShard(shard.ShardID)) return false;
    const int zone = getLimitedZone(shard, tile);
    return zone > 0 && zone != getLimitedZone(shard, tileOf(*legion));
}

bool SendLegionMode::wouldBeHeldAt(IPoint goal) const
{
    const Shard& shard = *m_legions.shard();
    const auto legion = marker();
    if (!legion) return false;
    const bool isAttack = isAttackingCity(m_legions.client().user, markedLegionID(*legion));
    return !canLegionLeave(shard, *legion, goal, getLegionZone(shard, goal, isAttack));
}

/// Returns whether an enemy holds the legion where it is. One may have come close since the player selected it.
bool SendLegionMode::isHeld() const { return wouldBeHeldAt(m_legions.ghost().originalPosition()); }

/// Returns whether `goal` is close enough to `tapped`: in range for an attack, if an enemy's building is there.
bool SendLegionMode::isCloseEnough(IPoint goal, IPoint tapped) const
{
    const Shard& shard = *m_legions.shard();
    const auto legion = marker();
    const auto building = buildingOn(shard, tapped);
    const BuildingTarget target = legion && building
                                      ? canEntityAttackBuilding(shard, *legion, *building, /*ignoreAttackerHPS=*/true)
                                      : BuildingTarget();
    if (target.canAttack) return isWithin(goal, *building, std::max(legion->BlockingRadius(), target.blockingRadius));
    return getDistToTarget(goal, tapped) <= kCloseBy;
}

void SendLegionMode::askToConfirm(IPoint goal, IPoint tapped)
{
    // The second tap of a double tap would send the legion before the player has seen the price and the warning.
    m_legions.map().setProperty("ignoresDoubleTap", true);
    preview(goal);  // first, since messages then leave the middle free
    const auto warn = [this](const std::string& text) {
        constexpr auto kReadingTime = 8s;
        ui::ShowError(m_legions.canvas(), text, ui::NotePlace::MiddleOfScreen, kReadingTime);
    };
    if (isInAnotherZone(tapped)) warn(Loc::Battles::key_LaneOfOthers());
    else if (m_legions.isAtHutOfOthers(m_entityID, goal) || m_legions.isAtHutOfOthers(m_entityID, tapped))
        warn(Loc::Error::key_HutOfOthers());
    else if (!isCloseEnough(goal, tapped))
        ui::ShowNote(m_legions.canvas(),
                     m_lacksPoints ? explainRefusal(kTooFewPoints) : Loc::Battles::key_AsFarAsOneMarch(),
                     ui::NotePlace::MiddleOfScreen);
    m_confirm.show();
    m_cancel.show();
    // The buttons stand above the legion and its label, higher than those of a ring.
    m_legions.map().makeRoomAround(middleOfGround(goal), CityMapView::kUsualRing.adjusted(0, -50, 0, 0));
}

/// An attacker of the city can also be sent to houses.
bool SendLegionMode::canApproach(const Building& building) const
{
    const Legion* legion = m_legions.myLegion(m_entityID);
    return isOfBarbarians(building.Type()) || (legion && isAttackingCity(*legion));
}

/// A tap on a hut's picture means the hut, even where its roof covers the ground behind it. While the guide runs, the
/// ground decides.
IPoint SendLegionMode::goalAt(QPointF pixel) const
{
    const Guide& guide = m_legions.client().guide();
    const IPoint ground = m_legions.map().tileAt(pixel);
    if (guide.isRunning()) return guide.adjustLegionPlace(ground);
    const std::vector<IPoint> hits = m_legions.map().hits(pixel);
    const IPoint tileOfPicture = hits.empty() ? ground : hits.front();
    for (const IPoint tile : {tileOfPicture, ground}) {
        if (!Shard::isOnMap(tile)) continue;
        const auto building = buildingOn(*m_legions.shard(), tile);
        if (building && canApproach(*building)) return centreOf(*building);
    }
    return ground;
}

/// The first step takes the legion back to its place, the second one ends the selection.
void SendLegionMode::stepBack()
{
    if (m_legions.ghost().IsAtOriginalPos()) return m_legions.RemoveCharacterControls();
    m_legions.map().cancelDrag();
    preview(m_legions.ghost().originalPosition());
}

PlacementCharacterSprite::Preview SendLegionMode::plan(IPoint tile)
{
    const Shard* shard = m_legions.shard();
    const auto entity = marker();
    if (!entity || !Shard::isOnMap(tile)) return {};
    const SetEntityUnitTargetParams request{.atX = tile.x, .atY = tile.y, .thisEntityID = m_entityID};
    const Player& player = m_legions.client().user.playerNow();
    SetEntityUnitTarget::Walk walk = SetEntityUnitTarget::plan(*shard, player, request, *m_layers);
    m_refusal = walk.refusal;
    m_lacksPoints |= m_refusal == kTooFewPoints;
    m_commandPoints = walk.commandPoints;
    return {std::move(walk.tiles), walk.refusal == kAccepted, entity->BlockingRadius(),
            m_legions.circlesAround(*entity, tile)};
}

/// Returns the way that leads from the first accessible one of these goals back to the legion. It can be longer than a
/// march, and lead around a canal.
std::vector<IPoint> SendLegionMode::wayBackFrom(const std::vector<IPoint>& goals)
{
    const Shard& shard = *m_legions.shard();
    const auto legion = marker();
    if (!legion) return {};
    const bool isAttack = isAttackingCity(m_legions.client().user, markedLegionID(*legion));
    spreadMovementLegion(*m_layers, shard, tileOf(*legion), goals.front(), kAnyDistance, *legion, isAttack);
    const IPoint* goal = findWhere(
        goals, [&](IPoint tile) { return Shard::isOnMap(tile) && m_layers->isReachedByLast(tileIndexOf(tile)); });
    if (!goal) return {};
    tracebackRoute(*m_layers, shard, entityType::LegionMarker, *goal);
    return tilesOfRoute(*m_layers, *goal);
}

/// Returns the tile itself or the nearest one that the legion can reach: huts block the ground around them, and a march
/// has a limited length.
IPoint SendLegionMode::nearestReachable(IPoint tile)
{
    m_lacksPoints = false;  // plan() sets it
    std::vector<IPoint> candidates = squareAround(tile, kCloseBy);
    std::ranges::stable_sort(candidates, {}, [tile](IPoint candidate) { return distanceSquared(candidate, tile); });
    for (const IPoint candidate : candidates)
        if (plan(candidate).isValid) return candidate;
    const IPoint start = m_legions.ghost().originalPosition();
    for (const IPoint candidate : wayBackFrom(candidates))  // but none right beside the legion
        if (getDistToTarget(start, candidate) > 2 && plan(candidate).isValid) return candidate;
    // Without a way there, tries every second tile on the line back to the legion, but none right beside it. The first
    // loop has tried the tiles within kCloseBy of the goal.
    const IPoint direction = tile - start;
    const int steps = getDistToTarget(start, tile);
    for (int step = steps - kCloseBy; step > 2; step -= 2)
        if (const IPoint candidate = start + direction * step / steps; plan(candidate).isValid) return candidate;
    plan(tile);  // sets m_refusal for this tile
    return tile;
}

void SendLegionMode::preview(IPoint tile)
{
    m_legions.client().guide().happened(GuideEvent::LegionCarried, tile);
    const bool wereHidden = hidesDisplays();
    m_legions.ghost().SetMapPosition(tile);
    if (hidesDisplays() != wereHidden) Q_EMIT m_legions.canvas().modes.changed();
    if (auto* ring = m_legions.canvas().find<EntitySelectedCanvas>())
        ring->ShouldShow(m_legions.ghost().IsAtOriginalPos());
    showCost();
}

void SendLegionMode::showCost()
{
    const PlacementCharacterSprite& ghost = m_legions.ghost();
    if (!m_costPin) {
        m_costPin = m_legions.map().pin({});
        m_cost = ui::WorldSpaceLabel(m_costPin);
        m_confirm = m_legions.makeMedal(m_costPin, "send", "IcnAccept", ui::kLaurel, kMedalSize, [this] { send(); });
        m_cancel = m_legions.makeMedal(m_costPin, "stay", "IcnCancel", ui::kClay, kMedalSize, [this] { stepBack(); });
        m_confirm.set("offset", 60);  // pixels from the middle
        m_cancel.set("offset", -60);
    }
    m_confirm.hide();
    m_cancel.hide();
    m_costPin->moveTo(ghost.labelPlace());
    std::string text;
    if (ghost.preview().path.empty()) {
        text = isHeld() ? explainRefusal(kHeld) : key_CantGoThere();
    } else {
        text = ui::amountWithIcon(Commodities::fakeCommandPoints, m_commandPoints);
        if (wouldBeHeldAt(ghost.GetMapPosition())) text += "\n" + Loc::Battles::key_HeldUntilVictory();
    }
    m_cost.SetText(text);
    m_cost.show(!ghost.IsAtOriginalPos());
    constexpr double kGap = 12;
    for (const ui::Item& medal : {m_confirm, m_cancel}) medal.set("y", -m_cost.height() - kGap - kMedalSize);
}

void SendLegionMode::send()
{
    const PlacementCharacterSprite& ghost = m_legions.ghost();
    if (ghost.IsAtOriginalPos()) return;
    if (!m_legions.client().guide().allowsTap(ghost.GetMapPosition())) return m_legions.client().guide().refuse();
    if (!ghost.preview().isValid) return refuse();
    m_legions.march(m_entityID, ghost.GetMapPosition());
}

void SendLegionMode::showRefusal()
{
    std::string reason = key_CantGoThere();
    if (m_refusal == kTooFewPoints) reason = explainRefusal(m_refusal);
    else if (isHeld()) reason = explainRefusal(kHeld);
    ui::ShowError(m_legions.canvas(), reason);
}

/// Explains the refusal and takes the legion back to its place.
void SendLegionMode::refuse()
{
    showRefusal();
    preview(m_legions.ghost().originalPosition());
}

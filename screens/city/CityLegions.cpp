#include "screens/city/CityLegions.h"

#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Act.h"
#include "client/Notices.h"
#include "client/battle/ClientBattles.h"
#include "client/city/InterfaceAction.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/Threats.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/EntitySelectedCanvas.h"
#include "screens/city/map/CityMapView.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

#include <QTimer>

#include <algorithm>
#include <cmath>
#include <optional>

using enum ClientDefinitions;
using namespace Loc::General;

namespace {

constexpr QPointF kOverTheBanner(0, 78);
const QColor kTarget("#ff5a36");

}

CityLegions::CityLegions(ui::UICanvasManager& canvas, CityMapView& map)
    : m_canvas(canvas),
      m_client(canvas.client),
      m_map(map),
      m_figures(map),
      m_placement(map, m_figures),
      m_layers(std::make_unique<LayerData>())
{
    m_figures.lookOf = [this](int entityID) {
        const Shard* shard = m_client.shards.playingShard();
        const auto entity = shard ? shard->getEPtr(entityID) : std::nullopt;
        if (!entity) return CharacterLook();
        const bool isAfrican = battle::SBattleMapDefinitions::GetEmpireEnemyTypeFromMapID(
                                   entity->E4_LegionOrArmyID()) == EmpireEnemyTypes::enemyType4;
        return characterLook(*entity, myLegion(entityID), isAfrican);
    };
    m_connections = {QObject::connect(&map, &CityMapView::dragged,
                                      [this](QPointF pixel) {
                                          if (m_placement.isActive()) preview(tileOf(m_map.camera().toGround(pixel)));
                                      }),
                     QObject::connect(&map, &CityMapView::dropped, [this](QPointF) {
                         if (!m_placement.isActive()) return;
                         const IPoint tile = m_placement.GetMapPosition(), near = nearestWayTo(tile);
                         if (near == tile) return sendLegion();
                         preview(near);  // not quite where he was put down, so the player is asked
                         m_confirm.show();
                     })};
    m_client.notices.listen(Topic::Legions, m_lifetime, [this] { m_figures.refreshLooks(); });
}

CityLegions::~CityLegions()
{
    for (const auto& connection : m_connections) QObject::disconnect(connection);
    forgetArmies();
}

void CityLegions::clear()
{
    RemoveCharacterControls();
    forgetArmies();
}

void CityLegions::forgetArmies()
{
    m_placement.ClearCharacter();
    m_entities.clear();
    m_figures.clear();
    for (auto& [id, badge] : m_badges) delete badge.pin;
    m_badges.clear();
}

const Legion* CityLegions::myLegion(int entityID) const
{
    const Shard* shard = m_client.shards.playingShard();
    const auto entity = shard ? shard->getEPtr(entityID) : std::nullopt;
    if (!entity || entity->E1_Type() != entityType::LegionMarker) return nullptr;
    const Legion* legion = m_client.user.legions.getLegion(entity->E4_LegionOrArmyID());
    return legion && m_client.user.legions.isPlayerLegion(*legion) ? legion : nullptr;
}

const Legion* CityLegions::selectedLegion() const { return myLegion(m_selected); }

void CityLegions::refresh()
{
    const Shard* shard = m_client.shards.playingShard();
    if (!shard) return clear();
    m_entities.createActiveEntityList(*shard, m_client.gameTick.getCurrentGameTick());
    m_figures.refreshLooks();
    m_lastSecond = -1;
    if (!m_selected) return;
    const auto entity = shard->getEPtr(m_selected);
    const bool hasMoved = m_placement.isActive() && entity && tileOf(*entity) != m_placement.originalPosition();
    if (!entity || !entity->exists() || hasMoved) return RemoveCharacterControls();
    findTargets();
}

void CityLegions::update()
{
    const Shard* shard = m_client.shards.playingShard();
    if (!shard) return;
    m_figures.show(m_entities.getPotentiallyVisableEntities(*shard, m_client.gameTick.getCurrentGameTick()));
    watchMarch();
    updateBadges();
}

void CityLegions::watchMarch()
{
    if (!m_marching) return;
    const auto figure = std::ranges::find(m_entities.figures(), m_marching, &EntityFigure::id);
    const bool isMoving = figure != m_entities.figures().end() && figure->isMoving;
    m_isOnItsWay |= isMoving;
    constexpr int64_t patience = 3'000;  // game time; a few steps may be over before they are seen
    const bool maySetOut = !m_isOnItsWay && m_client.gameTick.getCurrentGameTick() < m_sentAt + patience;
    if (isMoving || maySetOut) return;
    const int arrived = std::exchange(m_marching, 0);
    const AttackableItems targets = targetsOf(arrived);
    const bool isBusy = m_selected || !m_client.interfaceAction.is(ClientAction_None);
    if (!isBusy && !(targets.attackableEntities.empty() && targets.attackableBuildings.empty()))
        OpenLegionMarkerSelectOptions(arrived);
}

QPointF CityLegions::placeOnScreen(int entityID) const { return m_map.camera().toScreen(m_figures.placeOf(entityID)); }

// ---- Who is selected

void CityLegions::OpenLegionMarkerSelectOptions(int entityID)
{
    const Shard* shard = m_client.shards.playingShard();
    const auto entity = shard ? shard->getEPtr(entityID) : std::nullopt;
    if (!entity || !entity->exists() || entity->E1_State() == eStates::movingToTarget) return;
    RemoveCharacterControls();
    if (ui::BehaviourPanel* ring = m_canvas.find("PnlBuildingRadialUI")) ring->DestroyPanel();

    m_selected = entityID;
    findTargets();
    if (selectedLegion()) m_client.interfaceAction.setInterfaceGameAction(ClientAction_Move_Entity, entityID);
    m_canvas.open<EntitySelectedCanvas>(*this, entityID);
    m_map.makeRoomAround(m_figures.placeOf(entityID));
}

AttackableItems CityLegions::targetsOf(int entityID) const
{
    const Shard* shard = m_client.shards.playingShard();
    const auto entity = shard ? shard->getEPtr(entityID) : std::nullopt;
    return entity && myLegion(entityID) ? getAttackableItems(*shard, *entity, true, false) : AttackableItems();
}

void CityLegions::findTargets() { m_targets = targetsOf(m_selected); }

void CityLegions::RemoveCharacterControls()
{
    if (!std::exchange(m_selected, 0)) return;
    m_targets = {};
    if (auto* ring = m_canvas.find<EntitySelectedCanvas>()) ring->dismiss();
    const InterfaceAction& action = m_client.interfaceAction;
    if (action.is(ClientAction_Move_Entity) || action.is(ClientAction_Attack_Entity))
        m_client.interfaceAction.setInterfaceGameAction(ClientAction_None);
}

bool CityLegions::tap(QPointF pixel)
{
    const int army = m_figures.at(pixel);
    const InterfaceAction& action = m_client.interfaceAction;
    if (action.is(ClientAction_Attack_Entity)) {
        const auto entity = std::ranges::find(m_targets.attackableEntities, army, &EPtr::entityID);
        if (army && entity != m_targets.attackableEntities.end()) return AttackTarget(&*entity, nullptr), true;
        for (IPoint tile : m_map.hits(pixel))
            for (const Building& building : m_targets.attackableBuildings)
                if (building.buildingID == m_map.tile(tile).buildingID) return AttackTarget(nullptr, &building), true;
        return RemoveCharacterControls(), true;
    }
    if (m_placement.isActive() && !m_placement.IsAtOriginalPos() && m_placement.isUnder(pixel))
        return sendLegion(), true;
    if (army && army != m_selected) return OpenLegionMarkerSelectOptions(army), true;
    if (!m_selected) return false;

    const IPoint tile = tileOf(m_map.camera().toGround(pixel));
    if (army || !m_placement.isActive() || !Shard::isOnMap(tile.x, tile.y)) return RemoveCharacterControls(), true;
    const auto building = m_client.shards.playingShard()->getBuildingPtr(m_map.tile(tile).buildingID);
    const bool isGoal = !building || !building->exists() || isBarbBuilding(building->Type());
    const IPoint near = isGoal ? nearestWayTo(tile) : tile;
    if (!isGoal || !plan(near).isValid) return RemoveCharacterControls(), true;
    preview(near);
    m_confirm.show();
    return true;
}

// ---- Where it goes

bool CityLegions::enter(ClientDefinitions action, int data)
{
    if (action != ClientAction_Move_Entity) return true;
    const Shard* shard = m_client.shards.playingShard();
    const auto entity = shard ? shard->getEPtr(data) : std::nullopt;
    if (!entity || !myLegion(data) || entity->E1_State() <= eStates::Walking || !canLegionMove(*shard, *entity, -1))
        return false;
    m_placement.ActivatePlacementSprite(data, m_figures.lookOf(data), tileOf(*entity), entity->BlockingRadius(),
                                        [this](IPoint tile) { return plan(tile); });
    m_map.takesDrag = [this](QPointF pixel) { return takesDrag(pixel); };
    return true;
}

void CityLegions::leave(ClientDefinitions action)
{
    if (action == ClientAction_Attack_Entity) forgetMarks();
    if (action != ClientAction_Move_Entity) return;
    m_placement.ClearCharacter();
    m_map.takesDrag = {};
    delete std::exchange(m_costPin, nullptr);
}

bool CityLegions::takesDrag(QPointF pixel)
{
    return m_placement.isActive() && (m_placement.isUnder(pixel) || m_figures.at(pixel) == m_placement.entityID());
}

PlacementCharacterSprite::Preview CityLegions::plan(IPoint tile)
{
    const Shard* shard = m_client.shards.playingShard();
    const auto entity = shard ? shard->getEPtr(m_placement.entityID()) : std::nullopt;
    if (!entity || !Shard::isOnMap(tile.x, tile.y)) return {};
    SetEntityUnitTargetParams request;
    request.thisEntityID = m_placement.entityID();
    request.atX = tile.x, request.atY = tile.y;
    m_client.user.settlePoints();
    SetEntityUnitTarget::Walk walk = SetEntityUnitTarget::plan(*shard, m_client.user, request, *m_layers);
    m_refusal = walk.refusal, m_commandPoints = walk.commandPoints;
    const int zone = ShardIdentifier::isSacredSpaceShard(shard->ShardID) ? getLimitedZone(*shard, tile) : 0;
    return {std::move(walk.tiles), walk.refusal == kAccepted,
            getRelevantBlockingCircles(*shard, *entity, zone, tile.x, tile.y)};
}

IPoint CityLegions::nearestWayTo(IPoint tile)
{
    constexpr int farthest = 9;
    if (plan(tile).isValid) return tile;
    for (int reach = 1; reach <= farthest; ++reach) {
        std::optional<IPoint> best;
        const auto distance = [&](IPoint at) {
            return (at.x - tile.x) * (at.x - tile.x) + (at.y - tile.y) * (at.y - tile.y);
        };
        for (int y = -reach; y <= reach; ++y)
            for (int x = -reach; x <= reach; x += std::abs(y) == reach ? 1 : 2 * reach) {
                const IPoint at = tile + IPoint(x, y);
                if ((!best || distance(at) < distance(*best)) && Shard::isOnMap(at.x, at.y) && plan(at).isValid)
                    best = at;
            }
        if (best) return *best;
    }
    plan(tile);  // for the reason of the refusal
    return tile;
}

void CityLegions::preview(IPoint tile)
{
    m_placement.SetMapPosition(tile);
    if (auto* ring = m_canvas.find<EntitySelectedCanvas>()) ring->ShouldShow(m_placement.IsAtOriginalPos());
    showCost();
}

void CityLegions::showCost()
{
    if (!m_costPin) {
        m_costPin = m_map.pin({});
        m_cost = ui::WorldSpaceLabel(m_costPin);
        m_confirm = m_canvas.make("Medal", m_costPin);
        m_confirm.set("sprite", "IcnAccept");
        m_confirm.set("face", QColor("#5c7440"));
        m_confirm.set("size", 64);
        m_confirm.set("x", -32);
        m_confirm.set("y", -124);  // above the price
        ui::Button(m_confirm).onClick([this] { sendLegion(); });
    }
    m_confirm.hide();
    m_costPin->moveTo(m_placement.labelPlace());
    const bool hasWay = !m_placement.preview().way.empty();
    m_cost.SetText(hasWay ? std::to_string(m_commandPoints) +
                                ui::GetRichTextCommodityString(Commodities::fakeCommandPoints)
                          : key_CantGoThere());
    m_cost.show(!m_placement.IsAtOriginalPos());
}

void CityLegions::sendLegion()
{
    if (m_placement.IsAtOriginalPos()) return;
    if (!m_placement.preview().isValid) return refuse();
    SetEntityUnitTargetParams request;
    request.thisEntityID = m_placement.entityID();
    request.atX = m_placement.GetMapPosition().x, request.atY = m_placement.GetMapPosition().y;
    RemoveCharacterControls();
    m_marching = request.thisEntityID, m_isOnItsWay = false;
    m_sentAt = m_client.gameTick.getCurrentGameTick();
    m_client.act<SetEntityUnitTarget>(request, m_lifetime);
}

/// `place` is no tile: -1 = home, -2 = the empire map.
static SetEntityUnitTargetParams orderTo(int place, int entityID)
{
    SetEntityUnitTargetParams request;
    request.thisEntityID = entityID;
    request.atX = request.atY = place;
    return request;
}

void CityLegions::sendHome(int entityID)
{
    const Legion* legion = myLegion(entityID);
    if (!legion) return;
    const SetEntityUnitTargetParams request = orderTo(-1, entityID);
    if (legion->homeShard == legion->currentShard) m_client.act<SetEntityUnitTarget>(request, m_lifetime);
    else m_client.act<LeaveCity>(request, m_lifetime);
}

void CityLegions::leaveCity(int entityID)
{
    m_client.act<LeaveCity>(orderTo(-2, entityID), m_lifetime, [this](const SetEntityUnitTarget_ReturnData& reply) {
        if (reply.Success) m_canvas.to<ui::ways::Scenes>().OpenEmpireMap();
    });
}

ErrorCodes CityLegions::whyNotOut(int entityID) const { return m_client.check<LeaveCity>(orderTo(-2, entityID)); }

/// The legion stays, and the player is told why.
void CityLegions::refuse()
{
    const bool lacksPoints = m_refusal == ErrorCodes::ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_ENOUGH_COMMAND_POINTS;
    ui::ShowError(m_canvas, lacksPoints ? key_NotEnoughCommandPoints() : key_CantGoThere());
    preview(m_placement.originalPosition());
}

// ---- Whom it attacks

void CityLegions::chooseTarget()
{
    if (!hasTargets()) return;
    if (auto* ring = m_canvas.find<EntitySelectedCanvas>()) ring->ShouldShow(false);
    m_client.interfaceAction.setInterfaceGameAction(ClientAction_Attack_Entity);
    m_map.groundShapes().clear();
    for (const EPtr& army : m_targets.attackableEntities)
        markTarget(m_figures.placeOf(army.entityID()), 1.2, 84, [this, army] { AttackTarget(&army, nullptr); });
    for (const Building& building : m_targets.attackableBuildings) {
        const double half = getBuildingSize(building.Type()) / 2.;
        markTarget(worldOf(building.X() + half - .5, building.Y() + half - .5) + QPointF(0, kTileHeight / 2),
                   half * 1.5, 44 * half, [this, building] { AttackTarget(nullptr, &building); });
    }
    m_map.update();
}

/// A ring around him on the ground, and over him a button for whoever doesn't tap himself.
void CityLegions::markTarget(QPointF middle, double radius, double height, std::function<void()> attack)
{
    const float wide = float(radius * kTileWidth / std::sqrt(2.));
    const auto lay = [&](float size, engine::Shape shape, quint32 colour) {
        m_map.groundShapes().flat(QVector3D(middle), {wide * size, 0, 0}, {0, wide * size / 2, 0}, shape, colour);
    };
    lay(1.5f, engine::Shape::Puff, engine::tint(kTarget, .75, .5));
    lay(1, engine::ring(.07), engine::tint(QColor("#ffe0a0"), .95));
    lay(1.05f, engine::ring(.04), engine::tint(kTarget, 1));
    engine::MapPin* pin = m_marks.emplace_back(m_map.pin(middle + QPointF(0, height)));
    const ui::Item medal = m_canvas.make("Medal", pin);
    constexpr int size = 56;
    medal.set("sprite", "IcnMilitary");
    medal.set("face", QColor("#a5432a"));
    medal.set("size", size);
    medal.set("x", -size / 2);
    medal.set("y", -size);
    medal.punch(.2, .5);
    // The button ends with the choice, so the choice is made after the tap.
    ui::Button(medal).onClick([this, attack = std::move(attack)] { QTimer::singleShot(0, &m_map, attack); });
}

void CityLegions::forgetMarks()
{
    for (engine::MapPin* pin : m_marks) delete pin;
    m_marks.clear();
    m_map.groundShapes().clear();
    m_map.update();
}

void CityLegions::AttackTarget(const EPtr* army, const Building* building)
{
    const Shard* shard = m_client.shards.playingShard();
    const Legion* legion = selectedLegion();
    if (!shard || !legion) return RemoveCharacterControls();
    const int legionID = legion->legionID;
    const auto wait = [this](const std::string& text, int64_t seconds) {
        RemoveCharacterControls();
        ui::ShowError(m_canvas, text + " " + FormatTimeFromSeconds(seconds));
    };
    if (building) {
        const int x = building->X(), y = building->Y();
        RemoveCharacterControls();
        m_client.battles.PreBattle(shard->ShardID, legionID, x, y, ClientBattles::Target::Building);
        return;
    }
    const DateTime now = m_client.serverClock.getCurrentSystemTime();
    if (legion->battleAttackCooldown > now)
        return wait(key_CooldownFromBattle(),
                    (legion->battleAttackCooldown.ticks - now.ticks) / DateTime::ticksPerSecond);
    const bool isOurBattle =
        army->E1_Type() == entityType::LegionMarker && isPvPBattle(*shard, legionID, army->E4_LegionOrArmyID());
    if (army->E1_BattleLockedClock() != 0 && !isOurBattle)
        return wait(key_AttackerCooldown(), army->E1_BattleLockedClock() * 10);
    const IPoint at = tileOf(*army);
    RemoveCharacterControls();
    m_client.battles.PreBattle(shard->ShardID, legionID, at.x, at.y, ClientBattles::Target::Entity);
}

// ---- Battles and repairs

/// Over each army that fights or mends its fort: how long that still takes.
void CityLegions::updateBadges()
{
    const int64_t tick = m_client.gameTick.getCurrentGameTick();
    const Shard& shard = *m_client.shards.playingShard();
    const DateTime now = m_client.serverClock.getCurrentSystemTime();
    const bool isNextSecond = std::exchange(m_lastSecond, tick / 1000) != tick / 1000;
    if (isNextSecond) {
        std::map<int, std::string> texts;
        for (const EntityFigure& figure : m_entities.figures()) {
            const auto entity = figure.id > 0 ? shard.getEPtr(figure.id) : std::nullopt;
            if (!entity) continue;
            const int64_t sinceUpdate = std::clamp<int64_t>((tick - shard.gameTick()) / 1000, 0, 10);
            const int64_t locked = entity->E1_BattleLockedClock() * 10 - sinceUpdate;
            const Legion* legion = myLegion(figure.id);
            const bool mends = legion && legion->legionFortPlans && legion->legionFortPlans->repairing;
            const int64_t repair =
                mends ? (legion->legionFortPlans->repairEndTime.ticks - now.ticks) / DateTime::ticksPerSecond : 0;
            if (entity->E1_BattleLockedClock() != 0 && locked > 0)
                texts[figure.id] = ui::GetRichTextIconString("IcnMilitary") + " " + FormatTimeFromSeconds(locked);
            else if (repair > 0)
                texts[figure.id] = ui::GetRichTextIconString("IcnFort") + " " + FormatTimeFromSeconds(repair);
        }
        std::erase_if(m_badges, [&](const auto& entry) {
            const bool isOver = !texts.contains(entry.first);
            if (isOver) delete entry.second.pin;
            return isOver;
        });
        for (const auto& [id, text] : texts) {
            Badge& badge = m_badges[id];
            if (!badge.pin) badge = {m_map.pin({}), {}}, badge.label = ui::WorldSpaceLabel(badge.pin);
            badge.label.SetText(text);
        }
    }
    for (const auto& [id, badge] : m_badges) {
        badge.pin->moveTo(m_figures.placeOf(id) + kOverTheBanner);
        badge.label.show(!m_map.areSignsHidden());
    }
}

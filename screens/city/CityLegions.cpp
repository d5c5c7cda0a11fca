#include "screens/city/CityLegions.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "battle/forts/Forts.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Act.h"
#include "client/Guide.h"
#include "client/Notices.h"
#include "client/battle/ClientBattles.h"
#include "client/city/build/BuildingStateTimer.h"
#include "client/hud/BattleTimer.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityLabels.h"
#include "screens/city/EntitySelectedCanvas.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/MapGround.h"
#include "screens/city/modes/ChooseTargetMode.h"
#include "screens/city/modes/SendLegionMode.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"

#include <algorithm>
#include <utility>

namespace {

// Offsets of a badge from an army's feet. A selected army's badge is below its feet, as the ring of actions needs the
// room above.
constexpr QPointF kOverTheBanner(0, 78);
constexpr QPointF kUnderTheFeet(0, -50);

/// Returns the time left of an army's battle, or else of its fort's repair; an empty timer for any other army.
BuildingStateTimer timerOf(const Legion* legion, int64_t battleSeconds, int battleDuration, DateTime now)
{
    if (battleSeconds > 0) return BuildingStateTimer::ofBattle(battleSeconds, battleDuration);
    const int repairSeconds =
        legion && legion->legionFortPlans ? battle::repairSecondsLeft(*legion->legionFortPlans, now) : 0;
    if (repairSeconds < 1) return {};
    return {sState::repair, repairSeconds, battle::repairProgress(*legion, now)};
}

/// Tells that the enemy left before the player's order. A question takes the tap that was meant for the enemy, which
/// would hit whatever is in its place.
void tellEnemyIsGone(ui::UICanvasManager& canvas)
{
    ui::CreateQuestionPanel(canvas, {.message = Loc::Battles::key_EnemyIsGone(),
                                     .answers = {{Loc::General::key_Ok()}},
                                     .closesOnOutsideTap = false});
}

}

CityLegions::CityLegions(ui::UICanvasManager& canvas, CityMapView& map)
    : m_canvas(canvas),
      m_client(canvas.client),
      m_map(map),
      m_figures(map),
      m_ghost(map, m_figures)
{
    m_figures.lookOf = [this](int entityID) {
        const auto entity = m_client.shards.entity(entityID);
        if (!entity || !shard()) return CharacterLook();
        const bool isPirate = battle::SBattleMapDefinitions::isPirateArmy(entity->E4_LegionOrArmyID());
        return characterLook(*entity, myLegion(entityID), isEnemyOfCity(*shard(), *entity), isPirate);
    };
    // The selection ends when the map enters a mode that isn't about the selected legion.
    connect(&canvas.modes, &ui::MapModes::changed, this, [this] {
        const ui::MapModes& modes = m_canvas.modes;
        const bool isAboutLegion = modes.as<SendLegionMode>() || modes.as<ChooseTargetMode>();
        if (modes.current() && !isAboutLegion) RemoveCharacterControls();
    });
    connect(&map, &CityMapView::dropped, this, [this] {
        if (selectedLegion() && !m_canvas.modes.current()) explainWhyLegionStays();
    });
    m_client.notices.listen(Topic::Legions, m_lifetime, [this] { m_figures.refreshLooks(); });
}

CityLegions::~CityLegions() { removeArmies(); }

const Shard* CityLegions::shard() const { return m_client.shards.playingShard(); }

void CityLegions::clear()
{
    m_marching = 0;
    RemoveCharacterControls();
    removeArmies();
}

void CityLegions::removeArmies()
{
    m_entities.clear();
    m_figures.clear();
    for (auto& [id, badge] : m_badges) badge.pin->remove();
    m_badges.clear();
    removeGoal();
}

void CityLegions::removeGoal()
{
    if (m_goal.pin) m_goal.pin->remove();
    m_goal.pin = nullptr;
}

const Legion* CityLegions::myLegion(int entityID) const
{
    const auto entity = m_client.shards.entity(entityID);
    return entity ? findLegion(m_client.user, markedLegionID(*entity)) : nullptr;
}

void CityLegions::refresh()
{
    const Shard* shard = this->shard();
    if (!shard) return clear();
    m_entities.createActiveEntityList(*shard, m_client.gameTick.getCurrentGameTick());
    m_figures.refreshLooks();
    m_lastSecond = -1;
    if (!m_selected) return;
    const auto entity = shard->findEntity(m_selected);
    if (!entity || tileOf(*entity) != m_selectedTile) {
        RemoveCharacterControls();
        if (!entity && m_isEnemySelected) tellEnemyIsGone(m_canvas);
        return;
    }
    m_targets = targetsOf(m_selected);
    // While a target is chosen, the ground shows the targets.
    if (m_marksBlockedGround && !m_canvas.modes.as<ChooseTargetMode>()) markBlockedGround(*entity);
    if (auto* mode = m_canvas.modes.as<SendLegionMode>()) mode->refresh();
    if (auto* mode = m_canvas.modes.as<ChooseTargetMode>()) {
        const Legion* legion = selectedLegion();
        // An attacker of the city whose time is over gets a message of its own.
        const bool isEnemyGone = legion && !hasTargets() && !isAttackingCity(*legion);
        mode->refresh();  // without targets, the legion's ring opens again
        if (isEnemyGone) tellEnemyIsGone(m_canvas);
    }
}

void CityLegions::update()
{
    if (!shard()) return;
    m_figures.show(m_entities.getPotentiallyVisableEntities(*shard(), m_client.gameTick.getCurrentGameTick()));
    watchMarch();
    updateBadges();
}

QPointF CityLegions::placeOnScreen(int entityID) const
{
    engine::MapCamera camera = m_map.camera();
    camera.jumpTo(camera.wanted());
    return camera.toScreen(placeOf(entityID));
}

// ---- Selection

void CityLegions::OpenLegionMarkerSelectOptions(int entityID)
{
    const auto entity = m_client.shards.entity(entityID);
    if (!entity || entity->E1_State() == eStates::movingToTarget) return;  // prowling barbarians can be selected
    RemoveCharacterControls();
    m_canvas.close<PnlBuildingRadialUI>();

    m_selected = entityID;
    m_selectedTile = tileOf(*entity);
    m_isEnemySelected = !selectedLegion() && isEnemyOfCity(*shard(), *entity);
    m_targets = targetsOf(m_selected);
    if (selectedLegion()) m_figures.bringToFront(entityID);
    const bool canBeSent = selectedLegion() && m_canvas.modes.begin<SendLegionMode>(*this, entityID);
    if (!canBeSent) {
        markBlockedGround(*entity);
        // The player's legion can be dragged although it can't move: dropping it shows the reason.
        m_map.takesDrag = [this](QPointF pixel) { return selectedLegion() && armyAt(pixel) == m_selected; };
    }
    m_map.makeRoomAround(placeOf(entityID));
    m_canvas.open<EntitySelectedCanvas>(*this, entityID);
}

/// Marks the ground that the army blocks for enemies.
void CityLegions::markBlockedGround(const EPtr& army)
{
    const bool isFriend = selectedLegion() || !isEnemyOfCity(*shard(), army);
    engine::MapLayer& ground = m_map.groundShapes();
    ground.clear();
    layCircle(ground, circleOf(army), isFriend ? kGood : kBad);
    if (selectedLegion())  // the enemies that block the legion's way
        for (const BlockingCircle& circle : circlesAround(army, tileOf(army))) layCircle(ground, circle, kBad);
    m_map.update();
    m_marksBlockedGround = true;
}

std::vector<BlockingCircle> CityLegions::circlesAround(const EPtr& legion, IPoint tile) const
{
    const bool isAttack = isAttackingCity(m_client.user, markedLegionID(legion));
    return getRelevantBlockingCircles(*shard(), legion, getLegionZone(*shard(), tile, isAttack), tile);
}

bool CityLegions::isAtHutOfOthers(int entityID, IPoint tile) const
{
    const auto legion = m_client.shards.entity(entityID);
    return legion && !ShardIdentifier::isFeedInShard(shard()->ShardID) &&
           hasOnlyInactiveHutsInReach(*shard(), *legion, tile);
}

AttackableItems CityLegions::targetsOf(int entityID) const
{
    const auto entity = m_client.shards.entity(entityID);
    const Legion* legion = myLegion(entityID);
    if (!legion) return {};
    AttackableItems targets = getAttackableItems(*shard(), *entity, /*ignoreDeadLegion=*/true,
                                                 /*attackCityMode=*/isAttackingCity(*legion));
    const auto suburb = slotUnderAttack(*shard(), *legion);
    // When the time to attack is over, the city's legions can still be attacked, but not its buildings.
    if (suburb && !suburb->isAttackersTurn(m_client.gameTick.getCurrentGameTick())) targets.attackableBuildings.clear();
    return targets;
}

const Legion* CityLegions::findLegionAgainst(int armyID) const
{
    return findWhere(m_client.user.Player::legions, [&](const Legion& legion) {
        return isAlive(legion) && hasTroops(legion) && findMarker(*shard(), legion) &&
               contains(targetsOf(legion.currentShardEntityID).attackableEntities, armyID, &EPtr::entityID);
    });
}

ui::Item CityLegions::makeMedal(engine::MapPin* pin, const char* name, const char* sprite, const char* face, int size,
                                ui::Action action)
{
    const ui::Item medal = m_canvas.make("MapMedal", pin);
    medal.set("objectName", name);
    medal.set("sprite", sprite);
    medal.set("face", QColor(face));
    medal.set("size", size);
    ui::Button(medal).onClick(std::move(action));
    return medal;
}

std::optional<Building> CityLegions::targetAt(QPointF pixel) const
{
    std::vector<IPoint> tiles = m_map.hits(pixel);
    // The ground that shows between the stones of a stone circle counts as part of the building.
    if (const IPoint below = m_map.tileAt(pixel); Shard::isOnMap(below)) tiles.push_back(below);
    for (const IPoint tile : tiles)
        for (const Building& building : m_targets.attackableBuildings)
            if (building.buildingID == shard()->tile(tile).building()) return building;
    return {};
}

bool CityLegions::isOutOfReach(QPointF pixel) const
{
    const auto legion = m_client.shards.entity(m_selected);
    const auto army = m_client.shards.entity(armyAt(pixel));
    const std::vector<IPoint> tiles = army ? std::vector{tileOf(*army)} : m_map.hits(pixel);
    return legion && std::ranges::any_of(tiles, [&](IPoint tile) {
               return canPlayerAttackLocationWithRangeCheck(*shard(), *legion, tile) ==
                      ErrorCodes::ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET;
           });
}

bool CityLegions::offerAttackAt(QPointF pixel)
{
    auto* ring = m_canvas.find<EntitySelectedCanvas>();
    const int army = armyAt(pixel);
    const bool isTarget =
        army ? contains(m_targets.attackableEntities, army, &EPtr::entityID) : targetAt(pixel).has_value();
    if (!ring || !selectedLegion() || !isTarget) return false;
    ring->chooseTarget();
    return true;
}

void CityLegions::tapSelected()
{
    constexpr auto kTimeToNotice = 4s;
    const bool hasJustOpened = m_openByItself.isValid() && !m_openByItself.hasExpired(kTimeToNotice / 1ms);
    m_openByItself.invalidate();
    if (!hasJustOpened) RemoveCharacterControls();
}

void CityLegions::RemoveCharacterControls()
{
    if (!m_selected) return;
    m_selected = 0;
    m_openByItself.invalidate();
    m_targets = {};
    m_figures.bringToFront(0);
    if (m_marksBlockedGround) {
        m_marksBlockedGround = false;
        m_map.groundShapes().clear();
        m_map.update();
    }
    if (auto* ring = m_canvas.find<EntitySelectedCanvas>()) ring->dismiss();
    m_canvas.modes.end(m_canvas.modes.as<SendLegionMode>());
    m_canvas.modes.end(m_canvas.modes.as<ChooseTargetMode>());
}

/// Called when the player drags a selected legion or taps a tile to send it there. For a legion that can
/// move, SendLegionMode handles both.
void CityLegions::explainWhyLegionStays() const
{
    m_client.showError(ErrorCodes::ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE, {});
}

bool CityLegions::tap(QPointF pixel)
{
    if (offerAttackAt(pixel)) return true;
    const int army = armyAt(pixel);
    if (army && army != m_selected) {
        OpenLegionMarkerSelectOptions(army);
        return true;
    }
    if (army) {
        tapSelected();
        return true;
    }
    const IPoint tile = m_map.tileAt(pixel);
    const bool isFreeGround = Shard::isOnMap(tile) && !m_map.tile(tile).buildingID;
    if (selectedLegion() && isFreeGround) explainWhyLegionStays();
    const bool hadSelection = m_selected != 0;
    RemoveCharacterControls();
    return hadSelection;
}

// ---- On the march

void CityLegions::march(int entityID, IPoint target)
{
    const SetEntityUnitTargetParams request{.atX = target.x, .atY = target.y, .thisEntityID = entityID};
    const auto onReply = [this, entityID, target](const SetEntityUnitTarget_ReturnData& reply) {
        if (!reply.Success) return;
        m_marching = entityID;  // the legion sets out with the answer
        m_hasSetOut = false;
        m_sentAt = m_client.gameTick.getCurrentGameTick();
        m_client.guide().happened(GuideEvent::LegionSent, target);
    };
    if (m_client.act<SetEntityUnitTarget>(request, m_lifetime, onReply)) RemoveCharacterControls();
}

bool CityLegions::isPlayerBusy() const
{
    return m_selected || m_canvas.modes.current() || m_canvas.findOpen<PnlBuild>() || m_canvas.isPageOpen();
}

/// Opens the ring of the legion that was sent last, when it has stopped beside an enemy.
void CityLegions::watchMarch()
{
    if (!m_marching) return;
    const auto* figure = findIn(m_entities.figures(), m_marching, &EntityFigure::id);
    const bool isMoving = figure && figure->isMoving;
    m_hasSetOut |= isMoving;
    // A short march may be over before a frame has shown it: a legion that hasn't been seen moving by this time counts
    // as arrived.
    constexpr auto kLatestStart = 3s;  // after the answer
    const bool maySetOut = !m_hasSetOut && m_client.gameTick.getCurrentGameTick() < m_sentAt + kLatestStart / 1ms;
    if (isMoving || maySetOut) return;
    const int arrived = std::exchange(m_marching, 0);
    if (const auto army = m_client.shards.entity(arrived))
        m_client.guide().happened(GuideEvent::LegionArrived, tileOf(*army));
    if (isPlayerBusy() || targetsOf(arrived).isEmpty()) return;
    OpenLegionMarkerSelectOptions(arrived);
    m_openByItself.start();
}

void CityLegions::leaveCity(int entityID)
{
    const auto onReply = [this](const SetEntityUnitTarget_ReturnData& reply) {
        // After a late answer the player may be placing a building or reading a page, which the map would close.
        if (reply.Success && reply.legion && m_client.scenes.isMapShown() && !isPlayerBusy())
            m_canvas.to<ui::ways::Empire>().CommandLegionOnMap(reply.legion->legionID);
    };
    m_client.act<LeaveCity>(LeaveCity::orderTo(entityID), m_lifetime, onReply);
}

// ---- Battles and repairs

int64_t CityLegions::secondsInBattle(const EPtr& army) const
{
    return secondsLeftOfLock(*shard(), secondsLocked(army), m_client.gameTick.getCurrentGameTick());
}

std::string CityLegions::explainWaitForAttack(const EPtr& army) const
{
    // In the player's own city, only attackers can be targets.
    const bool isInvader = isLegion(army) && shard()->isHomeOf(m_client.user.userID);
    const int64_t gameTick = m_client.gameTick.getCurrentGameTick();
    const int64_t seconds =
        std::max(secondsInBattle(army), isInvader ? secondsOfInvulnerability(*shard(), tileOf(army), gameTick) : 0);
    if (seconds < 1) return {};
    return fill(Loc::General::key_AttackerCooldown(), {FormatTimeFromSeconds(seconds, kInSentence)});
}

bool CityLegions::hasTimeAt(const QRectF& area) const
{
    return std::ranges::any_of(m_badges, [&](const auto& entry) { return entry.second.label.area().intersects(area); });
}

/// Called once a second: shows the time left over each army that fights or repairs its fort.
void CityLegions::refreshCountdowns(const Shard& shard)
{
    const DateTime now = m_client.serverClock.getCurrentSystemTime();
    const int battleDuration = m_client.user.settings().BattleDurationInSeconds;
    std::map<int, BuildingStateTimer> timers;  // by entity ID
    for (const EntityFigure& figure : m_entities.figures())
        if (const auto army = shard.findEntity(figure.id))
            if (const auto timer = timerOf(myLegion(figure.id), secondsInBattle(*army), battleDuration, now);
                timer.state != sState::none)
                timers.emplace(figure.id, timer);
    std::erase_if(m_badges, [&](const auto& entry) {
        const bool isOver = !timers.contains(entry.first);
        if (isOver) entry.second.pin->remove();
        return isOver;
    });
    for (const auto& [id, timer] : timers) {
        Badge& badge = m_badges[id];
        if (!badge.pin) {
            badge.pin = m_map.pin({});
            badge.label = ui::WorldSpaceLabel(badge.pin);
        }
        badge.label.SetText(textOf(timer));
        badge.label.SetColor(colourOf(timer));
        badge.label.SetFill(timer.fill);
    }
}

/// Moves the badges along with their armies. Once a second it also updates what changes with time.
void CityLegions::updateBadges()
{
    const int64_t tick = m_client.gameTick.getCurrentGameTick();
    const Shard& shard = *this->shard();
    if (setIfDifferent(m_lastSecond, tick * 1ms / 1s)) {
        refreshCountdowns(shard);
        if (m_selected) m_targets = targetsOf(m_selected);  // the time to attack a city can end between two updates
        if (auto* mode = m_canvas.modes.as<ChooseTargetMode>()) mode->refresh();
    }
    showGoal(shard);
    for (const auto& [id, badge] : m_badges) {
        badge.pin->moveTo(m_figures.placeOf(id) + (id == m_selected ? kUnderTheFeet : kOverTheBanner));
        badge.label.show(!m_map.isFarAway());
    }
}

/// Marks the forum that the player's legion has come to attack.
void CityLegions::showGoal(const Shard& shard)
{
    const Legion* selected = selectedLegion();
    const Legion* legion =
        selected && isAttackingCity(*selected) ? selected : findAttackingLegion(m_client.user, shard);
    const auto forum = legion ? shard.getPlayerForum(attackedResident(*legion)) : std::nullopt;
    const auto suburb = legion ? slotUnderAttack(shard, *legion) : std::nullopt;
    const bool canBeAttacked = suburb && suburb->isAttackersTurn(m_client.gameTick.getCurrentGameTick());
    if (!forum || !canBeAttacked) return removeGoal();
    if (m_goal.pin && m_goalForumID != forum->buildingID) removeGoal();  // another legion attacks elsewhere in the city
    if (!m_goal.pin) {
        m_goalForumID = forum->buildingID;
        const int size = getBuildingSize(forum->Type());
        const QPointF aboveRoof(0, 44 * size);
        m_goal.pin = m_map.pin(middleOfGround(tileOf(*forum), size) + aboveRoof);
        m_goal.label = ui::WorldSpaceLabel(m_goal.pin);
        m_goal.label.SetText(ui::GetRichTextIconString("IcnMilitary", /*tint=*/true) + " " +
                             fill(Loc::Battles::key_BeatTheForum(), {escaped(suburb->SR80_Username())}));
    }
    constexpr int kNear = 8;  // tiles; any closer, the label would cover the legion, or the price of sending it there
    const auto marker = findMarker(shard, *legion);
    const IPoint position = marker ? tileOf(*marker) : IPoint::minusOne();
    const bool isBeingSent = legion == selected && m_ghost.isActive();
    const IPoint shownAt = isBeingSent ? m_ghost.GetMapPosition() : position;
    const bool hasArrived = getDistToTarget(shownAt, tileOf(*forum)) <= kNear;
    m_goal.label.show(!m_map.isFarAway() && !hasArrived);
}

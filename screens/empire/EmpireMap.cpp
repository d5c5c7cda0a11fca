#include "screens/empire/EmpireMap.h"

#include "base/Clock.h"
#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "client/Act.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/MovementRules.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerCities.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/ArmyTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/LegionOrders.h"
#include "model/empire/MapDefinition.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/EmpireContents.h"
#include "screens/empire/MarchQuestion.h"
#include "screens/empire/PnlEmpireCity.h"
#include "screens/empire/PnlEmpireLegion.h"
#include "screens/empire/map/EmpireMapView.h"
#include "screens/empire/map/EmpireZoom.h"
#include "screens/empire/modes/ReachMode.h"
#include "ui/Dialogs.h"
#include "ui/GoToLegion.h"
#include "ui/SharedSettings.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"
#include "ui/ways/Hud.h"
#include "ui/ways/Trade.h"

#include <algorithm>
#include <utility>

namespace {

constexpr auto kStepTime = 140ms;  // between two steps of the figures
constexpr ui::EvenZoom kZooms{.farthest = EmpireMapView::kFarthest, .nearest = EmpireMapView::kNearest};

const QColor kOutOfReachColour(110, 106, 100, 165);

}

EmpireMap::EmpireMap(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas)
{
    canvas.client.notices.listen(Topic::Empire, m_lifetime, [this] {
        refresh();
        askForClaims();
    });
    canvas.client.notices.listen(Topic::Cities, m_lifetime, [this] {
        if (m_isOpen) returnToOwnCity();  // as the selected one may be lost
        refresh();
    });
    canvas.client.notices.listen(Topic::CityShown, m_lifetime, [this] {  // the player has selected another city
        if (m_isOpen) {
            showHud();
            refresh();
        }
    });
    canvas.client.notices.listen(Topic::Legions, m_lifetime, [this] { reportArrivals(); });
    canvas.client.notices.listen(Topic::Settings, m_lifetime, [this] { readSettings(); });
    m_viewExpiry.setSingleShot(true);
    m_viewExpiry.callOnTimeout(this, [this] { delete std::exchange(m_view, nullptr); });
}

EmpireMap::~EmpireMap() { delete m_view; }

EmpireMapView* EmpireMap::view() const { return m_view; }

EmpireMap* EmpireMap::of(const ui::UICanvasManager& canvas) { return canvas.findChild<EmpireMap*>(); }

void EmpireMap::makeView()
{
    const auto& map = m_canvas.client.user.currentDisplayMapDefinition;
    if (m_view && m_map == map) return;
    delete std::exchange(m_view, nullptr);
    m_map = map;
    if (!map) return;
    const bool isForNewcomers = m_canvas.client.game.isOnFeedInWorld();
    m_view = new EmpireMapView(*map, isForNewcomers, m_canvas.mapArea());
    m_view->fillParent();
    connect(m_view, &EmpireMapView::tapped, this, &EmpireMap::tap);
    connect(m_view, &EmpireMapView::hovered, this, &EmpireMap::updateCountHint);
    connect(m_view, &EmpireMapView::cameraMoved, this, &EmpireMap::moved);
}

/// Returns the place of the legion that has just fought or whose fort was planned, so that the map opens there; -1 when
/// the player comes from elsewhere.
static int64_t placeOfLastBattle(const Client& client)
{
    const SceneUpdater& scenes = client.scenes;
    if (scenes.previousScene() != SceneKind::Battle) return -1;
    if (scenes.battle().purpose == BattleOpening::Purpose::PlanBuilding) return -1;  // its ID is a building's
    const Legion* legion = findLegion(client.user, scenes.battle().ID);
    return legion && !isInCity(*legion) ? legion->destShard : -1;
}

void EmpireMap::readSettings()
{
    if (m_view) m_view->zoomSpeed = ui::zoomSpeed(m_canvas.settings);
}

void EmpireMap::open()
{
    m_isOpen = true;
    const int64_t previousPlace = m_canvas.client.game.PlayingShardID;
    returnToOwnCity();
    m_viewExpiry.stop();
    makeView();
    if (m_view) {
        readSettings();
        m_view->setOpen(true);
        int64_t firstShown = placeOfLastBattle(m_canvas.client);
        if (firstShown < 1) firstShown = previousPlace;
        const QPointF middleOfMap = QPointF(m_map->WorldMapWidth, m_map->WorldMapHeight) / 2;
        if (m_wantedStart) m_view->jumpTo(*m_wantedStart, kCloseUp);
        else m_view->jumpTo(pointOf(firstShown).value_or(middleOfMap), kWithSurroundings);
        m_wantedStart.reset();
    }
    refresh();
    showHud();
    m_lastClaimsHash = {};  // asks in any case: the hash doesn't notice changes of lower claims
    askForClaims();
    Q_EMIT opened();
}

void EmpireMap::returnToOwnCity()
{
    const Client& client = m_canvas.client;
    const Game& game = client.game;
    const PlayerCities& cities = client.user.cities;
    if (cities.isUserShard(game.PlayingShardID)) return;
    const int64_t owner = client.things.places.ownerOf(game.PlayingShardID);
    if (cities.isUserShard(owner)) return client.scenes.changeShard(owner);
    if (const int64_t city = client.scenes.ownCity(); city > 0) client.scenes.changeShard(city);
}

static void reportArrival(ui::UICanvasManager& canvas, const Legion& legion)
{
    using namespace Loc::EmpireMap;
    const std::string text = isAtHome(legion) ? key_LegionIsBack() : key_LegionHasArrived();
    canvas.news.tell(fill(text, {GetLegionName(legion.legionNameID)}));
}

void EmpireMap::reportArrivals()
{
    const ServerClock& clock = m_canvas.client.serverClock;
    if (!clock.isSystemTimeValid()) return;  // during login, standing legions would seem to march
    const DateTime now = clock.getCurrentSystemTime();
    std::map<int32_t, int64_t> marches;
    for (const Legion& legion : m_canvas.client.user.Player::legions) {
        // A legion that comes home counts as marching until it is in its barracks.
        if (isMarching(legion, now) || isComingHome(legion)) {
            marches[legion.legionID] = legion.destShard;
            continue;
        }
        const int64_t currentPlace = placeOf(legion);
        const int64_t* destination = findIn(m_marches, legion.legionID);
        if (destination && *destination == currentPlace) reportArrival(m_canvas, legion);
    }
    m_marches = std::move(marches);
}

/// Returns a hash that changes with every owner and with the highest claim on each place.
static engine::Fingerprint hashOfClaims(const Things& things)
{
    engine::Fingerprint hash;
    for (const ShardClaim& claim : things.highestClaims) {
        hash.add(claim.targetShardID);
        hash.add(claim.numIPs);
    }
    for (const Place& place : things.places.places)
        if (place.ownerShardID > 0) hash.add(place.ownerShardID);
    return hash;
}

/// The empire's file contains only the highest claim on each place. Asks the server for the claims of the player's
/// cities whenever a claim or an owner has changed.
void EmpireMap::askForClaims()
{
    Client& client = m_canvas.client;
    if (!m_isOpen || client.game.isOnFeedInWorld()) return;
    if (!setIfDifferent(m_lastClaimsHash, hashOfClaims(client.things))) return;
    client.ask(CallKind::refresh(Topic::Empire), GetTownClaimInfoParams(), m_lifetime,
               [this, &client](const GetTownClaimInfo_ReturnData& reply) {
                   if (!reply.Success) {
                       m_lastClaimsHash = {};  // the next file's arrival repeats the question
                       return;
                   }
                   client.things.write(
                       [claims = vectorOf(reply.currentClaims)](Things& things) { things.places.setClaims(claims); });
                   client.notices.changed(Topic::Empire);
               });
}

void EmpireMap::close()
{
    m_isOpen = false;
    m_canvas.modes.end();
    select(-1);
    if (m_view) m_view->setOpen(false);
    m_viewExpiry.start(1s);
}

void EmpireMap::showHud()
{
    ui::ShownMap map;
    map.scene = SceneKind::Empire;
    map.zoom = [this] { return kZooms.showing(m_view ? m_view->wantedHeight() : kZooms.farthest); };
    map.zoomTo = [this](double step) {
        if (m_view) m_view->zoomTo(kZooms.at(step));
    };
    map.locate = [this] {
        if (const Legion* legion = legionOfSelectedCity(m_canvas.client)) ui::GoToLegion(m_canvas, legion->legionID);
        else show(m_canvas.client.game.PlayingShardID);
    };
    map.locateTexts = legionOfSelectedCity(m_canvas.client) ? "EmpireMainUILocateLegion" : "MainUILocateForumButton";
    m_canvas.to<ui::ways::Hud>().Show(map);
}

/// Leads a legion into its barracks if it waits before its own city.
static void leadBackIn(Client& client, int32_t legionID)
{
    const Legion* legion = findLegion(client.user, legionID);
    if (legion && Places::standsAt(*legion, legion->homeShard, client.serverClock.getCurrentSystemTime()))
        client.act<ReturnLegionToBarracks>(ReturnLegionToBarracks::orderTo(*legion));
}

PnlEmpireLegion& EmpireMap::showLegion(int64_t moverID, int64_t goal)
{
    m_canvas.to<ui::ways::Empire>().OpenEmpireCityPanel(-1);  // closes the map's panels
    follow(moverID, goal);
    return m_canvas.open<PnlEmpireLegion>(moverID);
}

void EmpireMap::sendLegion(int64_t target)
{
    Client& client = m_canvas.client;
    const Legion* legion = legionOfSelectedCity(client);
    if (!legion) return;
    const int64_t moverID = EmpireMovers::createID(MMVO::LEGION, legion->legionID);
    if (const auto mover = client.empire.movers.find(moverID)) {  // the legion is on the empire map
        PnlEmpireLegion& ring = showLegion(moverID, legion->destShard);
        if (mover->isMoving(client.serverClock.getCurrentSystemTime())) return;  // the ring shows the time of arrival
        if (mover->endShardID == target) ring.enter();
        else ring.askHowToMarch(target);
        return;
    }
    const std::string refusal = ui::whyNotToEmpireMap(m_canvas, *legion);
    const bool isInShownHomeCity = client.shards.playingShard(legion->currentShard) && isAtHome(*legion);
    // Nobody should clear the way out for a march that isn't possible. The question says why.
    if (isInShownHomeCity && (refusal.empty() || !canMarch(client, *legion, target)))
        return askHowToMarch(m_canvas, *legion, target,
                             [this](const MoveLegionParams& march) { leaveAndMarch(march); });
    const std::string reason =
        refusal.empty() ? explainRefusal(ErrorCodes::ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP) : refusal;
    const auto goToLegion = [&canvas = m_canvas, id = legion->legionID] { ui::GoToLegion(canvas, id); };
    ui::CreateQuestionPanel(m_canvas, {.message = reason,
                                       .answers = {{.text = Loc::Tooltips::key_EmpireMainUILocateLegionTitle(),
                                                    .action = goToLegion,
                                                    .costsNothing = true},
                                                   {Loc::General::key_Cancel()}}});
}

/// Leads a legion out of its city, and then to its goal. If the server refuses the march, the legion must not stay
/// outside, where others can attack it.
void EmpireMap::leaveAndMarch(const MoveLegionParams& march)
{
    Client& client = m_canvas.client;
    const Legion* legion = findLegion(client.user, march.legionID);
    if (!legion) return;
    const auto onMarch = [this, id = march.legionID](const MoveLegion_ReturnData& reply) {
        if (!reply.Success) return leadBackIn(m_canvas.client, id);
        m_canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::DispatchLegion);
        // On a slow line the player may have opened a page above the map.
        if (!m_isOpen || m_canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone()) return;
        showLegion(EmpireMovers::createID(MMVO::LEGION, id), reply.newShardID);
    };
    const auto onLeft = [this, march, onMarch](const SetEntityUnitTarget_ReturnData& reply) {
        if (reply.Success && !marchLegion(m_canvas.client, march, m_lifetime, onMarch))
            leadBackIn(m_canvas.client, march.legionID);
    };
    client.act<LeaveCity>(LeaveCity::orderTo(legion->currentShardEntityID), m_lifetime, onLeft);
}

void EmpireMap::refresh()
{
    if (!m_isOpen || !m_view) return;
    const EmpireVillages& empire = m_canvas.client.empire;
    const ClientUserData& user = m_canvas.client.user;
    EmpireGround& ground = m_view->ground();
    std::vector<QColor> colours;
    const auto* mode = m_canvas.modes.as<ReachMode>();
    for (const GroundShapes::Zone& zone : ground.zones()) {
        const bool isOutOfReach = mode && zone.xyID && !mode->isInReach(empire.map()->getShardIDFromXY(zone.xyID));
        colours.push_back(isOutOfReach ? kOutOfReachColour : landColour(empire, user, zone.xyID));
    }
    ground.paint(colours);
    m_view->places().show(looksOfPlaces(empire, user));
    outlineLand();
    showTravellers();
    m_view->update();
}

void EmpireMap::update()
{
    if (m_isOpen && m_view && m_stepTime.restartIfOver(m_canvas.client.clock, kStepTime)) showTravellers();
}

void EmpireMap::showTravellers()
{
    const Client& client = m_canvas.client;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const auto* ring = m_canvas.find<PnlEmpireLegion>();
    if (m_view->places().showRoute(ring ? routeOf(client.empire, ring->selected(), now) : std::nullopt))
        m_view->update();
    if (!m_view->places().areTravellersShown(m_view->heightInMapUnits())) return;
    m_view->places().keepNamesClearOf(standingArmies(client.empire, now));
    constexpr double kFigureReach = 10;  // map units by which a figure outside may reach into the view
    const QRectF area =
        m_view->camera().visibleGround().adjusted(-kFigureReach, -kFigureReach, kFigureReach, kFigureReach);
    const double seconds = double(client.clock.milliseconds()) / 1000;
    const bool areFiresShown = m_view->places().animateFires(area, seconds);
    std::vector<TravellerLook> travellers = looksOfTravellers(client.empire, client.user, now, area);
    for (TravellerLook& traveller : travellers)  // figures on water become ships
        if (!traveller.direction.isNull() && m_view->ground().isSea(traveller.position))
            traveller.figure = traveller.figure == "barbarian" ? "pirates" : "ship";
    const bool hasChanged = m_view->places().show(std::move(travellers), seconds);
    if (!areFiresShown && !hasChanged) return;
    m_view->update();
    Q_EMIT moved();
}

std::optional<QPointF> EmpireMap::pointOf(int64_t shardID) const { return pointOnMap(m_canvas.client.empire, shardID); }

void EmpireMap::show(std::optional<QPointF> position)
{
    if (!m_isOpen || !m_view) {
        m_wantedStart = position;
    } else if (position) {
        closePlacePage();
        m_view->flyTo(*position, kCloseUp);
    }
}

void EmpireMap::closePlacePage() const
{
    if (auto* page = m_canvas.findOpen<PnlEmpireCity>()) page->OnCustomClose();
}

void EmpireMap::follow(int64_t moverID, int64_t goal)
{
    const Client& client = m_canvas.client;
    const auto route = routeOf(client.empire, moverID, client.serverClock.getCurrentSystemTime());
    show(route ? route->position : pointOf(goal));
}

void EmpireMap::showProvince(QPointF label)
{
    constexpr double kProvinceHeight = 480;  // map units
    if (!m_view) return;
    closePlacePage();
    m_view->flyTo(label, kProvinceHeight);
}

void EmpireMap::flyNear(int64_t shardID, double height)
{
    if (const auto position = pointOf(shardID); position && m_view) m_view->flyTo(*position, height);
}

void EmpireMap::select(int64_t shardID)
{
    if (!setIfDifferent(m_selected, shardID) || !m_view) return;
    m_view->places().select(shardID);
    outlineLand();
    m_view->update();
}

/// Outlines all land of the city that owns the selected place. A place without an owner is outlined alone. While no
/// place is selected, the player's current city counts as selected.
void EmpireMap::outlineLand()
{
    const Places& places = m_canvas.client.things.places;
    const Game& game = m_canvas.client.game;
    const int64_t chosen = m_selected > 0 ? m_selected : game.placeOnMap(game.PlayingShardID);
    const int64_t ownerOfChosen = places.ownerOf(chosen);
    const int64_t owner = ownerOfChosen > 0 ? ownerOfChosen : chosen;
    using ShardIdentifier::getXYID;
    m_view->ground().outline([&](const GroundShapes::Zone& zone) {
        if (zone.xyID == 0) return false;  // wild land
        // ownerOf() also accepts an xyID.
        return zone.xyID == getXYID(chosen) || zone.xyID == getXYID(owner) || places.ownerOf(zone.xyID) == owner;
    });
}

// ---- Positions

const PlaceLook* EmpireMap::placeAt(QPointF pixel) const
{
    return m_view->places().placeAt(m_view->camera(), pixel, m_view->heightInMapUnits());
}

bool EmpireMap::isCloseEnoughFor(int64_t shardID) const
{
    const double limit = heightAt(zoomOfPicture(ShardIdentifier::isSettlement(shardID)));
    constexpr double kTolerance = 1.05;  // places begin to appear just above the limit
    return m_view && m_view->wantedHeight() <= limit * kTolerance;
}

std::optional<QPointF> EmpireMap::placeOnCanvas(int64_t shardID) const
{
    const auto position = pointOf(shardID);
    return position && m_isOpen && m_view ? std::optional(m_view->inWindow(*position)) : std::nullopt;
}

double EmpireMap::ringRadiusOnCanvas() const
{
    const auto position = pointOf(m_selected);
    if (!position || !m_view) return 0;
    const engine::MapCamera& camera = m_view->camera();
    return camera.toScreen(*position + QPointF(m_view->places().ringRadius(), 0)).x() - camera.toScreen(*position).x();
}

std::optional<QPointF> EmpireMap::travellerOnCanvas(int64_t moverID) const
{
    if (!m_isOpen || !m_view) return {};
    const Client& client = m_canvas.client;
    const TravellerLook* traveller = m_view->places().traveller(moverID);
    const auto position = traveller
                              ? std::optional(traveller->position)
                              : standingPointOf(client.empire, moverID, client.serverClock.getCurrentSystemTime());
    return position ? std::optional(m_view->inWindow(*position)) : std::nullopt;
}

/// Tells a newcomer what a move to the main world takes, in a question with a button that leads to the move. If the tap
/// has also opened a place's panel, a note that soon disappears replaces the question.
static void explainMoveToMainWorld(ui::UICanvasManager& canvas, bool isPlaceThere)
{
    const std::string text =
        fill(Loc::SuburbPanel::key_GreyLandOpensLater(), {wholeNumber(getRelocationPointCostForInitialMigration()),
                                                          wholeNumber(canvas.client.user.relocationPoints)});
    if (isPlaceThere) return ui::ShowNote(canvas, text);
    ui::CreateQuestionPanel(
        canvas, {.message = text,
                 .answers = {{.text = Loc::SuburbPanel::key_PlanningPermissionPanelHeading(),
                              .action = [&canvas] { canvas.to<ui::ways::Trade>().OpenSuburbPlanningPermissions(); },
                              .costsNothing = true},
                             {Loc::General::key_Cancel()}}});
}

/// Explains land that the player can't use: the main world to newcomers, the newcomers' island to all others.
/// `isPlaceThere`: the player has tapped a place, whose panel opens as well.
static void explainForeignLand(ui::UICanvasManager& canvas, int province, bool isPlaceThere)
{
    const EmpireVillages& empire = canvas.client.empire;
    if (canvas.client.game.isOnFeedInWorld()) {
        if (province >= 0 && !empire.isActiveProvince(province)) explainMoveToMainWorld(canvas, isPlaceThere);
    } else if (!isPlaceThere && empire.map() && province == empire.map()->feedInProvinceID) {
        ui::ShowNote(canvas, Loc::EmpireMap::key_NewcomersIsland());
    }
}

void EmpireMap::tap(QPointF pixel)
{
    if (m_canvas.IsInCinematicMode()) return;
    if (ui::MapMode* mode = m_canvas.modes.current(); mode && mode->tap(pixel)) return;
    const auto& ways = m_canvas.to<ui::ways::Empire>();
    const PlaceLook* place = placeAt(pixel);
    const TravellerLook* traveller = m_view->places().travellerAt(m_view->camera(), pixel, m_view->heightInMapUnits());
    const auto* ring = m_canvas.findOpen<PnlEmpireLegion>();
    const bool isSecondTap = traveller && ring && ring->selected() == traveller->ID;
    if (traveller && !(isSecondTap && place)) {  // a second tap selects the place behind the figure
        const int64_t moverID = traveller->ID;
        m_view->flyTo(traveller->position, std::min(m_view->heightInMapUnits(), kCloseUp));
        select(-1);
        return ways.OpenEmpireLegionPanel(moverID);
    }
    const int province = m_view->ground().provinceAt(m_view->camera().toGround(pixel));
    explainForeignLand(m_canvas, province, place != nullptr);
    ways.OpenEmpireCityPanel(place ? place->shardID : -1);
}

/// Shows a hint that explains the number below an army and the bar of its fort.
void EmpireMap::updateCountHint(QPointF pixel)
{
    constexpr double kSize = 48;    // pixels; side of the square around the pointer that has the hint
    constexpr double kBelow = 4.5;  // map units from a figure's middle to its number
    const auto travellerAt = [this](QPointF position) {
        return m_view->places().travellerAt(m_view->camera(), position, m_view->heightInMapUnits());
    };
    const double pixelsPerUnit = m_view->camera().pose().zoom;
    const TravellerLook* traveller = travellerAt(pixel);
    if (!traveller) traveller = travellerAt(pixel - QPointF(0, kBelow * pixelsPerUnit));
    const std::string text = traveller ? describeCount(*traveller) : "";
    if (!m_countHint && !text.empty()) m_countHint = m_canvas.make("Hint", new QQuickItem(m_view));
    if (!m_countHint) return;
    if (traveller) {
        QQuickItem* hintArea = m_countHint.get()->parentItem();
        hintArea->setSize({kSize, kSize});
        hintArea->setPosition(pixel - QPointF(kSize, kSize) / 2);
    }
    m_countHint.set("text", text);
}

void EmpireMap::keepPlaceVisible(int64_t shardID)
{
    // The panel opens to the right of its place, so the camera moves the place to the left and comes close enough.
    const auto position = pointOf(shardID);
    const bool hasSize = m_view && m_view->height() >= 1;  // a window that is just opening has none yet
    if (!m_isOpen || !hasSize || !position) return;
    const engine::MapCamera& camera = m_view->camera();
    const bool isCloseEnough = m_view->heightInMapUnits() <= kWithSurroundings;
    const double unitsDown = isCloseEnough ? m_view->heightInMapUnits() : kWithSurroundings;
    const double width = m_view->width();
    const QPointF pixel = camera.toScreen(*position);
    // Limits of the area in which the place may stay, as parts of the view.
    constexpr double kLeft = 0.22;
    constexpr double kRight = 0.4;
    constexpr double kTop = 0.2;
    constexpr double kBottom = 0.85;
    const bool isWellPlaced = isCloseEnough && pixel.x() > kLeft * width && pixel.x() < kRight * width &&
                              pixel.y() > kTop * m_view->height() && pixel.y() < kBottom * m_view->height();
    constexpr double kWantedX = 0.32;  // where the camera brings the place, as a part of the view's width
    const double unitsAcross = width / m_view->height() * unitsDown;
    if (!isWellPlaced) m_view->flyTo(*position + QPointF((0.5 - kWantedX) * unitsAcross, 0), unitsDown);
}

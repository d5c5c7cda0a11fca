#include "screens/city/CityMap.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/Notices.h"
#include "client/city/Collecting.h"
#include "client/city/MapTap.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/hud/BattleTimer.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerLegions.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/GameTick.h"
#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "loc/texts/Refusals.h"
#include "loc/texts/SuburbPanel.h"
#include "model/city/CityValues.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/city/Towns.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityCollector.h"
#include "screens/city/CityLabels.h"
#include "screens/city/CityLegions.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/PnlCoverage.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/modes/ChooseTargetMode.h"
#include "screens/city/modes/PlacementMode.h"
#include "screens/city/modes/SendLegionMode.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/SharedSettings.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Hud.h"
#include "ui/ways/Profile.h"

#include <algorithm>
#include <utility>

CityMap::CityMap(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas)
{
    Client& client = canvas.client;
    client.notices.listen(Topic::City, m_lifetime, [this] { refresh(); });
    client.notices.listen(Topic::CityShown, m_lifetime, [this] {
        m_shownShard = -1;
        if (m_view) m_view->bubbles().showAllAgain();
        refresh();
    });
    client.notices.listen(Topic::Balances, m_lifetime, [this] { greyOutBubbles(); });
    for (const Topic topic : {Topic::Account, Topic::Alliance})  // name plates show seals and gods
        client.notices.listen(topic, m_lifetime, [this] {
            if (const Shard* shard = m_isOpen ? this->shard() : nullptr) m_labels->showOwners(*shard);
        });
    // The view loads the city's sprites when it is created: here, while the player still chooses a world. It stays
    // hidden until a city is opened.
    client.notices.listen(Topic::Worlds, m_lifetime, [this] { view().setOpen(m_isOpen); });
    client.notices.listen(Topic::Settings, m_lifetime, [this] { readSettings(); });
    m_viewer.isPirateArmy = battle::SBattleMapDefinitions::isPirateArmy;
}

CityMap::~CityMap() { delete m_view; }

CityMap* CityMap::of(const ui::UICanvasManager& canvas) { return canvas.findChild<CityMap*>(); }

const Shard* CityMap::shard() const { return m_canvas.client.shards.playingShard(); }

CityMapView& CityMap::view()
{
    if (!m_view) createView();
    return *m_view;
}

void CityMap::createView()
{
    m_view = new CityMapView(m_canvas.mapArea());
    m_view->fillParent();
    readSettings();
    connect(m_view, &CityMapView::tapped, this, &CityMap::tap);
    connect(m_view, &CityMapView::hovered, this, [this](QPointF pixel) { m_collector->showPriceAt(pixel); });
    m_view->roomForMiddleOf = [this](const QRectF& ring) {
        const QRectF room = m_canvas.to<ui::ways::Hud>().roomForMiddleOf(ring);
        return room.isNull() ? m_view->boundingRect() : m_view->mapRectFromScene(room);
    };
    m_canvas.cinematicModeChanged = [this](bool isOn) {
        if (m_view) m_view->SetCinematicModeOn(isOn);
    };
    m_legions = std::make_unique<CityLegions>(m_canvas, *m_view);
    m_labels = std::make_unique<CityLabels>(m_canvas.client, *m_view);
    m_labels->isCovered = [this](const QRectF& area) {
        const auto* ring = m_canvas.findOpen<PnlBuildingRadialUI>();
        return m_canvas.to<ui::ways::Hud>().covers(area) || (ring && ring->covers(area));
    };
    m_labels->hasArmysTime = [this](const QRectF& area) { return m_legions->hasTimeAt(area); };
    m_ghost = std::make_unique<PlacementBuildingSprite>(*m_view);
    m_ghost->moved = [this] { Q_EMIT carried(); };
    m_collector = std::make_unique<CityCollector>(m_canvas, *m_view, *m_labels, m_viewer);
    m_view->ending = [this] {
        m_canvas.modes.end();
        m_collector.reset();
        m_ghost.reset();
        m_legions.reset();
        m_labels.reset();
        m_view = nullptr;
    };
}

void CityMap::readSettings()
{
    if (m_view) m_view->zoomSpeed = ui::zoomSpeed(m_canvas.settings);
}

/// These parts are created with the view, so view() is called first.
PlacementBuildingSprite& CityMap::ghost()
{
    view();
    return *m_ghost;
}
CityCollector& CityMap::collector()
{
    view();
    return *m_collector;
}
CityLegions& CityMap::legions()
{
    view();
    return *m_legions;
}
CityLabels& CityMap::labels()
{
    view();
    return *m_labels;
}

void CityMap::open()
{
    m_isOpen = true;
    view().setOpen(true);
    refresh();  // shows what has changed while the map was closed

    ui::ShownMap map;
    map.scene = SceneKind::Shard;
    constexpr double kStepsPerZoom = 10;  // of the slider: a zoom of 1.5 is step 15
    map.zoom = [this] {
        const engine::MapCamera& camera = view().camera();
        return ui::ShownMap::Zoom{camera.farthest * kStepsPerZoom, camera.nearest * kStepsPerZoom,
                                  camera.wanted().zoom * kStepsPerZoom};
    };
    map.zoomTo = [this](double step) { view().moveCamera().zoomTo(step / kStepsPerZoom); };
    map.locate = [this] {
        auto* ring = m_canvas.findOpen<PnlBuildingRadialUI>();
        // While the player carries a building, the ring stays open: closing it would cancel the placement.
        if (ring && ring->selectedBuilding()) ring->TryToDestroy();
        if (!CenterCamera()) openHomeCity();
    };
    map.locateTexts = "MainUILocateForumButton";
    m_canvas.to<ui::ways::Hud>().Show(map);
}

/// Opens the player's last city, unless the map already shows a city of the player.
void CityMap::openHomeCity()
{
    const Client& client = m_canvas.client;
    const PlayerCities& cities = client.user.cities;
    const int64_t home = client.scenes.ownCity();
    if (home > 0 && shard() && !cities.GetCityDataFromShardID(shard()->ShardID)) client.scenes.OpenShardScene(home);
}

void CityMap::close()
{
    m_isOpen = false;
    m_canvas.modes.end();
    if (m_legions) m_legions->clear();
    if (m_view) m_view->setOpen(false);
}

void CityMap::refresh()
{
    const Shard* shard = this->shard();
    if (!m_isOpen || !shard) return;
    m_lastSecond = -1;  // shows countdowns of new sites at once
    Client& client = m_canvas.client;
    if (m_shownShard != shard->ShardID) m_enteredWith = shard->updateID;
    updateViewer(*shard);
    const auto forum = shard->getPlayerForum(m_viewer.player);
    const bool hasForum = forum.has_value();
    view().showCity(*shard, m_viewer, client.gameTick.getCurrentGameTick());
    greyOutBubbles();
    m_labels->showOwners(*shard);
    m_legions->refresh();
    if (auto* placement = m_canvas.modes.as<PlacementMode>(); placement && !placement->isSent()) placement->refresh();
    if (hasForum) {
        reportFreeWayOut(*forum);
        reportHuts(getBarbHutsInZone(*shard, shard->getZone(tileOf(*forum))));
        reportMissingServices();
        reportNeighboursVisits();
    } else if (ShardIdentifier::isResourceShard(shard->ShardID)) {
        reportHuts(getBarbHuts(*shard));
    }
    const bool isFounded = setIfDifferent(m_hasForum, hasForum) && hasForum;  // the player has just got a forum here
    const Legion* legion = findAttackingLegion(client.user, *shard);
    const int attacker = legion ? legion->currentShardEntityID : 0;
    const bool hasMarchedIn = setIfDifferent(m_attacker, attacker) && attacker > 0;
    // Returning from another map to the same city keeps the camera where it was.
    const bool isEntered = setIfDifferent(m_shownShard, shard->ShardID);
    if (isEntered || isFounded || hasMarchedIn) CenterCamera();
    if (isEntered) view().skipGlide();
    if (isEntered && lacksLegionInSacredSpace()) m_canvas.news.tellOfCity(Loc::Battles::key_TreasureAllAround());
}

/// Collects what the player's view of the city depends on.
void CityMap::updateViewer(const Shard& shard)
{
    const Client& client = m_canvas.client;
    m_viewer.player = shard.findPlayer(client.user.userID);
    m_viewer.isNewcomersIsland = ShardIdentifier::isFeedInShard(shard.ShardID);
    m_viewer.currentEpoch = client.user.CurrentEpoch();
    const VillageMapData* mapData = client.empire.GetVillageMapDataFromShardID(shard.ShardID);
    m_viewer.paxRomanaStatue = mapData ? GetPaxRomanaLevelBand(mapData->status().cityLevel) : 0;
    m_viewer.hasRoad = [](int) { return false; };  // without a forum nothing is connected
    const auto forum = shard.getPlayerForum(m_viewer.player);
    if (!forum) return;
    if (!m_layers) m_layers = std::make_unique<LayerData>();
    m_viewer.hasRoad = [isConnected = calcConnectedProductionBuildings(*m_layers, shard, *forum)](int buildingID) {
        return isConnected[buildingID];
    };
}

/// In a sacred space without a legion the player can't win anything.
bool CityMap::lacksLegionInSacredSpace() const
{
    const int64_t shardID = shard()->ShardID;
    return ShardIdentifier::isSacredSpaceShard(shardID) &&
           !m_canvas.client.user.legions.getThisPlayersLegionInShard(shardID);
}

/// Tells the player that huts no longer block the legion's way out of the city.
void CityMap::reportFreeWayOut(const Building& forum)
{
    const int64_t city = shard()->ShardID;
    const bool wasBlocked = m_blockedCity == city;
    const bool isFree = canLegionExitCity(*shard(), forum);
    m_blockedCity = isFree ? 0 : city;
    if (wasBlocked && isFree && !ShardIdentifier::isFeedInShard(city))
        m_canvas.news.tellOfCity(Loc::Battles::key_WayOutIsFree());
}

/// Tells the player of new huts and of huts that were destroyed. Silent while the guide is there, as it has its own
/// texts.
void CityMap::reportHuts(const std::vector<Building>& huts)
{
    if (shard()->updateID == m_enteredWith) {  // the huts of a new suburb are only in the next update
        m_huts = {};
        return;
    }
    const Huts former = std::exchange(m_huts, {.shardID = shard()->ShardID});
    for (const Building& hut : huts) m_huts.tiles.push_back(tileOf(hut));
    if (former.shardID != m_huts.shardID || m_canvas.client.guide().isPresent()) return;
    using namespace Loc::Battles;
    const bool isTown = ShardIdentifier::isResourceShard(m_huts.shardID);
    const size_t numHuts = m_huts.tiles.size();
    ui::News& news = m_canvas.news;
    int level = 0;  // of the strongest new hut; 0 = there is none
    for (const Building& hut : huts)
        if (!contains(former.tiles, tileOf(hut))) level = std::max(level, getHutLevel(hut.Type()));
    if (level > 0)
        news.tellOfCity(fill(isTown ? key_BarbariansSettleInTown() : key_BarbariansSettle(), {std::to_string(level)}));
    else if (isTown && numHuts < former.tiles.size() && !isMainCircleSilent(*shard()))
        news.tellOfCity(key_TownHutFell());
    else if (!isTown && numHuts < former.tiles.size() && numHuts > 0)
        news.tellOfCity(fill(key_HutsLeft(), {std::to_string(numHuts)}));
}

/// Tells the player that the houses lack more services than before: the player or a neighbour may have removed a
/// service building, and the houses themselves look the same.
void CityMap::reportMissingServices()
{
    const MissingServices former = std::exchange(m_missingServices, {.shardID = shard()->ShardID});
    for (const Building& house : shard()->getPlayerBuildings(m_viewer.player))
        if (isHouse(house.Type()) && isHousePaying(house)) m_missingServices.count += house.B1_NumServicesShort();
    const bool lacksMore = former.shardID == m_missingServices.shardID && former.count < m_missingServices.count;
    if (lacksMore && !m_canvas.client.guide().isRunning())
        m_canvas.news.tellOfCity(Loc::SuburbPanel::key_HousesLackService());
}

/// Tells the player which goods neighbours have collected from the player's buildings.
void CityMap::reportNeighboursVisits()
{
    const auto visit = m_visits.findFinished(*shard(), m_canvas.client.user.userID);
    if (!visit) return;
    std::string names;
    std::string goods;
    for (const std::string& name : visit->names) addPart(names, ", ", escaped(name));
    for (const auto& [commodity, amount] : visit->goods) addPart(goods, ", ", ui::amountWithIcon(commodity, amount));
    m_canvas.news.tellOfCity(fill(Loc::SuburbPanel::key_NeighboursHaveCollected(), {names, goods}));
}

/// Greys out the bubbles that can't be collected.
void CityMap::greyOutBubbles()
{
    const Shard* shard = this->shard();
    if (!m_isOpen || !shard) return;
    const Player& player = m_canvas.client.user.playerNow();
    view().bubbles().setCollectable(
        [&](IPoint tile) { return isCollectable(view().tile(tile), *shard, player, m_viewer); });
}

/// Hides the signs over buildings while the player has chosen or carries something, or looks at a building's reach.
/// When a forum is chosen, ranks are shown instead.
void CityMap::updateSigns()
{
    const auto* ring = m_canvas.findOpen<PnlBuildingRadialUI>();
    const auto chosen = ring ? m_canvas.client.shards.building(ring->selectedBuilding()) : std::nullopt;
    const bool isForumChosen = chosen && isForum(chosen->Type());
    Signs wanted = ring ? Signs::None : Signs::States;
    if (isForumChosen) wanted = Signs::Ranks;
    // Nothing can be collected after the end of the world.
    if (m_canvas.client.user.isWorldEnded || m_canvas.findOpen<PnlCoverage>()) wanted = Signs::None;
    if (setIfDifferent(m_signs, wanted))
        view().ShouldShowOverlaysAndCommodityCircles(wanted == Signs::States, wanted == Signs::Ranks);

    // Name plates hide while an army is selected. They also hide when the camera is close, unless a forum is chosen;
    // the player's own hides earlier, as it covers the player's houses.
    constexpr double kPlatesHide = 0.99;
    constexpr double kOwnPlateHides = 0.7;
    const engine::MapCamera& camera = view().camera();
    const double zoom = camera.wanted().zoom / camera.nearest;  // 1 = as close as possible
    const bool areShown = !m_legions->selectedEntity() && (isForumChosen || zoom < kPlatesHide);
    const bool isOwnHidden = !isForumChosen && zoom >= kOwnPlateHides;
    view().fadeOwnPillar(!isForumChosen && zoom >= kPlatesHide);
    m_labels->fadeNames(areShown, /*hiddenForum=*/isOwnHidden ? shard()->findForum(m_viewer.player) : 0);
}

void CityMap::update()
{
    if (!m_isOpen) return;
    m_legions->update();
    if (!shard()) return;
    updateSigns();
    const int64_t now = m_canvas.client.gameTick.getCurrentGameTick();
    const bool isNewSecond = setIfDifferent(m_lastSecond, now * 1ms / 1s);
    if (!isNewSecond) return;

    const std::vector<IPoint> sites = view().buildingSites();  // a copy, as showChange() removes finished sites
    for (const IPoint tile : sites)
        if (view().tile(tile).completionTime <= now) view().showChange(*shard(), m_viewer, now, tile, /*range=*/1);
    m_labels->showCountdowns(*shard(), m_viewer.player, now);
}

bool CityMap::CenterCamera()
{
    const Shard* shard = this->shard();
    if (!shard) {
        view().CenterCameraToTilemap();
        return false;
    }
    const auto forum = shard->getPlayerForum(m_viewer.player);
    if (ShardIdentifier::isPlayerShard(shard->ShardID) && forum) {
        view().CenterCameraToBuilding(*forum);
        return true;
    }
    const Legion* legion = findAttackingLegion(m_canvas.client.user, *shard);
    if (!legion) legion = m_canvas.client.user.legions.getThisPlayersLegionInShard(shard->ShardID);
    if (const auto marker = legion ? findMarker(*shard, *legion) : std::nullopt) {
        view().CenterCameraToMapXY(tileOf(*marker));
        return true;
    }
    // The legion has just arrived, and its marker comes with the next update.
    if (legion && isAttackingCity(*legion))
        if (const auto attackedForum = shard->getPlayerForum(attackedResident(*legion))) {
            view().CenterCameraToMapXY(getCityEntryExitLocation(*attackedForum, /*archLocation=*/false));
            return true;
        }
    if (const auto colony = findColony(*shard)) {
        view().CenterCameraToBuilding(*colony);
        return true;
    }
    view().CenterCameraToTilemap();
    return false;
}

void CityMap::tap(QPointF pixel)
{
    if (!shard() || m_canvas.IsInCinematicMode()) return;
    if (auto* menu = m_canvas.findOpen<PnlBuild>(); menu && menu->fader().isVisible())
        return menu->OnCustomClose();  // a tap beside the menu closes it

    const IPoint tile = view().tileAt(pixel);
    if (!m_canvas.client.guide().allowsTap(tile)) return m_canvas.client.guide().refuse();
    // From afar, buildings are too small to be tapped, but the player can still put down what is carried.
    const bool isFar = view().isFarAway();
    const bool hitsNothing = isFar && !m_canvas.modes.as<PlacementMode>();
    // While the guide runs or the player chooses a goal for a legion, a tap from afar zooms in, so that the next tap
    // can hit something.
    const bool wantsToHit = m_canvas.client.guide().isRunning() || m_canvas.modes.as<SendLegionMode>() ||
                            m_canvas.modes.as<ChooseTargetMode>();
    if (hitsNothing && wantsToHit) return view().CenterCameraToMapXY(tile);
    if (m_canvas.client.user.isWorldEnded || hitsNothing) return;
    if (const auto mark = m_canvas.client.guide().markNear(tile)) {
        m_canvas.modes.end();
        return select(*mark);
    }
    // Goods can be collected although a legion is selected, unless the tap hits the legion's ghost.
    const bool isMeantForGoods =
        m_canvas.modes.as<SendLegionMode>() && !legions().ghost().isUnder(pixel) && isOnGoods(pixel);
    if (ui::MapMode* mode = m_canvas.modes.current(); mode && !isMeantForGoods && mode->tap(pixel)) return;
    if (isFar) return;  // from afar the player can only put down what is carried
    if (isOnGoods(pixel)) return select(pixel);
    if (view().hasBubbleJustVanished(pixel)) return;  // the tap was still meant for the goods
    if (!legions().tap(pixel)) select(pixel);
}

/// Returns whether a tap hits goods that can be collected. Their bubbles lie in front of legions and get the tap first.
bool CityMap::isOnGoods(QPointF pixel)
{
    const IPoint tile = view().bubbleAt(pixel);
    return tile.isTile() && isCollectable(view().tile(tile), *shard(), m_canvas.client.user.playerNow(), m_viewer);
}

void CityMap::select(const Guide::Mark& mark)
{
    // A building comes before a legion on the same tile, unless the legion is meant.
    const bool isBuilding = !mark.isLegion && buildingOn(*shard(), mark.tile);
    if (const auto army = entityOn(*shard(), mark.tile); army && !isBuilding)
        return legions().OpenLegionMarkerSelectOptions(army->entityID());
    legions().RemoveCharacterControls();
    const IPoint hits[] = {mark.tile};
    respondTo(readTap(*shard(), m_viewer, hits, mark.isGoods ? mark.tile : IPoint::minusOne(),
                      /*canBuildInTown=*/false));
}

/// Handles a tap while no mode is active: collects goods or opens the ring of what was hit.
void CityMap::select(QPointF pixel)
{
    const Shard* shard = this->shard();
    Client& client = m_canvas.client;
    const bool isBuilder = canBuildInTown(*shard, client.user);
    if (const int forumID = labels().forumNamedAt(pixel)) {  // a tap on a name plate
        const Building forum = *shard->getBuildingPtr(forumID);
        if (!canOnlyLook(*shard, m_viewer, isBuilder)) return respondTo({MapTap::Building, tileOf(forum), forumID});
        const int64_t owner = shard->getShardResourcePtr(forumID)->SR8_UserID();
        const auto& toProfile = m_canvas.to<ui::ways::Profile>();
        if (toProfile.canOpenPlayer() && owner > 0) return toProfile.OpenPlayer(owner);
    }
    std::vector<IPoint> hits = view().hits(pixel);
    const IPoint ground = view().tileAt(pixel);
    const logicType type = typeAt(*shard, ground);
    const bool isTaken = type == logicType::Scrub || isBuildingTile(type);
    // A tap beside small scrub, or between the stones of a circle, hits no picture but is still meant for them.
    if (hits.empty() && isTaken) hits.push_back(ground);
    // A building that is on its way to the vault can't be selected any more.
    std::erase_if(hits, [&](IPoint tile) { return view().isBuildingHidden(view().tile(tile).buildingID); });
    const MapTap tap = readTap(*shard, m_viewer, hits, view().bubbleAt(pixel), isBuilder);
    if (tap.target == MapTap::Nothing && !hits.empty()) explainTapWithoutEffect(hits.front(), isBuilder);
    respondTo(tap);
}

/// Explains why a tap had no effect: the building is another player's, or the scenery can't be removed. Selects the
/// player's legion instead if it can attack the building.
void CityMap::explainTapWithoutEffect(IPoint hit, bool canBuildInTown)
{
    if (canOnlyLook(*shard(), m_viewer, canBuildInTown) && view().tile(hit).buildingID) {
        using enum ErrorCodes;
        const Legion* legion = findAttackingLegion(m_canvas.client.user, *shard());
        const auto marker = legion ? findMarker(*shard(), *legion) : std::nullopt;
        const ErrorCodes answer =
            marker ? canPlayerAttackLocationWithRangeCheck(*shard(), *marker, hit) : ERROR_CODE_DO_BATTLE__NO_TARGET;
        const bool isTooFar = answer == ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET;
        if (isTooFar && isTimeToAttackOver(*legion, *shard(), m_canvas.client.gameTick.getCurrentGameTick()))
            return ui::ShowError(m_canvas, Loc::Battles::key_CityStrikesBack());
        if (isTooFar) return m_canvas.client.showError(answer, {});
        if (answer == kAccepted) return legions().OpenLegionMarkerSelectOptions(marker->entityID());
        return ui::ShowNote(m_canvas, Loc::Error::key_OnlyLooking());
    }
    const bool closesRing = m_canvas.findOpen<PnlBuildingRadialUI>();  // closing the ring is effect enough
    if (closesRing) return;
    if (lacksLegionInSacredSpace())
        ui::ShowNote(m_canvas, Loc::Battles::key_TreasureAllAround(), ui::NotePlace::MiddleOfScreen, 10s);
    if (!ShardIdentifier::isPlayerShard(shard()->ShardID)) return;
    const auto tile = shard()->tile(hit);
    const PlayerID owner = shard()->getOwnerDataXY(hit);
    const bool isOwnGround = m_viewer.is(owner);
    const bool isNeighboursGround = owner != PlayerID::Nobody && !isOwnGround;
    const bool isRoad = tile.isPlayersRoad();
    if (tile.type() == logicType::Scrub || (isNeighboursGround && (isRoad || tile.type() == logicType::RuinAnchor)))
        ui::ShowNote(m_canvas, Loc::Refusals::key_SCRUB_WRONG_AREA());
    else if (isRoad) ui::ShowNote(m_canvas, Loc::Refusals::key_CANT_DELETE_THIS_ROAD());
    else if (isOwnGround && LogicTypeToCommodity(tile.type()) != Commodities::nothing)
        ui::ShowNote(m_canvas, Loc::Error::key_OnlyScrubGoes());
}

void CityMap::respondTo(const MapTap& tap)
{
    auto* ring = m_canvas.findOpen<PnlBuildingRadialUI>();
    if (tap.target == MapTap::Commodity) return m_collector->collect(tap.tile, view().tile(tap.tile).commodityType);
    if (tap.target == MapTap::Nothing) {
        if (ring) ring->TryToDestroy();
        return;
    }
    if (ring && tap.target == MapTap::Building && ring->selectedBuilding() == tap.buildingID)
        return ring->TryToDestroy();  // a second tap on a building closes its ring
    if (!ring) ring = &m_canvas.open<PnlBuildingRadialUI>();
    if (tap.target == MapTap::Building) ring->SetSelectedBuilding(tap.buildingID);
    if (tap.target == MapTap::Clearable) ring->SetupButtonsForRoadRuinScrub(tap.tile);
}

#include "screens/city/CityMap.h"

#include "base/Settings.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Act.h"
#include "client/Game.h"
#include "client/GameTick.h"
#include "client/InterfaceAction.h"
#include "client/Notices.h"
#include "client/PlayerLegions.h"
#include "client/ClickLock.h"
#include "client/city/Collecting.h"
#include "client/city/MapTap.h"
#include "client/city/PlacementSearch.h"
#include "client/city/TileSprites.h"
#include "client/city/build/BuildingRing.h"
#include "client/empire/EmpireVillages.h"
#include "engine/AudioManager.h"
#include "loc/ErrorTexts.h"
#include "loc/Refusals.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/CityLabels.h"
#include "screens/city/CityLegions.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/PnlShardMap.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/map/RoadPreview.h"
#include "ui/UICanvasManager.h"

#include <QTimer>
#include <algorithm>
#include <utility>

using enum ClientDefinitions;

CityMap::CityMap(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas)
{
    Client& client = canvas.client;
    client.notices.listen(Topic::City, m_lifetime, [this] { refresh(); });
    client.notices.listen(Topic::CityShown, m_lifetime, [this] { m_shownShard = -1, refresh(); });
    client.notices.listen(Topic::Balances, m_lifetime, [this] { judgeBubbles(); });
    // He chooses a world now; the city's pictures are read meanwhile.
    client.notices.listen(Topic::Worlds, m_lifetime, [this] { view().setVisible(m_isOpen); });
    client.notices.listen(Topic::Settings, m_lifetime, [this] { takeSettings(); });
    client.interfaceAction.enter = [this](ClientDefinitions action, int data) {
        enter(action, data);
        return !m_legions || m_legions->enter(action, data);
    };
    client.interfaceAction.leave = [this](ClientDefinitions action) {
        if (m_legions) m_legions->leave(action);
        m_roads.reset();
        if (m_placement) m_placement->ClearBuilding();
    };
    m_viewer.isAfricanArmy = [](int armyID) {
        return battle::SBattleMapDefinitions::GetEmpireEnemyTypeFromMapID(armyID) == EmpireEnemyTypes::enemyType4;
    };
}

CityMap::~CityMap() { delete m_view; }

CityMap* CityMap::of(const ui::UICanvasManager& canvas) { return canvas.findChild<CityMap*>(); }

const Shard* CityMap::shard() const { return m_canvas.client.shards.playingShard(); }

CityMapView& CityMap::view()
{
    if (!m_view) {
        QQuickItem* place = m_canvas.behind();
        m_view = new CityMapView(place);
        const auto fill = [this, place] { m_view->setSize(place->size()); };
        connect(place, &QQuickItem::widthChanged, m_view, fill);
        connect(place, &QQuickItem::heightChanged, m_view, fill);
        fill();
        takeSettings();
        connect(m_view, &CityMapView::tapped, this, &CityMap::tap);
        m_canvas.cinematicMode = [this](bool isOn) {
            if (m_view) m_view->SetCinematicModeOn(isOn);
        };
        m_placement = std::make_unique<PlacementBuildingSprite>(*m_view);
        m_placement->moved = [this] { Q_EMIT carried(); };
        m_legions = std::make_unique<CityLegions>(m_canvas, *m_view);
        m_labels = std::make_unique<CityLabels>(m_canvas.client, *m_view);
        m_view->ending = [this] {
            m_roads.reset(), m_placement.reset(), m_legions.reset(), m_labels.reset(), m_view = nullptr;
        };
    }
    return *m_view;
}

void CityMap::takeSettings()
{
    constexpr double usual = 75;
    if (m_view) m_view->zoomSpeed = m_canvas.settings.fraction("CameraZoomSpeedMultiplier", usual) / usual;
}

PlacementBuildingSprite& CityMap::placementBuilding() { return view(), *m_placement; }
CityLegions& CityMap::legions() { return view(), *m_legions; }
CityLabels& CityMap::labels() { return view(), *m_labels; }

void CityMap::open()
{
    m_isOpen = true;
    view().setVisible(true);
    refresh();  // whatever changed meanwhile is made up for
    m_canvas.openOnce<PnlShardMap>().DisplayForShardMap();
}

void CityMap::close()
{
    m_isOpen = false;
    for (const char* panel : {"PnlBuildingRadialUI", "PnlBuild"})
        if (auto* open = m_canvas.find(panel)) open->DestroyPanel();
    if (auto* hud = m_canvas.find<PnlShardMap>()) hud->HideUI(true);
    m_roads.reset();
    if (m_placement) m_placement->ClearBuilding();
    if (m_legions) m_legions->clear();
    if (m_view) m_view->setVisible(false);
}

void CityMap::refresh()
{
    const Shard* shard = this->shard();
    if (!m_isOpen || !shard) return;
    m_lastSecond = -1;  // new sites get their countdown at once
    Client& client = m_canvas.client;
    m_viewer.player = shard->findPlayer(client.user.userID);
    m_viewer.isTutorialIsland = client.game.isOnFeedInWorld() && shard->ShardID == client.game.FeedInHomeShardID;
    if (const VillageMapData* place = client.empire.GetVillageMapDataFromShardID(shard->ShardID))
        m_viewer.paxRomanaBand = GetPaxRomanaLevelBand(place->cityLevel);
    if (const auto forum = shard->getBuildingPtr(shard->findForum(m_viewer.player)); forum && forum->exists()) {
        if (!m_layers) m_layers = std::make_unique<LayerData>();
        m_viewer.hasRoad = [joined = calcConnectedProductionBuildings(*m_layers, *shard, *forum)](int buildingID) {
            return joined[size_t(buildingID)];
        };
    }
    view().showCity(*shard, m_viewer, client.gameTick.getCurrentGameTick());
    judgeBubbles();
    m_labels->showOwners(*shard);
    m_legions->refresh();
    if (std::exchange(m_shownShard, shard->ShardID) != shard->ShardID) CenterCamera();
}

/// Where a tap would bring nothing the bubble is grey.
void CityMap::judgeBubbles()
{
    const Shard* shard = this->shard();
    if (!m_isOpen || !shard) return;
    m_canvas.client.user.settlePoints();
    view().bubbles().judge(
        [&](IPoint tile) { return isCollectable(view().tile(tile), *shard, m_canvas.client.user, m_viewer); });
}

/// Around what the player has chosen or carries the map is calm. Whoever asks about a forum sees how far its suburb has
/// come.
void CityMap::calmSigns()
{
    const auto* ring = m_canvas.find<PnlBuildingRadialUI>();
    const auto chosen = ring ? shard()->getBuildingPtr(ring->selectedBuilding()) : std::nullopt;
    const bool isForumChosen = chosen && isForum(chosen->Type());
    const Signs wanted = !ring || ring->isPanelClosing() ? Signs::States : isForumChosen ? Signs::Ranks : Signs::None;
    if (std::exchange(m_signs, wanted) != wanted)
        view().ShouldShowOverlaysAndCommodityCircles(wanted == Signs::States, wanted == Signs::Ranks);

    // Close up the names only stand in the way, unless the player asks about a forum. While he builds, he knows his
    // own.
    const engine::MapCamera& camera = view().camera();
    const bool isClose = camera.wanted().zoom >= camera.nearest * .99,
               isBuilding = m_canvas.client.interfaceAction.isPlacing() || m_canvas.find<PnlBuild>();
    m_labels->fadeNames(!view().areSignsHidden() && !m_legions->selectedEntity() && (isForumChosen || !isClose),
                        isBuilding && !isForumChosen ? shard()->findForum(m_viewer.player) : 0);
}

void CityMap::update()
{
    if (auto* hud = m_isOpen ? m_canvas.find<PnlShardMap>() : nullptr) hud->UpdateFunction();
    const int64_t now = m_canvas.client.gameTick.getCurrentGameTick();
    if (m_isOpen) m_legions->update();
    if (m_isOpen && shard()) calmSigns();
    if (!m_isOpen || !shard() || std::exchange(m_lastSecond, now / 1000) == now / 1000) return;

    const std::vector<IPoint> sites = view().buildingSites();  // a copy: finished ones leave the list
    for (IPoint tile : sites)
        if (view().tile(tile).completionTime <= now) view().showChange(*shard(), m_viewer, now, tile, 1);
    m_labels->showCountdowns(*shard(), m_viewer.player, now);
}

IPoint CityMap::forumTile() const
{
    const auto forum = shard()->getBuildingPtr(shard()->findForum(m_viewer.player));
    return forum && forum->exists() ? IPoint(forum->X(), forum->Y()) : IPoint::minusOne();
}

void CityMap::CenterCamera()
{
    const Shard* shard = this->shard();
    if (!shard) return view().CenterCameraToTilemap();
    const auto forum = shard->getBuildingPtr(shard->findForum(m_viewer.player));
    if (ShardIdentifier::isPlayerShard(shard->ShardID) && forum && forum->exists())
        return view().CenterCameraToBuilding(*forum);
    const Legion* legion = m_canvas.client.user.legions.getThisPlayersLegionInShard(shard->ShardID);
    if (const auto marker = legion ? shard->getEPtr(legion->currentShardEntityID) : std::nullopt;
        marker && marker->exists())
        return view().CenterCameraToMapXY(marker->E2_X(), marker->E2_Y());
    for (const Building& building : shard->getPlayerBuildings(m_viewer.player))
        if (building.Type() == buildingTypes::Colony) return view().CenterCameraToBuilding(building);
    view().CenterCameraToTilemap();
}

void CityMap::tap(QPointF pixel)
{
    const Shard* shard = this->shard();
    Client& client = m_canvas.client;
    if (!shard || m_canvas.IsInCinematicMode()) return;
    if (auto* menu = m_canvas.find<PnlBuild>(); menu && menu->fader().isVisible() && !menu->isPanelClosing())
        return menu->OnCustomClose();  // a tap beside it

    // What is in the player's hands comes to where he taps.
    const bool isCarrying = m_placement->isActive() &&
                            (m_placement->hasBeenMoved() || !client.interfaceAction.is(ClientAction_MoveBuilding));
    if (isCarrying) {
        const auto* buttons = m_canvas.find<PnlBuildingRadialUI>();
        if (!buttons || !buttons->isBesideButton(pixel)) m_placement->followPointer(pixel);
        return;
    }

    // A building whose ring is open can be carried off; until it is, another one may be chosen.
    const bool isChoosing =
        client.interfaceAction.is(ClientAction_None) ||
        (client.interfaceAction.is(ClientAction_MoveBuilding) && !m_roads && !m_placement->hasBeenMoved());
    if (view().areSignsHidden() || client.user.isWorldEnded) return;
    if ((isChoosing || legions().selectedEntity()) && legions().tap(pixel)) return;
    if (!isChoosing) return;
    const VillageMapData* place = client.empire.GetVillageMapDataFromShardID(shard->ShardID);
    const bool canBuild = ShardIdentifier::isResourceShard(shard->ShardID) && place &&
                          client.user.stocks.canPlayerPlaceInResourceShard(*shard, place->ownerShardID);
    const MapTap tap = readTap(*shard, m_viewer, view().hits(pixel), view().bubbleAt(pixel), canBuild);
    auto* ring = m_canvas.find<PnlBuildingRadialUI>();
    if (ring && ring->isPanelClosing()) ring = nullptr;
    if (tap.target == MapTap::Commodity) return collect(tap.tile, view().tile(tap.tile).commodityType);
    if (tap.target == MapTap::Nothing) {
        if (ring) ring->TryToDestroy();
        return;
    }
    if (ring && tap.target == MapTap::Building && ring->selectedBuilding() == tap.buildingID)
        return ring->TryToDestroy();  // the second tap closes it
    if (!ring) ring = &PnlBuildingRadialUI::on(m_canvas);
    if (tap.target == MapTap::Building) ring->SetSelectedBuilding(tap.buildingID);
    if (tap.target == MapTap::RoadScrubRuin) ring->SetupButtonsForRoadRuinScrub(tap.tile);
}

/// Asks for the goods under a bubble. Houses and forums give what they earned, all others their goods to the forum.
void CityMap::collect(IPoint tile, Commodities fromHome)
{
    const Shard* shard = this->shard();
    const auto building = shard->getBuildingPtr(shard->tile(tile.x, tile.y).building());
    if (!building || !building->exists()) return;
    const buildingTypes type = building->Type();
    const bool isHome = isHouse(type) || isForum(type);
    CreateWorkerCommandParams request;
    request.homeBuildingID = isHome ? building->buildingID : shard->findForum(m_viewer.player);
    request.sourceBuildingID = building->buildingID;
    request.boxLocation = tile.y * ShardLayout::mapWidth + tile.x;
    request.commodity = isHome ? fromHome : getCommodityTypeFromBuildingType(type);

    Client& client = m_canvas.client;
    client.user.settlePoints();
    const Collecting yield = foreseeCollecting(*shard, client.user, request);
    if (!yield.refusal.empty()) {
        view().bubbles().shake(tile);
        return labels().ShowMessage(yield.refusal, tile);
    }
    if (client.mapCall.IsInCooldown()) return;  // another deed is on its way
    m_canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::CollectResources);
    labels().PlayCPCostAnimation(yield.commandPoints, tile);
    fly(*shard, tile, request.commodity, yield.amount);
    view().bubbles().take(tile);
    client.act<CreateWorkerCommand>(request, m_lifetime, [this, tile](const CreateWorkerCommand_ReturnData& reply) {
        if (reply.Success) {
            // The houses have given their prestige all at once; their senate points follow by themselves.
            if (reply.commodityType == Commodities::Prestige)
                QTimer::singleShot(2500, this, [this] { collectSenatePoints(); });
            return;
        }
        if (m_view) m_view->bubbles().giveBack(tile);
        if (reply.buildingData)
            m_canvas.client.shards.predict(reply.shardID, reply.updateID,
                                           [reply](Shard& shard) { CreateWorkerCommand::correct(shard, reply); });
        view().life().stopForumParticles();
        if (auto* hud = m_canvas.find<PnlShardMap>()) hud->CancelCommodityAnimation();
    });
}

void CityMap::collectSenatePoints()
{
    if (!m_isOpen || !shard()) return;
    for (const Building& house : shard()->getPlayerBuildings(m_viewer.player))
        if (isHouse(house.Type()) && DisplaySenatePointValue(house.B4_StoredSenatePoints()) > 0)
            return collect({house.X(), house.Y()}, Commodities::SenatePoints);
}

/// Points go up to their counter, goods to the player's forum and to that of the ground's owner.
void CityMap::fly(const Shard& shard, IPoint tile, Commodities commodity, int amount)
{
    auto* hud = m_canvas.find<PnlShardMap>();
    if (!hud) return;
    const QPointF from = view().bubblePixel(tile);
    if (goesToTopBar(commodity)) return hud->GoToUIAnimation(commodity, amount, from);
    const PlayerID owner = shard.getOwnerDataXY(tile.x, tile.y);
    const bool isOwnGround = owner == m_viewer.player || shard.findForum(owner) == 0;
    const int sprites = numFlyingSprites(amount, isOwnGround);
    const auto flyTo = [&](PlayerID player, int count) {
        const auto forum = shard.getBuildingPtr(shard.findForum(player));
        if (!forum || !forum->exists()) return;
        const double middle = getBuildingSize(forum->Type()) / 2. - .5;
        const QPointF at = worldOf(forum->X() + middle, forum->Y() + middle) + QPointF(0, kTileHeight / 2);
        hud->FlyCommodityToForum(count, commodity, from, view().camera().toScreen(at));
        view().life().PlayForumParticle(at, 1.2);  // when the first arrives
    };
    const int others = isOwnGround ? 0 : sprites / 2;
    if (others > 0) flyTo(owner, others);
    flyTo(m_viewer.player, sprites - others);
}

void CityMap::enter(ClientDefinitions action, int data)
{
    const Shard* shard = this->shard();
    if (!shard || !m_isOpen) return;
    const std::optional<IPoint> road = std::exchange(m_carriedRoad, {});
    if (action == ClientAction_PlaceBuilding) data < 0 ? drawRoads(false) : carry(buildingTypes(data), 0);
    if (action != ClientAction_MoveBuilding && action != ClientAction_HouseUpgradeMoveBuilding) return;
    if (data < 0) return road ? carryRoadPiece(*road) : drawRoads(true);
    const auto building = shard->getBuildingPtr(data);
    if (!building || !building->exists()) return;
    // A house that grows too big for its plot looks for a new one as what it will be.
    const int step = action == ClientAction_HouseUpgradeMoveBuilding;
    carry(buildingTypes(toInt(building->Type()) + step), data);
    if (step) m_placement->lift(), PnlBuildingRadialUI::on(m_canvas).SetupButtonsForPlacement();
}

/// The building follows the pointer until it is confirmed or given up. `movedBuildingID`: the one that stands already.
void CityMap::carry(buildingTypes type, int movedBuildingID)
{
    const Shard& shard = *this->shard();
    const auto fits = [this, type, movedBuildingID](IPoint at) {
        const Shard* shard = this->shard();
        return shard && testPlacement(*shard, m_canvas.client.user, type, at.x, at.y, movedBuildingID) ==
                            PlacementErrors::NoError;
    };
    const auto judge = [this, type, fits, movedBuildingID](IPoint at) {
        PlacementBuildingSprite::Verdict verdict;
        const Shard* shard = this->shard();
        if (!shard) return verdict;
        const auto moved = movedBuildingID ? shard->getBuildingPtr(movedBuildingID) : std::nullopt;
        const bool isPaid = !moved || m_canvas.client.user.CommandPoints() >=
                                          MoveBuilding::CalculateBuildingMoveCPCost(*moved, at.x, at.y);
        verdict.isValid = fits(at) && isPaid;
        if (!m_viewer.isTutorialIsland) verdict.triggeredBarbBuildings = getTriggerableBarbs(*shard, type, at.x, at.y);
        verdict.barbRange = ShardIdentifier::isPlayerShard(shard->ShardID) ? 5 : 7;
        if (!isPlayerServiceBuilding(type) && !isWorkerlessServiceBuilding(type)) return verdict;
        HousesOfService served = calcHousesForService(*shard, type, m_viewer.player, at, false);
        verdict.suppliedHouses = std::move(served.houseIDs),
        verdict.closeOutOfRangeHouses = std::move(served.outOfRangeHouseIDs);
        verdict.inRangeTiles = std::move(served.range.inRangeTiles),
        verdict.outOfRangeTiles = std::move(served.range.outOfRangeTiles);
        return verdict;
    };
    const int size = getBuildingSize(type);
    const IPoint middle = tileOf(view().camera().wanted().target);
    std::optional<IPoint> place;
    int rank = 0;
    if (const auto moved = movedBuildingID ? shard.getBuildingPtr(movedBuildingID) : std::nullopt)
        place = IPoint(moved->X(), moved->Y()), rank = moved->buildingUpgradeRank();
    else place = findPlace(type, middle, fits);
    m_placement->ActivatePlacementSprite(type, rank, place.value_or(middle), {judge, fits}, movedBuildingID);
    if (place && !movedBuildingID) {
        const engine::MapCamera& camera = view().camera();
        const bool isTooFar = camera.wanted().zoom < camera.nearest * .6;  // to see what fits where
        isTooFar ? view().CenterCameraToMapXY(place->x, place->y + size - 1)
                 : view().makeRoomAround(worldOf(place->x + size / 2. - 1, place->y + size / 2. - 1));
    }
    const auto moved = movedBuildingID ? shard.getBuildingPtr(movedBuildingID) : std::nullopt;
    if (moved && (type == buildingTypes::Fort || type == buildingTypes::Barracks) && moved->B1_BlockingRadius() > 0)
        m_placement->showCircle(*place, size, moved->B1_BlockingRadius() + size / 2., QColor(84, 120, 205));
}

/// Where a new building shows up first: near where the player looks, and by a road if it needs one.
std::optional<IPoint> CityMap::findPlace(buildingTypes type, IPoint middle,
                                         const std::function<bool(IPoint)>& fits) const
{
    const Shard& shard = *this->shard();
    const int size = getBuildingSize(type);
    const auto search = [&](IPoint start, const std::function<bool(IPoint)>& isGood) {
        return findClosestValidPlacement(shard, m_viewer.player, start, size, getPrimaryResourceBuildingLogic(type),
                                         isGood);
    };
    for (const IPoint start : {middle, forumTile()}) {  // the camera may look at the wild
        const auto nearest = search(start, fits);
        if (!nearest || !DoesBuildingNeedRoadRoute(type)) {
            if (nearest) return nearest;
            continue;
        }
        const auto byRoad = search(start, [&](IPoint at) {
            return fits(at) && !getBuildingRoadStartsForWalkers(shard, at.x, at.y, size).empty();
        });
        constexpr int farAway = 12;
        const IPoint way = byRoad.value_or(*nearest) - *nearest;
        return std::abs(way.x) + std::abs(way.y) < farAway ? byRoad.value_or(*nearest) : nearest;
    }
    return {};
}

void CityMap::carryRoadPiece(IPoint from)
{
    const auto fits = [this, from](IPoint at) {
        const Shard* shard = this->shard();
        return at == from || (shard && shard->tile(at.x, at.y).type() != logicType::Road1 &&
                              testRoadPlacement(*shard, m_canvas.client.user, at.x, at.y) == PlacementErrors::NoError);
    };
    const auto judge = [fits](IPoint at) {
        PlacementBuildingSprite::Verdict verdict;
        verdict.isValid = fits(at);
        return verdict;
    };
    m_placement->ActivatePlacementSprite(buildingTypes::Road, 0, from, {judge, fits}, -1);
    m_carriedRoad = from;
}

void CityMap::drawRoads(bool isRemoving)
{
    const Shard& shard = *this->shard();
    const auto store = shard.getShardResourcePtr(shard.findForum(m_viewer.player));
    const auto isRoad = [this](IPoint at) {
        return this->shard() && this->shard()->tile(at.x, at.y).type() == logicType::Road1;
    };
    RoadLines::Rules rules;
    rules.isOwnGround = [this](IPoint at) {
        return this->shard() && this->shard()->getOwnerDataXY(at.x, at.y) == m_viewer.player;
    };
    if (isRemoving) {
        const bool isRome = ShardIdentifier::getType(shard.ShardID) == ShardType::PLAYER_LEVEL_5_ROME;
        rules.isValid = [isRoad, isRome](IPoint at) { return isRoad(at) && isRoadTileDeletable(at.x, at.y, isRome); };
        rules.isSettled = [isRoad](IPoint at) { return !isRoad(at); };
        rules.affordable = int(m_canvas.client.user.CommandPoints()) / GameSettings::ROAD_DELETE_COST;
    } else {
        rules.isValid = [this, isRoad](IPoint at) {
            return this->shard() && !isRoad(at) &&
                   testRoadPlacement(*this->shard(), m_canvas.client.user, at.x, at.y) == PlacementErrors::NoError;
        };
        rules.isSettled = isRoad;  // a stroke may begin on the street that it joins
        const double price = std::max(1., getBuildingStoneCost(buildingTypes::Road));
        rules.affordable = store ? int(store->getCommodity(Commodities::Stone) / price) : 0;
    }
    const auto picture = [this](IPoint at, const std::function<bool(IPoint)>& isDrawn) {
        return this->shard() ? getRoadTileString(getPlannedRoadTile(*this->shard(), at, isDrawn), at.x, at.y)
                             : SpriteCollectionStringData();
    };
    m_roads = std::make_unique<RoadPreview>(view(), std::move(rules), picture, isRemoving);
    m_roads->changed = [this] { Q_EMIT carried(); };
}

void CityMap::carryRoad(IPoint tile)
{
    m_carriedRoad = tile;
    m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_MoveBuilding, -1);
}

void CityMap::removeRoads()
{
    m_carriedRoad.reset();
    m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_MoveBuilding, -1);
}

const RoadLines* CityMap::roads() const { return m_roads ? &m_roads->lines() : nullptr; }

/// What was carried off stands again where it stood.
bool CityMap::isBackInPlace() const
{
    const IPoint at = m_placement->GetMapPosition();
    if (m_carriedRoad) return at == *m_carriedRoad;
    const InterfaceAction& action = m_canvas.client.interfaceAction;
    const auto building = shard() ? shard()->getBuildingPtr(action.InterfaceGameActionData()) : std::nullopt;
    return action.is(ClientAction_MoveBuilding) && building && at == IPoint(building->X(), building->Y());
}

int CityMap::moveCost() const
{
    const InterfaceAction& action = m_canvas.client.interfaceAction;
    if (!shard() || !m_placement || !action.is(ClientAction_MoveBuilding)) return 0;
    if (m_carriedRoad) return GameSettings::ROAD_MOVE_COST;
    const auto building = shard()->getBuildingPtr(action.InterfaceGameActionData());
    const IPoint at = m_placement->GetMapPosition();
    return building && building->exists() ? MoveBuilding::CalculateBuildingMoveCPCost(*building, at.x, at.y) : 0;
}

/// Hands `use` the deed that a tick would do now, with its request. It does nothing when there is none.
template <class Use> auto CityMap::withDeed(Use use) const
{
    using Result = decltype(use(PlaceBuilding(), PlaceBuildingParams()));
    const InterfaceAction& action = m_canvas.client.interfaceAction;
    if (m_roads) {
        ManageRoadParams request;
        request.logic = logicType::Road1;
        request.batch = m_roads->lines().GetRoadPositionsAsBatchArray();
        request.batchDelete = action.is(ClientAction_MoveBuilding);
        return use(ManageRoad(), request);
    }
    if (!m_placement || !m_placement->isActive()) return Result();
    const IPoint at = m_placement->GetMapPosition();
    if (m_carriedRoad) {
        ManageRoadParams request;
        request.logic = logicType::Road1;
        request.atX = at.x, request.atY = at.y, request.oldX = m_carriedRoad->x, request.oldY = m_carriedRoad->y;
        return use(ManageRoad(), request);
    }
    if (action.is(ClientAction_PlaceBuilding)) {
        PlaceBuildingParams request;
        request.atX = at.x, request.atY = at.y, request.buildAction = m_placement->buildingType();
        request.transientID = action.InterfaceGameActionTransientID;
        return use(PlaceBuilding(), request);
    }
    const auto building = shard() ? shard()->getBuildingPtr(action.InterfaceGameActionData()) : std::nullopt;
    if (!building || !building->exists()) return Result();
    MoveBuildingParams request;
    request.thisBuildingID = building->buildingID, request.atX = at.x, request.atY = at.y;
    request.buildingType = building->Type();
    request.upgrade = action.is(ClientAction_HouseUpgradeMoveBuilding);
    request.currentBuildingRank = request.upgrade ? building->buildingUpgradeRank() : -1;
    return use(MoveBuilding(), request);
}

std::string CityMap::refusal() const
{
    const Shard* shard = this->shard();
    if (!shard) return {};
    ClientUserData& user = m_canvas.client.user;
    if (m_placement && m_placement->isActive() && !m_carriedRoad) {  // the ground says it in clearer words
        const IPoint at = m_placement->GetMapPosition();
        const bool isMoved = !m_canvas.client.interfaceAction.is(ClientAction_PlaceBuilding);
        const PlacementErrors fault =
            testPlacement(*shard, user, m_placement->buildingType(), at.x, at.y,
                          isMoved ? m_canvas.client.interfaceAction.InterfaceGameActionData() : 0);
        if (fault != PlacementErrors::NoError) return GetPlacementErrorLocalized(fault);
    }
    user.settlePoints();
    return withDeed([&](auto deed, const auto& request) {
        const ErrorCodes code = decltype(deed)::check(*shard, user, request);
        return code == kAccepted ? std::string() : explainRefusal(code);
    });
}

void CityMap::ConfirmPlaceBuilding(std::function<void(bool isDone)> then)
{
    using engine::SoundEffectTypes;
    if (m_roads ? !m_roads->lines().canConfirm() : !m_placement || !m_placement->isActive()) return;
    if (!m_roads && m_placement->isMovingExistingBuilding() && isBackInPlace()) {  // nothing to tell the server
        m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_None);
        if (then) then(true);
        return;
    }
    const auto sound = m_roads || m_carriedRoad ? SoundEffectTypes::PlaceRoad : SoundEffectTypes::PlaceBuilding;
    withDeed([&](auto deed, const auto& request) {
        using Deed = decltype(deed);
        m_canvas.client.act<Deed>(
            request, m_lifetime, [this, sound, then = std::move(then)](const typename Deed::ReturnData& reply) {
                if (reply.Success) {
                    m_canvas.audio.PlaySoundEffect(sound);
                    if constexpr (requires { reply.cpCost; })
                        labels().PlayCPCostAnimation(reply.cpCost, {reply.locationX, reply.locationY});
                    m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_None);
                }
                if (then) then(reply.Success);
            });
    });
}

void CityMap::ClearScrub(IPoint tile, const ClearableTile& what, const PlaceBuildingParams* replacement)
{
    const auto place = replacement ? std::optional(*replacement) : std::nullopt;
    const bool isScrub = what.kind == RoadRuinOrScrub::scrub;
    CreateWorkerCommandParams request;
    request.homeBuildingID = request.sourceBuildingID = -1;
    request.boxLocation = tile.y * ShardLayout::mapWidth + tile.x;
    request.commodity = isScrub ? Commodities::scrub : Commodities::fakeRuin;
    request.ignoreRuinScrubStorage = true;  // he was asked
    std::vector<Loss> gains{{Commodities::Wood, what.wood}, {Commodities::Stone, what.stone}};
    for (const Loss& loss : lossOfClearing(what, *shard(), m_canvas.client.user))
        for (Loss& gain : gains)
            if (gain.commodity == loss.commodity) gain.amount -= loss.amount;
    m_canvas.client.act<CreateWorkerCommand>(
        request, m_lifetime, [=, this](const CreateWorkerCommand_ReturnData& reply) {
            if (!reply.Success) return;
            using engine::SoundEffectTypes;
            m_canvas.audio.PlaySoundEffect(isScrub ? SoundEffectTypes::ClearScrub : SoundEffectTypes::ClearDebris);
            labels().PlayCPCostAnimation(what.commandPoints, tile);
            for (const auto& [goods, amount] : gains)
                if (amount > 0 && shard()) fly(*shard(), tile, goods, amount);
            if (place) m_canvas.client.act<PlaceBuilding>(*place, m_lifetime);
        });
}

#include "screens/city/CityMap.h"

#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Act.h"
#include "client/Game.h"
#include "client/GameTick.h"
#include "client/InterfaceAction.h"
#include "client/Notices.h"
#include "client/city/MapTap.h"
#include "client/city/PlacementSearch.h"
#include "client/empire/EmpireVillages.h"
#include "engine/AudioManager.h"
#include "loc/Times.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/city/ServiceLayers.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/map/RoadPreview.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using enum ClientDefinitions;

CityMap::CityMap(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas)
{
    Client& client = canvas.client;
    client.notices.listen(Topic::City, m_lifetime, [this] { refresh(); });
    client.notices.listen(Topic::CityShown, m_lifetime, [this] { refresh(); });
    client.interfaceAction.enter = [this](ClientDefinitions action, int data) { return enter(action, data), true; };
    client.interfaceAction.leave = [this](ClientDefinitions) {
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
        connect(m_view, &CityMapView::tapped, this, &CityMap::tap);
        m_placement = std::make_unique<PlacementBuildingSprite>(*m_view);
        m_view->ending = [this] { m_roads.reset(), m_placement.reset(), m_countdowns.clear(), m_view = nullptr; };
    }
    return *m_view;
}

PlacementBuildingSprite& CityMap::placementBuilding() { return view(), *m_placement; }

void CityMap::open()
{
    m_isOpen = true;
    view().setVisible(true);
    refresh();  // whatever changed meanwhile is made up for
}

void CityMap::close()
{
    m_isOpen = false;
    m_roads.reset();
    if (m_placement) m_placement->ClearBuilding();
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
    view().showCity(*shard, m_viewer, client.gameTick.getCurrentGameTick());
    if (std::exchange(m_shownShard, shard->ShardID) != shard->ShardID) CenterCameraToForum();
}

void CityMap::update()
{
    const int64_t now = m_canvas.client.gameTick.getCurrentGameTick();
    if (!m_isOpen || !shard() || std::exchange(m_lastSecond, now / 1000) == now / 1000) return;

    const std::vector<IPoint> sites = view().buildingSites();  // a copy: finished ones leave the list
    for (IPoint tile : sites)
        if (view().tile(tile).completionTime <= now) view().showChange(*shard(), m_viewer, now, tile, 1);
    std::erase_if(m_countdowns, [&](const Countdown& countdown) {
        const bool isOver = view().tile(countdown.tile).completionTime == 0;
        if (isOver) delete countdown.pin;
        return isOver;
    });
    for (IPoint tile : view().buildingSites()) {
        const TileSpriteData& site = view().tile(tile);
        auto shown = std::find_if(m_countdowns.begin(), m_countdowns.end(),
                                  [&](const Countdown& countdown) { return countdown.tile == tile; });
        if (shown == m_countdowns.end()) {
            engine::MapPin* pin =
                view().pin(worldOf(tile.x, tile.y) + QPointF(32 * (site.xWidth - 1), 16 + 32 * site.yWidth));
            shown = m_countdowns.insert(shown, {tile, pin, ui::WorldSpaceLabel(pin)});
        }
        const std::string left = FormatTimeFromSeconds((site.completionTime - now) / 1000, {.numSignificantvalues = 3});
        shown->label.SetText(left);
        shown->label.show(!left.empty() && !view().areSignsHidden());
    }
}

void CityMap::CenterCameraToForum()
{
    const Shard* shard = this->shard();
    const auto forum = shard ? shard->getBuildingPtr(shard->findForum(m_viewer.player)) : std::nullopt;
    if (forum && forum->exists()) view().CenterCameraToBuilding(*forum);
    else view().CenterCameraToTilemap();
}

void CityMap::tap(QPointF pixel)
{
    const Shard* shard = this->shard();
    Client& client = m_canvas.client;
    if (!shard || view().areSignsHidden() || !client.interfaceAction.is(ClientAction_None)) return;
    const VillageMapData* place = client.empire.GetVillageMapDataFromShardID(shard->ShardID);
    const bool canBuild = ShardIdentifier::isResourceShard(shard->ShardID) && place &&
                          client.user.stocks.canPlayerPlaceInResourceShard(*shard, place->ownerShardID);
    const MapTap tap = readTap(*shard, m_viewer, view().hits(pixel), view().bubbleAt(pixel), canBuild);
    if (tap.target == MapTap::Commodity) collect(tap.tile);
    if (tap.target == MapTap::Building) m_canvas.openers.OpenPanelForBuilding(tap.tile.x, tap.tile.y);
}

/// Asks for the goods under a bubble. Houses and forums give what they earned, all others their goods to the forum.
void CityMap::collect(IPoint tile)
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
    request.commodity = isHome ? view().tile(tile).commodityType : getCommodityTypeFromBuildingType(type);
    m_canvas.client.act<CreateWorkerCommand>(request, m_lifetime);
}

void CityMap::enter(ClientDefinitions action, int data)
{
    const Shard* shard = this->shard();
    if (!shard || !m_isOpen) return;
    if (action == ClientAction_PlaceBuilding) data < 0 ? drawRoads() : carry(buildingTypes(data), 0);
    if (action != ClientAction_MoveBuilding && action != ClientAction_HouseUpgradeMoveBuilding) return;
    const auto building = shard->getBuildingPtr(data);
    if (!building || !building->exists()) return;
    // A house that grows too big for its plot looks for a new one as what it will be.
    const int step = action == ClientAction_HouseUpgradeMoveBuilding;
    carry(buildingTypes(toInt(building->Type()) + step), data);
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
    const auto judge = [this, type, fits](IPoint at) {
        PlacementBuildingSprite::Verdict verdict;
        verdict.isValid = fits(at);
        const Shard* shard = this->shard();
        if (!shard || (!isPlayerServiceBuilding(type) && !isWorkerlessServiceBuilding(type))) return verdict;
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
    else
        place = findClosestValidPlacement(shard, m_viewer.player, middle, size, getPrimaryResourceBuildingLogic(type),
                                          fits);
    m_placement->ActivatePlacementSprite(type, rank, place.value_or(middle), {judge, fits}, movedBuildingID != 0);
    if (place) view().CenterCameraToMapXY(place->x, place->y + size - 1);
}

void CityMap::drawRoads()
{
    const Shard& shard = *this->shard();
    const auto store = shard.getShardResourcePtr(shard.findForum(m_viewer.player));
    RoadLines::Rules rules;
    rules.isOwnGround = [this](IPoint at) {
        return this->shard() && this->shard()->getOwnerDataXY(at.x, at.y) == m_viewer.player;
    };
    rules.isValid = [this](IPoint at) {
        return this->shard() &&
               testRoadPlacement(*this->shard(), m_canvas.client.user, at.x, at.y) == PlacementErrors::NoError;
    };
    rules.affordable =
        store ? int(store->getCommodity(Commodities::Stone) / std::max(1., getBuildingStoneCost(buildingTypes::Road)))
              : 0;
    m_roads = std::make_unique<RoadPreview>(view(), std::move(rules));
}

void CityMap::ConfirmPlaceBuilding()
{
    Client& client = m_canvas.client;
    const auto done = [this](const CommonReturnData& reply) {
        if (reply.Success) m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_None);
    };
    if (m_roads) {
        if (!m_roads->lines().canConfirm()) return;
        m_canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::PlaceRoad);
        ManageRoadParams request;
        request.logic = logicType::Road1, request.batch = m_roads->lines().GetRoadPositionsAsBatchArray();
        return client.act<ManageRoad>(request, m_lifetime, done);
    }
    if (!m_placement || !m_placement->isActive() || !m_placement->IsPlaceable()) return;
    m_canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::PlaceBuilding);
    const IPoint at = m_placement->GetMapPosition();
    if (client.interfaceAction.is(ClientAction_PlaceBuilding)) {
        PlaceBuildingParams request;
        request.atX = at.x, request.atY = at.y, request.buildAction = m_placement->buildingType();
        request.transientID = client.interfaceAction.InterfaceGameActionTransientID;
        return client.act<PlaceBuilding>(request, m_lifetime, done);
    }
    const auto building =
        shard() ? shard()->getBuildingPtr(client.interfaceAction.InterfaceGameActionData()) : std::nullopt;
    if (!building || !building->exists()) return;
    MoveBuildingParams request;
    request.thisBuildingID = building->buildingID, request.atX = at.x, request.atY = at.y,
    request.buildingType = building->Type();
    request.upgrade = client.interfaceAction.is(ClientAction_HouseUpgradeMoveBuilding);
    request.currentBuildingRank = request.upgrade ? building->buildingUpgradeRank() : -1;
    client.act<MoveBuilding>(request, m_lifetime, done);
}

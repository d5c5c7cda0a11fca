/*
 * Holds what the player carries over the city, be it a building, a piece of road or a drawn line
 * of road, and turns it into a request to the server. take() starts from an interface action and
 * sets up either m_building or m_roads, with rules that judge each tile; m_carriedRoad is set as
 * well when the building sprite stands for a single piece of road. refusal() and
 * ConfirmPlaceBuilding() both get their request from withDeed(), so what is checked is also what
 * is sent. After a success the interface action is set back to none.
 */
#include "screens/city/PlayersHand.h"

#include "client/Act.h"
#include "client/city/CityViewer.h"
#include "client/city/InterfaceAction.h"
#include "client/city/PlacementSearch.h"
#include "client/city/TileSprites.h"
#include "client/world/GameTick.h"
#include "engine/AudioManager.h"
#include "loc/ErrorTexts.h"
#include "loc/Refusals.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/CityLabels.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/map/CityMapView.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <utility>

using enum ClientDefinitions;

namespace {

IPoint forumTile(const Shard& shard, PlayerID player)
{
    const auto forum = shard.getBuildingPtr(shard.findForum(player));
    // A player without a standing forum gets minusOne(), which findPlace() uses as a start like
    // any other tile.
    return forum && forum->exists() ? IPoint(forum->X(), forum->Y()) : IPoint::minusOne();
}

}

PlayersHand::PlayersHand(ui::UICanvasManager& canvas, CityMapView& view, CityLabels& labels, const CityViewer& viewer)
    : m_canvas(canvas),
      m_view(view),
      m_labels(labels),
      m_viewer(viewer)
{
    // drawRoads() forwards its changes to the same signal, so listeners needn't know which of the
    // two is in hand.
    m_building.moved = [this] { Q_EMIT carried(); };
}

const Shard* PlayersHand::shard() const { return m_canvas.client.shards.playingShard(); }

void PlayersHand::clear()
{
    // m_carriedRoad stays: carryRoad() sets it before take() reads it, and a clear() between the
    // two would lose it.
    m_roads.reset();
    m_building.ClearBuilding();
}

void PlayersHand::take(ClientDefinitions action, int data)
{
    const Shard* shard = this->shard();
    if (!shard) return;
    // Reads the piece that carryRoad() has noted and empties the field at once, so that no later
    // action takes it for its own. carryRoadPiece() sets it again.
    const std::optional<IPoint> road = std::exchange(m_carriedRoad, {});
    // When placing, the data is the type of the building, and a negative number means roads. The 0
    // tells carry() that nothing is moved.
    if (action == ClientAction_PlaceBuilding) data < 0 ? drawRoads(false) : carry(buildingTypes(data), 0);
    if (action != ClientAction_MoveBuilding && action != ClientAction_HouseUpgradeMoveBuilding) return;
    // carryRoad() and removeRoads() both send -1; only the noted piece tells them apart.
    if (data < 0) return road ? carryRoadPiece(*road) : drawRoads(true);
    const auto building = shard->getBuildingPtr(data);
    if (!building || !building->exists()) return;
    // A house that grows too big for its plot looks for a new one as what it will be.
    const int step = action == ClientAction_HouseUpgradeMoveBuilding;
    // The step is 1 for a growing house and 0 for a plain move, so a house of type n is carried as
    // type n + 1.
    carry(buildingTypes(toInt(building->Type()) + step), data);
    if (step) m_building.lift(), PnlBuildingRadialUI::on(m_canvas).SetupButtonsForPlacement();
}

/// The building follows the pointer until it is confirmed or given up. `movedBuildingID`: the one that stands already.
void PlayersHand::carry(buildingTypes type, int movedBuildingID)
{
    // take() has made sure that there is a shard. The functions below run later, when the city may
    // have been left, and so ask for it again.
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
        // A house that looks for a bigger plot pays nothing for its way.
        const bool isFree = !moved || !m_canvas.client.interfaceAction.is(ClientAction_MoveBuilding);
        // The ground must fit in any case. A plain move also needs its price: if it costs 8 points
        // and the player has 7, even a free tile is invalid.
        verdict.isValid = fits(at) && (isFree || m_canvas.client.user.CommandPoints() >=
                                                     MoveBuilding::CalculateBuildingMoveCPCost(*moved, at.x, at.y));
        verdict.triggeredBarbBuildings = getTriggerableBarbs(*shard, type, at.x, at.y);
        verdict.barbRange = getBarbActiveRange(*shard);
        // For other buildings the houses and the tiles in range stay empty in the verdict.
        if (!isPlayerServiceBuilding(type) && !isWorkerlessServiceBuilding(type)) return verdict;
        HousesOfService served = calcHousesForService(*shard, type, m_viewer.player, at, false);
        verdict.suppliedHouses = std::move(served.houseIDs),
        verdict.closeOutOfRangeHouses = std::move(served.outOfRangeHouseIDs);
        verdict.inRangeTiles = std::move(served.range.inRangeTiles),
        verdict.outOfRangeTiles = std::move(served.range.outOfRangeTiles);
        return verdict;
    };
    const int size = getBuildingSize(type);
    // Taken from where the camera is heading, so a movement that is still under way counts as
    // finished.
    const IPoint middle = tileOf(m_view.camera().wanted().target);
    std::optional<IPoint> place;
    int rank = 0;
    // A building that stands already starts on its own tile with its own rank; only a new one
    // needs a search.
    if (const auto moved = movedBuildingID ? shard.getBuildingPtr(movedBuildingID) : std::nullopt)
        place = IPoint(moved->X(), moved->Y()), rank = moved->buildingUpgradeRank();
    else place = findPlace(type, middle, fits);
    // If no place was found, the building still appears in the middle of the view, and the player
    // can carry it on from there.
    m_building.ActivatePlacementSprite(type, rank, place.value_or(middle), {judge, fits}, movedBuildingID);
    if (place && !movedBuildingID) {
        const engine::MapCamera& camera = m_view.camera();
        // With `nearest` at 2 the limit is 1.2: at a zoom of 1 the camera goes to the place, at
        // 1.5 the view only makes room around it.
        const bool isTooFar = camera.wanted().zoom < camera.nearest * .6;  // to see what fits where
        isTooFar ? m_view.CenterCameraToMapXY(place->x, place->y + size - 1)
                 : m_view.makeRoomAround(worldOf(place->x + size / 2. - 1, place->y + size / 2. - 1));
    }
    const auto moved = movedBuildingID ? shard.getBuildingPtr(movedBuildingID) : std::nullopt;
    // The radius is read from the standing building, so a new one shows no circle. `place` is set
    // here, because a moved building has filled it above. Half the size is added since the circle
    // starts from the middle: radius 10 and size 4 give 12.
    if (moved && (type == buildingTypes::Fort || type == buildingTypes::Barracks) && moved->B1_BlockingRadius() > 0)
        m_building.showCircle(*place, size, moved->B1_BlockingRadius() + size / 2., QColor(84, 120, 205));
}

/// Where a new building shows up first: near where the player looks, and by a road if it needs one.
std::optional<IPoint> PlayersHand::findPlace(buildingTypes type, IPoint middle,
                                             const std::function<bool(IPoint)>& fits) const
{
    const Shard& shard = *this->shard();
    const int size = getBuildingSize(type);
    const auto search = [&](IPoint start, const std::function<bool(IPoint)>& isGood) {
        return findClosestValidPlacement(shard, m_viewer.player, start, size, getPrimaryResourceBuildingLogic(type),
                                         isGood);
    };
    for (const IPoint start : {middle, forumTile(shard, m_viewer.player)}) {  // the camera may look at the wild
        // The forum is tried only if nothing fits around the middle of the view.
        const auto nearest = search(start, fits);
        if (!nearest || !DoesBuildingNeedRoadRoute(type)) {
            if (nearest) return nearest;
            continue;
        }
        // A second search from the same start, which also asks for a road where walkers can set
        // out.
        const auto byRoad = search(start, [&](IPoint at) {
            return fits(at) && !getBuildingRoadStartsForWalkers(shard, at.x, at.y, size).empty();
        });
        constexpr int farAway = 12;
        // Without a place by a road the way is zero and the nearest place is returned. Otherwise
        // steps along both axes are added: from (10, 10) to (15, 14) makes 9, so the road wins; to
        // (18, 14) makes 12, which is too far, and the nearest place stays.
        const IPoint way = byRoad.value_or(*nearest) - *nearest;
        return std::abs(way.x) + std::abs(way.y) < farAway ? byRoad.value_or(*nearest) : nearest;
    }
    return {};
}

void PlayersHand::carryRoadPiece(IPoint from)
{
    const auto fits = [this, from](IPoint at) {
        const Shard* shard = this->shard();
        // The old tile still holds the road, so it would fail the other tests; it is allowed by
        // name so that the piece can be put back.
        return at == from || (shard && shard->tile(at.x, at.y).type() != logicType::Road1 &&
                              testRoadPlacement(*shard, m_canvas.client.user, at.x, at.y) == PlacementErrors::NoError);
    };
    const auto judge = [fits](IPoint at) {
        PlacementBuildingSprite::Verdict verdict;
        verdict.isValid = fits(at);
        return verdict;
    };
    m_building.ActivatePlacementSprite(buildingTypes::Road, 0, from, {judge, fits}, -1);
    // From here on this marks the sprite as a piece of road, for the price, the request and the
    // test whether it is back in place.
    m_carriedRoad = from;
}

void PlayersHand::drawRoads(bool isRemoving)
{
    const Shard& shard = *this->shard();
    const auto store = shard.getShardResourcePtr(shard.findForum(m_viewer.player));
    // The preview keeps these rules after this method has returned, so they look up the shard at
    // each call.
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
        // A tile is settled when it already is as the stroke would leave it: without a road here,
        // with one in the other branch.
        rules.isSettled = [isRoad](IPoint at) { return !isRoad(at); };
        rules.affordable = int(m_canvas.client.user.CommandPoints()) / GameSettings::ROAD_DELETE_COST;
    } else {
        rules.isValid = [this, isRoad](IPoint at) {
            return this->shard() && !isRoad(at) &&
                   testRoadPlacement(*this->shard(), m_canvas.client.user, at.x, at.y) == PlacementErrors::NoError;
        };
        rules.isSettled = isRoad;  // a stroke may begin on the street that it joins
        // At least 1, so that a price of zero can't lead to a division by zero. With a price of 4
        // and 10 stone, 2 tiles are affordable; without a store it is none.
        const double price = std::max(1., getBuildingStoneCost(buildingTypes::Road));
        rules.affordable = store ? int(store->getCommodity(Commodities::Stone) / price) : 0;
    }
    const auto picture = [this](IPoint at, const std::function<bool(IPoint)>& isDrawn) {
        // How a planned tile looks depends on the city and on the other tiles of the drawing,
        // which `isDrawn` tells.
        return this->shard() ? getRoadTileString(getPlannedRoadTile(*this->shard(), at, isDrawn), at.x, at.y)
                             : SpriteCollectionStringData();
    };
    m_roads = std::make_unique<RoadPreview>(m_view, std::move(rules), picture, isRemoving);
    m_roads->changed = [this] { Q_EMIT carried(); };
}

void PlayersHand::carryRoad(IPoint tile)
{
    // Must be set before the action, because take() reads it to tell a carried piece from the
    // removal of roads.
    m_carriedRoad = tile;
    m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_MoveBuilding, -1);
}

void PlayersHand::removeRoads()
{
    // A piece left over from before would make take() carry it instead of removing roads.
    m_carriedRoad.reset();
    m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_MoveBuilding, -1);
}

/// What was carried off stands again where it stood.
bool PlayersHand::isBackInPlace() const
{
    const IPoint at = m_building.GetMapPosition();
    if (m_carriedRoad) return at == *m_carriedRoad;
    const InterfaceAction& action = m_canvas.client.interfaceAction;
    const auto building = shard() ? shard()->getBuildingPtr(action.InterfaceGameActionData()) : std::nullopt;
    // Only a plain move counts. A growing house on its old tile still has to tell the server that
    // it grows.
    return action.is(ClientAction_MoveBuilding) && building && at == IPoint(building->X(), building->Y());
}

int PlayersHand::moveCost() const
{
    const InterfaceAction& action = m_canvas.client.interfaceAction;
    if (!shard() || !action.is(ClientAction_MoveBuilding)) return 0;
    // A piece of road has one price wherever it goes; the price of a building depends on its new
    // tile.
    if (m_carriedRoad) return GameSettings::ROAD_MOVE_COST;
    const auto building = shard()->getBuildingPtr(action.InterfaceGameActionData());
    const IPoint at = m_building.GetMapPosition();
    return building && building->exists() ? MoveBuilding::CalculateBuildingMoveCPCost(*building, at.x, at.y) : 0;
}

/// Hands `use` the deed that a tick would do now, with its request. It does nothing when there is none.
template <class Use> auto PlayersHand::withDeed(Use use) const
{
    using Result = decltype(use(PlaceBuilding(), PlaceBuildingParams()));
    const InterfaceAction& action = m_canvas.client.interfaceAction;
    // Roads are asked for first, because they run under the same actions as buildings and would
    // otherwise be treated as one. `use` gets another pair of types in each case but must return
    // the same type; an empty Result means that there is nothing to do.
    if (m_roads) {
        ManageRoadParams request;
        request.logic = logicType::Road1;
        request.batch = m_roads->lines().GetRoadPositionsAsBatchArray();
        // The same list of tiles serves for building and removing; the action of moving is what
        // marks a drawing as a removal.
        request.batchDelete = action.is(ClientAction_MoveBuilding);
        return use(ManageRoad(), request);
    }
    if (!m_building.isActive()) return Result();
    const IPoint at = m_building.GetMapPosition();
    if (m_carriedRoad) {
        ManageRoadParams request;
        request.logic = logicType::Road1;
        request.atX = at.x, request.atY = at.y, request.oldX = m_carriedRoad->x, request.oldY = m_carriedRoad->y;
        return use(ManageRoad(), request);
    }
    if (action.is(ClientAction_PlaceBuilding)) {
        PlaceBuildingParams request;
        request.atX = at.x, request.atY = at.y, request.buildAction = m_building.buildingType();
        request.transientID = action.InterfaceGameActionTransientID;
        return use(PlaceBuilding(), request);
    }
    const auto building = shard() ? shard()->getBuildingPtr(action.InterfaceGameActionData()) : std::nullopt;
    if (!building || !building->exists()) return Result();
    MoveBuildingParams request;
    request.thisBuildingID = building->buildingID, request.atX = at.x, request.atY = at.y;
    // This is the type that stands in the city, while a growing house is carried as the next one;
    // the growth is told by `upgrade`.
    request.buildingType = building->Type();
    request.upgrade = action.is(ClientAction_HouseUpgradeMoveBuilding);
    request.currentBuildingRank = request.upgrade ? building->buildingUpgradeRank() : -1;
    return use(MoveBuilding(), request);
}

std::string PlayersHand::refusal() const
{
    const Shard* shard = this->shard();
    if (!shard) return {};
    ClientUserData& user = m_canvas.client.user;
    if (m_building.isActive() && !m_carriedRoad) {  // the ground says it in clearer words
        const IPoint at = m_building.GetMapPosition();
        const bool isMoved = !m_canvas.client.interfaceAction.is(ClientAction_PlaceBuilding);
        const PlacementErrors fault =
            testPlacement(*shard, user, m_building.buildingType(), at.x, at.y,
                          isMoved ? m_canvas.client.interfaceAction.InterfaceGameActionData() : 0);
        // A carried piece of road and drawn lines skip this test and are judged only by the check
        // of their deed below.
        if (fault != PlacementErrors::NoError) return GetPlacementErrorLocalized(fault);
    }
    user.settlePoints();
    // The check belongs to the type of the deed, so the right one is chosen at compile time. An
    // empty text means that the deed is accepted or that there is none.
    return withDeed([&](auto deed, const auto& request) {
        const ErrorCodes code = decltype(deed)::check(*shard, user, request);
        return code == kAccepted ? std::string() : explainRefusal(code);
    });
}

void PlayersHand::ConfirmPlaceBuilding(std::function<void(bool isDone)> then)
{
    using engine::SoundEffectTypes;
    // With a function that does nothing in its place, the paths below can call `then` without a
    // test.
    if (!then) then = [](bool) {};
    // Drawn roads decide for themselves whether they can be confirmed; otherwise something must be
    // in hand.
    if (m_roads ? !m_roads->lines().canConfirm() : !m_building.isActive()) return then(false);
    if (!m_roads && m_building.isMovingExistingBuilding() && isBackInPlace()) {  // nothing to tell the server
        m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_None);
        return then(true);
    }
    // Chosen now and copied into the answer's handler, because the player's hand may hold
    // something else when the reply arrives.
    const auto sound = m_roads || m_carriedRoad ? SoundEffectTypes::PlaceRoad : SoundEffectTypes::PlaceBuilding;
    withDeed([&](auto deed, const auto& request) {
        using Deed = decltype(deed);
        // If the request didn't go out, no reply will call `then`, so it is told of the failure
        // below.
        const bool isOnItsWay =
            m_canvas.client.act<Deed>(request, m_lifetime, [this, sound, then](const typename Deed::ReturnData& reply) {
                if (reply.Success) {
                    m_canvas.audio.PlaySoundEffect(sound);
                    // Not all replies have a price, so this is tested at compile time for each
                    // kind of deed.
                    if constexpr (requires { reply.cpCost; })
                        m_labels.PlayCPCostAnimation(reply.cpCost, {reply.locationX, reply.locationY});
                    // Done only on success: after a refusal the player keeps what is in hand and
                    // can try another tile. It comes before `then`, which thus finds the action
                    // already ended.
                    m_canvas.client.interfaceAction.setInterfaceGameAction(ClientAction_None);
                }
                then(reply.Success);
            });
        if (!isOnItsWay) then(false);
    });
}

#include "screens/city/modes/PlaceBuildingMode.h"

#include "client/Guide.h"
#include "client/city/CityViewer.h"
#include "client/city/PlacementSearch.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/TownBuildings.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/CityMapView.h"

#include <cmath>

namespace {

IPoint forumTile(const Shard& shard, PlayerID player)
{
    const auto forum = shard.getBuildingPtr(shard.findForum(player));
    return forum && forum->exists() ? IPoint(forum->X(), forum->Y()) : IPoint::minusOne();
}

}

PlaceBuildingMode::PlaceBuildingMode(CityMap& map, buildingTypes type, int64_t storedID)
    : BuildingMode(map),
      m_type(type),
      m_storedID(storedID)
{
}

bool PlaceBuildingMode::begin()
{
    if (!shard()) return false;
    CityMapView& view = map.view();
    const engine::MapCamera& camera = view.camera();
    const IPoint middle = tileOf(camera.wanted().target);
    const std::optional<IPoint> place = findPlace(middle);
    carry({m_type}, place.value_or(middle));
    if (!place) return true;
    const int size = getBuildingSize(m_type);
    const bool isTooFar = camera.wanted().zoom < camera.nearest * .6;  // to see what fits where
    isTooFar ? view.CenterCameraToMapXY(place->x, place->y + size - 1)
             : view.makeRoomAround(worldOf(place->x + size / 2. - 1, place->y + size / 2. - 1));
    return true;
}

/// Where it shows up first: near where the player looks, by a road if it needs one, and where it wakes no barbarians.
std::optional<IPoint> PlaceBuildingMode::findPlace(IPoint middle) const
{
    const auto quiet = findPlace(middle, [&](IPoint at) {
        return fits(m_type, at, 0) && getTriggerableBarbs(*shard(), m_type, at.x, at.y).empty();
    });
    return quiet ? quiet : findPlace(middle, [&](IPoint at) { return fits(m_type, at, 0); });
}

std::optional<IPoint> PlaceBuildingMode::findPlace(IPoint middle, const std::function<bool(IPoint)>& fitsHere) const
{
    const Shard& shard = *this->shard();
    const PlayerID player = map.viewer().player;
    const int size = getBuildingSize(m_type);
    const logicType ground = isStored() ? logicType::Empty : getPrimaryResourceBuildingLogic(m_type);
    const auto search = [&](IPoint start, const std::function<bool(IPoint)>& isGood) {
        return findClosestValidPlacement(shard, player, start, size, ground, isGood);
    };
    for (const IPoint start : {middle, forumTile(shard, player)}) {  // the camera may look at the wild
        const auto nearest = search(start, fitsHere);
        if (!nearest || !DoesBuildingNeedRoadRoute(m_type)) {
            if (nearest) return nearest;
            continue;
        }
        const auto byRoad = search(start, [&](IPoint at) {
            return fitsHere(at) && !getBuildingRoadStartsForWalkers(shard, at.x, at.y, size).empty();
        });
        constexpr int farAway = 12;
        const IPoint way = byRoad.value_or(*nearest) - *nearest;
        return std::abs(way.x) + std::abs(way.y) < farAway ? byRoad.value_or(*nearest) : nearest;
    }
    return {};
}

PlaceBuildingParams PlaceBuildingMode::request() const
{
    PlaceBuildingParams request;
    request.atX = ghost().GetMapPosition().x, request.atY = ghost().GetMapPosition().y;
    request.buildAction = m_type, request.transientID = m_storedID;
    return request;
}

/// In a town another store pays, and other ground is built on.
bool PlaceBuildingMode::isInTown() const { return shard() && ShardIdentifier::isResourceShard(shard()->ShardID); }

std::string PlaceBuildingMode::refusalOfDeed() const
{
    return isInTown() ? refusalOf<BuildInTown>(request()) : refusalOf<PlaceBuilding>(request());
}

bool PlaceBuildingMode::confirm(Then then)
{
    const auto placed = [this, at = ghost().GetMapPosition(), then = std::move(then)](bool isDone) {
        if (then) then(isDone);
        if (isDone) client.guide().happened(GuideEvent::BuildingPlaced, at, toInt(m_type));
    };
    constexpr auto sound = engine::SoundEffectTypes::PlaceBuilding;
    return isInTown() ? send<BuildInTown>(request(), sound, placed) : send<PlaceBuilding>(request(), sound, placed);
}

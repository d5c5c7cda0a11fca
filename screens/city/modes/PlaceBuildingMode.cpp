#include "screens/city/modes/PlaceBuildingMode.h"

#include "base/Find.h"
#include "client/Guide.h"
#include "client/city/CityViewer.h"
#include "client/city/PlacementSearch.h"
#include "client/player/PlayerInCity.h"
#include "loc/texts/Error.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/TownBuildings.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/CityMapView.h"

#include <algorithm>

namespace {

// Distances from the start of the search, in tiles along both axes.
constexpr int kNear = 20;  // the player sees both the start and a place this far away
// A place without a road, or covered by something in front, counts as this much farther away.
constexpr int kCostWithoutRoad = 12;
constexpr int kCostOutOfSight = 8;

/// Rates a place for the building. Of two places, the first member that differs decides.
struct Merit {
    bool wakesNoBarbarians = false;
    bool servesNeed = false;  // reaches a house that lacks the service
    bool isNear = false;
    HousesServed served;
    int closeness = 0;
    auto operator<=>(const Merit&) const = default;
};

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
    const std::optional<IPoint> site = findPlace(middle);
    // In a town, barbarians may hold all places, and the guide allows only the place that it marks. In both cases the
    // refusal of the tile itself says more than "fits nowhere".
    m_fitsNowhere = !site && !isInTown() && !client.guide().isRunning();
    carry({m_type}, site.value_or(middle));
    if (!site) return true;
    const int size = getBuildingSize(m_type);
    // From far away the player couldn't see where the building fits, so the camera moves close to the place. It looks
    // at the south-west tile, as it does for existing buildings.
    const bool isTooFar = camera.wanted().zoom < camera.nearest * 0.6;
    if (isTooFar) view.CenterCameraToMapXY({site->x, site->y + size - 1});
    else view.makeRoomAround(middleOfGround(*site, size));
    return true;
}

/// Finds the place where the new building first appears: one that wakes no barbarians, reaches houses that lack the
/// service, and is near `middle`, in sight and by a road if needed.
std::optional<IPoint> PlaceBuildingMode::findPlace(IPoint middle) const
{
    constexpr int kNewBuilding = 0;
    const Shard& shard = *this->shard();
    const PlayerID player = map.viewer().player;
    const int size = getBuildingSize(m_type);
    const std::vector<int> inNeed = findHousesInNeed(shard, GetCommodityFromServiceBuilding(m_type), player);
    std::optional<IPoint> bestPlace;
    // Searches around the player's forum if nothing fits near the middle of the view.
    for (const IPoint start : {middle, shard.findForumXYForUserID(client.user.userID)}) {
        if (bestPlace || !start.isTile()) continue;
        Merit bestMerit;
        // Remembers the best place. Returns false each time, so that the search goes on.
        const auto consider = [&](IPoint northWest) {
            const int steps = getDistance(northWest + IPoint((size - 1) / 2, (size - 1) / 2), start);
            // The best that this place can be; the slower checks below can only lower it.
            Merit merit{.wakesNoBarbarians = true,
                        .isNear = steps <= kNear,
                        .served = countServed(northWest, inNeed),
                        .closeness = -steps};
            merit.servesNeed = merit.served.inNeed > 0;
            if ((bestPlace && merit <= bestMerit) || !fits(m_type, northWest, kNewBuilding)) return false;
            if (lacksRoad(m_type, northWest)) merit.closeness -= kCostWithoutRoad;
            if (map.view().isHidden(northWest, size)) merit.closeness -= kCostOutOfSight;
            merit.wakesNoBarbarians = getTriggerableBarbs(shard, m_type, northWest).empty();
            if (!bestPlace || merit > bestMerit) {
                bestPlace = northWest;
                bestMerit = merit;
            }
            return false;
        };
        findClosestValidPlacement(shard, player, start, size, neededResource(), consider);
    }
    return bestPlace;
}

logicType PlaceBuildingMode::neededResource() const
{
    return isStored() ? logicType::Empty : getPrimaryResourceBuildingLogic(m_type);
}

HousesServed PlaceBuildingMode::countServed(IPoint northWest, const std::vector<int>& housesInNeed) const
{
    HousesServed served;
    if (!isServiceBuilding(m_type)) return served;
    const PlayerID player = map.viewer().player;
    for (const int id : calcHousesForService(*shard(), m_type, player, northWest).houseIDs) {
        served.inNeed += contains(housesInNeed, id);
        served.all += shard()->getBuildingPtr(id)->Player() == player;
    }
    return served;
}

/// When nothing fits anywhere, the player is told so and needn't search.
std::string PlaceBuildingMode::whyNotPlaced() const
{
    const std::string reason = BuildingMode::whyNotPlaced();
    if (reason.empty() || !m_fitsNowhere) return reason;
    return neededResource() != logicType::Empty ? Loc::Error::key_NoFieldHasRoom() : Loc::Error::key_FitsNowhere();
}

PlaceBuildingParams PlaceBuildingMode::request() const
{
    return {.atX = ghost().GetMapPosition().x,
            .atY = ghost().GetMapPosition().y,
            .buildAction = m_type,
            .transientID = m_storedID};
}

/// Buildings of a town are paid from another store, and use another order.
bool PlaceBuildingMode::isInTown() const { return shard() && ShardIdentifier::isResourceShard(shard()->ShardID); }

std::string PlaceBuildingMode::whyNotOrdered() const
{
    return isInTown() ? client.explain<BuildInTown>(request()) : client.explain<PlaceBuilding>(request());
}

bool PlaceBuildingMode::confirm(OnDone onDone)
{
    const auto onAnswer = [this, northWest = ghost().GetMapPosition(), onDone = std::move(onDone)](bool isDone) {
        if (onDone) onDone(isDone);
        if (!isDone) return;
        // The server has given the plan of a stored fort the new building's ID, so the plans are loaded again.
        if (isStored() && hasFort(m_type)) client.user.forts.triggerFortUpdate(shard()->ShardID, /*forced=*/true);
        client.guide().happened(GuideEvent::BuildingPlaced, northWest, toInt(m_type));
    };
    constexpr auto kSound = engine::SoundEffectTypes::PlaceBuilding;
    return isInTown() ? send<BuildInTown>(request(), kSound, onAnswer)
                      : send<PlaceBuilding>(request(), kSound, onAnswer);
}

/*
 * Carries an existing building over the city, to move it for command points or to find room for
 * its next level. The mode keeps the building's ID, not a copy, so each step looks it up again and
 * must cope with its absence. Cost, refusal and order all start from the ghost's current tile.
 */
#include "screens/city/modes/MoveBuildingMode.h"

#include "model/actions/MoveBuilding.h"
#include "model/layer/BlockingCircles.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityMap.h"

MoveBuildingMode::MoveBuildingMode(CityMap& map, int buildingID, Purpose purpose)
    : BuildingMode(map),
      m_buildingID(buildingID),
      m_purpose(purpose)
{
}

std::optional<Building> MoveBuildingMode::building() const { return client.shards.building(m_buildingID); }

bool MoveBuildingMode::begin()
{
    const auto building = this->building();
    if (!building) return false;
    const bool grows = m_purpose == Purpose::Upgrade;
    // For an upgrade the next level's type is carried, so the place is judged for what the
    // building will become.
    const buildingTypes type = grows ? getUpgradedType(building->Type()) : building->Type();
    const IPoint northWest = tileOf(*building);
    carry({.type = type, .upgradeRank = building->buildingUpgradeRank(), .fortDamage = building->B1_FortDamaged()},
          northWest, m_buildingID);
    // Shows the ground on which the building holds enemies up.
    const BlockingCircle circle = circleOf(*building);
    if (hasBlockingRadius(type) && circle.radius > 0)
        ghost().showCircle({circle.x, circle.y}, /*size=*/1, circle.radius, "#5478cd");
    if (grows) ghost().lift();
    return true;
}

int MoveBuildingMode::costTo(IPoint northWest) const
{
    if (m_purpose == Purpose::Upgrade) return 0;
    const auto building = this->building();
    return building ? MoveBuilding::CalculateBuildingMoveCPCost(*building, northWest) : 0;
}

bool MoveBuildingMode::hidesDisplays() const { return ghost().hasBeenMoved(); }

int MoveBuildingMode::moveCost() const { return costTo(ghost().GetMapPosition()); }

MoveBuildingParams MoveBuildingMode::request() const
{
    const auto building = this->building();
    // If the building has gone meanwhile, the order stays empty instead of being built from old
    // data.
    if (!building) return {};
    const IPoint northWest = ghost().GetMapPosition();
    return m_purpose == Purpose::Upgrade ? MoveBuilding::orderToUpgrade(*building, northWest)
                                         : MoveBuilding::orderToMove(*building, northWest);
}

std::string MoveBuildingMode::whyNotOrdered() const { return client.explain<MoveBuilding>(request()); }

bool MoveBuildingMode::confirm(OnDone onDone)
{
    const auto building = this->building();
    const IPoint northWest = ghost().GetMapPosition();
    // A move that ends where it began, say at (10, 12), changes nothing and needs no order. An
    // upgrade on the same tile is still sent, because it changes the building itself.
    if (m_purpose == Purpose::Move && building && northWest == tileOf(*building)) return putBack(onDone);
    return send<MoveBuilding>(request(), engine::SoundEffectTypes::PlaceBuilding, std::move(onDone));
}

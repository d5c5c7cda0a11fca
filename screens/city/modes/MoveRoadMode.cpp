/*
 * Carries one piece of road from `m_from` to another tile. Being back on `m_from` counts as not
 * moved: the place is valid, the cost is 0, there is no refusal, and confirming ends the mode
 * without an order. On other tiles, the refusal and the order are both made from the same request.
 */
#include "screens/city/modes/MoveRoadMode.h"

#include "model/actions/ManageRoad.h"
#include "model/actions/Placement.h"
#include "model/rules/GameSettings.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/PlacementBuildingSprite.h"

bool MoveRoadMode::fits(IPoint tile) const
{
    // The city still has the piece here while it is carried, so its own tile is accepted without
    // the test.
    if (tile == m_from) return true;
    const Shard* shard = this->shard();
    return shard && testRoadPlacement(*shard, client.user, tile) == PlacementErrors::NoError;
}

bool MoveRoadMode::begin()
{
    if (!shard()) return false;
    const auto check = [this](IPoint tile) { return PlacementBuildingSprite::Verdict{.isValid = fits(tile)}; };
    constexpr int kRoadPiece = -1;  // in place of the moved building's ID
    // `check` is the full check of a place, `fits` a quick one for the arrows. For a road both are the same.
    ghost().ActivatePlacementSprite({buildingTypes::Road}, m_from,
                                    {.check = check, .fits = [this](IPoint tile) { return fits(tile); }}, kRoadPiece);
    return true;
}

// The price doesn't depend on distance: from (4, 4), going to (4, 5) costs as much as going to
// (40, 40).
int MoveRoadMode::moveCost() const { return ghost().GetMapPosition() == m_from ? 0 : GameSettings::ROAD_MOVE_COST; }

ManageRoadParams MoveRoadMode::request() const
{
    return {.atX = ghost().GetMapPosition().x,
            .atY = ghost().GetMapPosition().y,
            .logic = logicType::Road1,
            .oldX = m_from.x,
            .oldY = m_from.y};
}

std::string MoveRoadMode::whyNotPlaced() const
{
    return ghost().GetMapPosition() == m_from ? "" : client.explain<ManageRoad>(request());
}

bool MoveRoadMode::confirm(OnDone onDone)
{
    if (ghost().GetMapPosition() == m_from) return putBack(onDone);
    return send<ManageRoad>(request(), engine::SoundEffectTypes::PlaceRoad, std::move(onDone));
}

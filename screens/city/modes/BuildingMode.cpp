#include "screens/city/modes/BuildingMode.h"

#include "base/Texts.h"
#include "client/Guide.h"
#include "client/city/CityViewer.h"
#include "client/city/pages/BuildingPage.h"
#include "loc/BuildingTexts.h"
#include "loc/ErrorTexts.h"
#include "loc/Labels.h"
#include "loc/Numbers.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Placement.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/Combat.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/BuildingOrders.h"
#include "screens/city/CityMap.h"

#include <utility>

namespace {

/// Returns the services that a house would lack at a place, for example "Missing: Religion 0/8, Medicine 1/2".
std::string listMissingServices(const Shard& shard, PlayerID player, buildingTypes type, IPoint northWest, int movedID)
{
    if (!isHouse(type) || type == buildingTypes::House_Hovel_1) return {};  // a new house needs none
    // A service that reaches one tile of a house serves all of it, so the levels are read with the house in place.
    Shard preview(shard);
    const int id = movedID > 0 ? movedID : findFreeBuilding(preview);
    if (id == 0) return {};
    const Building house = addBuilding(preview, id, type, northWest, /*rank=*/0, player);

    std::string missing;
    int count = 0;
    for (const HouseService& service : readHouseServices(house, preview)) {
        if (!service.isMissing()) continue;
        addPart(missing, ", ", service.text());
        ++count;
    }
    return count > 0 ? withColon(GetMissingTextLocalized(count), missing) : "";
}

}

bool BuildingMode::fits(buildingTypes type, IPoint northWest, int movedID) const
{
    const Shard* shard = this->shard();
    return shard && client.guide().allowsPlace(type, northWest) &&
           testPlacement(*shard, client.user, type, northWest, movedID, isStored()) == PlacementErrors::NoError;
}

bool BuildingMode::lacksRoad(buildingTypes type, IPoint northWest) const
{
    const Shard& shard = *this->shard();
    return DoesBuildingNeedRoadRoute(type) && ShardIdentifier::isPlayerShard(shard.ShardID) &&
           !spreadHouseToForumViaRoad(*m_layers, shard, type, northWest, map.viewer().player);
}

PlacementBuildingSprite::Verdict BuildingMode::check(buildingTypes type, IPoint northWest, int movedID) const
{
    PlacementBuildingSprite::Verdict verdict;
    const Shard* shard = this->shard();
    if (!shard) return verdict;
    verdict.isValid = fits(type, northWest, movedID) && client.user.CommandPoints() >= costTo(northWest);
    verdict.triggeredBarbBuildings = getTriggerableBarbs(*shard, type, northWest);
    verdict.barbRange = getBarbActiveRange(*shard);
    // Tiles nearby with the resource that the building needs, if the player may use them.
    constexpr int kSight = 30;  // tiles
    const bool isTown = ShardIdentifier::isResourceShard(shard->ShardID);
    if (const logicType resource = neededResource(); resource != logicType::Empty)
        forEachTileAround(northWest, kSight, [&](IPoint tile) {
            if (shard->tile(tile).type() != resource) return;
            if (isTown || map.viewer().is(shard->getOwnerDataXY(tile))) verdict.resourceTiles.push_back(tile);
        });
    if (isServiceBuilding(type)) verdict.service = calcHousesForService(*shard, type, map.viewer().player, northWest);
    return verdict;
}

void BuildingMode::carry(const PlacementBuildingSprite::Look& look, IPoint northWest, int movedID)
{
    m_movedID = movedID;
    const buildingTypes type = look.type;
    ghost().ActivatePlacementSprite(
        look, northWest,
        {.check = [=, this](IPoint tile) { return check(type, tile, movedID); },
         .fits = [=, this](IPoint tile) { return !client.guide().isPresent() && fits(type, tile, movedID); },
         .adjustPlace = [=, this](IPoint tile) { return client.guide().adjustBuildingPlace(type, tile); }},
        movedID);
}

/// What is wrong with the place explains more than the refusal of the order, so it is checked first.
std::string BuildingMode::whyNotPlaced() const
{
    const Shard* shard = this->shard();
    if (!shard || !ghost().isActive()) return {};
    const IPoint northWest = ghost().GetMapPosition();
    const PlacementErrors fault =
        testPlacement(*shard, client.user, ghost().buildingType(), northWest, m_movedID, isStored());
    if (fault != PlacementErrors::NoError) return GetPlacementErrorLocalized(fault);
    return client.guide().allowsPlace(ghost().buildingType(), northWest) ? whyNotOrdered()
                                                                         : Loc::FTUE::key_PlaceInArea();
}

std::string BuildingMode::ringText(const std::string& refusal) const
{
    const Shard* shard = this->shard();
    if (!shard || !refusal.empty()) return refusal;
    const buildingTypes type = ghost().buildingType();
    const IPoint northWest = ghost().GetMapPosition();
    // The guide allows either all places or only the one that it has marked.
    const auto isAllowed = [&](IPoint place) { return client.guide().allowsPlace(type, place); };
    const IPoint neighbour = northWest + IPoint(1, 0);
    const bool isMarkedPlace = isAllowed(northWest) && !isAllowed(neighbour);
    if (isMarkedPlace) return {};  // the guide shows a text of its own there

    std::string text = PlacementMode::ringText(refusal);
    const auto add = [&text](const std::string& line) { addPart(text, "\n", line); };
    const bool hasNoRoad = lacksRoad(type, northWest);
    if (hasNoRoad) {  // the warning replaces the text; only the price of a move stays
        if (moveCost() < 1) text.clear();
        add(Loc::Tooltips::key_SuburbBuildingUIRoadNotificationBody());
    }
    const bool isNew = m_movedID < 1;
    if (isNew && lacksWorkerSlot(client, type)) add(Loc::Tooltips::key_SuburbBuildingUIPermitNotificationBody());
    if (hasNoRoad) return text;
    if (isServiceBuilding(type))  // the number of houses that are green
        add(withColon(Loc::General::key_BuildingsSupplied(), ghost().numSuppliedHouses()));
    add(listMissingServices(*shard, map.viewer().player, type, northWest, m_movedID));
    return text;
}

#include "model/city/PanelValues.h"

#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/ServiceLayers.h"
#include "model/city/Towns.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"

#include <memory>

ServiceValues getLocalPlayerServiceValues(buildingTypes type, ResearchList researches)
{
    if (!isServiceBuilding(type)) return {};
    const Commodities service = GetCommodityFromServiceBuilding(type);
    const Researches range = findResearch(ResearchGroups::ServiceRange, service);
    const Researches amount = findResearch(ResearchGroups::ServiceAmountSupplied, service);
    ServiceValues values;
    if (isResearchTypeResearched(researches, range))
        values.rangeSupplied = getServiceRangeFromCommodity(getResearchLevel(researches, range), service);
    if (isResearchTypeResearched(researches, amount))
        values.baseSuppliedAmount = getServicesEffects(getResearchLevel(researches, amount), type);
    return values;
}

ServiceValues getOtherPlayerServiceValues(const Shard& shard, const Building& building)
{
    if (!isServiceBuilding(building.Type())) return {};
    const auto reach = GetCommodityRangeAndAmountForServiceBuilding(shard, building.Type(), building.Player());
    return reach ? ServiceValues{reach->range, reach->amount} : ServiceValues();
}

buildingResourceValues getBuildingProductionValues(const Shard& shard, buildingTypes type,
                                                   int effectiveBuildingUpgradeRank, int rankAbove, CardTypeList cards,
                                                   int currentEpoch)
{
    buildingResourceValues values;
    if (type == buildingTypes::Empty) return values;

    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);
    const std::vector<Cards> cardsOfTown = isTown ? townCards(shard) : std::vector<Cards>();
    if (isTown) cards = cardsOfTown;

    const Commodities commodity = getCommodityTypeFromBuildingType(type);
    const int rank = std::min(effectiveBuildingUpgradeRank + rankAbove, GameSettings::MAX_PRODUCTION_BUILDING_LEVEL);
    const auto [madeWithoutCards, cycles] = outputOf(type, rank, shard.ShardID, currentEpoch);
    values.baseProducedPerHour =
        double(madeWithoutCards) / Building::kThousandths * GameSettings::kCyclesPerHour / cycles;
    values.actualProducedPerHourWithCards = getProductionRateWithCards(commodity, madeWithoutCards, cards) /
                                            Building::kThousandths * GameSettings::kCyclesPerHour / cycles;
    values.baseCapacity = getLocalStorageBasedOnUpgrade(commodity, rank);
    values.actualCapacityWithCards =
        applyCardsToProductionCapacity(commodity, values.baseCapacity * Building::kThousandths, cards) /
        Building::kThousandths;

    const int percent = gainsFromCisterns(type) ? getCisternBonus(shard) : 100;
    values.baseProducedPerHourWithBonus = values.baseProducedPerHour * percent / 100;
    values.actualProducedPerHourWithCardsAndBonus = values.actualProducedPerHourWithCards * percent / 100;
    values.baseCapacityWithBonus = percent * values.baseCapacity / 100;
    values.actualCapacityWithCardsAndBonus = percent * values.actualCapacityWithCards / 100;
    values.bonus = percent - 100;
    return values;
}

double CountComProducedPerHour(const Shard& shard, PlayerID player, Commodities commodity, CardTypeList cards,
                               int currentEpoch)
{
    const auto forum = shard.getPlayerForum(player);
    if (!forum) return 0;
    const auto layers = std::make_unique<LayerData>();
    // Without a road to the forum, a workshop makes nothing.
    const BuildingSet connected = calcConnectedProductionBuildings(*layers, shard, *forum);
    double sum = 0;
    for (const Building& building : shard.getPlayerBuildings(player)) {
        if (!building.isBuildingWorking() || !connected[building.buildingID]) continue;
        if (getCommodityTypeFromBuildingType(building.Type()) != commodity) continue;
        const int rank = building.getEffectiveBuildingUpgradeRank(shard.gameTick());
        sum += getBuildingProductionValues(shard, building.Type(), rank, kNoUpgrade, cards, currentEpoch)
                   .actualProducedPerHourWithCardsAndBonus;
    }
    return sum;
}

CityCenterBuildingValues getCisternInfo(const Shard& shard, const Building& cistern, int rankAbove)
{
    const int boost = getBuildingCentreBoostvalue(cistern.Type());
    const int rank = cistern.buildingUpgradeRank();
    const bool isBuiltCistern = cistern.Type() == buildingTypes::Cistern && rank > 0;
    return {isBuiltCistern ? boost * (rank + rankAbove) : 0, getCisternBonus(shard) - 100 + boost * rankAbove};
}

// Unused part of the agreed interface:

CityCenterBuildingValues getCityCentreInfo(const Shard& shard, const Building& building)
{
    const Commodities service = getCommodityTypeFromBuildingType(building.Type());
    const int rank = building.buildingUpgradeRank();
    CityCenterBuildingValues values;
    if (isService(service))
        values.totalProductionBoost = getCityCentreBuildValues(shard)[size_t(layerOf(service))] - 100;
    if (rank > 0)
        values.thisProductionBoost = getCentreBaseBoost(service) + getBuildingCentreBoostvalue(building.Type()) * rank;
    return values;
}

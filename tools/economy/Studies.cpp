#include "tools/economy/Studies.h"

#include "base/Find.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/Warehouse.h"
#include "model/city/ServiceLayers.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <memory>
#include <ranges>

namespace {

constexpr int kSavedPoints = 10;      // research points kept for urgent needs
constexpr int kRanksForALevel = 8;    // the player's ranks for each level of a troop
constexpr int kRanksIfUrgent = 16;    // for troops and forts where raiders come, before anything for houses
constexpr double kFullPurse = 0.8;    // share of the coins' limit
constexpr double kRoomToSpare = 1.3;  // factor; goods and coins are also used for other things meanwhile

/// Collects researches in the order of their urgency.
struct Advice {
    const Shard& city;
    const Player& player;
    const std::vector<Researches> offered = getResearchOrder(player.rank, player.researches);
    std::vector<Researches> studies;

    void add(Researches research)
    {
        if (contains(offered, research)) addOnce(studies, research);
    }

    void addForWar(std::initializer_list<Researches> researches, int ranksForALevel)
    {
        for (const Researches research : researches)
            if (getResearchLevel(player.researches, research) * ranksForALevel < player.rank) add(research);
    }

    /// Adds what is needed to store the amount and to produce the commodity.
    void addFor(Commodities commodity, int amount)
    {
        if (getCentralStorageBasedOnResearch(commodity, player.researches) < amount * kRoomToSpare)
            add(getCentralStorageResearchTypeFromCommodity(commodity));
        const Researches production = getProductionResearchFromCommodity(commodity);
        if (IsBarbShardOnlyCommodity(commodity) || getResearchLevel(player.researches, production) > 0) return;
        add(production);
        const buildingTypes maker = GetPlayerProductionBuildingFromCommodity(commodity);
        for (const BuildingCost& input : getBuildingInputs(maker)) addFor(input.commodity, 1);
    }

    /// Adds what a house needs to rise to the next level.
    void addForHouse(const HouseServicesInfo& services, buildingTypes house)
    {
        for (const Commodities commodity : getCommodityOrder()) {
            const int needed = getHouseNeed(house, commodity);
            if (needed == 0) continue;
            if (!isService(commodity)) addFor(commodity, needed);
            else if (services.level[size_t(layerOf(commodity))] < needed)
                for (const ResearchGroups group : {ResearchGroups::ServiceNumPlace, ResearchGroups::ServiceRange,
                                                   ResearchGroups::ServiceAmountSupplied})
                    add(findResearch(group, commodity));
        }
    }
};

}

std::vector<Researches> adviseStudies(const Shard& city, const Player& player)
{
    using enum Researches;
    Advice advice{city, player};
    advice.add(Maximum_Houses);
    // The purse has to hold the price of another house.
    if (coinsOf(getBuildingPrice(city, player, buildingTypes::House)) * kRoomToSpare > getPurseCap(player))
        advice.add(Coin_Cap);

    const bool areRaidersExpected = !ShardIdentifier::isInHomeland(city.ShardID);
    if (areRaidersExpected)
        advice.addForWar({City_Fortifications, Fortification_Walls, Fortification_Towers, Fortification_Scorpio,
                          Troop_LightInfantry, Troop_Legionary, Troop_RangedArcher},
                         kRanksIfUrgent);

    std::vector<Building> houses = allWhere(city.getUserBuildings(player.userID),
                                            [](const Building& building) { return isHouse(building.Type()); });
    std::ranges::sort(houses, {}, &Building::Type);
    const auto layers = std::make_unique<ServiceLayers>();
    layers->generateServiceLayer(city);
    // Begin with the poorest houses, and look one level ahead, since research takes time.
    for (const int ahead : {0, 1})
        for (const Building& house : houses | std::views::take(kPlannedHouses))
            advice.addForHouse(layers->getCurrentServiceLevelsForHouse(city, house),
                               getUpgradedType(house.Type(), ahead));
    if (const auto forum = city.getUserForum(player.userID))
        for (const auto& [commodity, amount] : getBuildingCosts(getUpgradedType(forum->Type())))
            advice.addFor(commodity, amount);

    advice.addForWar({Troop_LightInfantry, Troop_RangedArcher, Troop_Captain, Troop_Rabble}, kRanksForALevel);
    if (player.coinBase > kFullPurse * getPurseCap(player)) advice.add(Coin_Cap);

    if (player.researchPoints > kSavedPoints)
        for (const Researches research : advice.offered)
            if (const ResearchGroups group = getResearchGroup(research); group == ResearchGroups::Production ||
                                                                         group == ResearchGroups::Resources ||
                                                                         group == ResearchGroups::ServiceNumPlace)
                advice.add(research);
    return std::move(advice.studies);
}

#include "model/city/BattleLoot.h"

#include "base/Find.h"
#include "model/city/CityValues.h"
#include "model/city/Vault.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/rules/Production.h"
#include "model/shard/Shard.h"

#include <algorithm>

using enum Commodities;

namespace {

constexpr int kEpochOfJewellers = 7;  // the first epoch in which jewellers raise the loot
constexpr int kArmiesPerHut = 4;      // it takes four armies to carry a hut's loot
constexpr int kWholeStorage = 100;    // percent

/// A producer and the goods that it adds to the loot, which aren't always its own product. Their amount is what the
/// producer can store.
struct LootSource {
    buildingTypes type;
    Commodities loot;
    Commodities secondLoot = nothing;
};
constexpr LootSource kLootSources[] = {{buildingTypes::Well, Water},
                                       {buildingTypes::FishFarm, Fish},
                                       {buildingTypes::FurnitureMakers, BasicFurniture},
                                       {buildingTypes::VegFarm, Vegetables},
                                       {buildingTypes::PotsFarm, Pottery},
                                       {buildingTypes::OilFarm, Oil},
                                       {buildingTypes::TunicMaker, Tunics, Wool},
                                       {buildingTypes::MeatFarm, Meat},
                                       {buildingTypes::Bakers, Bread, Wheat},
                                       {buildingTypes::UtensilsMaker, Utensils},
                                       {buildingTypes::WineMaker, Wine},
                                       {buildingTypes::TogaMaker, Togas, Linen},
                                       {buildingTypes::Plumber, Plumbing},
                                       {buildingTypes::Carpets, Dye},
                                       {buildingTypes::CakeMaker, Honey},
                                       {buildingTypes::Jeweller, Amber},
                                       {buildingTypes::ClayPit, Clay},
                                       {buildingTypes::TimberYard, Wood},
                                       {buildingTypes::Stone_Quarry, Stone},
                                       {buildingTypes::IronMine, Iron}};

/// Luxuries are looted according to what the player's best house needs for its next level. No house needs
/// raw materials such as lead, so their loot depends on another commodity.
struct HouseShare {
    int epoch;  // the first one with this loot
    Commodities loot;
    Commodities wanted;  // by the house
    int percent;         // of the wanted amount
};
constexpr HouseShare kHouseShares[] = {{4, Furs, Furs, 35},
                                       {4, Salt, Salt, 35},
                                       {4, Glassware, Glassware, 35},
                                       {5, Lead, Salt, 20},
                                       {5, Silver, FineFurniture, 20},
                                       {6, Lemons, Lemons, 8},
                                       {6, Marble, Carpets, 8},
                                       {6, Spice, Spice, 8},
                                       {6, IvoryCarvings, IvoryCarvings, 8},
                                       {7, Cosmetics, Cosmetics, 3},
                                       {7, Silk, Dresses, 3}};

}

std::vector<int32_t> getBattleLootCaps(const Shard& city, PlayerID player, int epoch,
                                       const std::vector<TransientUserData>& buildingsInVault)
{
    std::vector<int32_t> caps(kNumCommodities);
    buildingTypes bestHouse{};
    const auto addLootOf = [&](buildingTypes type, int rank, int storagePercent) {
        if (isHouse(type)) bestHouse = std::max(bestHouse, type);  // each level of a house is a type
        const auto* source = findIn(kLootSources, type, &LootSource::type);
        if (!source || (type == buildingTypes::Jeweller && epoch < kEpochOfJewellers)) return;
        const int amount =
            getLocalStorageBasedOnUpgrade(getCommodityTypeFromBuildingType(type), rank) * storagePercent / 100;
        caps[size_t(source->loot)] += amount;
        if (source->secondLoot != nothing) caps[size_t(source->secondLoot)] += amount;
    };
    for (const Building& building : city.getPlayerBuildings(player))
        addLootOf(building.Type(), building.getEffectiveBuildingUpgradeRank(city.gameTick()),
                  gainsFromCisterns(building.Type()) ? getCisternBonus(city) : kWholeStorage);
    for (const TransientUserData& item : buildingsInVault)
        addLootOf(buildingTypes(item.ItemType), item.level, kWholeStorage);

    // A barbarian hut hoards many times what a producer stores.
    const int storagesInHut = epoch >= 2 ? 20 : 10;
    for (int32_t& cap : caps) cap *= storagesInHut;
    for (const HouseShare& share : kHouseShares) {
        if (epoch < share.epoch) continue;
        const int amount = getHouseNeed(bestHouse, share.wanted);
        if (amount > 0) caps[size_t(share.loot)] = std::max(1, amount * share.percent / 100);
    }
    return caps;
}

std::vector<int32_t> getBattleLootCaps(const Shard& city, const Player& player)
{
    return getBattleLootCaps(city, city.findPlayer(player.userID), player.currentEpoch,
                             getBuildingsInVault(city, player));
}

std::vector<Commodities> newLootOf(int epoch)
{
    std::vector<Commodities> goods;
    if (epoch == kEpochOfJewellers) goods.push_back(Amber);
    for (const HouseShare& share : kHouseShares)
        if (share.epoch == epoch) goods.push_back(share.loot);
    return goods;
}

void lowerForArmies(std::vector<int32_t>& caps)
{
    for (int32_t& cap : caps)
        if (cap > 0) cap = std::max(1, cap / kArmiesPerHut);
}

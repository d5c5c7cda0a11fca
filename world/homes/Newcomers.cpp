#include "world/homes/Newcomers.h"

#include "model/actions/NewHome.h"
#include "model/city/CityValues.h"
#include "model/city/Occupants.h"
#include "model/city/ServiceLayers.h"
#include "model/rules/Belongings.h"
#include "model/rules/Buildings.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/QuestScript.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "world/citizens/Population.h"
#include "world/citizens/Standing.h"
#include "world/empire/Territory.h"
#include "world/homes/Evictions.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"
#include "world/maker/CityMaker.h"
#include "world/maker/Land.h"
#include "world/players/Progress.h"
#include "world/war/Invasions.h"
#include "world/war/Legions.h"

#include <algorithm>

namespace {

// Starting values. They leave room in all stores for the first goods that are collected.
constexpr int kNewcomersHouses = 2;  // a newcomer can pay for a third one
constexpr int kCoinsForABattle = 100;
constexpr int kWaterForHouses = 10;  // to upgrade two houses
constexpr int kFirstTaxes = 25;      // coins that wait in the forum

/// Researches that later ranks would bring: storage, and all that the first ten house levels need.
constexpr std::pair<Researches, int> kNewcomersResearches[] = {
    {Researches::Wood_Warehouse_storage, 4},
    {Researches::Stone_Warehouse_storage, 3},
    {Researches::Water_Warehouse_storage, 3},
    {Researches::Fish_Warehouse_storage, 3},
    {Researches::Wood_Production, 2},
    {Researches::Stone_Production, 1},
    {Researches::BasicFurniture_Production, 1},
    {Researches::BasicFurniture_Warehouse_storage, 1},
    {Researches::Taverna_Num_Place, 2},
    {Researches::Taverna_Amount_Supplied, 1},
    {Researches::Taverna_Range, 2},
    {Researches::Explorers_MaxPerCity, 1},
    {Researches::Coin_Cap, 2},
};

void giveStartingMeans(Citizen& citizen, DateTime now)
{
    using namespace GameSettings;
    citizen.rank = 1;
    citizen.pointsSince = now;
    citizen.coinBase = StartingCoins;
    citizen.commandPointBase = CommandPointsStartingPoints;
    citizen.commandPointRate = CommandPointsDefaultRate / double(1s / 1ms);  // per millisecond
    citizen.tacticalPointBase = TacticalPointsStartingPoints;
    updatePointLimits(citizen);
    citizen.researchPoints = ResearchPointsStartingPoints;
    for (const Quest_Branches branch : kQuestBranches)
        openQuestsOf(citizen.quests, branch).emplace();  // no open quests yet
    for (const Researches research : getFreebieResearches()) {
        grantResearch(citizen, research, 1);
        grantAttachedResearches(citizen, research);
    }
}

void putStartingGoods(ShardResources store, bool isNewcomer = true)
{
    store.setCommodity(Commodities::Wood, isNewcomer ? GameSettings::StartingWood : 1000);
    store.setCommodity(Commodities::Stone, isNewcomer ? GameSettings::StartingStone : 200);
}

void layBareLand(Shard& shard)
{
    Land(shard, /*seed=*/0).clear();
    for (const IPoint tile : allTiles())
        if (!shard.getZone(tile)) shard.tile(tile).set_type(logicType::NoGo);
}

/// Builds a forum for a player who has lived elsewhere. Without belongings from an earlier city the player gets
/// starting goods.
bool buildForum(const Citizen& citizen, Shard& shard, int plot, bool hasBelongings)
{
    Settler settler{citizen.userID, citizen.userName, citizen.rank};
    settler.bringsOwnBuildings = true;
    if (!settle(shard, plot, settler)) return false;
    if (!hasBelongings) putStartingGoods(*shard.getShardResourcePtr(plot));
    return true;
}

/// Raises the limits for buildings, so that the player may build one more of each kind that the suburb has.
void raiseBuildingLimits(Citizen& citizen, const Shard& shard)
{
    const PlayerID player = shard.findPlayer(citizen.userID);
    grantResearch(citizen, Researches::Maximum_Houses, countHouses(shard, player) + 1);
    for (const Building& building : shard.getPlayerBuildings(player))
        if (isProductionBuilding(building.Type()))
            grantResearch(citizen, getProductionResearchFromBuildingType(building.Type()),
                          countBuildingType(shard, player, building.Type()) + 1);
}

/// Returns the number that a plot has on the empire map. It follows from the middle tile of the plot's forum.
int forumSlotOfPlot(int64_t cityShardID, int plot) { return getForumSlotFromXY(forumCentre(cityShardID, plot)); }

}

int plotOfForumSlot(int64_t cityShardID, int forumSlot)
{
    for (int plot = 1; plot <= countPlots(cityShardID); ++plot)
        if (forumSlotOfPlot(cityShardID, plot) == forumSlot) return plot;
    return 0;
}

Citizen& addPlayerWithoutHome(World& world, const std::string& name, int64_t accountID)
{
    Citizen& citizen = world.citizens.add(name, accountID);
    giveStartingMeans(citizen, world.now());
    return citizen;
}

Citizen& addPlayerWithHome(World& world, const std::string& name, int64_t accountID)
{
    Citizen& citizen = addPlayerWithoutHome(world, name, accountID);
    // After this time removeIdleGuest() may take the plot, if the player is a guest and has done nothing.
    if (accountID && !world.plan.isIsland()) citizen.plotKeptUntil = world.now() + kLongestIdlenessOfGuests;
    if (world.plan.firstProvinceLevel > kHomeland) {  // a world for trying out the late game
        constexpr int kRanksAboveSenateEntry = 10;
        constexpr double kSenatePoints = 500;
        riseTo(citizen, world.settings().SenateEntryRank + kRanksAboveSenateEntry);
        learnEverything(citizen);
        citizen.senatePointLevel = kSenatePoints * GameSettings::senatePointMultiplier;
        updatePointLimits(citizen);
        citizen.imperialPointsBase = citizen.imperialPointsCap;
    }
    giveHome(world, citizen);
    return citizen;
}

bool buildHome(World& world, Citizen& citizen, City& city, int plot, bool isNewcomer)
{
    Shard& shard = city.shard;
    Settler settler{citizen.userID, citizen.userName, citizen.rank};
    if (!world.hasMap()) {  // there is only bare land
        if (!isFreePlot(shard, plot)) return false;
        takePlot(shard, plot, settler);
        putStartingGoods(*shard.getShardResourcePtr(plot), /*isNewcomer=*/false);
        learnEverything(citizen);
        return true;
    }
    settler.numHouses = isNewcomer ? kNewcomersHouses : numHousesAt(citizen.rank, shard.ShardID);
    settler.hasGuide = isNewcomer && world.plan.isIsland();
    const auto suburb = settle(shard, plot, settler);
    if (!suburb) return false;
    ShardResources store = *shard.getShardResourcePtr(suburb->forumID);
    putStartingGoods(store, isNewcomer);
    if (!settler.hasGuide)
        for (const auto& [goods, amount] : {std::pair(Commodities::Clay, 100), {Commodities::Iron, 50}})
            store.setCommodity(goods, amount);
    if (settler.hasGuide) {
        grantResearch(citizen, Researches::Water_Production, 2);  // allows two wells
        citizen.tutorialState = TutorialStates::NotActive;        // until the client starts the guide's first lesson
        citizen.tutorialSectionsActivated = 0;
        updatePointLimits(citizen);
    } else if (isNewcomer) {
        citizen.coinBase += kCoinsForABattle;
        for (const auto& [research, level] : kNewcomersResearches) grantResearch(citizen, research, level);
        store.setCommodity(Commodities::Water, kWaterForHouses);
        shard.getBuildingPtr(suburb->forumID)
            ->set_B4_Stored_Forum_Tax(kFirstTaxes * GameSettings::forumTaxFixedPointMultiplier);
    }
    if (const auto barracks = shard.findBuilding(suburb->barracksID))
        raiseLegion(citizen, shard, *barracks, suburb->legionEntityID);
    raiseBuildingLimits(citizen, shard);
    return true;
}

void registerHome(World& world, Citizen& citizen, int64_t cityShardID, int plot, int cityID)
{
    const int level = world.map.levelOf(cityShardID);
    PlayerCityData& suburb = *findSuburb(citizen, cityID);
    suburb.thisShardID = cityShardID;
    suburb.userID = citizen.userID;
    suburb.allowedProvinceLevel = std::max({suburb.allowedProvinceLevel, level, kHomeland});
    citizen.movedIn = world.now();
    citizen.movedFromProtected |= level > kHomeland;  // has had a city outside of the homeland
    citizen.lastShardVisited = cityShardID;

    ShardOccupancyData& resident = world.places.at(cityShardID).residents.emplace_back();
    resident.forumSlot = int16_t(forumSlotOfPlot(cityShardID, plot));
    resident.userID = citizen.userID;
    resident.shardID = cityShardID;
    copyRankAndAbilities(world, citizen);
}

bool moveIn(World& world, Citizen& citizen, City& city, int plot, int cityID)
{
    const PlayerCityData* suburb = findSuburb(citizen, cityID);
    if (!suburb || isFounded(*suburb)) return false;
    const bool isFirstHome = citizen.legions.empty();  // players who lose a home keep its legions
    const bool hasBelongings = citizen.lostForums[cityID] != buildingTypes::Empty;
    const bool isOnlyHome = homeOf(citizen) < 1;
    const bool isBuilt = isFirstHome ? buildHome(world, citizen, city, plot, /*isNewcomer=*/isPerson(citizen))
                                     : buildForum(citizen, city.shard, plot, hasBelongings);
    if (!isBuilt) return false;
    city.shard.getUserShardResources(citizen.userID)->set_SR1_CityID(uint8_t(cityID));
    registerHome(world, citizen, city.shard.ShardID, plot, cityID);
    restoreBelongings(world, citizen, cityID);
    // The forts of a new home are in the vault or not planned yet, so any attack on it would succeed.
    if (!isOnlyHome) citizen.suburbsSafeUntil[cityID] = world.now() + kPeaceAfterMove;
    else if (!world.plan.isIsland()) citizen.safeUntil = world.now() + kPeaceAfterMove;
    const bool hasFoundedCity = world.places.at(city.shard.ShardID).residents.size() == 1;
    if (hasFoundedCity) addCompanions(world, city);
    return true;
}

/// Returns the function that makes a place's land, or nullptr for places without land.
static Cities::Maker makerOf(const World& world, int64_t shardID)
{
    using namespace ShardIdentifier;
    if (!world.hasMap()) return layBareLand;
    if (isPlayerShard(shardID)) return makeCity;
    if (isResourceShard(shardID)) return makeTown;
    if (isBarbarianStrongholdShard(shardID)) return makeStronghold;
    return isSacredSpaceShard(shardID) ? makeSacredSpace : nullptr;
}

bool prepareLand(World& world, int64_t shardID) { return world.cities.prepareLand(shardID, makerOf(world, shardID)); }

City* foundCity(World& world, int64_t shardID)
{
    const Cities::Maker make = makerOf(world, shardID);
    if (!make) return nullptr;
    world.cities.onNeeded(shardID);  // may throw NotReady; the request is repeated when the land is ready
    const bool isCity = world.hasMap() && ShardIdentifier::isPlayerShard(shardID);
    world.cities.found(shardID, make, [&](City& city) {
        if (isCity) buildSuburbs(world, city);  // so that even the first visitor sees them
    });
    if (isCity) giveFirstPlaces(world, shardID);
    if (ShardIdentifier::isBarbarianStrongholdShard(shardID)) showNextRaid(world, world.places.at(shardID));
    return world.city(shardID);
}

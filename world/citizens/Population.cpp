#include "world/citizens/Population.h"

#include "base/Find.h"
#include "model/actions/NewHome.h"
#include "model/actions/RankUp.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/MapDistance.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "world/citizens/Council.h"
#include "world/citizens/Donations.h"
#include "world/citizens/NamesAndSeals.h"
#include "world/citizens/Standing.h"
#include "world/empire/Territory.h"
#include "world/homes/Homes.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/news/Neighbours.h"
#include "world/players/Progress.h"
#include "world/war/Legions.h"

#include <algorithm>
#include <climits>

namespace {

constexpr size_t kNumCities = 24;
constexpr int kResidentsOfACity = 4;

/// Returns the plot of a city's first, second … resident. The plots between them are left to players.
constexpr int plotOf(int resident) { return 2 + resident * 2; }

/// Chooses a city in each province of the homeland, then of the Inner Empire: the one with most free places around it.
/// The city where players begin is always among them.
std::vector<int64_t> chooseCities(const World& world)
{
    struct Choice {
        // The smallest choice is the best, compared in this order.
        int provinceLevel;
        int minusFreePlaces;  // negative, so that the most free places come first
        int distance;
        int64_t shardID;
        auto operator<=>(const Choice&) const = default;
    };
    std::map<int, Choice> byProvince;
    for (const MapDefinitionData& city : world.map.placesOf(ShardIdentifier::isPlayerShard)) {
        const bool isInHomelandOrInnerEmpire = city.provinceLevel == kHomeland || city.provinceLevel == kInnerEmpire;
        if (!isInHomelandOrInnerEmpire) continue;
        const int distance = getMapDistance(world.firstShardID(), city.shardID);
        const bool isFirstCity = distance == 0;  // where players begin
        const int freePlaces = isFirstCity ? INT_MAX : int(listFreePlaces(world, city.shardID).size());
        const Choice choice{city.provinceLevel, -freePlaces, distance, city.shardID};
        const auto [chosen, isNewProvince] = byProvince.emplace(city.provinceID, choice);
        if (!isNewProvince) chosen->second = std::min(chosen->second, choice);
    }
    std::vector<Choice> choices = partOfEach(byProvince, &std::pair<const int, Choice>::second);
    std::ranges::sort(choices);
    return partOfEach(choices | std::views::take(kNumCities), &Choice::shardID);
}

Citizen& addCitizen(World& world)
{
    const int number = numberOfCitizen(world.plan, world.simulatedCitizens.number++);
    Citizen& citizen = addPlayerWithoutHome(world, nameOfCitizen(number), /*accountID=*/0);
    citizen.shield = sealOfCitizen(number);
    return citizen;
}

void beginAt(Citizen& citizen, int rank)
{
    riseTo(citizen, rank);
    study(citizen);
    citizen.imperialPointsBase = citizen.imperialPointsCap;
}

/// Builds a new settler's suburb, and as much of what suits the citizen's rank as `works` allows.
void buildSuburb(World& world, Citizen& citizen, City& city, int plot, const Works& works)
{
    if (buildHome(world, citizen, city, plot)) growSuburb(city.shard, plot, citizen.rank, works);
}

/// Adds a resident with a suburb that still has to grow, or on the newcomers' island with a complete one. While the
/// city isn't founded, the resident gets only a legion; buildSuburbs() builds the suburb later.
const Citizen& addResident(World& world, int64_t cityShardID, int plot)
{
    Citizen& citizen = addCitizen(world);
    const int provinceLevel = world.map.levelOf(cityShardID);
    beginAt(citizen, careerOfResident(citizen.userID, provinceLevel).firstRank);
    City* city = world.city(cityShardID);
    constexpr int kRanksForABuilding = 10;  // of those that a settler brings along
    const Works broughtAlong{.most = citizen.rank / kRanksForABuilding};
    if (!city) enlist(citizen, cityShardID);
    else buildSuburb(world, citizen, *city, plot, world.plan.isIsland() ? Works() : broughtAlong);
    registerHome(world, citizen, cityShardID, plot, kFirstHome);
    return citizen;
}

}

void riseTo(Citizen& citizen, int rank)
{
    const double prestige = citizen.prestigeLevel;
    while (citizen.rank < rank) {
        RankUp_ReturnData reply;
        RankUp::grant(citizen, reply);
    }
    citizen.prestigeLevel = prestige;  // the new ranks cost no prestige
}

void inhabit(World& world, int64_t cityShardID)
{
    for (int resident = 0; resident < kResidentsOfACity; ++resident) {
        const City* city = world.cities.read(cityShardID);
        if (!city || isFreePlot(city->shard, plotOf(resident))) addResident(world, cityShardID, plotOf(resident));
    }
    if (!world.cities.isFounded(cityShardID)) world.places.at(cityShardID).cityLevel = levelOfUnopenedCity(world);
}

void study(Citizen& citizen)
{
    for (const Researches research : allResearches()) {
        const ResearchCategoryType category = GetResearchCategory(research);
        if (category == ResearchCategoryType::Resources || category == ResearchCategoryType::Services)
            grantResearch(citizen, research, getResearchRankAtRank(research, citizen.rank));
    }
    // More imperial points than players of this rank have, but not the most before rank 500.
    const int level = std::min(citizen.rank / 4, 10 + citizen.rank * 2 / 25);
    grantResearch(citizen, Researches::Imperial_Points_Cap, level);
    updatePointLimits(citizen);
}

void renameNamesakes(World& world, int64_t cityShardID, const std::set<std::string>& knownNames)
{
    const Place* place = world.places.find(cityShardID);
    if (!place) return;
    for (const ShardOccupancyData& resident : place->residents) {
        Citizen* citizen = world.citizens.find(resident.userID);
        if (!citizen || isPerson(*citizen) || !knownNames.contains(citizen->userName)) continue;
        std::string name;
        do name = nameOfCitizen(numberOfCitizen(world.plan, world.simulatedCitizens.number++));
        while (world.citizens.exists(name) || knownNames.contains(name));
        world.rename(*citizen, name);
    }
}

void populate(World& world)
{
    if (world.simulatedCitizens.number > 0 || !world.hasMap()) return;
    const std::vector<int64_t> cities = chooseCities(world);
    for (const int64_t shardID : cities) inhabit(world, shardID);
    for (const int64_t shardID : cities) giveFirstPlaces(world, shardID);
    const int numSenators = kNumSimulatedCitizens - int(kNumCities) * kResidentsOfACity;
    for (int i = 0; i < numSenators; ++i) {
        Citizen& senator = addCitizen(world);
        beginAt(senator, careerOfSenator(senator.userID, double(i) / (numSenators - 1)).firstRank);
    }
}

void buildSuburbs(World& world, City& city)
{
    const Place* place = world.places.find(city.shard.ShardID);
    if (!place || place->residents.empty()) return;
    buildCentre(world, city.shard);
    for (const ShardOccupancyData& resident : std::vector(place->residents))
        if (Citizen* citizen = world.citizens.find(resident.userID)) {
            buildSuburb(world, *citizen, city, plotOfForumSlot(city.shard.ShardID, resident.forumSlot), Works());
            showInCity(world, city.shard, *citizen);  // includes the citizen's alliance
        }
    formCouncil(city.shard);
}

void addCompanions(World& world, City& city)
{
    if (!world.hasMap()) return;
    for (int companion = 1; companion < kResidentsOfACity; ++companion) {
        const int plot = findPlotForNewcomer(world, city.shard);
        if (plot == 0) return;
        addResident(world, city.shard.ShardID, plot);
    }
}

void replaceNeighbours(World& world)
{
    constexpr uint32_t kDays = 7;  // on average, until somebody comes
    if (!world.hasMap() || world.plan.isIsland() || isShortOfPlots(world)) return;
    for (const int64_t shardID : partOfEach(world.places.places, &Place::shardID)) {
        if (listPersonsIn(world, shardID).empty()) continue;
        const size_t numResidents = world.places.at(shardID).residents.size();
        // Most plots are left to players, but in Rome, where there are few, only half of them.
        const bool isFull = int(numResidents) >= std::max(kResidentsOfACity, countPlots(shardID) / 3);
        if (isFull || nextGenerator(world.chance)() % kDays != 0) continue;
        City* city = world.city(shardID);
        const int plot = city ? findPlotForNewcomer(world, city->shard) : 0;
        if (plot == 0) continue;
        const Citizen& newcomer = addResident(world, shardID, plot);
        constexpr int64_t kNumTexts = 3;
        addToChat(world, city->shard, newcomer,
                  neighbourText("NewNeighbour" + std::to_string(1 + newcomer.userID % kNumTexts)));
    }
}

#include "world/citizens/Donations.h"

#include "base/Find.h"
#include "base/Share.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/Warehouse.h"
#include "model/city/CityValues.h"
#include "model/city/Glory.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/PlaceOfType.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Turn.h"
#include "world/maker/CityMaker.h"
#include "world/politics/Merits.h"

#include <algorithm>
#include <memory>

namespace {

constexpr auto kTimeForAnUpgrade = 4 * 24h;  // of all donations together

using Needs = std::vector<BuildingDonations::Need>;

/// Returns the part of the price that has been donated.
double progressOf(const Needs& needs)
{
    double held = 0;
    double needed = 0;
    for (const BuildingDonations::Need& need : needs) {
        held += double(std::min(need.held, need.needed));
        needed += double(need.needed);
    }
    return shareOf(held, needed);
}

struct Project {
    int buildingID;
    buildingTypes kind;  // the same for all wharves
    Needs needs;
    int64_t price;  // the sum of all goods and coins
    double progress;
};

/// Returns all public buildings that can be upgraded, except the glory column, which is left to players.
std::vector<Project> listProjects(const Shard& city)
{
    std::vector<Project> projects;
    for (const Building building : city.buildings()) {
        const buildingTypes type = building.Type();
        if (!isBuildingDonationUpgradeable(type) || type == buildingTypes::Vavurod_column ||
            type == buildingTypes::Wharf_Empty || BuildingDonations::isLocked(city, building))
            continue;
        Project project{building.buildingID, isWharf(type) ? buildingTypes::Wharf_Wood : type,
                        BuildingDonations::needsOf(city, building)};
        for (const BuildingDonations::Need& need : project.needs) project.price += need.needed;
        project.progress = progressOf(project.needs);
        if (project.price > 0) projects.push_back(std::move(project));
    }
    return projects;
}

/// Sorts the projects by what the citizens prefer: what somebody has begun, then the cheapest building of each kind.
/// With each upgrade in the city the turn of the next kind comes.
void sortByPreference(std::vector<Project>& projects, const Shard& city)
{
    constexpr size_t kNumKinds = 6;  // the cheapest ones take turns
    std::ranges::stable_sort(projects, {}, &Project::price);
    std::vector<buildingTypes> kinds;
    for (const Project& project : projects) addOnce(kinds, project.kind);
    int numUpgrades = 0;
    for (const Project& project : projects)
        numUpgrades += city.getBuildingPtr(project.buildingID)->buildingUpgradeRank();
    const size_t turns = std::min(kNumKinds, kinds.size());
    if (turns > 0)
        std::ranges::rotate(kinds.begin(), kinds.begin() + numUpgrades % int(turns), kinds.begin() + int(turns));
    std::ranges::stable_sort(projects, {}, [&](const Project& project) {
        return std::pair(-project.progress, indexIn(kinds, project.kind));
    });
}

void upgradeNext(Shard& city)
{
    std::vector<Project> projects = listProjects(city);
    if (projects.empty()) return;
    sortByPreference(projects, city);
    Building building = *city.getBuildingPtr(projects.front().buildingID);
    building.set_buildingUpgradeRank(int16_t(building.buildingUpgradeRank() + 1));
    cityWatchUpgraded(city, building);
}

int countUpgradesSinceStart(const World& world)
{
    constexpr int kMost = 200;  // more than two years
    return int(std::clamp<int64_t>((world.now() - world.clock.calendar.startDate) / kTimeForAnUpgrade, 0, kMost));
}

std::unique_ptr<Shard> makeNewCity()
{
    constexpr int kProvinceLevel = 1;  // all new cities are alike
    auto city = std::make_unique<Shard>(placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND), kProvinceLevel);
    makeCity(*city);
    return city;
}

/// Returns the level of a city after a number of upgrades since it was made.
int levelAfter(int numUpgrades)
{
    static std::vector<int> levels;  // by the number of upgrades; the same for all cities
    if (numUpgrades >= int(levels.size())) {
        const auto city = makeNewCity();
        levels = {getCityLevel(*city)};
        while (int(levels.size()) <= numUpgrades) {
            upgradeNext(*city);
            levels.push_back(getCityLevel(*city));
        }
    }
    return levels[numUpgrades];
}

}

void buildCentre(const World& world, Shard& city)
{
    for (int upgrade = countUpgradesSinceStart(world); upgrade > 0; --upgrade) upgradeNext(city);
}

int levelOfUnopenedCity(const World& world) { return levelAfter(countUpgradesSinceStart(world)); }

int levelOfNewCity() { return levelAfter(0); }

int gloryCapOfNewCity()
{
    static const int kCap = getGloryCap(*makeNewCity());  // follows from the glory column
    return kCap;
}

/// Returns whether a player whose rival the citizen is has given more than the citizen within a day.
static bool isOutdone(const Turn& turn, const Shard& city)
{
    const std::map<int, double> donations = donationsWithin(city, 24h);
    const auto givenBy = [&](const Citizen& donor) {
        const auto slot = city.getUserShardResources(donor.userID);
        return slot ? valueFor(donations, slot->ID) : 0;
    };
    return std::ranges::any_of(personsWith(turn.world, turn.citizen, &Companions::rivalID),
                               [&](const Citizen* person) { return givenBy(*person) > givenBy(turn.citizen); });
}

/// Gives something for a public building every third day on average, and orders its upgrade when everything is there.
/// As chance chooses the days, another neighbour has given most in each week. A rival answers a player's donation with
/// a large one.
void donate(Turn& turn)
{
    constexpr int kDonationsForAnUpgrade = 5;  // of four citizens in four days
    constexpr int kDonationsOfARival = 3;      // for the same
    constexpr int kDaysBetweenDonations = 3;
    constexpr int kDaysBetweenAnswers = 4;  // so that the player can still win the office
    constexpr int kCoinsPerRank = 10;       // of taxes, which simulated citizens don't collect
    Citizen& citizen = turn.citizen;
    const int64_t home = homeOf(citizen);
    if (home < 1) return;
    turn.everyDays(1, "donation", [&] {
        const City* city = turn.world.cities.read(home);
        if (!city) {
            turn.world.places.at(home).cityLevel = levelOfUnopenedCity(turn.world);
            return true;
        }
        const auto slot = city->shard.getUserShardResources(citizen.userID);
        if (!slot) return false;
        citizen.coinBase = std::max(citizen.coinBase, double(kCoinsPerRank * citizen.rank));
        const bool isByChance = nextGenerator(turn.world.chance)() % kDaysBetweenDonations == 0;
        bool answersRival = false;
        turn.everyDays(kDaysBetweenAnswers, "answer to a rival",
                       [&] { return answersRival = isOutdone(turn, city->shard); });
        if (!isByChance && !answersRival) return true;
        const int numDonations = answersRival ? kDonationsOfARival : kDonationsForAnUpgrade;
        std::vector<Project> projects = listProjects(city->shard);
        sortByPreference(projects, city->shard);
        for (const Project& project : projects) {
            BuildingDonationsParams donation{.thisShardID = home, .thisBuildingID = project.buildingID};
            bool hasGiven = false;
            for (const BuildingDonations::Need& need : project.needs) {
                if (need.isMet()) continue;
                const double owned = amountHeld(city->shard, citizen, need.commodity);
                const int64_t share = (need.needed + numDonations - 1) / numDonations;
                donation.commodity = need.commodity;
                donation.amount = std::min({share, need.needed - need.held, int64_t(owned / 2)});
                hasGiven |= donation.amount > 0 && turn.call(donation).Success;
            }
            donation.commodity = Commodities::fakeCommand_DoUpgrade;
            donation.amount = 0;
            const auto needs = BuildingDonations::needsOf(city->shard, *city->shard.getBuildingPtr(project.buildingID));
            if (std::ranges::all_of(needs, &BuildingDonations::Need::isMet)) turn.call(donation);
            if (hasGiven) return true;
        }
        return true;
    });
}

// Lives in a real world with a fast clock, and prints what goes on around the player by week:
//     lifeplay [evenings | always | month] [days] [homeland | rome] [read] [seldom] [peaceful] [folder/]
// "evenings": the server only runs while the player plays, for an hour each evening, as in the game's own world.
// "always": the server runs day and night.
// "month": as "evenings", but the player stays away for the 30 days in the middle.
// "read": the player takes part in what goes on, and each evening is printed with all that the player can read.
// "seldom": the player comes for three short evenings a week.
// "peaceful": the player attacks nobody.
// The player lives in the Inner Empire, with "homeland" in the first city, or with "rome" in Rome. The world is kept in
// the folder, where ./run --data opens it. docs/balance.md explains the output.

#include "base/Clock.h"
#include "base/Find.h"
#include "base/LocalWorldLines.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "battle/forts/FortItems.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/NewHome.h"
#include "model/actions/SenateAction.h"
#include "model/actions/TributeHall.h"
#include "model/actions/Warehouse.h"
#include "model/politics/SenateStructure.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"
#include "model/rules/ShardIdentifier.h"
#include "tools/Memory.h"
#include "tools/economy/Commander.h"
#include "tools/economy/Steward.h"
#include "tools/life/Journal.h"
#include "tools/life/Observer.h"
#include "tools/life/PublicLife.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Population.h"
#include "world/empire/EmpirePublisher.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/politics/Tribute.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>

namespace {

// Not "Player", as the server turns an account of this name into a guest's.
constexpr const char* kName = "Livia";
constexpr const char* kPassword = "secret";
constexpr int kWeeksUntilRome = 28;  // that a player takes to get the rank for it

/// Returns a city at this level of the provinces, if possible an inhabited one.
int64_t chooseCity(const World& world, int provinceLevel)
{
    int64_t city = -1;
    for (const MapDefinitionData& place : world.map.placesOf(ShardIdentifier::isPlayerShard)) {
        if (place.provinceLevel != provinceLevel) continue;
        city = place.shardID;
        if (world.places.isInhabited(city)) break;
    }
    return city;
}

/// Returns the rank of a player who has just come to a province at this level.
int rankOfNewcomer(int provinceLevel) { return provinceLevel == kRome ? 360 : 50; }

/// Settles a player in a province at this level, with the rank that this takes, a suburb to match, and half of the
/// research levels that this rank allows. Returns the player's ID.
int64_t settleAbroad(World& world, int64_t userID, int provinceLevel)
{
    const int rank = rankOfNewcomer(provinceLevel);
    constexpr double kSenatePoints = 20'000;  // for months, as the player's houses are too poor to earn any
    world.worlds.write([&] {
        Citizen& player = *world.citizens.find(userID);
        City* city = world.visit(chooseCity(world, provinceLevel));
        const int plot = city ? findFreePlot(city->shard) : 0;
        if (plot == 0 || !moveIn(world, player, *city, plot, kFirstHome)) return false;
        if (provinceLevel == kRome) growSuburb(city->shard, plot, rank);
        riseTo(player, rank);
        for (const Researches research : allResearches())
            grantResearch(player, research, (getResearchRankAtRank(research, rank) + 1) / 2);
        player.senatePointLevel = kSenatePoints * GameSettings::senatePointMultiplier;
        return true;
    });
    return userID;
}

/// Gives a part of the player's goods for public buildings, the cheapest first, and orders their upgrades.
void donate(SimulatedPlayer& player)
{
    constexpr int kPart = 4;
    using Needs = std::vector<BuildingDonations::Need>;
    std::multimap<int64_t, std::pair<int, Needs>> projects;  // by price
    const Shard& city = player.city();
    for (const Building building : city.buildings()) {
        if (!isBuildingDonationUpgradeable(building.Type()) || BuildingDonations::isLocked(city, building)) continue;
        int64_t price = 0;
        const Needs needs = BuildingDonations::needsOf(city, building);
        for (const BuildingDonations::Need& need : needs) price += need.needed;
        if (price > 0) projects.emplace(price, std::pair(building.buildingID, needs));
    }
    for (const auto& [price, project] : projects) {
        const auto& [building, needs] = project;
        bool hasGiven = false;
        for (const BuildingDonations::Need& need : needs) {
            const double owned = amountHeld(city, player.citizen(), need.commodity);
            const int64_t amount = std::min(need.needed - need.held, int64_t(owned) / kPart);
            hasGiven |=
                amount > 0 && player
                                  .call(BuildingDonationsParams{
                                      .thisBuildingID = building, .commodity = need.commodity, .amount = amount})
                                  .Success;
        }
        player.call(
            BuildingDonationsParams{.thisBuildingID = building, .commodity = Commodities::fakeCommand_DoUpgrade});
        if (hasGiven) return;
    }
}

/// Votes for the player in the city, and takes better seats in the senate.
void campaign(SimulatedPlayer& player)
{
    const ShardResources slot = player.store();
    if (slot.SR2_VotesToCast() > 0) player.call(CastCityVoteParams{.slotID = slot.ID, .targetUserID = player.userID});

    const Senate& senate = player.world.senate;
    if (senate.seatOf(player.userID) == Senate::kNotInSenate)
        player.call(SenateAction::orderTo(SenateActions::EnterAntechamber));
    player.call(SenateAction::orderTo(SenateActions::ActivateGod, senate.activeGod));
    auto seats = SenateStructure::getAllMoveableNodes(SenateStructure::getNode(senate.seatOf(player.userID)),
                                                      /*includeAllDirections=*/false);
    std::ranges::stable_sort(seats, {}, &SenateNode::y);  // towards the emperor first
    for (const SenateNode* seat : seats)
        if (player.call(SenateAction::orderTo(SenateActions::Move, seat->nodeID)).Success) break;
}

/// Votes for the goods of the tribute hall's third shelf. Chooses, like a player who looks at the others' votes, goods
/// that can still win. Returns whether the vote has changed what the shelf will hold.
bool voteForTribute(SimulatedPlayer& player)
{
    const Commodities leading = mostVotedGoods(player.world, kThirdShelf);
    const std::vector<int32_t> votes = countTributeVotes(player.world, kThirdShelf);
    TributeHall_CastVoteParams vote{.slot = kThirdShelf, .commodity = leading};
    for (const Commodities goods : getTributeHallVoteCommodities(kThirdShelf))
        if (goods != leading && votes[size_t(goods)] == votes[size_t(leading)]) vote.commodity = goods;
    return player.call(vote).Success && mostVotedGoods(player.world, kThirdShelf) != leading;
}

/// Repairs the forts, and extends undamaged ones to what simulated citizens of the player's rank have.
void lookAfterForts(SimulatedPlayer& player)
{
    player.call(RefreshDefenseSetupsParams());  // creates the forts of new buildings
    ApplyMasterDefenseSetupParams extension;
    const std::vector<CityDefenseItem> plan = fortPlanOf(player.citizen());
    battle::putFortPlan(plan, extension);
    for (const CityDefenseSetups_Forts& fort : std::vector(player.citizen().forts)) {
        bool isDamaged = false;
        for (const int percent : {100, 30, 10})  // as much as the player can pay
            isDamaged =
                isDamaged ||
                player.call(RepairBuildingDefenseSetupParams{.buildingID = fort.buildingID, .repairPercent = percent})
                    .Success;
        if (isDamaged || fort.setupData == battle::writeFortPlan(plan)) continue;
        extension.buildingID = fort.buildingID;
        player.call(extension);
    }
}

/// How the player plays.
struct Habits {
    std::chrono::minutes length = 60min;  // of an evening
    bool isSociable = false;              // takes part in what goes on around, see PublicLife
    bool isPeaceful = false;
    std::vector<int> daysOfWeek{0, 1, 2, 3, 4, 5, 6};
};

/// What the world costs the machine that runs it, in processor time.
class Costs {
public:
    /// Measures a part of the server's work.
    void measure(const char* what, const std::function<void()>& work)
    {
        const auto start = processorTime(CLOCK_PROCESS_CPUTIME_ID);
        work();
        const double milliseconds = (processorTime(CLOCK_PROCESS_CPUTIME_ID) - start) / 1.0ms;
        Measured& measured = m_measured[what];
        ++measured.times;
        measured.sum += milliseconds;
        measured.longest = std::max(measured.longest, milliseconds);
    }

    void print() const
    {
        std::printf("\nProcessor time\n");
        for (const auto& [what, measured] : m_measured)
            std::printf("  %-28s %.1f ms, at most %.0f ms\n", what.c_str(), measured.sum / measured.times,
                        measured.longest);
        std::printf("Memory: %.0f MB\n", megabytes("VmHWM:"));
    }

private:
    struct Measured {
        int times = 0;
        double sum = 0;
        double longest = 0;
    };
    std::map<std::string, Measured> m_measured;
};

/// Does the steps that a server does between two ticks, without publishing. Returns false when none is left.
bool doNextStep(World& world)
{
    if (world.carryOutMissedEvent() || world.takeTurn()) return true;
    auto behind = Cities::Behind::None;
    const bool alsoResting = !world.isPlayerWaiting();
    world.worlds.write([&] { behind = world.catchUpNext(alsoResting); });
    const bool isLeftToThreads = behind == Cities::Behind::Resting || behind == Cities::Behind::InThreads;
    if (isLeftToThreads) std::this_thread::sleep_for(100us);
    return behind != Cities::Behind::None || !alsoResting;
}

void run(World& world, std::chrono::seconds time, Costs& costs)
{
    // Nobody reads the empire's news, and they take more time than all the rest. But the empire map learns from them
    // what has changed in the cities.
    constexpr int64_t kCyclesBetweenNews = 30;
    for (const DateTime end = world.now() + time; world.now() < end;) {
        costs.measure("a cycle", [&] {
            world.tick();
            while (doNextStep(world)) continue;
        });
        if (world.updateID() % kCyclesBetweenNews == 0) world.worlds.write([&] { publishEmpire(world); });
    }
}

/// Adds a player without a home. Until the player's arrival, lets the world run for an hour a week while the player
/// rises in rank. Returns the player's ID.
int64_t addTraveller(World& world, int provinceLevel, DateTime arrival, Costs& costs)
{
    int64_t userID = 0;
    world.worlds.write([&] {
        world.accounts.create(kName, kPassword, {});
        userID = addPlayerWithoutHome(world, kName, world.accounts.findByName(kName)->id).userID;
    });
    const DateTime start = world.now();
    for (int week = 1; world.now() < arrival; ++week) {
        run(world, 1h, costs);
        world.catchUp(start + week * 7 * 24h);
        riseTo(*world.citizens.find(userID), rankOfNewcomer(provinceLevel) * week / kWeeksUntilRome);
    }
    return userID;
}

void playEvening(SimulatedPlayer& player, Steward& steward, Commander& commander, PublicLife& publicLife,
                 const Habits& habits, Costs& costs)
{
    constexpr auto kPause = 20min;
    for (auto time = 0min; time < habits.length; time += kPause) {
        if (player.homeID() > 0) {
            if (habits.isSociable) publicLife.work(habits.isPeaceful);
            steward.work();
            lookAfterForts(player);
            campaign(player);
            if (habits.isSociable && !habits.isPeaceful && time == 0min) commander.attackCamps();
        }
        for (auto minute = 0min; minute < kPause; ++minute) {
            run(player.world, 1min, costs);
            if (player.homeID() > 0) commander.repelRaiders();
        }
    }
}

}

int main(int argc, char** argv)
{
    if (!loadRules().empty()) return 1;  // the fault is in the log
    std::string way = "evenings";
    int days = 0;  // 0 = as many as take a minute
    int provinceLevel = kInnerEmpire;
    Habits habits;
    std::filesystem::path folder;
    for (const std::string_view argument : std::vector<std::string_view>(argv + 1, argv + argc)) {
        if (argument == "evenings" || argument == "always" || argument == "month") way = argument;
        else if (argument == "homeland") provinceLevel = kHomeland;
        else if (argument == "rome") provinceLevel = kRome;
        else if (argument == "read") habits.isSociable = true;
        else if (argument == "peaceful") habits.isPeaceful = true;
        else if (argument == "seldom") {
            habits.length = 40min;
            habits.daysOfWeek = {0, 2, 5};
        } else if (argument.ends_with("/")) folder = argument;
        else if (const auto number = numberIn<int>(argument); number > 0) days = *number;
        else {
            logError("Usage: lifeplay [evenings | always | month] [days] [homeland | rome] [read] [seldom] [peaceful] "
                     "[folder/]");
            return 2;
        }
    }

    if (days == 0) days = way == "always" ? 28 : 60;

    // Weeks begin on a Monday, as the rounds of glory do.
    const DateTime start = DateTime::fromText("2030-01-07T19:00:00Z").value();
    const int weeksBefore = provinceLevel == kRome ? kWeeksUntilRome : 0;
    World world(std::make_unique<Database>(), loadEmpire(), start - weeksBefore * 7 * 24h);
    Costs costs;
    const auto settle = [&] {
        return settleAbroad(world, addTraveller(world, provinceLevel, start, costs), provinceLevel);
    };
    SimulatedPlayer player =
        provinceLevel == kHomeland ? SimulatedPlayer(world, kName) : SimulatedPlayer(world, settle());
    world.worlds.worksInSteps = true;  // as the server does
    player.onWait = [&world] { doNextStep(world); };
    Diary diary(/*printsEverything=*/false);
    Steward steward(player, diary);
    Commander commander(player, diary);
    Observer observer(player);
    PublicLife publicLife(player);
    Journal journal(player);
    constexpr int kDaysOfHelp = 21;  // then the player neglects the city for as long
    constexpr int kDaysAway = 30;
    const int firstDayAway = (days - kDaysAway) / 2;
    for (int day = 0; day < days; ++day) {
        const DateTime evening = start + day * 24h;
        if (way == "always") run(world, (evening - world.now()) / 1s * 1s, costs);
        if (!contains(habits.daysOfWeek, day % 7)) continue;
        if (way == "month" && day >= firstDayAway && day < firstDayAway + kDaysAway) continue;
        if (way != "always")
            costs.measure("a start after an absence", [&] {
                world.catchUp(evening);
                while (doNextStep(world)) continue;
            });
        player.logIn();
        if (player.homeID() > 0 && day / kDaysOfHelp % 2 == 0) donate(player);
        playEvening(player, steward, commander, publicLife, habits, costs);
        observer.observe(voteForTribute(player));
        if (habits.isSociable) journal.write(steward.lack());
    }
    observer.print();
    costs.print();
    if (folder.empty()) return 0;
    std::filesystem::create_directories(folder);
    world.database().run("VACUUM INTO ?", (folder / kWorldFile).string());
    std::ofstream(folder / kLoginFile) << kName << "\n" << kPassword << "\n";
}

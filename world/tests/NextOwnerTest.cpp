/*
 * Plots in two worlds change hands here, and each test compares what stays on the land, with the
 * neighbours or with the mover before and after. A test lets citizens enter, alters their city's
 * shard or their own record directly, and then removes them through loseCity, leaveCity, emigrate
 * or settleOn, or by letting midnights pass over an absence. Records are then looked up again
 * through the citizen or the name, since homes and citizens are replaced on the way. The
 * parameterised tests run once in each world, the others name the world they need.
 */
#include "model/city/BuildingPlacement.h"
#include "model/rules/Belongings.h"
#include "model/rules/CardEnums.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TutorialStages.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Tiles.h"
#include "world/homes/Emigration.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/tests/Empire.h"

namespace {

/// A player leaves a plot, and the next one moves in. The parameter is true for a plot on the newcomers' island.
struct NextOwner : testing::TestWithParam<bool>, BothWorlds {
    // Shared by both worlds, so no two citizens who enter get the same number. It starts at 0 and
    // is raised before use: Anna, who enters first, gets 1.
    int64_t numAccounts = 0;

    Citizen& enter(World& world, const std::string& name) { return world.addPlayer(name, ++numAccounts); }
    // The result of the lookup is dereferenced without a check, so the citizen must have a home in
    // this very world.
    static Shard& cityOf(World& world, const Citizen& citizen) { return world.city(homeOf(citizen))->shard; }
    /// Returns the number of the citizen's plot, which is also the ID of the forum on it.
    static int plotOf(World& world, const Citizen& citizen)
    {
        return cityOf(world, citizen).findUserForum(citizen.userID);
    }
    /// Returns the plot's land and buildings tile by tile.
    static std::vector<std::array<int, 3>> groundOf(World& world, const Citizen& citizen)
    {
        const Shard& city = cityOf(world, citizen);
        std::vector<std::array<int, 3>> ground;
        for (const IPoint at : allTiles()) {
            // Tiles of other plots are skipped, so two results are equal only if both owners hold
            // equally many tiles with the same content in the same order.
            if (city.getOwnerDataXY(at) != city.findPlayer(citizen.userID)) continue;
            const Tile tile = city.tile(at);
            // A tile without a building gives null here and is recorded as Empty, so a building
            // that is missing or left over makes the results differ.
            const auto building = buildingOn(city, at);
            ground.push_back(
                {toInt(tile.type()), tile.data(), toInt(building ? building->Type() : buildingTypes::Empty)});
        }
        return ground;
    }
    /// Changes the plot as years of building and fighting would.
    static void buildAndFight(World& world, Citizen& citizen)
    {
        Shard& city = cityOf(world, citizen);
        const PlayerID player = city.findPlayer(citizen.userID);
        for (const IPoint at : allTiles())
            if (Tile tile = city.tile(at); city.getOwnerDataXY(at) == player && tile.building() == 0) {
                // Every third column becomes ruins and the rest roads: x = 6 gives a ruin, x = 7
                // and x = 8 give roads. Tiles with a building keep their type.
                tile.set_type(at.x % 3 ? logicType::Road1 : logicType::Ruin);
                tile.set_data(0);
            }
        for (Building hut : findByBuildingTypeList(city, buildingTypes::BarbHall1))
            if (city.getOwnerDataXY(tileOf(hut)) == player) {
                // The hut jumps to the camp type of level 12, which the record below repeats as
                // its level. The test later searches for this type to find camps that came back.
                hut.set_Type(buildingTypes::BarbHall12);
                citizen.beatenCamps.push_back({.shardID = city.ShardID,
                                               .x = hut.X(),
                                               .y = hut.Y(),
                                               .level = 12,
                                               .comesBack = world.now() + 1min});
                // An army is tied to the camp by its building ID, so leaving has to cope with both
                // kinds of record about a plot that the citizen no longer owns.
                citizen.campArmies.push_back({.shardID = city.ShardID, .buildingID = hut.buildingID});
            }
    }
};

/// The ground is restored for each way of leaving, whatever its owner had built.
TEST_P(NextOwner, findsTheOriginalGround)
{
    World& world = GetParam() ? island : mainWorld;
    // Each departure is applied to a different owner, one after the other on the same plot. The
    // citizen is a parameter because the owner changes from round to round.
    const std::vector<std::function<void(Citizen&)>> departures{
        [&](Citizen& citizen) { loseCity(world, citizen, kFirstHome, CityLostReasons::Evicted); },
        [&](Citizen& citizen) { loseCity(world, citizen, kFirstHome, CityLostReasons::Captured); },
        [&](Citizen& citizen) { leaveCity(world, citizen, kFirstHome); },
    };
    Citizen* owner = &enter(world, "Anna");
    const int plot = plotOf(world, *owner);
    // Taken once, before anything is built. Every later owner is compared with this first state,
    // so small remains that add up over the three departures would show too.
    const auto originalGround = groundOf(world, *owner);
    for (const auto& leave : departures) {
        buildAndFight(world, *owner);
        // Without a visible change the comparison after the departure would pass even if nothing
        // were restored.
        EXPECT_NE(groundOf(world, *owner), originalGround);
        leave(*owner);
        // The name is put together before enter raises the counter: after Anna, number 1, comes
        // "Next1" with number 2.
        owner = &enter(world, "Next" + std::to_string(numAccounts));
        // A newcomer on another plot would make the comparison of the ground meaningless, so the
        // test stops here in that case.
        ASSERT_EQ(plotOf(world, *owner), plot);
        EXPECT_EQ(groundOf(world, *owner), originalGround);

        // The camps that the former owner had beaten were due to return after a minute.
        tick(world, 2min);
        const Shard& city = cityOf(world, *owner);
        // The search covers the whole city, but a camp of this type counts as an error only on the
        // new owner's plot.
        for (const Building& hut : findByBuildingTypeList(city, buildingTypes::BarbHall12))
            EXPECT_NE(city.getOwnerDataXY(tileOf(hut)), city.findPlayer(owner->userID))
                << "none returns to the new owner's plot";
    }
}

/// Bruno has collected goods from Anna's buildings. Anna is still rewarded for them when Clara lives on Bruno's plot.
TEST_P(NextOwner, takesNoRewardFromTheNeighbours)
{
    World& world = GetParam() ? island : mainWorld;
    const Citizen& anna = enter(world, "Anna");
    Citizen& bruno = enter(world, "Bruno");
    Shard& city = cityOf(world, anna);
    // Plot numbers are used below as keys within one city, so both citizens must live in the same
    // shard.
    ASSERT_EQ(&cityOf(world, bruno), &city);
    const int brunosPlot = plotOf(world, bruno);
    // This copy still refers to the city's data: what is added through it is found by
    // copyDailyCollectionData, which gets only the city and the ID.
    const ShardResources annasSlot = *city.getUserShardResources(anna.userID);
    // The collection is booked under the plot's number, not under Bruno himself. That is why the
    // next resident of the plot could be mistaken for the collector.
    addCurrentCollectionData(annasSlot, brunosPlot, 5);
    copyDailyCollectionData(city, annasSlot.ID);  // a day ends
    addCurrentCollectionData(annasSlot, brunosPlot, 3);
    loseCity(world, bruno, kFirstHome, CityLostReasons::Evicted);
    ASSERT_EQ(plotOf(world, enter(world, "Clara")), brunosPlot);
    // The 5 cargoes of the finished day still count for Anna, although the plot's own entry for
    // that day is 0 in the next check. The 3 of the running day aren't included yet.
    EXPECT_EQ(countCollectionCargoes(annasSlot), 5);
    EXPECT_EQ(getYesterdaysCollectionDataFromForumID(annasSlot, brunosPlot), 0) << "Clara has collected nothing";
    // The day's end replaces the finished day's 5 with the 3 collected since. One more day without
    // collecting leaves 0, so no cargo is rewarded twice.
    copyDailyCollectionData(city, annasSlot.ID);
    EXPECT_EQ(countCollectionCargoes(annasSlot), 3);
    copyDailyCollectionData(city, annasSlot.ID);
    EXPECT_EQ(countCollectionCargoes(annasSlot), 0);
}
// Bool() yields false and true, and the lambda turns them into readable test names. Only the
// TEST_P tests are multiplied by it.
INSTANTIATE_TEST_SUITE_P(Worlds, NextOwner, testing::Bool(),
                         [](const auto& info) { return info.param ? "island" : "mainWorld"; });

// The next tests use the same worlds, but no parameter.
using Mover = NextOwner;
using Absent = NextOwner;

/// From the island to Italy, then on into the Inner Empire: cards keep running, and nothing is lost.
TEST_F(Mover, keepsCardsGoodsAndTaxes)
{
    Citizen& novice = enter(island, "Anna");
    novice.relocationPoints = 300;
    // Dividing two durations gives a plain number: 2h / 1ms = 7,200,000, the card's length in game
    // ticks.
    constexpr int64_t kCardDuration = 2h / 1ms;
    constexpr int kTax = 70;
    const auto addCardAndTax = [](World& world, const Citizen& citizen) {
        Shard& city = cityOf(world, citizen);
        // The stored tax is a fixed-point number. Multiplied this way, it is worth exactly 70
        // coins when the move pays it out.
        city.getUserForum(citizen.userID)->set_B4_Stored_Forum_Tax(kTax * GameSettings::forumTaxFixedPointMultiplier);
        // A failed ASSERT leaves only this lambda, not the test that called it.
        ASSERT_TRUE(addCard(*city.getUserShardResources(citizen.userID),
                            {.startTick = city.gameTick(),
                             .duration = kCardDuration,
                             .cardType = Cards::Water_Production_Rate_Boost_Level_1}));
    };
    const auto expectCardsAndTax = [&](World& world, const Citizen& citizen, double coinsBefore, size_t numCards) {
        EXPECT_EQ(citizen.coinBase, coinsBefore + kTax);
        const Shard& city = cityOf(world, citizen);
        const auto inPlay = getShardInPlayCards(*city.getUserShardResources(citizen.userID));
        ASSERT_EQ(inPlay.size(), numCards);
        // The time left is measured against the clock of the city where the citizen lives now. No
        // time passes between adding the card and moving, so the full two hours must remain.
        EXPECT_EQ(inPlay.back().endTick() - city.gameTick(), kCardDuration);
        EXPECT_TRUE(citizen.keptCards.empty());
    };
    addCardAndTax(island, novice);
    double coins = novice.coinBase;
    const MoveShardsParams toNearestPlot{};
    ASSERT_EQ(emigrate(island, novice, toNearestPlot), kAccepted);
    // The emigrant has a record of its own in the main world. The account ID is what links it to
    // the novice on the island.
    Citizen& settler = *mainWorld.citizens.findByAccount(novice.accountID);
    expectCardsAndTax(mainWorld, settler, coins, 1);
    EXPECT_GE(settler.safeUntil, mainWorld.now() + 7 * 24h) << "new residents are protected";

    // A second card and another 70 coins of tax are added before the second move, so two cards
    // must arrive: the one from the island and this one.
    addCardAndTax(mainWorld, settler);
    coins = settler.coinBase;
    // This explorer is still on its way back to the city that is about to be left. Its 40 honey
    // must reach the new city's store with the move, or it would have no place to return to.
    settler.explorers.push_back({.ShardID = homeOf(settler),
                                 .State = ExplorerStates::Return,
                                 .CommodityType = Commodities::Honey,
                                 .AmountRemaining = 40});
    const int64_t target = findForeignCity(mainWorld);
    ASSERT_TRUE(settleOn(mainWorld, settler, target, /*forumSlot=*/0, kFirstHome));
    expectCardsAndTax(mainWorld, settler, coins, 2);
    EXPECT_EQ(cityOf(mainWorld, settler).getUserShardResources(settler.userID)->getCommodity(Commodities::Honey), 40);

    // The counterpart to the moves above: after a capture no card is put aside for the next city.
    loseCity(mainWorld, settler, kFirstHome, CityLostReasons::Captured);
    EXPECT_TRUE(settler.keptCards.empty()) << "cards of a lost suburb end";
}

/// The rewards are due at midnight and the day after, but the city's record ends with the move.
TEST_F(Mover, isRewardedForWhatNeighboursHaveCollected)
{
    Citizen& anna = enter(mainWorld, "Anna");
    const int brunosPlot = plotOf(mainWorld, enter(mainWorld, "Bruno"));
    Shard& city = cityOf(mainWorld, anna);
    const ShardResources slot = *city.getUserShardResources(anna.userID);
    // The two days have different amounts, and the reward is worked out for each day and then
    // added. It isn't the reward for 30 cargoes at once.
    constexpr int kYesterdaysCargoes = 5;
    constexpr int kTodaysCargoes = 25;
    addCurrentCollectionData(slot, brunosPlot, kYesterdaysCargoes);
    copyDailyCollectionData(city, slot.ID);  // a day ends
    addCurrentCollectionData(slot, brunosPlot, kTodaysCargoes);
    leaveCity(mainWorld, anna, kFirstHome);
    EXPECT_EQ(anna.commandPointBonus, getCommandPointsFromCollectionCargoes(kYesterdaysCargoes) +
                                          getCommandPointsFromCollectionCargoes(kTodaysCargoes));
}

TEST_F(Absent, makesRoomOnceEveryCityIsInhabited)
{
    for (const char* name : {"Learned", "Pupil", "Present"}) ASSERT_TRUE(island.admit(name, "secret"));
    // Citizens are looked up by name each time instead of being held by pointer, because a citizen
    // may be gone after a midnight and back after a login.
    const auto find = [&](const char* name) { return island.citizens.findByName(name); };
    const auto hasHome = [&](const char* name) { return find(name) && isFounded(find(name)->cityData[0]); };
    island.openSession(find("Present")->userID);
    find("Learned")->tutorialState = TutorialStates::Completed;
    find("Learned")->tutorialSectionsActivated = toInt(TutorialSections::Build);  // without the battles' lessons
    find("Learned")->coinBase = 321;
    find("Pupil")->tutorialState = TutorialStates::Build_Well;
    // Passes the next midnight. Learned and Pupil were last seen `daysAway` days before it.
    const auto passMidnight = [&](int daysAway) {
        find("Present")->lastSeen = island.now();
        // With 31 days, lastSeen is set 30 days before the present moment, and the 24 hours that
        // pass next complete the 31.
        for (const char* name : {"Learned", "Pupil"}) find(name)->lastSeen = island.now() + 24h - daysAway * 24h;
        island.pass(24h);
    };
    passMidnight(31);
    EXPECT_TRUE(hasHome("Learned") && hasHome("Pupil")) << "there are other free plots";

    // This takes away the free plots that spared the two absentees in the first round. From here
    // on, the length of the absence decides.
    fillCities(island, listPlaces(island, ShardIdentifier::isPlayerShard), /*numResidents=*/1);
    passMidnight(29);
    // By the calendar 69 days have gone by, but 40 of them were skipped rather than lived through,
    // so the homes remain.
    skipTime(island, 40 * 24h);
    EXPECT_TRUE(hasHome("Learned") && hasHome("Pupil")) << "an absence of the server doesn't count";
    passMidnight(31);
    EXPECT_TRUE(hasHome("Present"));
    EXPECT_FALSE(hasHome("Learned") || hasHome("Pupil"));

    // Players who had completed the guide find their belongings in the vault. The others start anew.
    mainWorld.catchUp(island.now());
    Visitor learned(island);
    Visitor pupil(island);
    for (auto [visitor, name] : {std::pair(&learned, "Learned"), {&pupil, "Pupil"}}) {
        const auto login = visitor->logIn(name, "secret");
        ASSERT_TRUE(login.Success);
        ASSERT_EQ(login.messageEvents->size(), 1u) << name << " learns the reason";
        EXPECT_EQ(login.messageEvents->front().data1, toInt(CityLostReasons::Inactivity));
    }
    EXPECT_TRUE(hasHome("Learned"));
    EXPECT_EQ(find("Learned")->coinBase, 321);
    EXPECT_TRUE(hasFinishedGuide(find("Learned")->tutorialState, find("Learned")->tutorialSectionsActivated));
    // Exactly one: the barracks are neither lost nor put into the vault twice.
    EXPECT_EQ(std::ranges::count(find("Learned")->transientItems, toInt(buildingTypes::Barracks),
                                 &TransientUserData::ItemType),
              1);
    ASSERT_TRUE(hasHome("Pupil"));
    EXPECT_EQ(find("Pupil")->tutorialState, TutorialStates::NotActive) << "the guide can begin again";
    EXPECT_GT(find("Pupil")->legions.front().currentShardEntityID, 0) << "the legion stands in the new city";
    // An ordinary request follows the login, and the message must still be waiting afterwards.
    pupil.call(GetUserCurrenciesParams());
    EXPECT_EQ(find("Pupil")->messageEvents.size(), 1u) << "the client shows it after the guide";
}

}

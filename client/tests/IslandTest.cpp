/*
 * Plays newcomers through the lessons of the island and through their move to the main world, with
 * clients and worlds in one process. A Newcomer joins one client to the island and offers the
 * single steps of a lesson; the fixture leads whole groups through the same steps and lets time
 * pass. After an order, player.update() exchanges calls and answers, while building work and
 * marches need tick() as well, so the order of these two matters throughout. Some tests write
 * straight into the server's record of a citizen; where the client judges by the same value, its
 * own copy has to be set too.
 */
#include "client/player/UserInfo.h"
#include "client/tests/Battlefield.h"
#include "client/tests/Novice.h"
#include "model/actions/Cohorts.h"
#include "model/actions/Collectors.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/QuestAction.h"
#include "model/actions/RankUp.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/actions/StartResearch.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Sectors.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/Quests.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/TutorialStages.h"
#include "model/shard/Tiles.h"
#include "world/homes/Emigration.h"
#include "world/maker/CityMaker.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

using enum TutorialStates;

namespace {

/// A player who begins on the island and follows the guide.
struct Newcomer {
    /// `number` is also the ID of the player's account.
    Newcomer(World& island, const Clock& clock, int number)
        : island(island),
          player(island, clock, "Novice" + std::to_string(number), number)
    {
        provideScenes(client, {SceneKind::Battle});
    }
    // The server's record of the player. What the client knows is in client.user and may lag
    // behind until the next update.
    Citizen& citizen() { return player.citizen(); }
    TutorialStates state() { return citizen().tutorialState; }
    // This is the server's city, not the client's copy, so tests see the result of an order here
    // without waiting for the client to be told.
    Shard& city() { return island.city(home)->shard; }
    // Several newcomers share a city, so the user ID picks the forum that belongs to this one. It
    // is looked up again on each call and must exist.
    Building forum() { return *city().getUserForum(client.user.userID); }
    // Works only while the citizen has a legion and this legion has a marker in the city, since
    // neither is checked.
    EPtr marker() { return *findMarker(city(), citizen().legions.front()); }

    /// Confirms what the guide shows.
    void continueTutorial()
    {
        client.user.tutorial.advanceTutorial(Lifetime::forever(), {});
        player.update();
    }
    // Goes through a whole battle: ask for the army, start, place the cohorts, resolve, read the
    // result. Each step builds on the answer to the one before, hence the update after each. The
    // attacker has to win, or the lesson can't go on.
    void fight(IPoint tile, ClientBattles::Target target)
    {
        ClientBattles& battles = client.battles;
        // A failed ASSERT leaves only this method, and the lesson that called it would run on.
        // teach() therefore looks for fatal failures after each lesson.
        ASSERT_TRUE(battles.PreBattle(home, citizen().legions.front().legionID, tile, target));
        player.update();
        battles.DoBattle();
        player.update();
        placeCohorts(battles);
        autoResolve(battles);
        player.update();
        // Without a result the next line would read from nothing, so this one has to be an ASSERT.
        ASSERT_TRUE(battles.result());
        EXPECT_TRUE(battles.result()->attackerWins);
        client.scenes.OpenShardScene();
        player.update();
    }
    // ---- Building where the guide wants it
    IPoint tileOf(buildingTypes type, const char* placeName)
    {
        // The guide's places are relative to the forum. The same name thus gives each newcomer a
        // tile of their own, even when many of them build in one city.
        return GetBuildingTopTileRelativeToForum(city(), forum(), getTutorialPlace(placeName), type);
    }
    void build(buildingTypes type, const char* placeName)
    {
        const IPoint tile = tileOf(type, placeName);
        EXPECT_TRUE(client.act<PlaceBuilding>(placement(type, tile))) << placeName;
        player.update();
    }
    void layRoad()
    {
        const IPoint tile = tileOf(buildingTypes::Road, "roadIPoint");
        // A road order takes a batch of tiles; the lesson needs a batch of one.
        const ManageRoadParams road{.logic = logicType::Road1, .batch = {{tile.x, tile.y}}};
        EXPECT_TRUE(client.act<ManageRoad>(road));
        player.update();
    }
    // Returns the first of the player's buildings whose type passes the test. If there are
    // several, the order of getUserBuildings() decides.
    Building ownBuilding(bool (*isWanted)(buildingTypes))
    {
        for (const Building& building : city().getUserBuildings(citizen().userID))
            if (isWanted(building.Type())) return building;
        ADD_FAILURE() << "not built";
        return forum();
    }
    void upgrade(const Building& building)
    {
        EXPECT_TRUE(client.act<MoveBuilding>(MoveBuilding::orderToUpgrade(building))) << nameOf(building.Type());
        player.update();
    }
    // Sends a worker to each of the player's buildings that has something to collect. Buildings
    // without goods and refused orders are passed over silently, so the caller has to find out
    // from the tutorial's state whether anything was collected.
    void collect()
    {
        for (const Building& building : city().getUserBuildings(citizen().userID)) {
            const auto request =
                CreateWorkerCommand::orderToCollect(building, getCommodityTypeFromBuildingType(building.Type()));
            if (request.commodity == Commodities::nothing || client.check<CreateWorkerCommand>(request) != kAccepted)
                continue;
            client.act<CreateWorkerCommand>(request);
            // Updating inside the loop lets the check for the next building reckon with the worker
            // who has just been sent.
            player.update();
        }
    }
    // Orders workers to clear the given number of scrub tiles, wherever the check accepts them.
    // With a count of 4 and only three accepted tiles, the count ends at 1 and the test fails.
    void clearScrub(int count)
    {
        for (const IPoint tile : allTiles()) {
            CreateWorkerCommandParams clear = CreateWorkerCommand::orderToClear(tile, Commodities::scrub);
            clear.ignoreRuinScrubStorage = true;
            // Once the count is 0, the rest of the tiles are passed over without a check.
            if (count == 0 || client.check<CreateWorkerCommand>(clear) != kAccepted) continue;
            client.act<CreateWorkerCommand>(clear);
            player.update();
            --count;
        }
        EXPECT_EQ(count, 0) << "the tutorial needs more scrub than there is";
    }
    // Sends the legion to the first tile at the right distance that it can reach. The march itself
    // takes time, so an attack has to wait for a later lesson.
    void marchTo(const Building& hut)
    {
        SetEntityUnitTargetParams march{.thisShardID = home, .thisEntityID = marker().entityID()};
        constexpr int kDistance = 5;  // near enough to attack
        for (const IPoint tile : squareAround(centreOf(hut), kDistance)) {
            march.atX = tile.x;
            march.atY = tile.y;
            // The square also contains tiles nearer to the hut. Only those at a distance of
            // exactly 5 are tried.
            if (getDistance(tile, centreOf(hut)) != kDistance) continue;
            if (client.check<SetEntityUnitTarget>(march) != kAccepted) continue;
            client.act<SetEntityUnitTarget>(march);
            // Leaves at the first accepted order, so the failure below is recorded only if no tile
            // was accepted.
            return player.update();
        }
        ADD_FAILURE() << "there is no way to the hut";
    }

    World& island;
    Novice player;
    // This and the next member are initialised from the player, so they must stay below it:
    // members are initialised in the order of their declaration.
    Client& client = player.client;
    // Noted once, when the newcomer is created. It still names the island's city after the player
    // has moved away.
    const int64_t home = player.home;
};

// GoogleTest creates a new fixture for each test, so every test begins with fresh worlds and a
// fresh clock.
struct Island : testing::Test, BothWorlds {
    FakeClock clock;
    const int pointsForMove = getRelocationPointCostForInitialMigration();

    /// Lets time pass on the island.
    void tick(DateTime::Duration time = World::kCycle)
    {
        ::tick(island, time);
        // The clients go by this clock and the server by the world's time. Both have to advance by
        // the same amount, which is why tests on the island use this method rather than the global
        // tick().
        clock.now += time;
    }

    using Lesson = std::function<void(Newcomer&)>;
    /// Teaches thirty newcomers at once, each in a suburb of their own. Their legions, huts and buildings must not get
    /// in each other's way.
    void teachThirty(std::initializer_list<Lesson> lessons)
    {
        constexpr int kNumNewcomers = 30;
        constexpr int kNumSuccessors = 12;
        const auto newcomers = enter(1, kNumNewcomers);
        std::map<int64_t, int> numInCity;
        for (const auto& newcomer : newcomers) ++numInCity[newcomer->home];
        // With at most 15 newcomers in a city, thirty of them fill at least two cities.
        for (const auto& [city, count] : numInCity) EXPECT_LE(count, 15) << "one place of each city stays free";
        teach(newcomers, lessons);

        // When these newcomers have moved to the main world, their successors must be able to learn the same.
        for (const auto& newcomer : newcomers) {
            // Only the server's record gets the points, because the move is made directly on the
            // server and no client checks it.
            newcomer->citizen().relocationPoints = pointsForMove;
            EXPECT_EQ(emigrate(island, newcomer->citizen(), {}), kAccepted);
        }
        // The numbers go on at 31 and end at 42, as each one is also an account ID and must not
        // occur twice.
        const auto successors = enter(kNumNewcomers + 1, kNumSuccessors);
        // The first successor has to get the city that the first newcomer left, the second one
        // that of the second, and so on. So places that have become free are really used again.
        for (size_t i = 0; i < successors.size(); ++i) EXPECT_EQ(successors[i]->home, newcomers[i]->home);
        teach(successors, lessons);
    }
    // Creates newcomers with consecutive numbers. They enter one after the other, so each finds
    // the places of those before already taken.
    std::vector<std::unique_ptr<Newcomer>> enter(int firstNumber, int count)
    {
        std::vector<std::unique_ptr<Newcomer>> newcomers;
        for (int i = 0; i < count; ++i) newcomers.push_back(std::make_unique<Newcomer>(island, clock, firstNumber + i));
        return newcomers;
    }
    // Gives one lesson to all newcomers before anybody gets the next one. They are thus at the
    // same stage at the same time, which is when they could get in each other's way. Time passes
    // only between lessons: whatever a lesson starts is complete at the earliest in the next one.
    void teach(const std::vector<std::unique_ptr<Newcomer>>& newcomers, std::initializer_list<Lesson> lessons)
    {
        for (const Lesson& lesson : lessons) {
            for (const auto& newcomer : newcomers) {
                SCOPED_TRACE(newcomer->citizen().userName);
                lesson(*newcomer);
                // A failed ASSERT ends just the lesson in which it stands. Later lessons would
                // build on its result, so teaching stops here.
                if (HasFatalFailure()) return;
            }
            tick(80s);  // until buildings are complete and legions have arrived
            // Brings the clients up to date with what happened in these 80 seconds, before the
            // next lesson checks or orders anything.
            for (const auto& newcomer : newcomers) newcomer->player.update();
        }
        for (const auto& newcomer : newcomers) {
            // The last lesson has to bring the guide to its end; a list of lessons that stops
            // halfway fails here.
            EXPECT_EQ(newcomer->state(), Completed) << newcomer->citizen().userName;
            EXPECT_THAT(newcomer->player.errors, testing::IsEmpty()) << newcomer->citizen().userName;
        }
    }
};

// The lessons follow the guide: start, beat the barbarians near the forum, refill the cohorts,
// march to the hut, attack it, rise in rank. Marching and attacking are separate lessons so that
// the legion has time to arrive.
TEST_F(Island, thirtyNewcomersLearnToFightAtTheSameTime)
{
    teachThirty({
        [](Newcomer& newcomer) {
            // The player may have fought before the lesson, so that the barbarians have grown.
            Building hut = *newcomer.city().getBuildingPtr(
                getBarbHutForTutorialSpawn(newcomer.city(), newcomer.forum())->buildingID);
            // Changes the building in the server's city, before the client starts the lesson.
            hut.set_Type(buildingTypes::BarbHall3);
            constexpr int kGrownArmy = 412;
            // Starting the lesson has to undo this: the lesson with the march expects
            // kFirstCampArmy in the hut instead of 412.
            hut.set_B4_ArmyID(kGrownArmy);
            const double pointsBefore = newcomer.client.user.TacticalPoints();
            EXPECT_TRUE(newcomer.client.user.tutorial.startTutorial(TutorialSections::Fight, Lifetime::forever(), {}));
            newcomer.player.update();
            EXPECT_EQ(newcomer.client.user.TacticalPoints(), pointsBefore) << "the lesson costs no points";
        },
        [](Newcomer& newcomer) {
            const auto army = getGuidesBarbarians(newcomer.city(), tileOf(newcomer.forum()));
            // Without this army there is nothing to fight, and the next line reads its tile.
            ASSERT_TRUE(army);
            newcomer.fight(tileOf(*army), ClientBattles::Target::Entity);
            EXPECT_EQ(newcomer.state(), Fight_Battle_Prize);
            newcomer.continueTutorial();
            // This is the whole balance, not the gain, so the player must have had none left
            // before the prize.
            EXPECT_EQ(newcomer.client.user.TacticalPoints(), 20) << "the prize";
        },
        [](Newcomer& newcomer) {
            // How the battle went decides whether the guide asks for this step. If it doesn't, the
            // lesson does nothing, and the next one expects the same state either way.
            if (newcomer.state() != Fight_Refresh_Troops) return;  // no losses, or no coins for recruits
            const ApplyFormationsParams refill{.legionID = newcomer.citizen().legions.front().legionID};
            EXPECT_TRUE(newcomer.client.act<ApplyFormations>(refill));
            newcomer.player.update();
        },
        [](Newcomer& newcomer) {
            EXPECT_EQ(newcomer.state(), Fight_Battle_Hut);
            EXPECT_EQ(getBarbHutForTutorialSpawn(newcomer.city(), newcomer.forum())->B4_ArmyID(), kFirstCampArmy);
            newcomer.marchTo(*getBarbHutForTutorialSpawn(newcomer.city(), newcomer.forum()));
        },
        [](Newcomer& newcomer) {
            const Building hut = *getBarbHutForTutorialSpawn(newcomer.city(), newcomer.forum());
            // The hut is attacked as a building, whereas the army in the second lesson was an
            // entity on the map.
            newcomer.fight(tileOf(hut), ClientBattles::Target::Building);
            EXPECT_EQ(newcomer.state(), Fight_Battle_Hut_Prize);
            newcomer.continueTutorial();
        },
        [](Newcomer& newcomer) {
            if (newcomer.state() == Fight_Rank_Up) {  // skipped if the player can't rise yet
                newcomer.client.act<RankUp>({});
                newcomer.player.update();
            }
            newcomer.continueTutorial();
            // Holds for both ways through this lesson, and a higher rank is fine, too.
            EXPECT_GE(newcomer.citizen().rank, 2);
        },
    });
}

TEST_F(Island, thirtyNewcomersBuildAtTheSameTime)
{
    // Each use is a lesson of its own, so the 80 seconds after it let the house be completed
    // before the next upgrade. It is the first house found that gets upgraded.
    const auto upgradeHouse = [](Newcomer& newcomer) { newcomer.upgrade(newcomer.ownBuilding(isHouse)); };
    teachThirty({
        [](Newcomer& newcomer) {
            EXPECT_TRUE(newcomer.client.user.tutorial.startTutorial(TutorialSections::Build, Lifetime::forever(), {}));
            newcomer.player.update();
        },
        [](Newcomer& newcomer) { newcomer.build(buildingTypes::House, "houseIPoint"); },
        [](Newcomer& newcomer) { newcomer.build(buildingTypes::Well, "wellIPoint"); },
        [](Newcomer& newcomer) {
            newcomer.layRoad();
            // The guide goes on as soon as the road is laid; no time has to pass for that.
            EXPECT_EQ(newcomer.state(), Build_Collect_Water);
        },
        [](Newcomer& newcomer) {
            newcomer.collect();
            newcomer.continueTutorial();
        },
        upgradeHouse,
        upgradeHouse,
        [](Newcomer& newcomer) {
            newcomer.build(buildingTypes::Well, "wellIPoint2");
            newcomer.continueTutorial();
        },
        upgradeHouse,
        [](Newcomer& newcomer) {
            const StartResearchParams study{.researchType = Researches::Fish_Warehouse_storage};
            EXPECT_TRUE(newcomer.client.act<StartResearch>(study));
            newcomer.player.update();
            // A city with 15 newcomers gets 15 x 4 = 60 of these orders within this one lesson.
            newcomer.clearScrub(4);
        },
        [](Newcomer& newcomer) {
            newcomer.build(buildingTypes::FishFarm, "fishfarmIPoint1");
            newcomer.continueTutorial();
        },
        [](Newcomer& newcomer) { newcomer.collect(); },
        upgradeHouse,
        [](Newcomer& newcomer) {
            newcomer.continueTutorial();
            newcomer.continueTutorial();  // skips the prize and the explanation of workers
            EXPECT_EQ(newcomer.state(), Build_Upgrade_Forum);
            // This work may outlast the 80 seconds between lessons. The next lesson therefore
            // ticks until the forum is complete; since time passes for everybody, the wait for the
            // first newcomer also shortens that for the others.
            newcomer.upgrade(newcomer.forum());
        },
        [this](Newcomer& newcomer) {
            while (newcomer.forum().isConstructing(newcomer.city().gameTick())) tick();
        },
        [](Newcomer& newcomer) {
            // The test itself tells the guide that the forum is complete, and hands over the
            // server's city, on which the lesson before has waited.
            newcomer.client.user.tutorial.HandleFTUEForumCompleteState(newcomer.city());
            newcomer.continueTutorial();
        },
    });
}

/// What the server would refuse during a lesson isn't offered. While the player leaves the lesson, the server decides.
TEST_F(Island, aLessonAboutBattlesAllowsNoResearch)
{
    Newcomer newcomer(island, clock, 7);
    tick(20s);
    newcomer.player.update();
    Client& client = newcomer.client;
    const StartResearchParams study{.researchType = Researches::Fish_Warehouse_storage};
    // Shows that the research is possible in itself, so the refusal below can come only from the
    // lesson.
    EXPECT_EQ(client.check<StartResearch>(study), kAccepted);
    EXPECT_TRUE(client.user.tutorial.startTutorial(TutorialSections::Fight, Lifetime::forever(), {}));
    newcomer.player.update();
    EXPECT_EQ(client.check<StartResearch>(study),
              ErrorCodes::ERROR_CODE_TUTORIAL_BLOCK__ACTION_NOT_ALLOWED_AT_THIS_TIME);
    // act() has to refuse just as check() does.
    EXPECT_FALSE(client.act<StartResearch>(study));
    // No update follows, so the client has no answer yet to its leaving. It must nevertheless
    // accept the research at once.
    client.user.tutorial.quitTutorial();
    EXPECT_TRUE(client.act<StartResearch>(study));
    newcomer.player.update();
    // The server's record proves that the order wasn't only accepted by the client but also
    // carried out.
    EXPECT_EQ(newcomer.citizen().currentResearch, study.researchType);
}

/// Later lessons need this research, so a player without points gets it anyway.
TEST_F(Island, theTutorialGivesMissingResearch)
{
    Newcomer newcomer(island, clock, 7);
    tick(20s);
    newcomer.player.update();
    // Set on the server alone; the client learns of it through the answer to its next call.
    newcomer.citizen().tutorialState = Build_Research_Fish_Storage;
    // Both records are set to 0, so neither side can pay for the research in the normal way.
    newcomer.citizen().researchPoints = newcomer.client.user.researchPoints = 0;
    newcomer.client.balances.markOutdated();               // causes a call; each call updates the guide
    for (int i = 0; i < 2; ++i) newcomer.player.update();  // until the client knows the research, too
    EXPECT_EQ(newcomer.state(), Build_Fish_Farm_1);
    // The server may know the research before the client does, so both records are checked.
    for (const Player* player : bothRecords(newcomer.citizen(), newcomer.client))
        EXPECT_EQ(getResearchLevel(player->researches, Researches::Fish_Warehouse_storage), 1);
}

/// Collectors from every city of the island go to the same villages.
TEST_F(Island, collectorsFindTheGoodsOfTheQuests)
{
    std::unique_ptr<Newcomer> newcomer;  // lives in another city than the island's first one
    // Tries one newcomer after another until one gets a home outside the first city. Each try
    // needs a new number, since the number is the account's ID.
    for (int number = 1; !newcomer || newcomer->home == island.firstShardID(); ++number)
        newcomer = std::make_unique<Newcomer>(island, clock, number);
    tick(20s);
    Citizen& novice = newcomer->citizen();
    Client& client = newcomer->client;
    // Turns the barracks into the collectors' camp on the server, which saves the test from
    // building one.
    newcomer->ownBuilding([](buildingTypes type) { return type == buildingTypes::Barracks; })
        .set_Type(buildingTypes::ExplorersCamp);
    // Each entry stands for one collector and names their home, so the same city appears twice.
    novice.explorerHomes = client.user.explorerHomes = {newcomer->home, newcomer->home};  // two collectors
    tick(20s);
    newcomer->player.update();

    const QuestItem& quest = *getQuestItemData(Quest_Stage_Name::Tax_Collected_Commodities_Water_80);
    // Opens the quest directly on the server, where the goods are counted later.
    novice.quests.branchCombat.emplace().emplace_back().stageName = quest.stageName;
    SendExplorersParams send{.numToSend = 1};
    // The island's villages have the numbers 1 to 3.
    for (const auto& [target, isVillage] : {std::pair(4, false), {0, false}, {2, true}}) {
        // The numbers 0 and 4 lie just outside both ends of the range and must be refused. Only
        // the order to village 2 goes through, so one of the two collectors stays at home.
        send.targetSettlement = target;
        EXPECT_EQ(client.act<SendExplorers>(send), isVillage) << target;
    }
    newcomer->player.update();
    EXPECT_EQ(client.user.explorers.NumAvailableExplorers(newcomer->home), 1);
    EXPECT_THAT(client.user.explorers.lastFeedInSettlements()->village_Amount, testing::ElementsAre(0, 100, 100, 100))
        << "entry 0 isn't used";
    const Explorer& party = novice.explorers.front();
    constexpr auto kJourney = 16min;  // each way
    EXPECT_EQ(party.EndDate - party.StartDate, kJourney);
    EXPECT_TRUE(island.map.getSettlement(int32_t(party.SettlementID))) << "a place that the map shows";
    // Twice 16 minutes for the way there and back, with 20 seconds to spare for the return to be
    // handled.
    tick(2 * kJourney + 20s);
    newcomer->player.update();
    // At least the amount that the quest asks for must have been counted; more does no harm.
    EXPECT_GE(findOpenQuest(novice.quests, quest.stageName)->data, quest.itemData);
    EXPECT_EQ(client.user.explorers.NumAvailableExplorers(newcomer->home), 2);
}

/// The empire map leads newcomers to cities of the main world, whose citizens can get letters from the island.
TEST_F(Island, newcomersReachCitizensOfTheMainWorld)
{
    Newcomer newcomer(island, clock, 7);
    const int64_t person = mainWorld.addPlayer("Anna", 8).userID;
    const int64_t simulated = mainWorld.citizens.simulatedIDs().front();
    // Played and simulated citizens must both be found from the island.
    for (const int64_t userID : {person, simulated}) {
        // Declared inside the loop, so the answer about the first citizen can't pass for one about
        // the second.
        std::optional<GetUserInfoData_ReturnData> answer;
        askAboutUser(newcomer.client, userID, Lifetime::forever(), [&](const auto& reply) { answer = reply; });
        newcomer.player.update();
        ASSERT_TRUE(answer);
        // The first half guards the second: without user info there are no cities to look at.
        EXPECT_TRUE(answer->userInfo && !elementsOf(answer->userInfo->cities).empty());
    }
}

/// Returns whether the goal of the quest "Off to the empire" is reached.
bool isInEmpire(World& world, const Citizen& citizen)
{
    // Only the quest's name is filled in. Whether the goal is reached thus depends on the citizen
    // and their city, not on progress noted earlier.
    const QuestProgress progress{.stageName = Quest_Stage_Name::Migrated_From_Feedin};
    const Shard& city = world.city(homeOf(citizen))->shard;
    return QuestAction::goalOf(city, citizen, world.moment(), *getQuestItemData(progress.stageName), progress)
        .isReached;
}

TEST_F(Island, theMoveToItalySucceedsThoughTheAnswerIsLost)
{
    Newcomer newcomer(island, clock, 7);
    // The client checks the price before it calls, and the server checks it again, so both need
    // the points.
    newcomer.client.user.relocationPoints = newcomer.citizen().relocationPoints = pointsForMove;
    bool hasLeft = false;
    newcomer.client.cityMoves.leftIsland = [&](bool) { hasLeft = true; };
    // From here no answer arrives. The client must still report that the player has left, for the
    // server may have carried out the move.
    newcomer.player.http.loseAnswers();
    newcomer.client.calls.repeatTime = 0s;  // the lost call isn't repeated
    EXPECT_TRUE(newcomer.client.cityMoves.migrateOutOfFeedinAuto());
    newcomer.player.update();
    EXPECT_TRUE(hasLeft) << "the next login shows the new city";
}

TEST_F(Island, theMoveToItalyKeepsAllPossessions)
{
    Newcomer newcomer(island, clock, 7);
    tick(20s);
    newcomer.player.update();
    Citizen& novice = newcomer.citizen();
    // Rank and coins are set on the server only, as the move starts from the server's record.
    novice.rank = 6;
    novice.coinBase = 432;
    // One point too few: the client must refuse, and the player stays on the island.
    newcomer.client.user.relocationPoints = novice.relocationPoints = pointsForMove - 1;
    EXPECT_FALSE(newcomer.client.cityMoves.migrateOutOfFeedinAuto());
    EXPECT_FALSE(isInEmpire(island, novice));
    // Now the price can be paid and 20 points are left over, which the settler has to bring along.
    newcomer.client.user.relocationPoints = novice.relocationPoints = pointsForMove + 20;
    const int numLegions = int(novice.legions.size());

    bool hasLeft = false;
    newcomer.client.cityMoves.leftIsland = [&](bool) { hasLeft = true; };
    EXPECT_TRUE(newcomer.client.cityMoves.migrateOutOfFeedinAuto());
    newcomer.player.update();
    EXPECT_TRUE(hasLeft);
    // The account's number is the same in both worlds, so it finds the citizen whom the move has
    // created.
    const Citizen* settler = mainWorld.citizens.findByAccount(7);
    ASSERT_TRUE(settler);
    EXPECT_TRUE(isInEmpire(mainWorld, *settler)) << "the quest needs it";
    EXPECT_EQ(settler->rank, 6);
    EXPECT_EQ(settler->coinBase, 432);
    EXPECT_EQ(settler->relocationPoints, 20);
    EXPECT_EQ(int(settler->legions.size()), numLegions);

    // The legion enters the new city when its barracks are placed.
    mainWorld.tick();
    // A second client enters the main world as the settler; the newcomer's client belongs to the
    // island.
    Novice mover(mainWorld, clock, *settler);
    mover.client.scenes.OpenShardScene();
    ::tick(mainWorld, clock, mover, 30s);  // until the client shows the new city
    const auto& vault = settler->transientItems;
    // The move puts the barracks among the stored items, where they wait to be placed.
    const auto* barracks = findIn(vault, toInt(buildingTypes::Barracks), &TransientUserData::ItemType);
    ASSERT_TRUE(barracks);
    PlaceBuildingParams request = placement(buildingTypes::Barracks);
    // Ties the order to the stored barracks.
    request.transientID = barracks->ItemID;
    EXPECT_TRUE(mover.client.act<PlaceBuilding>(findSite<PlaceBuilding>(mover.client, request)));
    ::tick(mainWorld, clock, mover, 1min);  // until the barracks are complete and the legion is inside
    // Checks the server's record and the client's. The name Player:: is needed because the
    // client's user data has another member called legions, which hides this one.
    for (const Legion& legion : {settler->legions.front(), mover.client.user.Player::legions.front()}) {
        EXPECT_EQ(legion.currentShard, homeOf(*settler));
        EXPECT_GT(legion.currentShardEntityID, 0);
    }
    // An ID above 0 is a real city. The settler has one in the main world, while the island's
    // record must have lost its own.
    EXPECT_GT(homeOf(*settler), 0);
    EXPECT_GT(mainWorld.map.levelOf(homeOf(*settler)), 0);
    EXPECT_LE(homeOf(newcomer.citizen()), 0) << "the player has no city on the island any more";
}

}

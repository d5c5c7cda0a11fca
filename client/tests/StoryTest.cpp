#include "base/Resources.h"
#include "client/city/CityRecords.h"
#include "client/tests/Battlefield.h"
#include "client/tests/LocalGame.h"
#include "model/actions/Cohorts.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/RankUp.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/CityValues.h"
#include "model/empire/MapDefinition.h"
#include "model/layer/Combat.h"
#include "model/records/BattleReport.h"
#include "model/records/ResearchCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/Reports.h"
#include "model/rules/ResearchOrder.h"
#include "model/shard/Tiles.h"
#include "net/AccountAnswer.h"
#include "world/storage/Database.h"
#include "world/tests/Empire.h"
#include "world/tests/WorldFile.h"

#include <gtest/gtest.h>

#include <random>

namespace {

/// The quality of a connection: one in `answersPerLoss` answers is lost or damaged; 0 = none.
struct Line {
    const char* name;
    unsigned answersPerLoss;
};

/// A player's first hour, from the registration to a won battle and the next login, in a world that is stored in a
/// file.
struct StoryTest : testing::TestWithParam<Line> {
    const WorldFile file;
    const Resources& resources = Resources::ofProgram();
    FakeClock clock;
    std::unique_ptr<World> world;
    std::unique_ptr<LocalClient> anna;  // the player's client, which starts at the login screen
    std::mt19937 random{1};
    Researches startedResearch{};

    void SetUp() override
    {
        startWorld();
        ASSERT_TRUE(world->hasMap()) << "the build packs the empire's map";
        ASSERT_TRUE(world->admit("Anna", "secret"));
        world->tick();
        startClient();
    }
    void TearDown() override
    {
        anna.reset();
        world.reset();
    }

    void startWorld()
    {
        world = std::make_unique<World>(std::make_unique<Database>(file.path), loadEmpire(), kStart);
        ASSERT_EQ(world->database().failure(), "");
    }
    void startClient()
    {
        anna = std::make_unique<LocalClient>(*world, clock, ClientSetup{.resources = &resources});
        anna->http.changeAnswer = [this](HttpAnswer& answer) {
            // These files are read in another thread, which would make the test's random numbers unpredictable.
            if (anna->http.path.starts_with("/shards/empire/")) return;
            if (GetParam().answersPerLoss == 0 || random() % GetParam().answersPerLoss) return;
            switch (random() % 4) {
            case 0: answer = {0, {}, "no line"}; break;
            case 1: answer = {502, "<html>Bad gateway</html>", "bad gateway"}; break;
            case 2: answer.body.resize(answer.body.size() / 2); break;
            case 3: answer.body.clear(); break;
            }
        };
        anna->client.showMessage = [](const std::string&, const std::string&, const std::function<void()>& closed) {
            if (closed) closed();
        };
        provideScenes(anna->client, {SceneKind::Shard, SceneKind::Battle});
    }

    /// Lets time pass for client and world.
    void wait(DateTime::Duration time) { passSeconds(clock, *anna, time, world.get()); }

    Shard& serversCity() { return world->firstCity(); }
    const Shard& clientsCity() { return *anna->client.shards.playingShard(); }
    Citizen& citizen() { return *world->citizens.findByName("Anna"); }
    PlayerID ownPlayer() { return serversCity().findPlayer(citizen().userID); }

    bool isInside() { return anna->client.shards.playingShard() && anna->client.user.userID > 0; }
    void enter()
    {
        Client& client = anna->client;
        if (!client.session.isLoggedIn()) anna->logIn("Anna");
        if (client.session.isLoggedIn() && client.worlds.activeWorlds().empty())
            client.worlds.refreshWorldsList(anna->panel, [](bool) {});
        anna->update();
        if (client.session.isLoggedIn() && !client.worlds.activeWorlds().empty() && client.game.PlayingShardID < 1)
            anna->enter();
        for (int i = 0; i < 3 && !isInside(); ++i) wait(10s);
    }

    /// Repeats the attempt until the goal is reached. With a good connection a single one must be enough. The player
    /// enters the city first, and again after each disconnection.
    void until(const char* goal, const std::function<bool()>& isDone, const std::function<void()>& attempt)
    {
        const int maxAttempts = GetParam().answersPerLoss ? 20 : 1;
        for (int i = 0; i < maxAttempts && !(isInside() && isDone()); ++i) {
            for (int attempts = 0; attempts < maxAttempts && !isInside(); ++attempts) enter();
            ASSERT_TRUE(isInside()) << goal;
            if (isDone()) break;
            attempt();
            anna->update();
            do {
                wait(1s);
            } while (clock.now % World::kCycle != 5s);  // the middle of a cycle
            wait(10s);                                  // until the next update has arrived
        }
        ASSERT_TRUE(isInside() && isDone()) << goal << testing::PrintToString(anna->errors);
        ASSERT_TRUE(GetParam().answersPerLoss || anna->image() == serversCity().innerSpace)
            << goal << ": the client's image of the city differs from the server's";
    }
    void untilInside(const char* goal)
    {
        until(
            goal, [] { return true; }, [] {});
    }

    // The stages of the hour, in their order
    void buildRoadAndHouse();
    void collectWater();
    void upgradeHouse();
    void refillLegion();
    void fightCamp();
    void riseAndStudy();
    void replayReport();
    void leaveAndReturn();
};

int countRoads(const Shard& shard)
{
    int roads = 0;
    for (const IPoint tile : allTiles()) roads += shard.tile(tile).isPlayersRoad();
    return roads;
}

void StoryTest::buildRoadAndHouse()
{
    const int houses = countHouses(serversCity(), ownPlayer());
    const int roads = countRoads(serversCity());
    until(
        "a road", [&] { return countRoads(clientsCity()) > roads; },
        [&] {
            const ManageRoadParams road{.logic = logicType::Road1};
            anna->client.act<ManageRoad>(findSite<ManageRoad>(anna->client, road));
        });
    until(
        "a house", [&] { return countHouses(clientsCity(), ownPlayer()) > houses; },
        [&] {
            const PlaceBuildingParams house = placement(buildingTypes::House);
            anna->client.act<PlaceBuilding>(findSite<PlaceBuilding>(anna->client, house));
        });

    // A deed that isn't allowed is refused without asking the server.
    anna->errors.clear();
    const IPoint forum = clientsCity().findForumXYForUserID(citizen().userID);
    anna->client.act<PlaceBuilding>(placement(buildingTypes::Well, forum));
    EXPECT_EQ(anna->errors.size(), 1u);
    EXPECT_FALSE(anna->http.deliver());
}

void StoryTest::collectWater()
{
    const auto water = [&] {
        return serversCity().getUserShardResources(citizen().userID)->getCommodity(Commodities::Water);
    };
    const double waterBefore = water();
    wait(5min);
    until(
        "water", [&] { return water() > waterBefore; },
        [&] {
            for (const Building& well : clientsCity().getPlayerBuildings(ownPlayer())) {
                if (well.Type() != buildingTypes::Well) continue;
                anna->client.act<CreateWorkerCommand>(CreateWorkerCommand::orderToCollect(well, Commodities::Water));
                return;
            }
        });
}

/// Waits until a build team is free, then upgrades a house.
void StoryTest::upgradeHouse()
{
    const auto countUpgraded = [&] {
        return std::ranges::count(clientsCity().getPlayerBuildings(ownPlayer()), buildingTypes::House_Hovel_2,
                                  &Building::Type);
    };
    const auto upgradedBefore = countUpgraded();
    for (int i = 0; i < 100 && !hasFreeBuildTeam(serversCity(), citizen()); ++i) wait(10s);
    until(
        "a better house", [&] { return countUpgraded() > upgradedBefore; },
        [&] {
            const Player& player = anna->client.user.playerNow();
            for (const Building& house : clientsCity().getPlayerBuildings(ownPlayer())) {
                if (house.Type() != buildingTypes::House) continue;
                const MoveBuildingParams request = MoveBuilding::orderToUpgrade(house);
                if (MoveBuilding::check(clientsCity(), player, request) != kAccepted) continue;
                anna->client.act<MoveBuilding>(request);
                return;
            }
        });
}

void StoryTest::refillLegion()
{
    citizen().legions.front().formations->front().currentOccupancy = 1;
    anna->client.user.legions.forceLegionRefillRefresh();
    anna->update();  // a full legion can't be refilled
    until(
        "recruits", [&] { return citizen().legions.front().formations->front().currentOccupancy > 1; },
        [&] { anna->client.act<ApplyFormations>({.legionID = citizen().legions.front().legionID}); });
}

void StoryTest::fightCamp()
{
    citizen().coinBase += 100;  // as from taxes, since the recruitment leaves too little for a battle
    const Legion* legion = anna->client.user.legions.getThisPlayersLegionInShard(clientsCity().ShardID);
    ASSERT_TRUE(legion);
    const int legionID = legion->legionID;
    const int markerID = legion->currentShardEntityID;
    const IPoint camp = tileOf(findCamp(clientsCity(), citizen().userID));
    // On the server, a legion stands on its target as soon as the order is accepted.
    const auto isNear = [&] {
        return canPlayerAttackLocationWithRangeCheck(serversCity(), *serversCity().getEPtr(markerID), camp) ==
               kAccepted;
    };
    for (int distance = 3; distance < 9 && !isNear(); ++distance)
        for (const IPoint tile : squareAround(camp, distance)) {
            const SetEntityUnitTargetParams march{
                .atX = tile.x, .atY = tile.y, .thisEntityID = markerID, .legionID = legionID};
            if (SetEntityUnitTarget::check(clientsCity(), anna->client.user, march) != kAccepted) continue;
            anna->client.act<SetEntityUnitTarget>(march);
            anna->update();
            wait(GetParam().answersPerLoss ? 5s : 0s);  // a lost order delays the next one by that time
            if (isNear()) break;
        }
    ASSERT_TRUE(isNear());
    wait(20s);

    ClientBattles& battles = anna->client.battles;
    until(
        "the camp is beaten", [&] { return !battles.isWaitingForResult() && !buildingOn(serversCity(), camp); },
        [&] {
            if (battles.isWaitingForResult()) return;
            battles.PreBattle(clientsCity().ShardID, legionID, camp, ClientBattles::Target::Building);
            anna->update();
            if (!anna->client.scenes.IsInBattleScene()) return;
            battles.DoBattle();
            anna->update();
            if (battles.currentBattleMode() != ClientBattleMode::BattleRun) return battles.leave();
            placeCohorts(battles);
            autoResolve(battles);
            for (int i = 0; i < 10 && battles.isWaitingForResult(); ++i) {
                anna->update();
                wait(3s);
            }
            if (battles.result()) battles.leave();
        });
}

/// Spends the prestige that the victory has earned on a rank, and starts a research.
void StoryTest::riseAndStudy()
{
    until(
        "a rank", [&] { return citizen().rank > 1; },
        [&] {
            const RankUpParams request{.thisShardID = clientsCity().ShardID};
            anna->client.act<RankUp>(request);
        });
    startedResearch = getResearchOrder(citizen().rank, citizen().researches).front();
    const int level = anna->client.research.getResearchLevel(startedResearch);
    until(
        "a research",
        [&] {
            return anna->client.user.currentResearch == startedResearch ||
                   anna->client.research.getResearchLevel(startedResearch) > level;
        },
        [&] { anna->client.research.doResearch(startedResearch, anna->panel, {}); });
}

void StoryTest::replayReport()
{
    const Report* report = nullptr;
    until(
        "the report", [&] { return report != nullptr; },
        [&] {
            anna->client.reports.refreshHeaders();
            anna->update();
            const auto attacks = anna->client.reports.getReports(ReportSections::Attacks);
            if (attacks.empty()) return;
            const int64_t id = attacks.front()->reportID;
            anna->client.reports.getFullReport(id, anna->panel, [](const Report&) {});  // requests the report
            anna->update();
            report = anna->client.reports.getFullReport(id, anna->panel, [](const Report&) {});
        });
    const auto battle = ReportsCommonFunctions::DecodeBattleData(*report);
    ASSERT_TRUE(battle);
    EXPECT_TRUE(isBattleReportWin(battle->reportType));
    openBattleReport(anna->client, battle->reportID);
    ASSERT_EQ(anna->client.battles.currentBattleMode(), ClientBattleMode::BattleRunFromReport);
    EXPECT_EQ(anna->client.battles.prebattleEnemyType(), BattleCostTypes::Unknown) << "not the last battle's enemy";
    for (int frame = 0; frame < 100'000 && !anna->client.battles.result(); ++frame) anna->client.battles.update(0.05);
    ASSERT_TRUE(anna->client.battles.result());
    EXPECT_TRUE(anna->client.battles.result()->attackerWins && anna->client.battles.map.attackerWins());
    anna->client.battles.leave();
}

/// The player logs out, and the world restarts. Everything is as before.
void StoryTest::leaveAndReturn()
{
    untilInside("the player is in the city");
    anna->client.logOut();
    anna->client.update();
    EXPECT_FALSE(isInside());
    const Bytes city = serversCity().innerSpace;
    const Citizen before = citizen();
    anna.reset();
    world.reset();
    startWorld();
    startClient();
    EXPECT_TRUE(serversCity().innerSpace == city);
    untilInside("the player is back");
    ASSERT_TRUE(isInside());
    EXPECT_EQ(anna->client.user.Player::legions.size(), before.legions.size());
    EXPECT_EQ(anna->client.user.prestigeLevel, before.prestigeLevel);
    EXPECT_EQ(anna->client.user.coinBase, before.coinBase);
    EXPECT_EQ(anna->client.user.currentResearch, before.currentResearch);
    EXPECT_EQ(anna->client.research.getResearchLevel(startedResearch),
              getResearchLevel(before.researches, startedResearch));
    EXPECT_EQ(countHouses(clientsCity(), ownPlayer()), countHouses(serversCity(), ownPlayer()));
    EXPECT_EQ(anna->client.reports.countReports(ReportSections::Attacks), 1);
}

TEST_P(StoryTest, theFirstHour)
{
    untilInside("the player is at home");
    ASSERT_TRUE(isInside());
    EXPECT_GE(countHouses(clientsCity(), ownPlayer()), 1) << "the suburb exists at the first login";
    for (const auto stage :
         {&StoryTest::buildRoadAndHouse, &StoryTest::collectWater, &StoryTest::upgradeHouse, &StoryTest::refillLegion,
          &StoryTest::fightCamp, &StoryTest::riseAndStudy, &StoryTest::replayReport, &StoryTest::leaveAndReturn}) {
        (this->*stage)();
        if (HasFatalFailure()) return;
    }
}

INSTANTIATE_TEST_SUITE_P(Lines, StoryTest, testing::Values(Line{"good", 0}, Line{"bad", 4}),
                         [](const auto& info) { return std::string(info.param.name); });

}

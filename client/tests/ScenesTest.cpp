#include "client/tests/LocalGame.h"

#include <gmock/gmock.h>

namespace {

using Log = std::vector<std::string>;

struct RecordedScene : RScene {
    RecordedScene(Log& log, std::string name) : log(log), name(std::move(name)) {}
    void Initialise() override { log.push_back(name + " starts"); }
    void OnUnload() override { log.push_back(name + " unloads"); }
    Log& log;
    std::string name;
};

struct ScenesTest : testing::Test {
    FakeClock clock;
    World world{kStart};
    LocalPlayer anna{world, clock, "Anna"};
    SceneUpdater& scenes = anna.client.scenes;
    static constexpr int64_t kOtherCity = 1;
    Log log;

    void SetUp() override
    {
        for (const auto& [kind, name] :
             {std::pair(SceneKind::Login, "login"), {SceneKind::Shard, "city"}, {SceneKind::Battle, "battle"}})
            scenes.provide(kind,
                           [this, name = std::string(name)] { return std::make_unique<RecordedScene>(log, name); });
        scenes.showLoadingScreen = [this](bool isShown, const auto& then) {
            log.push_back(isShown ? "cover" : "uncover");
            if (then) then();
        };
    }
};

TEST_F(ScenesTest, unloadTheOldSceneBeforeTheNewOneStarts)
{
    scenes.OpenLoginScene();
    scenes.OpenLoginScene();  // already open
    anna.client.game.PlayingShardID = world.firstShardID();
    world.tick();
    anna.update();           // the city has been loaded and is shown at once
    scenes.OpenEmpireMap();  // no function creates this scene
    scenes.OpenBattleMap({BattleOpening::Purpose::Fight, 7});
    scenes.ReturnFromBattle();
    EXPECT_THAT(log,
                testing::ElementsAre("login starts", "login unloads", "city starts", "uncover", "city unloads",
                                     "battle starts", "uncover", "cover", "battle unloads", "city starts", "uncover"));
    EXPECT_EQ(scenes.CurrentScene(), SceneKind::Shard);
}

TEST_F(ScenesTest, returnToTheMapOfTheBattle)
{
    scenes.provide(SceneKind::Empire, [this] { return std::make_unique<RecordedScene>(log, "map"); });
    scenes.OpenBattleMap({.purpose = BattleOpening::Purpose::PlanLegion, .ID = 7, .cameFromShard = false});
    scenes.ReturnFromBattle();
    EXPECT_EQ(scenes.CurrentScene(), SceneKind::Empire);
    EXPECT_EQ(log.back(), "uncover") << "the map is shown without the loading screen";
}

TEST_F(ScenesTest, rememberTheMapBeforeSenateAndEpochs)
{
    for (const SceneKind kind : {SceneKind::Empire, SceneKind::Senate, SceneKind::Epochs})
        scenes.provide(kind, [this] { return std::make_unique<RecordedScene>(log, "another"); });
    scenes.OpenEmpireMap();
    scenes.OpenSenateScene();
    scenes.OpenEpochsScreenScene();
    scenes.CloseEpochsScreenAndGoToPreviousScreen();
    EXPECT_EQ(scenes.CurrentScene(), SceneKind::Senate);
    EXPECT_TRUE(scenes.lastMapWasEmpire());
    scenes.OpenShardScene(/*fromLogin=*/true);
    scenes.OpenSenateScene();
    EXPECT_FALSE(scenes.lastMapWasEmpire());
}

TEST_F(ScenesTest, hideACityUntilItIsLoaded)
{
    anna.client.game.PlayingShardID = kOtherCity;
    scenes.OpenShardScene(world.firstShardID());
    EXPECT_THAT(log, testing::ElementsAre("cover", "city starts"));
    world.tick();
    anna.update();
    EXPECT_EQ(log.back(), "uncover");
}

TEST_F(ScenesTest, stayHiddenWhenThePlayerIsLeaving)
{
    world.tick();
    anna.client.game.PlayingShardID = world.firstShardID();
    anna.update();
    scenes.OpenShardScene();
    std::function<void()> afterCovering;
    scenes.showLoadingScreen = [&](bool isShown, const auto& then) {
        log.push_back(isShown ? "cover" : "uncover");
        afterCovering = then;
    };
    scenes.OpenShardScene(kOtherCity);
    anna.client.notices.changed(Topic::CityShown);  // about the old city, which must stay hidden
    anna.update();
    EXPECT_EQ(log.back(), "cover");
    afterCovering();
    EXPECT_EQ(anna.client.game.PlayingShardID, kOtherCity);
}

/// A city's updates are ten seconds apart: update 100 is at 1,000,000 milliseconds.
TEST(GameTick, followsTheServerAtFirstAndJumpsOnlyWhenFarOff)
{
    const struct {
        int64_t drift;
        int64_t tick;
    } cases[] = {{2999, 1'022'999}, {3000, 1'023'000}, {3001, 1'020'000}, {-3001, 1'020'000}};
    for (const auto& [drift, tick] : cases) {
        FakeClock clock;
        const ServerClock serverClock(clock);
        GameTick gameTick(clock, serverClock);
        gameTick.setClientSideGameTick(100, /*setupCall=*/true);
        const DateTime later = gameTick.timeOf(2'000'000);
        clock.now += 10'500ms;
        EXPECT_EQ(gameTick.getCurrentGameTick(), 1'010'500);
        EXPECT_EQ(gameTick.timeOf(2'000'000), later);
        // The first update after the opening always sets the time.
        gameTick.setClientSideGameTick(101, /*setupCall=*/false);
        EXPECT_EQ(gameTick.getCurrentGameTick(), 1'010'000);
        clock.now += 10s + drift * 1ms;
        gameTick.setClientSideGameTick(102, /*setupCall=*/false);
        EXPECT_EQ(gameTick.getCurrentGameTick(), tick) << drift;
    }
}

}

#include "client/battle/ClientBattles.h"
#include "client/tests/Novice.h"
#include "client/world/Game.h"
#include "model/city/BuildingPlacement.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/map/BattleMapView.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/CityMapView.h"
#include "screens/tutorial/pnlFTUE.h"
#include "ui/Families.h"
#include "ui/tests/Desk.h"
#include "world/Worlds.h"
#include "world/homes/LostCity.h"
#include "world/storage/Database.h"

#include <gtest/gtest.h>

#include <random>

namespace {

using enum TutorialStates;

/// A newcomer on his island, at his screen.
struct Pupil : testing::Test {
    static MapDefinition loadMap()
    {
        return WorldPlan::island().readMap(Resources(Resources::defaultFolder())).value_or(MapDefinition());
    }
    /// Somebody has lived on her plot: he has paved all of it, and the barbarians have grown strong.
    static bool liveAndLeave(World& world)
    {
        Citizen& citizen = world.addPlayer("Before", 6);
        Shard& city = world.city(citizen.cityData.front().thisShardID)->shard;
        const PlayerID player = city.findPlayer(citizen.userID);
        for (int y = 0; y < ShardLayout::mapHeight; ++y)
            for (int x = 0; x < ShardLayout::mapWidth; ++x)
                if (city.getOwnerDataXY(x, y) == player && city.tile(x, y).building() == 0)
                    city.tile(x, y).set_type(logicType::Road1);
        for (Building hut : findByBuildingTypeList(city, buildingTypes::BarbHall1)) hut.set_B4_ArmyID(408);
        leaveCity(world, citizen, 0);
        return true;
    }
    FakeClock clock;
    Worlds worlds{std::make_unique<Database>()};
    World world{worlds, WorldPlan::island(), loadMap(), DateTime::fromText("2030-01-01T00:00:00Z").value()};
    const bool hasPredecessor = liveAndLeave(world);
    Novice player{world, clock, "Aurelia", 7};
    std::optional<Desk> desk;
    Client& client = player.client;

    void SetUp() override
    {
        live();
        desk.emplace(QSize(1920, 1080), &client);
        client.showError = [this](ErrorCodes code, const std::string&) { player.errors.push_back(code); };
        sitDown();
    }
    void sitDown()
    {
        ui::registerFamilies(desk->canvas);
        client.scenes.OpenShardScene();
        desk->canvas.openOnce<pnlFTUE>();
        frame();
    }
    Citizen& citizen() { return *world.citizens.find(client.user.userID); }
    TutorialStates state() { return citizen().tutorialState; }
    pnlFTUE* guide() { return desk->canvas.find<pnlFTUE>(); }

    std::string words() { return guide() ? guide()->advice().words : "he has gone"; }

    void live()
    {
        world.tick();
        clock.now += 10'000;
        player.update();
    }
    void frame()
    {
        player.update();
        client.scenes.UpdateFunction();
        QTest::qWait(1);
        if (guide()) guide()->look();
    }

    /// Does what he is asked, as a hand would.
    void obey()
    {
        const Advice advice = guide()->advice();
        if (const auto deed = advice.deed) return deed();
        if (client.scenes.IsInBattleScene()) return fight(advice);
        if (advice.control) return ui::Button(advice.control).press();
        if (!advice.spot) return;
        CityMapView& map = CityMap::of(desk->canvas)->view();
        const QPointF at = worldOf(advice.spot->x, advice.spot->y);
        map.moveCamera().jumpTo({at, map.camera().nearest * .95});
        QTest::qWait(1);
        desk->tap(map.mapToScene(advice.isOnGoods ? map.bubblePixel(*advice.spot)
                                                  : map.camera().toScreen(at + QPointF(0, 16))));
    }
    void fight(const Advice& advice)
    {
        auto* panel = desk->canvas.find<PnlBattleMap>();
        if (advice.control) ui::Button(advice.control).press();
        if (advice.spot && panel) {
            const QPointF at(advice.spot->x, advice.spot->y);
            panel->view().moveCamera().jumpTo(
                {at, panel->view().camera().pose().zoom, 0, panel->view().camera().pose().tilt});
            desk->tap(panel->view().mapToScene(panel->view().camera().toScreen(at)));
        }
        if (!advice.leads()) client.battles.map.fastResolve = true;  // nothing is left to learn
        for (int i = 0; i < 50; ++i) client.battles.update(.16);
    }

    /// His words are put away with a tap; those who know them don't wait for the last letter.
    void tapOnHisButton()
    {
        frame();
        const std::string words = guide()->advice().words;
        const ui::Item button(&guide()->fader(), "FTUEAdvisor/txtSpeechAndButton/btn");
        ASSERT_TRUE(
            QTest::qWaitFor([&] { return button.isShown() && button.value("opacity").toDouble() == 1; }, 9'000));
        desk->tap(button);
        EXPECT_NE(guide()->advice().words, words);
    }

    /// The states that he went through. Nobody waits longer than some minutes for anything.
    std::vector<TutorialStates> learn(
        TutorialSections section, const std::function<void()>& interfere = [] {})
    {
        std::vector<TutorialStates> states;
        player.update();
        const bool isStarted =
            client.user.tutorial.isRunning() || client.user.tutorial.startTutorial(section, Lifetime::forever(), [] {});
        EXPECT_TRUE(isStarted);
        player.update();
        EXPECT_NE(state(), Completed);
        QElapsedTimer time;  // panels and flying goods take theirs, however fast the machine is
        time.start();
        for (int step = 0; time.elapsed() < 90'000 && (states.empty() || states.back() != Completed); ++step) {
            frame();
            if (!guide()) break;
            interfere();
            obey();
            if (step % 3 == 0) live();
            if (states.empty() || states.back() != state()) states.push_back(state());
        }
        return states;
    }
};

TEST_F(Pupil, WinsTwoBattlesAndARank)
{
    const auto states = learn(TutorialSections::Fight);
    EXPECT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << words();
    EXPECT_EQ(citizen().rank, 2);
    EXPECT_EQ(player.errors, std::vector<ErrorCodes>());
}

TEST_F(Pupil, BuildsUpToAForumOfTheSecondLevel)
{
    client.user.tutorial.startTutorial(TutorialSections::Build, Lifetime::forever(), [] {});
    tapOnHisButton();
    const auto states = learn(TutorialSections::Build);
    EXPECT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << words();
    EXPECT_EQ(player.errors, std::vector<ErrorCodes>());
}

/// The figures behind a counter, for one: a tap beside them puts them away, though the guide has all other taps.
TEST_F(Pupil, ClosesWhatWasOpenBeforeTheGuideSpoke)
{
    client.user.tutorial.startTutorial(TutorialSections::Fight, Lifetime::forever(), [] {});
    frame();
    const ui::Item beside(&desk->canvas.find("PnlShardMap")->fader(), "btnInfoMask");
    beside.show();
    desk->tap(beside);
    EXPECT_FALSE(beside.isShown());
}

/// He taps wherever he likes and leaves whatever is open, only he doesn't send the guide away.
/// Where his taps fall depends on how fast panels move, so he is let loose by hand: SEED=1, 2, …
TEST_F(Pupil, DISABLED_ComesThroughHoweverContraryHeIs)
{
    std::mt19937 dice(std::getenv("SEED") ? unsigned(std::atoi(std::getenv("SEED"))) : 4);
    const auto interfere = [&] {
        if (dice() % 4) return;
        const QPoint at(int(dice() % 1920), int(dice() % 1080));
        const ui::Item skip(&guide()->fader(), "btnSkip");
        const bool isFarewell = skip.get()->mapRectToScene(skip.get()->boundingRect()).contains(at);
        if (dice() % 3 == 0) desk->canvas.stepBack();
        else if (!isFarewell) desk->tap(at);
        frame();
    };
    for (const TutorialSections section : {TutorialSections::Fight, TutorialSections::Build}) {
        const auto states = learn(section, interfere);
        ASSERT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << words();
    }
}

}

#include "base/Resources.h"
#include "client/tests/Novice.h"
#include "model/actions/Cohorts.h"
#include "model/actions/RankUp.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/Sectors.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/rules/TutorialStages.h"
#include "world/Database.h"
#include "world/Worlds.h"

#include <gtest/gtest.h>

namespace {

using enum TutorialStates;

MapDefinition mapOf(const WorldPlan& plan)
{
    return plan.readMap(Resources(Resources::defaultFolder())).value_or(MapDefinition());
}

/// One who begins on the island, and does what the guide asks for.
struct Newcomer {
    Newcomer(World& island, const Clock& clock, int number)
        : island(island),
          player(island, clock, "Novice" + std::to_string(number), number)
    {
        client.scenes.provide(SceneKind::Battle, [] { return std::make_unique<RScene>(); });
        client.showMessage = [](const std::string&, const std::string&, const std::function<void()>&) {};
    }
    Citizen& citizen() { return *island.citizens.find(client.user.userID); }
    TutorialStates state() { return citizen().tutorialState; }
    Shard& city() { return island.city(home)->shard; }
    Building forum() { return *city().getBuildingPtr(city().findForum(city().findPlayer(client.user.userID))); }
    EPtr legion() { return *city().getEPtr(citizen().legions.front().currentShardEntityID); }

    void goOn()
    {
        client.user.tutorial.advanceTutorial(Lifetime::forever(), [] {}), player.update();
    }
    void fight(IPoint at, ClientBattles::Target target)
    {
        ClientBattles& battles = client.battles;
        ASSERT_TRUE(battles.PreBattle(home, citizen().legions.front().legionID, at.x, at.y, target));
        player.update();
        battles.DoBattle();
        player.update();
        int x = 24'000;
        for (const CohortPlacementGroup& card : std::vector(battles.cohortPlacementGroups())) {
            TacticalSetup place;
            place.objectID = card.cohortID, place.powerType = GetPowerTypeFromCohortID(card.cohortID);
            place.x = x += 5'000, place.y = 50'000;
            EXPECT_TRUE(battles.AddPlacementOrTacticIfValid(place));
        }
        battles.map.fastResolve = true;
        for (int i = 0; i < 5; ++i) battles.update(.1), player.update();
        ASSERT_TRUE(battles.result());
        EXPECT_TRUE(battles.result()->attackerWins);
        client.scenes.OpenShardScene();
        player.update();
    }
    void marchTo(const Building& hut)
    {
        SetEntityUnitTargetParams march;
        march.thisEntityID = legion().entityID(), march.thisShardID = home;
        for (int x = -5; x <= 5; ++x)
            for (int y = -5; y <= 5; ++y) {
                march.atX = hut.X() + 1 + x, march.atY = hut.Y() + 1 + y;
                if (std::abs(x) + std::abs(y) != 5 || client.check<SetEntityUnitTarget>(march) != kAccepted) continue;
                client.act<SetEntityUnitTarget>(march);
                return player.update();
            }
        ADD_FAILURE() << "there is no way to the hut";
    }

    World& island;
    Novice player;
    Client& client = player.client;
    const int64_t home = player.home;
};

struct Island : testing::Test {
    FakeClock clock;
    Worlds worlds{std::make_unique<Database>()};
    const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();
    World mainland{worlds, WorldPlan(), mapOf(WorldPlan()), start};
    World island{worlds, WorldPlan::island(), mapOf(WorldPlan::island()), start};

    void live(int ticks = 1)
    {
        for (; ticks > 0; --ticks) island.tick(), clock.now += 10'000;
    }
};

// Each in his own part of a city: nobody's band, hut or legion stands in another's way.
TEST_F(Island, ThirtyOfOneEveningLearnToFightSideBySide)
{
    std::vector<std::unique_ptr<Newcomer>> all;
    std::map<int64_t, int> homes;
    for (int i = 1; i <= 30; ++i) {
        all.push_back(std::make_unique<Newcomer>(island, clock, i));
        ++homes[all.back()->home];
    }
    for (const auto& [city, count] : homes) EXPECT_LE(count, 15);
    const std::function<void(Newcomer&)> lessons[] = {
        [](Newcomer& his) {
            EXPECT_TRUE(his.client.user.tutorial.startTutorial(TutorialSections::Fight, Lifetime::forever(), [] {}));
            his.player.update();
        },
        [](Newcomer& his) {
            const IPoint camp =
                GetMapPosRelativeToForum(his.city(), his.forum(), getTutorialPlace("tutorialBarbSpawnPoint"));
            his.fight(camp, ClientBattles::Target::Entity);
            EXPECT_EQ(his.state(), Fight_Battle_Prize);
            his.goOn();
        },
        [](Newcomer& his) {
            if (his.state() != Fight_Refresh_Troops) return;
            ApplyFormationsParams refill;
            refill.legionID = his.citizen().legions.front().legionID;
            EXPECT_TRUE(his.client.act<ApplyFormations>(refill));
            his.player.update();
        },
        [](Newcomer& his) {
            EXPECT_EQ(his.state(), Fight_Battle_Hut);
            his.marchTo(*getBarbHutForTutorialSpawn(his.city(), his.forum()));
        },
        [](Newcomer& his) {
            const Building hut = *getBarbHutForTutorialSpawn(his.city(), his.forum());
            his.fight({hut.X(), hut.Y()}, ClientBattles::Target::Building);
            EXPECT_EQ(his.state(), Fight_Battle_Hut_Prize);
            his.goOn();
        },
        [](Newcomer& his) {
            if (his.state() == Fight_Rank_Up) his.client.act<RankUp>({}), his.player.update();
            his.goOn();
            EXPECT_EQ(his.state(), Completed);
            EXPECT_GE(his.citizen().rank, 2);
        },
    };
    for (const auto& lesson : lessons) {
        for (const auto& his : all) {
            SCOPED_TRACE(his->citizen().userName);
            lesson(*his);
            if (HasFatalFailure()) return;
        }
        live(8);
        for (const auto& his : all) his->player.update();
    }
    for (const auto& his : all) EXPECT_TRUE(his->player.errors.empty()) << his->citizen().userName;
}

TEST_F(Island, HeLeavesForItalyWithAllHeHas)
{
    Newcomer his(island, clock, 7);
    live(2);
    his.player.update();
    Citizen& novice = his.citizen();
    novice.rank = 6, novice.coinBase = 432;
    his.client.user.relocationPoints = novice.relocationPoints = 299;
    EXPECT_FALSE(his.client.cityMoves.migrateOutOfFeedinAuto());
    his.client.user.relocationPoints = novice.relocationPoints = 320;
    const int legions = int(novice.legions.size());

    bool hasLeft = false;
    his.client.cityMoves.leftIsland = [&] { hasLeft = true; };
    EXPECT_TRUE(his.client.cityMoves.migrateOutOfFeedinAuto());
    his.player.update();
    EXPECT_TRUE(hasLeft);
    const Citizen* settler = mainland.citizens.findByAccount(7);
    ASSERT_TRUE(settler);
    EXPECT_EQ(settler->rank, 6);
    EXPECT_EQ(settler->coinBase, 432);
    EXPECT_EQ(settler->relocationPoints, 20);
    EXPECT_EQ(int(settler->legions.size()), legions);
    EXPECT_GT(settler->cityData.front().thisShardID, 0);
    EXPECT_FALSE(mainland.map.getProvinceLevel(int32_t(settler->cityData.front().thisShardID)) == 0);
    EXPECT_LE(his.citizen().cityData.front().thisShardID, 0);
    EXPECT_TRUE(island.citizens.add("Another", 8).userID) << "his place is free for the next";
}

}

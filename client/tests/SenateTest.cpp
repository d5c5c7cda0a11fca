#include "base/Find.h"
#include "base/ValueAt.h"
#include "client/Act.h"
#include "client/player/PlayerQuests.h"
#include "client/politics/PlayerSenate.h"
#include "client/politics/TributeHall.h"
#include "client/tests/LocalGame.h"
#include "client/world/Game.h"
#include "model/actions/TributeHall.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Gods.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/Statistics.h"
#include "world/politics/Tribute.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

#include <thread>

using enum SenateActions;

namespace {

const int kSeat = SenateStructure::generateNodeID(5, SenateStructure::kLastRow);

/// Two players in a world with a full senate.
struct SenateTest : testing::Test {
    FakeClock clock;
    World world{std::make_unique<Database>(), loadEmpire(), kStart + 12h + 30min};
    LocalPlayer anna{world, clock, "Anna"};
    LocalPlayer bruno{world, clock, "Bruno"};

    void SetUp() override
    {
        for (LocalPlayer* player : {&anna, &bruno}) {
            Citizen& citizen = player->citizen();
            citizen.rank = 60;
            citizen.movedFromProtected = true;
            citizen.senatePointLevel = 1e6;
            static_cast<Player&>(player->client.user) = citizen;
            player->client.user.currentDisplayMapDefinition = std::make_shared<const MapDefinition>(world.map);
        }
        tick(20s);
    }
    /// Lets time pass, and lets both clients read the new files.
    void tick(DateTime::Duration time = World::kCycle)
    {
        ::tick(world, time);
        clock.now += time;
        for (int frame = 0; frame < 40; ++frame) {  // files are read in another thread
            for (LocalPlayer* player : {&anna, &bruno}) player->update();
            std::this_thread::sleep_for(5ms);
        }
    }
    /// Lets time pass in one step, as if the server had been off.
    void skip(DateTime::Duration time)
    {
        skipTime(world, time);
        clock.now += time;
        tick();
    }
    /// A day of a world that runs for an hour each evening. Senators only act while it runs.
    void spendEvening()
    {
        skip(23h);
        tick(1h);
    }
    auto countInCircle() const
    {
        return std::ranges::count_if(world.senate.seats, SenateStructure::isNodeIDInCircle, &SenateEmpireData::nodeID);
    }
    bool act(LocalPlayer& player, SenateActions action, int target = -1)
    {
        return player.client.senate.DoSenateAction({.senateAction = action,
                                                    .senateGod = SenateGods::none,
                                                    .targetNodeID = target,
                                                    .targetUserID = player.client.things.senate.holderOf(target)},
                                                   player.panel);
    }
};

TEST_F(SenateTest, oneOfTwoGetsTheSeatAndBothAgree)
{
    for (LocalPlayer* player : {&anna, &bruno}) {
        EXPECT_TRUE(act(*player, EnterAntechamber));
        player->update();
        EXPECT_TRUE(player->client.senate.IsUserInAntechamber());
    }
    // Both players see the free seat and choose it.
    anna.http.holdsCalls = bruno.http.holdsCalls = true;
    EXPECT_TRUE(act(anna, Move, kSeat));
    EXPECT_TRUE(act(bruno, Move, kSeat));
    anna.update();
    bruno.update();
    anna.http.holdsCalls = bruno.http.holdsCalls = false;
    anna.update();
    bruno.update();
    EXPECT_THAT(anna.errors, testing::IsEmpty());
    EXPECT_THAT(bruno.errors, testing::ElementsAre(ErrorCodes::ERROR_CODE_SENATE__NOT_ENOUGH_POWER_FOR_MOVE));
    EXPECT_EQ(anna.client.senate.GetMyNodeID(), kSeat);
    EXPECT_TRUE(bruno.client.senate.IsUserInAntechamber());
    tick();
    for (int file = 0; file < 4; ++file) {
        tick();
        for (LocalPlayer* player : {&anna, &bruno}) {
            const Senate& clientsSenate = player->client.things.senate;
            EXPECT_EQ(clientsSenate.holderOf(kSeat), anna.client.user.userID) << file;
            EXPECT_EQ(clientsSenate.seatOf(bruno.client.user.userID), Senate::kInAntechamber) << file;
            EXPECT_EQ(clientsSenate.seats.size(), world.senate.seats.size()) << file;
        }
    }

    // The following files tell a player what others have changed.
    world.senate.leave(anna.client.user.userID);
    for (int file = 0; file < 3; ++file) tick();
    EXPECT_FALSE(anna.client.senate.IsUserInSenateOrAntechamber());
}

/// Players act in the last minutes of a god's day, so the clients must know its end exactly.
TEST_F(SenateTest, allPlayersKnowWhenTheGodsChange)
{
    for (LocalPlayer* player : {&anna, &bruno}) {
        EXPECT_TRUE(act(*player, EnterAntechamber));
        player->update();
        EXPECT_EQ(player->client.senate.senateData->nextChange, world.now().startOf(24h) + 24h);
        EXPECT_EQ(player->client.senate.senateData->userData->nextProcessTime, world.now().startOf(1h) + 1h);
    }
}

/// The empire's file only names the fifty strongest players of the antechamber.
TEST_F(SenateTest, aPlayerBeyondTheFirstFiftyCanStillTakeASeat)
{
    for (int rival = 0; rival < 56; ++rival) {
        world.senate.enterAntechamber(1'000'000 + rival, world.now());
        world.senate.antechamber.back().power = 100;
    }
    EXPECT_TRUE(act(anna, EnterAntechamber));
    const DateTime entryDate = world.now();
    for (int file = 0; file < 4; ++file) {
        tick();
        ASSERT_TRUE(anna.client.senate.IsUserInAntechamber()) << file;
        const auto* waiting =
            findIn(anna.client.things.senate.antechamber, anna.client.user.userID, &SenateAntechamberData::userID);
        EXPECT_EQ(waiting->entryDate, entryDate) << file;
    }
    EXPECT_TRUE(act(anna, Move, kSeat));
    tick();
    EXPECT_EQ(anna.client.senate.GetMyNodeID(), kSeat);
}

/// The server of an ended world doesn't answer the client's automatic calls, so the client must not send any.
TEST_F(SenateTest, anEndedWorldCausesNoErrors)
{
    EXPECT_TRUE(act(anna, EnterAntechamber));
    world.clock.calendar.epoch = world.settings().numEpochs + 1;
    for (int file = 0; file < 3; ++file) tick();
    ASSERT_TRUE(world.hasEnded());
    anna.client.user.isWorldEnded = true;
    anna.client.quests.Quest_FlagScreenViewed(Statistics::STAT_ScreenViewed_Senate);
    anna.client.senate.senateData->activeGod = SenateGods::none;  // outdated, so a client in a running world would ask
    tick(20s);
    EXPECT_THAT(anna.errors, testing::IsEmpty());
}

/// Slow answers to automatic calls must not cause messages about the player's orders.
TEST_F(SenateTest, automaticCallsCauseNoMessages)
{
    EXPECT_TRUE(act(anna, EnterAntechamber));
    tick();
    anna.http.holdsCalls = true;
    int messages = 0;
    anna.client.showError = [&](ErrorCodes, const std::string&) { ++messages; };
    for (int question = 0; question < 3; ++question) {
        anna.client.senate.senateData->activeGod = SenateGods::none;  // outdated, so the client asks the server
        anna.client.quests.refreshCounts(/*maxAge=*/0ms);
        tick(20s);
    }
    EXPECT_EQ(messages, 0);
}

TEST_F(SenateTest, seatsCostPointsByTheHourAndGivePowerByTheDay)
{
    Citizen& citizen = anna.citizen();
    world.senate.takeSeat(citizen.userID, kSeat);
    const SenateGods god = world.senate.activeGod;
    constexpr int kWorship = 3;  // the level of this research is the power that a day gives
    setGodActive(citizen, god, true);
    grantResearch(citizen, getGodResearch(god, SenateResearchType::Worship), kWorship);
    grantResearch(citizen, getGodResearch(god, SenateResearchType::Devotion), 1);
    tick(1h);
    constexpr int kPricePerDay = 2 * 4;  // four points for a seat in the lowest row, doubled by the active god
    EXPECT_NEAR(citizen.senatePointLevel, 1e6 - kPricePerDay * GameSettings::senatePointMultiplier / 24.0, 1);
    skip(12h);
    EXPECT_NE(world.senate.activeGod, god);
    EXPECT_EQ(getActivePower(citizen, god), kWorship);
    EXPECT_EQ(anna.client.senate.GetActiveGod(), world.senate.activeGod);

    // Players without points lose their seats, but not while the server is off or in the first two hours afterwards.
    citizen.senatePointLevel = 0;
    skip(30h);
    tick(1h);
    EXPECT_TRUE(world.senate.isSeated(citizen.userID));
    tick(2h);
    EXPECT_FALSE(world.senate.isSeated(citizen.userID));
    EXPECT_TRUE(anna.citizen().hasNewReports);
}

TEST_F(SenateTest, theTopCircleFillsWithSimulatedCitizens)
{
    // The circle lies above the upper chamber. If the senate has only one player, simulated citizens enter the
    // circle as opponents as soon as that player sits in the upper chamber.
    const auto* freeSeat = findWhere(SenateStructure::getAllUseableNodes(), [&](const SenateNode& node) {
        return node.sectionInSenate == SenateSection::upperChamber && !world.senate.find(node.nodeID);
    });
    world.senate.takeSeat(anna.citizen().userID, freeSeat->nodeID);
    for (int evening = 0; evening < 8; ++evening) spendEvening();
    EXPECT_GT(countInCircle(), 0);
    EXPECT_FALSE(world.senate.find(SenateStructure::EmperorNode)) << "that seat is reserved for players";
}

TEST_F(SenateTest, simulatedCitizensLeaveAWayToTheTop)
{
    const auto expectFreeSeats = [&] {
        constexpr int kNarrow = 4;   // seats: such rows are held by rivals whom players have to pass
        std::map<int, int> numFree;  // by row
        std::map<int, int> numTaken;
        for (const SenateNode& node : SenateStructure::getAllUseableNodes()) {
            std::map<int, int>& counts = world.senate.find(node.nodeID) ? numTaken : numFree;
            ++counts[node.y];
        }
        for (const auto& [row, count] : numTaken)
            if (count + numFree[row] > kNarrow) { EXPECT_GE(numFree[row], count) << row; }
        EXPECT_GE(world.senate.seats.size(), 50u);
        EXPECT_EQ(countInCircle(), 0);
    };
    expectFreeSeats();
    const std::vector<SenateEmpireData> seatsBefore = world.senate.seats;
    for (int evening = 0; evening < 8; ++evening) spendEvening();
    expectFreeSeats();
    int numMoved = 0;
    for (const SenateEmpireData& seat : seatsBefore) numMoved += world.senate.seatOf(seat.userID) != seat.nodeID;
    EXPECT_GT(numMoved, 0);
}

TEST_F(SenateTest, votesFillAShelfAndRowsCollectInTurn)
{
    const GameSettingsDataCore& settings = anna.client.user.gameSettingsData.emplace();
    anna.client.game.PlayingShardID = world.firstShardID();
    tick(20s);
    // Shelves have the numbers 1 to 5. Senators choose the goods of 3 and 4.
    const auto vote = [&](int slot, Commodities commodity) {
        const TributeHall_CastVoteParams request{.slot = slot, .commodity = commodity};
        anna.errors.clear();
        Lifetime panel;
        anna.client.tributeHall.vote(request, panel, [](const auto&) { FAIL() << "the panel has closed"; });
        panel.end();
        anna.update();
        return valueAt(anna.errors, 0);
    };
    const auto collect = [&](int slot) {
        const TributeHall_CollectCommodityParams request{.thisShardID = world.firstShardID(), .slot = slot};
        anna.errors.clear();
        anna.client.act<CollectTribute>(request, anna.panel);
        anna.update();
        return valueAt(anna.errors, 0);
    };
    EXPECT_EQ(vote(3, Commodities::Marble), ErrorCodes::ERROR_CODE__TRIBUTEHALL_CASTVOTE__NOT_IN_SENATE);
    for (const auto& [deed, seat] : {std::pair(EnterAntechamber, -1), {Move, kSeat}}) {
        EXPECT_TRUE(act(anna, deed, seat));
        anna.update();
    }
    EXPECT_EQ(vote(4, Commodities::Marble), ErrorCodes::ERROR_CODE__TRIBUTEHALL_CASTVOTE__TOO_LOW_IN_SENATE);
    const auto votesForMarble = [&] {
        return anna.client.things.tributeVotes[0].at(size_t(Commodities::Marble));  // on the third shelf
    };
    const int votesBefore = votesForMarble();
    EXPECT_EQ(vote(3, Commodities::Marble), kAccepted);
    EXPECT_EQ(votesForMarble(), votesBefore + 1) << "the vote counts at once";
    EXPECT_EQ(vote(3, Commodities::Wood), ErrorCodes::ERROR_CODE__TRIBUTEHALL_CASTVOTE__ALREADY_VOTED);
    EXPECT_EQ(collect(1), ErrorCodes::ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NOT_READY);

    // Simulated citizens vote, too.
    const std::vector<int32_t> votes = countTributeVotes(world, 3);
    EXPECT_GE(votes[size_t(Commodities::Marble)], 1);
    const int mostVotes = *std::ranges::max_element(votes);
    int numLostAnswers = 0;
    anna.client.calls.repeatTime = 0s;  // lost calls aren't repeated, so the client must ask anew
    anna.http.changeAnswer = [&](HttpAnswer& answer) {
        if (numLostAnswers > 0 || answer.body.find("TributeHall_AllocatedRow") == answer.body.npos) return;
        answer = {0, {}, "no line"};
        ++numLostAnswers;
    };
    skip(11h + 30min);                                          // until midnight, when the hall is restocked
    const TributeTurn& clientsTurn = anna.client.user.tribute;  // before the client has asked
    EXPECT_EQ(clientsTurn.nextCollectionTime, anna.citizen().tribute.nextCollectionTime);
    EXPECT_EQ(clientsTurn.voteType3, Commodities::nothing) << "a vote only counts until the hall is restocked";
    tick(15min);  // the client asks some minutes after midnight, and the answer is lost
    tick(40s);    // the client asks again
    EXPECT_EQ(numLostAnswers, 1);
    const Commodities chosen = settings.TributeHall_Slot_Commodity[3];
    EXPECT_EQ(chosen, world.tribute.shelves[2].commodity);  // the same shelf, counted from 0
    EXPECT_GE(votes[size_t(chosen)], mostVotes / 2);        // more votes may have been cast since
    EXPECT_EQ(anna.client.user.tribute.voteType3, Commodities::nothing);

    // The lowest row, the 41st, collects last: 41 quarters of an hour after midnight.
    EXPECT_EQ(collect(1), ErrorCodes::ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NOT_READY);
    skip(10h + 15min);
    // The player's turn has come, but the fifth shelf is empty, and the city has no room for the goods of the first.
    EXPECT_EQ(collect(5), ErrorCodes::ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NOT_ELIGIBLE);
    EXPECT_EQ(collect(1), ErrorCodes::ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES);
}

}

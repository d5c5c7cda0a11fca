#include "client/city/ShardHandling.h"
#include "client/comms/ReportNews.h"
#include "client/politics/LeaderboardManager.h"
#include "client/politics/PlayerAlliance.h"
#include "client/tests/LocalGame.h"
#include "model/actions/CityPolitics.h"
#include "model/politics/Members.h"
#include "model/rules/Reports.h"

#include <gtest/gtest.h>

using enum AllianceHouseActions;

namespace {

/// Two players of one world, each with a client.
struct Politics : testing::Test {
    FakeClock clock;
    World world{kStart};
    LocalPlayer anna{world, clock, "Anna"};
    LocalPlayer bruno{world, clock, "Bruno"};
    PlayerAlliance& annasAlliance = anna.client.alliance;
    PlayerAlliance& brunosAlliance = bruno.client.alliance;

    void SetUp() override
    {
        tick();
        tick();
    }
    void tick() { endCycle(world, clock, anna, bruno); }
    int64_t userIDOf(const LocalPlayer& player) const { return player.client.user.userID; }
    /// Expects the client to know the same about the player's alliance as the server.
    void expectAgreement(const LocalPlayer& player)
    {
        const Alliance* onServer = world.alliances.allianceOf(userIDOf(player));
        const Alliance* onClient = player.client.things.alliances.allianceOf(userIDOf(player));
        ASSERT_EQ(onClient != nullptr, onServer != nullptr);
        if (!onServer) return;
        EXPECT_EQ(onClient->members->size(), onServer->members->size());
        EXPECT_EQ(princepsOf(*onClient), princepsOf(*onServer));
        EXPECT_EQ(player.client.alliance.UserAlliance()->AllianceID, onServer->AllianceID);
    }
};

/// The map shows the censored name, which a login's answer lacks.
TEST_F(Politics, theOwnAllianceHasANameOnTheMap)
{
    const Alliance alliance{.AllianceID = 5, .name = "Friends of Vesta"};
    brunosAlliance.setUserAlliance(alliance);
    EXPECT_EQ(brunosAlliance.UserAlliance()->censoredName, alliance.name);
    EXPECT_EQ(bruno.client.things.alliances.find(5)->censoredName, alliance.name);
}

TEST_F(Politics, anAllianceIsTheSameOnBothSides)
{
    bool isDone = false;
    EXPECT_FALSE(annasAlliance.createAlliance("Abc", anna.panel, {})) << "too short: nothing is sent";
    EXPECT_TRUE(annasAlliance.createAlliance("Friends of Vesta", anna.panel, [&] { isDone = true; }));
    EXPECT_FALSE(annasAlliance.leaveAlliance(anna.panel, {})) << "the first deed is still being sent";
    tick();
    ASSERT_TRUE(isDone && annasAlliance.isPrinceps());
    const int32_t alliance = annasAlliance.UserAlliance()->AllianceID;

    // Bruno applies. The applicant's client learns from the next file of the empire that the application was accepted.
    tick();
    EXPECT_TRUE(brunosAlliance.joinAlliance(alliance, bruno.panel, {}));
    tick();
    EXPECT_EQ(brunosAlliance.allianceIDAppliedTo(), alliance);
    clock.now += 10s;  // the client's pause between two refreshes
    annasAlliance.refreshUserAlliance();
    anna.update();
    ASSERT_EQ(annasAlliance.UserAlliance()->userApplications->size(), 1u);
    EXPECT_TRUE(
        annasAlliance.changeAllianceMemberStatus(userIDOf(bruno), SetAllianceApplicationAccept, anna.panel, {}));
    for (int i = 0; i < 4; ++i) tick();  // until Bruno's client has read the file
    ASSERT_TRUE(brunosAlliance.UserAlliance());
    EXPECT_EQ(brunosAlliance.allianceIDAppliedTo(), -1);
    expectAgreement(anna);
    expectAgreement(bruno);

    // After a lost answer the client still learns what has happened.
    anna.http.loseAnswers();
    annasAlliance.changeAllianceMemberStatus(userIDOf(bruno), Evicted, anna.panel, {});
    anna.update();
    anna.http.keepAnswers();
    for (int i = 0; i < 8; ++i) tick();  // until both clients have read a new file
    EXPECT_FALSE(brunosAlliance.UserAlliance());
    expectAgreement(anna);
    expectAgreement(bruno);

    // If the alliance has changed already, the refusal says so.
    world.alliances.leave(userIDOf(anna), world.now());
    annasAlliance.leaveAlliance(anna.panel, {});
    anna.update();
    EXPECT_EQ(anna.errors.back(), ErrorCodes::ERROR_CODE_HOUSE_ALLIANCE__NOTINANALLIANCE);
}

TEST_F(Politics, aFoundedAllianceAppearsThoughTheAnswerWasLost)
{
    anna.http.loseAnswers();
    EXPECT_TRUE(annasAlliance.createAlliance("Friends of Vesta", anna.panel, {}));
    anna.update();
    anna.http.keepAnswers();
    EXPECT_FALSE(annasAlliance.UserAlliance());
    tick();
    tick();
    ASSERT_TRUE(annasAlliance.isPrinceps());
    EXPECT_EQ(annasAlliance.allianceIDAppliedTo(), -1);
    EXPECT_GT(annasAlliance.ownMembership()->joinDate, DateTime())
        << "the empire's file lacks the date, so the client has requested it";
}

TEST_F(Politics, theDuxAcceptsApplicationsToAHouse)
{
    using enum SenateGods;
    annasAlliance.createAlliance("Friends of Vesta", anna.panel, {});
    brunosAlliance.createAlliance("Friends of Bacchus", bruno.panel, {});
    tick();
    const int32_t applicantID = brunosAlliance.UserAlliance()->AllianceID;
    // The first alliance in an empty house leads it.
    for (const Alliance& alliance : world.alliances.allInHouse(Mars))
        world.alliances.leaveHouse(*world.alliances.find(alliance.AllianceID), world.now());
    world.alliances.joinHouse(*world.alliances.find(annasAlliance.UserAlliance()->AllianceID), Mars, world.now());
    world.alliances.find(applicantID)->houseAppliedToID = toInt(Mars);
    world.alliances.find(applicantID)->houseApplicationDate = world.now();
    clock.now += 10s;  // the client's pause between two refreshes
    annasAlliance.refreshUserAlliance();
    for (int i = 0; i < 8; ++i) tick();  // the empire's files contain no applications, but must not remove this one
    ASSERT_EQ(annasAlliance.UserAlliance()->houseApplications->size(), 1u);
    annasAlliance.ChangeHouseMemberStatus(applicantID, SetHouseApplicationAccept, anna.panel, {});
    anna.update();
    EXPECT_EQ(world.alliances.find(applicantID)->houseAppliedToID, toInt(Mars)) << "too few members";
    world.alliances.find(applicantID)->NumMembers = world.settings().AllianceMembersNeededToJoinHouse;
    for (int i = 0; i < 4; ++i) tick();  // until Anna's client knows the number of members
    EXPECT_TRUE(annasAlliance.ChangeHouseMemberStatus(applicantID, SetHouseApplicationAccept, anna.panel, {}));
    anna.update();
    EXPECT_EQ(world.alliances.find(applicantID)->HouseID, toInt(Mars));
    EXPECT_TRUE(annasAlliance.UserAlliance()->houseApplications->empty());
}

TEST_F(Politics, thePlayerWithMostVotesLeadsTheCity)
{
    // Returns a view of the player's data in the city: its setters change the city itself.
    const auto slotOf = [this](int64_t userID) { return *world.firstCity().getUserShardResources(userID); };
    const auto vote = [&](LocalPlayer& voter, LocalPlayer& candidate) {
        const CastCityVoteParams request{.slotID = slotOf(userIDOf(candidate)).ID, .targetUserID = userIDOf(candidate)};
        const bool isSent = voter.client.act<CastCityVote>(request);
        tick();
        return isSent;
    };
    const auto decide = [&](LocalPlayer& leader, CityLeaderActions action, LocalPlayer& member) {
        const CityLeaderActionParams request{
            .action = action, .slotID = slotOf(userIDOf(member)).ID, .targetUserID = userIDOf(member)};
        const bool isSent = leader.client.act<CityLeaderAction>(request);
        tick();
        return isSent;
    };
    EXPECT_FALSE(vote(anna, bruno)) << "the rank is too low";
    for (LocalPlayer* player : {&anna, &bruno}) {
        player->citizen().rank = player->client.user.rank = 25;
        slotOf(userIDOf(*player)).set_SR2_VotesToCast(player == &anna ? 10 : 12);
    }
    for (ShardResources slot : world.firstCity().getResidents()) {
        slot.set_SR2_CurrentVotes(0);
        slot.set_SR1_Status_IsLeader(false);
    }
    tick();
    tick();

    EXPECT_TRUE(vote(anna, anna));
    EXPECT_TRUE(slotOf(userIDOf(anna)).SR1_Status_IsLeader());
    EXPECT_FALSE(vote(anna, anna)) << "all votes are spent";
    EXPECT_FALSE(decide(bruno, CityLeaderActions::AppointDeputy, bruno));
    EXPECT_TRUE(decide(anna, CityLeaderActions::AppointDeputy, bruno));
    EXPECT_TRUE(slotOf(userIDOf(bruno)).isDeputy());
    EXPECT_TRUE(vote(bruno, bruno));
    EXPECT_TRUE(slotOf(userIDOf(bruno)).SR1_Status_IsLeader());
    EXPECT_FALSE(slotOf(userIDOf(anna)).SR1_Status_IsLeader());
    EXPECT_EQ(world.places.at(world.firstShardID()).leaderUserID, userIDOf(bruno));
    EXPECT_TRUE(decide(bruno, CityLeaderActions::ResignLeadership, bruno));
    EXPECT_TRUE(slotOf(userIDOf(anna)).SR1_Status_IsLeader()) << "Anna has votes, too";
    EXPECT_TRUE(anna.image() == world.firstCity().innerSpace);
}

/// Only the report of a leader names a successor.
TEST_F(Politics, theLossOfAnOfficeIsNoNewsOnceItIsRegained)
{
    using enum AlliancePositions;
    constexpr int64_t kSuccessor = 77;
    struct Sample {
        int64_t successor;
        AlliancePositions presentOffice;
        bool isRegained;
    };
    Shard& city = *anna.client.shards.playingShard();
    ShardResources ownSlot = *city.getUserShardResources(userIDOf(anna));
    ReportHeader loss{.reportType = typeOf(MoreReportTypes::City_OfficeLost), .shardID = city.ShardID};
    for (const Sample& sample : {Sample{kSuccessor, Member, false},
                                 {kSuccessor, Deputy, false},
                                 {kSuccessor, Princeps, true},
                                 {-1, Member, false},
                                 {-1, Deputy, true}}) {
        ownSlot.set_SR1_Status_IsLeader(sample.presentOffice == Princeps);
        ownSlot.set_SR1_Status_IsDeputy(sample.presentOffice == Deputy);
        loss.otherUserID = sample.successor;
        EXPECT_EQ(isOfficeHeldAgain(anna.client, loss), sample.isRegained)
            << sample.successor << " " << toInt(sample.presentOffice);
    }
    ++loss.shardID;  // a city that isn't loaded
    EXPECT_FALSE(isOfficeHeldAgain(anna.client, loss));

    loss = {.reportType = ReportTypes::Alliance_LostLeadership, .otherUserID = kSuccessor};
    EXPECT_FALSE(isOfficeHeldAgain(anna.client, loss));
    annasAlliance.createAlliance("Friends of Vesta", anna.panel, {});
    tick();
    EXPECT_TRUE(isOfficeHeldAgain(anna.client, loss));
    loss.otherUserID = -1;  // that of a house
    EXPECT_FALSE(isOfficeHeldAgain(anna.client, loss));
}

TEST_F(Politics, rankingsNameTheBestFirst)
{
    bruno.citizen().rank = 9;
    std::vector<std::string> names;
    LeaderboardManager& rankings = anna.client.leaderboards;
    rankings.getLeaderboard(LeaderboardTypes::Rank, anna.panel, [&](const auto& board) {
        names = partOfEach(board.entries, [](const auto& entry) { return entry.name; });
    });
    anna.update();
    ASSERT_GE(names.size(), 2u);
    EXPECT_EQ(names.front(), "Bruno");
}

}

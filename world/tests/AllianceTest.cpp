/*
 * Plays through the life of alliances and houses: founding, applications, votes for the princeps
 * and the Dux, evictions, prizes and absent leaders. Anna, Bruno and Carla send the requests of a
 * client, while states that would take long to reach, or that a request would be refused, are set
 * directly in `world.alliances`. Time passes by ticks, by running the clock or by moving dates
 * into the past, and simulated citizens act meanwhile. The fixture remembers the ID of Anna's
 * first alliance, by which the tests look it up again.
 */
#include "base/Find.h"
#include "model/actions/AllianceOffices.h"
#include "model/actions/HouseMembership.h"
#include "model/politics/Members.h"
#include "model/records/MessageCalls.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Reports.h"
#include "world/politics/Membership.h"
#include "world/tests/Empire.h"

using enum ErrorCodes;
using enum AllianceHouseActions;

namespace {

/// Players and simulated citizens, through the calls of a client.
struct AllianceTest : testing::Test, OneVisitor {
    Visitor bruno{world, "Bruno"};
    Visitor carla{world, "Carla"};

    // Like the helpers below, sends a single request and turns the number in the reply back into
    // an error code, so that a test can name the refusal it expects. join() returns the whole
    // reply, because its alliance and its open application matter as well.
    static ErrorCodes create(Visitor& visitor, const std::string& name)
    {
        const CreateAllianceParams request{.allianceName = name};
        return ErrorCodes(visitor.call(request).ErrorCode);
    }
    static JoinAlliance_ReturnData join(Visitor& visitor, int32_t allianceID)
    {
        const JoinAllianceParams request{.allianceID = allianceID};
        return visitor.call(request);
    }
    // The request names Anna's alliance whoever sends it, so this also shows what outsiders are
    // refused.
    ErrorCodes change(Visitor& visitor, AllianceHouseActions status, int64_t target = 0)
    {
        const AllianceMemberStatusChangeParams request{
            .allianceID = annasAllianceID(), .targetUserID = target, .status = status};
        return ErrorCodes(visitor.call(request).ErrorCode);
    }
    ErrorCodes vote(Visitor& visitor, int64_t target)
    {
        const CastPrincepsVoteParams request{.allianceID = annasAllianceID(), .targetUserID = target};
        return ErrorCodes(visitor.call(request).ErrorCode);
    }
    // With kLeaveHouse as `houseID` the alliance leaves its house.
    static ErrorCodes joinHouse(Visitor& visitor, int32_t houseID)
    {
        const JoinHouseParams request{.houseID = houseID};
        return ErrorCodes(visitor.call(request).ErrorCode);
    }
    // Looks the ID up once and keeps it, so that it can still be used after Anna has left or the
    // alliance has ended. Anna must be a member at the first call, as the result of the search is
    // dereferenced. If she founds a second alliance, this still returns the first one.
    int32_t annasAllianceID()
    {
        if (m_annasAllianceID == 0) m_annasAllianceID = world.alliances.allianceOf(anna.userID)->AllianceID;
        return m_annasAllianceID;
    }
    /// Lets simulated citizens join Anna's alliance until it is large enough for a house.
    void fillAnnasAlliance()
    {
        // The size is tested again for each citizen, so the alliance gets no more members than it
        // needs. Citizens who belong to another alliance stay there.
        for (const int64_t userID : world.citizens.simulatedIDs())
            if (isTooSmallForHouse(*world.alliances.find(annasAllianceID()), world.settings()) &&
                !world.alliances.allianceOf(userID))
                setAlliance(world, *world.citizens.find(userID), annasAllianceID());
    }
    /// Puts Anna's alliance into the house that wins the epoch, as if it had joined a month ago.
    void joinWinningHouse()
    {
        Alliance& alliance = *world.alliances.find(annasAllianceID());
        world.alliances.joinHouse(alliance, SenateGods::Mars, world.now());
        // Anna's alliance and its members get the same early date, so whoever is to count as a
        // member of that time has to join before this function is called.
        alliance.lastHouseMove = world.now() - 30 * 24h;
        for (AllianceMember& member : *alliance.members) member.joinDate = alliance.lastHouseMove;
        House& house = *world.alliances.find(SenateGods::Mars);
        house.Points = house.EpochPoints = 1'000'000;
        house.RoundsWon = 50;  // more than an epoch takes
    }
    // Asks the alliance anew each time, as votes and absences change the office. The alliance must
    // still exist.
    int64_t princeps() { return princepsOf(*world.alliances.find(annasAllianceID())); }

private:
    int32_t m_annasAllianceID = 0;
};

TEST_F(AllianceTest, votesOfficesAndApplications)
{
    // An emoji takes two UTF-16 units, so "😀😀" is as long as four letters, while "Abc" is too
    // short. A name that differs from an existing one just by case, punctuation or a similar
    // letter counts as the same name.
    const struct {
        const char* name;
        ErrorCodes refusal;
    } names[] = {
        {"Abc", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALIDLENGTH},
        {"😀😀", ERROR_CODE_OK},  // two characters that count as four
        {"    ", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALID},
        {"Seven  Hills", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALID},
        {"Seven Hills\u200B", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALID},  // ends with an invisible space
        {"\u202ESeven Hills", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALID},  // would be shown from right to left
        {"Seven Hills", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEEXISTS},         // simulated citizens have founded it
        {"Seven Hills\u0323", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALID},  // with a dot below the last letter
        {"SEVEN hills", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEEXISTS},
        {"Seven-Hılls!", ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEEXISTS}};
    for (const auto& [name, refusal] : names) {
        EXPECT_EQ(create(anna, name), refusal) << name;
        // Anna has to be free again before she can found the next alliance.
        if (refusal == ERROR_CODE_OK) anna.call(LeaveAllianceParams());
    }
    ASSERT_EQ(create(anna, "Friends of Vesta"), ERROR_CODE_OK);
    EXPECT_EQ(create(anna, "Another one"), ERROR_CODE_HOUSE_ALLIANCE__ALREADYINALLIANCE);

    // Bruno applies, withdraws, applies again and is accepted by the princeps.
    EXPECT_EQ(join(bruno, annasAllianceID()).allianceAppliedTo, annasAllianceID());
    // The same request sent again withdraws the application, and -1 tells that none is open.
    EXPECT_EQ(join(bruno, annasAllianceID()).allianceAppliedTo, -1);
    EXPECT_FALSE(join(bruno, annasAllianceID()).alliance) << "an application isn't a membership";
    // Bruno tries to accept himself, but an applicant has no say in the alliance yet.
    EXPECT_EQ(change(bruno, SetAllianceApplicationAccept, bruno.userID), ERROR_CODE_HOUSE_ALLIANCE__NOTINANALLIANCE);
    EXPECT_EQ(change(anna, SetAllianceApplicationAccept, carla.userID), ERROR_CODE_HOUSE_ALLIANCE__NOT_APPLIED);
    EXPECT_EQ(change(anna, SetAllianceApplicationAccept, bruno.userID), ERROR_CODE_OK);
    EXPECT_TRUE(bruno.citizen().hasNewReports);
    EXPECT_EQ(change(bruno, SetAllianceOpen), ERROR_CODE_HOUSE_ALLIANCE__NOTPRINCEPS);
    EXPECT_EQ(change(anna, SetAllianceOpen), ERROR_CODE_OK);
    // An open alliance admits Carla at once, so the reply already contains it, with her as the
    // last of its members.
    const JoinAlliance_ReturnData joined = join(carla, annasAllianceID());
    ASSERT_TRUE(joined.alliance);
    EXPECT_EQ(joined.alliance->members->back().UserName, "Carla");

    // With two of three votes Bruno becomes princeps and gets Anna's rights.
    constexpr int64_t kNoMember = 4711;
    EXPECT_EQ(vote(bruno, kNoMember), ERROR_CODE_HOUSE_ALLIANCE__INVALIDTARGETPRINCEPS_NOT_IN_ALLIANCE);
    EXPECT_EQ(vote(bruno, bruno.userID), ERROR_CODE_OK);
    // Votes that haven't been cast count for the princeps, so Anna still has two against Bruno's
    // one.
    EXPECT_EQ(princeps(), anna.userID);
    EXPECT_EQ(vote(carla, bruno.userID), ERROR_CODE_OK);
    // Carla's vote turns this into two for Bruno and one for Anna.
    EXPECT_EQ(princeps(), bruno.userID);
    EXPECT_EQ(change(anna, PromoteToDeputy, carla.userID), ERROR_CODE_HOUSE_ALLIANCE__NOTPRINCEPS);
    EXPECT_EQ(change(bruno, PromoteToDeputy, carla.userID), ERROR_CODE_OK);
    // A deputy can't put out the princeps.
    EXPECT_EQ(change(carla, Evicted, bruno.userID), ERROR_CODE_HOUSE_ALLIANCE__CANT_KICK_USER);

    // A princeps who resigns loses all votes. Otherwise the next vote would bring the same princeps back.
    EXPECT_EQ(change(bruno, StandDownAsPrinceps), ERROR_CODE_OK);
    EXPECT_EQ(princeps(), carla.userID) << "a deputy comes before a member";
    EXPECT_EQ(change(carla, Evicted, anna.userID), ERROR_CODE_OK);
    EXPECT_FALSE(world.alliances.allianceOf(anna.userID));
    EXPECT_EQ(anna.call(LeaveAllianceParams()).ErrorCode, toInt(ERROR_CODE_HOUSE_ALLIANCE__NOTINANALLIANCE));
    bruno.call(LeaveAllianceParams());
    carla.call(LeaveAllianceParams());
    EXPECT_FALSE(world.alliances.find(annasAllianceID())) << "without members the alliance ends";
}

/// The server ignores the repetition of a letter, unless a new member has joined in between.
TEST_F(AllianceTest, aRepeatedLetterReachesNewMembers)
{
    ASSERT_EQ(create(anna, "Friends of Vesta"), ERROR_CODE_OK);
    ASSERT_EQ(change(anna, SetAllianceOpen), ERROR_CODE_OK);
    const SendMailParams welcome{
        .title = "Welcome", .body = "Welcome", .messageType = MailType::Alliance, .ID = annasAllianceID()};
    // Bruno has the letter already when Carla joins. Her joining makes the same text count as a
    // new letter, and the repetition right after it is ignored again.
    for (Visitor* member : {&bruno, &carla}) {
        ASSERT_TRUE(join(*member, annasAllianceID()).alliance);
        EXPECT_TRUE(anna.call(welcome).Success);
        EXPECT_TRUE(anna.call(welcome).Success) << "as after a lost answer";
        const auto letters = *member->call(GetMailParams()).mail;
        // Exactly one: none would mean that the letter was taken for a repetition, two that the
        // repetition was delivered.
        EXPECT_EQ(std::ranges::count(letters, anna.userID, &MailItem::senderUserID), 1);
    }
}

/// Another member can get the majority without a new vote: it is enough that the princeps loses one.
TEST_F(AllianceTest, aPrincepsWhoLosesAVoteCanLoseTheOffice)
{
    // Anna loses her supporter's vote in two ways, one in each round: the supporter leaves, or
    // votes for Carla.
    for (const bool hasLeft : {true, false}) {
        const int64_t supporterID = world.citizens.simulatedIDs().front();
        const std::vector<int64_t> members{anna.userID, bruno.userID, carla.userID, supporterID};
        const int32_t allianceID = foundAlliance(world, "Friends of Vesta", members).AllianceID;
        // Grants the vote without a request, since the supporter is a simulated citizen and has no
        // Visitor.
        const auto vote = [&](int64_t voter, int64_t target) {
            const CastPrincepsVoteParams request{.allianceID = allianceID, .targetUserID = target};
            CastPrincepsVote::grant(world.alliances, *world.citizens.find(voter), request);
        };
        const auto leaderID = [&] { return princepsOf(*world.alliances.find(allianceID)); };
        vote(bruno.userID, bruno.userID);
        vote(carla.userID, bruno.userID);
        ASSERT_EQ(leaderID(), anna.userID) << "Anna also has two votes: those who haven't voted count for the princeps";
        // So far it is two votes for Anna and two for Bruno, and a tie leaves the princeps in
        // office. If the supporter leaves, Bruno has two of three votes. If the supporter votes
        // for Carla, it is two for Bruno and one each for Anna and Carla.
        if (hasLeft) world.alliances.leave(supporterID, world.now());
        else vote(supporterID, carla.userID);
        EXPECT_EQ(leaderID(), bruno.userID) << hasLeft;
        // Turns the news into reports while the alliance still exists. Each round adds one report,
        // which makes the two that are counted at the end.
        spreadAllianceNews(world);
        // Everybody leaves, so that the next round can found an alliance of the same name with the
        // same members.
        for (const Visitor* visitor : {&anna, &bruno, &carla}) world.alliances.leave(visitor->userID, world.now());
        world.alliances.leave(supporterID, world.now());
    }
    EXPECT_EQ(countReports(world, anna.userID, ReportTypes::Alliance_LostLeadership), 2);
}

TEST_F(AllianceTest, anApplicantCantFloodThePrinceps)
{
    create(anna, "Friends of Vesta");
    for (int i = 0; i < 100; ++i) join(bruno, annasAllianceID());  // applies and withdraws in turn
    // The hundred requests contain fifty applications. The bounds below say that Anna hears of a
    // good part of them, but not of each.
    const size_t numReports = world.reports.listAfter(anna.userID, 0, 1000).size();
    EXPECT_GE(numReports, 10u);
    EXPECT_LT(numReports, 30u);
}

TEST_F(AllianceTest, reportsRefusalsToApplicants)
{
    create(anna, "Friends of Vesta");
    join(bruno, annasAllianceID());
    EXPECT_EQ(change(anna, SetAllianceApplicationReject, bruno.userID), ERROR_CODE_OK);
    // `withdraws` states what the request is for. Without it, the same request would count as a
    // new application once the old one has been refused.
    const JoinAlliance_ReturnData withdrawn =
        bruno.call(JoinAllianceParams{.allianceID = annasAllianceID(), .withdraws = true});
    EXPECT_EQ(withdrawn.ErrorCode, toInt(ERROR_CODE_HOUSE_ALLIANCE__NOT_APPLIED));
    EXPECT_EQ(withdrawn.allianceAppliedTo, -1) << "withdrawing a refused application doesn't apply again";
    join(carla, annasAllianceID());
    anna.call(LeaveAllianceParams());  // no member is left to answer
    // Anna has refused Bruno herself, while Carla's application ended with the alliance. Both get
    // the same kind of report, which names the alliance.
    for (const Visitor* applicant : {&bruno, &carla}) {
        const Report report = newestReport(world, applicant->userID);
        EXPECT_EQ(report.reportType, typeOf(MoreReportTypes::Alliance_ApplicationRefused));
        EXPECT_EQ(report.dataString, "Friends of Vesta");
    }

    create(anna, "Friends of Ceres");
    // The newest alliance is the last in the list. annasAllianceID() would still return the ID of
    // the first one, which has ended.
    Alliance& annasAlliance = world.alliances.alliances.back();
    // Set directly, because a request to join a house is refused when the alliance has too few
    // members.
    annasAlliance.houseAppliedToID = toInt(SenateGods::Mars);
    annasAlliance.houseApplicationDate = kStart;
    world.clock.run(kStart, kStart + 30 * 24h);
    EXPECT_EQ(countReports(world, anna.userID, typeOf(MoreReportTypes::House_ApplicationRefused)), 1)
        << "the alliance is too small";
}

/// An alliance that is too small has five days to grow before the house refuses it.
TEST_F(AllianceTest, anApplicationToAHouseOutlastsMidnight)
{
    create(anna, "Friends of Vesta");
    Alliance& applicant = *world.alliances.find(annasAllianceID());  // with one member
    applicant.houseAppliedToID = toInt(SenateGods::Mars);
    applicant.houseApplicationDate = kStart;
    // Runs the clock hour by hour. `now` belongs to the lambda and keeps its value, so a second
    // call goes on where the first one stopped. `end` is counted from kStart: the calls with four
    // and six days together last six days, not ten.
    auto liveUntil = [&, now = kStart](DateTime::Duration end) mutable {
        for (; now < kStart + end; now += 1h) world.clock.run(now, now + 1h);
    };
    // Several midnights have passed by now, but not the five days.
    liveUntil(4 * 24h);
    EXPECT_EQ(applicant.houseAppliedToID, toInt(SenateGods::Mars));
    liveUntil(6 * 24h);
    EXPECT_EQ(applicant.houseAppliedToID, -1);
    EXPECT_EQ(countReports(world, anna.userID, typeOf(MoreReportTypes::House_ApplicationRefused)), 1);
    constexpr int32_t kTooSmall = 1;  // see AllianceNews::reason
    EXPECT_EQ(newestReport(world, anna.userID).reportData3, kTooSmall);
}

/// An epoch ends at midnight, when small alliances lose their house.
TEST_F(AllianceTest, aSmallAllianceGetsThePrizeOfTheEpochThatEnds)
{
    ASSERT_EQ(create(anna, "Friends of Vesta"), ERROR_CODE_OK);
    joinWinningHouse();
    const DateTime roundEnds = world.clock.calendar.roundEnds;
    // The last hour is enough, because joinWinningHouse() has given the house more rounds than an
    // epoch needs. With Anna as its only member the alliance is too small, so it loses the house
    // at this same midnight. The prize has to be awarded before that.
    world.clock.run(roundEnds - 1h, roundEnds);
    const auto account = world.accounts.findByName("Anna");
    ASSERT_EQ(account->goods.epochPrizes.size(), 1u);
    EXPECT_EQ(account->goods.epochPrizes.front().place, 1);
    EXPECT_EQ(world.alliances.houseOf(annasAllianceID()), SenateGods::none);
}

/// Otherwise officers could take the prize from others in an epoch's last minutes.
TEST_F(AllianceTest, whoIsPutOutOfAHouseKeepsItsPrize)
{
    ASSERT_EQ(create(anna, "Friends of Vesta"), ERROR_CODE_OK);
    for (const Visitor* member : {&bruno, &carla})
        world.alliances.join(annasAllianceID(), member->userID, /*rank=*/1, world.now());
    // Comes after the others have joined, so that their dates are moved into the past as well.
    joinWinningHouse();

    EXPECT_EQ(change(anna, Evicted, bruno.userID), ERROR_CODE_OK);
    EXPECT_EQ(joinHouse(anna, kLeaveHouse), ERROR_CODE_OK);  // takes Carla along
    const DateTime roundEnds = world.clock.calendar.roundEnds;
    world.clock.run(roundEnds - 1h, roundEnds);
    // Anna has led the alliance out of the house herself and ends without a place. Bruno was
    // evicted and Carla was taken along, so both keep the first place of the house they had
    // belonged to.
    for (const auto& [name, place] : {std::pair("Anna", -1), {"Bruno", 1}, {"Carla", 1}})
        EXPECT_EQ(world.accounts.findByName(name)->goods.epochPrizes.front().place, place) << name;
}

TEST_F(AllianceTest, thePrincepsDecidesAboutApplicants)
{
    ASSERT_EQ(create(anna, "Friends of Vesta"), ERROR_CODE_OK);
    // A simulated citizen, who could answer applicants without any request from the test.
    const int64_t deputyID = world.citizens.simulatedIDs().front();
    world.alliances.join(annasAllianceID(), deputyID, /*rank=*/1, world.now());
    ASSERT_EQ(change(anna, PromoteToDeputy, deputyID), ERROR_CODE_OK);
    join(bruno, annasAllianceID());
    const auto isMember = [&] { return world.alliances.allianceOf(bruno.userID) != nullptr; };
    // Gives up after an hour, so the first wait also ends although nobody answers.
    const auto waitForAnswer = [&] { tickUntil(world, isMember, 1h); };
    waitForAnswer();
    EXPECT_FALSE(isMember()) << "the deputy leaves it to Anna";
    // A day without a visit is enough for the deputy to answer in Anna's place.
    citizen().lastSeen = world.now() - 24h;
    waitForAnswer();
    EXPECT_TRUE(isMember()) << "Anna is absent";
}

TEST_F(AllianceTest, findsMembersAndAHouse)
{
    ASSERT_EQ(create(anna, "Friends of Vesta"), ERROR_CODE_OK);
    constexpr int32_t kUnknownHouse = 9;
    const int32_t ceres = toInt(SenateGods::Ceres);
    const int32_t jupiter = toInt(SenateGods::Jupiter);
    EXPECT_EQ(joinHouse(anna, jupiter), ERROR_CODE_HOUSE_ALLIANCE__NOT_ENOUGH_MEMBERS);
    // A reference, so that the waiting below sees the applications as they arrive.
    const auto& applications = world.alliances.find(annasAllianceID())->userApplications;
    // Returns the time until that many simulated citizens have applied.
    const auto awaitApplications = [&](size_t count) {
        return tickUntil(
            world, [&] { return applications && applications->size() >= count; }, 12h);
    };
    EXPECT_LT(awaitApplications(1), 6h);
    // Counted from the first applicant, four more have to come.
    EXPECT_GT(awaitApplications(5), 30min) << "they apply one after the other";
    ASSERT_EQ(applications->size(), 5u);
    // Goes through a copy, because an accepted application disappears from the list.
    for (const AllianceUserApplication& application : std::vector(*applications))
        EXPECT_EQ(change(anna, SetAllianceApplicationAccept, application.UserID), ERROR_CODE_OK);

    // The house of Ceres has three alliances already, so a further one only applies there. Jupiter's house has fewer,
    // so an alliance joins it at once.
    EXPECT_EQ(joinHouse(anna, kLeaveHouse), ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENOTINHOUSE);
    EXPECT_EQ(joinHouse(anna, kUnknownHouse), ERROR_CODE_HOUSE_ALLIANCE__INVALIDHOUSEID);
    EXPECT_EQ(joinHouse(anna, ceres), ERROR_CODE_OK);
    EXPECT_EQ(world.alliances.houseOf(annasAllianceID()), SenateGods::none);
    // The application to Ceres is still open, and it has to be cancelled before the alliance can
    // turn to another house.
    EXPECT_EQ(joinHouse(anna, jupiter), ERROR_CODE_HOUSE_ALLIANCE__ALREADY_APPLYING_TO_HOUSE);
    const HouseMemberStatusChangeParams cancel{.status = CancelApplicationToHouse};
    EXPECT_TRUE(anna.call(cancel).Success);
    EXPECT_EQ(joinHouse(anna, jupiter), ERROR_CODE_OK);
    EXPECT_EQ(world.alliances.houseOf(annasAllianceID()), SenateGods::Jupiter);

    // The reply to a Dux who stands down names the successor.
    for (Alliance& alliance : world.alliances.alliances)
        if (HouseIDForClient(alliance) == SenateGods::Jupiter)
            alliance.alliancePositionWithinHouse =
                alliance.AllianceID == annasAllianceID() ? AlliancePositions::HouseDux : AlliancePositions::Member;
    // The loop above has made Anna's alliance the sole leader of the house, so the successor has
    // to be one of the others.
    const HouseMemberStatusChangeParams standDown{.status = StandDownAsDux};
    const auto successor = anna.call(standDown).targetAlliance;
    ASSERT_TRUE(successor && successor->AllianceID != annasAllianceID());
    EXPECT_EQ(successor->alliancePositionWithinHouse, AlliancePositions::HouseDux);

    // A player gets a report when the alliance is elected to lead the house.
    const CastDuxVoteParams vote{.targetAllianceID = annasAllianceID()};
    // The other alliances vote through their own princeps, directly and not by requests.
    for (const Alliance& alliance : world.alliances.allInHouse(SenateGods::Jupiter))
        if (alliance.AllianceID != annasAllianceID())
            CastDuxVote::grant(world.alliances, *world.citizens.find(princepsOf(alliance)), vote);
    // Counts the news itself, before it is turned into reports. However many alliances have voted,
    // the election is to be announced once.
    EXPECT_EQ(std::ranges::count_if(world.alliances.news,
                                    [&](const AllianceNews& news) {
                                        return news.type == ReportTypes::Alliance_VotedLeader &&
                                               news.readerID == anna.userID && news.house == toInt(SenateGods::Jupiter);
                                    }),
              1);

    EXPECT_EQ(joinHouse(anna, kLeaveHouse), ERROR_CODE_OK);
    // Leaving starts a cooldown, which also covers the house that the alliance has just left.
    EXPECT_EQ(joinHouse(anna, jupiter), ERROR_CODE_HOUSE_ALLIANCE__HOUSE_MOVE_IN_COOLDOWN);

    // An unanswered application is accepted after five days. An alliance that has become too small leaves the house.
    Alliance& applicant = *world.alliances.find(annasAllianceID());
    applicant.lastHouseMove = {};  // ends the cooldown
    applicant.houseAppliedToID = toInt(SenateGods::Venus);
    // Five days is just the age at which an application that nobody has answered is accepted.
    applicant.houseApplicationDate = world.now() - 5 * 24h;
    // Called directly, so that the test needn't run the clock up to the time when the world does
    // this.
    acceptUnansweredApplications(world);
    EXPECT_EQ(world.alliances.houseOf(annasAllianceID()), SenateGods::Venus);
    // Lets members go one at a time from the end of the list, and stops as soon as the alliance is
    // too small for a house. It still has members then, so it can be looked up afterwards.
    while (!isTooSmallForHouse(*world.alliances.find(annasAllianceID()), world.settings()))
        world.alliances.leave(world.alliances.find(annasAllianceID())->members->back().UserID, world.now());
    releaseSmallAlliances(world);
    EXPECT_EQ(world.alliances.houseOf(annasAllianceID()), SenateGods::none);
}

/// The house of Ceres has three alliances already, so a further one has to apply.
TEST_F(AllianceTest, simulatedLeadersOfAHouseAcceptAPlayersAlliance)
{
    create(anna, "Friends of Vesta");
    fillAnnasAlliance();
    // ERROR_CODE_OK means here that the application has been taken down, not that the alliance is
    // in the house.
    ASSERT_EQ(joinHouse(anna, toInt(SenateGods::Ceres)), ERROR_CODE_OK);
    const auto isAccepted = [&] { return world.alliances.houseOf(annasAllianceID()) == SenateGods::Ceres; };
    ASSERT_FALSE(isAccepted());
    tickUntil(world, isAccepted, 1h);
    EXPECT_TRUE(isAccepted());
}

/// Otherwise new alliances would find no members, as only some dozen simulated citizens are free to join.
TEST_F(AllianceTest, citizensDontWaitForAnAbsentPrinceps)
{
    create(anna, "Friends of Vesta");
    const auto citizens = world.citizens.simulatedIDs();
    // The result points into `citizens`, so the list is kept in a variable of its own.
    const auto* applicant = findWhere(citizens, [&](int64_t id) { return !world.alliances.allianceOf(id); });
    ASSERT_TRUE(applicant);
    world.alliances.apply(annasAllianceID(), *applicant, /*rank=*/1);
    // All simulated citizens get their turn in this tick, so the applicant could have withdrawn
    // but keeps waiting for Anna.
    tick(world, kEverybodysTurn);
    EXPECT_TRUE(world.alliances.appliedTo(*applicant));
    // After eleven days without a visit Anna counts as absent, and the application doesn't stay
    // open any longer.
    citizen().lastSeen = world.now() - 11 * 24h;
    tick(world, kEverybodysTurn);
    EXPECT_FALSE(world.alliances.appliedTo(*applicant));
}

/// Otherwise the players who found the first alliances would keep all simulated citizens, even long after giving up.
TEST_F(AllianceTest, citizensLeaveADesertedAllianceWhenTheyAreNeeded)
{
    create(bruno, "Friends of Vesta");
    const int32_t deserted = world.alliances.allianceOf(bruno.userID)->AllianceID;
    // Puts all citizens who are still free into Bruno's alliance. Anna can now get an applicant
    // only if somebody leaves an alliance for hers.
    for (const int64_t userID : world.citizens.simulatedIDs())
        if (!world.alliances.allianceOf(userID)) setAlliance(world, *world.citizens.find(userID), deserted);
    create(anna, "Friends of Ceres");
    const auto hasApplicant = [&] {
        return !elementsOf(world.alliances.find(annasAllianceID())->userApplications).empty();
    };
    // Meant to run for the full six hours without success.
    tickUntil(world, hasApplicant, 6h);
    EXPECT_FALSE(hasApplicant()) << "Bruno's alliance keeps them while he plays";
    // After a month without Bruno his alliance counts as deserted, and its simulated members may
    // look for another.
    bruno.citizen().lastSeen = world.now() - 31 * 24h;
    tickUntil(world, hasApplicant, 6h);
    EXPECT_TRUE(hasApplicant());
}

/// Simulated members have higher ranks. A founder who lost the office to one of them would never get it back.
TEST_F(AllianceTest, aFounderWhoReturnsLeadsAgain)
{
    create(anna, "Friends of Vesta");
    const int32_t allianceID = annasAllianceID();
    fillAnnasAlliance();
    setAlliance(world, bruno.citizen(), allianceID);  // needs a leader who is present
    // Moves all joining dates back by 20 days, and Anna's by an hour more in the next line. She is
    // then the member of longest standing, as a founder would be.
    for (AllianceMember& member : *world.alliances.find(allianceID)->members) member.joinDate -= 20 * 24h;
    findIn(*world.alliances.find(allianceID)->members, anna.userID, &AllianceMember::UserID)->joinDate -= 1h;

    const auto isLeader = [&] { return princeps() == anna.userID; };
    citizen().lastSeen = world.now() - 11 * 24h;
    tickUntil(
        world, [&] { return !isLeader(); }, 1h);
    EXPECT_FALSE(isLeader());
    citizen().lastSeen = world.now();
    // Her return is enough: nobody casts a vote for her here.
    tickUntil(world, isLeader, 1h);
    EXPECT_TRUE(isLeader());
}

/// Simulated alliances have higher ranks. A Dux who lost the office to one of them would never get it back.
TEST_F(AllianceTest, anAbsentDuxStaysInOfficeIfTheHouseHasNoOtherPlayers)
{
    create(anna, "Friends of Vesta");
    // Changes the number alone. The list of members still contains just Anna, but the request to
    // join a house is decided by this number.
    world.alliances.find(annasAllianceID())->NumMembers = 5;  // as many as a house requires
    ASSERT_EQ(joinHouse(anna, toInt(SenateGods::Jupiter)), ERROR_CODE_OK);
    const CastDuxVoteParams vote{.targetAllianceID = annasAllianceID()};
    // Anna's own alliance takes part as well, so all alliances of the house vote for hers.
    for (const Alliance& alliance : world.alliances.allInHouse(SenateGods::Jupiter))
        CastDuxVote::grant(world.alliances, *world.citizens.find(princepsOf(alliance)), vote);
    const auto leads = [&] { return isDux(*world.alliances.find(annasAllianceID())); };
    ASSERT_TRUE(leads());
    citizen().lastSeen = world.now() - 11 * 24h;
    // Anna is as absent here as below, but so far the other alliances of the house are led by
    // simulated citizens.
    tick(world, kEverybodysTurn);
    EXPECT_TRUE(leads());
    create(bruno, "Friends of Bacchus");
    Alliance& brunosAlliance = world.alliances.alliances.back();
    world.alliances.joinHouse(brunosAlliance, SenateGods::Jupiter, world.now());
    // Bruno's alliance votes for itself, so it is a candidate at the next turn.
    brunosAlliance.houseDuxVoteID = brunosAlliance.AllianceID;
    brunosAlliance.Points_TotalRank = 9000;
    // Higher than the 9000 of Bruno's alliance, so what costs Anna the office is her absence and
    // not her rank.
    world.alliances.find(annasAllianceID())->Points_TotalRank = 10'000;  // the highest
    tick(world, kEverybodysTurn);
    EXPECT_FALSE(leads()) << "another player needs a Dux who is present";
}

TEST_F(AllianceTest, aDuxWhoHasResignedIsNotElectedAgainAtOnce)
{
    citizen().rank = 500;  // the highest in the house
    create(anna, "Friends of Vesta");
    Alliance& annasAlliance = *world.alliances.find(annasAllianceID());
    // Joins directly, since a request would be refused for an alliance with a single member.
    world.alliances.joinHouse(annasAlliance, SenateGods::Jupiter, world.now());
    tick(world, kEverybodysTurn);
    ASSERT_TRUE(isDux(annasAlliance)) << "the other alliances vote for the highest rank";
    const HouseMemberStatusChangeParams resignation{.status = StandDownAsDux};
    ASSERT_TRUE(anna.call(resignation).Success);
    // Anna's rank is still the highest, so this turn would elect her again if the rank alone
    // decided.
    tick(world, kEverybodysTurn);
    EXPECT_FALSE(isDux(annasAlliance));
}

TEST_F(AllianceTest, simulatedAlliancesAcceptPlayers)
{
    // An alliance that players have to apply to. An open one would admit Anna at once, and there
    // would be no answer to wait for.
    const auto* selective = findIn(world.alliances.alliances, AllianceEntryRules::ApplyOnly, &Alliance::entryRules);
    ASSERT_TRUE(selective);
    // Copied, so that nothing below needs the pointer into the list while the world moves on.
    const int32_t selectiveAllianceID = selective->AllianceID;
    EXPECT_EQ(world.alliances.alliances.size(), 19u) << "all belong to simulated citizens";
    EXPECT_EQ(join(anna, selectiveAllianceID).allianceAppliedTo, selectiveAllianceID);
    tickUntil(
        world, [&] { return world.alliances.allianceOf(anna.userID) != nullptr; }, 1h);
    ASSERT_TRUE(world.alliances.allianceOf(anna.userID)) << "within the hour";
    // A fresh login shows what a client learns when it starts: the new alliance, and -1 because no
    // application is open any more.
    const LoginUserAccountToken_ReturnData login = Visitor(world).logIn("Anna", "secret");
    EXPECT_EQ(login.alliance->AllianceID, selectiveAllianceID);
    EXPECT_EQ(login.allianceAppliedTo, -1);
}

/// Four of seven friends have stopped playing, the princeps among them. Nobody could answer applicants or vote in the
/// house.
TEST_F(AllianceTest, friendsWhoStillPlayReplaceAnAbsentPrinceps)
{
    // The same rank as her friends get below, so rank gives nobody an advantage.
    citizen().rank = 30;
    ASSERT_EQ(create(anna, "Friends of Vesta"), ERROR_CODE_OK);
    const int32_t allianceID = annasAllianceID();
    std::vector<int64_t> absent{anna.userID};
    for (const char* name : {"Dora", "Emil", "Felix"}) absent.push_back(world.addPlayer(name).userID);
    const std::vector<int64_t> present{bruno.userID, carla.userID, world.addPlayer("Gaius").userID};
    // The friends who will stay away join first. The new leader therefore can't be chosen by the
    // length of membership alone.
    for (const auto& friends : {absent, present})
        for (const int64_t userID : friends)
            if (userID != anna.userID) world.alliances.join(allianceID, userID, /*rank=*/30, world.now());
    world.pass(9 * 24h);
    // Nine days have passed for everyone, but these three are now seen again.
    for (const int64_t userID : present) world.updateLastSeen(*world.citizens.find(userID));
    // Nine days of absence don't cost Anna the office yet.
    EXPECT_EQ(princeps(), anna.userID);
    // Makes it eleven days for Anna and her three absent friends, and two for those who still
    // play.
    world.pass(2 * 24h);
    const int64_t leader = princeps();
    EXPECT_TRUE(contains(present, leader));
    const auto reports = world.reports.listAfter(anna.userID, 0);
    const auto* loss = findIn(reports, ReportTypes::Alliance_LostLeadership, &ReportHeader::reportType);
    ASSERT_TRUE(loss);
    // The list holds just the headers, so the whole report is fetched by its ID to see whom it
    // names.
    EXPECT_EQ(world.reports.find(anna.userID, loss->reportID)->otherUserID, leader) << "Anna reads who leads now";
}

}

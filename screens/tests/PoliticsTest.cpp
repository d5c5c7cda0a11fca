/*
 * Checks the screens for votes, glory, alliances, rankings and tribute against a real client and a
 * world in the same process. A test either sends orders and fetches the answers with `update()`
 * and `tick()`, or writes the state it needs straight into the client's model. It then reads what
 * a panel shows through the paths and properties of its QML items, or asks the functions that
 * build the rows. Where a test is about waiting, `holdsCalls` keeps an order on its way until the
 * test releases it.
 */
#include "client/player/PlayerInCity.h"
#include "client/politics/PlayerAlliance.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/city/Council.h"
#include "model/city/Glory.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "screens/politics/AllianceRows.h"
#include "screens/politics/PnlAlliance.h"
#include "screens/politics/PnlCityLeaderVoting.h"
#include "screens/politics/PnlGloryPerDay.h"
#include "screens/politics/PnlLeaderboards.h"
#include "screens/senate/PnlTributeHallSimplified.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/tests/Messages.h"
#include "ui/ways/Politics.h"
#include "world/politics/Membership.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace {

TEST(PoliticsScreens, gloryPerDayIsRightForVillagesAndTowns)
{
    FullDesk desk;
    const auto& table = desk.canvas.open<PnlGloryPerDay>(ui::Action(), ui::Action());
    // Indices in the list of places. In a region's row they are one higher, as the region's name comes first.
    constexpr int kVillage = 1;
    constexpr int kTown = 2;
    QStringList villages;
    QStringList towns;
    // A region's row may be shorter than the list of places. `value()` then gives an empty string
    // instead of failing, which is where the blank at the end of the expected towns comes from.
    for (const QVariant& region : table.fader().property("regions").toList()) {
        villages << region.toList().value(1 + kVillage).toString();
        towns << region.toList().value(1 + kTown).toString();
    }
    EXPECT_EQ(villages.join(" "), "2 2 6 15 75");
    EXPECT_EQ(towns.join(" "), "2 5 12 30 ");  // towns of the fifth region bring none
    const QVariantList places = table.fader().property("places").toList();
    EXPECT_EQ(places.value(kVillage).toMap()["name"].toString(), "Village");
    EXPECT_EQ(places.value(kTown).toMap()["name"].toString(), "Town");
}

using CouncilPanel = PlayerAtDesk;

// The vote passes three hurdles in turn: the rank, the votes that are left, and a question that
// names the consequences. The model is changed directly between the checks, so no tick may come
// between them, as it could bring the server's values back.
TEST_F(CouncilPanel, warnsALeaderWhoVotesForTheSuccessor)
{
    LocalPlayer bruno{world, clock, "Bruno"};
    tick();
    openHome();
    Shard& city = shard();
    // A slot is passed by value but used as a handle: what is set on this copy shows up in the
    // rows that are later built from the city.
    ShardResources rival = *city.getUserShardResources(bruno.client.user.userID);
    // The rows are built anew on each call, as they hold the state at the time they were made. The
    // vote button is the last one in a citizen's row, and its reason tells why it can't be
    // pressed.
    const auto reasonOfVote = [&] {
        const std::vector<CitizenRow> rows = citizenRows(client, city);
        return findIn(rows, bruno.client.user.userID, &CitizenRow::id)->buttons.back().reason;
    };
    ownSlot().set_SR2_VotesToCast(7);
    client.user.rank = 19;  // low ranks can't vote
    EXPECT_EQ(reasonOfVote(), Loc::General::key_InsufficientRank());
    // The slot still holds seven votes, but a rank below 20 makes them count as none.
    EXPECT_EQ(votesToCast(client.user, city), 0);
    client.user.rank = 20;
    EXPECT_EQ(votesToCast(client.user, city), 7);
    ownSlot().set_SR2_VotesToCast(0);
    EXPECT_EQ(reasonOfVote(), Loc::General::key_InsufficientVotes());
    makeLeader(city, ownSlot());
    rival.set_SR2_CurrentVotes(95);
    const ui::Item citizens(&desk->canvas.open<PnlCityLeaderVoting>(false).fader(), "mainPanel/Content/CitizensPanel");
    // Sets the player's standing, shows fresh rows and presses the vote button in Bruno's row. The
    // list gets the same rows from which the indices are taken, so that row and button match. The
    // question is taken off the canvas, so that the next call finds only its own.
    const auto questionFor = [&](int ownVotes, int votesToCast) {
        ownSlot().set_SR2_CurrentVotes(int16_t(ownVotes));
        ownSlot().set_SR2_VotesToCast(int16_t(votesToCast));
        const std::vector<CitizenRow> rows = citizenRows(client, city);
        const int row = indexIn(rows, bruno.client.user.userID, &CitizenRow::id);
        const ui::Rows<CitizenRow> list(citizens, "rows");
        list.show(rows);
        const int voteButton = int(rows[row].buttons.size()) - 1;
        list.call("act", row, voteButton);
        return takeQuestion(desk->canvas);
    };
    const std::string loss = fill(Loc::AlliancesPanel::key_OfficeGoesToo(), {Loc::General::key_PraefectusUrbis()});
    // Bruno has 95 votes. The player loses the office if the cast votes give Bruno more than the player has.
    EXPECT_THAT(questionFor(/*ownVotes=*/105, /*votesToCast=*/10), Not(HasSubstr(loss)));
    const std::string gain = fill(Loc::AlliancesPanel::key_VotesMakeLeader(), {"Bruno"});
    // Now Bruno's 105 votes beat the player's 104. The text tells first that the votes make Bruno
    // the leader, then that the player's office is lost.
    EXPECT_THAT(questionFor(/*ownVotes=*/104, /*votesToCast=*/10), HasSubstr(gain + " " + loss));
    // The smallest case: both have 95 votes, and a single one lifts Bruno to 96.
    EXPECT_THAT(questionFor(/*ownVotes=*/95, /*votesToCast=*/1), HasSubstr(loss));
    // Nobody can hold more than 1,500 votes.
    rival.set_SR2_CurrentVotes(1495);
    // 1495 + 10 = 1505, so five of the ten votes would be wasted, and the text names both the cap
    // and these five.
    EXPECT_THAT(questionFor(/*ownVotes=*/95, /*votesToCast=*/10),
                HasSubstr(fill(Loc::AlliancesPanel::key_VotesBeyondCap(), {"1,500", "5"})));
}

TEST_F(CouncilPanel, tellsALeaderWhoResignsWhetherAnybodyFollows)
{
    LocalPlayer bruno{world, clock, "Bruno"};
    tick();
    openHome();
    Shard& city = shard();
    // Everybody starts without votes, so that Bruno's votes alone decide whether there is a
    // successor.
    for (ShardResources slot : city.getResidents()) slot.set_SR2_CurrentVotes(0);
    makeLeader(city, *city.getUserShardResources(client.user.userID));
    const ui::Item page(&desk->canvas.open<PnlCityLeaderVoting>(false).fader(),
                        "mainPanel/Content/AdministrationPanel");
    // Puts the rival's votes into the city, shows rows built from it and presses the first button
    // in the player's own row, which resigns. Taking the question clears the canvas for the second
    // call.
    const auto questionWith = [&](int16_t rivalsVotes) {
        city.getUserShardResources(bruno.client.user.userID)->set_SR2_CurrentVotes(rivalsVotes);
        const std::vector<AdministrationRow> rows = administrationRows(client, city);
        const ui::Rows<AdministrationRow> list(page, "rows");
        list.show(rows);
        list.call("act", indexIn(rows, client.user.userID, &AdministrationRow::id), 0);
        return takeQuestion(desk->canvas);
    };
    // Being a resident isn't enough to follow the leader: with no votes Bruno is no successor,
    // with a single one he is.
    EXPECT_EQ(questionWith(0), Loc::AlliancesPanel::key_ResignWithoutSuccessor());
    EXPECT_EQ(questionWith(1), Loc::General::key_RelinquishPraefectusRoleMessage());
}

/// The city forum delivers glory only to the houses of its citizens.
TEST_F(CouncilPanel, reportsFullGloryOnceAHouseCanGetSome)
{
    // The store is filled to its cap on the client only. The message must then depend on whether a
    // citizen's alliance belongs to a house, as the player's does only at the end.
    openHome();
    makeLeader(shard(), ownSlot());
    client.things.places.at(shard().ShardID).glory = getGloryCap(shard());
    // Announces a change of the city and delivers it at once, without a tick, which could replace
    // the values that the test has set.
    const auto message = [&] {
        client.notices.changed(Topic::City);
        client.notices.deliver();
        return messageText(desk->canvas);
    };
    EXPECT_EQ(message(), "");
    // An information panel that is still open is closed here, so that the text read next can't be
    // an old one.
    if (auto* office = desk->canvas.findOpen<ui::BehaviourInformationPanel>()) office->DestroyPanel();
    EXPECT_EQ(message(), "");
    // Two links are needed: the citizen's slot names the alliance, and the alliance names its
    // house. The store has been full all along, so it is the new link that brings the message.
    const Alliance alliance{.AllianceID = 1, .HouseID = toInt(SenateGods::Mars)};
    client.things.alliances.alliances.push_back(alliance);
    ownSlot().set_SR4_AllianceID(alliance.AllianceID);
    EXPECT_EQ(message(), Loc::AlliancesPanel::key_GloryStoreIsFull());
}

// Opens the city before each test, without telling the client that the player lives there. A test
// that needs an alliance founds it on the server with `foundAlliance`, and may then alter a copy
// of it for the client alone.
struct AlliancesPanel : PlayerAtDesk {
    void SetUp() override
    {
        // The base class has to come first: it lets the player receive the city that is opened
        // next, and creates the window.
        PlayerAtDesk::SetUp();
        openCity();
    }
    /// Lets a player found an alliance, and returns its ID.
    int32_t foundAlliance(LocalPlayer& founder)
    {
        // This has to be EXPECT_TRUE: the ASSERT macros return without a value, which a function
        // that returns an ID doesn't allow. If the founding fails, the test therefore goes on to
        // the last line, which needs an alliance.
        EXPECT_TRUE(founder.client.alliance.createAlliance("Friends of Vesta", founder.panel, {}));
        // The founder's own update fetches the answer. The tick then lets the server publish the
        // change and brings it to `player`, who may be somebody else.
        founder.update();
        tick();
        return founder.client.alliance.UserAlliance()->AllianceID;
    }
};

TEST_F(AlliancesPanel, keepsTheSearchWhileAnAllianceIsShown)
{
    const int32_t alliance = foundAlliance(player);
    auto& panel = desk->canvas.open<PnlAlliance>();
    panel.ShowPanel({ui::AlliancePanelTypes::showAllAlliances});
    const ui::Item content(&panel.fader(), "mainPanel/Content");
    const ui::Search search(content, "sideBar/searchbox");
    const auto count = [&] { return ui::Item(content, "alliances/rows").value("count").toInt(); };
    // Without this check the zero below could also mean that the list had never been filled.
    ASSERT_GT(count(), 0);
    search.setText("Foes");
    search.call("ask");
    ASSERT_EQ(count(), 0);
    // Showing an alliance and going back must restore the list with its filter, not just the text
    // in the search box. So both are checked.
    panel.ShowAlliance(alliance);
    ui::Button(content, "btnBack").press();
    EXPECT_EQ(count(), 0);
    EXPECT_EQ(search.text(), "Foes");
}

/// On a slow line the first news of the empire arrive some seconds after the city.
TEST_F(AlliancesPanel, loadsUntilTheEmpireIsKnown)
{
    // Takes the houses away from the client, which is the state before the first news of the
    // empire, and keeps them to be put back.
    const auto houses = std::exchange(client.things.alliances.houses, {});
    auto& panel = desk->canvas.open<PnlAlliance>();
    panel.ShowPanel({ui::AlliancePanelTypes::showAllAlliances});
    const ui::Item list(&panel.fader(), "mainPanel/Content/alliances/rows");
    EXPECT_TRUE(list.value("loading").toBool());
    client.things.alliances.houses = houses;
    // Putting the houses back tells the panel nothing. It needs the notice, which is delivered
    // during the update.
    client.notices.changed(Topic::Empire);
    player.update();
    EXPECT_FALSE(list.value("loading").toBool());
}

/// After the alliance is founded, the back button must not lead to the form again.
TEST_F(AlliancesPanel, hasNoWayBackToTheFormOfAFoundedAlliance)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    // The form is visited twice, with another view in between. Replacing only the latest view
    // would still leave the first form in the history, so the back button has to vanish
    // altogether.
    for (const auto view : {ui::AlliancePanelTypes::createAlliance, ui::AlliancePanelTypes::houses,
                            ui::AlliancePanelTypes::createAlliance})
        panel.ShowPanel({view});
    const ui::Button back(&panel.fader(), "mainPanel/Content/btnBack");
    // The button must be visible beforehand, or its absence at the end would prove nothing.
    ASSERT_TRUE(back.isShown());
    ASSERT_TRUE(client.alliance.createAlliance("Friends of Vesta", panel.lifetime,
                                               [&] { panel.replaceView({ui::AlliancePanelTypes::yourAlliance}); }));
    tick();
    EXPECT_FALSE(back.isShown());
}

TEST_F(AlliancesPanel, theButtonThatFoundsAnAllianceWaitsForTheAnswer)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    panel.ShowPanel({ui::AlliancePanelTypes::createAlliance});
    const ui::Item form(&panel.fader(), "mainPanel/Content/CreateAlliance");
    ui::Input(form, "inpAllianceName").setText("Friends of Vesta");
    const ui::Button button(form, "btnCreate");
    // With calls held, the update lets the client work but brings no answer, so the button has to
    // show the state in between.
    player.http.holdsCalls = true;
    button.press();
    player.update();
    EXPECT_TRUE(button.value("sent").toBool());
}

/// On a slow line the player has turned to another view, or ticks a box that shows nothing of it yet.
TEST_F(AlliancesPanel, showsOrdersOnTheirWayAndStaysWhereThePlayerIs)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    LocalPlayer bruno{world, clock, "Bruno"};
    const int32_t alliance = foundAlliance(bruno);
    // Bruno opens the alliance to everybody, so that the player's tap below makes the player a
    // member at once instead of an applicant.
    ASSERT_TRUE(
        bruno.client.alliance.changeAllianceMemberStatus(0, AllianceHouseActions::SetAllianceOpen, panel.lifetime, {}));
    bruno.update();
    tick();
    panel.ShowAlliance(alliance);
    player.http.holdsCalls = true;
    const ui::Item root(&panel.fader());
    root.call("buttonTapped");
    player.update();
    EXPECT_TRUE(root.value("info").toMap()["isButtonSent"].toBool());
    // The player turns to the houses while the order to join is still on its way. Its answer must
    // make the player a member, but must not pull the panel back to the alliance.
    panel.ShowPanel({ui::AlliancePanelTypes::houses});
    player.http.holdsCalls = false;
    player.update();
    ASSERT_TRUE(client.alliance.UserAlliance());
    EXPECT_EQ(root.value("view").toString(), "houses");

    player.http.holdsCalls = true;
    ASSERT_TRUE(client.alliance.voteForPrinceps(client.user.userID, panel.lifetime, {}));
    // Builds the rows anew, as the mark for a vote on its way comes from the client's state at
    // that moment. It appears before the server has answered and goes with the answer.
    const auto isVoteSent = [&] {
        const std::vector<MemberRow> rows = memberRows(client, *client.alliance.UserAlliance());
        return findWhere(rows, &MemberRow::isOwn)->checkBox->isSent;
    };
    EXPECT_TRUE(isVoteSent());
    player.http.holdsCalls = false;
    player.update();
    EXPECT_FALSE(isVoteSent());
}

TEST_F(AlliancesPanel, decisionsOfThePrincepsWaitForTheAnswer)
{
    LocalPlayer bruno{world, clock, "Bruno"};
    const int32_t alliance = foundAlliance(player);
    ::tick(world, clock, bruno, 40s);  // until the other player has read the empire's file
    // The alliance hasn't been opened, so joining only makes Bruno an applicant. The player's
    // client learns of it by asking for its own alliance again.
    ASSERT_TRUE(bruno.client.alliance.joinAlliance(alliance, bruno.panel, {}));
    bruno.update();
    client.alliance.refreshUserAlliance();
    player.update();
    // This reference serves only until the answers arrive. After that the test asks for the
    // alliance again, as the client may have put another object in its place.
    const Alliance& ownAlliance = *client.alliance.UserAlliance();
    ASSERT_THAT(applicantRows(client, ownAlliance), testing::SizeIs(1));

    player.http.holdsCalls = true;
    using enum AllianceHouseActions;
    // Both decisions are sent while calls are held. Until the answers arrive, the box offers just
    // the chosen rule, and the applicant's row stays: its first button accepts and is marked as
    // sent, its last one denies and is blocked.
    client.alliance.changeAllianceMemberStatus(kNoMember, SetAllianceOpen, player.panel, {});
    EXPECT_THAT(allianceBox(client, ownAlliance).rules, testing::SizeIs(1)) << "the one that was chosen";
    client.alliance.changeAllianceMemberStatus(bruno.client.user.userID, SetAllianceApplicationAccept, player.panel,
                                               {});
    const std::vector<ButtonCell> buttons = applicantRows(client, ownAlliance).front().buttons;
    EXPECT_TRUE(buttons.front().isSent);
    EXPECT_NE(buttons.back().reason, "") << "can't be denied any more";
    player.http.holdsCalls = false;
    player.update();
    player.update();
    // With the answers all three rules can be chosen again, and the applicant has left the list.
    EXPECT_THAT(allianceBox(client, *client.alliance.UserAlliance()).rules, testing::SizeIs(3));
    EXPECT_THAT(applicantRows(client, *client.alliance.UserAlliance()), testing::IsEmpty());
}

/// Members may have joined or left the applicant since the own alliance was last asked for.
TEST_F(AlliancesPanel, theDuxSeesTheCurrentSizeOfApplicants)
{
    constexpr int32_t kApplicant = 900;
    foundAlliance(player);
    Alliance ownAlliance = *client.alliance.UserAlliance();
    ownAlliance.HouseID = toInt(SenateGods::Mars);
    // The application carries the size at the time it was read, here 4. The list of all alliances
    // holds the current size, which the test varies.
    ownAlliance.houseApplications = {{.AllianceID = kApplicant, .numMembers = 4}};
    client.things.alliances.alliances.push_back({.AllianceID = kApplicant});
    const auto obstacleWith = [&](int32_t numMembers) {
        client.things.alliances.find(kApplicant)->NumMembers = numMembers;
        return houseApplicantRows(client, ownAlliance).front().buttons.front().reason;
    };
    EXPECT_THAT(obstacleWith(4), HasSubstr("4 / 5"));
    // The application still says 4, so an empty reason proves that the size comes from the list of
    // alliances.
    EXPECT_EQ(obstacleWith(5), "");
}

/// The button that applies also withdraws the application as soon as the server has answered.
TEST_F(AlliancesPanel, anImpatientTapDoesNotWithdrawTheApplication)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    LocalPlayer bruno{world, clock, "Bruno"};
    const int32_t alliance = foundAlliance(bruno);
    panel.ShowAlliance(alliance);
    const ui::Item button(&panel.fader(), "mainPanel/Content/members/rows/btn");
    // Taps the button, lets the client exchange calls with the server, and returns the alliance
    // applied to, or -1 if there is none.
    const auto appliedToAfterTap = [&] {
        desk->tap(button);
        player.update();
        return client.alliance.allianceIDAppliedTo();
    };
    ASSERT_TRUE(waitUntilOpen(panel));
    player.http.holdsCalls = true;
    // The application is being held, so the client doesn't count it yet.
    EXPECT_EQ(appliedToAfterTap(), -1);
    QTest::qWait(250);  // the answer comes just before the next tap, which QTest dates half a second after this one
    player.http.holdsCalls = false;
    player.update();
    // The button now means "withdraw", but a tap so soon after the answer was surely meant for the
    // former button. It is ignored, and the application stands.
    EXPECT_EQ(appliedToAfterTap(), alliance);
    // Each try taps again. Once the button accepts taps, one of them withdraws the application,
    // and the waiting ends before another tap could apply anew.
    EXPECT_TRUE(waitFor([&] { return appliedToAfterTap() == -1; }));
}

/// The page of the alliance that the player has applied to gets the buttons of a member.
TEST_F(AlliancesPanel, anAcceptedApplicantSeesTheOwnAlliance)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    LocalPlayer bruno{world, clock, "Bruno"};
    const int32_t alliance = foundAlliance(bruno);
    panel.ShowAlliance(alliance);
    const auto shownView = [&] { return panel.fader().property("view").toString().toStdString(); };
    EXPECT_EQ(shownView(), "notYourAlliance");
    // The server's record is changed directly, so no answer tells the client that it has been
    // accepted. It finds out from the empire's file, and the open page must then change by itself.
    setAlliance(world, citizen(), alliance);
    tick(40s);  // until the client has read the file
    EXPECT_EQ(shownView(), "yourAlliance");
}

/// Only the Princeps acts for an alliance, so other members see the Princeps's name and the state of the application.
TEST_F(AlliancesPanel, aHouseShowsTheStateOfTheMembersAlliance)
{
    // The player has no alliance yet, so the text is the general one.
    EXPECT_EQ(describeStanding(client, SenateGods::Mars), Loc::AlliancesPanel::key_HousesTakeAlliances());
    EXPECT_EQ(applicationsText(10), "9+");
    foundAlliance(player);
    Alliance ownAlliance = *client.alliance.UserAlliance();
    // The player becomes a plain member and Livia the Princeps. Only the client's copy changes, as
    // the server would not know user 9000.
    ownAlliance.members->front().positionWithinAlliance = AlliancePositions::Member;
    ownAlliance.members->push_back(
        {.UserID = 9000, .UserName = "Livia", .positionWithinAlliance = AlliancePositions::Princeps});
    // Hands the altered copy to the client before each question, so that every change to
    // `ownAlliance` below takes effect with the next call.
    const auto standing = [&](SenateGods house = SenateGods::Mars) {
        client.alliance.setUserAlliance(ownAlliance);
        return describeStanding(client, house);
    };
    EXPECT_THAT(standing(), HasSubstr("1 / 5"));  // a house requires five members
    // With five members the size is no obstacle any more, so the text names the Princeps, who has
    // to act.
    ownAlliance.NumMembers = 5;
    EXPECT_THAT(standing(SenateGods::none), HasSubstr("Livia"));
    EXPECT_THAT(standing(), HasSubstr("Livia"));
    ownAlliance.houseAppliedToID = toInt(SenateGods::Ceres);
    // The application was made just now, so the full five days are left.
    ownAlliance.houseApplicationDate = client.serverClock.getCurrentSystemTime();
    EXPECT_THAT(standing(), testing::AllOf(HasSubstr("House of Ceres"), HasSubstr("5d")));
    ownAlliance.NumMembers = 4;  // a member has left: without a fifth one the house will refuse the alliance
    EXPECT_THAT(standing(), testing::ContainsRegex("House of Ceres.* 5 members.*5d"));
    ownAlliance.NumMembers = 5;
    // The date of the application stays. A date without a pending house is what tells a refusal
    // from an alliance that has never applied.
    ownAlliance.houseAppliedToID = -1;  // no longer pending: the house has refused
    EXPECT_THAT(standing(), testing::StartsWith(Loc::AlliancesPanel::key_HouseSaidNo()));
    ownAlliance.HouseID = toInt(SenateGods::Ceres);
    // The alliance now belongs to Ceres, so there is nothing to say about it at the house of Mars,
    // while the house of Ceres calls it the player's own.
    EXPECT_EQ(standing(), "");
    EXPECT_EQ(standing(SenateGods::Ceres), Loc::AlliancesPanel::key_HouseIsYours());
    ownAlliance.NumMembers = 4;  // too few members: the alliance will leave the house
    // It leaves at midnight in UTC, which is another hour on the player's clock. So the text says how much time is
    // left.
    EXPECT_THAT(standing(SenateGods::Ceres), testing::ContainsRegex("[0-9]+[hms].* 5 members"));
}

TEST_F(AlliancesPanel, warnsADuxOfLosingTheOffice)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    foundAlliance(player);
    Alliance ownAlliance = *client.alliance.UserAlliance();
    ownAlliance.HouseID = toInt(SenateGods::Mars);
    const ui::Item content(&panel.fader(), "mainPanel/Content");
    // The alliance is handed over before the view is opened, so that the view shows the new
    // position. Leaving the house is asked about within the panel, so the text is read from its
    // popup and not from a dialog on the canvas.
    const auto warning = [&](AlliancePositions position) {
        ownAlliance.alliancePositionWithinHouse = position;
        client.alliance.setUserAlliance(ownAlliance);
        panel.ShowHousesForGod(SenateGods::Mars);
        const ui::Item sideBar(content, "sideBar");
        // The last button leaves the house.
        const int last = int(sideBar.value("buttons").toList().size()) - 1;
        emitIndex(sideBar, "buttonTapped", last);
        return ui::Item(content, "PopupPanel").value("question").toMap()["textAbove"].toString().toStdString();
    };
    EXPECT_THAT(warning(AlliancePositions::HouseDux), HasSubstr("Dux of the House of Mars"));
    EXPECT_THAT(warning(AlliancePositions::Member), Not(HasSubstr("Dux")));

    ownAlliance.members->emplace_back().UserID = 9000;  // could succeed the player
    // Giving up the office of Princeps costs that of the Dux as well. This question is a dialog on
    // the canvas, unlike the one above.
    const auto warningOfPrinceps = [&](AlliancePositions position) {
        ownAlliance.alliancePositionWithinHouse = position;
        client.alliance.setUserAlliance(ownAlliance);
        panel.ShowPanel({ui::AlliancePanelTypes::yourAlliance});
        constexpr int kResign = 0;
        emitIndex(ui::Item(content, "sideBar"), "buttonTapped", kResign);
        return takeQuestion(desk->canvas);
    };
    EXPECT_THAT(warningOfPrinceps(AlliancePositions::HouseDux), HasSubstr("Dux of the House of Mars"));
    EXPECT_THAT(warningOfPrinceps(AlliancePositions::Member), Not(HasSubstr("Dux")));
}

TEST_F(AlliancesPanel, warnsAMemberWithoutWhomTheAllianceLosesItsHouse)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    foundAlliance(player);
    Alliance ownAlliance = *client.alliance.UserAlliance();
    ownAlliance.HouseID = toInt(SenateGods::Mars);
    // A second member, so that the player isn't the last one to leave. The size that counts for
    // the house is `NumMembers`, which the test sets apart from the length of this list.
    ownAlliance.members->emplace_back().UserID = 9000;
    const auto warning = [&](int numMembers) {
        ownAlliance.NumMembers = numMembers;
        client.alliance.setUserAlliance(ownAlliance);
        panel.ShowPanel({ui::AlliancePanelTypes::yourAlliance});
        const ui::Item sideBar(&panel.fader(), "mainPanel/Content/sideBar");
        // The last button leaves the alliance.
        const int last = int(sideBar.value("buttons").toList().size()) - 1;
        emitIndex(sideBar, "buttonTapped", last);
        return takeQuestion(desk->canvas);
    };
    const std::string loss = fill(Loc::AlliancesPanel::key_HouseNeedsMembers(), {"5"});
    // Five members become four when the player leaves, one too few for a house. With six, five
    // remain, and the warning must not appear.
    EXPECT_THAT(warning(5), HasSubstr(loss));
    EXPECT_THAT(allianceBox(client, ownAlliance).note, HasSubstr(loss));
    const std::string week = Loc::AlliancesPanel::key_WeekBeginsAnew();  // in the next alliance
    EXPECT_THAT(warning(6), testing::AllOf(Not(HasSubstr(loss)), HasSubstr(week)));
    // If the leader of a city leaves the alliance, the city leaves the house too, even though the
    // alliance is large enough to stay in it.
    makeLeader(shard(), ownSlot());
    EXPECT_THAT(warning(6), HasSubstr(Loc::AlliancesPanel::key_CityLeavesHouseToo()));
}

TEST_F(AlliancesPanel, aMembersMenuOpensALetterToThatMember)
{
    auto& panel = desk->canvas.open<PnlAlliance>();
    foundAlliance(player);
    Alliance ownAlliance = *client.alliance.UserAlliance();
    ownAlliance.members->emplace_back().UserID = 9000;  // without a name, as in the empire's file
    client.alliance.setUserAlliance(ownAlliance);
    // The name is known only to the client's directory of names. The letter must look it up there,
    // or it would have no recipient.
    client.user.names.setUserNames({{9000, "Livia"}});
    panel.ShowPanel({ui::AlliancePanelTypes::yourAlliance});
    const ui::Item content(&panel.fader(), "mainPanel/Content");
    const ui::Item menu(content, "options");  // found before it opens, as an open menu leaves the panel
    // Row 1 is the added member, as the player comes first.
    ui::Item(content, "members/rows").call("tap", 1);
    menu.call("fold");
    constexpr int kMessage = 1;
    emitIndex(menu, "chosen", kMessage);
    const auto* letter = desk->canvas.find<BehaviourPnlCommunications>();
    ASSERT_TRUE(letter);
    EXPECT_THAT(letter->draft.recipients, testing::ElementsAre("Livia"));
}

using Rankings = PlayerAtDesk;

TEST_F(Rankings, aProfileLeadsToTheRankingByRank)
{
    // Looks for the open panel on each call, as a reference kept from before could point to a
    // panel that has been replaced since.
    const auto tabs = [this] {
        return ui::TabSystem(&desk->canvas.findOpen<PnlLeaderboards>()->fader(), "mainPanel/Content/bottomBtns");
    };
    const auto& politics = desk->canvas.to<ui::ways::Politics>();
    politics.OpenLeaderboardsPanel();
    // Leaves the first tab on purpose. Otherwise the last check would pass even if the profile
    // didn't choose a tab.
    tabs().InvokeTabPress(1);  // beaten barbarians
    politics.ShowInLeaderboards(client.user.userID, {});
    EXPECT_EQ(tabs().selectedIndex(), 0);
}

using TributePanel = PlayerAtDesk;

TEST_F(TributePanel, tellsThatTheForumCannotKeepTheGoods)
{
    openHome();
    // Without research the city's forum has no storage for the goods, which is the obstacle that
    // the test expects.
    client.user.researches.clear();
    GameSettingsDataCore& settings = client.user.gameSettingsData.emplace();
    settings.TributeHall_Slot_Commodity[1] = Commodities::Bread;  // shelves count from 1
    // The time of collection has passed, so the shelf can be tapped for its goods rather than for
    // waiting.
    client.user.tribute.nextCollectionTime = client.serverClock.getCurrentSystemTime() - 1min;
    const ui::Item panel(&desk->canvas.open<PnlTributeHallSimplified>().fader());
    // The panel counts its shelves from 0, so this is shelf 1 of the settings, the one with the
    // bread.
    emitIndex(panel, "shelfTapped", 0);
    const QVariantList suburbs = ui::Item(panel, "mainPanel/Content/target").value("cities").toList();
    // The only city is still offered as a target, but its text tells why it can't take the goods.
    ASSERT_EQ(suburbs.size(), 1);
    EXPECT_EQ(suburbs[0].toMap()["text"].toString().toStdString(), Loc::EmpireMap::key_NoStorage());
}

}

/*
 * Checks what the senate's screens show and do when seats, power or time change. The tests write
 * the state straight into the client: the list of seats through client.things, the player's own
 * record through client.user and client.senate. In some tests desk.announce then tells the open
 * screens about the change. The others open a panel after the change, or expect the screen to
 * notice it without being told.
 */
#include "base/Find.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerNames.h"
#include "client/politics/PlayerSenate.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/texts/Reports.h"
#include "loc/texts/Senate.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/ResearchQueue.h"
#include "screens/senate/SenateAntechamberPanel.h"
#include "screens/senate/SenateGodsPanel.h"
#include "screens/senate/SenatePanel.h"
#include "screens/senate/SenatePlayerUI.h"
#include "screens/senate/SenateTutorialPanel.h"
#include "screens/tests/FullDesk.h"
#include "ui/tests/Messages.h"

#include <gmock/gmock.h>

namespace {

constexpr int64_t kPlayerID = 5;
// The next number, 7, serves as a third player where a seat passes from one rival to another.
constexpr int64_t kRivalID = 6;
constexpr int kFirstSeat = SenateStructure::EmperorNode;
constexpr int kSecondSeat = 2;  // within reach of the first one

/// A player who may enter the senate.
struct SenateScreens : testing::Test {
    FullDesk desk;
    // Has to stay below `desk`, as members are initialised in the order of their declaration.
    Client& client = desk.client;

    void SetUp() override
    {
        client.user.userID = kPlayerID;
        client.user.stats.SV_Senate = true;
    }
    // Sets the power to this value rather than adding to it. It doesn't make Ceres the active god
    // of the senate; tests that need this set `activeGod` themselves.
    void givePowerOfCeres(int power)
    {
        setGodActive(client.user, SenateGods::Ceres, true);
        setGodPower(client.user, SenateGods::Ceres, power);
    }
};

/// Returns the lines about power on a seat's panel.
QVariantList powersOn(const SenatePlayerUI& panel)
{
    return ui::Item(&panel.fader(), "playerInfoCont/bottom/powers").value("lines").toList();
}

/// Returns the name of such a line.
QString nameOfLine(const QVariant& line) { return line.toMap()["name"].toString(); }

/// One button opens and closes the gods' panel, also when it is tapped quickly.
TEST_F(SenateScreens, aClosingPanelDoesNotAffectTheNext)
{
    client.senate.senateData.emplace();
    client.scenes.OpenSenateScene();
    auto& hall = *desk.canvas.find<SenatePanel>();
    hall.HideAllPanels();
    hall.ShowGodsPanel();  // opens the panel
    hall.ShowGodsPanel();  // begins to close it
    // Taken before the next panel opens, so that it surely means the closing one. A QPointer
    // becomes null when its object is destroyed, which is what the wait below looks for.
    const QPointer closing = desk.canvas.find<SenateGodsPanel>();
    hall.ShowGodsPanel();  // opens the next one
    ASSERT_TRUE(waitFor([&] { return !closing; }));
    // The end of the first panel must not take the second one with it.
    ASSERT_TRUE(desk.canvas.find<SenateGodsPanel>());
    // The hall must also still know that the second panel is open, or this tap would open another
    // one instead of closing it.
    hall.ShowGodsPanel();
    EXPECT_TRUE(waitFor([&] { return !desk.canvas.find<SenateGodsPanel>(); }));
}

// The button is looked up once, before the world ends, so the test shows that an open hall updates
// it.
TEST_F(SenateScreens, theGodsPanelIsClosedToPlayersOfAnEndedWorld)
{
    client.scenes.OpenSenateScene();
    const ui::Item gods(&desk.canvas.find<SenatePanel>()->fader(), "side/btnToggleGodsPanel");
    EXPECT_TRUE(gods.get()->isEnabled());
    client.user.isWorldEnded = true;  // during the visit
    desk.announce(Topic::Senate);
    EXPECT_FALSE(gods.get()->isEnabled());
}

TEST_F(SenateScreens, aGodsButtonKeepsTheFocusWhenThePowerChanges)
{
    client.senate.senateData.emplace();
    const ui::Item gods(&desk.canvas.open<SenateGodsPanel>().fader(), "mainPanel/Content/GodsContainer");
    const ui::Item button(gods, "GodButton0/tglActive");
    button.focus();
    const QQuickItem* focused = desk.view.activeFocusItem();
    // Without this check the comparison at the end could succeed with no button focused at all.
    ASSERT_EQ(focused, button.get());
    grantResearch(client.user, Researches::Senate_Politics, 1);
    givePowerOfCeres(2);
    desk.announce(Topic::Senate);
    // Compares the items themselves: a button that was built anew would be another item, even if
    // it looked the same.
    EXPECT_EQ(desk.view.activeFocusItem(), focused);
}

TEST_F(SenateScreens, theBribeReturnsWhenItsPauseEnds)
{
    client.user.rank = 40;
    grantResearch(client.user, Researches::Senate_Bribery, 1);
    givePowerOfCeres(1);
    client.things.write([](Things& things) { things.senate.takeSeat(kPlayerID, kFirstSeat); });
    // The last bribe was just now, so the whole pause still lies ahead when the panel opens.
    client.user.senate.lastBribeDateTime = client.serverClock.getCurrentSystemTime();
    const ui::Item bribe(&desk.canvas.open<SenateGodsPanel>().fader(), "mainPanel/Content/Bribe/btnBribe");
    EXPECT_FALSE(bribe.isShown());
    // Nothing is announced after this, so the panel has to notice by itself that the time has
    // come.
    desk.clock.now += pauseAfterBribe(client.user);
    EXPECT_TRUE(waitFor([&] { return bribe.isShown(); }));
}

/// The empire's list of seats can be newer than the player's own record. The antechamber opens when both have changed,
/// as only the record tells why the seat was lost.
TEST_F(SenateScreens, losingTheSeatOpensTheAntechamber)
{
    client.user.senatePointLevel = 1;
    // The reference stays valid only as long as neither of the two optionals is filled again. The
    // test changes the record through it later.
    SenateUserData& ownData = client.senate.senateData.emplace().userData.emplace();
    ownData.nodeID = kFirstSeat;
    client.things.write([](Things& things) { things.senate.takeSeat(kPlayerID, kFirstSeat); });
    client.scenes.OpenSenateScene();
    ASSERT_TRUE(desk.canvas.find<SenatePanel>());

    // Only the list changes here. The player's record still names the first seat, so the hall has
    // to wait.
    client.things.write([](Things& things) { things.senate.leave(kPlayerID); });
    desk.announce(Topic::Senate);
    EXPECT_FALSE(desk.canvas.find<SenateAntechamberPanel>());

    ownData.nodeID = -1;
    client.user.senatePointLevel = 0;  // used up by the hourly cost of the seat
    desk.announce(Topic::Senate);
    EXPECT_TRUE(desk.canvas.find<SenateAntechamberPanel>());
}

/// Only changes by other senators are reported, not those by the player's own actions.
TEST_F(SenateScreens, attacksByOthersAreReported)
{
    using namespace Loc::Reports;
    const std::string rival = "Titus";
    client.user.names.setUserNames({{kRivalID, rival}});
    client.user.senatePointLevel = 1;
    SenateUserData& ownData = client.senate.senateData.emplace().userData.emplace();
    // Puts both players on their seats, sets the player's power and announces all of it at once,
    // so the screens never see a state in between. A seat of -1 leaves the player without one.
    const auto takeSeats = [&](int seat, int rivalsSeat, int power) {
        ownData.nodeID = seat;
        givePowerOfCeres(power);
        client.things.write([=](Things& things) {
            things.senate.activeGod = SenateGods::Ceres;
            // Both leave before either sits down, so that they can also swap their seats.
            things.senate.leave(kPlayerID);
            things.senate.leave(kRivalID);
            if (seat > 0) things.senate.takeSeat(kPlayerID, seat);
            things.senate.takeSeat(kRivalID, rivalsSeat);
        });
        desk.announce(Topic::Senate);
    };
    // This is the state before the hall opens, with which the later ones are compared.
    takeSeats(kFirstSeat, kSecondSeat, 40);
    client.scenes.OpenSenateScene();
    client.user.senate.lastActionTime += 1s;  // the next loss of power is the price of the player's own action
    takeSeats(kFirstSeat, kSecondSeat, 30);
    EXPECT_EQ(messageText(desk.canvas), "");
    // The power falls from 30 to 10 while the time of the player's last action stays the same, so
    // somebody else must have caused it.
    takeSeats(kFirstSeat, kSecondSeat, 10);
    EXPECT_THAT(messageText(desk.canvas), testing::StartsWith(key_Senate_Attacked()));
    // The power stays at 10 and only the seats are swapped, so the message is about the move and
    // names the rival.
    takeSeats(kSecondSeat, kFirstSeat, 10);
    EXPECT_EQ(messageText(desk.canvas), fill(key_Senate_Moved_desc(), {rival}));
    takeSeats(-1, kSecondSeat, 0);
    EXPECT_EQ(messageText(desk.canvas), fill(key_Senate_Removed_Moved_desc(), {rival}));
    EXPECT_TRUE(desk.canvas.find<SenateAntechamberPanel>());
}

TEST_F(SenateScreens, aHeldSeatRequiresMorePowerThanItsHolderHas)
{
    // More than the seat itself asks for, so that the holder's power decides. If the seat asked
    // for 20, the holder would have 27 and the panel would have to show 28.
    const int power = SenateStructure::getNode(kSecondSeat)->baseRequiredPower + 7;
    client.things.write([&](Things& things) {
        things.senate.takeSeat(kPlayerID, kFirstSeat);
        things.senate.takeSeat(kRivalID, kSecondSeat);
        things.senate.find(kSecondSeat)->power = power;
        things.senate.find(kSecondSeat)->allianceID = things.alliances.create("Friends of Vesta").AllianceID;
    });
    client.scenes.OpenSenateScene();
    const auto& panel = desk.canvas.open<SenatePlayerUI>(kSecondSeat);
    EXPECT_EQ(panel.fader().property("holder").toMap()["god"].toInt(), toInt(SenateGods::none))
        << "an alliance without a house";
    const QVariantList lines = powersOn(panel);
    // The result points into `lines`, which therefore has to be a variable that outlives it.
    const auto* powerLine = findIn(lines, ui::Text(Loc::Senate::key_PowerRequiredForSeat()), nameOfLine);
    ASSERT_TRUE(powerLine);
    EXPECT_EQ(powerLine->toMap()["value"].toInt(), power + 1);
}

// A holder is removed if the player comes from the antechamber, as there is no seat to give in
// return. If the player comes from a linked seat, the two change places.
TEST_F(SenateScreens, aHeldSeatTellsWhatBecomesOfItsHolder)
{
    const auto lastRow = SenateStructure::getAllMoveableNodes(/*current=*/nullptr);
    const int heldSeat = lastRow.front()->nodeID;
    // Found by going from the held seat to the linked one, while the player goes the other way.
    // The test thus relies on links that work in both directions.
    const int linkedSeat = SenateStructure::getAllMoveableNodes(lastRow.front()).front()->nodeID;
    client.things.write([&](Things& things) {
        things.senate.enterAntechamber(kPlayerID, client.serverClock.getCurrentSystemTime());
        things.senate.takeSeat(kRivalID, heldSeat);
    });
    client.scenes.OpenSenateScene();
    // Opens the panel on each call, so the second call reads the lines that apply after the player
    // has sat down.
    const auto tells = [&](const std::string& text) {
        const auto& panel = desk.canvas.open<SenatePlayerUI>(heldSeat);
        return contains(powersOn(panel), ui::Text(text), nameOfLine);
    };
    EXPECT_TRUE(tells(Loc::Senate::key_TakingRemovesHolder()));
    client.things.write([&](Things& things) { things.senate.takeSeat(kPlayerID, linkedSeat); });
    EXPECT_TRUE(tells(Loc::Senate::key_TakingSwapsSeats()));
}

TEST_F(SenateScreens, theTutorialLeadsOnlyPlayersWithoutASeatToTheAntechamber)
{
    client.things.write([](Things& things) { things.senate.takeSeat(kPlayerID, kFirstSeat); });
    client.scenes.OpenSenateScene();
    // Calls the handler for closing directly, so the test doesn't depend on the tutorial's pages
    // or buttons.
    const auto endTutorial = [&] {
        desk.canvas.find<SenatePanel>()->ShowSenateTutorialPanel();
        desk.canvas.find<SenateTutorialPanel>()->OnCustomClose();
    };
    endTutorial();
    EXPECT_FALSE(desk.canvas.find<SenateAntechamberPanel>());
    // Otherwise the second round could find the tutorial of the first one, which is still closing.
    ASSERT_TRUE(waitFor([&] { return !desk.canvas.find<SenateTutorialPanel>(); }));
    client.things.write([](Things& things) { things.senate.leave(kPlayerID); });
    endTutorial();
    EXPECT_TRUE(desk.canvas.find<SenateAntechamberPanel>());
}

TEST_F(SenateScreens, theTutorialShowsTheOwnSeatInItsColourInTheHall)
{
    constexpr int kNoAlliance = -1;
    const auto& tutorial = desk.canvas.open<SenateTutorialPanel>();
    // A missing entry would be read as 0, so it can't be mistaken for the expected -1.
    EXPECT_EQ(tutorial.fader().property("ownSeat").toMap()["god"].toInt(), kNoAlliance);
}

/// The seat changes hands between the last frame and the tap.
TEST_F(SenateScreens, aTapMeantForTheFormerHolderDoesNothing)
{
    givePowerOfCeres(90);
    // Long ago, so that the next action is allowed
    client.user.senate.lastActionTime = client.serverClock.getCurrentSystemTime() - 30 * 24h;
    // Doesn't announce the change, so the open panel isn't told of it before the tap. The power is
    // 20 for either holder, which leaves the holder as the only difference.
    const auto giveSeatTo = [&](int64_t holder) {
        client.things.write([&](Things& things) {
            things.senate.activeGod = SenateGods::Ceres;
            things.senate.takeSeat(kPlayerID, kFirstSeat);
            things.senate.takeSeat(holder, kSecondSeat);
            things.senate.find(kSecondSeat)->power = 20;
        });
    };
    giveSeatTo(kRivalID);
    client.scenes.OpenSenateScene();
    const ui::Item panel(&desk.canvas.open<SenatePlayerUI>(kSecondSeat).fader());
    // Taps the first entry and returns whether an action for the senate has been sent off as a
    // result.
    const auto attack = [&] {
        emitIndex(panel, "tapped", 0);
        return client.deeds.isOnItsWay(Topic::Senate);
    };
    giveSeatTo(kRivalID + 1);
    EXPECT_FALSE(attack());
    QTest::qWait(600);  // taps are ignored for half a second after the change
    EXPECT_TRUE(attack()) << "now the player has seen who sits there";
}

/// The note says how much time is left, and promises that free seats in the last row ask for no power.
TEST_F(SenateScreens, theAntechamberShowsTheTimeLeft)
{
    const auto lastRow = SenateStructure::getAllMoveableNodes(/*current=*/nullptr);
    for (const SenateNode* seat : lastRow) EXPECT_EQ(seat->baseRequiredPower, 0);

    constexpr int kDaysLeft = 2;
    // If the longest stay were 7 days, the player would have entered 5 days ago less a minute,
    // with 2 days and a minute left. Without that minute, the slightest delay before the note is
    // made would leave less than two full days.
    constexpr int kDaysWaited = SenateStructure::SENATE_ANTECHAMBER_MAX_DURATION - kDaysLeft;
    // A minute more than `kDaysLeft` remains.
    const DateTime entry = client.serverClock.getCurrentSystemTime() - kDaysWaited * 24h + 1min;
    client.things.write([&](Things& things) { things.senate.enterAntechamber(kPlayerID, entry); });
    client.scenes.OpenSenateScene();
    const auto& panel = desk.canvas.open<SenateAntechamberPanel>();
    EXPECT_THAT(panel.fader().property("note").toString().toStdString(), testing::HasSubstr("2d"));
}

}

/*
 * Checks what a player is told about epochs, prizes and events during an absence, and when. A test
 * sets the state of the client, lets news arrive and then looks for panels or messages on the
 * canvas. The HTTP answers about epochs are prepared by the fixture, so a claim or a request for
 * details runs through the client without a server. What was already reported is kept in the
 * desk's settings, which tests write or remove to play a returning or an unknown player. Panels
 * are closed between the steps, as a panel left open would be taken for a new one.
 */
#include "client/Things.h"
#include "client/comms/ReportsManager.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/store/CardCollection.h"
#include "client/world/Game.h"
#include "loc/LocalizationManager.h"
#include "model/rules/RuleTables.h"
#include "net/AccountAnswer.h"
#include "screens/epochs/PnlEpochRewards.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/EpochBanner.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/tests/Messages.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/ShownNews.h"

#include <gmock/gmock.h>

namespace {

RULE_ROW(BundleName, (int, id), (std::string, name))
const RuleTable<BundleName> kBundles("epoch-bundles");

struct Epochs : PlayerAtDesk {
    void SetUp() override
    {
        PlayerAtDesk::SetUp();
        // In these answers, the error code -1 means success.
        player.http.changeAnswer = [this](HttpAnswer& answer) {
            // Only these two paths get a prepared answer, all others keep theirs. This is set
            // before the city opens, so that requests made on opening are covered too.
            if (player.http.path.ends_with("/epoch/details")) answer = {200, details};
            if (player.http.path.ends_with("/epoch/claim/1")) answer = {200, R"({"error_code":-1})"};
        };
        openCity();
    }
    // Marks the empire as changed and lets the player's program run on, so that a test can look at
    // the canvas right afterwards.
    void receiveNews()
    {
        client.notices.changed(Topic::Empire);
        player.update();
    }
    // House 2 won gold, and the gold tier holds one bundle with the ID 1. The line break lies
    // between two JSON tokens, where white space has no meaning.
    const char* details = R"({"error_code":-1,"epoch":{"reward":true,"previous_epoch":{"house":2,"position":1,
        "tier":"gold","houses":{"gold":[2]},"bundles":{"gold":[{"bundleID":1,"bundleName":"Purse","vavurod":5}]}}}})";
};

/// The server names its bundles in English.
TEST(EpochBundles, haveTranslatedNames)
{
    for (const BundleName& bundle : kBundles.rows()) {
        // The bundle with the ID 1 has the key "Epochs/key_Bundle_1".
        const std::string key = "Epochs/key_Bundle_" + std::to_string(bundle.id);
        EXPECT_EQ(LocalizationManager::GetTranslation(key, "en"), bundle.name);
    }
}

/// The player may be away when an epoch ends.
TEST_F(Epochs, areReportedOnceAlsoAfterAnAbsence)
{
    // An epoch is reported if it is newer than the stored one. If none is stored, only a prize
    // that is due tells that the player took part, so 0 and 2 give a report with a prize and none
    // without.
    const struct {
        int storedEpoch;  // the last one that the player saw; 0 = none is stored
        int currentEpoch;
        bool isPrizeDue;
        bool isReported;
    } cases[] = {{0, 2, false, false}, {0, 2, true, true}, {2, 2, true, false}, {2, 3, false, true}};
    for (const auto& sample : cases) {
        desk->settings.writeNumber("Epoch" + std::to_string(client.user.userID), sample.storedEpoch);
        client.user.gameSettingsData.emplace().currentEpoch = sample.currentEpoch;
        client.user.hasEpochRewardToClaim = sample.isPrizeDue;
        for (const bool isReported : {sample.isReported, false}) {  // never a second time
            receiveNews();
            auto* news = desk->canvas.find("pnlReward");
            EXPECT_EQ(news != nullptr, isReported)
                << sample.storedEpoch << " " << sample.currentEpoch << " " << sample.isPrizeDue;
            // Otherwise the second round would find this panel again and take it for a second
            // report.
            if (news) news->DestroyPanel();
        }
    }
}

/// A prize that the player hasn't chosen in time arrives with the next login. The player had spent all aurei before.
TEST_F(Epochs, tellWhatHasArrivedDuringAnAbsence)
{
    client.user.profileAccountID = 7;
    // Plays a login in which the two balances arrive one after the other. Nothing may be told
    // after the first, since the message sums up aurei, card points and statues together.
    const auto logInWith = [this](int32_t aurei, int32_t cardPoints, size_t numStatues) {
        client.cardCollection.forget();
        client.user.skins.assign(numStatues, "skin_ft_1004");
        AccountAnswer balance{.command = ProfileCommands::GetVavurod};
        balance.vavurod = aurei;
        client.cardCollection.takeOver(balance);
        receiveNews();
        EXPECT_EQ(messageText(desk->canvas), "") << "the card points aren't known yet";
        balance.command = ProfileCommands::GetCardPoints;
        balance.cardPointsBalance.emplace().new_cp_balance = cardPoints;
        client.cardCollection.takeOver(balance);
        receiveNews();
    };
    // Gives account 7 its starting point. Its 0 aurei are a known balance and not a missing one,
    // so the later 500 count as a gain.
    logInWith(0, 50, 2);
    client.user.profileAccountID = 8;
    logInWith(100, 50, 2);
    EXPECT_EQ(messageText(desk->canvas), "") << "another account";
    client.user.profileAccountID = 7;
    // Compared with the last login of account 7, not with that of account 8 in between: 500 - 0
    // aurei, 350 - 50 card points and 3 - 2 statues.
    logInWith(500, 350, 3);
    EXPECT_EQ(messageText(desk->canvas), "While you were away: +500 aurei\nCard points: +300\n"
                                         "A statue for the pillar on your forum.");
    // logInWith() expects an empty canvas after the first balance, so the old message has to go.
    desk->canvas.find<ui::BehaviourTooltipFloat>()->DestroyPanel();
    client.session.logOut();  // as after half an hour without a tap
    client.user.profileAccountID = 7;
    // Only the aurei have grown, from 500 to 510, so the message has no lines for card points and
    // statues.
    logInWith(510, 350, 3);
    EXPECT_EQ(messageText(desk->canvas), "While you were away: +10 aurei") << "the same account again";
}

// After a login, at most the weightiest new reports are told, each as a link to its report.
// Reports whose matter is settled by now are left out.
TEST_F(Epochs, tellTheMostImportantReportsAfterAnAbsence)
{
    using enum ReportTypes;
    std::vector<ReportHeader> reports;
    const auto newsAfter = [&](const std::vector<ReportTypes>& types, bool isNewLogin) {
        // The IDs count on from 1 over all calls of this test, as the list is never emptied. The
        // links expected below depend on this order.
        for (const ReportTypes type : types)
            reports.push_back({.reportType = type, .reportID = std::ssize(reports) + 1, .shardID = 1001});
        if (isNewLogin) client.session.logOut();
        // Hands over the whole list each time, so older reports arrive again and must not be told
        // again.
        client.reports.importInitialReportHeaders(reports);
        receiveNews();
        desk->canvas.to<ui::ways::Epochs>().TellNewsOfAbsence();
        auto* panel = desk->canvas.find<ui::BehaviourInformationPanel>();
        const auto text = panel ? ui::Label(&panel->fader(), "mainPanel/Content/txtMessage").text().toStdString() : "";
        if (panel) panel->DestroyPanel();
        return text;
    };
    desk->settings.remove("NewestReport" + std::to_string(client.user.userID));  // as on a new machine
    EXPECT_EQ(newsAfter({Raid_Reclaimed_Village}, /*isNewLogin=*/true), "") << "it is unknown what the player knows";
    EXPECT_EQ(newsAfter({Raid_Reclaimed_Town}, /*isNewLogin=*/false), "") << "the player was there";
    // Report 2 came in while the player was there, so a later login doesn't bring it up.
    EXPECT_EQ(newsAfter({}, /*isNewLogin=*/true), "");
    // The lost town has been won back: all places are the same one here.
    EXPECT_EQ(newsAfter({Town_Claim_Defend_Fail, Research_Complete, Alliance_LostLeadership,
                         Village_Claim_Attack_Success, CityAttack_Glory_Stolen, Senate_Removed_Cost,
                         Eviction_Started_Target, Eviction_Evicted_Target},  // the login tells of lost suburbs
                        /*isNewLogin=*/true),
              "<u><link=\"Report:7\">Your glory was taken</link></u>\n\n"
              "<u><link=\"Report:8\">Senate seat lost for want of points</link></u>\n\n"
              "<u><link=\"Report:5\">You no longer lead</link></u>");
    EXPECT_EQ(newsAfter({Town_Has_Barbs}, /*isNewLogin=*/true), "") << "they have gone again";
    client.things.write([](Things& things) {
        // The army waits at 1001, the place that all reports here name. Now the same type of
        // report, this time with the ID 12, is still true and gets told.
        things.places.invasions = {{.NumberArmies = 1, .DestShard = 1001, .State = InvasionStates::Waiting}};
    });
    EXPECT_THAT(newsAfter({Town_Has_Barbs}, /*isNewLogin=*/true), testing::HasSubstr("Report:12"));
    auto& shownNews = desk->canvas.to<ui::ways::ShownNews>();
    // Empties only what is held in memory, so the silence that follows must rest on what was
    // stored elsewhere.
    shownNews.shown.clear();  // as after a restart
    EXPECT_EQ(newsAfter({}, /*isNewLogin=*/true), "") << "told already";
    EXPECT_FALSE(shownNews.recordOnce(client.user.userID, Topic::Reports, /*id=*/7))
        << "the map doesn't open it either";
}

/// The player must hear of the result and the prize even if the first answer gets lost.
TEST_F(Epochs, areReportedThoughAnAnswerIsLost)
{
    client.user.gameSettingsData.emplace().currentEpoch = 3;
    desk->settings.writeNumber("Epoch" + std::to_string(client.user.userID), 2);
    const auto popupAfterNews = [this, answers = player.http.changeAnswer](bool isConnected) {
        // Starts from the fixture's answers each time, so that a loss in one call doesn't last
        // into the next.
        player.http.changeAnswer = answers;
        if (!isConnected) player.http.loseAnswers("/epoch/details");
        receiveNews();
        return desk->canvas.find("pnlReward");
    };
    // Without the details there is nothing to show, but the epoch mustn't count as reported. The
    // next news has to bring the panel.
    EXPECT_FALSE(popupAfterNews(/*isConnected=*/false));
    auto* news = popupAfterNews(/*isConnected=*/true);
    ASSERT_TRUE(news);
    news->DestroyPanel();

    // The end of the world is reported on its own, although epoch 3 has just been reported. It
    // must survive a lost answer in the same way.
    client.user.isWorldEnded = true;
    EXPECT_FALSE(popupAfterNews(/*isConnected=*/false));
    EXPECT_TRUE(popupAfterNews(/*isConnected=*/true));
}

/// A battle goes on while a panel covers it.
TEST_F(Epochs, interruptNoBattle)
{
    receiveNews();
    provideScenes(client, {SceneKind::Battle});
    client.scenes.OpenBattleMap({});
    client.lastRoundBegins();  // announces it
    receiveNews();
    // The announcement is only put off: the first news after the return to the city brings it.
    EXPECT_FALSE(desk->canvas.find("PreEndOfWorldPanel"));
    client.scenes.OpenShardScene();
    receiveNews();
    EXPECT_TRUE(desk->canvas.find("PreEndOfWorldPanel"));

    client.scenes.OpenBattleMap({});
    // The same holds for the panel with the result when the world ends during a battle.
    client.user.isWorldEnded = true;
    receiveNews();
    EXPECT_FALSE(desk->canvas.find("pnlReward"));
    client.scenes.OpenShardScene();
    receiveNews();
    EXPECT_TRUE(desk->canvas.find("pnlReward"));
}

TEST_F(Epochs, showTheClaimedPrizeAboveTheListOfPrizes)
{
    client.user.hasEpochRewardToClaim = true;
    // Fetches the details first, so that the list has a bundle to offer when it opens.
    client.accounts.profileCall(ProfileCommands::GetEpochDetails, Lifetime::forever(), {});
    player.update();
    desk->canvas.to<ui::ways::Epochs>().OpenEpochRewardsPanel();
    auto& list = *desk->canvas.find<PnlEpochRewards>();
    list.show(PnlEpochRewards::View::Contents);
    ASSERT_TRUE(waitUntilOpen(list));
    ui::Button(&list.fader(), "mainPanel/Content/btnClaimBundle").press();
    pressAnswer(desk->canvas);
    player.update();
    const auto* prize = desk->canvas.find("pnlReward");
    ASSERT_TRUE(prize);
    // An equal z is enough, as Qt Quick draws later siblings above earlier ones.
    EXPECT_GE(prize->fader().z(), list.fader().z());

    desk->canvas.find("pnlReward")->DestroyPanel();
    list.show(PnlEpochRewards::View::Contents);
    ui::Button(&list.fader(), "mainPanel/Content/btnClaimBundle").press();
    pressAnswer(desk->canvas);
    // The list goes after the claim is confirmed but before the update that brings the answer, so
    // showing the prize can't depend on the list.
    list.DestroyPanel();
    player.update();
    EXPECT_TRUE(desk->canvas.find("pnlReward")) << "even if the list has closed";
}

TEST_F(Epochs, leadFromTheInfoToTheRaceOfTheHouses)
{
    desk->canvas.to<ui::ways::Epochs>().OpenEpochInfoPanel();
    auto* info = desk->canvas.find("PnlEpochInfo");
    ASSERT_TRUE(info);
    const ui::EpochBanner banner(&info->fader());
    banner.SetBannerColorToGod(SenateGods::Mars);
    EXPECT_EQ(banner.value("textColour").value<QColor>(), QColor(Qt::white)) << "on a dark cloth";
    // The button changes the scene and closes the info panel, to which the banner above belongs.
    // The banner mustn't be used after this.
    ui::Button(&info->fader(), "mainPanel/Content/btnRace").press();
    EXPECT_EQ(client.scenes.CurrentScene(), SceneKind::Epochs);
    EXPECT_FALSE(desk->canvas.find("PnlEpochInfo"));
    EXPECT_TRUE(desk->canvas.find("PnlEpochsScreen"));
}

TEST_F(Epochs, nameTheLastWinnersWhenTheWorldHasEnded)
{
    client.user.isWorldEnded = true;
    client.scenes.OpenEpochsScreenScene();
    const auto* race = desk->canvas.find("PnlEpochsScreen");
    ASSERT_TRUE(race);
    EXPECT_EQ(race->fader().property("leaderLabel").toString(), "Winners of the last round");
    const int lastEpoch = client.user.settings().numEpochs;
    // The number is now one past the last epoch. With 8 epochs it would be 9, and the banner must
    // still name 8.
    client.user.gameSettingsData.emplace().currentEpoch = lastEpoch + 1;  // as the server counts
    desk->canvas.to<ui::ways::Epochs>().OpenEpochInfoPanel();
    const ui::EpochBanner banner(&desk->canvas.find("PnlEpochInfo")->fader());
    EXPECT_EQ(banner.value("epoch").toInt(), lastEpoch);
}

}

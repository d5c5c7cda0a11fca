#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/LocalizationManager.h"
#include "screens/epochs/PnlEpochRewards.h"
#include "screens/tests/Messages.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/Scenes.h"

namespace {

struct Epochs : PlayerAtDesk {
    void SetUp() override
    {
        PlayerAtDesk::SetUp();
        player.http.spoil = [this](HttpAnswer& answer) {
            if (player.http.path.ends_with("/epoch/details")) answer = {200, details, {}};
            if (player.http.path.ends_with("/epoch/claim/1")) answer = {200, R"({"error_code":-1})", {}};
        };
        openCity();
    }
    const char* details = R"({"error_code":-1,"epoch":{"reward":true,"previous_epoch":{"house":2,"position":1,
        "tier":"gold","houses":{"gold":[2]},"bundles":{"gold":[{"bundleID":1,"bundleName":"Purse","vavurod":5}]}}}})";
};

}

// The player may be away when an epoch ends.
TEST_F(Epochs, AreReportedOnceAlsoAfterAnAbsence)
{
    const struct {
        int storedEpoch;
        int currentEpoch;
        bool isDue;
        bool isReported;
    } cases[] = {{0, 2, false, false}, {0, 2, true, true}, {2, 2, true, false}, {2, 3, false, true}};
    for (const auto& sample : cases) {
        desk->settings.write("Epoch" + std::to_string(client.user.userID), std::to_string(sample.storedEpoch));
        client.user.gameSettingsData.emplace().currentEpoch = sample.currentEpoch;
        client.user.hasEpochRewardToClaim = sample.isDue;
        for (const bool isReported : {sample.isReported, false}) {  // never a second time
            client.notices.changed(Topic::Empire);
            player.update();
            auto* news = desk->canvas.find("pnlReward");
            EXPECT_EQ(news != nullptr, isReported)
                << sample.storedEpoch << " " << sample.currentEpoch << " " << sample.isDue;
            if (news) news->DestroyPanel();
        }
    }
}

/// A prize that the player hasn't chosen in time arrives with the next login.
TEST_F(Epochs, TellWhatHasArrivedDuringAnAbsence)
{
    client.user.profileAccountID = 7;
    desk->settings.write("Aurei7", "100");
    desk->settings.write("CardPoints7", "50");
    client.user.vavurod = 600;
    client.user.cardPoints = 350;
    client.notices.changed(Topic::Empire);
    player.update();
    EXPECT_TRUE(messageText(desk->canvas).ends_with(" +300")) << messageText(desk->canvas);
    EXPECT_EQ(desk->settings.number("CardPoints7"), 350);
}

TEST_F(Epochs, ShowTheClaimedPrizeAboveTheListOfPrizes)
{
    client.user.hasEpochRewardToClaim = true;
    client.accounts.profileCall(ProfileCommands::GetEpochDetails, Lifetime::forever(), {});
    player.update();
    desk->canvas.to<ui::ways::Epochs>().OpenEpochRewardsPanel();
    auto& list = *desk->canvas.find<PnlEpochRewards>();
    list.show(PnlEpochRewards::View::contents);
    ASSERT_TRUE(QTest::qWaitFor([&] { return !list.isPanelOpening(); }));
    ui::Button(&list.fader(), "mainPanel/Content/btnClaimBundle").press();
    pressAnswer(desk->canvas);
    player.update();
    const auto* prize = desk->canvas.find("pnlReward");
    ASSERT_TRUE(prize);
    EXPECT_GE(prize->fader().z(), list.fader().z());
}

TEST_F(Epochs, LeadFromTheInfoToTheRaceOfTheHouses)
{
    desk->canvas.to<ui::ways::Epochs>().OpenEpochInfoPanel();
    auto* info = desk->canvas.find("PnlEpochInfo");
    ASSERT_TRUE(info);
    ui::Button(&info->fader(), "mainPanel/Content/btnRace").press();
    EXPECT_EQ(client.scenes.CurrentScene(), SceneKind::Epochs);
    EXPECT_FALSE(desk->canvas.find("PnlEpochInfo"));
    EXPECT_TRUE(desk->canvas.find("PnlEpochsScreen"));
}

TEST_F(Epochs, NameTheLastWinnersWhenTheWorldHasEnded)
{
    LocalizationManager::loadLocalizations(desk->assets, desk->settings);
    client.user.isWorldEnded = true;
    desk->canvas.to<ui::ways::Scenes>().OpenEpochsScreenScene();
    const auto* race = desk->canvas.find("PnlEpochsScreen");
    ASSERT_TRUE(race);
    EXPECT_EQ(race->fader().property("leaderLabel").toString(), "Winners of the last round");
}

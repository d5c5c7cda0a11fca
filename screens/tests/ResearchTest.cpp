#include "base/Find.h"
#include "loc/texts/General.h"
#include "model/rules/ResearchQueue.h"
#include "screens/profile/RankUpRewardsPanel.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/tests/Messages.h"
#include "ui/ways/Profile.h"

namespace {

using ResearchTest = PlayerAtDesk;

/// A research may go on to its next level while the player is asked whether to cancel it. That level isn't cancelled.
TEST_F(ResearchTest, anAnswerOnlyConcernsTheLevelOfItsQuestion)
{
    constexpr Researches kStudied = Researches::Coin_Cap;
    for (Player* record : bothRecords(citizen(), client)) {
        // Starts at the first level, so that there is a next one.
        eraseFrom(record->researches, kStudied, &ResearchItem::researchItem);
        record->currentResearch = kStudied;
        record->researchEndTime = world.now() + 10h;
    }
    desk->canvas.to<ui::ways::Profile>().OpenResearchPanel();
    const ui::Button bin(&desk->canvas.find("BehaviourPnlResearch")->fader(),
                         "mainPanel/Content/pnlMainResearch/MainResearchDisplay/btnBin");
    for (const bool reachesNextLevel : {true, false}) {
        bin.press();
        if (reachesNextLevel)
            for (Player* record : bothRecords(citizen(), client)) completeResearch(*record, kStudied);
        pressAnswer(desk->canvas);
        player.update();
        EXPECT_EQ(citizen().currentResearch, reachesNextLevel ? kStudied : Researches::NONE);
        EXPECT_TRUE(waitFor([&] { return !desk->canvas.find<ui::BehaviourQuestionPanel>(); }));
    }
}

/// The time spent on the current research is lost when another one takes its place, so the player is asked first.
TEST_F(ResearchTest, takingThePlaceOfTheCurrentResearchIsConfirmed)
{
    for (Player* record : bothRecords(citizen(), client)) {
        record->currentResearch = Researches::Coin_Cap;
        record->researchEndTime = world.now() + 10h;
        record->researchQueue = {{.researchItem = Researches::Maximum_Houses, .queueID = 1}};
    }
    desk->canvas.to<ui::ways::Profile>().OpenResearchPanel();
    const ui::Item page(&desk->canvas.find("BehaviourPnlResearch")->fader(), "mainPanel/Content/pnlMainResearch");
    emitIndex(ui::Item(page, "researchQueueList"), "tapped", 0);
    ui::Button(page, "MainResearchDisplay/btnPreviewMoveUp").press();
    player.update();
    EXPECT_EQ(citizen().currentResearch, Researches::Coin_Cap);
    pressAnswer(desk->canvas);
    player.update();
    EXPECT_EQ(citizen().currentResearch, Researches::Maximum_Houses);
}

/// The list doesn't offer a research that is under way, so the player sees its progress.
TEST_F(ResearchTest, linksLeadToWhereTheResearchIsShown)
{
    constexpr Researches kNeeded = Researches::Troop_LightInfantry;
    eraseFrom(client.user.researches, kNeeded, &ResearchItem::researchItem);
    for (const bool isUnderWay : {false, true}) {
        client.user.currentResearch = isUnderWay ? kNeeded : Researches::NONE;
        desk->canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory(kNeeded);
        const ui::Item content(&desk->canvas.find("BehaviourPnlResearch")->fader(), "mainPanel/Content");
        EXPECT_EQ(ui::Item(content, "pnlMainResearch").isShown(), isUnderWay);
        EXPECT_EQ(ui::Item(content, "pnlResearchList").isShown(), !isUnderWay);
    }
}

TEST_F(ResearchTest, ofTheHighestRanksIsNotDoneWhileSomeIsLeft)
{
    client.user.rank = 1000;
    client.user.researches.clear();
    const ui::Label heading(&desk->canvas.open<RankUpRewardsPanel>().fader(),
                            "mainPanel/Content/txtNextResearchesHeading");
    EXPECT_EQ(heading.text().toStdString(), "");
    learnEverything(client.user);
    client.notices.changed(Topic::Balances);
    client.notices.deliver();
    EXPECT_EQ(heading.text().toStdString(), Loc::General::key_AllResearchesComplete());
}

}

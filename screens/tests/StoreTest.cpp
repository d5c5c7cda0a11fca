#include "loc/LocalizationManager.h"
#include "screens/store/pnlReward.h"
#include "ui/Families.h"
#include "ui/UICanvasManager.h"
#include "ui/tests/Desk.h"

#include <gtest/gtest.h>

// Two rewards that come together: each is seen, and what was to follow happens once for each.
TEST(Store, rewardsWaitForEachOther)
{
    Desk desk;
    LocalizationManager::loadLocalizations(desk.assets, desk.settings);
    ui::registerFamilies(desk.canvas);
    std::string happened;
    for (const char* name : {"first", "second"}) {
        ui::Reward reward;
        reward.heading = name;
        // Nothing, an unknown card and an unknown pack are no prizes; currencies come last.
        reward.goods = {{Commodities::fakeCardpoints, 5}, {Commodities::Wood, 10}, {Commodities::Stone, 0}};
        reward.cards = {{Cards(1), 2}, {Cards(1689), 1}};
        reward.packs = {{CardPacksEnum::None, 1}, {CardPacksEnum::Premium, 1}};
        reward.then = [&happened, name] { happened += std::string(name) + " "; };
        desk.canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
    }
    for (const char* name : {"first", "second"}) {
        auto* popup = desk.canvas.find<pnlReward>();
        ASSERT_TRUE(popup) << name;
        const ui::Item root(&popup->fader());
        EXPECT_EQ(ui::Label(root, "mainPanel/Content/imgHeader/txtHeader").text().toStdString(), name);
        QStringList names;
        for (const QVariant& prize : root.value("prizes").toList()) names << prize.toMap()["name"].toString();
        EXPECT_EQ(names.join(", ").toStdString(), "Wood, Senatorial, Busy hands, Card points");
        ASSERT_TRUE(QTest::qWaitFor([&] { return !popup->isPanelOpening(); }));
        ui::Button(root, "mainPanel/Content/btnClaimReward").press();
        ASSERT_TRUE(QTest::qWaitFor([&] { return happened.find(name) != std::string::npos; }));
    }
    EXPECT_EQ(happened, "first second ");
    EXPECT_FALSE(desk.canvas.find<pnlReward>());
}

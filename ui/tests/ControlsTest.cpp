#include "client/city/AncientForums.h"
#include "client/world/ServerClock.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/RankUp.h"
#include "ui/GodBanner.h"
#include "ui/PriceButton.h"
#include "ui/Segments.h"
#include "ui/ShieldManager.h"
#include "ui/TabSystem.h"
#include "ui/TimeLeft.h"
#include "ui/UserSealAndSurround.h"
#include "ui/tests/Messages.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(Late, isCreatedWhenFirstVisibleAndKept)
{
    Desk desk;
    const ui::Item page(
        desk.add("import QtQuick; import Rome; Item { visible: false; Late { Item { objectName: 'part' } } }"));
    const auto latePart = [&] { return ui::Item(page, "?part").get(); };  // "?": it may be missing
    EXPECT_FALSE(latePart());
    page.show();
    const auto* firstPart = latePart();
    EXPECT_TRUE(firstPart);
    page.hide();
    page.show();
    EXPECT_EQ(latePart(), firstPart);
    EXPECT_EQ(desk.warnings, "");
}

TEST(TimeLeft, endsOnceAndOnlyWhileVisible)
{
    Desk desk;
    const ui::TimeLeft time(desk.add("import Rome; TimeLeft { sentence: 'In %1' }"));
    const ui::Label label(time, "txtTime");
    int ended = 0;
    time.onEnd([&] { ++ended; });
    const auto wait = [&](std::chrono::milliseconds time) {
        desk.clock.now += time;
        QTest::qWait(60);  // for the countdown's timer, which runs in real time
    };
    const auto now = [&] { return desk.client.serverClock.getCurrentSystemTime(); };
    desk.client.serverClock.setCurrentSystemTime(DateTime::fromText("2030-01-01T12:00:00Z").value());

    time.setUntil(now() + 26h + 30s);
    EXPECT_EQ(label.text(), "In 1d\u00a02h");
    time.setForm({.humanReadable = true, .numSignificantvalues = 1});
    EXPECT_EQ(label.text(), "In 1day");

    const auto soon = now() + 20ms;
    time.setForm({});
    time.setUntil(soon);
    EXPECT_EQ(label.text(), "In 1s");  // a countdown never shows 0 before its end
    wait(30ms);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(label.text(), "In 0s");
    time.setUntil(soon);  // the same moment doesn't end twice
    wait(2s);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(label.text(), "In 0s");

    time.hide();
    time.setUntil(now() + 1s);
    wait(1100ms);
    EXPECT_EQ(ended, 1);
    time.show();
    wait(0s);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(desk.warnings, "");
}

TEST(TimeLeft, canBeHiddenWithoutTimeLeft)
{
    Desk desk;
    const ui::TimeLeft time(desk.add("import Rome; TimeLeft { visible: seconds > 0 }"));
    EXPECT_FALSE(time.isShown());
    time.setUntil(desk.client.serverClock.getCurrentSystemTime() + 1min);
    EXPECT_TRUE(time.isShown());
    EXPECT_EQ(desk.warnings, "");
}

TEST(Seals, drawFieldEmblemAndRing)
{
    constexpr int kSize = 128;
    constexpr int kMiddle = kSize / 2;
    ui::ShieldManager seals;
    const auto drawn = [&](const ShieldDefinition& seal) {
        QSize size;
        return seals.requestImage(ui::designOf(seal), &size, {kSize, kSize});
    };
    const auto isNear = [](QColor a, QColor b) {
        return std::abs(a.red() - b.red()) + std::abs(a.green() - b.green()) + std::abs(a.blue() - b.blue()) < 12;
    };
    constexpr int kRed = toInt(ShieldColours::red);
    constexpr int kBlue = toInt(ShieldColours::darkBlue);
    constexpr int kGreen = toInt(ShieldColours::green);
    const QColor red = ui::getColour(kRed);
    const QColor blue = ui::getColour(kBlue);
    const QColor green = ui::getColour(kGreen);

    // A blue square on red, within a green ring
    ShieldDefinition seal{.surroundColour = kGreen, .backgroundColour = kRed};
    seal.charges.push_back({{}, int16_t(ShieldElements::Square), kBlue});
    auto image = drawn(seal);
    EXPECT_EQ(image.pixelColor(0, 0).alpha(), 0);
    EXPECT_TRUE(isNear(image.pixelColor(kMiddle, 12), red));  // above the square
    const auto pixelsIn = [&](QColor colour) {
        int pixels = 0;
        for (int y = 0; y < kSize; ++y)
            for (int x = 0; x < kSize; ++x) pixels += isNear(image.pixelColor(x, y), colour);
        return pixels;
    };
    EXPECT_GT(pixelsIn(blue), 500);
    EXPECT_GT(pixelsIn(green), 200);

    seal.charges.front().xOffset = 50;  // moved to the edge, where the ring covers it
    image = drawn(seal);
    EXPECT_TRUE(isNear(image.pixelColor(kMiddle, kMiddle), red));
    constexpr int kRingX = 122;
    for (int y = 0; y < kSize; ++y) EXPECT_FALSE(isNear(image.pixelColor(kRingX, y), blue)) << y;

    seal.charges.front().chargeID = 999;  // an unknown emblem
    seal.surround = 200;                  // an unknown ring
    image = drawn(seal);
    EXPECT_EQ(pixelsIn(blue) + pixelsIn(green), 0) << "only the field is drawn";

    seal.backgroundColour = 14;  // an unknown colour is black
    EXPECT_TRUE(isNear(drawn(seal).pixelColor(kMiddle, kMiddle), Qt::black));

    EXPECT_EQ(ui::designOf(Bytes{1, 2}), ui::designOf(Bytes{}));  // damaged bytes give the default seal
    EXPECT_EQ(ui::designOf(exportToBytes(seal)), ui::designOf(seal));
}

TEST(Seals, areCachedByDesignAndSize)
{
    ui::ShieldManager seals;
    QSize size;
    ShieldDefinition seal;
    const auto drawn = [&](int side) { return seals.requestImage(ui::designOf(seal), &size, {side, side}).cacheKey(); };
    const auto first = drawn(64);
    EXPECT_EQ(drawn(64), first);
    EXPECT_NE(drawn(128), first);
    seal.surroundColour = 3;  // the editor, too, changes the definition that was drawn
    EXPECT_NE(drawn(64), first);
}

TEST(Seals, showThePlayersDesignAndRank)
{
    Desk desk;
    auto& user = desk.client.user;
    const ui::UserSealAndSurround seal(desk.add("import Rome; UserSealAndSurround { size: 150 }"));
    constexpr int64_t kPlayer = 7;  // without a seal
    constexpr int64_t kNeighbour = 8;
    constexpr int64_t kNeighbourWithDamagedSeal = 9;
    constexpr int64_t kStranger = 10;
    const ShieldDefinition shield{.backgroundColour = toInt(ShieldColours::darkBlue)};
    user.userID = kPlayer;
    user.names.importShardShields(
        {{{}, kNeighbour, exportToBytes(shield)}, {{}, kNeighbourWithDamagedSeal, Bytes{1, 2, 3}}});
    const auto shown = [&] { return seal.value("seal").toString(); };
    seal.UpdateSealToUserID(kNeighbour);
    EXPECT_EQ(shown(), ui::designOf(shield));
    EXPECT_FALSE(seal.get()->isEnabled());  // a tap would open the profile, for which this test has no panel
    for (const int64_t userID : {kPlayer, kNeighbourWithDamagedSeal, kStranger}) {
        seal.UpdateSealToUserID(userID);
        EXPECT_EQ(shown(), ui::designOf(Bytes{})) << userID << " has the default seal";
    }
    seal.ShowSealAsAncientForum(AncientForumTypes::type4);
    EXPECT_EQ(seal.value("rank").toInt(), GetRankOfAncientForum(AncientForumTypes::type4));

    user.rank = 12;
    const double cost = getRankupPrestigeCost(user.rank);
    const struct {
        double shareOfCost;
        double fill;  // of the ring, which begins to fill at 5 % of the cost and is full at 97.5 %
        bool isDue;
    } cases[] = {{0, 0, false}, {0.05, 0, false}, {0.5, 0.486, false}, {0.98, 1, false}, {1, 1, true}, {3, 1, true}};
    for (const auto& [shareOfCost, fill, isDue] : cases) {
        user.prestigeLevel = std::ceil(shareOfCost * cost);
        seal.UpdateMyRankProgress();
        EXPECT_NEAR(seal.value("progress").toDouble(), fill, 0.01) << shareOfCost;
        EXPECT_EQ(seal.value("isRankUpDue").toBool(), isDue) << shareOfCost;
    }
    EXPECT_EQ(desk.warnings, "");
}

TEST(PriceButton, paysOnceAndOnlyWithoutAReasonAgainstIt)
{
    Desk desk;
    const ui::PriceButton button(desk.add("import Rome; PriceButton { width: 300; height: 80 }"));
    int paid = 0;
    button.onPay([&] {
        ++paid;
        button.setSent();
    });
    button.setPrice("9,000", "resource_icon_coin", /*isTooExpensive=*/true);
    button.setReason("500 coins are missing");
    desk.tap(button);
    EXPECT_EQ(paid, 0);
    EXPECT_EQ(messageText(desk.canvas), "500 coins are missing");
    button.setPrice("500", "resource_icon_coin");
    button.setReason({});
    desk.tap(button);
    desk.tap(button);  // ignored while the answer is awaited
    EXPECT_EQ(paid, 1);
    button.setSent(false);
    desk.tap(button);
    EXPECT_EQ(paid, 2);
    EXPECT_EQ(desk.warnings, "");
}

TEST(Button, staysDisabledUntilTheAnswerArrives)
{
    Desk desk;
    const ui::Button button(desk.add("import Rome; Button { width: 300; height: 80 }"));
    int clicks = 0;
    button.onClick([&] {
        ++clicks;
        button.setSent();
    });
    desk.tap(button);
    button.enable();
    desk.tap(button);
    EXPECT_EQ(clicks, 1);
    button.setSent(false);
    desk.tap(button);
    EXPECT_EQ(clicks, 2);
}

TEST(Input, holdsAPastedTextInOneLine)
{
    Desk desk;
    const ui::Input input(desk.add("import Rome; Input { echoMode: TextInput.Password }"));
    std::string edited;
    input.onEdit([&] { edited = input.text().toStdString(); });
    const struct {
        const char* formerText;  // the text is pasted after its first character
        const char* pasted;
        const char* text;
        int cursor;
    } cases[] = {{"", "secret\n", "secret", 6}, {"()", "one\r\ntwo\n\nthree", "(one two three)", 14}};
    for (const auto& [formerText, pasted, text, cursor] : cases) {
        input.setText(formerText);
        input.set("cursorPosition", std::min<int>(1, int(input.text().size())));
        input.focus();
        desk.paste(pasted);
        EXPECT_EQ(edited, text);
        EXPECT_EQ(input.value("cursorPosition").toInt(), cursor);
    }
}

TEST(TabSystem, opensTheTappedTabAndKeepsItsButtons)
{
    Desk desk;
    const ui::TabSystem tabs(desk.add("import Rome; CountedTabs { width: 900 }"));
    std::string opened;
    const auto setUp = [&](const char* count) {
        tabs.Setup({{.text = "Military", .action = [&] { opened += "m"; }, .count = count},
                    {.text = "Economy", .action = [&] { opened += "e"; }},
                    {.text = "Gods", .action = [&] { opened += "g"; }, .reason = "From rank 10"}});
    };
    setUp("1");
    EXPECT_EQ(tabs.selectedIndex(), -1);
    tabs.InvokeTabPress(0);
    tabs.InvokeTabPress(3);  // there is no such tab
    const auto* economy = tabs.tab(1).get();
    setUp("2");
    EXPECT_EQ(tabs.tab(1).get(), economy);
    EXPECT_EQ(tabs.tab(0).value("count").toString(), "2");
    desk.view.grabWindow();                                       // draws a frame, which places the buttons
    for (const int index : {1, 1, 2}) desk.tap(tabs.tab(index));  // Economy is open the second time, Gods is locked
    EXPECT_EQ(opened, "me");
    EXPECT_EQ(tabs.selectedIndex(), 1);
    EXPECT_EQ(desk.warnings, "");
}

TEST(WheelScroll, movesHorizontalListsToTheirEnd)
{
    Desk desk;
    const ui::Item list = desk.add(R"(import QtQuick; import Rome
        Flickable { id: row; width: 300; height: 100; contentWidth: 500; WheelScroll { list: row } })");
    for (const double x : {120, 200, 200}) {
        desk.scrollDown(list);
        EXPECT_EQ(list.value("contentX").toDouble(), x);
    }
}

TEST(HouseBanners, selectAmongTheVisibleHouses)
{
    Desk desk;
    using enum SenateGods;
    const ui::HouseBannersCont houses(desk.add("import Rome; HouseBannersCont {}"));
    houses.Setup(ui::ParentPanelType::deliverGloryToHouses);
    EXPECT_EQ(houses.selected().size(), 7u);
    constexpr int kNoNumber = -1;
    houses.UpdateAllGodBannerNumbers({{Vulcan, 1200}, {Neptune, kNoNumber}});  // hides the other houses
    EXPECT_THAT(houses.selected(), ElementsAre(Vulcan, Neptune));
    int numToggles = 0;
    houses.onToggle([&] { ++numToggles; });
    QTest::qWait(50);
    const QPointF firstBanner(20, 40);  // that of Vulcan's house
    desk.tap(firstBanner);
    EXPECT_THAT(houses.selected(), ElementsAre(Neptune));
    EXPECT_EQ(numToggles, 1);
    houses.UpdateAllGodBannerNumbers({{Vulcan, kNoNumber}, {Neptune, 1200}, {Jupiter, 1200}});
    EXPECT_THAT(houses.selected(), ElementsAre(Neptune)) << "a house that has just appeared isn't chosen";

    const ui::GodBanner banner(desk.add("import Rome; GodBanner { y: 300 }"));
    int taps = 0;
    banner.SetGod(Mars);
    banner.UpdateListener(/*isInteractable=*/true, [&] { ++taps; });
    desk.tap(banner);
    banner.SetGod(Mars);  // disables taps
    desk.tap(banner);
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(desk.warnings, "");
}

}

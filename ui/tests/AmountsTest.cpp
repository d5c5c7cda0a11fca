#include "ui/Pager.h"
#include "ui/Steppers.h"
#include "ui/TradeSliderControl.h"
#include "ui/tests/Desk.h"

#include <gmock/gmock.h>

namespace {

TEST(TradeSlider, roundsHalvesToEvenAmounts)
{
    Desk desk;
    const ui::TradeSliderControl slider(desk.add("import Rome; TradeSliderControl {}"));
    const auto amountAt = [&](double position) {
        QVariant amount;
        QMetaObject::invokeMethod(slider.get(), "amountAt", Q_RETURN_ARG(QVariant, amount), Q_ARG(QVariant, position));
        return amount.toInt();
    };
    const struct {
        bool isOneWay;
        int maxBuy;
        int maxSell;
        double position;  // of the handle, from 0 to 1; with two sides, 0.5 trades nothing
        int amount;       // below 0: to buy
    } cases[] = {
        {false, 0, 4, 0.5625, 0},  // half a unit
        {false, 0, 4, 0.6875, 2},  // one and a half
        {false, 0, 4, 1, 4},       // the right end
        {false, 10, 4, 0, -10},    // the left end
        {false, 10, 4, 0.45, -1},  // a tenth of the way to the left end
        {false, 10, 4, 0.5, 0},    // the middle
        {false, 0, 0, 0, 0},       // nothing can be bought
        {false, 0, 0, 1, 0},       // nothing can be sold
        {true, 0, 3, 0.5, 2},      // one and a half
        {true, 0, 3, 1, 3},        // the right end
        {true, 0, 0, 1, 0},        // nothing can be given
    };
    for (const auto& [isOneWay, maxBuy, maxSell, position, amount] : cases) {
        slider.SetOneWayMode(isOneWay);
        slider.SetMaxBuyAndSell(maxBuy, maxSell);
        EXPECT_EQ(amountAt(position), amount) << maxBuy << "/" << maxSell << " at " << position;
    }
}

TEST(TradeSlider, buttonsMoveByOneStepAndStopAtZero)
{
    Desk desk;
    const ui::TradeSliderControl slider(desk.add("import Rome; TradeSliderControl { step: 10; width: 800 }"));
    std::vector<int> amounts;
    slider.AddSliderEvent([&] { amounts.push_back(slider.IsSelling() ? slider.TradeValue() : -slider.TradeValue()); });
    const ui::Item less(slider, "btnDecrease");
    const ui::Item more(slider, "btnIncrease");

    constexpr int kMaxBuy = 25;
    slider.SetMaxBuyAndSell(kMaxBuy, 500);
    slider.SetToValue(-kMaxBuy);
    desk.tap(more);
    desk.tap(more);
    desk.tap(more);
    desk.tap(more);
    EXPECT_THAT(amounts, testing::ElementsAre(-25, -15, -5, 0, 10));

    amounts.clear();
    slider.SetDonate(15);  // gives the slider only one side and resets it to 0
    desk.tap(more);
    desk.tap(more);
    desk.tap(more);
    desk.tap(less);
    EXPECT_THAT(amounts, testing::ElementsAre(0, 10, 15, 5));
    slider.SetMaxBuyAndSell(0, 3);  // fewer are left to give
    EXPECT_EQ(slider.TradeValue(), 3);
    EXPECT_EQ(desk.warnings, "");
}

TEST(TradeSlider, tappingAMarkSetsItsAmount)
{
    Desk desk;
    const ui::TradeSliderControl slider(desk.add("import Rome; TradeSliderControl { width: 800 }"));
    constexpr int kMax = 5;  // so few that each amount has a mark
    constexpr int kMarkedAmount = 2;
    slider.SetDonate(kMax);
    const auto* track = ui::Item(slider, "Slider").get();
    constexpr double kHalfHandleWidth = 42;
    constexpr double kHalfMarkHeight = 22;
    const double xOfMark = kHalfHandleWidth + double(kMarkedAmount) / kMax * (track->width() - 2 * kHalfHandleWidth);
    desk.tap(track->mapToScene(QPointF(xOfMark, track->height() + kHalfMarkHeight)));
    EXPECT_EQ(slider.TradeValue(), kMarkedAmount);
}

TEST(TradeSlider, holdingAButtonKeepsCounting)
{
    Desk desk;
    const ui::TradeSliderControl slider(desk.add("import Rome; TradeSliderControl { maxSell: 1000; width: 800 }"));
    const auto more = Desk::middleOf(ui::Item(slider, "btnIncrease")).toPoint();
    QTest::mousePress(&desk.view, Qt::LeftButton, {}, more);
    EXPECT_TRUE(waitFor([&] { return slider.TradeValue() > 5; }));
    QTest::mouseRelease(&desk.view, Qt::LeftButton, {}, more);
    const int reached = slider.TradeValue();
    QTest::qWait(150);
    EXPECT_EQ(slider.TradeValue(), reached);
}

TEST(Pager, fillsTheLastPageAndJumpsToTheOwnEntry)
{
    Desk desk;
    const ui::Pager pager(desk.add("import Rome; Pager {}"));
    std::string events;
    pager.onTurn([&] { events += std::to_string(pager.first()) + "-" + std::to_string(pager.end()) + " "; });
    pager.onSeek([&] { events += "own "; });
    const auto tap = [&](const char* button) { desk.tap(ui::Item(pager, button)); };

    constexpr int kOwnEntry = 17;
    pager.setEntries(25, kOwnEntry);  // ten on a page
    tap("btnDownAPage");
    tap("btnDownAPage");
    tap("btnDownAPage");
    tap("btnUpAPage");
    tap("btnUpAPage");
    EXPECT_EQ(events, "10-20 15-25 5-15 0-10 ");
    events.clear();
    tap("btnCenterToPlayer");
    tap("btnCenterToPlayer");
    tap("btnJumpToTop");
    tap("btnJumpToBottom");
    EXPECT_EQ(events, "12-22 own own 0-10 15-25 ");  // the own entry stands in the middle of its page
    events.clear();
    pager.setEntries(12);  // entries have disappeared
    EXPECT_EQ(events, "2-12 ");
    pager.setEntries(3);
    EXPECT_EQ(pager.first(), 0);
    EXPECT_EQ(pager.end(), 3);
    EXPECT_FALSE(ui::Item(pager, "btnDownAPage").get()->isEnabled());

    pager.set("fillsLastPage", false);
    pager.setEntries(15);
    tap("btnDownAPage");
    EXPECT_EQ(pager.first(), 10);  // the last page only has the five entries that are left
}

TEST(Steppers, stayWithinTheirLimits)
{
    Desk desk;
    const ui::LimitStepper limit(desk.add("import Rome; LimitStepper { to: 10000; jumps: [100] }"));
    limit.setAmount(9999);
    EXPECT_FALSE(ui::Item(limit, "btn100").get()->isEnabled());  // one hundred more would exceed the limit
    desk.tap(ui::Item(limit, "btnRight"));
    EXPECT_EQ(limit.amount(), 10'000);
    limit.setRange(0, 12);
    EXPECT_EQ(limit.amount(), 12);
    limit.setRange(0, 0);
    limit.setAmount(1);
    EXPECT_EQ(limit.amount(), 0) << "the range is empty";

    const ui::LimitStepper digits(desk.add("import Rome; DigitStepper { y: 200; value: 90 }"));
    desk.tap(ui::Item(digits, "10s/btnUp"));  // a 9 becomes a 0, and the hundreds stay
    EXPECT_EQ(digits.amount(), 0);
    desk.tap(ui::Item(digits, "100s/btnDown"));
    EXPECT_EQ(digits.amount(), 900);

    const ui::NameStepper names(
        desk.add("import Rome; NameStepper { y: 500; options: [{ text: 'Boar' }, { text: 'Lion' }] }"));
    desk.tap(ui::Item(names, "btnLeft"));  // from the first name to the last
    EXPECT_EQ(names.selectedIndex(), 1);
    names.set("wrapsAround", false);
    EXPECT_FALSE(ui::Item(names, "btnRight").get()->isEnabled());
    EXPECT_EQ(desk.warnings, "");
}

}

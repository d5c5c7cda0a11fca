#include "ui/tests/Desk.h"

#include <gtest/gtest.h>

namespace {

/// Two buttons that record their taps.
struct Buttons {
    Buttons()
        : all(desk.add(R"(import QtQuick; import Rome
            Item {
                id: all; width: 600; height: 400; property string pressed
                Button { objectName: "buy"; width: 200; onClicked: all.pressed += "buy " }
                Button { objectName: "sell"; y: 200; width: 200; onClicked: all.pressed += "sell " }
                Input { objectName: "field"; x: 300; width: 200 }
                Rectangle {
                    objectName: "cover"; visible: false; width: 200; height: 100
                    MouseArea { objectName: "area"; anchors.fill: parent }
                }
            })"))
    {
    }
    ui::Button button(const char* name) const { return {all, name}; }
    std::string takePressed() const
    {
        const std::string words = all.value("pressed").toString().toStdString();
        all.set("pressed", "");
        return words;
    }
    void press(Qt::Key key) { QTest::keyClick(&desk.view, key); }
    void tapTwice(const ui::Item& item)
    {
        QTest::mouseDClick(&desk.view, Qt::LeftButton, {}, Desk::middleOf(item).toPoint());
    }

    Desk desk;
    const ui::Item all;
    const ui::Button buy = button("buy"), sell = button("sell");
    const ui::Item cover{all, "cover"};
};

}

TEST(InputGuard, ReturnPressesOnlyVisibleAndUncoveredButtons)
{
    Buttons desk;
    const auto pressed = [&](const auto& change) {
        desk.buy.focus();
        change();
        QTest::qWait(510);  // long enough to count as separate taps
        desk.press(Qt::Key_Return);
        desk.press(Qt::Key_Enter);
        desk.press(Qt::Key_Space);
        return desk.takePressed();
    };
    const std::string thrice = "buy buy buy ";
    EXPECT_EQ(pressed([] {}), thrice);
    EXPECT_EQ(pressed([&] { desk.buy.hide(); }), "");
    EXPECT_EQ(pressed([&] { desk.buy.show(); }), thrice);
    EXPECT_EQ(pressed([&] { desk.cover.show(); }), "");
    EXPECT_EQ(pressed([&] { ui::Item(desk.cover, "area").set("enabled", false); }), thrice) << "taps fall through";
    desk.cover.hide();
    EXPECT_EQ(pressed([&] { desk.buy.set("x", -300); }), "") << "beyond the window";
    desk.buy.set("x", 0);
    EXPECT_EQ(pressed([&] { desk.buy.set("opacity", 0); }), "");
}

TEST(InputGuard, AHiddenButtonLosesTheFocusForGood)
{
    Buttons desk;
    desk.buy.focus();
    desk.buy.hide();
    desk.press(Qt::Key_Return);
    desk.buy.show();
    desk.press(Qt::Key_Return);
    EXPECT_EQ(desk.takePressed(), "");
}

TEST(InputGuard, AHeldKeyPressesOnceAndOnlyItsFirstTarget)
{
    Buttons desk;
    desk.buy.focus();
    const auto send = [&](QEvent::Type type, bool isRepeat) {
        QKeyEvent event(type, Qt::Key_Space, {}, " ", isRepeat);
        QCoreApplication::sendEvent(&desk.desk.view, &event);
    };
    send(QEvent::KeyPress, false);
    for (int repeats = 0; repeats < 3; ++repeats) {
        send(QEvent::KeyRelease, true);
        send(QEvent::KeyPress, true);
    }
    send(QEvent::KeyRelease, false);
    EXPECT_EQ(desk.takePressed(), "buy ");

    send(QEvent::KeyPress, false);
    desk.sell.focus();
    send(QEvent::KeyRelease, false);
    EXPECT_EQ(desk.takePressed(), "");
}

// The second tap was meant for the button that the first one has hit.
TEST(InputGuard, ADoubleTapIgnoresAButtonThatHasJustAppeared)
{
    Buttons desk;
    desk.tapTwice(desk.buy);
    EXPECT_EQ(desk.takePressed(), "buy buy ") << "as a stepper's plus";

    desk.sell.set("y", 0);
    desk.sell.hide();
    desk.buy.onSilentClick([&] { desk.sell.show(); });
    desk.tapTwice(desk.buy);
    EXPECT_EQ(desk.takePressed(), "buy ");
    desk.desk.tap(desk.sell);  // later, the tap counts
    EXPECT_EQ(desk.takePressed(), "sell ");
}

TEST(InputGuard, ASecondReturnIgnoresAButtonThatHasJustTakenTheFocus)
{
    Buttons desk;
    desk.buy.focus();
    desk.buy.onSilentClick([&] { desk.sell.focus(); });
    desk.press(Qt::Key_Return);
    desk.press(Qt::Key_Return);
    EXPECT_EQ(desk.takePressed(), "buy ");
    desk.press(Qt::Key_Tab);  // another key in between
    desk.press(Qt::Key_Backtab);
    desk.press(Qt::Key_Return);
    EXPECT_EQ(desk.takePressed(), "sell ");
}

TEST(InputGuard, DoesNotAffectTyping)
{
    Buttons desk;
    const ui::Item field(desk.all, "field");
    field.focus();
    for (const bool isRepeat : {false, true, true}) {
        QKeyEvent space(QEvent::KeyPress, Qt::Key_Space, {}, " ", isRepeat);
        QCoreApplication::sendEvent(&desk.desk.view, &space);
    }
    EXPECT_EQ(field.value("text").toString(), "   ");
}

TEST(InputGuard, ATapDoesNotMoveTheFocus)
{
    Buttons desk;
    const ui::Item field(desk.all, "field");
    field.focus();
    desk.desk.tap(desk.buy);
    desk.press(Qt::Key_Return);
    desk.desk.type("a");
    EXPECT_EQ(desk.takePressed(), "buy ");
    EXPECT_EQ(field.value("text").toString(), "a");
}

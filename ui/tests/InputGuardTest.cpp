#include "engine/map/MapCanvas.h"
#include "ui/PriceButton.h"
#include "ui/tests/Desk.h"
#include "ui/tests/Messages.h"

#include <QElapsedTimer>
#include <QSignalSpy>

#include <gtest/gtest.h>

namespace {

/// A page with three buttons that write their names when they are pressed, a text field, and a cover for the first
/// button.
struct ButtonPage {
    ButtonPage()
        : root(desk.add(R"(import QtQuick; import Rome
            Item {
                id: root; width: 600; height: 400; property string pressed
                Button { objectName: "buy"; width: 200; onClicked: root.pressed += "buy " }
                Button { objectName: "sell"; y: 200; width: 200; onClicked: root.pressed += "sell " }
                Button {
                    id: card
                    objectName: "card"; y: 300; width: 200; onClicked: root.pressed += "card "
                    MouseArea {
                        anchors.fill: parent
                        preventStealing: true
                        onReleased: if (containsMouse) card.clicked(); else root.pressed += "dropped "
                    }
                }
                Input { objectName: "field"; x: 300; width: 200 }
                Rectangle {
                    objectName: "cover"; visible: false; width: 200; height: 100
                    MouseArea { objectName: "area"; anchors.fill: parent }
                }
            })"))
    {
    }
    ui::Button button(const char* name) const { return {root, name}; }
    std::string takePressed() const
    {
        const std::string pressed = root.value("pressed").toString().toStdString();
        root.set("pressed", "");
        return pressed;
    }
    /// Taps with an event of this time, in milliseconds. Double taps are recognised by this time.
    void tapAtTime(QPointF position, quint64 time)
    {
        for (const auto type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            const auto held = type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton;
            QMouseEvent event(type, position, desk.view.mapToGlobal(position), Qt::LeftButton, held, {});
            event.setTimestamp(time);
            QCoreApplication::sendEvent(&desk.view, &event);
        }
    }

    Desk desk;
    const ui::Item root;
    const ui::Button buy = button("buy");
    const ui::Button sell = button("sell");
    const ui::Item cover{root, "cover"};
};

TEST(InputGuard, returnPressesOnlyVisibleAndUncoveredButtons)
{
    ButtonPage page;
    page.buy.set("ignoresDoubleTap", false);  // so that all three keys count
    const auto pressedAfter = [&](const auto& change) {
        page.buy.focus();
        change();
        QTest::qWait(kNoDoubleTap);  // for half a second after the last case, keys may be ignored
        page.desk.press(Qt::Key_Return);
        page.desk.press(Qt::Key_Enter);
        page.desk.press(Qt::Key_Space);
        return page.takePressed();
    };
    const std::string thrice = "buy buy buy ";
    EXPECT_EQ(pressedAfter([] {}), thrice);
    EXPECT_EQ(pressedAfter([&] { page.buy.hide(); }), "");
    EXPECT_EQ(pressedAfter([&] { page.buy.show(); }), thrice);
    EXPECT_EQ(pressedAfter([&] { page.cover.show(); }), "");
    EXPECT_EQ(pressedAfter([&] { ui::Item(page.cover, "area").set("enabled", false); }), thrice) << "taps fall through";
    page.cover.hide();
    EXPECT_EQ(pressedAfter([&] { page.buy.set("x", -300); }), "") << "beyond the window";
    page.buy.set("x", 0);
    EXPECT_EQ(pressedAfter([&] { page.buy.set("opacity", 0); }), "");
}

/// A tap on a grey button must not give an order on the battlefield behind it.
TEST(InputGuard, aTapOnADisabledButtonDoesNotReachTheMap)
{
    ButtonPage page;
    engine::MapCanvas map(page.desk.canvas.mapArea());
    map.setSize(page.desk.view.size());
    const QSignalSpy taps(&map, &engine::MapCanvas::tapped);
    const QPointF middle = Desk::middleOf(page.buy);
    // Taps the button's place at this time, and returns how many taps have reached the map so far.
    const auto tapsOnMapAfterTapAt = [&](quint64 milliseconds) {
        page.tapAtTime(middle, milliseconds);
        return taps.size();
    };
    page.buy.enable(false);
    EXPECT_EQ(tapsOnMapAfterTapAt(10'000), 0);
    page.buy.hide();
    EXPECT_EQ(tapsOnMapAfterTapAt(10'300), 0) << "still meant for the button";
    EXPECT_EQ(tapsOnMapAfterTapAt(11'000), 1);
}

/// Fingers see no hints before they have rested for a second.
TEST(InputGuard, aTapOnADisabledButtonTellsTheReason)
{
    ButtonPage page;
    engine::MapCanvas map(page.desk.canvas.mapArea());
    map.setSize(page.desk.view.size());
    page.buy.enable(false);
    page.desk.touch(page.buy);
    EXPECT_FALSE(isMessageShown(page.desk.canvas)) << "no reason is known";
    page.buy.set("reasonInHint", "The ship is at sea.");
    page.cover.show();
    page.desk.touch(page.buy);
    EXPECT_FALSE(isMessageShown(page.desk.canvas)) << "covered";
    page.cover.hide();
    page.desk.touch(page.buy);
    EXPECT_EQ(messageText(page.desk.canvas), "The ship is at sea.");
}

TEST(InputGuard, aDisabledButtonTellsTheReasonWhileAnotherFingerRests)
{
    ButtonPage page;
    engine::MapCanvas map(page.desk.canvas.mapArea());
    map.setSize(page.desk.view.size());
    page.desk.add("import QtQuick; MouseArea { x: 1000; y: 600; width: 200; height: 200 }");
    page.buy.enable(false);
    page.buy.set("reasonInHint", "The ship is at sea.");
    auto* view = &page.desk.view;
    const QPoint button = Desk::middleOf(page.buy).toPoint();
    QTest::touchEvent(view, fingers()).press(0, {1100, 700}, view);
    QTest::touchEvent(view, fingers()).stationary(0).press(1, button, view);
    QTest::touchEvent(view, fingers()).stationary(0).release(1, button, view);
    EXPECT_EQ(messageText(page.desk.canvas), "The ship is at sea.");
    QTest::touchEvent(view, fingers()).release(0, {1100, 700}, view);
}

/// The system cancels a touch that becomes a gesture of its own.
TEST(InputGuard, aCancelledTouchOfADisabledButtonTellsNothing)
{
    ButtonPage page;
    page.buy.enable(false);
    page.buy.set("reasonInHint", "The ship is at sea.");
    auto* view = &page.desk.view;
    QTest::touchEvent(view, fingers()).press(0, Desk::middleOf(page.buy).toPoint(), view);
    QTouchEvent cancel(QEvent::TouchCancel, fingers());
    QCoreApplication::sendEvent(view, &cancel);
    EXPECT_FALSE(isMessageShown(page.desk.canvas));
}

/// A player who has waited for a slow server may tap or press Return once more, just as the answer arrives. That must
/// not give the order twice, nor another one to what has taken the button's place.
TEST(InputGuard, anImpatientPressAfterTheAnswerGivesNoOrder)
{
    ButtonPage page;
    QElapsedTimer clock;
    clock.start();
    const QPointF middle = Desk::middleOf(page.buy);
    const auto sendTap = [&](qint64 time) { page.tapAtTime(middle, quint64(time)); };
    const auto sendReturn = [&](qint64 time) {
        for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent event(type, Qt::Key_Return, {});
            event.setTimestamp(quint64(time));
            QCoreApplication::sendEvent(&page.desk.view, &event);
        }
    };
    const auto pressesAroundAnswer = [&](const std::function<void(qint64)>& press, const ui::Action& answer) {
        QTest::qWait(kNoDoubleTap);
        press(clock.elapsed());
        page.buy.set("sent", true);
        QTest::qWait(kNoDoubleTap);
        answer();
        page.buy.set("sent", false);
        press(clock.elapsed());
        const std::string pressed = page.takePressed();
        press(clock.elapsed() + kNoDoubleTap);
        return pressed + "| " + page.takePressed();
    };
    EXPECT_EQ(pressesAroundAnswer(sendTap, [] {}), "buy | buy ");
    page.buy.focus();
    EXPECT_EQ(pressesAroundAnswer(sendReturn, [] {}), "buy | buy ");
    const auto showOther = [&] {
        page.buy.hide();
        page.sell.set("y", page.buy.get()->y());
    };
    EXPECT_EQ(pressesAroundAnswer(sendTap, showOther), "buy | sell ");
}

/// News may open while the player types, with the focus on the button that closes it.
TEST(InputGuard, aKeyThatContinuesATextPressesNoButton)
{
    ButtonPage page;
    const ui::Input field(page.root, "field");
    const auto typeWhileFocusMoves = [&] {
        field.focus();
        page.desk.type("my");
        page.buy.focus();
    };
    typeWhileFocusMoves();
    page.desk.press(Qt::Key_Space);
    page.desk.type("town");
    page.desk.press(Qt::Key_Return);
    EXPECT_EQ(page.takePressed(), "");
    QTest::qWait(kNoTyping);
    page.desk.press(Qt::Key_Return);
    EXPECT_EQ(page.takePressed(), "buy ") << "the player has read the news";

    QTest::qWait(kNoDoubleTap);
    typeWhileFocusMoves();
    page.desk.tap(page.sell);
    page.desk.press(Qt::Key_Return);
    EXPECT_EQ(page.takePressed(), "sell buy ") << "the player has turned to something else";
}

/// A finger can only read a hint by resting on the button.
TEST(InputGuard, aFingerThatReadsAHintPressesNothing)
{
    ButtonPage page;
    const auto hint = [&] { return page.desk.hintOwner(); };
    QQuickView& view = page.desk.view;
    // "card" handles its touches by an area within it, which also lets the player drag it.
    for (const char* name : {"buy", "card"}) {
        const ui::Button button = page.button(name);
        button.set("hint", "Costs 50 aurei");
        const QPoint middle = Desk::middleOf(button).toPoint();
        QTest::touchEvent(&view, fingers()).press(0, middle, &view);
        ASSERT_TRUE(waitFor([&] { return hint() && button.get()->isAncestorOf(hint()); }));
        QTest::touchEvent(&view, fingers()).release(0, middle, &view);
        EXPECT_EQ(page.takePressed(), "");
        page.desk.touch(button);
        EXPECT_EQ(page.takePressed(), name + std::string(" "));
    }
    QTest::qWait(kNoDoubleTap);  // otherwise this press would belong to a double tap
    const QPoint card = Desk::middleOf(page.button("card")).toPoint();
    QTest::touchEvent(&view, fingers()).press(0, card, &view);
    ASSERT_TRUE(waitFor([&] { return hint() != nullptr; }));
    QTest::touchEvent(&view, fingers()).move(0, card + QPoint(150, 0), &view);
    QTest::touchEvent(&view, fingers()).release(0, card + QPoint(150, 0), &view);
    EXPECT_EQ(page.takePressed(), "dropped ") << "a long press may begin a drag";
}

/// Input methods for Korean, Japanese or Chinese, and screen keyboards that suggest words, only add a word to the text
/// when it is finished.
TEST(InputGuard, aTapFinishesTheWordThatIsBeingTyped)
{
    ButtonPage page;
    const ui::Input field(page.root, "field");
    field.focus();
    QInputMethodEvent typed("요", {});  // the last syllable isn't finished
    typed.setCommitString("안녕하세");
    QCoreApplication::sendEvent(page.desk.view.activeFocusItem(), &typed);
    QString sent;
    page.buy.onClick([&] { sent = field.text(); });
    page.desk.tap(page.buy);
    EXPECT_EQ(sent, "안녕하세요");
}

/// Two fingers that zoom the map may also come down on a button.
TEST(InputGuard, aFingerThatZoomsTheMapPressesNothing)
{
    ButtonPage page;
    engine::MapCanvas map(page.desk.canvas.mapArea());
    map.setSize(page.desk.view.size());
    auto* view = &page.desk.view;
    const QPoint button = Desk::middleOf(page.buy).toPoint();
    const QPoint ground(900, 600);
    for (const auto& [first, second] : {std::pair(button, ground), {ground, button}}) {
        QTest::qWait(kNoDoubleTap);
        QTest::touchEvent(view, fingers()).press(0, first, view);
        QTest::touchEvent(view, fingers()).stationary(0).press(1, second, view);
        QTest::touchEvent(view, fingers()).stationary(0).release(1, second, view);
        QTest::touchEvent(view, fingers()).release(0, first, view);
        EXPECT_EQ(page.takePressed(), "");
    }
}

TEST(InputGuard, aTapOnADisabledButtonDoesNotReachTheMapWhileAnotherFingerRests)
{
    ButtonPage page;
    engine::MapCanvas map(page.desk.canvas.mapArea());
    map.setSize(page.desk.view.size());
    const QSignalSpy taps(&map, &engine::MapCanvas::tapped);
    page.desk.add("import QtQuick; MouseArea { x: 1000; y: 600; width: 200; height: 200 }");
    auto* view = &page.desk.view;
    const QPoint edge(1100, 700);
    QTest::touchEvent(view, fingers()).press(0, edge, view);
    page.buy.enable(false);
    for (const bool isOnButton : {true, false}) {
        const QPoint place = isOnButton ? Desk::middleOf(page.buy).toPoint() : QPoint(700, 900);
        QTest::touchEvent(view, fingers()).stationary(0).press(1, place, view);
        QTest::touchEvent(view, fingers()).stationary(0).release(1, place, view);
        EXPECT_EQ(taps.size(), isOnButton ? 0 : 1);
    }
    QTest::touchEvent(view, fingers()).release(0, edge, view);
}

/// A tablet is often held with a thumb on the screen.
TEST(InputGuard, aDoubleTapGivesOneOrderWhileAnotherFingerRests)
{
    ButtonPage page;
    page.desk.add("import QtQuick; MouseArea { x: 1000; y: 600; width: 200; height: 200 }");
    auto* view = &page.desk.view;
    const QPoint button = Desk::middleOf(page.buy).toPoint();
    const QPoint edge(1100, 700);
    const auto tap = [&] {
        QTest::touchEvent(view, fingers()).stationary(0).press(1, button, view);
        QTest::touchEvent(view, fingers()).stationary(0).release(1, button, view);
    };
    QTest::touchEvent(view, fingers()).press(0, edge, view);
    tap();
    tap();
    EXPECT_EQ(page.takePressed(), "buy ");
    QTest::qWait(kNoDoubleTap);
    tap();
    EXPECT_EQ(page.takePressed(), "buy ") << "later, the tap counts";
    QTest::touchEvent(view, fingers()).release(0, edge, view);
}

TEST(InputGuard, aHiddenButtonLosesTheFocusForGood)
{
    ButtonPage page;
    page.buy.focus();
    page.buy.hide();
    page.desk.press(Qt::Key_Return);
    page.buy.show();
    page.desk.press(Qt::Key_Return);
    EXPECT_EQ(page.takePressed(), "");
}

TEST(InputGuard, aHeldKeyPressesOnceAndOnlyItsFirstTarget)
{
    ButtonPage page;
    page.buy.focus();
    const auto send = [&](QEvent::Type type, bool isRepeat) {
        QKeyEvent event(type, Qt::Key_Space, {}, " ", isRepeat);
        QCoreApplication::sendEvent(&page.desk.view, &event);
    };
    send(QEvent::KeyPress, false);
    for (int repeats = 0; repeats < 3; ++repeats) {
        send(QEvent::KeyRelease, true);
        send(QEvent::KeyPress, true);
    }
    send(QEvent::KeyRelease, false);
    EXPECT_EQ(page.takePressed(), "buy ");

    send(QEvent::KeyPress, false);
    page.sell.focus();
    send(QEvent::KeyRelease, false);
    EXPECT_EQ(page.takePressed(), "");
}

/// The second tap was meant for the button that the first one has hit.
TEST(InputGuard, aDoubleTapIgnoresAButtonThatHasJustAppeared)
{
    ButtonPage page;
    page.sell.set("y", 0);
    page.sell.hide();
    page.buy.onClick([&] { page.sell.show(); });
    page.desk.tapTwice(page.buy);
    EXPECT_EQ(page.takePressed(), "buy ");
    page.desk.tap(page.sell);  // later, the tap counts
    EXPECT_EQ(page.takePressed(), "sell ");
}

/// A second order would pay again, or take back what the first one has done.
TEST(InputGuard, aDoubleTapGivesOneOrderButCountsTwiceOnAStepper)
{
    ButtonPage page;
    page.desk.tapTwice(page.buy);
    EXPECT_EQ(page.takePressed(), "buy ");
    page.desk.tap(page.buy);  // later, the tap counts
    EXPECT_EQ(page.takePressed(), "buy ");
    page.sell.focus();
    page.desk.press(Qt::Key_Return);
    page.desk.press(Qt::Key_Return);
    EXPECT_EQ(page.takePressed(), "sell ");
    page.buy.set("ignoresDoubleTap", false);  // as the buttons of a stepper
    page.desk.tapTwice(page.buy);
    EXPECT_EQ(page.takePressed(), "buy buy ");

    const ui::PriceButton send(page.desk.add("import Rome; PriceButton { y: 300; width: 300; height: 80 }"));
    int paid = 0;
    send.onPay([&] { ++paid; });
    page.desk.tapTwice(send);
    EXPECT_EQ(paid, 1);
}

TEST(InputGuard, aSecondReturnIgnoresAButtonThatHasJustTakenTheFocus)
{
    ButtonPage page;
    page.buy.focus();
    page.buy.onClick([&] { page.sell.focus(); });
    page.desk.press(Qt::Key_Return);
    page.desk.press(Qt::Key_Return);
    EXPECT_EQ(page.takePressed(), "buy ");
    page.desk.press(Qt::Key_Tab);  // another key in between
    page.desk.press(Qt::Key_Backtab);
    page.desk.press(Qt::Key_Return);
    EXPECT_EQ(page.takePressed(), "sell ");
}

TEST(InputGuard, doesNotAffectTyping)
{
    ButtonPage page;
    const ui::Input field(page.root, "field");
    field.focus();
    for (const bool isRepeat : {false, true, true}) {
        QKeyEvent space(QEvent::KeyPress, Qt::Key_Space, {}, " ", isRepeat);
        QCoreApplication::sendEvent(&page.desk.view, &space);
    }
    EXPECT_EQ(field.text(), "   ");
}

TEST(InputGuard, aTapDoesNotMoveTheFocus)
{
    ButtonPage page;
    const ui::Input field(page.root, "field");
    field.focus();
    page.desk.tap(page.buy);
    page.desk.press(Qt::Key_Return);
    page.desk.type("a");
    EXPECT_EQ(page.takePressed(), "buy ");
    EXPECT_EQ(field.text(), "a");
}

}

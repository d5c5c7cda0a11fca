#include "ui/Dialogs.h"
#include "ui/Facts.h"
#include "ui/Search.h"
#include "ui/SmallOptionsPanel.h"
#include "ui/TutorialFakeButton.h"
#include "ui/tests/Messages.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

TEST(Options, openAtThePointerWithinTheWindow)
{
    Desk desk;
    const ui::SmallOptionsPanel options(desk.add("import Rome; SmallOptionsPanel {}"));
    const ui::Item row(desk.canvas.make("Button", desk.canvas.mapArea()));
    row.set("x", 100);
    row.set("y", 100);
    row.set("width", 1700);
    row.set("height", 900);
    std::string chosen;
    options.SetupPanel("Livia", {{"Write", [&] { chosen += "write "; }},
                                 {"Evict", [&] { chosen += "evict "; }, {}, "Only the leader may do that"}});
    const QPointF upperLeft(200, 200);
    const QPointF lowerRight(1790, 990);  // too near to the window's edge for the menu
    for (const QPointF pointer : {upperLeft, lowerRight}) {
        desk.tap(pointer);
        options.open(row);
        QTest::qWait(50);
        const auto area = desk.canvas.areaOf(options);
        EXPECT_TRUE(QRectF(0, 0, 1920, 1080).contains(area));
        const double distance = std::min(std::abs(area.left() - pointer.x()), std::abs(area.right() - pointer.x()));
        EXPECT_LT(distance, 20) << "the menu stands beside the pointer";
    }

    const auto middleOfOption = [&](int index) {
        constexpr double kHeadHeight = 78;
        constexpr double kOptionHeight = 68;
        const auto area = desk.canvas.areaOf(options);
        return QPointF(area.center().x(), area.top() + kHeadHeight + (index + 0.5) * kOptionHeight);
    };
    QTest::qWait(50);
    desk.tap(middleOfOption(1));
    EXPECT_TRUE(options.isShown());  // the menu stays open and shows the reason
    desk.tap(middleOfOption(0));
    EXPECT_FALSE(options.isShown());
    EXPECT_EQ(chosen, "write ");

    options.setStayingOpen(true);
    options.open(row);
    desk.press(Qt::Key_Return);
    EXPECT_TRUE(options.isShown());
    EXPECT_EQ(chosen, "write write ");
    desk.tap(QPointF(5, 5));
    EXPECT_FALSE(options.isShown());
    EXPECT_EQ(desk.warnings, "");
}

/// Unfolded lists and menus lie above the panels, so they wouldn't move along with the item that opened them.
TEST(Options, aResizedWindowClosesUnfoldedListsAndMenus)
{
    Desk desk;
    const ui::Item page = desk.add(R"(import QtQuick; import Rome
        Item {
            width: 600; height: 400
            Choice { objectName: "choice"; options: ["Latin", "Greek"] }
            SmallOptionsPanel { objectName: "menu" }
        })");
    const ui::Choice choice(page, "choice");
    const ui::SmallOptionsPanel menu(page, "menu");
    menu.SetupPanel("Livia", {{"Write", [] {}}});
    desk.tap(choice);
    ASSERT_TRUE(choice.value("unfolded").toBool());
    desk.view.resize(1280, 720);
    EXPECT_TRUE(waitFor([&] { return !choice.value("unfolded").toBool(); }));
    menu.open(choice);
    ASSERT_TRUE(menu.isShown());
    desk.view.resize(1920, 1080);
    EXPECT_TRUE(waitFor([&] { return !menu.isShown(); }));
    EXPECT_EQ(desk.warnings, "");
}

TEST(Options, escapeClosesOnlyTheMenu)
{
    Desk desk;
    auto& question = ui::CreateQuestionPanel(desk.canvas, {.heading = "Livia"});
    const ui::SmallOptionsPanel options(desk.add("import Rome; SmallOptionsPanel {}"));
    int closed = 0;
    options.onClose([&] { ++closed; });
    options.SetupPanel("Livia", {{"Write"}});
    options.open(ui::Item(&question.fader(), "mainPanel"));
    desk.press(Qt::Key_Escape);
    EXPECT_FALSE(options.isShown());
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(question.isPanelClosing());
}

TEST(Search, ignoresShortTextsAndLateAnswers)
{
    Desk desk;
    const ui::Search search(desk.add("import Rome; Search { focus: true; minLength: 3 }"));
    QStringList asked;
    QStringList chosen;
    int emptied = 0;
    search.onAsk([&](const QString& text) { asked << text; }, [&] { ++emptied; });
    search.onChoose([&](int hit) { chosen << QString::number(hit); });
    search.focus();
    const auto isAsked = [&](const char* text) { return waitFor([&] { return asked.contains(text); }); };

    desk.type("li");
    EXPECT_EQ(emptied, 2) << "once for each letter, since both texts are too short";
    desk.type("v");
    ASSERT_TRUE(isAsked("liv"));
    desk.type("i");
    ASSERT_TRUE(isAsked("livi"));
    search.setHits("liv", {{"Olivia"}});
    EXPECT_TRUE(search.value("waiting").toBool());
    search.setHits("livi", {{"Livia"}, {"Livius"}});
    EXPECT_FALSE(search.value("waiting").toBool());
    desk.press(Qt::Key_Down);
    desk.press(Qt::Key_Down);
    desk.press(Qt::Key_Return);
    EXPECT_EQ(chosen, QStringList("1"));

    desk.type("u");
    ASSERT_TRUE(isAsked("liviu"));
    search.setHits("liviu", {{"Livius"}});
    EXPECT_TRUE(desk.canvas.stepBack());   // Escape closes the hits
    EXPECT_FALSE(desk.canvas.stepBack());  // there is nothing else to close

    search.set("waitsForReturn", true);
    search.focus();
    asked.clear();
    desk.type("s");
    QTest::qWait(20);
    EXPECT_EQ(asked, QStringList());
    desk.press(Qt::Key_Return);
    EXPECT_EQ(asked, QStringList("livius"));
    desk.type("x");
    // While the player types, a search button appears below the field. It does the same as Return.
    const QPointF searchButton(240, search.get()->height() + 60);
    desk.tap(searchButton);
    EXPECT_EQ(asked.last(), "liviusx");
    search.set("unfolds", false);  // the hits are shown elsewhere
    desk.type("y ");
    search.get()->setFocus(false);  // with `unfolds` this would hide the button
    desk.tap(searchButton);
    EXPECT_EQ(asked.last(), "liviusxy");
    EXPECT_EQ(desk.warnings, "");
}

TEST(Facts, canBeLinksAndKeepTheirLinesWhenAValueChanges)
{
    Desk desk;
    const ui::Facts facts(desk.add("import Rome; Facts { width: 600 }"));
    int visits = 0;
    const auto showGlory = [&](const char* glory) {
        facts.setLines(
            {{.name = "Glory", .value = glory}, {.name = "House", .value = "Mars", .onTap = [&] { ++visits; }}});
    };
    showGlory("12");
    auto* line = facts.get()->childItems().value(0);
    showGlory("13");
    EXPECT_EQ(facts.get()->childItems().value(0), line);
    QTest::qWait(50);
    constexpr double kLineHeight = 56;
    desk.tap(QPointF(300, 0.5 * kLineHeight));
    EXPECT_EQ(visits, 0);
    desk.tap(QPointF(300, 1.5 * kLineHeight));  // the second line is a link
    EXPECT_EQ(visits, 1);
    EXPECT_EQ(desk.warnings, "");
}

TEST(Facts, explainLinesWithoutLinksToFingers)
{
    Desk desk;
    const ui::Facts facts(desk.add("import Rome; Facts { width: 600 }"));
    facts.setLines({{.name = "Power", .value = "12", .hint = "Your god gives it"}});
    QTest::qWait(50);
    const QPoint line(300, 28);
    QTest::touchEvent(&desk.view, fingers()).press(0, line, &desk.view);
    EXPECT_TRUE(waitFor([&] { return desk.hintOwner() != nullptr; }));
    QTest::touchEvent(&desk.view, fingers()).release(0, line, &desk.view);
    EXPECT_EQ(desk.warnings, "");
}

TEST(GuidesArrow, makesItsTargetTappableOnceInADisabledPanel)
{
    Desk desk;
    int marched = 0;
    auto& question = ui::CreateQuestionPanel(
        desk.canvas, {.answers = {{.text = "March", .action = [&] { ++marched; }, .staysOpen = true}}});
    EXPECT_TRUE(waitUntilOpen(question));
    const ui::Item march = answerOf(question);
    desk.pointAt(march);
    EXPECT_TRUE(waitFor([&] { return march.value("hovered").toBool(); }));
    question.fader().setInteractable(false);
    desk.pointAt(QPointF(5, 5));
    EXPECT_TRUE(waitFor([&] { return !march.value("hovered").toBool(); }));
    desk.tap(march);
    EXPECT_EQ(marched, 0);

    const ui::TutorialFakeButton arrow(desk.canvas.make("TutorialFakeButton", desk.view.contentItem()));
    arrow.cover(march, Dircs::West);
    desk.tap(march);
    desk.tap(march);
    EXPECT_EQ(marched, 1);
    EXPECT_TRUE(waitFor([&] { return Desk::middleOf(arrow) == Desk::middleOf(march); }));

    // The arrow for a tall control stands below it, as it would hide other items above. On the map it always stands
    // above its target.
    const auto pointsFromBelow = [&arrow] {
        return std::ranges::any_of(arrow.get()->childItems(),
                                   [](const QQuickItem* child) { return child->property("fromBelow").toBool(); });
    };
    const ui::Item card = desk.add("import QtQuick; Item { width: 200; height: 300 }");
    const ui::Item pin = desk.add("import QtQuick; Item { x: 50; y: 60 }");
    arrow.cover(card, Dircs::South);
    EXPECT_TRUE(pointsFromBelow());
    constexpr QSizeF kTallBuilding(75, 300);
    arrow.cover(pin, kTallBuilding, Dircs::South, {});
    EXPECT_FALSE(pointsFromBelow());

    int walked = 0;
    arrow.cover(pin, {40, 40}, Dircs::South, [&] { ++walked; });
    desk.tap(QPointF(50, 60));
    desk.tap(QPointF(50, 60));
    EXPECT_EQ(walked, 1);

    // The size of a place on the map is in units of the canvas, which are smaller than pixels in small windows.
    const ui::Item smallCanvas = desk.add("import QtQuick; Item { scale: 0.5 }");
    arrow.get()->setParentItem(smallCanvas.get());
    arrow.cover(pin, {40, 40}, Dircs::South, {});
    EXPECT_EQ(arrow.get()->width(), 40);
    EXPECT_EQ(desk.warnings, "");
}

}

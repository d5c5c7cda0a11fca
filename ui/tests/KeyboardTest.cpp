#include "base/Files.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "ui/Dialogs.h"
#include "ui/Facts.h"
#include "ui/tests/Messages.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

/// A panel whose template is written by the test.
class PnlTest : public ui::BehaviourPanel {
public:
    using BehaviourPanel::BehaviourPanel;
    static inline const char* kTemplate = "";  // not constant here: each OpenedPanel sets its own file
};

/// Opens a panel whose template has this QML text as its body. Its buttons write into `pressed`.
struct OpenedPanel {
    explicit OpenedPanel(Desk& desk, const char* body) : desk(desk)
    {
        path = folder.filePath("PnlTest").toStdString();
        const std::string frame = "import QtQuick\nimport Rome\nPanelFrame { id: panel; property string pressed\n";
        EXPECT_TRUE(save(path + ".qml", bytesOf(frame + body + " }")));
        PnlTest::kTemplate = path.c_str();
        panel = &desk.canvas.open<PnlTest>();
        if (!waitUntilOpen(*panel)) qFatal("The panel doesn't open");
    }
    std::string pressed() const { return panel->fader().property("pressed").toString().toStdString(); }
    ui::Item child(const char* name) const { return ui::Item(panel->fader().findChild<QQuickItem*>(name)); }

    Desk& desk;
    QTemporaryDir folder;
    std::string path;
    PnlTest* panel = nullptr;
};

TEST(Keyboard, pressesNothingInAClosingPanel)
{
    Desk desk;
    OpenedPanel shop(desk, R"(Button { objectName: "btnBuy"; onClicked: panel.pressed += "bought" })");
    const ui::Button buy(shop.child("btnBuy"));
    buy.onClick([&] { shop.panel->FadeAwayAndDestroyPanel(); });
    buy.focus();
    desk.press(Qt::Key_Return);
    desk.press(Qt::Key_Return);
    EXPECT_EQ(shop.pressed(), "bought");
}

/// After half an hour without input, players count as away. Keys are input, too: a long letter needs no mouse.
TEST(Keyboard, showsThatThePlayerIsThere)
{
    Desk desk;
    ClickTracker& clicks = desk.client.session.clicks;
    const auto playFor = [&](std::chrono::seconds time) {
        for (; time > 0s; time -= 1s) {
            desk.clock.now += 1s;
            clicks.update(/*isInGame=*/true);
        }
        return clicks.isPlayerAway();
    };
    EXPECT_FALSE(playFor(29min));
    desk.press(Qt::Key_A);
    EXPECT_FALSE(playFor(29min));
    EXPECT_TRUE(playFor(1min));
}

TEST(Keyboard, startsAtTheFirstFieldAndReturnsAfterwards)
{
    Desk desk;
    const ui::Button mapButton(desk.canvas.make("Button", desk.canvas.mapArea()));
    int pressed = 0;
    mapButton.onClick([&] { ++pressed; });
    mapButton.focus();

    OpenedPanel mail(desk, R"(Button { objectName: "btnBuy"; onClicked: panel.pressed += "bought" }
                        Input { objectName: "name"; y: 100 })");
    desk.press(Qt::Key_A);
    EXPECT_EQ(ui::Input(mail.child("name")).text(), "a");
    mail.panel->FadeAwayAndDestroyPanel();
    QTest::qWait(kNoTyping);  // Return within a second after a letter presses no button
    desk.press(Qt::Key_Return);
    EXPECT_EQ(pressed, 1);

    OpenedPanel shop(desk, R"(
        Button { onClicked: panel.pressed += "bought" }
        Rows {
            y: 100; width: 400; height: 400
            model: ["Livia", "Marcus"]
            onTapped: (index) => panel.pressed += index
            delegate: ThingRow { required property string modelData; width: 300; text: modelData }
        })");
    desk.press(Qt::Key_Return);
    EXPECT_EQ(shop.pressed(), "");  // Return presses neither the button in the panel nor the one behind it
    EXPECT_EQ(pressed, 1);
    desk.press(Qt::Key_Down);
    desk.press(Qt::Key_Down);
    desk.press(Qt::Key_Return);
    EXPECT_EQ(shop.pressed(), "1");  // the index of the second row
    EXPECT_EQ(desk.warnings, "");
}

/// Return only presses controls with a focus ring, and a tapped one has none.
TEST(Keyboard, staysAtItsControlWhenAnotherIsTapped)
{
    Desk desk;
    const ui::Item page = desk.add(R"(import QtQuick
        import Rome
        Column {
            id: page
            property string pressed
            Input { objectName: "field"; width: 300 }
            GoodsTile { objectName: "goods"; onClicked: page.pressed += "goods " }
            UserSealAndSurround { objectName: "seal"; size: 100; enabled: true; onClicked: page.pressed += "seal " }
            ThingRow { objectName: "row"; onClicked: page.pressed += "row " }
        })");
    const ui::Input field(page, "field");
    field.focus();
    for (const char* name : {"goods", "seal", "row"}) desk.tap(ui::Item(page, name));
    EXPECT_EQ(page.value("pressed").toString(), "goods seal row ");
    EXPECT_TRUE(field.get()->hasActiveFocus());
}

/// A form is disabled while the server is asked. If the password was wrong, the player can continue to type.
TEST(Keyboard, returnsToAFieldThatWasDisabledMeanwhile)
{
    Desk desk;
    const ui::Input field(desk.canvas.make("Input", desk.canvas.mapArea()));
    field.focus();
    field.get()->setEnabled(false);
    ui::CreateInformationPanel(desk.canvas, "Error", "This password is wrong.");
    field.get()->setEnabled(true);
    EXPECT_TRUE(waitUntilOpen(*desk.canvas.find("BehaviourInformationPanel")));
    desk.press(Qt::Key_Return);  // closes the message
    desk.press(Qt::Key_A);
    EXPECT_EQ(field.text(), "a");
}

/// An item has `holdsInput` set while it contains something that would be lost if its panel closed.
TEST(Panels, aTapBesideThemLosesNoTypedText)
{
    Desk desk;
    const OpenedPanel form(desk, R"(Input { objectName: "name"; readonly property bool holdsInput: text })");
    const QPointF beside(5, 540);
    desk.type("Livia");
    desk.tap(beside);
    EXPECT_FALSE(form.panel->isPanelClosing());
    form.child("name").set("text", "");
    desk.tap(beside);
    EXPECT_TRUE(form.panel->isPanelClosing());
}

TEST(Panels, askBeforeTypedTextIsLost)
{
    Desk desk;
    OpenedPanel form(desk, R"(Input { objectName: "name"; readonly property bool holdsInput: text })");
    desk.type("Livia");
    const ui::Action exits[] = {
        [&] { desk.press(Qt::Key_Escape); },
        [&] { ui::Button(form.child("btnExit")).press(); },
        [&] {
            for (int press = 0; press < 2; ++press) {  // the second press doesn't ask again
                QCloseEvent close;
                QCoreApplication::sendEvent(&desk.view, &close);
                EXPECT_FALSE(close.isAccepted());
            }
        },
    };
    for (const auto& leave : exits) {
        leave();
        auto* question = desk.canvas.find<ui::BehaviourQuestionPanel>();
        ASSERT_TRUE(question);
        EXPECT_FALSE(form.panel->isPanelClosing());
        question->DestroyPanel();
        EXPECT_FALSE(desk.canvas.find<ui::BehaviourQuestionPanel>());
    }
    form.child("name").set("text", "");
    desk.press(Qt::Key_Escape);
    EXPECT_TRUE(form.panel->isPanelClosing());
    EXPECT_FALSE(desk.canvas.find<ui::BehaviourQuestionPanel>());
}

TEST(WorldsEnd, allowsReadingAndClosing)
{
    Desk desk;
    desk.client.user.isWorldEnded = true;
    OpenedPanel alliance(desk, R"(
        Tab { objectName: "tab"; text: "Members"; onClicked: panel.pressed += "tab " }
        Button { objectName: "btnEvict"; y: 100; onClicked: panel.pressed += "evict " }
        Rows {
            objectName: "list"
            y: 200; width: 400; height: 300
            model: 50
            onTapped: panel.pressed += "row "
            delegate: ThingRow { width: 300; text: "Livia" }
        })");
    desk.tap(alliance.child("btnEvict"));
    desk.tap(alliance.child("tab"));
    alliance.child("btnEvict").focus();
    desk.press(Qt::Key_Return);

    const ui::Item list = alliance.child("list");
    const auto row = Desk::middleOf(list).toPoint();
    desk.tap(row);
    QTest::mousePress(&desk.view, Qt::LeftButton, {}, row);
    for (int y = 10; y <= 100; y += 10) QTest::mouseMove(&desk.view, row - QPoint(0, y), 10);
    QTest::mouseRelease(&desk.view, Qt::LeftButton, {}, row - QPoint(0, 100));
    EXPECT_GT(list.value("contentY").toDouble(), 50);  // the list has scrolled
    EXPECT_EQ(alliance.pressed(), "tab ");

    int answered = 0;
    auto& question = ui::CreateQuestionPanel(
        desk.canvas, {.heading = "Leave the world?", .answers = {{"Yes", [&] { ++answered; }}}});
    ASSERT_TRUE(waitUntilOpen(question));
    desk.tap(answerOf(question));
    EXPECT_EQ(answered, 1);
    desk.tap(alliance.child("btnExit"));
    EXPECT_TRUE(alliance.panel->isPanelClosing());
    const OpenedPanel profile(desk, "");
    desk.press(Qt::Key_Escape);
    EXPECT_TRUE(profile.panel->isPanelClosing());
}

}

#include "ui/Dialogs.h"
#include "ui/RichText.h"
#include "ui/Stacking.h"
#include "ui/Templates.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/panels/BehaviourMessageQueuePanel.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Messages.h"
#include "ui/ways/Login.h"

#include <QTemporaryDir>

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {

/// Looks up children that its template lacks: there is no txtNone, and txtCounter isn't a slider.
class PanelWithWrongChildren : public ui::Panel<"ui/BehaviourMessageQueuePanel"> {
public:
    using Panel::Panel;
    void Init()
    {
        m_label.setText("x");
        m_slider.onMove([](double) {});
        m_slider.tween("x", 1, 1s);
    }

private:
    Label m_label{content, "txtNone"};
    Slider m_slider{content, "txtCounter"};
};

struct CityPanel : ui::Panel<"ui/BehaviourMessageQueuePanel"> {
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
};

struct MapPanel : ui::Panel<"ui/BehaviourMessageQueuePanel"> {
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard, SceneKind::Empire};
};

/// A part of another panel, with a popup of its own.
struct Page : ui::Panel<"ui/BehaviourMessageQueuePanel"> {
    using Panel::Panel;
    bool hasPopup = true;
    bool ClosePopup() override { return std::exchange(hasPopup, false); }
};

constexpr bool kInstantly = true;  // for the loading screen

/// Compiled templates of the last version would crash, since the classes that they use have changed.
TEST(Panels, aNewVersionDeletesOldCompiledTemplates)
{
    const QTemporaryDir folder;
    const fs::path program = folder.path().toStdString();
    fs::create_directories(program / "ui/controls");
    fs::create_directories(program / "screens/city");
    const fs::path button = program / "ui/controls/Button.qml";
    const fs::path panel = program / "screens/city/PnlBuild.qml";
    const fs::path compiled = program / "cache/PnlBuild.qmlc";
    const auto createFile = [](const fs::path& file) { const std::ofstream stream(file); };
    createFile(button);
    createFile(panel);
    const auto start = [&] { ui::deleteOldCompiledTemplates(folder.filePath("cache"), program); };
    start();
    createFile(compiled);
    start();
    EXPECT_TRUE(fs::exists(compiled));
    fs::last_write_time(button, fs::last_write_time(button) + 1s);
    start();
    EXPECT_FALSE(fs::exists(compiled));
}

TEST(Panels, missingChildrenAreLoggedOnceAndIgnored)
{
    Desk desk;
    desk.canvas.open<PanelWithWrongChildren>();
    QTest::qWait(1);  // missing children are collected and logged afterwards
    EXPECT_THAT(desk.warnings,
                testing::HasSubstr("ui/BehaviourMessageQueuePanel lacks: txtNone, txtCounter (has no moved())\n"));
}

TEST(Panels, canBeDestroyedByTheirOwnButton)
{
    Desk desk;
    int numMarches = 0;
    int numRefusals = 0;
    auto* question = &ui::CreateQuestionPanel(
        desk.canvas, {.heading = "March?",
                      .answers = {{"Yes", [&] { ++numMarches; }},
                                  {.text = "Stay", .action = [&] { ++numRefusals; }, .staysOpen = true}}});
    const auto watch = question->lifetime.watch();
    ASSERT_TRUE(waitUntilOpen(*question));
    desk.tap(answerOf(*question, 1));
    EXPECT_EQ(numRefusals, 1);
    EXPECT_TRUE(desk.canvas.find<ui::BehaviourQuestionPanel>());
    desk.touch(answerOf(*question));
    EXPECT_EQ(numMarches, 1);
    EXPECT_FALSE(desk.canvas.find<ui::BehaviourQuestionPanel>());
    EXPECT_TRUE(watch.isOver());  // late replies are ignored

    question = &ui::CreateQuestionPanel(desk.canvas, {});
    EXPECT_EQ(desk.canvas.find<ui::BehaviourQuestionPanel>(), question);
    EXPECT_EQ(desk.warnings, "");
}

TEST(Panels, canOpenAgainWhileTheyFadeAway)
{
    Desk desk;
    auto& closing = desk.canvas.openOnce<MapPanel>();
    EXPECT_EQ(&desk.canvas.openOnce<MapPanel>(), &closing);
    QPointer<MapPanel> fading(&closing);
    closing.FadeAwayAndDestroyPanel();
    desk.canvas.openOnce<MapPanel>();
    EXPECT_TRUE(waitFor([&] { return !fading; }));
    EXPECT_TRUE(desk.canvas.find<MapPanel>());
}

TEST(Panels, gainsForADeletedCounterAreIgnored)
{
    Desk desk;
    const ui::Item counter = desk.add("import QtQuick; Item { width: 9; height: 9 }");
    int counted = 0;
    desk.canvas.flights().counterOf = [&](Commodities) {
        return ui::CommodityParticleManager::Counter{counter, [&](int amount) { counted += amount; }};
    };
    constexpr int kCoins = 5;
    const auto collect = [&] { desk.canvas.flights().GoToUIAnimation(Commodities::fakeCoin, kCoins, {100, 100}); };
    const auto hasLanded = [&] { return !desk.canvas.flights().isAnyFlyingToCounter(); };
    collect();
    EXPECT_FALSE(hasLanded());
    EXPECT_TRUE(waitFor(hasLanded));
    EXPECT_EQ(counted, kCoins);
    collect();
    EXPECT_FALSE(hasLanded());
    delete counter.get();
    EXPECT_TRUE(waitFor(hasLanded));
    EXPECT_EQ(counted, kCoins);
}

TEST(Panels, returnGivesTheHarmlessAnswer)
{
    Desk desk;
    std::string given;
    const auto answering = [&given](const char* word) { return [&given, word] { given = word; }; };
    const struct {
        std::vector<ui::Answer> answers;
        const char* expected;  // "closed": Return has closed the question
    } cases[] = {
        {{{.text = "Demolish", .isDangerous = true}, {"Leave it"}}, "closed"},
        {{{"Move", answering("move")}, {"Cancel"}}, "closed"},
        {{{.text = "Show me", .action = answering("show"), .staysOpen = true, .costsNothing = true}, {"Cancel"}},
         "show"},
        {{{"Sell", answering("sell")}, {"Give away", answering("give")}}, ""},  // neither is harmless
    };
    for (const auto& [answers, expected] : cases) {
        given.clear();
        QPointer<ui::BehaviourQuestionPanel> question(&ui::CreateQuestionPanel(
            desk.canvas, {.heading = "Well?", .answers = answers, .exitAction = answering("closed")}));
        desk.press(Qt::Key_Return);
        EXPECT_EQ(given, "") << "the panel is still opening";
        ASSERT_TRUE(waitUntilOpen(*question));
        desk.press(Qt::Key_Return);
        EXPECT_EQ(given, expected);
        if (question) question->DestroyPanel();
        QTest::qWait(kNoDoubleTap);  // a question that opens sooner would ignore the next Return
    }
    ui::CreateInformationPanel(desk.canvas, "News", "The road is open.", answering("read"));
    ASSERT_TRUE(waitFor([&] {
        desk.press(Qt::Key_Return);
        return given == "read";
    }));
}

TEST(Panels, haveButtonsOnTheirEdge)
{
    Desk desk;
    auto& panel = ui::CreateQuestionPanel(desk.canvas, {.heading = "Mail"});
    int written = 0;
    QString page;
    panel.AddButtonToSide("Mail", [&] { ++written; });
    for (const char* name : {"Alliance", "City"})
        panel.AddToggleButtonToSide(name, [&page, name](bool isOn) {
            if (isOn) page = name;
        });
    ASSERT_TRUE(waitUntilOpen(panel));
    desk.tap(panel.GetButtonFromSide("Mail"));
    desk.tap(panel.GetToggleButtonFromSide("Alliance"));
    desk.tap(panel.GetToggleButtonFromSide("City"));
    EXPECT_EQ(written, 1);
    EXPECT_EQ(page, "City");
    EXPECT_FALSE(panel.GetToggleButtonFromSide("Alliance").isOn());  // only one toggle is on
    panel.GetToggleButtonFromSide("Alliance").setBubble("3");
    EXPECT_EQ(desk.warnings, "");
}

TEST(Panels, blockTheMapUntilTheLastOneCloses)
{
    Desk desk;
    const auto isMapBlocked = [&] { return desk.canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone(); };
    auto& first = ui::CreateQuestionPanel(desk.canvas, {});
    auto& second = ui::CreateQuestionPanel(desk.canvas, {});
    ui::ShowError(desk.canvas, "Too little stone");  // a short message doesn't block the map
    first.DestroyPanel();
    EXPECT_TRUE(isMapBlocked());
    second.FadeAwayAndDestroyPanel();
    EXPECT_FALSE(isMapBlocked());
}

TEST(Controls, showTheirHintWhenThePointerRests)
{
    Desk desk;
    // An animation redraws the window all the time, as in a city. The pointer counts as resting nevertheless.
    desk.add("import QtQuick; Rectangle { width: 9; height: 9; NumberAnimation on x { to: 900; duration: 9000 } }");
    const ui::Item medal = desk.add("import Rome; Medal { x: 200; y: 200; size: 80; hint: 'A road leads to it' }");
    const auto isExplained = [&] { return desk.hintOwner() != nullptr; };
    desk.pointAt(QPointF(10, 10));
    desk.pointAt(medal);
    EXPECT_FALSE(isExplained());
    EXPECT_TRUE(waitFor(isExplained));
    ui::ShowError(desk.canvas, "Too little stone");  // a message hides the hint
    EXPECT_FALSE(isExplained());
}

TEST(Controls, showWhyTheyAreDisabledWhenThePointerRests)
{
    Desk desk;
    const ui::Item button =
        desk.add("import Rome; PriceButton { x: 200; y: 200; text: 'March'; reason: 'You have no legion' }");
    desk.pointAt(QPointF(10, 10));
    desk.pointAt(button);
    ASSERT_TRUE(waitFor([&] { return desk.hintOwner() != nullptr; }));
    EXPECT_EQ(desk.hintOwner()->property("text").toString(), "You have no legion");
}

TEST(Panels, administratorsCanHideThemForScreenshots)
{
    Desk desk;
    std::vector<bool> changes;
    desk.canvas.cinematicModeChanged = [&](bool isOn) { changes.push_back(isOn); };
    auto& panel = ui::CreateQuestionPanel(desk.canvas, {});
    desk.press(Qt::Key_F8);
    EXPECT_TRUE(panel.fader().isVisible());  // only administrators can hide the panels
    desk.client.user.accountStatus = 1;      // an administrator
    desk.press(Qt::Key_F8);
    EXPECT_FALSE(panel.fader().isVisible());
    desk.press(Qt::Key_Escape);
    EXPECT_TRUE(panel.fader().isVisible());
    EXPECT_THAT(changes, testing::ElementsAre(true, false));
}

TEST(Panels, escapeClosesTheTopmostOne)
{
    Desk desk;
    int settings = 0;
    desk.canvas.to<ui::ways::Login>().OpenSettingsPanel = [&] { ++settings; };
    ui::CreateInformationPanel(desk.canvas, "News", "First");
    auto& question = ui::CreateQuestionPanel(desk.canvas, {});
    const ui::Item menu = desk.add(R"(import QtQuick; import Rome
            Item {
                property bool isOpen: true
                function fold() { isOpen = false }
                Component.onCompleted: Style.overlay.noteUnfolded(this)
            })");
    const auto isOpen = [&] { return menu.value("isOpen").toBool(); };

    desk.press(Qt::Key_Escape);
    EXPECT_FALSE(isOpen());  // first the menu closes
    EXPECT_FALSE(question.isDestroyed());
    desk.press(Qt::Key_Escape);
    EXPECT_FALSE(desk.canvas.find<ui::BehaviourQuestionPanel>());  // then the question above the news
    auto& news = *desk.canvas.find<ui::BehaviourInformationPanel>();
    EXPECT_FALSE(news.isPanelClosing());
    const auto& page = desk.canvas.openIn<Page>(&news.fader());
    desk.press(Qt::Key_Escape);
    EXPECT_FALSE(page.hasPopup);  // then the popup within the panel's page
    EXPECT_FALSE(news.isPanelClosing());
    desk.canvas.closeIn(&news.fader());
    desk.press(Qt::Key_Escape);
    EXPECT_TRUE(news.isPanelClosing());
    EXPECT_EQ(settings, 0);
    desk.press(Qt::Key_Escape);
    EXPECT_EQ(settings, 1);
}

TEST(Panels, closeWhenAnotherSceneOpens)
{
    Desk desk;
    const auto open = [&] {
        desk.canvas.open<CityPanel>();
        desk.canvas.open<MapPanel>();
        ui::CreateInformationPanel(desk.canvas, "News", "First");
        ui::ShowError(desk.canvas, "Too little stone");
    };
    const struct {
        SceneKind next;
        bool isCityPanelOpen;
        bool isMapPanelOpen;
        bool isNewsOpen;
    } cases[] = {
        {SceneKind::Shard, false, true, true},  // the next scene is another city
        {SceneKind::Empire, false, true, true},
        {SceneKind::Battle, false, false, true},
        {SceneKind::Login, false, false, false},
    };
    for (const auto& [next, isCityPanelOpen, isMapPanelOpen, isNewsOpen] : cases) {
        open();
        desk.client.scenes.switched(next);
        EXPECT_EQ(desk.canvas.find<CityPanel>() != nullptr, isCityPanelOpen) << nameOf(next);
        EXPECT_EQ(desk.canvas.find<MapPanel>() != nullptr, isMapPanelOpen) << nameOf(next);
        EXPECT_EQ(desk.canvas.find<ui::BehaviourInformationPanel>() != nullptr, isNewsOpen) << nameOf(next);
        EXPECT_TRUE(desk.canvas.find<ui::BehaviourTooltipFloat>());
        desk.client.scenes.switched(SceneKind::Login);
    }
}

TEST(Panels, aQuestionClosesWithItsPanel)
{
    Desk desk;
    ui::CreateQuestionPanel(desk.canvas.open<CityPanel>(), {.heading = "Resign?"});
    desk.client.scenes.switched(SceneKind::Shard);  // the player is moved to another city
    EXPECT_FALSE(desk.canvas.find<ui::BehaviourQuestionPanel>());
}

TEST(Panels, tapsAreIgnoredWhileAPanelOpens)
{
    Desk desk;
    auto& question = ui::CreateQuestionPanel(desk.canvas, {});
    QPointer<ui::BehaviourQuestionPanel> panel(&question);
    desk.tap(QPointF(5, 5));  // while the panel is still opening
    desk.tap(ui::Item(&question.fader(), "mainPanel/Content/btnExit"));
    ASSERT_TRUE(waitFor([&] { return !panel || !panel->isPanelOpening(); }));
    ASSERT_TRUE(panel);
    desk.tap(QPointF(5, 5));
    EXPECT_TRUE(waitFor([&] { return !panel; }));
}

TEST(Panels, tweensAndWaitsEndWithTheirItem)
{
    Desk desk;
    QStringList finished;
    bool hasWaited = false;
    const ui::Item item = desk.add("import QtQuick; Item {}");
    item.after(0s, [&] { hasWaited = true; });
    EXPECT_FALSE(hasWaited) << "the window can be redrawn before";
    item.tween("x", 10, 0.02s, [&] { finished << "replaced"; });
    item.tween("x", 20, 0.02s, [&] { finished << "kept"; });
    EXPECT_TRUE(waitFor([&] { return hasWaited && !finished.isEmpty(); }));
    EXPECT_EQ(finished, QStringList("kept"));
    item.tween("x", 0, 0.02s, [&] { finished << "late"; });
    item.after(0.02s, [&] { finished << "late"; });
    delete item.get();
    QTest::qWait(60);
    EXPECT_EQ(finished, QStringList("kept"));
}

TEST(Panels, theLoadingScreenRunsEachActionOnceAndDelaysNews)
{
    Desk desk;
    auto& cover = desk.canvas.openOnce<ui::BehaviourLoadingScreen>();
    int changed = 0;
    cover.Show(true, [&] { ++changed; });
    EXPECT_EQ(changed, 0);
    EXPECT_TRUE(waitFor([&] { return changed == 1; }));
    cover.Show(true, [&] { ++changed; });
    EXPECT_EQ(changed, 2) << "at once, as the screen is covered already";
    for (int i = 0; i < 2; ++i) desk.canvas.news.tell("The hut has fallen.");
    EXPECT_EQ(messageText(desk.canvas), "") << "the loading screen would cover it";
    cover.Show(false, {}, kInstantly);
    EXPECT_FALSE(cover.fader().isVisible());
    EXPECT_EQ(messageText(desk.canvas), "The hut has fallen.") << "once";
}

TEST(Panels, coveredNewsIsShownAgain)
{
    Desk desk;
    desk.canvas.news.tell("The hut has fallen.");
    const auto shown = [&] { return isMessageShown(desk.canvas) ? messageText(desk.canvas) : ""; };
    EXPECT_EQ(shown(), "The hut has fallen.");

    auto& question = ui::CreateQuestionPanel(desk.canvas, {});
    EXPECT_EQ(shown(), "") << "it would cover the question";
    question.FadeAwayAndDestroyPanel();
    EXPECT_EQ(shown(), "The hut has fallen.");

    auto& cover = desk.canvas.openOnce<ui::BehaviourLoadingScreen>();
    cover.Show(true, {}, kInstantly);
    EXPECT_EQ(shown(), "") << "the loading screen covers it";
    desk.client.showMessage("Sacred space", "The time is up.", {});
    EXPECT_FALSE(desk.canvas.find<ui::BehaviourInformationPanel>());
    cover.Show(false, {}, kInstantly);
    auto* message = desk.canvas.find<ui::BehaviourInformationPanel>();
    ASSERT_TRUE(message);
    message->FadeAwayAndDestroyPanel();
    EXPECT_EQ(shown(), "The hut has fallen.");

    ui::ShowNote(desk.canvas, "Too little stone", ui::NotePlace::MiddleOfScreen, 0.01s);
    EXPECT_EQ(shown(), "Too little stone");
    EXPECT_TRUE(waitFor([&] { return shown() == "The hut has fallen."; }));

    cover.Show(true, {}, kInstantly);
    desk.client.scenes.switched(SceneKind::Login);
    cover.Show(false, {}, kInstantly);
    EXPECT_EQ(shown(), "") << "it was for the player who has left";
}

TEST(Panels, newsToldAgainIsShownOnce)
{
    Desk desk;
    auto& cover = desk.canvas.openOnce<ui::BehaviourLoadingScreen>();
    desk.canvas.news.tell("New mail.\nThe hut has fallen.");
    desk.canvas.news.tell("New mail.");  // waits for the end of the first message
    cover.Show(true, {}, kInstantly);    // the first message waits again, too
    cover.Show(false, {}, kInstantly);
    EXPECT_EQ(messageText(desk.canvas), "New mail.\nThe hut has fallen.");
}

TEST(Panels, newsOfACityIsntShownInTheNext)
{
    Desk desk;
    auto& cover = desk.canvas.openOnce<ui::BehaviourLoadingScreen>();
    desk.client.game.PlayingShardID = 1;
    desk.canvas.news.tell("New mail.");
    desk.canvas.news.tellOfCity("The hut has fallen.");  // both are shown, but not long enough to be read
    cover.Show(true, {}, kInstantly);
    desk.client.game.PlayingShardID = 2;
    cover.Show(false, {}, kInstantly);
    EXPECT_EQ(messageText(desk.canvas), "New mail.");
}

TEST(Panels, newsWaitsForARefusal)
{
    Desk desk;
    ui::ShowError(desk.canvas, "Enemies hold your legion.", ui::NotePlace::MiddleOfScreen, 0.05s);
    desk.canvas.news.tell("A new hut.");
    EXPECT_EQ(messageText(desk.canvas), "Enemies hold your legion.");
    EXPECT_TRUE(waitFor([&] { return messageText(desk.canvas) == "A new hut."; }));
}

TEST(Panels, messagesStayWithinTheWindow)
{
    Desk desk(nullptr, {844, 390});
    desk.canvas.SetUIScale(1.3);
    desk.pointAt(QPointF(840, 5));  // the message appears at the pointer
    ui::ShowError(desk.canvas, QString("A very long word of warning ").repeated(8));
    const ui::Label toast(&desk.canvas.find<ui::BehaviourTooltipFloat>()->fader(), "words");
    const auto area = toast.get()->mapRectToScene(toast.get()->boundingRect());
    EXPECT_TRUE(QRectF(0, 0, 844, 390).contains(area)) << area.x() << " " << area.width();
}

TEST(Panels, messagesDontCoverAQuestionThatOpensAfterwards)
{
    Desk desk;
    const auto& question = ui::CreateQuestionPanel(desk.canvas, {.message = "Buy it?", .answers = ui::yesOrNo({})});
    const ui::Item frame(&question.fader(), "mainPanel");
    QTest::qWait(300);  // until the question has its place
    desk.pointAt(frame);
    ui::ShowError(desk.canvas, "You have as many of these as you may build here.");
    const ui::Item toast(&desk.canvas.find<ui::BehaviourTooltipFloat>()->fader(), "words");
    ui::CreateQuestionPanel(desk.canvas, {.message = "Buy another?", .answers = ui::yesOrNo({})});
    EXPECT_TRUE(waitFor([&] { return desk.canvas.areaOf(toast).bottom() < desk.canvas.areaOf(frame).top(); }));
}

TEST(Fader, decidesWhichItemGetsTheTap)
{
    const struct {
        const char* outer;
        const char* inner;
        const char* tapped;  // empty: the tap has no effect
    } cases[] = {
        {"", "", "button"},
        {"interactable: false", "", ""},
        {"blocksInput: false", "", "map"},
        {"", "blocksInput: false", "map"},
        {"", "interactable: false", ""},
        {"interactable: false", "ignoresParents: true", "button"},
        {"interactable: false", "ignoresParents: true; interactable: false", ""},
    };
    Desk desk;
    for (const auto& [outer, inner, tapped] : cases) {
        const auto scene = desk.add(QString(R"(import QtQuick; import Rome
            Item {
                id: scene; width: 400; height: 400; property string tapped
                MouseArea { anchors.fill: parent; onClicked: scene.tapped += "map"; onWheel: scene.tapped += "map" }
                Fader {
                    anchors.fill: parent; %1
                    Fader {
                        anchors.fill: parent; %2
                        Button {
                            width: 200; height: 200; objectName: "button"
                            onClicked: scene.tapped += "button"
                            MouseArea {
                                anchors.fill: parent
                                acceptedButtons: Qt.NoButton
                                onWheel: scene.tapped += "button"
                            }
                        }
                    }
                }
            })")
                                        .arg(outer, inner)
                                        .toUtf8()
                                        .constData());
        // Not where the touch below is: its time is the real one, so it could count as the first of a double tap.
        desk.tap(QPointF(50, 50));
        EXPECT_EQ(scene.value("tapped").toString().toStdString(), tapped) << outer << " / " << inner;
        if (outer == std::string_view("blocksInput: false")) {
            desk.touch(ui::Item(scene, "button"));
            EXPECT_EQ(scene.value("tapped").toString(), "mapmap") << "touches are treated like clicks";
            desk.scrollDown(ui::Item(scene, "button"));
            EXPECT_EQ(scene.value("tapped").toString(), "mapmapmap") << "the mouse wheel, too";
        }
        delete scene.get();
    }
}

/// Stacking.cpp lists panels by name. One whose name is misspelt there would open below all others.
TEST(Panels, eachListedPanelHasATemplate)
{
    for (const std::string_view name : ui::listedPanels()) EXPECT_TRUE(ui::isTemplate(name)) << name;
}

/// Qt elides only plain text. Players' texts are plain even if they contain a "<".
TEST(Labels, elideTextsByPlayers)
{
    Desk desk;
    const ui::Item label = desk.add("import QtQuick; import Rome; Label { width: 120; elide: Text.ElideRight }");
    const auto isPlainText = [&label] { return label.value("textFormat").toInt() == Qt::PlainText; };
    label.set("markup", escaped(QString("I <3 the docks of Ostia")));
    EXPECT_TRUE(isPlainText());
    label.set("markup", "<b>I love</b> the docks of Ostia");
    EXPECT_FALSE(isPlainText());
}

}

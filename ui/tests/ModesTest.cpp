#include "ui/Dialogs.h"
#include "ui/ViewsSeen.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Desk.h"
#include "ui/ways/Login.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

using Log = std::vector<std::string>;

struct TestMode : ui::MapMode {
    TestMode(Log& log, std::string name, bool mayBegin = true) : log(log), name(std::move(name)), mayBegin(mayBegin) {}
    bool begin() override
    {
        log.push_back(name + " begins");
        return mayBegin;
    }
    bool tap(QPointF) override
    {
        log.push_back(name + " tapped");
        return true;
    }
    void stepBack() override { log.push_back(name + " steps back"); }
    void end() override { log.push_back(name + " ends"); }

    Log& log;
    std::string name;
    bool mayBegin;
};

TEST(MapModes, onlyOneIsActive)
{
    Log log;
    ui::MapModes modes;
    int changes = 0;
    QObject::connect(&modes, &ui::MapModes::changed, [&] { ++changes; });
    const ui::MapMode* first = modes.begin<TestMode>(log, "well");
    EXPECT_TRUE(modes.begin<TestMode>(log, "road"));
    modes.end(first);  // this mode has ended already
    EXPECT_TRUE(modes.as<TestMode>());
    EXPECT_FALSE(modes.begin<TestMode>(log, "moat", /*mayBegin=*/false));
    EXPECT_FALSE(modes.current());
    modes.end();  // there is nothing to end
    EXPECT_THAT(log, ElementsAre("well begins", "well ends", "road begins", "road ends", "moat begins", "moat ends"));
    EXPECT_EQ(changes, 3);  // one for each begin(), although the third mode has refused
}

TEST(Escape, closesMenuViewPanelAndModeInThisOrder)
{
    Desk desk;
    Log log;
    int settings = 0;  // how often the settings were opened
    desk.canvas.to<ui::ways::Login>().OpenSettingsPanel = [&] { ++settings; };

    desk.canvas.modes.begin<TestMode>(log, "well");
    auto& panel = ui::CreateQuestionPanel(desk.canvas, {.heading = "Barbarians", .answers = {{"Yes"}}});
    const ui::Item menu = desk.add("import Rome; Choice { width: 300; options: ['Ostia', 'Caere'] }");
    enum class View { List, Letter } shown{};
    ui::ViewsSeen<View> views(panel, [&](View view) { shown = view; });
    views.show(View::List);
    views.show(View::Letter);
    EXPECT_TRUE(waitUntilOpen(panel));
    desk.tap(menu);

    desk.press(Qt::Key_Escape);  // closes the menu
    EXPECT_EQ(shown, View::Letter);
    desk.press(Qt::Key_Escape);  // returns to the last view
    EXPECT_EQ(shown, View::List);
    EXPECT_FALSE(panel.isDestroyed());
    desk.press(Qt::Key_Escape);  // closes the panel
    EXPECT_FALSE(desk.canvas.find<ui::BehaviourQuestionPanel>());
    // A page closes before the mode steps back, even if the map can be used beside it. Otherwise Escape would take back
    // the roads that the player has drawn.
    auto& page = ui::CreateQuestionPanel(desk.canvas, {});
    page.fader().setProperty("shade", -1);  // below 0 the map can be used
    desk.press(Qt::Key_Escape);
    EXPECT_FALSE(desk.canvas.findOpen<ui::BehaviourQuestionPanel>());
    EXPECT_THAT(log, ElementsAre("well begins"));
    desk.press(Qt::Key_Escape);  // lets the map's mode step back
    EXPECT_THAT(log, ElementsAre("well begins", "well steps back"));
    desk.canvas.modes.end();
    EXPECT_EQ(settings, 0);
    desk.press(Qt::Key_Escape);
    EXPECT_EQ(settings, 1);
}

TEST(ViewsSeen, areLeftInReverseOrder)
{
    Desk desk;
    auto& panel = ui::CreateQuestionPanel(desk.canvas, {});
    const ui::Button back(&panel.fader(), "mainPanel/Content/btnBack");
    std::string shown;
    ui::ViewsSeen<char> views(panel, [&](char view) { shown += view; });
    const auto canGoBack = [&] { return back.isShown(); };
    views.show('A');
    EXPECT_FALSE(canGoBack());
    views.show('B');
    views.show('B');
    views.show('C');
    views.goBack();
    views.goBack();
    EXPECT_EQ(shown, "ABBCBA");
    EXPECT_FALSE(canGoBack());

    views.show('B');
    views.show('C', /*andRemember=*/false);
    EXPECT_TRUE(canGoBack());
    views.goBack();
    EXPECT_EQ(shown.back(), 'A');
    views.show('B');
    views.forget();
    EXPECT_FALSE(canGoBack());
}

}

#include "base/Find.h"
#include "base/Resources.h"
#include "screens/tests/FullDesk.h"
#include "tools/gallery/SmallWorld.h"
#include "ui/Samples.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

namespace fs = std::filesystem;

namespace {

/// Returns the names of all QML files that have a class.
std::set<std::string> everyPanel()
{
    std::set<std::string> panels;
    for (const char* folder : {"screens", "ui/panels"})
        for (const fs::path& file : fs::recursive_directory_iterator(Resources::programFolder() / folder))
            if (file.extension() == ".qml" && fs::exists(fs::path(file).replace_extension(".h")))
                panels.insert(file.stem());
    return panels;
}

/// Collects the names of the buttons that the player can press, from this item down.
void collectButtons(QQuickItem& item, const std::string& path, std::map<QQuickItem*, std::string>& buttons)
{
    if (!item.isVisible() || !item.isEnabled()) return;
    const std::string name = path + "/" + item.objectName().toStdString();
    if (item.inherits("QQuickAbstractButton")) buttons[&item] = name;
    for (QQuickItem* child : item.childItems()) collectButtons(*child, name, buttons);
}

/// Returns the exit buttons that lie beyond the window's edge, where nobody can tap them.
std::vector<std::string> exitsOutOfReach(const Desk& desk)
{
    std::map<QQuickItem*, std::string> buttons;
    collectButtons(*desk.view.contentItem(), {}, buttons);
    std::vector<std::string> outOfReach;
    for (const auto& [button, name] : buttons)
        if (name.ends_with("/btnExit") && !desk.view.contentItem()->contains(Desk::middleOf(button)))
            outOfReach.push_back(name);
    return outOfReach;
}

/// Returns the buttons that are replaced after notices, although nothing has changed. A replaced button loses the
/// tap that is under way, and the keyboard's focus.
std::set<std::string> buttonsReplacedAfterNotices(Desk& desk)
{
    const auto spreadNews = [&desk] {
        // CityShown isn't news: it opens another city.
        for (const Topic topic : allBetween(Topic::City, Topic::Loading))
            if (topic != Topic::CityShown) desk.client.notices.changed(topic);
        desk.client.notices.deliver();
        QTest::qWait(1);
    };
    spreadNews();  // the sample may have changed the game after opening its panel
    std::map<QQuickItem*, std::string> buttons;
    collectButtons(*desk.view.contentItem(), {}, buttons);
    std::set<std::string> replaced;
    QObject watch;
    for (const auto& [button, name] : buttons)
        QObject::connect(button, &QObject::destroyed, &watch, [&replaced, name] { replaced.insert(name); });
    spreadNews();
    return replaced;
}

/// Opens each panel with its sample data, in a desktop's and in a phone's window. Any warning is a fault: a missing
/// child or picture, and all messages of Qt about QML files. Notices that change nothing must leave the buttons alone.
struct Screens : testing::TestWithParam<QSize> {};
bool isDesktop(QSize window) { return window.width() > 1000; }
INSTANTIATE_TEST_SUITE_P(, Screens, testing::Values(QSize(1920, 1080), QSize(844, 390)),
                         [](const auto& size) { return isDesktop(size.param) ? "OnADesktop" : "OnAPhone"; });

TEST_P(Screens, everyPanelOpensWithoutWarnings)
{
    ui::Samples samples;
    ui::addSamples(samples);
    const std::set<std::string> panels = everyPanel();
    std::set<std::string> shownPanels;
    const Resources& resources = Resources::ofProgram();
    SmallWorld game(resources);
    FullDesk desk(&game.player.client, GetParam());
    for (const auto& sample : samples.all) {
        SCOPED_TRACE(sample.name);
        desk.warnings.clear();
        sample.show(desk.canvas);
        for (const auto& name : panels)
            if (desk.canvas.find(name)) shownPanels.insert(name);
        desk.view.grabWindow();
        QTest::qWait(1);
        EXPECT_THAT(exitsOutOfReach(desk), testing::IsEmpty());
        // Once is enough, as a phone shows the same panels.
        if (isDesktop(GetParam())) { EXPECT_THAT(buttonsReplacedAfterNotices(desk), testing::IsEmpty()); }
        EXPECT_EQ(desk.warnings, "");
        desk.canvas.closePanelsOfOtherScenes(SceneKind::Login);  // as if the player logged out
        QTest::qWait(1);
    }
    EXPECT_GT(panels.size(), 20);
    for (const auto& name : panels) EXPECT_TRUE(shownPanels.contains(name)) << name << " has no sample";
}

/// Panels that don't fit into a low window are drawn smaller. Their smallest letters must remain readable.
TEST(APhone, showsLettersLargeEnoughToRead)
{
    ui::Samples samples;
    ui::addSamples(samples);
    SmallWorld game(Resources::ofProgram());
    FullDesk desk(&game.player.client, {844, 390});
    const struct {
        const char* sample;
        const char* panel;
        const char* part;
        int letters;  // height of the smallest, in units
    } cases[] = {{"Building, palace", "PnlBuildingSelectOptions", "mainPanel", 23},
                 {"Building, producer", "PnlBuildingSelectOptions", "mainPanel", 23},
                 {"PnlBattleMap, defeat", "PnlBattleMap", "BattleEndPanel/center", 21},
                 {"PnlGloryRoundWinners", "PnlGloryRoundWinners", "mainPanel", 23},
                 {"PnlLogin, new account", "PnlLogin", "create", 23},
                 {"SenateGodsPanel", "SenateGodsPanel", "mainPanel", 21},
                 {"SenateTutorialPanel, 2", "SenateTutorialPanel", "mainPanel", 23},
                 {"SubPnlBarracks", "SubPnlBarracks", "mainPanel", 23}};
    for (const auto& [name, panelName, partName, letters] : cases) {
        SCOPED_TRACE(name);
        const auto* sample = findIn(samples.all, name, &ui::Samples::Sample::name);
        ASSERT_TRUE(sample);
        sample->show(desk.canvas);
        const auto* panel = desk.canvas.find(panelName);
        ASSERT_TRUE(panel && waitUntilOpen(*panel));
        const ui::Item part(&panel->fader(), partName);
        EXPECT_GT(part.get()->mapRectToScene({0, 0, 1, double(letters)}).height(), 9.5);
        desk.canvas.closePanelsOfOtherScenes(SceneKind::Login);  // as if the player logged out
        QTest::qWait(1);
    }
}

}

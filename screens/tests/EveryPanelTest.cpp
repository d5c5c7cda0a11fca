#include "base/Resources.h"
#include "client/tests/LocalGame.h"
#include "loc/LocalizationManager.h"
#include "ui/Families.h"
#include "ui/Reach.h"
#include "ui/Samples.h"
#include "ui/tests/Desk.h"
#include "ui/tests/QtWords.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

namespace fs = std::filesystem;

namespace {

/// A player in a city of a small world, as the panels' samples want one.
struct SampleGame {
    SampleGame()
    {
        world.tick();  // she gets her forum
        player.update();
    }

    FakeClock clock;
    World world{DateTime::fromText("2030-01-01T00:00:00Z").value()};
    const Resources resources{Resources::defaultFolder()};
    LocalPlayer player{world, clock, "Aurelia", setup()};

private:
    ClientSetup setup() const
    {
        ClientSetup setup;
        setup.resources = &resources;
        return setup;
    }
};

/// Every template with a class beside it, by its name in `ui::UICanvasManager::find`.
std::set<std::string> everyPanel()
{
    std::set<std::string> panels;
    for (const char* folder : {"screens", "ui/panels"})
        for (fs::path file : fs::recursive_directory_iterator(Resources::programFolder() / folder))
            if (file.extension() == ".qml" && fs::exists(file.replace_extension(".h"))) panels.insert(file.stem());
    return panels;
}

}

// Opens each with its sample data, in a wide window and in that of a phone. A child that its class asks for and doesn't
// find, a picture that is missing and whatever Qt has to say about a template are faults.
TEST(Screens, EveryPanelOpensWithoutAWord)
{
    ui::Samples samples;
    ui::addSamples(samples);
    const std::set<std::string> panels = everyPanel();
    std::set<std::string> shown;
    for (const QSize size : {QSize(1920, 1080), QSize(844, 390)}) {
        SampleGame game;
        Desk desk(size, &game.player.client);
        LocalizationManager::loadLocalizations(desk.assets, desk.settings);
        ui::registerFamilies(desk.canvas);
        for (const auto& sample : samples.all) {
            SCOPED_TRACE(sample.name);
            desk.said.clear();
            sample.show(desk.canvas);
            for (const auto& name : panels)
                if (desk.canvas.find(name)) shown.insert(name);
            desk.view.grabWindow();
            QTest::qWait(1);
            EXPECT_EQ(desk.said, "");
            desk.canvas.closePanelsOfOtherScenes(SceneKind::Login);
            QTest::qWait(1);
        }
    }
    EXPECT_GT(panels.size(), 20);
    for (const auto& name : panels) EXPECT_TRUE(shown.contains(name)) << name << " has no sample";
}

// Where Tab leads can be seen, has a ring around it, and is reached by a tap, too.
TEST(Screens, TabShowsWhereItGoes)
{
    ui::Samples samples;
    ui::addSamples(samples);
    const std::set<std::string> panels = everyPanel();
    SampleGame game;
    Desk desk({1280, 720}, &game.player.client);
    LocalizationManager::loadLocalizations(desk.assets, desk.settings);
    ui::registerFamilies(desk.canvas);
    std::set<std::string> faults;
    for (const auto& sample : samples.all) {
        sample.show(desk.canvas);
        for (const auto& name : panels)
            if (auto* panel = desk.canvas.find(name); panel && panel->fader().isVisible()) panel->UnHidePanel(true);
        QTest::qWait(1);
        const QQuickItem* first = nullptr;
        for (int steps = 0; steps < 60; ++steps) {
            QTest::keyClick(&desk.view, Qt::Key_Tab);
            auto* focus = desk.view.activeFocusItem();
            if (!focus || focus == first) break;
            if (!first) first = focus;
            const bool hasRing = focus->inherits("QQuickTextInput") || focus->inherits("QQuickTextEdit") ||
                                 std::ranges::any_of(focus->findChildren<QQuickItem*>(), [](const QQuickItem* ring) {
                                     return ring->property("gap").isValid() && ring->property("shown").toBool();
                                 });
            if (!ui::isWithinReach(*focus) || !hasRing)
                faults.insert(sample.name + ": " + focus->metaObject()->className() + " " +
                              focus->objectName().toStdString() + " " +
                              focus->property("text").toString().toStdString() + (hasRing ? "" : " no ring") +
                              (ui::isWithinReach(*focus) ? "" : " out of reach"));
        }
        desk.canvas.closePanelsOfOtherScenes(SceneKind::Login);
        QTest::qWait(1);
    }
    EXPECT_THAT(faults, testing::IsEmpty());
}

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    logWhatQtSays();
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}

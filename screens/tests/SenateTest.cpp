#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerSenate.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/senate/SenateGodsPanel.h"
#include "screens/senate/SenatePanel.h"
#include "ui/Families.h"
#include "ui/tests/Desk.h"

#include <gtest/gtest.h>

// One button opens and closes the gods, however fast it is tapped.
TEST(SenateScreens, AClosingPanelDoesNotCountForTheNext)
{
    Desk desk;
    ui::registerFamilies(desk.canvas);
    desk.client.user.stats.SV_Senate = true;
    desk.client.senate.senateData.emplace();
    desk.client.scenes.OpenSenateScene();
    auto& hall = *desk.canvas.find<SenatePanel>();
    hall.HideAllPanels();
    for (int taps = 0; taps < 3; ++taps) hall.ShowGodsPanel();
    QTest::qWait(400);  // the one that was closed has faded away
    ASSERT_TRUE(desk.canvas.find<SenateGodsPanel>());
    hall.ShowGodsPanel();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !desk.canvas.find<SenateGodsPanel>(); }));
}

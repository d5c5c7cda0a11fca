/*
 * Times the alliance panel with 5,000 made-up alliances. They are imported straight into the
 * client's model, so no server takes part, and the panel then reads them when it opens, when its
 * pager goes to the end and when a name is looked for.
 */
#include "base/tests/Speed.h"
#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "model/empire/EmpireFile.h"
#include "screens/politics/PnlAlliance.h"
#include "screens/tests/FullDesk.h"
#include "ui/Pager.h"
#include "ui/Search.h"

namespace {

// GoogleTest skips a test with the prefix DISABLED_ unless it is asked to run disabled tests too.
TEST(Speed, DISABLED_thousandsOfAlliances)
{
    FullDesk desk;
    EmpireChanges changes;
    for (int number = 1; number <= 5000; ++number) {
        Alliance& alliance = changes.alliances.emplace_back();
        alliance.AllianceID = number;
        // 7919 and 5003 have no common divisor, so no two names are equal: 1 gives 2916, 2 gives
        // 829.
        const int unsorted = number * 7919 % 5003;  // the panel has to sort the names
        alliance.name = alliance.censoredName = "Friends of number " + std::to_string(unsorted);
        alliance.HouseID = number % 8 == 7 ? -1 : number % 8;  // one of the seven houses, or none
        alliance.NumMembers = 1 + number % 32;
        alliance.Points_TotalRank = number * 31 % 9001;
    }
    importHousesAndAlliances(changes, desk.client.things);
    PnlAlliance* panel = nullptr;
    desk.canvas.open<PnlAlliance>().DestroyPanel();  // loads the QML file, which isn't measured
    measure("5,000 alliances: the panel opens", 50, 1, [&] { panel = &desk.canvas.open<PnlAlliance>(); });
    const ui::Item content(&panel->fader(), "mainPanel/Content");
    const ui::Pager pager(content, "pager");
    measure("5,000 alliances: the last page", 50, 1, [&] { pager.setFirst(4999); });
    const ui::Search search(content, "sideBar/searchbox");
    search.setText("number 42");
    measure("5,000 alliances: a name is looked for", 50, 1, [&] { search.call("asked"); });
    EXPECT_LT(pager.value("count").toInt(), 200);
}

}

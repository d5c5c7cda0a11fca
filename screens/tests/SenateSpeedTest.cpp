/*
 * Measures how long the senate hall takes to open and to zoom while every usable seat has a
 * holder, and checks that it hardly draws when nothing happens. The seats and seals are written
 * into the client before the scene opens, so that the hall finds them there. A counter of swapped
 * frames drives the rest: zooming waits for a new frame at each step, and the check at rest
 * compares two readings of the counter.
 */
#include "base/tests/Speed.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/records/Cities.h"
#include "model/records/ShieldBytes.h"
#include "screens/senate/SenateHall.h"
#include "screens/senate/map/HallView.h"
#include "screens/tests/FullDesk.h"
#include "ui/ways/Hud.h"

#include <cstdio>

namespace {

/// Fills all seats with senators, each with a different seal.
void fillEverySeat(Client& client)
{
    std::vector<TISeals> seals;
    for (const SenateNode& seat : SenateStructure::getAllUseableNodes()) {
        const int number = int(seals.size());
        SenateEmpireData& holder = client.things.senate.seats.emplace_back();
        holder.userID = number > 0 ? 9000 + number : client.user.userID;  // the player has the first seat
        holder.nodeID = seat.nodeID;
        holder.power = number;
        // Seat 45 gets the colours 6 and 3. Remainder and quotient together give back the number,
        // so no two seats share a pair.
        const ShieldDefinition shield{.surroundColour = int16_t(1 + number % 20),
                                      .backgroundColour = int16_t(1 + number / 20)};
        TISeals& seal = seals.emplace_back();
        seal.userID = holder.userID;
        seal.seal = exportToBytes(shield);
    }
    client.user.names.importShardShields(seals);
    client.things.senate.activeGod = SenateGods::Mars;
    setGodActive(client.user, SenateGods::Mars, true);
    // The conditions for entering the senate:
    client.user.rank = 60;
    client.user.movedFromProtected = client.user.stats.SV_Senate = true;
}

// GoogleTest skips a test with this prefix unless disabled tests are asked for.
TEST(Speed, DISABLED_aFullSenate)
{
    FullDesk desk;
    fillEverySeat(desk.client);
    int frames = 0;
    // With the view as context, the counter changes on the view's thread, even if frames are
    // swapped on a render thread.
    QObject::connect(&desk.view, &QQuickWindow::frameSwapped, &desk.view, [&frames] { ++frames; });
    const auto waitForFrame = [&] {
        const int numBefore = frames;
        return waitFor([&] { return frames > numBefore; });
    };

    HallView* view = nullptr;
    measure("senate: the hall opens", 1000, 1, [&] {
        desk.client.scenes.OpenSenateScene();
        ASSERT_TRUE(waitFor(desk.client, [&] {
            view = desk.canvas.mapArea()->findChild<HallView*>();
            return view != nullptr;
        }));
        ASSERT_TRUE(waitForFrame());
    });
    // A failed ASSERT in the lambda leaves only the lambda, so the test has to stop here itself.
    ASSERT_TRUE(view);

    QTest::qWait(3000);  // until all seals are drawn
    std::vector<Milliseconds> times;
    const ui::EvenZoom zooms{view->farthest(), view->nearest()};
    for (int frame = 0; frame < 200; ++frame) {
        view->moveCamera().zoomTo(zooms.at(frame % 100));
        ASSERT_TRUE(waitForFrame());
        // The wait for the frame isn't part of the measured time.
        times.emplace_back(view->stepMs() + view->syncMs());
    }
    checkMedian("senate: 480 seals, a frame of zooming", 2, std::move(times));

    QTest::qWait(2000);
    const int framesBefore = frames;
    QTest::qWait(3000);
    std::printf("%-40s %8d, at most 12\n", "senate: frames in three seconds at rest", frames - framesBefore);
    EXPECT_LE(frames - framesBefore, 12) << "only the clocks in the hall move";
}

}

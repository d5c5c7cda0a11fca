/*
 * Measures how long the empire map takes to open, to draw its first picture, to draw frames while
 * legions march, and to take in a large update. A crowded map is built first and given to the
 * client. The updates are then made from the places that the client derived from it, so the
 * client's empire must be initialised before an update can be made. A fake clock moves the legions
 * by fixed steps, whatever the real speed of the machine.
 */
#include "base/Resources.h"
#include "base/tests/Speed.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/tests/LocalGame.h"
#include "client/world/Game.h"
#include "model/empire/EmpireFile.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/map/EmpireMapView.h"
#include "screens/tests/FullDesk.h"

#include <cstdio>
#include <ctime>

namespace {

constexpr int kSettlements = 2000;
constexpr int kMovers = 1000;

/// Returns a map with the greatest possible number of places: additional settlements stand between the others.
std::shared_ptr<const MapDefinition> crowdedMap(const Resources& resources)
{
    MapDefinition map = MapDefinition::load(resources, "EmpireMap2", {.worldID = 1}).value();
    // Taken before the list grows, so that copies are made only of the original settlements and
    // not of other copies.
    const size_t numSettlements = map.settlementLocations.size();
    for (size_t i = 0; map.settlementLocations.size() < kSettlements; ++i) {
        SettlementDefinition settlement = map.settlementLocations[i % numSettlements];
        // Each round over the originals shifts its copies one step further. With 300 originals, i
        // = 5 puts a copy of settlement 5 one step to the right, and i = 305 puts another one two
        // steps to the right.
        settlement.x += 1 + int(i / numSettlements);
        settlement.index = int(map.settlementLocations.size());
        settlement.pData = {};
        // Must follow the shift, because the new identifier is computed from the new coordinates.
        // The type stays that of the original.
        settlement.shardID = ShardIdentifier::createIdentifierFromOther(
            settlement.shardID, settlement.x, settlement.y, ShardIdentifier::getType(settlement.shardID), 0);
        map.settlementLocations.push_back(std::move(settlement));
    }
    return std::make_shared<const MapDefinition>(std::move(map));
}

/// Returns one update of the empire, with all owners and `movers` marching legions. Each `turn` changes values
/// everywhere.
std::pair<EmpireStatus, EmpireChanges> makeUpdate(const Client& client, const MapDefinition& map, int movers, int turn)
{
    EmpireStatus status;
    EmpireChanges changes;
    for (const auto& [id, province] : map.provinceData) changes.activeProvinces.push_back(id);
    changes.houses.resize(kNumGods);
    // The IDs run from 1 to 3 * kNumGods, so each house gets three alliances. The ID kNumGods
    // belongs to house 0.
    for (int32_t id = 1; id <= 3 * kNumGods; ++id)
        changes.alliances.push_back({.AllianceID = id, .HouseID = id % kNumGods});
    std::vector<int64_t> cities;
    for (const VillageMapData& place : client.empire.places()) {
        EmpireMapShardStatus& entry = status.empireMap.emplace_back();
        entry.shardID = place.shardID;
        entry.ownershardID = -1;
        // Places that aren't player shards keep the owner -1 and get no alliance, residents or
        // level. They aren't collected as cities either, so no legion starts or ends there.
        if (!ShardIdentifier::isPlayerShard(place.shardID)) continue;
        // Stays within the alliance IDs created above. The next turn moves each city on to the
        // next alliance, and the last one wraps round to 1.
        entry.allianceID = 1 + (place.ProvinceID + turn) % (3 * kNumGods);
        status.occupancyData[place.shardID].resize(8);  // residents
        entry.cityLevel = (place.x + turn) % 400;
        cities.push_back(place.shardID);
    }
    const DateTime now = client.serverClock.getCurrentSystemTime();
    for (int i = 0; i < movers; ++i) {
        Legion& legion = changes.legions.emplace_back();
        legion.legionID = i + 1;
        legion.UserID = 77;
        legion.legionNameID = 1 + i % kNumLegionNames;
        legion.homeShard = cities[size_t(i) % cities.size()];
        legion.startShard = legion.homeShard;
        // Legion i marches from city i to city i + 1, and the last city leads back to the first.
        // With more legions than cities, the routes repeat.
        legion.destShard = cities[size_t(i + 1) % cities.size()];
        // The staggered starts spread the legions along their routes, as all of them arrive at the
        // same moment. In turn 0, legion 0 has done 30 of 90 minutes, while legion 999 set out 999
        // seconds earlier.
        legion.startTime = now - 30min - i * 1s;
        legion.arrivalTime = now + 1h + turn * 1s;
        legion.fortHealthPercent = 90;
        legion.healthPercent = 90;
    }
    return {std::move(status), std::move(changes)};
}

TEST(Speed, DISABLED_theWholeEmpire)
{
    const Resources& resources = Resources::ofProgram();
    SilentHttp http;
    FakeClock clock;
    Client client(http, clock, ClientSetup{.resources = &resources});
    const auto map = crowdedMap(resources);
    client.user.currentDisplayMapDefinition = map;
    client.empire.init(map, -1);
    client.game.PlayingShardID = client.empire.places().front().shardID;
    const auto [status, changes] = makeUpdate(client, *map, kMovers, 0);
    client.empire.setEmpireMapData(status, changes);
    FullDesk desk(&client);

    // Counts only this program's time, whatever else the machine does.
    const auto cpuStart = processorTime(CLOCK_PROCESS_CPUTIME_ID);
    measure("empire: the map is there", 1000, 1, [&] { desk.client.scenes.OpenEmpireMap(); });
    measure("empire: its first picture", 1000, 1, [&] { desk.view.grabWindow(); });
    // This clock adds up the time of all threads of the process, so the sum for both steps above
    // can exceed the time that passed.
    std::printf("%-40s %8.3f ms\n", "  on all cores together",
                Milliseconds(processorTime(CLOCK_PROCESS_CPUTIME_ID) - cpuStart).count());
    EmpireMap& empireMap = *EmpireMap::of(desk.canvas);
    EmpireMapView& view = *empireMap.view();
    for (const auto& [name, height] : {std::pair("empire: all of it in view, a frame", EmpireMapView::kFarthest),
                                       {"empire: close up, a frame", 170.0}}) {
        view.jumpTo({1300, 1180}, height);
        std::vector<Milliseconds> times;
        for (int i = 0; i < 30; ++i) {
            // The 30 frames cover six seconds of the game.
            clock.now += 200ms;  // moves all legions
            const Milliseconds update = durationOf([&] {
                view.moveCamera().glideTo({{1300.0 + 2 * i, 1180}, view.camera().pose().zoom, /*yaw=*/0, /*tilt=*/60});
                empireMap.update();
            });
            // The duration of the grab itself isn't counted. Only the update and the two times
            // that the view reports go into the result.
            desk.view.grabWindow();
            times.push_back(update + Milliseconds(view.stepMs() + view.syncMs()));
        }
        checkMedian(name, 2, std::move(times));
    }
    // Both files are made before the measurement, so that only taking them in is counted.
    const auto firstFile = makeUpdate(client, *map, 10 * kMovers, 1);
    const auto secondFile = makeUpdate(client, *map, 10 * kMovers, 2);
    int numFiles = 0;
    measure("empire: a file with 10,000 on the march", 50, 3, [&] {
        // The files alternate, starting with the first, so that each call brings values that
        // differ from those of the call before. Taking in the same file twice would change
        // nothing.
        const auto& [status, changes] = numFiles++ % 2 ? secondFile : firstFile;
        client.empire.setEmpireMapData(status, changes);
        client.notices.deliver();
    });
}

}

#include "base/Resources.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/tests/LocalGame.h"
#include "client/world/Game.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/map/EmpireMapView.h"
#include "ui/Families.h"
#include "ui/tests/Desk.h"
#include "ui/ways/Scenes.h"

#include <gtest/gtest.h>

#include <cstdio>

// Prints times and fails when one is too long: ./dev bench

namespace {

using Milliseconds = std::chrono::duration<double, std::milli>;

template <class Work> void measure(const char* what, double atMost, int rounds, Work work)
{
    std::vector<double> times;
    for (int i = 0; i < rounds; ++i) {
        const auto start = std::chrono::steady_clock::now();
        work(i);
        times.push_back(Milliseconds(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::nth_element(times, times.begin() + rounds / 2);
    std::printf("%-40s %8.3f ms, at most %g\n", what, times[size_t(rounds) / 2], atMost);
    EXPECT_LT(times[size_t(rounds) / 2], atMost) << what;
}

constexpr int kSettlements = 2000, kMovers = 1000, kHouses = 7;

/// As full as an empire gets: the map's own places, and settlements between them.
std::shared_ptr<const MapDefinition> crowdedMap(const Resources& resources)
{
    MapDefinition map =
        MapDefinition::read(*resources.bytes("empire/EmpireMap2"), "EmpireMap2", {.worldID = 1}).value();
    const size_t own = map.settlementLocations.size();
    for (size_t i = 0; map.settlementLocations.size() < kSettlements; ++i) {
        SettlementDefinition more = map.settlementLocations[i % own];
        const int beside = 1 + int(i / own);
        more.x += beside, more.index = int(map.settlementLocations.size()), more.pData = {};
        more.shardID = ShardIdentifier::createIdentifierFromOther(more.shardID, more.x, more.y,
                                                                  ShardIdentifier::getType(more.shardID), 0);
        map.settlementLocations.push_back(std::move(more));
    }
    return std::make_shared<const MapDefinition>(std::move(map));
}

/// One file of the world: who owns what, and `movers` legions on the march. `turn` changes something everywhere.
std::pair<EmpireStatus, EmpireChanges> worldsFile(const Client& client, const MapDefinition& map, int movers, int turn)
{
    EmpireStatus status;
    EmpireChanges changes;
    for (const auto& [id, province] : map.provinceData) changes.activeProvinces.push_back(id);
    changes.houses.resize(kHouses);
    for (int32_t id = 1; id <= 3 * kHouses; ++id)
        changes.alliances.emplace_back().AllianceID = id, changes.alliances.back().HouseID = id % kHouses;
    std::vector<int64_t> cities;
    for (const VillageMapData& place : client.empire.villages()) {
        EmpireMapShardStatus& its = status.empireMap.emplace_back();
        its.shardID = place.shardID, its.ownershardID = -1;
        if (!ShardIdentifier::isPlayerShard(place.shardID)) continue;
        its.allianceID = 1 + (place.ProvinceID + turn) % (3 * kHouses), its.activePlayers = 8;
        its.cityLevel = (place.x + turn) % 400;
        cities.push_back(place.shardID);
    }
    const DateTime now = client.serverClock.getCurrentSystemTime();
    for (int i = 0; i < movers; ++i) {
        Legion& legion = changes.legions.emplace_back();
        legion.legionID = i + 1, legion.UserID = 77, legion.legionNameID = 1 + i % 10;
        legion.homeShard = legion.startShard = cities[size_t(i) % cities.size()];
        legion.destShard = cities[size_t(i + 1) % cities.size()];
        legion.startTime = now.plusSeconds(-1800 - i), legion.arrivalTime = now.plusSeconds(3600 + turn);
        legion.fortHealthPercent = legion.healthPercent = 90;
    }
    return {std::move(status), std::move(changes)};
}

}

TEST(Speed, DISABLED_theWholeEmpire)
{
    const Resources resources(Resources::defaultFolder());
    SilentHttp http;
    FakeClock clock;
    Client client(http, clock, ClientSetup{.resources = &resources});
    const auto map = crowdedMap(resources);
    client.user.currentDisplayMapDefinition = map;
    client.empire.init(map, -1);
    client.game.PlayingShardID = client.empire.villages().front().shardID;
    const auto [status, changes] = worldsFile(client, *map, kMovers, 0);
    client.empire.setEmpireMapData(status, changes);
    Desk desk(QSize(1920, 1080), &client);
    ui::registerFamilies(desk.canvas);

    measure("empire: entering the map", 1000, 1, [&](int) {
        desk.canvas.to<ui::ways::Scenes>().OpenEmpireMap();
        desk.view.grabWindow();
    });
    EmpireMap& shown = *EmpireMap::of(desk.canvas);
    EmpireMapView& view = *shown.view();
    for (const auto& [what, height] : {std::pair("empire: all of it in view, a frame", EmpireMapView::kFarthest),
                                       {"empire: close up, a frame", 170.}}) {
        view.jumpTo({1300, 1180}, height);
        measure(what, 2, 300, [&](int i) {
            clock.now += 200;  // everybody takes a step in each
            view.moveCamera().glideTo({{1300. + i, 1180}, view.camera().pose().zoom, 0, 60});
            shown.update();
            Q_EMIT view.frame(.016);
        });
    }
    const auto crowd = worldsFile(client, *map, 10 * kMovers, 1), usual = worldsFile(client, *map, 10 * kMovers, 2);
    measure("empire: a file with 10,000 on the march", 50, 3, [&](int i) {
        const auto& [status, changes] = i % 2 ? usual : crowd;
        client.empire.setEmpireMapData(status, changes);
        client.notices.deliver();
    });
}

/*
 * Measures the costly calculations on a city: services, a whole cycle, road connections, movement
 * searches, barbarian halls and placement tests. Benchmarks that need a busy city share the one
 * from city(), and changes made by one remain for the next; the others build a small city of their
 * own before the timed loop. The searches also share one LayerData, whose contents each search
 * replaces, so a route must be traced right after its own search.
 */
#include "model/actions/Placement.h"
#include "model/city/CityLife.h"
#include "model/layer/Barbarians.h"
#include "model/layer/Movement.h"
#include "model/rules/ResearchQueue.h"
#include "model/tests/city/CityFixture.h"

#include <benchmark/benchmark.h>

// A full city: sixteen players with ten houses and about forty other buildings each. Limits: 1 ms for a search over the
// whole grid, 10 ms for all services, 0.05 ms for queries about the tile under the pointer.

using ShardLayout::kLastTile;

namespace {

constexpr int kManySteps = 1000;  // enough for any route

// Lays the suburbs out in rows of four, each divided into seven by seven plots. Player 6, for
// example, gets the second suburb of the second row, with its corner at 2 + 40 = 42 both ways. In
// it, i = 9 puts a Well two plots to the right and one down, at 52, 47.
struct FullCity : TestCity {
    FullCity()
    {
        using enum buildingTypes;
        constexpr buildingTypes kKinds[] = {House_Domus_1,   Taverna,     Shrine_1,   Healer, PostOffice, Washrooms,
                                            Gardens_Large_1, Grammaticus, SmallCourt, Well,   TimberYard};
        constexpr int kSuburb = 40;  // tiles along an edge
        constexpr int kSuburbsPerRow = 4;
        constexpr int kMargin = 2;
        constexpr int kPlot = 5;  // tiles along an edge
        constexpr int kPlotsPerRow = 7;
        Player resident;
        // One player's research serves as the model for all slots, so nobody lacks a service for
        // want of research.
        learnEverything(resident);
        // The forums use the player numbers as building IDs, so the other buildings start after
        // them to keep each ID unique.
        int nextID = ShardLayout::kFirstAfterForums;
        for (int player = 1; player <= ShardLayout::kNumPlayerSlots; ++player) {
            const int left = kMargin + (player - 1) % kSuburbsPerRow * kSuburb;
            const int top = kMargin + (player - 1) / kSuburbsPerRow * kSuburb;
            ShardResources slot = settle(player, left, top, player, PlayerID(player));
            setServiceResearch(slot, resident.researches);
            // The forum stands on plot 0.
            for (int i = 1; i < kPlotsPerRow * kPlotsPerRow; ++i)
                place(kKinds[size_t(i) % std::size(kKinds)], left + i % kPlotsPerRow * kPlot,
                      top + i / kPlotsPerRow * kPlot, nextID++, PlayerID(player));
            // A road leads past the first plot of each row.
            for (int y = 0; y <= kPlotsPerRow * kPlot; ++y) tile(left + kPlot - 1, top + y).set_type(logicType::Road1);
        }
        variables().set_VAR1_HouseConnectionsRecalc(true);
    }
};

FullCity& city()
{
    static FullCity full;
    return full;
}

/// The working memory of all searches.
LayerData& layers()
{
    // The object outlives each benchmark, so no pass pays for creating it.
    static LayerData shared;
    return shared;
}

void allServices(benchmark::State& state)
{
    // Created outside the loop, so that only the generating is timed and the same object is filled
    // again in each pass.
    ServiceLayers services;
    for (auto _ : state) services.generateServiceLayer(city());
}
BENCHMARK(allServices)->Unit(benchmark::kMillisecond);

void cityCycle(benchmark::State& state)
{
    CityLife life;
    for (auto _ : state) {
        // Raised before the cycle so that no pass runs with the same updateID as the one before.
        ++city().updateID;
        life.advance(city(), layers(), kFirstEpoch);
    }
}
BENCHMARK(cityCycle)->Unit(benchmark::kMillisecond);

void roadConnections(benchmark::State& state)
{
    // With a road on every tile from {1, 1} to the last, the search from the forum finds no gap
    // that would end it early. Paving is done before the loop and isn't timed.
    TestCity paved;
    for (const IPoint tile : squareOf({1, 1}, kLastTile)) paved.tile(tile).set_type(logicType::Road1);
    const Building forum = paved.place(buildingTypes::Forum, 80, 80, 1);
    for (auto _ : state) benchmark::DoNotOptimize(calcConnectedProductionBuildings(layers(), paved, forum));
}
BENCHMARK(roadConnections)->Unit(benchmark::kMillisecond);

// Goes from one corner of an empty city to the opposite one, the longest way with nothing to walk
// around.
void movementOverTheWholeGrid(benchmark::State& state)
{
    TestCity empty;
    for (auto _ : state) {
        // A failed search stops the benchmark, because tracing would have no route to follow and
        // the time would mean nothing.
        if (!spreadMovement(layers(), empty, {1, 1}, {kLastTile, kLastTile}, kManySteps))
            return state.SkipWithError("no route");
        benchmark::DoNotOptimize(tracebackRoute(layers(), empty, entityType::LegionMarker, {kLastTile, kLastTile}));
    }
}
BENCHMARK(movementOverTheWholeGrid)->Unit(benchmark::kMillisecond);

void legionMovement(benchmark::State& state)
{
    TestCity empty;
    // The legion stands on the tile from which the search starts.
    const EPtr legion = empty.addArmy(1, entityType::LegionMarker, {80, 80}, PlayerID{1});
    for (auto _ : state)
        benchmark::DoNotOptimize(spreadMovementLegion(layers(), empty, {80, 80}, {150, 150}, kManySteps, legion,
                                                      /*attackCityMode=*/false));
}
BENCHMARK(legionMovement)->Unit(benchmark::kMillisecond);

void barbariansAroundNewBuilding(benchmark::State& state)
{
    constexpr int kSize = 4;
    constexpr int kRange = 7;
    // The result is unused, so DoNotOptimize keeps the compiler from dropping the work.
    for (auto _ : state) benchmark::DoNotOptimize(triggerBarbHalls2(layers(), city(), {60, 60}, kSize, kRange));
}
BENCHMARK(barbariansAroundNewBuilding)->Unit(benchmark::kMillisecond);

// Tests a free plot with a barbarian hall five tiles to its right and the player's own suburb
// beyond that.
void placeNearBarbarians(benchmark::State& state)
{
    constexpr IPoint kFreePlot{10, 10};
    constexpr int kPlayer = 1;  // also the ID of the player's forum
    constexpr int kHallID = 20;
    TestCity smallCity;
    // Only the owner of an area can build there.
    smallCity.setPlayerZoneMapping(smallCity.getZone(kFreePlot), PlayerID(kPlayer));
    Player player;
    // The same user ID goes to settle below, which ties this player to the slot with forum 1.
    player.userID = 77;
    smallCity.settle(player.userID, 20, 20, kPlayer);
    smallCity.place(buildingTypes::BarbHall1, 15, 10, kHallID, PlayerID::Nobody);
    // A refusal could return early and look fast, so only accepted placements are timed.
    for (auto _ : state)
        if (testPlacement(smallCity, player, buildingTypes::House, kFreePlot) != PlacementErrors::NoError)
            return state.SkipWithError("the house was refused");
}
BENCHMARK(placeNearBarbarians)->Unit(benchmark::kMillisecond);

}

/*
 * Measures decoding and searching on data of a city's real size. Each benchmark prepares its input
 * before the timed loop, then repeats one operation and gives up with an error if that operation
 * refuses the input. Sizes of the encoded inputs are reported as counters beside the times, so
 * that a slower result can be told from a larger input.
 */
#include "base/Delta.h"
#include "model/layer/GridSpread.h"
#include "model/records/SessionCalls.h"
#include "model/shard/Shard.h"
#include "model/shard/ShardFiles.h"
#include "model/shard/Tiles.h"

#include <benchmark/benchmark.h>

#include <memory>
#include <random>

// The most frequent operations on a client's city. Limits: 0.5 ms for an update, 2 ms for a login of 150 kB and for a
// search over the whole grid.

namespace {

/// A city's data of zeros and some random bytes, and a copy with twice as many changes as an update of a busy city has.
struct CityData {
    Bytes original = Bytes(ShardLayout::kImageSize);
    Bytes changed;

    // The fixed seed makes each run work on the same bytes, so times can be compared. About three
    // bytes in four are 0. The changes are 3000 runs of 8 bytes, at most 24,000 bytes, and fewer
    // where runs overlap.
    CityData()
    {
        constexpr int kNumChanges = 3000;
        constexpr size_t kBytesPerChange = 8;
        std::mt19937 random(1);
        for (uint8_t& byte : original) byte = uint8_t(random() % 4 == 0 ? random() : 0);
        changed = original;
        for (int change = 0; change < kNumChanges; ++change) {
            // The modulus keeps all 8 bytes of a run inside the data.
            const size_t position = random() % (changed.size() - kBytesPerChange);
            for (size_t i = 0; i < kBytesPerChange; ++i) changed[position + i] = uint8_t(random());
        }
    }
};

void decodeAndApplyUpdate(benchmark::State& state)
{
    const CityData city;
    const Bytes file =
        ShardFiles::Update{.identifier = "1:2", .delta = encodeDelta(city.original, city.changed)}.encode();
    // Has its full size from the start, and each pass writes the result over it. The delta is
    // applied to the unchanged original, so all passes do the same work.
    Bytes copy(city.original.size());
    for (auto _ : state) {
        const auto update = ShardFiles::Update::decode(file);
        if (!update || !applyDelta(update->delta, city.original, copy)) return state.SkipWithError("refused");
        benchmark::DoNotOptimize(copy.data());
    }
    // Comparing the whole city would distort the times, so it is done once, after the loop.
    if (copy != city.changed) state.SkipWithError("wrong copy");
    state.counters["file, bytes"] = double(file.size());
}
BENCHMARK(decodeAndApplyUpdate)->Unit(benchmark::kMillisecond);

void readLogin(benchmark::State& state)
{
    LoginUserAccountToken_ReturnData login{.userName = "Lucius Aelius"};
    // 64 legions of 20 formations make 1280 nested records, the bulk of the text along with the
    // 300 researches.
    login.legions = std::vector(64, Legion{.formations = std::vector(20, Cohort_FormationSetup())});
    login.researches = std::vector(300, ResearchItem());
    const std::string json = toJson(login);
    for (auto _ : state) {
        // A new record in each pass makes the vectors allocate again, as they do at a real login.
        LoginUserAccountToken_ReturnData read;
        if (!fromJson(json, read)) return state.SkipWithError("refused");
        benchmark::DoNotOptimize(read);
    }
    state.counters["text, bytes"] = double(json.size());
}
BENCHMARK(readLogin)->Unit(benchmark::kMillisecond);

void readAllTiles(benchmark::State& state)
{
    const Shard shard(1);
    for (auto _ : state) {
        // The sum gives the reads a result, without which the compiler could remove them.
        int sum = 0;
        for (const IPoint tile : allTiles()) sum += toInt(shard.tile(tile).type()) + shard.tile(tile).building();
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(readAllTiles)->Unit(benchmark::kMillisecond);

void fillTheWholeGrid(benchmark::State& state)
{
    const auto data = std::make_unique<LayerData>();
    // Entering every tile, with no limit on the distance, makes the search cover the whole grid.
    const auto enter = [](const GridNode&, IPoint, int) { return Step::Enter; };
    for (auto _ : state) spreadFrom(*data, std::span(&kMiddleOfMap, 1), kAllDirections, kNoLimit, enter);
}
BENCHMARK(fillTheWholeGrid)->Unit(benchmark::kMillisecond);

}

// Supplies main, which runs the benchmarks of all files linked into the program. A second one in
// the same program would clash.
BENCHMARK_MAIN();

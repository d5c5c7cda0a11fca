/*
 * Measures how long a recorded battle takes when it is fought again without pauses, from its setup
 * to the last tick.
 */
#include "base/Files.h"
#include "battle/Battle.h"

#include <benchmark/benchmark.h>

// The server repeats every battle, which may take at most one percent of its duration.

namespace {

void replay(benchmark::State& state, const char* name)
{
    battle::BattleSetup setup;
    if (!fromJson(contentOf(std::string(BATTLE_RECORDINGS "/") + name + ".json"), setup))
        return state.SkipWithError("no such recording");
    int ticks = 0;
    for (auto _ : state) {
        // The setup is part of the measured time.
        const auto [fought, error] = battle::setUpBattle(setup);
        if (!fought) return state.SkipWithError(error.c_str());
        while (!fought->gameOver()) fought->update();
        ticks = fought->gameTick();
    }
    // A battle of 120 seconds that is replayed in 0.6 seconds counts as 200; the limit of one
    // percent corresponds to 100.
    state.counters["timesFasterThanLive"] =
        benchmark::Counter(double(ticks) / battle::kTicksPerSecond, benchmark::Counter::kIsIterationInvariantRate);
}

BENCHMARK_CAPTURE(replay, greatCamp, "great-camp")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(replay, germanicArmy, "germanic-army")->Unit(benchmark::kMillisecond);

}

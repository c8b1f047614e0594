#include "engine/core/frame_loop.h"
#include "support/folders.h"
#include "tools/play/solve.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

// Whole plays of the first and the last shipped level, one after another on one core. Level designers run
// hundreds of thousands.

namespace tools {
namespace {

LevelSource Level(int number) {
    return LevelSource::Read((SourceFolder() / fmt::format("assets/levels/{}.json", number)).string()).data;
}

void WholePlays(benchmark::State& state, Skill skill) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const LevelSource level = Level(static_cast<int>(state.range(0)));
    const auto solver = MakeSolver(skill);
    int seed = 0;
    int64_t taps = 0;
    for (auto _ : state) {
        const auto play = level.NewPlay(++seed);
        taps += Solve(*play, *solver).usedMoveCount;
    }
    state.SetItemsProcessed(state.iterations());
    state.counters["taps"] = benchmark::Counter(static_cast<double>(taps), benchmark::Counter::kIsRate);
}
BENCHMARK_CAPTURE(WholePlays, Random, Skill::Random)->Arg(1)->Arg(20);
BENCHMARK_CAPTURE(WholePlays, BestHint, Skill::Hint)->Arg(1)->Arg(20);
BENCHMARK_CAPTURE(WholePlays, BestMove, Skill::Best)->Arg(1)->Arg(20);

}  // namespace
}  // namespace tools

#include "engine/core/frame_loop.h"
#include "support/folders.h"
#include "tools/play/solve.h"

#include <benchmark/benchmark.h>

// The two ways of finding the moves of a game of swaps, on an open board of nine by nine. By the wall's
// clock, for one of them uses several threads.

namespace tools {
namespace {

LevelSource OpenLevel(RuleSet rules) {
    return LevelSource::Read(SourceFolder() / "tests/board/swap/levels/open.json", rules).data;
}

void AllInteractions(benchmark::State& state, RuleSet rules) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto play = OpenLevel(rules).NewPlay(1);
    play->headless.Start();
    for (auto _ : state)
        benchmark::DoNotOptimize(play->board.GetBestInteraction());
}
BENCHMARK_CAPTURE(AllInteractions, Plain, RuleSet::Swap)->UseRealTime();
BENCHMARK_CAPTURE(AllInteractions, Job, RuleSet::SwapByJob)->UseRealTime();

void SwapPlays(benchmark::State& state, RuleSet rules) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const LevelSource level = OpenLevel(rules);
    const auto solver = MakeSolver(Skill::Hint);
    int seed = 0;
    for (auto _ : state)
        Solve(*level.NewPlay(++seed), *solver);
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK_CAPTURE(SwapPlays, Plain, RuleSet::Swap)->UseRealTime();
BENCHMARK_CAPTURE(SwapPlays, Job, RuleSet::SwapByJob)->UseRealTime();

}  // namespace
}  // namespace tools

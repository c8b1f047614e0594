#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "support/folders.h"
#include "tools/play/solve.h"
#include "tools/solver/solver_utility.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

// Whole plays of the first and the last shipped level, one after another on one core. Level designers run
// hundreds of thousands.

namespace tools {
namespace {

void PlayWhole(benchmark::State& state, const std::string& file, Skill skill) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const LevelSource level = LevelSource::Read(SourceFolder() / file).data;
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

void WholePlays(benchmark::State& state, Skill skill) {
    PlayWhole(state, fmt::format("assets/levels/{}.txt", state.range(0)), skill);
}
BENCHMARK_CAPTURE(WholePlays, Random, Skill::Random)->Arg(1)->Arg(20);
BENCHMARK_CAPTURE(WholePlays, BestHint, Skill::Hint)->Arg(1)->Arg(20);
BENCHMARK_CAPTURE(WholePlays, BestMove, Skill::Best)->Arg(1)->Arg(20);

// As the testers' runner plays them. The lines are made, but not shown: they would bury the figures.
void LoggedPlays(benchmark::State& state) {
    engine::Console::SetEnabled(false);
    SolverUtility::Instance().settings.enableLog = true;
    WholePlays(state, Skill::Hint);
    SolverUtility::Instance().settings.enableLog = false;
    engine::Console::SetEnabled(true);
}
BENCHMARK(LoggedPlays)->Arg(1)->Arg(20);

// The level with the most blockers should play at least a third as fast as one of cubes alone.
BENCHMARK_CAPTURE(PlayWhole, Cubes, "assets/levels/20.txt", Skill::Hint);
BENCHMARK_CAPTURE(PlayWhole, Crowded, "tests/game/board/levels/crowded.json", Skill::Hint);

}  // namespace
}  // namespace tools

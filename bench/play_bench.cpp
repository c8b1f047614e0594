// How long the player waits: for the first tap, and for each frame of the heaviest merge on a full board.

#include "engine/scene/window.h"
#include "frame_times.h"
#include "support/page_stage.h"

#include <vector>

#include <benchmark/benchmark.h>

namespace game {
namespace {

const std::vector<std::string_view> fullBoard{
    "CCCCCCCCC", "012340123", "123401234", "234012340", "340123401", "4012aB012",
    "012340123", "123401234", "234012340", "340123401", "401234012",
};

// When every colour is wanted, the whole board flies to the goals as well.
void RainbowWithBomb(benchmark::State& state, board::ColorIndex wanted) {
    FrameTimes frames;
    for (auto _ : state) {
        PageStage stage(fullBoard, {.wanted = wanted});
        engine::Window window(engine::Display::InMemory(720, 1280), stage.scene);
        stage.Settle();
        stage.TapTile(*stage.Board().GetTile(4, 5));
        // Frames at rest would flatter the figures.
        while (stage.State() != board::GameStateIndex::READY || stage.Board().HasRunningTasks())
            frames.RunFrame(stage.loop);
    }
    frames.Report(state);
}
BENCHMARK_CAPTURE(RainbowWithBomb, OneColourWanted, board::ColorIndex(1))
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);
BENCHMARK_CAPTURE(RainbowWithBomb, AllWanted, board::ColorIndex::ALL)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);

void FromStartToFirstTap(benchmark::State& state) {
    for (auto _ : state) {
        PageStage stage(0);
        engine::Window window(engine::Display::InMemory(720, 1280), stage.scene);
        stage.loop.RunUntil([&stage] { return stage.State() == board::GameStateIndex::READY; });
        state.counters["animation_s"] = stage.loop.Time();
    }
}
BENCHMARK(FromStartToFirstTap)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game

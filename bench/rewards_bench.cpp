// The frames, drawing included, in which coins, unlimited lives and nine boosters fly home. 99 of 100 have to
// stay under 16.7 ms.

#include "frame_times.h"
#include "support/driven_game.h"
#include "ui/popup/popup_manager.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

void GainOfABundle(benchmark::State& state) {
    FrameTimes frames;
    for (auto _ : state) {
        program::DrivenGame game({"--gallery", "Bars"});
        DrawEachFrame(game.Running());
        game.Wait(0.5);
        game.Press("Bundle");
        while (ui::PopupManager::CurrentPopup())
            frames.RunFrame(game.Running().Loop());
    }
    frames.Report(state);
}
BENCHMARK(GainOfABundle)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
}  // namespace game

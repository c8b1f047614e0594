// The race popup's frames, drawing included, while five dogs run in. 99 of 100 have to stay under 16.7 ms.

#include "frame_times.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "program/program.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

void DogsRunIn(benchmark::State& state) {
    program::HomeGame game(DevadOvizuController::AvailableLevel);
    const auto joining = DevadOvizuHelper::Join("bench");
    game.Wait(1);
    if (!DevadOvizuHelper::IsJoinedTable()) return state.SkipWithError("the player has no table");

    DrawEachFrame(game.Running());
    ui::PopupManager::Show("DevadOvizuPopup");
    FrameTimes frames;
    for (auto _ : state)
        frames.RunFrame(game.Running().Loop());
    frames.Report(state);
}
BENCHMARK(DogsRunIn)->Unit(benchmark::kMillisecond)->Iterations(180);

}  // namespace
}  // namespace game

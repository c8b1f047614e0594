// The home's frames, drawing included, at rest and while the tabs slide. 99 of 100 have to stay under 16.7
// ms.

#include "frame_times.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/ui/pages/page_utility.h"
#include "program/program.h"
#include "support/home_game.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

// The last episode with all its tasks done has the most to show.
void ShowRichestScenery(program::HomeGame& game) {
    MetaManager::Instance().CheatAllClear();
    PageUtility::StartChange("MainPage");
    game.Settle();
    DrawEachFrame(game.Running());
}

void HomeAtRest(benchmark::State& state) {
    program::HomeGame game(119);
    ShowRichestScenery(game);
    FrameTimes frames;
    for (auto _ : state)
        frames.RunFrame(game.Running().Loop());
    frames.Report(state);
}
BENCHMARK(HomeAtRest)->Unit(benchmark::kMillisecond)->Iterations(600);

void HomeWhileSwiping(benchmark::State& state) {
    program::HomeGame game(119);
    ShowRichestScenery(game);
    FrameTimes frames;
    for (auto _ : state) {
        for (const char* button : {"EpisodeButton", "ShopButton", "HomeButton"}) {
            game.Press(button);
            for (int frame = 0; frame < 15; ++frame)
                frames.RunFrame(game.Running().Loop());
        }
    }
    frames.Report(state);
}
BENCHMARK(HomeWhileSwiping)->Unit(benchmark::kMillisecond)->Iterations(15);

}  // namespace
}  // namespace game

// The frames, drawing included, of the home with its richest scenery, at rest and while the tabs slide, and
// of each place at rest. 99 of 100 have to stay under 16.7 ms.

#include "frame_times.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/main_page_tab_type.h"
#include "support/home_game.h"
#include "ui/tabs/tab_swiper.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

void RichestHome(benchmark::State& state, ui::TabType otherTab) {
    program::HomeGame game(120);
    MetaManager::Instance().CheatAllClear();
    HomeTab::Current()->OnServerSelectedCallback();
    game.Settle();
    DrawEachFrame(game.Running());

    FrameTimes frames;
    for (auto _ : state) {
        for (const ui::TabType tab : {otherTab, MainPageTabType::Home}) {
            ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage)->StartGoToTab(tab);
            for (int frame = 0; frame < 20; ++frame)
                frames.RunFrame(game.Running().Loop());
        }
    }
    frames.Report(state);
}
BENCHMARK_CAPTURE(RichestHome, AtRest, MainPageTabType::Home)->Unit(benchmark::kMillisecond)->Iterations(15);
BENCHMARK_CAPTURE(RichestHome, Swiping, MainPageTabType::Episode)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(15);

// A place at rest, by its number, with all but its last task.
void HomeAtRest(benchmark::State& state) {
    program::HomeGame game(120);
    MetaManager& meta = MetaManager::Instance();
    while (meta.EpisodeIndex() < state.range(0))
        meta.CheatNextEpisode();
    while (meta.TaskIndex() < meta.TaskCount() - 1)
        meta.ClearTask();
    HomeTab::Current()->OnServerSelectedCallback();
    game.Settle();
    DrawEachFrame(game.Running());

    FrameTimes frames;
    for (auto _ : state) {
        for (int frame = 0; frame < 60; ++frame)
            frames.RunFrame(game.Running().Loop());
    }
    frames.Report(state);
}
BENCHMARK(HomeAtRest)->DenseRange(0, 11)->Unit(benchmark::kMillisecond)->Iterations(15);

}  // namespace
}  // namespace game

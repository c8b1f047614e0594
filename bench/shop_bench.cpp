// The shop's full list: its frames while it scrolls, drawing included, and one rebuild. Both have to stay
// under 16.7 ms.

#include "frame_times.h"
#include "game/meta/home/main_page.h"
#include "game/meta/shop/views/shop_table_handler.h"
#include "program/program.h"
#include "support/home_game.h"
#include "ui/lists/table_view.h"
#include "ui/page/page_manager.h"

#include <cmath>

#include <benchmark/benchmark.h>

namespace game {
namespace {

// Opens the shop, then its full list, with a wait after each press so that the next step finds
// what it needs. The reference belongs to the current page of the game passed in, so it must not
// outlive that game.
ShopTableHandler& OpenFullList(program::HomeGame& game) {
    for (const char* button : {"ShopButton", "More offers"}) {
        game.Press(button);
        game.Wait(1);
    }
    return *ui::PageManager::CurrentPage<MainPage>()->Object().GetBelow<ShopTableHandler>();
}

void ShopWhileScrolling(benchmark::State& state) {
    program::HomeGame game(12);
    ui::TableView& table = *OpenFullList(game).Object().GetBelow<ui::TableView>();
    DrawEachFrame(game.Running());
    FrameTimes frames;
    float turn = 0;
    for (auto _ : state) {
        // The cosine, from -1 to 1, becomes a fraction from 0 to 1. At 0.03 a frame a round trip
        // takes about 209 frames, so 600 iterations make almost three.
        table.SetFraction({0, (1 + std::cos(turn += 0.03f)) / 2});
        frames.RunFrame(game.Running().Loop());
    }
    frames.Report(state);
}
BENCHMARK(ShopWhileScrolling)->Unit(benchmark::kMillisecond)->Iterations(600);

void ShopRebuild(benchmark::State& state) {
    program::HomeGame game(12);
    ShopTableHandler& table = OpenFullList(game);
    // No frame runs between the rebuilds, so only the call itself is timed.
    for (auto _ : state)
        table.UpdateStoreItemTable();
}
BENCHMARK(ShopRebuild)->Unit(benchmark::kMillisecond)->Iterations(200);

}  // namespace
}  // namespace game

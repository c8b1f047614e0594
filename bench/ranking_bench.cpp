// The frames of the rush's ranking while it scrolls, drawing included. 99 of 100 have to stay under 16.7 ms.

#include "foundation/diagnostics/application_scope.h"
#include "frame_times.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/rush/dazezi_deda_popups.h"
#include "game/social/rush/rush_table_view.h"
#include "program/program.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

// Each stop of the scroll gets 30 frames, so one iteration records 6 x 30 = 180 frames and the
// four iterations 720. The benchmark's own time is per iteration; the limit for single frames is
// judged by what frames collects.
void RankingWhileScrolling(benchmark::State& state) {
    program::HomeGame game(DazeziDedaHelper::AvailableLevel);
    DazeziDedaHelper::TestAutomatorSetup();
    foundation::ApplicationScope().Run(DazeziDedaHelper::Instance().ClearLevel());
    game.Wait(2);
    game.Press("Rush");
    game.Wait(2);
    // The reference points into the open popup, so the popup has to stay open until the rows are
    // counted at the end.
    auto& table = *ui::PopupManager::CurrentPopup<DazeziDedaPopup>()->Object().GetBelow<RushTableView>();
    DrawEachFrame(game.Running());

    FrameTimes frames;
    for (auto _ : state) {
        // Ending at row 0 lets each later iteration start from the place where the one before
        // stopped.
        for (const int row : {15, 30, 45, 30, 15, 0}) {
            table.ScrollToItem(row);
            for (int frame = 0; frame < 30; ++frame)
                frames.RunFrame(game.Running().Loop());
        }
    }
    frames.Report(state);
    // Counted once the last scroll to row 0 has had its 30 frames.
    state.counters["rows"] = static_cast<double>(table.Object().AllBelow<RushItem>().size());
}
BENCHMARK(RankingWhileScrolling)->Unit(benchmark::kMillisecond)->Iterations(4);

}  // namespace
}  // namespace game

// The frames of the season pass's list while it glides from end to end, drawing included. 99 of 100 have to
// stay under 16.7 ms, and only the rows in view may exist.

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "frame_times.h"
#include "game/meta/pass/premium_pass_cheat_helper.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "program/program.h"
#include "support/home_game.h"
#include "ui/lists/table_view.h"
#include "ui/popup/popup_manager.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

void PassWhileScrolling(benchmark::State& state) {
    constexpr int seconds = 5;
    program::HomeGame game(40);
    ContentsOpenHelper::CheckContentsOpened();
    PremiumPassHelper::OnEnterMainPage();
    // Every free reward waits, and shines.
    PremiumPassCheatHelper::CheatMoveStep(PremiumPassHelper::TierCount());
    ui::PopupManager::Show(PremiumPassPopup::Name);
    game.Wait(1);
    DrawEachFrame(game.Running());

    ui::TableView& list = PremiumPassPopup::OnTop()->TableView();
    FrameTimes frames;
    int mostObjects = 0;
    for (auto _ : state) {
        for (const int cell : {0, PremiumPassHelper::TierCount() - 1}) {
            list.FocusItem(cell, 0.5f, seconds);
            for (int frame = 0; frame < seconds * 60; ++frame) {
                frames.RunFrame(game.Running().Loop());
                mostObjects = std::max(mostObjects, list.Content()->Object().ChildCount());
            }
        }
    }
    frames.Report(state);
    state.counters["objects"] = mostObjects;
}
BENCHMARK(PassWhileScrolling)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace game

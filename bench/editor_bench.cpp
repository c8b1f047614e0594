// The editor's frames, drawing included, while a drag paints a tile in each; and what a load leaves behind.

#include "board/view/entity_view.h"
#include "board/view/tile_view.h"
#include "engine/core/temporary_folder.h"
#include "engine/scene/scene.h"
#include "frame_times.h"
#include "support/driven_game.h"
#include "tools/editor/board/edit_game_view.h"
#include "tools/editor/board/edit_tool.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/inspector/global_setting_editor_ui.h"
#include "tools/editor/page/edit_desk.h"
#include "tools/editor/page/edit_view.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

namespace tools {
namespace {

// The members are built in order: the game needs the folder's path, and desk is looked up through
// the view that the running game provides. Moving desk above game would look for the editor before
// it is there.
struct OpenEditor {
    OpenEditor() { game.Wait(0.1); }

    engine::TemporaryFolder folder;
    program::DrivenGame game{{"--editor", folder.Path()}};
    EditDesk& desk = LevelEditorHelper::View()->Desk();
};

void Painting(benchmark::State& state) {
    OpenEditor editor;
    // Nothing is painted yet, so it doesn't ask.
    const engine::Task<> resizing =
        editor.desk.Inspector().Resize(static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
    // Unfolded, so that the contents of every section are part of the frames measured.
    for (GlobalSettingUITitle* title : editor.desk.Object().AllBelow<GlobalSettingUITitle>())
        title->SetFolded(false);
    editor.game.Wait(0.1);
    DrawEachFrame(editor.game.Running());
    const auto place = [&](int step) {
        // Step 10 gives (1, 1), and after 81 steps the walk starts over. On the 30 x 30 board it
        // therefore stays within the same 9 x 9 tiles.
        const board::Tile& tile = *editor.desk.Inspector().Controller()->GetTile(step % 9, step / 9 % 9);
        return editor.desk.GameView().GetTileView(tile).Object().WorldPosition().Flat();
    };
    engine::Input& input = editor.game.Running().Scene().Input();
    // The touch goes down once and isn't lifted in the loop, so all the frames belong to one drag.
    input.TouchDown(0, place(0));
    FrameTimes frames;
    int step = 0;
    for (auto _ : state) {
        constexpr size_t firstWaffle = 42;
        // Each round of 81 tiles takes the next of tools 42, 43 and 44, so a round doesn't repaint
        // tiles with what the round before put there.
        editor.desk.Tool().SelectEntity(
            *editor.desk.Tool().Tools()[firstWaffle + static_cast<size_t>(step / 81 % 3)]);
        input.TouchMove(0, place(step++));
        frames.RunFrame(editor.game.Running().Loop());
    }
    frames.Report(state);
}
BENCHMARK(Painting)->Args({9, 10})->Args({30, 30})->Unit(benchmark::kMillisecond)->Iterations(300);

void Loading(benchmark::State& state) {
    OpenEditor editor;
    const auto load = [&] {
        editor.desk.Inspector().LoadLevel(Dialogs::Hidden);
        editor.game.Running().Loop().RunFrame();
    };
    // One load before the count begins keeps what is allocated only the first time out of the
    // growth.
    load();
    const auto before = static_cast<double>(mallinfo2().uordblks);
    for (auto _ : state)
        load();
    // Growth in heap bytes in use over all the iterations together, not for each load: with 1000
    // loads, 1000 kB means about 1 kB a load.
    state.counters["grown_kb"] = (static_cast<double>(mallinfo2().uordblks) - before) / 1024;
}
BENCHMARK(Loading)->Unit(benchmark::kMillisecond)->Iterations(1000);

}  // namespace
}  // namespace tools

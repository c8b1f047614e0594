// What it costs to open a popup, and that a thousand of them leave nothing behind.

#include "engine/scene/window.h"
#include "support/page_stage.h"
#include "ui/popup/popup_manager.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

using ui::PopupManager;

int CountObjects(const engine::SceneObject& object) {
    int count = 1;
    for (const engine::SceneObject* child : object.Children())
        count += CountObjects(*child);
    return count;
}

// Timed is the call that makes the popup from its template and fills it, within which a frame has to fit.
void OpenPopup(benchmark::State& state) {
    PageStage stage(0);
    engine::Window window(engine::Display::InMemory(180, 320), stage.scene);
    const auto open = [] { PopupManager::Show("QuitPopup"); };
    const auto close = [&stage] {
        stage.WaitForPopup("QuitPopup");
        PopupManager::Close();
        stage.loop.RunFrame();
    };
    const auto counts = [&stage] {
        stage.Settle();
        stage.assets.sprites.UnloadUnused();
        return std::pair(CountObjects(stage.scene.Root()), stage.assets.sprites.LoadedCount());
    };
    // The popups' parent and the sounds' sources are made once.
    for (int i = 0; i < 10; ++i) {
        open();
        close();
    }
    const auto before = counts();
    for (auto _ : state) {
        open();
        state.PauseTiming();
        close();
        state.ResumeTiming();
    }
    const auto after = counts();
    state.counters["objects_left"] = after.first - before.first;
    state.counters["pictures_left"] = after.second - before.second;
}
BENCHMARK(OpenPopup)->Unit(benchmark::kMicrosecond)->Iterations(1000);

}  // namespace
}  // namespace game

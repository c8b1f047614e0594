// What the home does for its events once a second, while they run and nothing changes. It is to write no file
// and to send nothing.

#include "backend/backend.h"
#include "engine/core/temporary_folder.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/home/flow/home_default_flow_strategy.h"
#include "game/meta/home/home_tab.h"
#include "program/program.h"
#include "support/home_game.h"

#include <filesystem>

#include <benchmark/benchmark.h>

namespace game {
namespace {

std::filesystem::file_time_type LastWrite(const std::filesystem::path& folder) {
    auto last = std::filesystem::file_time_type::min();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        last = std::max(last, entry.last_write_time());
    return last;
}

void EventsEachSecond(benchmark::State& state, const char* date) {
    const engine::TemporaryFolder data;
    program::HomeGame game(60, program::DuePopups::Close, {"--data", data.Path(), "--date", date});
    // The level after which they show.
    game.WinLevel();
    game.Wait(10);
    auto& flow = *HomeTab::Current()->Object().Get<HomeDefaultFlowStrategy>();
    const auto uploads = [&game] { return game.Running().Servers().Requests("imprinta").size(); };
    const auto written = LastWrite(data.Path());
    const size_t sent = uploads();

    for (auto _ : state) {
        CollectEventController::CheckAndResetEvents();
        flow.ArrangeIcons();
    }
    game.Wait(3);
    if (LastWrite(data.Path()) != written) state.SkipWithError("a file was written");
    if (uploads() != sent) state.SkipWithError("something was uploaded");
}
BENCHMARK_CAPTURE(EventsEachSecond, Monday, "2026-12-28T12:00:00")
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(2000);
BENCHMARK_CAPTURE(EventsEachSecond, Saturday, "2026-12-26T12:00:00")
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(2000);

}  // namespace
}  // namespace game

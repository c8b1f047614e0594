/*
 * Times two things a player waits for: the launch up to the first page, and the saving and
 * restoring of all records. The launch builds a new game in each iteration, answers its prompts
 * and also notes the longest gap between two checks. The records come from one game that is set up
 * before the timing.
 */
#include "engine/core/application.h"
#include "engine/core/encoding/gzip.h"
#include "engine/core/json/json_record.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/cloud_save/object_ext.h"
#include "support/driven_game.h"
#include "ui/page/page_manager.h"

#include <algorithm>
#include <chrono>

#include <benchmark/benchmark.h>

namespace {

using platform::imprinta::ImprintaHelper;

// On the virtual clock the fixed waits cost nothing, and nothing is drawn. Under 1 s, and no frame over 0.1
// s.
void LaunchToTheFirstLevel(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    // Kept across all iterations, so the counter shows the worst of the three launches.
    std::chrono::duration<double> longestFrame{};
    for (auto _ : state) {
        program::DrivenGame game({"--first-prompts"});
        Clock::time_point before = Clock::now();
        game.WaitUntil([&] {
            // The gap runs from the end of the last check to the start of this one, so the time
            // spent pressing buttons is left out.
            longestFrame = std::max<decltype(longestFrame)>(longestFrame, Clock::now() - before);
            for (const char* const answer : {"OK", "Allow"}) {
                if (engine::Application::IsPaused() && game.Look().FindButton(answer)) game.Press(answer);
            }
            before = Clock::now();
            return ui::PageManager::CurrentPage() && !ui::PageManager::IsChanging();
        });
    }
    state.counters["longest frame (s)"] = longestFrame.count();
}
BENCHMARK(LaunchToTheFirstLevel)->Unit(benchmark::kMillisecond)->Iterations(3);

// A few milliseconds at most.
void WritePackAndRestoreAllRecords(benchmark::State& state) {
    const program::DrivenGame game({"--cleared", "5"});
    for (auto _ : state) {
        const auto texts = ImprintaHelper::SerializeAllClientData();
        benchmark::DoNotOptimize(
            engine::Gzip(platform::imprinta::ObjectExt::ToUriString(engine::ToJson(texts))));
        // The restore takes the texts themselves; the packed form is made only to be timed.
        if (!ImprintaHelper::SaveExternalDataToClient(texts)) state.SkipWithError("the restore failed");
    }
}
BENCHMARK(WritePackAndRestoreAllRecords)->Unit(benchmark::kMillisecond);

}  // namespace

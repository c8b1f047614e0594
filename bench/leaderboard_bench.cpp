/*
 * Times two steps on a leaderboard reply of 1,500 players: validating its text, and updating the
 * row collection from the parsed reply. The parsing is done once before the loop and stays out of
 * the figure.
 */
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/http/json_validator.h"
#include "services/leaderboard/rows/marquel_item_data_collection.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace services::marquel {
namespace {

std::string ReplyOfPlayers(int count) {
    std::string rows;
    // Row 7 is guest-7 with score 7 in team t7, so scores rise down the list. Doubled braces are
    // fmt's way to write one.
    for (int i = 0; i < count; ++i)
        rows += fmt::format(
            R"({0}{{"userId":"guest-{1}","name":"Baker {1}","score1":{1},"country":"US","metaData":)"
            R"({{"teamInfo":{{"teamId":"t{1}","teamName":"Buns","metaData":{{"badgeIndex":3}}}}}}}})",
            i > 0 ? "," : "", i);
    return R"({"global":[)" + rows + "]}";
}

// The main thread's share when the list arrives; the reading is another thread's. Well under a frame.
void TakeAListOfPlayers(benchmark::State& state) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    const engine::Preferences preferences;
    const foundation::SingletonsEnd end;
    const std::string text = ReplyOfPlayers(1500);
    const auto reply = engine::FromJsonText<PlayersListResponse>(text);
    // Outlives the iterations, so from the second one on it is updated with a reply it has already
    // taken.
    MarquelPlayerItemDataCollection rows;
    for (auto _ : state) {
        benchmark::DoNotOptimize(platform::JsonValidator::Validate(text));
        rows.Update(reply.global);
    }
}
BENCHMARK(TakeAListOfPlayers)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace services::marquel

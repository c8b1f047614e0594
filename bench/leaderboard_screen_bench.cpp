// The leaderboard tab's frames, drawing included: while a reply of 1,500 rows arrives, and while 1,000 rows
// fly by. The worst has to stay under 16.7 ms.

#include "frame_times.h"
#include "services/leaderboard/marquel_helper.h"
#include "support/leaderboard_game.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

void OpenLongList(LeaderboardGame& game) {
    game.ListPlayers(1500, 1200);
    game.Open();
    DrawEachFrame(game.Running());
}

void RunHalfASecond(LeaderboardGame& game, FrameTimes& frames) {
    for (int frame = 0; frame < 30; ++frame)
        frames.RunFrame(game.Running().Loop());
}

// Driven, the service and the pool's work are part of these frames too.
void LeaderboardWhileAListArrives(benchmark::State& state) {
    LeaderboardGame game;
    OpenLongList(game);
    FrameTimes frames;
    for (auto _ : state) {
        services::marquel::MarquelHelper::ReserveUpdateAllCaches();
        game.Handler().Redraw(Group::Players, SubGroup::Global);
        RunHalfASecond(game, frames);
    }
    frames.Report(state);
}
BENCHMARK(LeaderboardWhileAListArrives)->Unit(benchmark::kMillisecond)->Iterations(10);

void LeaderboardWhileFlung(benchmark::State& state) {
    LeaderboardGame game;
    OpenLongList(game);
    FrameTimes frames;
    int target = 0;
    for (auto _ : state) {
        target = 999 - target;
        game.Handler().ScrollToItem(target);
        RunHalfASecond(game, frames);
    }
    frames.Report(state);
}
BENCHMARK(LeaderboardWhileFlung)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
}  // namespace game

// The team chat's frames with a hundred messages, drawing included: while it scrolls, and while new ones
// come. 99 of 100 have to stay under 16.7 ms.

#include "engine/scene/scene.h"
#include "frame_times.h"
#include "support/team_game.h"
#include "ui/lists/table_view.h"

#include <benchmark/benchmark.h>

namespace game::troupel {
namespace {

// The number varies the length: number % 6 gives 0 to 5, and the loop adds one more, so a line has
// one to six repeats. Number 8 becomes "8" followed by three.
void SayLine(TeamGame& game, int number) {
    std::string text = std::to_string(number);
    for (int words = number % 6; words >= 0; --words)
        text += " sweet dreams";
    game.Chat().Say(Teams().TeamData().UId, {"guest-1499", "Bo"}, "n", text);
}

// Drawing is switched on only after the hundred messages are in and the wait is over, so filling
// the chat costs no drawing.
void FillChat(TeamGame& game) {
    game.BeLeader();
    for (int number = 0; number < 100; ++number)
        SayLine(game, number);
    game.Wait(2);
    DrawEachFrame(game.Running());
}

void ChatWhileScrolling(benchmark::State& state) {
    TeamGame game;
    FillChat(game);
    auto* const table = game.Running().Scene().Root().FindBelow("Messages")->Get<ui::TableView>();
    // Asked for once; each iteration then records a single frame.
    table->FocusItem(0, 0, 10);
    FrameTimes frames;
    for (auto _ : state)
        frames.RunFrame(game.Running().Loop());
    frames.Report(state);
}
BENCHMARK(ChatWhileScrolling)->Unit(benchmark::kMillisecond)->Iterations(600);

void ChatWithNewMessages(benchmark::State& state) {
    TeamGame game;
    FillChat(game);
    FrameTimes frames;
    // Goes on after the numbers 0 to 99 from FillChat.
    int number = 100;
    for (auto _ : state) {
        SayLine(game, number++);
        // 30 frames for each message make 600 recorded frames over the 20 iterations.
        for (int frame = 0; frame < 30; ++frame)
            frames.RunFrame(game.Running().Loop());
    }
    frames.Report(state);
}
BENCHMARK(ChatWithNewMessages)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
}  // namespace game::troupel

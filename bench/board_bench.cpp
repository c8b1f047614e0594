#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "support/plain_game.h"

#include <benchmark/benchmark.h>

// A full 9 x 9 board of plain cubes in five colours under a row of creators.

namespace board {
namespace {

constexpr int movesPerPlay = 50;

struct Play {
    explicit Play(int seed)
        : controller(
              LoadBoard(game, FullBoardPicture(), {.moves = movesPerPlay, .seed = seed, .view = &view})),
          headless(*controller) {
        headless.Start();
    }

    static inline const std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>();
    InstantView view;
    std::unique_ptr<PlayGameController> controller;
    HeadlessPlay headless;
};

// Random taps, refill and everything between two turns included. Half of them hit a single cube and change
// nothing; those that clear a group are counted as moves.
void RandomTaps(benchmark::State& state) {
    int seed = 0;
    int64_t moves = 0;
    auto play = std::make_unique<Play>(++seed);
    engine::Random taps(1);
    for (auto _ : state) {
        if (play->headless.HasEnded()) play = std::make_unique<Play>(++seed);
        const int movesBefore = play->controller->AllowedMove();
        play->headless.Tap(*play->controller->GetTile(taps.Next(0, 81)));
        moves += movesBefore - play->controller->AllowedMove();
    }
    state.SetItemsProcessed(state.iterations());
    state.counters["moves"] = benchmark::Counter(static_cast<double>(moves), benchmark::Counter::kIsRate);
}
BENCHMARK(RandomTaps);

void CopyController(benchmark::State& state) {
    const Play play(1);
    for (auto _ : state)
        benchmark::DoNotOptimize(play.controller->Clone());
}
BENCHMARK(CopyController);

void LoadAndStart(benchmark::State& state) {
    int seed = 0;
    for (auto _ : state) {
        const Play play(++seed);
        benchmark::DoNotOptimize(play.controller.get());
    }
}
BENCHMARK(LoadAndStart);

void BestInteraction(benchmark::State& state) {
    const Play play(1);
    for (auto _ : state)
        benchmark::DoNotOptimize(play.controller->GetBestInteraction());
}
BENCHMARK(BestInteraction);

}  // namespace
}  // namespace board

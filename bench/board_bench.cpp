#include "board/level/binary/record_serialization_manager.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "support/mixed_level.h"
#include "support/plain_game.h"

#include <benchmark/benchmark.h>

// A full 9 x 9 board of plain cubes in five colours under a row of creators, and the same with blockers
// all over it.

namespace board {
namespace {

constexpr int movesPerPlay = 50;

enum class Content {
    Cubes,
    Blockers,
    Listeners,  // blockers of which many are told of every destruction
};

std::unique_ptr<PlayGameController> LoadContent(Content content, int seed, IPlayGameView& view) {
    if (content == Content::Cubes) {
        static const auto game = std::make_shared<PlainGame>();
        return LoadBoard(game, FullBoardPicture(), {.moves = movesPerPlay, .seed = seed, .view = &view});
    }
    using enum EntityIndex;
    static const auto game = std::make_shared<const FrameworkGame>();
    const auto paint = [](EntityIndex often) {
        const std::array kinds{often,
                               often,
                               MOVABLE_BLOCKER_PIECE,
                               REGENERATE_BLOCKER_PIECE,
                               MOVABLE_MATCH_LOCK,
                               NORMAL_SHADE,
                               FIXED_SPECIAL_RECT_BLOCKER_PIECE};
        return MixedLevel(game, kinds, 30, 1);
    };
    static const std::string blockers = paint(TURN_ON_PIECE), listeners = paint(GROUP_BLOCKER_PIECE);
    auto controller =
        std::make_unique<PlayGameController>(game, PlayGameController::Options{.view = &view, .seed = seed});
    if (RecordSerializationManager::Load(*controller, content == Content::Blockers ? blockers : listeners)
            .HasError())
        std::abort();
    controller->SetAllowedMove(movesPerPlay);
    return controller;
}

struct Play {
    explicit Play(int seed, Content content = Content::Cubes)
        : controller(LoadContent(content, seed, view)), headless(*controller) {
        headless.Start();
    }

    InstantView view;
    std::unique_ptr<PlayGameController> controller;
    HeadlessPlay headless;
};

// Random taps, refill and everything between two turns included. Half of them hit a single cube and change
// nothing; those that clear a group are counted as moves.
void RandomTaps(benchmark::State& state, Content content) {
    int seed = 0;
    int64_t moves = 0;
    auto play = std::make_unique<Play>(++seed, content);
    engine::Random taps(1);
    for (auto _ : state) {
        if (play->headless.HasEnded()) play = std::make_unique<Play>(++seed, content);
        const int movesBefore = play->controller->AllowedMove();
        play->headless.Tap(*play->controller->GetTile(taps.Next(0, 81)));
        moves += movesBefore - play->controller->AllowedMove();
    }
    state.SetItemsProcessed(state.iterations());
    state.counters["moves"] = benchmark::Counter(static_cast<double>(moves), benchmark::Counter::kIsRate);
}
BENCHMARK_CAPTURE(RandomTaps, Cubes, Content::Cubes);
BENCHMARK_CAPTURE(RandomTaps, Blockers, Content::Blockers);
BENCHMARK_CAPTURE(RandomTaps, Listeners, Content::Listeners);

void CopyController(benchmark::State& state, Content content) {
    const Play play(1, content);
    for (auto _ : state)
        benchmark::DoNotOptimize(play.controller->Clone());
}
BENCHMARK_CAPTURE(CopyController, Cubes, Content::Cubes);
BENCHMARK_CAPTURE(CopyController, Blockers, Content::Blockers);

// The report of one cube's end, which is offered to the tiles as soon as one entity listens.
void ReportDestruction(benchmark::State& state, Content content) {
    const Play play(1, content);
    Entity& cube = *play.controller->CreateEntity(EntityIndex::NORMAL_PIECE);
    for (auto _ : state)
        play.controller->Start(play.controller->SendDestroyEntity(*play.controller->GetTile(0), cube,
                                                                  Ignore::Mission, HitType::NONE));
}
BENCHMARK_CAPTURE(ReportDestruction, Blockers, Content::Blockers);
BENCHMARK_CAPTURE(ReportDestruction, Listeners, Content::Listeners);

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

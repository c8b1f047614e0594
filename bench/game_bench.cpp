/*
 * Times one move: the controller is asked for its best interaction, and the headless player taps
 * that interaction's first input tile. Play holds one game with its view, controller and player,
 * and a game that has ended gives way to one with the next seed.
 */
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/plain_game.h"

#include <benchmark/benchmark.h>

// A full 9 x 9 board under this game's own rules, played as a good player does: always the best move.

namespace game {
namespace {

struct Play {
    explicit Play(int seed)
        : controller(std::make_unique<CustomPlayGameController>(
              initializer, board::PlayGameController::Options{.view = &view, .seed = seed})),
          headless(*controller) {
        board::FillBoard(*controller, board::FullBoardPicture(), {.moves = 50});
        headless.Start();
    }

    // Shared by all plays, so a new game does not make the rules again.
    static inline const auto initializer = std::make_shared<const CustomGameInitializer>();
    // Must stay above the controller, which is given its address.
    board::InstantView view;
    std::unique_ptr<CustomPlayGameController> controller;
    board::HeadlessPlay headless;
};

void BestMoves(benchmark::State& state) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    int seed = 0;
    auto play = std::make_unique<Play>(++seed);
    for (auto _ : state) {
        // Replacing an ended game happens inside the timed loop, so its cost is spread over the
        // moves.
        if (play->headless.HasEnded()) play = std::make_unique<Play>(++seed);
        const board::InteractionPtr best = play->controller->GetBestInteraction();
        play->headless.Tap(*best->InputTiles()[0]);
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(BestMoves);

}  // namespace
}  // namespace game

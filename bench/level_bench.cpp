// How long a level takes from its file to a board: the player waits for it, and the solver does it for every
// play.

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "engine/core/files.h"
#include "support/level_game.h"

#include <benchmark/benchmark.h>

namespace board {
namespace {

// 9 x 9 cubes below a row of creators.
const std::string& Json() {
    static const std::string text = *engine::ReadFile(SOURCE_FOLDER "/assets/levels/17.json");
    return text;
}

void LoadBinary(benchmark::State& state) {
    const auto game = std::make_shared<LevelGame>();
    StillBoard source(game);
    (void)JsonSerializationManager::Load(source, Json());
    const std::string bytes = RecordSerializationManager::Save(source);
    for (auto _ : state) {
        PlayGameController board(game, {.seed = 1});
        if (RecordSerializationManager::Load(board, bytes).HasError()) state.SkipWithError("does not load");
    }
}
BENCHMARK(LoadBinary)->Unit(benchmark::kMicrosecond);

void LoadJson(benchmark::State& state) {
    const auto game = std::make_shared<LevelGame>();
    for (auto _ : state) {
        PlayGameController board(game, {.seed = 1});
        if (JsonSerializationManager::Load(board, Json()).HasError()) state.SkipWithError("does not load");
    }
}
BENCHMARK(LoadJson)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace board

// How long a level takes from its file to a board: the player waits for it, and the solver does it for every
// play.

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "engine/core/bundle/asset_bundle.h"
#include "engine/core/files.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/folders.h"

#include <benchmark/benchmark.h>

namespace board {
namespace {

// 9 x 9 cubes below a row of creators.
const std::string& Json() {
    // Read on the first call and kept, so later calls cost no file access.
    static const std::string text = *engine::ReadFile(SourceFolder() / "assets/levels/17.txt");
    return text;
}

// Packs the same level under the names 1.bytes to 1000.bytes and gives the path of the bundle,
// which lies in the caller's folder.
std::filesystem::path WriteBundleOfThousand(const TemporaryFolder& folder) {
    const std::string level = engine::ReadFile(BuildFolder() / "assets/levels/17.bytes").value();
    engine::AssetBundle::Contents levels;
    for (int number = 1; number <= 1000; ++number)
        levels[std::to_string(number) + ".bytes"] = level;
    (void)engine::ReplaceFile(folder.Path() / "bundle", engine::AssetBundle::Pack(levels));
    return folder.Path() / "bundle";
}

void LoadBinary(benchmark::State& state) {
    const auto rules = std::make_shared<game::CustomGameInitializer>();
    // A go-between: the JSON level is loaded into it and saved as bytes, so this benchmark and
    // LoadJson load the same level and their times can be compared.
    StillBoard source(rules);
    (void)JsonSerializationManager::Load(source, Json());
    const std::string bytes = RecordSerializationManager::Save(source);
    for (auto _ : state) {
        // Each load gets a new board, so none meets the pieces of the load before. Making the
        // board is part of the time.
        game::CustomPlayGameController board(rules, {.seed = 1});
        // A failed load marks the benchmark as failed, so that no time is given for it.
        if (RecordSerializationManager::Load(board, bytes).HasError()) state.SkipWithError("does not load");
    }
}
BENCHMARK(LoadBinary)->Unit(benchmark::kMicrosecond);

// Opening reads the index alone.
void OpenBundleOfThousand(benchmark::State& state) {
    const TemporaryFolder folder;
    // Written before the loop, so packing and writing are not timed.
    const std::filesystem::path file = WriteBundleOfThousand(folder);
    for (auto _ : state)
        benchmark::DoNotOptimize(engine::AssetBundle::LoadFromFile(file));
}
BENCHMARK(OpenBundleOfThousand)->Unit(benchmark::kMicrosecond);

void ReadFromBundle(benchmark::State& state) {
    const TemporaryFolder folder;
    // Opened once, so the loop times only the reading of one entry. The name asked for has to be
    // among those packed.
    const auto bundle = engine::AssetBundle::LoadFromFile(WriteBundleOfThousand(folder));
    for (auto _ : state)
        benchmark::DoNotOptimize(bundle->Read("700.bytes").value());
}
BENCHMARK(ReadFromBundle)->Unit(benchmark::kMicrosecond);

void LoadJson(benchmark::State& state) {
    const auto rules = std::make_shared<game::CustomGameInitializer>();
    for (auto _ : state) {
        game::CustomPlayGameController board(rules, {.seed = 1});
        if (JsonSerializationManager::Load(board, Json()).HasError()) state.SkipWithError("does not load");
    }
}
BENCHMARK(LoadJson)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace board

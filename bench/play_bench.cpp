// How long the player waits: for the first tap, and for each frame of the heaviest merge on a full board.

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/json/json_serialization_manager.h"
#include "engine/core/files.h"
#include "engine/scene/window.h"
#include "frame_times.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/folders.h"
#include "support/page_stage.h"
#include "ui/page/page_manager.h"

#include <algorithm>
#include <vector>

#include <benchmark/benchmark.h>

namespace game {
namespace {

const std::vector<std::string_view> fullBoard{
    "CCCCCCCCC", "012340123", "123401234", "234012340", "340123401", "4012aB012",
    "012340123", "123401234", "234012340", "340123401", "401234012",
};

void MeasureMove(PageStage& stage, const board::Tile& tapped, FrameTimes& frames) {
    engine::Window window(engine::Display::InMemory(720, 1280), stage.scene);
    stage.Settle();
    stage.TapTile(tapped);
    // Frames at rest would flatter the figures.
    while (stage.State() == board::GameStateIndex::PLAY ||
           stage.State() == board::GameStateIndex::AFTER_PLAY || stage.Board().HasRunningTasks())
        frames.RunFrame(stage.loop);
}

// When every colour is wanted, the whole board flies to the goals as well.
void RainbowWithBomb(benchmark::State& state, board::ColorIndex wanted) {
    FrameTimes frames;
    for (auto _ : state) {
        PageStage stage(fullBoard, {.wanted = wanted});
        MeasureMove(stage, *stage.Board().GetTile(4, 5), frames);
    }
    frames.Report(state);
}
BENCHMARK_CAPTURE(RainbowWithBomb, OneColourWanted, board::ColorIndex(1))
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);
BENCHMARK_CAPTURE(RainbowWithBomb, AllWanted, board::ColorIndex::ALL)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);

// Puts two rainbows in place of the first two cubes that lie free side by side, and gives the left tile.
const board::Tile& PutDoubleRainbow(board::PlayGameController& play) {
    const auto isFreeCube = [](const board::Tile* tile) {
        return tile && tile->Entities().size() == 1 && tile->HasEntity(board::EntityIndex::NORMAL_PIECE);
    };
    board::Tile* const left = *std::ranges::find_if(
        play.Tiles(), [&](const board::Tile* tile) { return isFreeCube(tile) && isFreeCube(tile->Right()); });
    for (board::Tile* tile : {left, left->Right()})
        play.Edit([&] { play.Arena().Make<CustomRainbowPiece>(board::ColorIndex(0))->Apply(play, tile); });
    return *left;
}

// Every blocker of the fullest level is hit within a second.
void DoubleRainbowOverBlockers(benchmark::State& state) {
    FrameTimes frames;
    for (auto _ : state) {
        PageStage stage(0);
        CustomPlayGameController level(std::make_shared<CustomGameInitializer>(), {});
        const auto loaded = board::JsonSerializationManager::Load(
            level, *engine::ReadFile(SourceFolder() / "tests/game/board/levels/crowded.json"));
        if (loaded.HasError()) return state.SkipWithError(loaded.message.c_str());
        const board::Tile& rainbow = PutDoubleRainbow(level);
        stage.Start({.levelBytes = board::RecordSerializationManager::Save(level)});
        MeasureMove(stage, *stage.Board().GetTile(rainbow.Index()), frames);
    }
    frames.Report(state);
}
BENCHMARK(DoubleRainbowOverBlockers)->Unit(benchmark::kMillisecond)->Iterations(3);

void FromStartToFirstTap(benchmark::State& state) {
    for (auto _ : state) {
        PageStage stage(0);
        engine::Window window(engine::Display::InMemory(720, 1280), stage.scene);
        stage.loop.RunUntil([&stage] { return stage.State() == board::GameStateIndex::READY; });
        state.counters["animation_s"] = stage.loop.Time();
    }
}
BENCHMARK(FromStartToFirstTap)->Unit(benchmark::kMillisecond);

// The work between a play button and the first tap: a new page, its level, and the frames of its way in
// without their drawing and waiting.
void FromPlayButtonToFirstTap(benchmark::State& state) {
    PageStage stage(0);
    for (auto _ : state) {
        engine::SceneObject& parent = *stage.page->Object().Parent();
        ui::PageManager::Clear();
        ui::PageManager::Remove("PlayPage");
        stage.page->Object().Destroy();
        stage.page = stage.assets.templates.Create("PlayPage", parent)->Get<PlayPage>();
        ui::PageManager::Add("PlayPage", *stage.page);
        stage.Start({.levelIndex = 29});
        stage.loop.RunUntil([&stage] { return stage.page->IsWaitingForPlayer(); });
    }
}
BENCHMARK(FromPlayButtonToFirstTap)->Unit(benchmark::kMillisecond);

void Retry(benchmark::State& state) {
    PageStage stage(29);
    const auto retry = [&stage] {
        stage.page->ReplayGame();
        stage.loop.RunUntil([&stage] { return stage.page->IsWaitingForPlayer(); });
    };
    retry();
    stage.Settle();
    const auto before = static_cast<double>(stage.UsedObjects());
    for (auto _ : state)
        retry();
    stage.Settle();
    state.counters["objects_left"] = static_cast<double>(stage.UsedObjects()) - before;
}
BENCHMARK(Retry)->Unit(benchmark::kMillisecond)->Iterations(100);

}  // namespace
}  // namespace game

#include "engine/core/frame_loop.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/play/level_data_loader.h"
#include "support/home_game.h"
#include "tools/play/solve.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// At the share that is drawn on average.
struct UsualTreats final : IVuzezAriro {
    // 0.275 is the middle of 15 to 40 per cent and also of 20 to 35.
    float GetValue(int) const override { return 0.275f; }
    bool CanCollect() const override { return true; }
    bool CanUpdateDestroyCount(const board::Entity& destroyed) const override {
        const auto* const cube = destroyed.As<CustomNormalPiece>();
        return cube && cube->IsVuzezAriro();
    }
    void UpdateTempProgress(int count) override { collected += count; }

    int collected = 0;
};

// A level counts once, so those that are left when the event opens have to hold the whole ladder.
TEST(TreatSupplyTest, TheShippedLevelsLetAPlayerFinishTheLadder) {
    constexpr int stride = 6;
    std::vector<tools::LevelSource> samples;
    int ladder = 0;
    {
        const program::HomeGame game(1);
        const VuzezAriroManager& event = VuzezAriroManager::Instance();
        for (const MissionData& step : event.MissionDataList())
            ladder += step.count;
        // The index counts from 0 and the level number from 1. A last group of fewer than six
        // levels is left out, so the estimate leans low.
        for (int index = event.UnlockLevel() + 1; index + stride <= LevelDataLoader::MaxLevel();
             index += stride)
            samples.push_back(
                tools::LevelSource::OfRecord(*LevelDataLoader::LoadBinaryAsset(index), index + 1));
    }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    // One counter serves all the plays, which hold its address, so it has to outlive each of them.
    UsualTreats treats;
    for (const tools::LevelSource& level : samples) {
        const auto play = level.NewPlay(1);
        EventCounter& counter = static_cast<CustomPlayGameController&>(play->board).EventCounter();
        // The event has to join before treats are handed out, and both must be done before the
        // first move.
        counter.Join({.vuzezAriro = &treats});
        counter.HandOutTreats(level.Number());
        tools::Solve(*play, *tools::MakeSolver(tools::Skill::Hint));
    }
    RecordProperty("treats", treats.collected * stride);
    EXPECT_GE(treats.collected * stride, ladder);
}

}  // namespace
}  // namespace game

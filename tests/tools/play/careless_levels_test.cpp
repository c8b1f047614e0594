/*
 * Draws random levels and checks one promise: a level in which CheckFinishedLevel finds no errors
 * can be won. CarelessDesigner paints strokes, picks goals and colours, and returns the level as a
 * binary record. The test loads that record for the check, and IsWonBySomeSolver plays the same
 * record. Levels with errors are skipped, so nothing here says that the check was right to refuse
 * them.
 */
#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/model/setting_parameters.h"
#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_level_initializer.h"
#include "tools/play/finished_level.h"
#include "tools/play/solve.h"

#include <cstdlib>

#include <gmock/gmock.h>

// Levels as a careless designer makes them: strokes of whatever the palette offers, goals that may not fit.
// For more of them, or for other ones:
//
//     CARELESS_LEVELS=2000 CARELESS_FIRST=1000 build/test/tools_tests --gtest_filter='*Careless*'

namespace tools {
namespace {

using namespace board;

int FromSetting(const char* name, int usual) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}

// All choices come from one generator, so a seed repeats its level only while the number and order
// of the draws stay the same. An added draw changes the levels that known seeds give.
class CarelessDesigner {
public:
    explicit CarelessDesigner(int seed) : random(seed) {}

    // In the binary form.
    std::string Draw() {
        StillBoard level(Game());
        game::CustomLevelInitializer().LoadDefaultLevel(level, Between(6, 9), Between(7, 10));
        for (int strokes = Between(1, 5); strokes > 0; --strokes)
            Paint(level);
        // Comes after the painting, because it counts what stands on the board.
        ChooseGoals(level);
        if (Chance(30)) ChooseColors(level);
        level.SetAllowedMove(Between(15, 40));
        return RecordSerializationManager::Save(level);
    }

    static const std::shared_ptr<const game::CustomGameInitializer>& Game() {
        static const auto rules = std::make_shared<const game::CustomGameInitializer>();
        return rules;
    }

private:
    // Next leaves out its upper bound, hence the + 1: Between(6, 9) gives 6, 7, 8 or 9.
    int Between(int least, int most) { return random.Next(least, most + 1); }
    bool Chance(int percent) { return Between(1, 100) <= percent; }
    template <typename List>
    auto& OneOf(const List& list) {
        return list[static_cast<size_t>(Between(0, static_cast<int>(std::ssize(list)) - 1))];
    }

    // As the editor does it: tile by tile, and once more when the button is let go.
    void Paint(StillBoard& level) {
        Entity& brush = *OneOf(Game()->ForPlacementEntities());
        std::vector<Tile*> drawn;
        Tile* tile = level.GetTile(Between(0, level.Width() - 1), Between(0, level.Height() - 2));
        Direction way = OneOf(ways);
        // A stroke stays out of the top row: with height 7 its tiles lie between y 0 and 5. It
        // also ends where there is no neighbour.
        for (int length = Between(1, 6); length > 0 && tile && tile->Y() < level.Height() - 1; --length) {
            brush.Apply(level, tile);
            if (!std::ranges::count(drawn, tile)) drawn.push_back(tile);
            if (Chance(10)) way = OneOf(ways);
            tile = tile->Neighbor(way);
        }
        brush.DragFinished(level, drawn);
        if (Chance(70)) Tune(level, *drawn.front());
    }

    void Tune(StillBoard& level, Tile& tile) {
        // Copied first, since a scroll may change the tile's own list during the loop.
        for (Entity* entity : std::vector<Entity*>(tile.Entities().begin(), tile.Entities().end())) {
            for (const char key : std::string_view("dk"))
                entity->OnWheelScrollCombination(level, tile, Between(1, 9), key);
        }
    }

    // Mostly for what has been painted, and not always as many as there are.
    void ChooseGoals(StillBoard& level) {
        if (Chance(20)) return;
        std::ranges::fill(level.Missions(), nullptr);
        std::vector<const Mission*> offered;
        for (const auto& [name, goal] : Game()->Missions()) {
            if (goal && (Chance(1) || level.GetEntityCountOfMission(*goal->MissionEntity()) > 0))
                offered.push_back(goal);
        }
        // Fills from the drawn slot down to 0: a 1 fills slots 1 and 0 and leaves 2 empty. The
        // same goal can be drawn twice.
        for (int slot = Between(0, 2); slot >= 0 && !offered.empty(); --slot) {
            // The offered goals belong to the shared rules, so the count is changed on a clone.
            Mission& goal = *OneOf(offered)->Clone(level.Arena());
            if (auto* const count = dynamic_cast<GoalParameter*>(goal.GetParameter())) {
                count->SetAutoCalculated(Chance(50));
                count->SetGoal(Between(1, 30));
            }
            level.Missions()[static_cast<size_t>(slot)] = &goal;
        }
    }

    void ChooseColors(StillBoard& level) {
        NormalPieceGlobalSettingParameter colors;
        colors.colorPriorities.emplace();
        for (size_t color = 0; color < Game()->ColorNames().size(); ++color)
            colors.colorPriorities->push_back(static_cast<NormalPieceColorPriority>(Between(0, 2)));
        level.FindGlobalSetting(GlobalSettingIndex::NORMAL_PIECE)->SetParameter(&colors);
    }

    static constexpr std::array ways{Direction::DOWN, Direction::LEFT, Direction::UP, Direction::RIGHT};
    engine::Random random;
};

// With enough moves.
bool IsWonBySomeSolver(const std::string& record) {
    // Far above the 15 to 40 that the designer allows, so that a loss does not come from a tight
    // budget.
    constexpr int moves = 300;
    const LevelSource level = LevelSource::OfRecord(record, 0);
    constexpr Skill skills[]{Skill::Hint, Skill::Random, Skill::Best};
    // Twelve plays give each of the three skills four tries, with seeds 1000 to 1011.
    for (int play = 0; play < 12; ++play) {
        // Not the plays of the check.
        const auto trial = level.NewPlay(1000 + play);
        trial->board.SetAllowedMove(moves);
        trial->board.SetInitialAllowedMove(moves);
        if (Solve(*trial, *MakeSolver(skills[play % 3])).isCleared) return true;
    }
    return false;
}

TEST(CarelessLevels, WhatPassesTheCheckIsWonBySomeSolver) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    int passed = 0;
    const int first = FromSetting("CARELESS_FIRST", 1);
    // Seeds 1 to 20 by default. A failure names its seed; CARELESS_FIRST set to it and
    // CARELESS_LEVELS to 1 draws that level alone.
    for (int seed = first; seed < first + FromSetting("CARELESS_LEVELS", 20); ++seed) {
        const std::string record = CarelessDesigner(seed).Draw();
        StillBoard level(CarelessDesigner::Game());
        ASSERT_EQ(RecordSerializationManager::Load(level, record).message, "") << "level " << seed;
        if (!CheckFinishedLevel(level).errorMessages.empty()) continue;
        ++passed;
        EXPECT_TRUE(IsWonBySomeSolver(record)) << "level " << seed;
    }
    // Without this, a run in which the check refused all levels would pass with nothing played.
    EXPECT_GT(passed, 0);
}

}  // namespace
}  // namespace tools

#include "board/abilities/fly_away/fly_away_attack_data.h"
#include "engine/core/tasks/completion_source.h"
#include "support/game_play.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;

// Keeps fly-aways in the air until a test lets them land.
class FlightView final : public NotingView {
public:
    engine::Task<> OnDynamicFlyAway(FlyAwayAttackData& flight, int) override {
        targets.push_back(&flight.TargetTile());
        co_await landing.Completion();
    }

    std::vector<Tile*> targets;
    engine::CompletionSource<bool> landing;
};

TEST(CustomFlyAwayTest, EachOfSeveralSeeksSomethingElse) {
    FlightView view;
    GamePlay game({"FF12121", "2121212", "1212131", "2121212"},
                  {.goal = 5, .wanted = ColorIndex(3), .view = &view});
    game.board->HandleUserInput(game.board->GetTile(0, 3)->AsSpan());
    game.RunFor(1);

    ASSERT_EQ(view.targets.size(), 3u);
    EXPECT_EQ(view.targets[0], game.board->GetTile(5, 1));
    EXPECT_THAT(view.targets, testing::Contains(view.targets[1]).Times(1));
    EXPECT_THAT(view.targets, testing::Contains(view.targets[0]).Times(1));

    view.landing.SetResult(true);
    EXPECT_TRUE(game.play.Settle());
}

TEST(CustomFlyAwayTest, LandsOnTheTileThatItWasSentToThoughTheTargetHasFallen) {
    FlightView view;
    GamePlay game({"F123", "1212", "2121", "1200", "2121"},
                  {.goal = 5, .wanted = ColorIndex(3), .view = &view});
    game.board->HandleUserInput(game.board->GetTile(0, 4)->AsSpan());
    game.board->HandleUserInput(game.board->GetTile(3, 1)->AsSpan());
    game.RunFor(1);
    ASSERT_THAT(game.Picture(), testing::ElementsAre(".1..", "1223", "2112", "1221", "2121"));

    view.broken.clear();
    view.landing.SetResult(true);

    // The rim of its blast still reaches the cube, and nothing below it.
    ASSERT_EQ(view.broken.size(), 1u);
    EXPECT_EQ(view.broken[0].tile, game.board->GetTile(3, 3));
}

}  // namespace
}  // namespace game

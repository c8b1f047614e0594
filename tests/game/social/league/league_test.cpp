#include "backend/backend.h"
#include "backend/rankings/competition_service.h"
#include "engine/core/clock.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/social/league/vantrell_league_helper.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class LeagueTest : public testing::Test {
protected:
    void Press(const std::string& label, const char* screen = nullptr) {
        ASSERT_TRUE(game.WaitUntil([&] { return game.Look().FindButton(label) != nullptr; }, 15)) << label;
        game.Wait(0.5);
        if (screen) game.SaveScreen(screen);
        game.Press(label);
        game.Wait(1);
    }
    void Join() {
        ASSERT_TRUE(Comes("OPEN!"));
        Press("League", "league_open");
        Press("Continue", "league_join");
        game.Wait(2);
    }
    bool Comes(const char* text) {
        return game.WaitUntil([&] { return game.Look().Shows(text); }, 15);
    }

    program::DrivenGame game{{"--gallery", "League"}};
};

TEST_F(LeagueTest, TheWinnerClaimsAndIsPaidOnce) {
    Join();
    VantrellLeagueHelper::GetMyData()->score = 500;
    Press("One win");
    Press("League", "league_running");
    Press("Continue", "league_ranking");

    // The countdown runs out on the button, while the entry still says that it is alive.
    const engine::TimeSpan left = VantrellLeagueHelper::GetMyData()->localEndTime - engine::Clock::UtcNow();
    game.Away(std::chrono::duration<double>(left).count() - 2);
    const int coins = Wallet::GetItemCount("coin");
    ASSERT_TRUE(Comes("Claim!"));
    Press("League");
    EXPECT_FALSE(game.Look().FindButton("Close"));
    Press("Claim", "league_won");

    game.Servers().SetFault("vantrell", {.delay = 1, .path = "/Confirm"});
    game.Wait(1);
    game.SaveScreen("league_reward");
    game.Press("Collect");
    game.Press("Collect");
    EXPECT_TRUE(Comes("OPEN!"));
    EXPECT_EQ(Wallet::GetItemCount("coin"), coins + 1000);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(LeagueTest, ALeagueWithoutARewardIsConfirmedWhenItIsClosed) {
    Join();
    game.Servers().Get<backend::CompetitionService>().EndRound(backend::Competition::League);
    Press("League");
    EXPECT_FALSE(game.Look().FindButton("Claim"));
    Press("Close", "league_lost");
    EXPECT_TRUE(Comes("OPEN!"));
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace game

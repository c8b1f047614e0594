/*
 * Sets faults on the servers and measures what the player feels of them: how long the screen stays
 * locked in the first level, and whether he gets past the name popup. Both tests go through their
 * faults in a loop and name the fault when a check fails.
 */
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/gifts/custom_hollicot_helper.h"
#include "game/social/team/popups/input_name_popup.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "platform/account/ostrane_helper.h"
#include "support/home_game.h"

#include <algorithm>

#include <gtest/gtest.h>

// What a player meets while the servers are slow, silent or in maintenance.

namespace program {
namespace {

// The longest time in which he could do nothing, in seconds.
double LongestLock(DrivenGame& game, int seconds) {
    // The lock is looked at twice a second. Three locked looks in a row count as 1.5 seconds; one
    // free look starts the count again but leaves the longest as it was.
    constexpr double step = 0.5;
    double longest = 0, held = 0;
    for (int i = 0; i < seconds / step; ++i) {
        game.Wait(step);
        held = game.Look().locked ? held + step : 0;
        longest = std::max(longest, held);
    }
    return longest;
}

TEST(BadLineTest, TheFirstLevelIsNeverHeldBySlowOrSilentServers) {
    for (const char* fault : {"all:delay=10", "imprinta:silent"}) {
        DrivenGame game({"--fail", fault});
        ASSERT_TRUE(game.WaitUntil([&] { return game.Look().page == "PlayPage"; })) << fault;
        EXPECT_LE(LongestLock(game, 55), 2) << fault;
    }
}

TEST(BadLineTest, WhoMustGiveANameGetsOnWhateverServiceIsInMaintenance) {
    using game::troupel::InputNamePopup;
    HomeGame home(25, DuePopups::Close, {"--road", "Player"});
    for (const char* fault : {"hollicot:status=503", "all:status=503,retryAfter=3600"}) {
        home.Fault(fault);
        // Makes a request that runs into the fault, so that the service is already known to be
        // unavailable when the name is asked for.
        foundation::ApplicationScope().Run(game::CustomHollicotHelper::Load());
        home.Wait(1);
        ASSERT_TRUE(platform::OstraneHelper::IsServiceUnavailable());
        // The second round would otherwise still have the name "Ann" from the first, and no reason
        // to ask.
        game::troupel::Teams().GetTroupel()->SetMyUserName("");
        foundation::ApplicationScope().Run(InputNamePopup::EnsureName(InputNamePopup::State::DevadOvizu));
        home.AwaitPopup(InputNamePopup::Name);
        home.Press("PlayerName");
        // The line break at the end confirms the name.
        home.Type("Ann\n");
        ASSERT_TRUE(home.WaitUntil([&] { return home.Look().popups.empty(); }, 15)) << fault;
        EXPECT_EQ(game::troupel::Teams().MyData().Name, "Ann");
    }
}

}  // namespace
}  // namespace program

/*
 * Runs one routine from arrival on the tab to leaving it, which draws the list, waits for a
 * disconnected state, and draws again after a pause or a press of the try-again button. The
 * button's listener just sets a flag, which the routine polls.
 */
#include "game/social/leaderboard/leaderboard_tab.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/meta/sync/network_recovery_helper.h"
#include "game/social/leaderboard/leaderboard_root.h"
#include "platform/account/ostrane_helper.h"
#include "services/leaderboard/marquel_helper.h"
#include "services/ranking/service_calls.h"

namespace game {

void LeaderboardTab::Initialize(ui::TabSwiper& swiper) {
    Tab::Initialize(swiper);
    root->Init();
    root->TryAgainButton().AddListener([this] { isAskedAgain = true; });
}

void LeaderboardTab::Refresh() {
    root->Refresh();
}

void LeaderboardTab::OnWillLoad() {
    Tab::OnWillLoad();
    StartRoutine(ShowAndTryAgain());
}

void LeaderboardTab::OnDidUnload() {
    // The loop ends before the list is given up, so no later retry can draw into it.
    StopRoutines();
    root->Abandon();
    Tab::OnDidUnload();
}

engine::Task<> LeaderboardTab::ShowAndTryAgain() {
    constexpr double pause = 5;
    for (;;) {
        platform::OstraneHelper::IsReady() ? Refresh() : co_await EnterWithNetworkRecoveryAsync();
        do {
            co_await engine::WaitUntil([this] { return root->IsDisconnected(); });
            // Cleared after the disconnection is seen, so an earlier press does not cut this pause
            // short.
            isAskedAgain = false;
            const engine::Deadline deadline(pause);
            co_await engine::WaitUntil([&] { return isAskedAgain || deadline.Token().IsCancelled(); });
            // Meanwhile the player may have found a list under another button.
        } while (!root->IsDisconnected());
    }
}

engine::Task<> LeaderboardTab::EnterWithNetworkRecoveryAsync() {
    // Hides the list while the recovery runs, since the root shows it in the Connected state
    // alone.
    root->OnChangeLeaderboardState(LeaderboardState::Loading);
    if (co_await services::RunToItsEnd(NetworkRecoveryHelper::EnsureOstraneReadyAsync()))
        services::marquel::MarquelHelper::UpdateAllCaches();
    // Also without an account: in an outage there are the cache files, and otherwise something to tell.
    Refresh();
}

void LeaderboardTab::Describe(engine::Fields& fields) {
    fields.Add("root", root);
}

}  // namespace game

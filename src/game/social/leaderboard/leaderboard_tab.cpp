#include "game/social/leaderboard/leaderboard_tab.h"

#include "engine/scene/fields.h"
#include "game/meta/sync/network_recovery_helper.h"
#include "game/social/leaderboard/leaderboard_root.h"
#include "platform/account/ostrane_helper.h"
#include "services/leaderboard/marquel_helper.h"
#include "services/ranking/service_calls.h"

namespace game {

void LeaderboardTab::Initialize(ui::TabSwiper& swiper) {
    Tab::Initialize(swiper);
    root->Init();
}

void LeaderboardTab::Refresh() {
    root->Refresh();
}

void LeaderboardTab::OnWillLoad() {
    Tab::OnWillLoad();
    if (platform::OstraneHelper::IsReady()) return Refresh();
    StartRoutine(EnterWithNetworkRecoveryAsync());
}

void LeaderboardTab::OnDidUnload() {
    StopRoutines();
    root->Abandon();
    Tab::OnDidUnload();
}

engine::Task<> LeaderboardTab::EnterWithNetworkRecoveryAsync() {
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

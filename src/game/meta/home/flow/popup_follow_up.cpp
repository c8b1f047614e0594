#include "game/meta/home/flow/popup_follow_up.h"

#include "foundation/diagnostics/guard_step.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/ui/play_button_result.h"

namespace game {

using namespace engine;

// The player may sign in, and take the server's copy.
static Task<ResultsOfFlow> ShowDataSync(RewardParam::Type type) {
    bool isServerSelected = false;
    const Subscription listening =
        DataSyncHelper::OnServerSelectedCallback().Add([&isServerSelected] { isServerSelected = true; });
    Task<> offer = type == RewardParam::Type::Iap ? DataSyncHelper::ShowPopupAfterPurchase()
                                                  : DataSyncHelper::ShowPopupAfterGetReward();
    co_await offer;
    co_return isServerSelected ? ResultsOfFlow::StopMainSceneFlow : ResultsOfFlow::Normal;
}

static Task<ResultsOfFlow> FollowReward(RewardParam reward) {
    if (reward.NeedToAnim()) co_await RewardManager::GiveRewardsAndShowAnim(reward);
    co_return co_await ShowDataSync(reward.type);
}

static Task<ResultsOfFlow> FollowCloseParam(ui::AnyValue closeParam) {
    if (const auto* const reward = closeParam.As<RewardParam>()) co_return co_await FollowReward(*reward);
    if (closeParam.Or<PlayButtonResult>().goToLevel) {
        const bool goes = co_await ReadyPopup::ShowAsync();
        co_return goes ? ResultsOfFlow::GoToPlayPage : ResultsOfFlow::RejectToGoPlayPage;
    }
    if (const auto* const pass = closeParam.As<PremiumPassPopupCloseParam>())
        co_await PremiumPassHelper::ProcessWithMainPopupCloseParam(*pass);
    co_return ResultsOfFlow::Normal;
}

Task<ResultsOfFlow> PopupFollowUp::Process(ui::AnyValue closeParam) {
    return foundation::GuardStep("ProcessAfterClosePopup", FollowCloseParam(std::move(closeParam)),
                                 ResultsOfFlow::Normal);
}

}  // namespace game

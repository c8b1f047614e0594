#include "game/meta/home/flow/home_default_flow_strategy.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/guard_step.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/events/rockets/zazovi_zarer_banner.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/home/episodes/scenery/home_meta_handler.h"
#include "game/meta/home/episodes/stars/page_overlays.h"
#include "game/meta/home/flow/home_anim_utility.h"
#include "game/meta/home/flow/home_flow_controller.h"
#include "game/meta/home/icons/page_banner_handler.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/store/store_system.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/startup/newest_game.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "services/competition/vantrell_helper.h"
#include "ui/lock/screen_lock.h"

namespace game {

using namespace engine;

// -- the screen

void HomeDefaultFlowStrategy::Initialize() {
    isStopped = false;
    services::vantrell::VantrellHelper::Instance().RetryNow();
    DevadOvizuHelper::OnEnterMainPage();
    PremiumPassHelper::OnEnterMainPage();
    VuzezAriroManager::Instance().OnEnterMainPage();
    zazoviZarerBanner->Initialize();
    leftBannerHandler->Initialize();
    rightBannerHandler->Initialize();

    homeAnimUtility->HidePlayButtonDirectly();
    homeAnimUtility->HideMetaIconDirectly();
    homeAnimUtility->HideIconsDirectly();
    homeAnimUtility->HideBottomUIDirectly();
    homeMetaHandler->Initialize();
    homeAnimUtility->UpdateMetaIconDirectly();

    homeAnimUtility->UpdatePlayButtonDirectly(LevelInformer::LevelIndexToPlayThisTime());

    purchases = StoreSystem::OnShopItemStatusChanged().Add([this](const std::string&) { ArrangeIcons(); });
    passChanges = PremiumPassHelper::ArrangeIcon([this] { ArrangeIcons(); });
    iconChecks.emplace("home icons").Run(CheckIconsEverySecond());
}

void HomeDefaultFlowStrategy::UnInitialize() {
    leftBannerHandler->UnInitialize();
    rightBannerHandler->UnInitialize();
    homeMetaHandler->UnInitialize();
    purchases.Cancel();
    passChanges.Cancel();
    iconChecks.reset();
}

Task<> HomeDefaultFlowStrategy::ChangeMeta() {
    co_await homeMetaHandler->ChangeNextEpisode();
    homeAnimUtility->UpdateMetaIconDirectly();
}

Task<> HomeDefaultFlowStrategy::CheckIconsEverySecond() {
    while (true) {
        CollectEventController::CheckAndResetEvents();
        DailySpinManager::Instance().CheckAndResetEvents();
        ArrangeIcons();
        co_await Delay(1);
    }
}

void HomeDefaultFlowStrategy::ArrangeIcons() {
    foundation::Guard("ZazoviZarerBanner.Refresh", [this] { zazoviZarerBanner->Refresh(); });
    leftBannerHandler->ArrangeIcons();
    rightBannerHandler->ArrangeIcons();
}

Task<> HomeDefaultFlowStrategy::OnDidEnter() {
    ArrangeIcons();
    if (!LevelInformer::IsAfterLevelClear() ||
        LevelInformer::IsLevelToStayPlayScene(LevelInformer::CurrentLevelIndex()))
        IapRewardPopup::NoCachedCoinRewardAnim();

    const ui::ScreenMultiLock lock;
    homeAnimUtility->HideTopUIDirectly();
    co_await Delay(0.2);
    co_await homeAnimUtility->AnimShowUI();
}

Task<> HomeDefaultFlowStrategy::OnDidLeave() {
    const ui::ScreenMultiLock lock;
    co_await homeAnimUtility->AnimHideUI();
}

// -- the entry sequence

Task<ResultsOfFlow> HomeDefaultFlowStrategy::Activate() {
    co_await foundation::GuardStep("ShowClearReward", ShowClearReward());
    co_await foundation::GuardStep("PlayRocketSequence", zazoviZarerBanner->PlayRocketSequence());

    const ResultsOfFlow afterEnds = co_await ShowDuePopups(PopupFlowType::ContentsEnd);
    if (EndsFlow(afterEnds)) co_return afterEnds;

    co_await foundation::GuardStep("ShowCollected", ShowCollected());

    const ResultsOfFlow result = co_await ShowDuePopups(PopupFlowType::ContentsCompleteOrOpen);
    if (!EndsFlow(result)) co_await ProcessAfterMainFlow();
    co_return result;
}

Task<> HomeDefaultFlowStrategy::ShowClearReward() {
    const ui::ScreenMultiLock lock;
    co_await MainPageOverlay::AnimateGetStar();
    co_await IapRewardPopup::ShowCachedCoinReward();
}

Task<ResultsOfFlow> HomeDefaultFlowStrategy::ShowDuePopups(PopupFlowType flowType) {
    return foundation::GuardStep("ShowDuePopups", Walk(flowType), ResultsOfFlow::Normal);
}

Task<ResultsOfFlow> HomeDefaultFlowStrategy::Walk(PopupFlowType flowType) {
    ResultsOfFlow result = ResultsOfFlow::Normal;
    co_await AwaitNextStep();
    if (isStopped) co_return ResultsOfFlow::StopMainSceneFlow;

    for (IPopupCheckable* const check : CheckablePopupHelper::GetAllPopupCheckList(flowType)) {
        ui::AnyValue closeParam = co_await check->ShowPopup();
        ArrangeIcons();
        result = co_await check->ProcessAfterClosePopup(std::move(closeParam));
        if (EndsFlow(result)) break;
        co_await AwaitNextStep();
        if (isStopped) co_return ResultsOfFlow::StopMainSceneFlow;
    }
    co_return result;
}

// The player may have opened something between two steps, and a popup that is changing refuses the next. What
// he has asked for may still be loading, and comes before what he hasn't.
Task<> HomeDefaultFlowStrategy::AwaitNextStep() const {
    const auto isFree = [] {
        return HomeFlowController::IsScreenFree() && !ui::ScreenLock::IsLock() &&
               !ui::ScreenMultiLock::IsLock();
    };
    if (!isFree()) co_await WaitUntil([&] { return isStopped || isFree(); });
    if (!isStopped) co_await NewestGame::AwaitBeforeGift();
}

Task<> HomeDefaultFlowStrategy::ShowCollected() {
    const ui::ScreenMultiLock lock;
    co_await homeAnimUtility->AnimateUpdateIcons();
}

Task<> HomeDefaultFlowStrategy::ProcessAfterMainFlow() {
    Task<> left = leftBannerHandler->ProcessAfterMainFlow();
    co_await rightBannerHandler->ProcessAfterMainFlow();
    co_await left;
}

void HomeDefaultFlowStrategy::Describe(Fields& fields) {
    fields.Add("homeMetaHandler", homeMetaHandler)
        .Add("homeAnimUtility", homeAnimUtility)
        .Add("zazoviZarerBanner", zazoviZarerBanner)
        .Add("leftBannerHandler", leftBannerHandler)
        .Add("rightBannerHandler", rightBannerHandler);
}

}  // namespace game

#include "game/meta/shop/video/reward_video_ads.h"

#include "engine/core/application.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "platform/ads/ad_manager.h"
#include "platform/core/platform.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

using platform::promotion::AdManager;

bool HasVideoToShow() {
    return AdManager::Instance() && AdManager::Instance()->IsPossibleToShowVideo();
}

}  // namespace

engine::Task<bool> RewardVideoAds::ShowVideoAd(std::string zone, Video::CloseCallback callback) {
    if (!engine::Device::IsReachable() || !HasVideoToShow()) {
        ui::PopupManager::Show(engine::Device::IsReachable() ? "NoAdsPopup" : "InternetConnectionPopup");
        co_return false;
    }
    ui::ScreenLock::Lock();
    platform::Platform::SetRecoverPoint("videoad");
    foundation::Assertion::Check(!zone.empty(), "RewardVideoAds.ShowVideoAd: the zone is empty");
    LogHelper::ChanceClassification(zone, LogHelper::Classification::REWARD, "watch");

    // Shared, for the caller may have gone by the time of the answer.
    const auto adResult = std::make_shared<std::optional<Video::Result>>();
    AdManager::Instance()->ShowVideo(zone, [=](Video::Result result) {
        *adResult = result;
        ui::ScreenLock::Unlock();
        const bool isWatched = result == Video::Result::COMPLETE_SHOW;
        LogHelper::EndChanceProcessIfExist(zone, isWatched ? "success" : "unknown_error");
        if (isWatched) SendLogOnSuccess();
        if (callback) callback(result);
    });
    // Polled, so that the caller goes on only when the manager is done with this video.
    co_await engine::WaitUntil([adResult] { return adResult->has_value(); });
    if (*adResult == Video::Result::LOAD_TIMEOUT) co_await ui::PopupManager::ShowAsync("NoAdsPopup");
    co_return *adResult == Video::Result::COMPLETE_SHOW;
}

bool RewardVideoAds::IsAvailableRewardVideoAd() {
    return engine::Application::IsEditor() || (engine::Device::IsReachable() && HasVideoToShow());
}

void RewardVideoAds::SendLogOnSuccess() {
    LogHelper::SendActionEvent(LogHelper::ActionCampaign::GET_AD_REWARD);
    LogHelper::SendEventLog("reward_watch_all");
}

}  // namespace game

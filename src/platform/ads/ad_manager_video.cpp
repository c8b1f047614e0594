/*
 * Loads the videos, picks one to show and settles its result. RunVideoAds goes on in the
 * background and replaces lapsed videos. ShowVideo checks that a show is possible, then the daily
 * limit, and passes the unit to ShowVideoAd, which locks the screen. CloseVideo takes the report,
 * decides about the reward, unlocks the screen and answers the caller.
 */
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/closed_callback_safe_resolver.h"
#include "platform/ads/promotion_log.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"

namespace platform::promotion {
namespace {

// Who has sat through this many seconds gets his reward, whatever the unit says.
constexpr double secondsThatCountAsWatched = 30;

}  // namespace

// Shared by the copies of the close callback, so it lives as long as one of them can still report.
// showTime is taken when the show is requested, not when the ad appears. unit refers to a video
// that videoList owns.
struct AdManager::VideoShow {
    Video& unit;
    std::string zone;
    Video::CloseCallback onClose;
    double showTime = RealTime();
    bool isClosed = false;
};

// Searches from the unit found last and wraps round: with three units and currentVideoNumber 2 the
// order is 2, 0, 1. If only 0 is loaded, it is returned and the next search starts there. When
// none is loaded the first is returned, so callers must test IsLoaded where it matters.
Video* AdManager::VideoInst() {
    for (size_t i = 0; i < videoList.size(); ++i) {
        const size_t index = (currentVideoNumber + i) % videoList.size();
        if (!videoList[index]->IsLoaded()) continue;
        currentVideoNumber = index;
        return videoList[index].get();
    }
    return videoList.empty() ? nullptr : videoList.front().get();
}

// Doesn't end by itself: after the first loads it stays in the loop below.
engine::Task<> AdManager::RunVideoAds() {
    LogLine("AdManager :: RunVideoAds Start");
    for (size_t i = 0; i < videoList.size(); ++i) {
        LogLine("AdManager :: RunVideoAds :: Loading video {0}", i);
        videoList[i]->Load({});
        // With more than 2048 MB the loads all start at once. Otherwise, or when the size is
        // unknown (0), each waits for the one before it, so that they don't pile up in memory.
        if (SystemMemorySize() > LowEndDeviceMemoryThreshold) continue;
        const bool isLoaded = co_await WaitForVideoLoad(*videoList[i], WaitForVideoLoadTimeOut, 5000);
        if (!isLoaded) LogLine("AdManager :: RunVideoAds :: Video failed to load within timeout");
    }
    // For who plays on without a break.
    while (true) {
        co_await engine::Delay(60);
        ReplaceLapsedVideos();
    }
}

// Reloads only videos that are loaded but no longer available; those not loaded are left alone. In
// restricted mode nothing is loaded ahead, so there is nothing to replace.
void AdManager::ReplaceLapsedVideos() {
    if (AdAllowedStatus() != AdAllowedType::ALL) return;
    for (const auto& video : videoList) {
        if (video->IsLoaded() && !video->IsAvailable()) video->Load({});
    }
}

// Looks first and sleeps afterwards, so a loaded video gives true without a wait. With 100 and
// 5000 it looks about every 5 seconds and gives up at the first look after more than 100 seconds.
// The load itself isn't cancelled.
engine::Task<bool> AdManager::WaitForVideoLoad(const Video& video, int timeoutSeconds,
                                               int checkIntervalMilliseconds) {
    const engine::Moment start = engine::Clock::UtcNow();
    while (!video.IsLoaded()) {
        if (engine::Clock::UtcNow() - start > std::chrono::seconds(timeoutSeconds)) co_return false;
        co_await engine::Delay(checkIntervalMilliseconds / 1000.0);
    }
    co_return true;
}

// Leaves out the daily limit, which ShowVideo tests on its own to answer with a different result.
bool AdManager::IsPossibleToShowVideo() {
    return ModuleGuard("AdManager.IsPossibleToShowVideo", [this] {
        if (IsProhibited() || !Config()) return false;
        const Video* const unit = VideoInst();
        if (!unit) LogLine("AdManager :: IsPossibleToShowVideo :: video instance is null");
        if (!unit || IsShortOfMemoryFor("IsPossibleToShowVideo")) return false;
        return IsRestricted() || (unit->IsLoaded() && unit->IsAvailable());
    });
}

bool AdManager::IsPossibleToShowVideo(AdShowStatusResult& result) {
    // Cleared first, so that the caller doesn't read old figures when there is no unit.
    result = {};
    const Video* const unit = VideoInst();
    if (!unit) return false;
    // First, so that the figures are not yesterday's.
    const bool isLimitReached = VideoLimitManager::IsAdExposureLimitReached();
    // Filled in before the refusal below, so the figures are there even when the answer is false.
    result = unit->SetDefaultAdShowStatusResult();
    if (IsProhibited() || !Config() || (!IsRestricted() && !unit->IsLoaded())) return false;
    result.adShowStatus = isLimitReached ? AdShowStatus::DAILY_LIMIT_REACHED : AdShowStatus::SHOWABLE;
    // ShowVideo asks the other overload, which also looks at free memory and IsAvailable, so true
    // here doesn't promise a show.
    return true;
}

// Each request that has an onClose is answered through it, also at the daily limit, where
// onDailyLimitReached is called in addition. An empty onDailyLimitReached is ignored by
// CallbackNextFrame, and the dialog takes its place.
void AdManager::ShowVideo(const std::string& zone, Video::CloseCallback onClose,
                          DailyLimitCallback onDailyLimitReached) {
    if (!onClose) return FailAssertion("onClose is null");
    if (!IsPossibleToShowVideo()) return CallbackNextFrame(onClose, Video::Result::NOT_POSSIBLE_TO_SHOW);
    Video& unit = *VideoInst();
    if (!VideoLimitManager::IsAdExposureLimitReached()) {
        Raise(OnPrevShow, AdType::VIDEO);
        return ShowVideoAd(unit, zone, std::move(onClose));
    }
    LogLine("AdManager ShowVideo :: Daily ad limit reached");
    const AdShowStatusResult status = unit.GetAdShowStatusResult();
    if (!onDailyLimitReached) VideoLimitManager::ShowDefaultAdLimitReachedDialog(status);
    CallbackNextFrame(onDailyLimitReached, status);
    CallbackNextFrame(onClose, Video::Result::DAILY_LIMIT_REACHED);
}

void AdManager::ShowVideoAd(Video& unit, const std::string& zone, Video::CloseCallback onClose) {
    LogLine("AdManager :: ShowVideoAd");
    if (!PlatformContext::Instance()) {
        FailAssertion("PlatformContext.Instance is null");
        return CallbackNextFrame(onClose, Video::Result::NOT_POSSIBLE_TO_SHOW);
    }
    const auto show = std::make_shared<VideoShow>(unit, zone, std::move(onClose));
    const Video::CloseCallback close =
        later.Bind([this, show](Video::Result result) { CloseVideo(*show, result); });
    const auto shown = [this] {
        LogLine("ShownCallback");
        Raise(OnShown, AdType::VIDEO);
    };
    try {
        ScreenLock().Lock(PlatformContext::AppDisplayName());
        unit.Show(zone, shown, close);
    } catch (const std::exception& error) {
        foundation::QorviLogger::LogError(
            foundation::Format("[ShowVideoAd] ScreenLock unlocked on exception : {0}", error.what()));
        ScreenLock().Unlock();
        // Goes through close and not straight to onClose, so that CloseVideo does the rest of the
        // work. Waiting a frame keeps the answer out of the caller's own call.
        CallbackNextFrame(close, Video::Result::SHOW_FAILED);
    }
}

void AdManager::CloseVideo(VideoShow& show, Video::Result result) {
    using Result = Video::Result;
    LogLine("CloseCallback");
    // A second report must not touch the lock or the resolver, which may be the next video's by now.
    if (std::exchange(show.isClosed, true)) return;
    AdManagerVideoClosedCallbackSafeResolver::SetResolved();

    // In restricted mode the video is loaded only for the show, so a timeout means that no ad was
    // seen. It raises OnClosed but counts no impression and doesn't put off the next interstitial.
    const bool isSkipped = result == Result::LOAD_TIMEOUT && IsRestricted();
    if (isSkipped) LogLine("CloseCallback [RestrictedAds]  Skipped because LoadTimeout");
    // Cancelled 31 seconds after the request, the show counts as complete; after 29 seconds it
    // stays cancelled. The change has to come before the next test, so that the reward is counted
    // and onClose gets COMPLETE_SHOW.
    if (result == Result::USER_CANCELED && RealTime() - show.showTime >= secondsThatCountAsWatched) {
        AnalyticsHelper::LogEvent("UserCanceledRewardAds",
                                  {"USER_CANCELED", "VIDEO", show.zone, show.unit.GetNetworkAdapterName()});
        result = Result::COMPLETE_SHOW;
    }
    if (result == Result::COMPLETE_SHOW) {
        Platform::SafeCallback([&] {
            ActionEventManager::AddValue(AnalyticsConstants::AEO_Events::VIDEO, 1);
            // Counted before onClose is called, so a caller that asks about the daily limit there
            // gets the new figure.
            VideoLimitManager::IncrementVideoExposureCount();
            show.unit.videoLimitManager.RaiseOnVideoShowSuccess();
        });
    }
    ScreenLock().Unlock();
    Platform::SafeCallback(show.onClose, result);
    isSkipped ? Raise(OnClosed, AdType::VIDEO) : CountImpression(AdType::VIDEO);
}

}  // namespace platform::promotion

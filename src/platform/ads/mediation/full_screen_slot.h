#pragma once

#include "engine/core/clock.h"
#include "platform/ads/ad_units.h"
#include "platform/ads/mediation/ad_reports.h"
#include "platform/ads/step_scope.h"

namespace platform::promotion {

// Reports an empty key of that unit.
void CheckAdKey(std::string_view key, std::string_view message);
// Runs the load when the SDK allows it. If it never will, the callback hears so, or else the holder's.
int LoadWithInitSafety(const StepScope& unit, std::function<void()> load, const LoadCallback& callback,
                       const AdManagerCallbackListener& holder);

// What the interstitial and the video unit have in common: the one ad that they hold, and its show.
class FullScreenSlot {
public:
    // Seconds from the return until a close counts as lost.
    static constexpr float closeDelay = 2;

    explicit FullScreenSlot(AdType type) : type(type) {}
    FullScreenSlot(const FullScreenSlot&) = delete;
    FullScreenSlot& operator=(const FullScreenSlot&) = delete;
    ~FullScreenSlot() { RestoreAudio(); }

    void Keep(std::shared_ptr<engine::FullScreenAd> ad, engine::AdEvents events);
    // False when there was none.
    bool DestroyAd();
    bool CanShowAd() const { return admob && admob->CanShowAd(); }
    // The networks let an ad lapse after an hour. Not every one says so before the show.
    bool HasLapsed() const { return engine::Clock::TimeSinceBoot() - keptAt >= std::chrono::hours(1); }
    // After a failed load, unless ads are restricted. A second call replaces the first.
    void RetryLater(std::function<void()> load);

    // Under RESTRICTED a show waits a moment for its load.
    void AwaitLoad(const std::string& zone, std::function<void()> timedOut);
    // The zone of the show that waits, which from now on counts as in time.
    std::optional<std::string> TakeWaitingShow();

    void BeginShow(const std::string& zone);
    // Drops the steps of this show. True when it had reached the SDK, and so has used up the ad.
    bool EndShow();
    double SinceShow() const { return RealTime() - showInvokeTime; }

    void LogChance(const std::string& zone) const { LogImpression("chance", zone, {}); }
    void LogDelay() const;
    void LogOutcome(bool success, const std::optional<std::string>& openTime = {}) const {
        LogImpression(success ? "success" : "fail", targetZone, openTime);
    }
    std::optional<engine::AdResponseInfo> ResponseInfo() const {
        return admob ? admob->GetResponseInfo() : std::nullopt;
    }

    std::shared_ptr<engine::FullScreenAd> admob;
    AdMobResponseData responseData;
    FullScreenStatus status = FullScreenStatus::None;
    // Steps that last as long as the unit, and as the present show.
    StepScope unit, show;

private:
    void LogImpression(const char* stage, const std::string& zone,
                       const std::optional<std::string>& openTime) const;
    void RestoreAudio();

    AdType type;
    StepScope retry;
    engine::TimeSpan keptAt{};
    std::string targetZone;
    std::optional<std::string> waitingZone;
    double showInvokeTime = 0;
    // The audio pause from before the show, while there is a show.
    std::optional<bool> alBak;
};

}  // namespace platform::promotion

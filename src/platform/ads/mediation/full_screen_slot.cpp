/*
 * Holds what full-screen units share: the ad, its status, the retry, a show that waits for its
 * load, and the sound state to restore. Keep takes an ad in and DestroyAd lets it go; BeginShow
 * and EndShow enclose a show.
 */
#include "platform/ads/mediation/full_screen_slot.h"

#include "engine/audio/audio_pause.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/mediation/ad_mob_mediation_helper.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/platform.h"
#include "ui/lock/screen_lock.h"

namespace platform::promotion {

void CheckAdKey(std::string_view key, std::string_view message) {
    foundation::Assertion::Check(!engine::Trim(key).empty(), message);
}

int LoadWithInitSafety(const StepScope& unit, std::function<void()> load, const LoadCallback& callback,
                       const AdManagerCallbackListener& holder) {
    // The callback is copied but the holder is held by reference, so it must outlive the wait. Its
    // listener is looked up when the refusal happens.
    const auto refuse = [callback, &holder] {
        Platform::SafeCallback(callback ? callback : holder.OnAdLoad, false);
    };
    return AdMobMediationHelper::DoWithInitSafety(unit.Bind(std::move(load)), unit.Bind(refuse));
}

void FullScreenSlot::Keep(std::shared_ptr<engine::FullScreenAd> ad, engine::AdEvents events) {
    // An ad has arrived, so a planned retry is dropped.
    retry.Renew();
    admob = std::move(ad);
    keptAt = engine::Clock::TimeSinceBoot();
    admob->SetEvents(std::move(events));
    responseData.Update(admob->GetResponseInfo());
}

bool FullScreenSlot::DestroyAd() {
    if (!admob) return false;
    // The events are taken off because their handlers point to the unit, and the SDK may still
    // hold the ad.
    std::exchange(admob, nullptr)->SetEvents({});
    status = FullScreenStatus::Init;
    return true;
}

void FullScreenSlot::RetryLater(std::function<void()> load) {
    // Renewed first, so that failures in a row don't pile up retries.
    retry.Renew();
    if (AdManager::AdAllowedStatus() == AdManager::AdAllowedType::ALL)
        retry.After(AdManager::VideoLoadRetryInterval, std::move(load));
}

void FullScreenSlot::AwaitLoad(const std::string& zone, std::function<void()> timedOut) {
    waitingZone = zone;
    show.After(AdManager::RestrictedAdShowingSec, [this, timedOut] {
        ui::ScreenLock::Unlock();
        // The screen is unlocked in either case, but the request is answered here just if no load
        // has taken the zone.
        if (std::exchange(waitingZone, std::nullopt)) timedOut();
    });
}

std::optional<std::string> FullScreenSlot::TakeWaitingShow() {
    // If the restriction has been lifted meanwhile, the zone stays and the timeout answers the
    // request.
    return AdManager::IsRestricted() ? std::exchange(waitingZone, std::nullopt) : std::nullopt;
}

void FullScreenSlot::BeginShow(const std::string& zone) {
    status = FullScreenStatus::Show;
    // A state already saved is kept, as the sound may be paused by the show itself by now.
    if (!alBak) alBak = engine::AudioPause::IsSet();
    targetZone = zone;
    showInvokeTime = RealTime();
    // Saved before the ad appears, so a crash during it can be traced to it.
    responseData.SaveAsLastViewed(engine::ToLower(engine::EnumName(type)));
}

bool FullScreenSlot::EndShow() {
    show.Renew();
    waitingZone.reset();
    // The saved sound state doubles as the mark that a show has begun.
    if (!alBak) return false;
    RestoreAudio();
    status = FullScreenStatus::Init;
    return true;
}

void FullScreenSlot::RestoreAudio() {
    if (alBak) engine::AudioPause::Set(*std::exchange(alBak, std::nullopt));
}

void FullScreenSlot::LogDelay() const {
    AnalyticsHelper::LogEvent("impression", {"delay", targetZone, responseData.NetworkAdapterName,
                                             engine::EnumName(type), static_cast<float>(SinceShow())});
}

void FullScreenSlot::LogImpression(const char* stage, const std::string& zone,
                                   const std::optional<std::string>& openTime) const {
    // An empty text is sent as an empty value, not as a string.
    const auto orNone = [](const std::string& text) {
        return text.empty() ? EventValue() : EventValue(text);
    };
    EventValues values{stage,
                       zone,
                       orNone(responseData.NetworkAdapterName),
                       engine::EnumName(type),
                       orNone(responseData.ResponseId),
                       orNone(responseData.AdSourceId)};
    // Comes last, so the six values before it keep their places with or without it.
    if (openTime) values.emplace_back(*openTime);
    AnalyticsHelper::LogEvent("impression", std::move(values));
}

}  // namespace platform::promotion

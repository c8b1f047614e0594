/*
 * Decides whether an interstitial may be shown, and takes it from the request to its close.
 * ShowInterstitial asks IsPossibleToShowInterstitial, then ShowInterstitialAd locks the screen and
 * shows the unit a second later. Each ending goes through one close callback to CloseInterstitial,
 * which unlocks the screen, answers the caller and restarts the interval that IsTimeToShow
 * measures.
 */
#include "platform/ads/ad_manager.h"
#include "platform/ads/closed_callback_safe_resolver.h"
#include "platform/ads/promotion_log.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/device/native_interface.h"

#include <algorithm>

namespace platform::promotion {

void AdManager::RunInterstitialAds() {
    LogLine("AdManager.RunInterstitialAds");
    if (interstitial->IsLoadable()) interstitial->Load({});
}

bool AdManager::IsPossibleToShowInterstitial(const std::string& zone, bool isEnter) {
    const auto refuse = [](const std::string& reason) {
        LogLine("AdManager :: IsPossibleToShowInterstitial :: {0}", reason);
        return false;
    };
    if (IsProhibited()) return false;
    if (!running) return refuse(" Running is false");
    if (!useInterstitial) return refuse("useInterstitial is false");
    // The remote value may still block this country, so nothing is shown until it has been dealt
    // with.
    if (isInterstitialRcPending) return refuse("RC not yet applied, blocking interstitial");
    if (IsDeviceCountryBlockedInterstitial())
        return refuse("blocked in country " + NativeInterface::GetCurrentLocaleID());
    if (!interstitial) return refuse("InterstitialInst is null");
    if (!IsTimeToShow(zone, isEnter))
        return refuse(foundation::Format("({0}, {1}) not time to show", zone, isEnter));
    // Stands after the time check, so that a request which would have been refused anyway doesn't
    // use up the skip. A refusal for memory or a missing load, further down, comes after it has
    // been used.
    if (std::exchange(skipInterstitial, false)) return refuse("Flag skipInterstitial is true.");
    if (IsShortOfMemoryFor("IsPossibleToShowInterstitial")) return false;
    // In restricted mode nothing is loaded ahead, so a missing load is no reason to refuse.
    return IsRestricted() || interstitial->IsLoaded(zone) ||
           refuse(foundation::Format("({0}, {1}) not loaded", zone, isEnter));
}

// Returns the matching zone of the configuration, or null when it is too early, when no zone
// matches or when ads are prohibited.
const InterstitialZone* AdManager::IsTimeToShow(const std::string& zoneName, bool isEnter) const {
    const double now = RealTime();
    if (IsProhibited() || now < timeOfEndSkip) return nullptr;
    if (!foundation::Assertion::Check(Config() != nullptr, "Config is null")) return nullptr;
    const InterstitialZone* const zone = Config()->GetZoneByCondition(zoneName, isEnter);
    // With the last ad closed at 100 and an Interval of 60, 160 is still too early and 161 is not.
    // lastDisplayTime starts at -1000, so the first ad needn't wait for an Interval below 1000.
    if (zone && now - lastDisplayTime > zone->Interval) return zone;
    if (zone) {
        LogLine("AdManager :: IsTimeToSHow :: IsIntervalPassed fail. {0} Wait for more {1} seconds", zoneName,
                lastDisplayTime + zone->Interval - now);
    } else {
        LogLine("no zone({0},{1}) matched.", zoneName, isEnter);
    }
    return nullptr;
}

void AdManager::SkipInterstitial(float seconds) {
    LogLine("SkipInterstitialForSeconds : {0}", seconds);
    // At 100, a call with 30 gives 130: IsTimeToShow refuses below 130 and no longer at 130.
    timeOfEndSkip = RealTime() + seconds;
}

// Reads the list anew at each call, so a remote promotion counts as soon as it is applied. The
// locale ID must match an entry exactly.
bool AdManager::IsDeviceCountryBlockedInterstitial() const {
    return std::ranges::count(InterstitialBlockedCountries(), NativeInterface::GetCurrentLocaleID()) > 0;
}

void AdManager::SyncInterstitialInstanceWithBlockedCountries() {
    constexpr const char* tag = "AdManager :: SyncInterstitialInstanceWithBlockedCountries";
    if (!interstitial || !IsDeviceCountryBlockedInterstitial()) return;
    // Keeping the unit lets no further ad through, since IsPossibleToShowInterstitial tests the
    // country itself.
    if (InterstitialAdShown) return LogLine("{0} :: skip destroy, interstitial ad is showing", tag);
    LogLine("{0} :: country {1} blocked, destroying interstitial instance", tag,
            NativeInterface::GetCurrentLocaleID());
    interstitial->Destroy();
    // A later Run may set useInterstitial again from its mode, but it also tests this pointer.
    interstitial.reset();
    useInterstitial = false;
}

void AdManager::ShowInterstitial(const std::string& zone, bool isEnter, Interstitial::CloseCallback onClose) {
    if (!IsPossibleToShowInterstitial(zone, isEnter))
        return CallbackNextFrame(onClose, Interstitial::Result::NOT_POSSIBLE_TO_SHOW);
    Raise(OnPrevShow, AdType::INTERSTITIAL);
    // A flag left over from a video would otherwise hold back the interstitial at the next return
    // from a pause.
    VideoAdShown = false;
    ShowInterstitialAd(zone, onClose);
}

void AdManager::ShowInterstitialAd(const std::string& zone, const Interstitial::CloseCallback& onClose) {
    if (!PlatformContext::Instance()) {
        FailAssertion("PlatformContext.Instance is null");
        return CallbackNextFrame(onClose, Interstitial::Result::NOT_POSSIBLE_TO_SHOW);
    }
    // Locked for the second before the ad as well. From here on each ending has to reach close,
    // which unlocks.
    ScreenLock().Lock(PlatformContext::AppDisplayName());
    const auto shown = [this] {
        Raise(OnShown, AdType::INTERSTITIAL);
        LogLine("ShownCallback");
        InterstitialAdShown = true;
    };
    // The copies of this callback share isClosed, so only the first report counts, whether it
    // comes from the unit or from the failure branch below.
    const auto close =
        later.Bind([this, onClose, isClosed = std::make_shared<bool>()](Interstitial::Result result) {
            if (!std::exchange(*isClosed, true)) CloseInterstitial(onClose, result);
        });
    // The curtain warns the player, so that the tap that he was about to make doesn't hit the ad.
    later.After(1, [=, this] {
        const int status =
            ModuleGuard("AdManager.ShowInterstitialAd", [&] { interstitial->Show(zone, shown, close); });
        // A Show that failed may not report by itself, and the screen would stay locked. If it has
        // reported already, this call does nothing.
        if (status != foundation::QorviConstants::Success) close(Interstitial::Result::SHOW_FAILED);
    });
}

// Unlocks before onClose, so that the caller gets control with the screen free. The impression is
// counted last and for failures too, so SHOW_FAILED also restarts the interval, and onClose still
// sees the old count.
void AdManager::CloseInterstitial(const Interstitial::CloseCallback& onClose, Interstitial::Result result) {
    AdManagerInterstitialClosedCallbackSafeResolver::SetResolved();
    if (result == Interstitial::Result::CLICKED || result == Interstitial::Result::CLOSED)
        ActionEventManager::AddValue(AnalyticsConstants::AEO_Events::INTERSTITIAL, 1);
    LogLine("CloseCallback");
    ScreenLock().Unlock();
    Platform::SafeCallback(onClose, result);
    CountImpression(AdType::INTERSTITIAL);
}

}  // namespace platform::promotion

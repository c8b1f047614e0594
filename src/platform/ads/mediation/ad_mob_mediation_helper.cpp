/*
 * Starts the ad SDK once consent and the age result allow it, and holds back work that needs it.
 * DoWithInitSafety is the way in for loads: it sets off the start through MediationStart and runs
 * the action now or when the start has ended. The rest serves the ad units: request data, banner
 * sizes and heights, muting, and revenue reports to the attribution service. MediationStart's
 * flags and its list of waiting steps are the state shared between these calls.
 */
#include "platform/ads/mediation/ad_mob_mediation_helper.h"

#include "engine/core/application.h"
#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "engine/device/user_messaging.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/promotion_log.h"
#include "platform/age/controllers.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"

namespace platform::promotion {
namespace {

using engine::AdMediation;
using foundation::CodeFamily;
using foundation::QorviConstants;

// The attribution service's code for this mediation.
constexpr int mediationNetworkCode = 1;
constexpr int usualBannerHeight = 60;

bool CanRequestAds() {
    return engine::UserMessaging::Required().CanRequestAds();
}

std::string ConsentStatusName() {
    return engine::EnumName(engine::UserMessaging::Required().Status());
}

// Tags the requests as directed at a child.
void ApplyTFCD() {
    AdMediation::Required().SetRequestConfiguration({true, engine::AgeRestrictedTreatment::Child, "G"});
    LogLine("[AGE] SetRequestConfiguration(TFCD=True, MaxAdContentRating=G) applied.");
}

void ApplyChildSafeConfigIfNeeded() {
    using age_signals::Controllers;
    // The restriction decides, not IsMinor, which is just logged.
    if (!Controllers::IsRestricted(age_signals::Restrictions::TargetedAds)) return;
    LogLine("[AGE] Restricted-targeting mode (IsMinor={0}); applying TFCD.", Controllers::IsMinor());
    ApplyTFCD();
}

void LogAdapterStatus(const std::vector<engine::AdapterStatus>& adapters) {
    LogLine("[AdMob] Adapter status map (count={0})", adapters.size());
    for (const auto& [name, state, latency, description] : adapters) {
        LogLine("[AdMob] Adapter: {0} | State: {1} | Latency: {2}ms | Desc: {3}", name,
                engine::EnumName(state), latency, description);
        // An adapter that isn't ready is merely logged; it doesn't hold up the start.
        LogLine("Adapter: {0} {1}.", name,
                state == engine::AdapterState::Ready ? "is initialized" : "not ready");
    }
}

void WantsToQuit() {
    LogLine("AdMobMediationHelper] WantsToQuit");
    AdManager* const manager = AdManager::Instance();
    // At quitting the manager may be gone or never made, and so may each of its units.
    if (!manager) return;
    const auto destroy = [](auto* unit, const char* kind) {
        if (!unit) return;
        LogLine("AdMobMediationHelper] Destroy {0}", kind);
        unit->Destroy();
    };
    destroy(manager->BannerInst(), "Banner");
    destroy(manager->InterstitialInst(), "interstitial");
    destroy(manager->VideoInst(), "video");
}

// Runs the SDK's start and queues steps until it ends. TryInitialize sets off InitializeAsync,
// which waits for the age result, applies the child settings and calls FinalizeInit; the SDK's
// answer then releases the queue. A start that fails or lacks consent clears isSDKInitializing, so
// a later call can try again.
class MediationStart : public foundation::Singleton<MediationStart> {
public:
    bool TryInitialize() {
        if (!CanRequestAds()) {
            WarnLine("[CMP] AdMob initialization blocked: {0}", ConsentStatusName());
            return false;
        }
        // The exchange sets the flag in the same test, so calls during a start don't begin
        // another. True therefore means started or done, not ready.
        if (!isSDKInitialized && !std::exchange(isSDKInitializing, true)) tasks.Run(InitializeAsync());
        return true;
    }
    void WhenInitialized(std::function<void()> step) {
        // Runs at once and inside the caller when the SDK is ready, otherwise later, so a step
        // must not rely on either.
        isSDKInitialized ? step() : afterInitAction.push_back(std::move(step));
    }

private:
    engine::Task<> InitializeAsync() {
        // The restrictions come from the age result. Without this wait the SDK could start before
        // the child settings are known, and they must be set ahead of Initialize in FinalizeInit.
        co_await engine::WaitUntil([] { return age_signals::Controllers::LastResult().has_value(); });
        // Apart, so that a failure of the first doesn't cost a child his protection.
        ModuleGuard("AdMobMediationHelper.InitializeAsync",
                    [] { AdMediation::Required().RaiseAdEventsOnMainThread(); });
        ModuleGuard("AdMobMediationHelper.ApplyChildSafeConfigIfNeeded", ApplyChildSafeConfigIfNeeded);
        if (ModuleGuard("AdMobMediationHelper.FinalizeInit", [this] { FinalizeInit(); }) !=
            QorviConstants::Success)
            isSDKInitializing = false;
    }
    void FinalizeInit() {
        // Consent may have changed during the wait. The queue is released all the same, as the
        // steps check consent themselves and report failure.
        if (!CanRequestAds()) return EndInitializing();
        LogLine("[CMP] AdMob initialize: {0}, canRequestAds=True", ConsentStatusName());
        AdMediation::Required().Initialize(
            steps.Bind([this](const std::vector<engine::AdapterStatus>& adapters) {
                OnMobileAdsInitialized(adapters);
            }));
        AdMediation::Required().PauseInBackgroundOnIOS();
    }
    void OnMobileAdsInitialized(const std::vector<engine::AdapterStatus>& adapters) {
        LogLine("finished initialize admob : {0} adapters", adapters.size());
        LogAdapterStatus(adapters);
        // Held as a member because the subscription must outlast this method. The handler leaves
        // its bool alone, so it doesn't alter the decision to quit.
        quitting = engine::Application::OnQuit(
            [](bool&) { ModuleGuard("AdMobMediationHelper.WantsToQuit", WantsToQuit); });
        steps.Post([this] {
            // Set before the queue is released, so that a step which asks for WhenInitialized
            // again runs at once instead of being queued.
            isSDKInitialized = true;
            EndInitializing();
        });
    }
    void EndInitializing() {
        isSDKInitializing = false;
        // The list is emptied first: a step may add another, which would otherwise change the
        // vector during the loop.
        for (const auto& step : std::exchange(afterInitAction, {}))
            Platform::SafeCallback(step);
    }

    bool isSDKInitialized = false;
    bool isSDKInitializing = false;
    std::vector<std::function<void()>> afterInitAction;
    engine::Subscription quitting;
    StepScope steps;
    // Declared last and so destroyed first, while the flags and the queue used by its coroutine
    // still exist.
    engine::TaskScope tasks{"the start of the ad mediation"};
};

// Takes its arguments by value because the coroutine may be suspended after the caller's own
// variables are gone.
engine::Task<> LogCappedRevenue(engine::AdPrecision precision, AdType adType, engine::AdRevenue revenue,
                                engine::AttributionValues parameters) {
    if (precision == engine::AdPrecision::PublisherProvided) {
        const auto cap = co_await engine::AttributionSdk::Required().GetEcpmCap(engine::EnumName(adType));
        // The cap is per thousand impressions, the revenue for one. A cap of 20 allows 20 / 1000 =
        // 0.02, so 0.05 is reported as 0.02 and 0.01 stays. Without a cap the revenue is
        // unchanged.
        if (cap) revenue.revenue = std::min<double>(revenue.revenue, static_cast<float>(*cap) / 1000);
    }
    engine::AttributionSdk::Required().LogAdRevenue(revenue, parameters);
}

int GetBannerAdditionalRequiredHeight() {
    // Three pixels at 160 dpi, scaled to the screen and cut to a whole number: 480 dpi gives 9,
    // and 420 dpi gives 7 from 7.875.
    return static_cast<int>(engine::Device::Facts().display.ydpi / 160 * 3);
}

}  // namespace

int AdMobMediationHelper::Initialize() {
    return ModuleGuard("AdMobMediationHelper.TryInitialize", [] {
        return MediationStart::Instance().TryInitialize() ? QorviConstants::Success : QorviConstants::Fail;
    });
}

int AdMobMediationHelper::SetAdsMuted(bool muted) {
    return ModuleGuard("AdMobMediationHelper.SetAdsMuted", [&] {
        AdMediation::Required().SetApplicationVolume(muted ? 0 : 1);
        AdMediation::Required().SetApplicationMuted(muted);
    });
}

int AdMobMediationHelper::GetBannerHeightInPixel(AdSize adSize) {
    const auto size = AdSizeUtil::ConvertPromotionAdSizeToGoogleAdSize(adSize);
    if (!size) return 0;
    // With 150 from the SDK and 480 dpi the result is 159. The fixed heights get the same
    // addition.
    const int height = Native::GetBannerHeightInPixel(*size) + GetBannerAdditionalRequiredHeight();
    LogLine("NativeInterface.GetBannerHeightInPixel : {0} => {1}", engine::EnumName(adSize), height);
    return height;
}

// Gives a step to the SDK's start and calls onFailure instead if consent is lacking, now or when
// the step's turn comes. Success means that the step was accepted, not that it has run.
int AdMobMediationHelper::DoWithInitSafety(std::function<void()> action, std::function<void()> onFailure) {
    if (AdMobMediationHelper().Initialize() != QorviConstants::Success) {
        Platform::SafeCallback(onFailure);
        return QorviConstants::Fail;
    }
    return ModuleGuard("AdMobMediationHelper.DoWithInitSafety", [&] {
        // Copies both functions, since the step may wait long after this call has returned.
        MediationStart::Instance().WhenInitialized(
            [=] { CanRequestAds() ? action() : Platform::SafeCallback(onFailure); });
    });
}

engine::Task<int> AdMobMediationHelper::SendAdRevenueEvent(engine::AdPrecision precision, AdType adType,
                                                           float revenue, std::string networkName,
                                                           std::string currencyCode,
                                                           engine::AttributionValues parameters) {
    return foundation::Guard<CodeFamily::Platform>(
        "AdMobMediationHelper.SendAdRevenueEvent",
        LogCappedRevenue(precision, adType, {networkName, mediationNetworkCode, currencyCode, revenue},
                         std::move(parameters)));
}

engine::AdRequest AdMobAdRequestFactory::Create() {
    // "npa" set to "1" asks for ads that aren't personalized. That happens when agreement is
    // needed and hasn't been given; the value is worked out anew for each request, so a change
    // counts from the next load.
    const bool agreed = !Platform::IsNeedTargetingAdsAgree() || Platform::IsTargetingAdsAgreed();
    return {{{"npa", agreed ? "0" : "1"}}};
}

std::optional<engine::BannerSize> AdSizeUtil::ConvertPromotionAdSizeToGoogleAdSize(AdSize adSize) {
    using Size = engine::BannerSize;
    switch (adSize) {
        case AdSize::None:
            // Ends after one more call, because the default is the smart or the adaptive size and
            // not None.
            return ConvertPromotionAdSizeToGoogleAdSize(GetDefaultAdSize());
        case AdSize::Banner:
            return Size{.width = 320, .height = 50};
        case AdSize::MediumRectangle:
            return Size{.width = 300, .height = 250};
        case AdSize::IABBanner:
            return Size{.width = 468, .height = 60};
        case AdSize::Leaderboard:
            return Size{.width = 728, .height = 90};
        case AdSize::SmartBanner:
            return Size{.kind = Size::Kind::Smart};
        case AdSize::AdaptiveBanner:
            return Size{.kind = Size::Kind::Adaptive};
    }
    // Reached by a value outside the enum's cases, since each case above returns.
    FailAssertion("AdMobMediationHelper::GetBannerHeightInPixel _ Not support AdSize : {0}",
                  engine::EnumName(adSize));
    return std::nullopt;
}

AdSize AdSizeUtil::GetDefaultAdSize() {
    return ApplicationUtil::IsRuntimeAppleStore() ? AdSize::SmartBanner : AdSize::AdaptiveBanner;
}

// Asks the SDK for the height on the Google store alone and answers 60 in the editor, on the Apple
// store and on unknown platforms. The size asked for plays no part in those fixed answers.
int Native::GetBannerHeightInPixel(engine::BannerSize size) {
    if (engine::Application::IsEditor()) {
        LogLine("PromotionAdMob::Native Editor");
        return usualBannerHeight;
    }
    if (ApplicationUtil::IsRuntimeAppleStore()) {
        WarnLine("PromotionAdMob::Native This build has no iOS bridge for the banner's height");
        return usualBannerHeight;
    }
    if (!ApplicationUtil::IsRuntimeGoogleStore()) {
        LogLine("PromotionAdMob::Native Unknown Supported Platform");
        return usualBannerHeight;
    }
    LogLine("PromotionAdMob::Native Google");
    return foundation::Guard<CodeFamily::Platform>(
        "Native.GetBannerHeightInPixel", [&] { return AdMediation::Required().GetBannerHeightInPixel(size); },
        usualBannerHeight);
}

}  // namespace platform::promotion

/*
 * Brings advertising up, switches it on and off, and keeps the state that the static functions
 * share. StartUp stores the configuration, lets the mediation helper initialize and builds the
 * units from the configured order. Two tasks then go on by themselves: one loads videos, the other
 * fetches the remote promotion, and interstitials are refused until the second has finished. Run
 * comes after Initialize and picks the kinds by its mode bits. The allowed status lies outside the
 * manager; while it is PROHIBITED, Run and Stop have no effect.
 */
#include "platform/ads/ad_manager.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/device/crash_reports.h"
#include "platform/ads/promotion_log.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "platform/help/help.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"
#include "platform/remote_config/tarnix_remote_config.h"

#include <fmt/ranges.h>

namespace platform::promotion {
namespace {

using foundation::Assertion;

// Reached through static functions, so it works without a manager and outlasts one that is
// destroyed. screenLock is filled from the start, while mediationHelper and config stay empty
// until they are set.
struct SharedAdState : foundation::Singleton<SharedAdState> {
    std::shared_ptr<IMediationHelper> mediationHelper;
    std::optional<Configuration> config;
    AdManager::AdAllowedType allowedStatus = AdManager::AdAllowedType::ALL;
    std::shared_ptr<IScreenLock> screenLock = std::make_shared<DefaultScreenLock>();
};

}  // namespace

// Config and GetCurrentLocaleID are handed over as functions, not as results, since the
// configuration is stored only later, in StartUp. The pause handler is static and can run before
// Initialize, so it tests instance itself.
AdManager::AdManager()
    : promotionSettings(Config, NativeInterface::GetCurrentLocaleID),
      returning(Platform::OnEnterFromApplicationPause().Add(OnEnterFromApplicationPause)) {}

AdManager::~AdManager() {
    // A newer manager may have taken the pointer in its own Initialize; then it must stay.
    if (instance == this) instance = nullptr;
}

Configuration* AdManager::Config() {
    auto& config = SharedAdState::Instance().config;
    return config ? &*config : nullptr;
}

AdManager::AdAllowedType AdManager::AdAllowedStatus() {
    return SharedAdState::Instance().allowedStatus;
}

void AdManager::SetAdAllowedStatus(AdAllowedType status) {
    SharedAdState::Instance().allowedStatus = status;
}

// The first reason wins: a later one is only logged, and the crash key isn't written again.
// StartUp also hands this function to the mediation helper as a listener, so a prohibition can
// come from there too.
void AdManager::ProhibitAds(const std::string& reason) {
    if (!Assertion::Check(!reason.empty(), "ProhibitAds reason is null or empty")) return;
    if (IsProhibited()) return LogLine("[Promotion] Ads already prohibited. ignored reason : {0}", reason);
    SetAdAllowedStatus(AdAllowedType::PROHIBITED);
    WarnLine("[Promotion] AdManager will not run because {0}", reason);
    SetFirebaseCustomKey("ads_status", "PROHIBITED");
}

IScreenLock& AdManager::ScreenLock() {
    return *SharedAdState::Instance().screenLock;
}

void AdManager::SetScreenLock(std::shared_ptr<IScreenLock> lock) {
    // Refused before anything is stored, so ScreenLock can dereference the pointer without a test.
    if (!lock) throw std::invalid_argument("AdManager.ScreenLock can't be null");
    // Through a reference, typeid names the class of the lock itself and not that of the pointer.
    // The log has to come before the move, which empties lock.
    const IScreenLock& given = *lock;
    LogLine("AdManager :: ScreenLock setter :: {0}", engine::NameOf(typeid(given)));
    SharedAdState::Instance().screenLock = std::move(lock);
}

// A missing helper is reported but still returned as null, so the callers have to test the result.
IMediationHelper* AdManager::MediationHelper() {
    IMediationHelper* const helper = SharedAdState::Instance().mediationHelper.get();
    Assertion::Check(helper != nullptr, "mediationHelper is null");
    return helper;
}

// Has to be called before Initialize, because StartUp ends without making units when there is no
// helper.
void AdManager::SetMediationHelper(std::shared_ptr<IMediationHelper> helper) {
    auto& stored = SharedAdState::Instance().mediationHelper;
    Assertion::Check(helper != nullptr, "helper is null");
    Assertion::Check(!stored, "Mediation Helper is already setted. Check Multi Mediation is included");
    stored = std::move(helper);
}

void AdManager::SetFirebaseCustomKey(const std::string& key, const std::string& value) {
    // Captures copies, so the strings are still there if the call is made after this function has
    // returned.
    FirebaseInitializer::InvokeWithInitSafety(
        [=] { engine::CrashReports::Required().SetCustomKey(key, value); });
}

void AdManager::SetCustomKeyToHelpshift(const std::string& key, const std::string& value) {
    Help::SetCustomMetaData(key, value);
}

void AdManager::SetAdsMuted(bool muted) {
    if (IMediationHelper* const helper = MediationHelper()) helper->SetAdsMuted(muted);
}

void AdManager::Initialize() {
    LogLine("AdManager Initialize Start");
    // Set before StartUp and kept when StartUp gives up, so a non-null Instance() doesn't mean
    // that there are units.
    instance = this;
    ModuleGuard("AdManager.Initialize", [this] { StartUp(); });
}

void AdManager::StartUp() {
    const bool hasAstc = IsASTCSupported();
    // Both keys are written before the first early return, so that crash reports carry them also
    // on devices that get no ads.
    SetFirebaseCustomKey("device_astc_supported", foundation::Format("{0}", hasAstc));
    SetFirebaseCustomKey("device_webview_version", GetWebViewVersion());

    // Must be stored before the next line, as Config() reads it from there, and so does
    // CreateUnits later.
    SharedAdState::Instance().config = Configuration::GetConfig();
    if (!promotionSettings.ApplyConfiguration(Config())) return ProhibitAds("Configuration is null.");
    if (!hasAstc && ApplicationUtil::IsRuntimeGoogleStore()) return ProhibitAds("ASTC is not supported.");

    IMediationHelper* const helper = MediationHelper();
    if (!helper) return;
    // Only some helpers can report that they are unavailable. The subscription comes before
    // helper->Initialize, so that a report made during that call already prohibits ads; the test
    // after it then ends the start-up before units are made.
    if (auto* const reporter = dynamic_cast<IMediationUnavailableReporter*>(helper))
        unavailability = reporter->OnUnavailable.Add(ProhibitAds);
    LogLine("MediationHelper Initialize start");
    helper->Initialize();
    LogLine("MediationHelper Initialize end");
    if (IsProhibited()) return;

    ModuleGuard("AdManager.CreateUnits", [this] { CreateUnits(); });
    // Needs the finished videoList, which RunVideoAds walks through. Neither task is awaited, so
    // StartUp returns while videos load and the remote value is fetched.
    if (!videoList.empty()) tasks.Run(RunVideoAds());
    LogLine("AdManager Video Instance Count = {0}", videoList.size());
    tasks.Run(WillChangeMediationAsync());
}

// Makes the units for each configured order. A limited device takes lowMemoryKey where there is
// one, and a single video per order. Otherwise "admob" mediation gets VideoInstanceCount videos
// per order: a video order with the keys "a" and "b" gives three units with "a", or one unit with
// "b" on a limited device.
void AdManager::CreateUnits() {
    const bool isLimited = IsLimitedDevice();
    const bool loadsSeveral =
        !isLimited && engine::EqualsIgnoringCase(Config()->mediation.value_or(""), "admob");
    std::vector<std::string> replaced;
    for (const Order& order : Config()->order) {
        // The primary key alone decides whether an order counts: with "none" it is skipped even if
        // it has a lowMemoryKey.
        if (order.primaryKey.empty() || engine::EqualsIgnoringCase(order.primaryKey, "none")) continue;
        const bool fallsBack = isLimited && !order.lowMemoryKey.empty();
        if (fallsBack) replaced.push_back(engine::EnumName(order.adType));
        CreateUnit(order, fallsBack ? order.lowMemoryKey : order.primaryKey,
                   loadsSeveral ? VideoInstanceCount : 1);
    }
    if (!replaced.empty()) {
        WarnLine(
            "[Promotion] This device has low memory or older OS version. The fallback ad key will be used "
            "instead. Replaced targets: {0}",
            fmt::format("{}", fmt::join(replaced, ",")));
    }
    // This is only the value of the crash key. "RESTRICTED" here doesn't change AdAllowedStatus,
    // so IsRestricted() can still be false.
    SetFirebaseCustomKey("ads_status", replaced.empty() ? "ALL" : "RESTRICTED");
}

// A later interstitial or banner order replaces the unit of an earlier one, while videos add up.
// Numbers start at 1 again with each video order.
void AdManager::CreateUnit(const Order& order, const std::string& key, int videoCount) {
    switch (order.adType) {
        case AdType::INTERSTITIAL:
            useInterstitial = true;
            interstitial = Interstitial::Create(order.adNetwork, key, order.placementID);
            return;
        case AdType::BANNER:
            useBanner = true;
            banner = Banner::Create(order.adNetwork, key, Config()->bannerSize, true);
            return;
        case AdType::VIDEO:
            for (int number = 1; number <= videoCount; ++number) {
                // A unit that couldn't be made is left out, so videoList holds no null pointers
                // and its users needn't test for them. Its number isn't given to another: if the
                // second of three fails, 1 and 3 remain.
                if (auto video = Video::Create(order.adNetwork, key, order.placementID)) {
                    videoList.emplace_back(std::move(video))->videoNumber = number;
                } else {
                    WarnLine("Video value is null");
                }
            }
            return;
        case AdType::NONE:
            return FailAssertion("{0} is not supported", engine::EnumName(order.adType));
    }
}

// The blocked countries are applied before the flag is cleared; the other way round, an
// interstitial could be shown in a country that the remote value blocks. The flag is also cleared
// when the remote value was empty or unreadable, or else interstitials would stay refused.
engine::Task<> AdManager::WillChangeMediationAsync() {
    co_await foundation::Guard<foundation::CodeFamily::Platform>("AdManager.WillChangeMediationAsync",
                                                                 FetchRemotePromotion());
    ModuleGuard("AdManager.SyncInterstitialInstanceWithBlockedCountries",
                [this] { SyncInterstitialInstanceWithBlockedCountries(); });
    isInterstitialRcPending = false;
}

engine::Task<> AdManager::FetchRemotePromotion() {
    auto& remote = remote_config::TarnixRemoteConfig::GetInstance();
    if (remote.GetValue(RemotePromotionKey).Source() != remote_config::ValueSource::RemoteValue)
        co_await remote.FetchAndActivateAsync();
    // Read anew, because the value tested above dates from before the fetch.
    GetRemotePromotion(remote.GetValue(RemotePromotionKey).StringValue());
}

// An empty text, or one without the shape of JSON, leaves the settings as ApplyConfiguration made
// them.
void AdManager::GetRemotePromotion(const std::string& json) {
    if (json.empty()) return LogLine("AdManager :: GetRemotePromotion :: Remote Promotion JSON is empty");
    if (!HasJsonShape(json, "The remote value \"promotion\"")) return;
    // An exception ends here, so that the caller still goes on to let interstitials through.
    try {
        const auto promotion = engine::FromJsonText<RemotePromotion>(json);
        LogLine("AdManager :: GetRemotePromotion :: Deserialized Remote Promotion from Remote Config: {0}",
                engine::ToJsonText(promotion));
        promotionSettings.ApplyRemotePromotion(promotion);
    } catch (const std::exception& error) {
        FailAssertion("AdManager :: GetRemotePromotion :: Promotion Setting ::  Exception : {0}",
                      error.what());
    }
}

// Takes the sum of AdManagerMode bits: 17 is Banner (1) plus Interstitial (16), so videos are
// destroyed and the other two kinds are used. The checks come before running is set, so a call
// that they turn away leaves the state as it was and Run can be called again.
void AdManager::Run(int m) {
    LogLine("AdManager.Run");
    if (m < 1 || m > AdManagerMode::All) return FailAssertion("{0} is not AdType", m);
    if (IsProhibited()) return LogLine("AdManager.Run Failed - Ad is Prohibited in this device.");
    if (Profile::IsBigMouth()) return LogLine("AdManager.Run - Stop because user is BigMouth.");
    if (!Config()) return FailAssertion("AdManager.Run configuration is null");
    if (running) return FailAssertion("AdManager.Run Already Running!");

    running = true;
    LogLine("AdManager.Run - Mode : {0} Ads Type", m);
    const bool useVideo = m & AdManagerMode::Video;
    // Overwrites what CreateUnit had set: from here on the mode decides, and whether there is a
    // unit is tested separately.
    useInterstitial = m & AdManagerMode::Interstitial;
    useBanner = m & AdManagerMode::Banner;
    LogLine("AdManager.Run use Video : {0}, Interstiial : {1}, Banner : {2}", useVideo, useInterstitial,
            useBanner);
    // Videos began to load in Initialize, before the mode was known, so a mode without them has to
    // take them down here.
    if (!useVideo) {
        for (const auto& video : videoList)
            video->Destroy();
    }
    if (useBanner && banner) RunBannerAds();
    // In restricted mode no interstitial is loaded ahead; the banner above is loaded all the same.
    if (!IsRestricted() && useInterstitial && interstitial) RunInterstitialAds();
}

// Only the banner is destroyed. The interstitial stays, but IsPossibleToShowInterstitial refuses
// it while running is false.
void AdManager::Stop() {
    LogLine("AdManager :: Stop");
    if (IsProhibited()) return;
    if (!running) return WarnLine("AdManager :: Stop :: AdManager is not running..");
    // An exception from the banner must not keep running true, or the next Run would be refused.
    try {
        if (useBanner && banner) banner->Destroy();
    } catch (const std::exception& error) {
        FailAssertion("BannerDestory failed msg:{0}", error.what());
    }
    running = false;
}

void AdManager::OnEnterFromApplicationPause() {
    // Comes before the store test, as videos that lapsed during the pause are replaced on every
    // platform.
    if (instance) instance->ReplaceLapsedVideos();
    if (!ApplicationUtil::IsGoogleStore() && !ApplicationUtil::IsAppleStore() &&
        !ApplicationUtil::IsAmazonStore())
        return LogLine("OnEnterFromApplicationPauseEvent resume interstitial not available");
    if (!instance) return;
    LogLine("AdManager :: OnEnterFromApplicationPauseEvent");
    // The flag is used up here, so it holds back the interstitial of one return only.
    if (std::exchange(instance->VideoAdShown, false)) return;
    instance->later.NextFrame([manager = instance] { manager->ShowInterstitial("resume", true); });
}

// Videos and interstitials share lastDisplayTime, so a video that has just closed also puts off
// the next interstitial. It is set before the listeners are called, which therefore see the new
// figures.
void AdManager::CountImpression(AdType type) {
    LogLine("AdManager :: ImpressionCount : {0}", ++impressionCount);
    lastDisplayTime = RealTime();
    LogLine("LastDisplayTime : {0}", lastDisplayTime);
    Raise(OnClosed, type);
}

void AdManager::Raise(const engine::Listeners<AdType>& event, AdType type) {
    Platform::SafeCallback([&] { event.Call(type); });
}

}  // namespace platform::promotion

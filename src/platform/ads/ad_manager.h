#pragma once

#include "engine/core/tasks/task_scope.h"
#include "platform/ads/ad_screen_lock.h"
#include "platform/ads/ad_units.h"
#include "platform/ads/config/promotion_settings.h"
#include "platform/ads/mediation_helper.h"
#include "platform/ads/step_scope.h"
#include "platform/core/module.h"

namespace platform::promotion {

// The bits of the mode that Run takes.
struct AdManagerMode {
    static constexpr int Banner = 1, Interstitial = 16, Video = 256;
    static constexpr int All = Banner | Interstitial | Video;
};

// Owns all advertising. Initialize makes the units and begins to load videos; Run says which kinds the game
// uses. Every request for a full-screen ad is answered once, and never inside the call. Main thread only.
class AdManager final : public IModuleContext {
public:
    using AdType = promotion::AdType;
    // RESTRICTED: an ad is loaded only when it is to be shown.
    enum class AdAllowedType { PROHIBITED, RESTRICTED, ALL };
    using DailyLimitCallback = std::function<void(AdShowStatusResult)>;

    static constexpr const char* Version = "4.0";
    static constexpr const char* RemotePromotionKey = "promotion";
    static constexpr int VideoInstanceCount = 3;
    // Megabytes.
    static constexpr int LowEndDeviceMemoryThreshold = 2048;
    static constexpr int LOW_MEMORY_THRESHOLD = 2048;
    static constexpr float RUNTIME_LOW_MEMORY_THRESHOLD = 100;
    // Seconds.
    static constexpr int WaitForVideoLoadTimeOut = 100;
    static constexpr int VideoLoadRetryInterval = 30;
    static constexpr float RestrictedAdShowingSec = 3;

    AdManager();
    ~AdManager() override;

    // None before Initialize.
    static AdManager* Instance() { return instance; }
    static Configuration* Config();
    static AdAllowedType AdAllowedStatus();
    static void SetAdAllowedStatus(AdAllowedType status);
    static bool IsProhibited() { return AdAllowedStatus() == AdAllowedType::PROHIBITED; }
    static bool IsRestricted() { return AdAllowedStatus() == AdAllowedType::RESTRICTED; }
    static void ProhibitAds(const std::string& reason);
    static IScreenLock& ScreenLock();
    // Throws when there is none.
    static void SetScreenLock(std::shared_ptr<IScreenLock> lock);
    static void SetMediationHelper(std::shared_ptr<IMediationHelper> helper);
    static void SetFirebaseCustomKey(const std::string& key, const std::string& value);
    static void SetCustomKeyToHelpshift(const std::string& key, const std::string& value);

    static int SystemMemorySize();
    static bool IsASTCSupported();
    static std::string GetWebViewVersion();
    static bool IsAndroid10OrLower();
    static bool IsLimitedDevice();
    static bool IsLowMemory(std::string& memoryStr);

    void Initialize() override;
    void Run(int m);
    // Videos go on: the player asks for those himself.
    void Stop();
    bool Running() const { return running; }
    static void SetAdsMuted(bool muted);

    int InterstitialTriggerLevel() const { return promotionSettings.InterstitialTriggerLevel(); }
    int RewardDailyLimit() const { return promotionSettings.RewardDailyLimit(); }
    Countries InterstitialBlockedCountries() const {
        return promotionSettings.InterstitialBlockedCountries();
    }
    // Of full-screen ads, whatever their result.
    int ImpressionCount() const { return impressionCount; }
    double LastDisplayTime() const { return lastDisplayTime; }

    // -- videos
    // A loaded one, else the first.
    Video* VideoInst();
    bool IsPossibleToShowVideo();
    // True also at the daily limit, which the result tells.
    bool IsPossibleToShowVideo(AdShowStatusResult& result);
    // Without a callback for the daily limit, an alert tells the player of it.
    void ShowVideo(const std::string& zone, Video::CloseCallback onClose,
                   DailyLimitCallback onDailyLimitReached = {});

    // -- interstitials
    Interstitial* InterstitialInst() const { return interstitial.get(); }
    // Uses up SkipInterstitialOnce.
    bool IsPossibleToShowInterstitial(const std::string& zone, bool isEnter);
    const InterstitialZone* IsTimeToShow(const std::string& zoneName, bool isEnter) const;
    void ShowInterstitial(const std::string& zone, bool isEnter, Interstitial::CloseCallback onClose = {});
    // Replaces an earlier window, also a longer one.
    void SkipInterstitial(float seconds);
    void SkipInterstitialOnce() { skipInterstitial = true; }
    bool IsDeviceCountryBlockedInterstitial() const;
    bool IsReached(int currentLevel) const { return currentLevel >= InterstitialTriggerLevel(); }

    // -- banners
    Banner* BannerInst() const { return banner.get(); }
    void ShowBanner();
    void HideBanner();
    void BannerReload();
    static int GetBannerHeightInPixel();

    engine::Listeners<AdType> OnPrevShow, OnShown, OnClosed;
    // The next return from a pause is a video's.
    bool VideoAdShown = false;
    // In this run.
    bool InterstitialAdShown = false;

private:
    struct VideoShow;

    static IMediationHelper* MediationHelper();
    static bool IsShortOfMemoryFor(const std::string& operation);
    static void OnEnterFromApplicationPause();
    template <typename Value>
    void CallbackNextFrame(std::function<void(Value)> callback, Value value) const {
        if (callback) later.NextFrame([=] { callback(value); });
    }

    void StartUp();
    void CreateUnits();
    void CreateUnit(const Order& order, const std::string& key, int videoCount);
    engine::Task<> WillChangeMediationAsync();
    engine::Task<> FetchRemotePromotion();
    void GetRemotePromotion(const std::string& json);
    void CountImpression(AdType type);
    static void Raise(const engine::Listeners<AdType>& event, AdType type);

    engine::Task<> RunVideoAds();
    void ReplaceLapsedVideos();
    static engine::Task<bool> WaitForVideoLoad(const Video& video, int timeoutSeconds,
                                               int checkIntervalMilliseconds);
    void ShowVideoAd(Video& unit, const std::string& zone, Video::CloseCallback onClose);
    void CloseVideo(VideoShow& show, Video::Result result);

    void RunInterstitialAds();
    void SyncInterstitialInstanceWithBlockedCountries();
    void ShowInterstitialAd(const std::string& zone, const Interstitial::CloseCallback& onClose);
    void CloseInterstitial(const Interstitial::CloseCallback& onClose, Interstitial::Result result);

    void RunBannerAds();
    bool IsBannerProhibited(const char* operation) const;
    bool HasBanner() const;

    static inline AdManager* instance = nullptr;

    PromotionSettings promotionSettings;
    bool running = false;
    bool useInterstitial = false, useBanner = false;
    std::vector<std::unique_ptr<Video>> videoList;
    size_t currentVideoNumber = 0;
    std::unique_ptr<Interstitial> interstitial;
    std::unique_ptr<Banner> banner;

    int impressionCount = 0;
    // In RealTime.
    double lastDisplayTime = -1000;
    double timeOfEndSkip = 0;
    bool skipInterstitial = false;
    bool isInterstitialRcPending = true;

    engine::Subscription returning, unavailability;
    StepScope later;
    engine::TaskScope tasks{"the ad manager"};
};

}  // namespace platform::promotion

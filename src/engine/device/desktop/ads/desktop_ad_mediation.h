#pragma once

#include "engine/core/listeners.h"
#include "engine/device/ad_mediation.h"
#include "engine/device/desktop/stand_in.h"

namespace engine {

class SystemScreens;

// When a video reports its reward, or what it has earned.
struct AdReportTime {
    // AtTheEnd: only if it was watched that far.
    enum class Moment { AtTheEnd, AfterClose, Never };

    Moment moment = Moment::AtTheEnd;
    double delay = 0;
};

// How the ads behave. Times are seconds, and run on while the game is paused.
struct AdScript {
    double loadTime = 1;
    double videoLength = 8;
    bool hasFill = true;
    bool failsToShow = false;
    int closeReports = 1;  // 0: it gets lost
    double closeDelay = 0;
    AdReportTime reward{}, paid{};
    AdValue value{AdPrecision::Precise, 12'500, "USD"};
};

// Serves ads for made-up things: the screens "VideoAd" and "InterstitialAd", with "Install" and "Close", and
// banners, which an AdBannerLayer draws. SetFault(PhoneFault::Silence, "Initialize") is a start without end.
class DesktopAdMediation final : public AdMediation, public StandIn {
public:
    struct Request {
        std::string key;
        AdRequest request;
    };
    struct ShownBanner {
        BannerSize size;
        BannerPosition position;
        int creative;
        std::function<void()> click;
    };

    explicit DesktopAdMediation(SystemScreens& screens) : screens(screens) {}

    void Initialize(std::function<void(const std::vector<AdapterStatus>&)> completed) override;
    void SetRequestConfiguration(const AdRequestConfiguration& newConfiguration) override;
    void RaiseAdEventsOnMainThread() override { Accept("RaiseAdEventsOnMainThread"); }
    void PauseInBackgroundOnIOS() override { Accept("PauseInBackgroundOnIOS"); }
    void SetApplicationVolume(float newVolume) override;
    void SetApplicationMuted(bool muted) override;
    void ExecuteInUpdate(std::function<void()> action) override;
    void LoadInterstitial(const std::string& key, const AdRequest& request, LoadCallback loaded) override;
    void LoadRewarded(const std::string& key, const AdRequest& request, LoadCallback loaded) override;
    std::shared_ptr<BannerView> CreateBanner(const std::string& key, BannerSize size,
                                             BannerPosition position) override;
    int GetBannerHeightInPixel(BannerSize size) override;
    void SetNetworkSwitch(std::string_view network, std::string_view name, bool value) override;

    // In density-independent pixels.
    static int HeightOf(BannerSize size);
    // The one that is on the screen, if any.
    std::optional<ShownBanner> Banner() const;

    AdScript script;

    // What it was told. The latest 100 requests; switches as "Moloco.DoNotSell".
    std::vector<Request> requests;
    AdRequestConfiguration configuration;
    std::map<std::string, bool> switches;
    float volume = 1;
    bool isMuted = false;

private:
    template <typename Interface>
    class Ad;
    class FullScreen;
    class BannerAd;
    enum class Format { Interstitial, Video };

    struct Timer {
        double due;
        std::function<void()> action;
    };

    void LoadFullScreen(Format format, const std::string& key, const AdRequest& request, LoadCallback loaded);
    void Fetch(const std::string& key, const AdRequest& request,
               std::function<void(const std::optional<AdError>&)> answered);
    void After(double seconds, std::function<void()> action);
    void JoinFrames();
    void RunTimers();

    SystemScreens& screens;
    int servedCount = 0;
    std::weak_ptr<BannerAd> shownBanner;
    std::vector<Timer> timers;
    std::vector<std::function<void()>> posted;
    std::vector<Subscription> frames;
};

}  // namespace engine

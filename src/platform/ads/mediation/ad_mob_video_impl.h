#pragma once

#include "platform/ads/mediation/full_screen_slot.h"

namespace platform::promotion {

// Loads the next ad by itself after each show, and half a minute after a failure. A video counts as watched
// when it was rewarded, was paid for, or was open for long enough.
class AdMobVideoImpl final : public Video {
public:
    static constexpr float MinRewardedVideoSeconds = 5;

    AdMobVideoImpl(std::string network, std::string key);

    // The longest beginning of the text that fits the limit when it is percent-encoded.
    static std::string GetLoadFailDetail(const std::optional<std::string>& text, const std::string& fallback,
                                         size_t limit);

    bool IsLoadable() const override;
    bool IsAvailable() const override { return slot.CanShowAd() && !slot.HasLapsed(); }
    void Initialize() override;
    void Load(LoadCallback adManagerLoadCallback) override;
    void Show(const std::string& zone, ShownCallback adManagerShownCallback,
              CloseCallback adManagerRewardedCallback) override;
    void Destroy() override;
    std::string GetNetworkAdapterName() const override { return slot.responseData.NetworkAdapterName; }

private:
    // When each report came, in seconds after the show began.
    struct Reports {
        std::optional<double> onAdRewardedTime, onAdClosedTime, onAdPaidTime;
    };

    bool IsLoadedImpl() const override { return slot.status == Status::Loaded; }
    std::string Tag() const;
    std::string UnitName() const;

    void StartLoad(const LoadCallback& callback);
    void OnLoadCompleted(engine::Moment start, const std::shared_ptr<engine::FullScreenAd>& ad,
                         const std::optional<engine::AdError>& error);
    void ReportLoadFailure(const std::optional<engine::AdError>& error, const std::string& loadTime) const;
    void OnAdLoaded();
    void OnAdFailedToLoad();
    engine::AdEvents Events();

    void ShowRestricted(const std::string& zone);
    void ShowAd(const std::string& zone);
    void OnAdFullScreenContentOpened();
    void OnAdFullScreenContentClosed();
    void OnAdFullScreenContentFailed(const std::string& error);
    void OnAdPaid(const std::optional<engine::AdValue>& value);
    void Note(std::optional<double>& report);
    void LogVideoEventSequence() const;
    void JudgeShow();
    void Finish(Result result);

    std::string networkInConfig, videoKey;
    Reports reports;
    FullScreenSlot slot{AdType};
};

}  // namespace platform::promotion

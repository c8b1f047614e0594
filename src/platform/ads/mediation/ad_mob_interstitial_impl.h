/*
 * Keeps one interstitial at a time in a slot and answers the ad manager's load and show requests
 * from the slot's status. The private steps are reached from Load, Show and the SDK's events, and
 * Finish closes a request.
 */
#pragma once

#include "platform/ads/mediation/full_screen_slot.h"

namespace platform::promotion {

// Loads the next ad by itself after each show, and half a minute after a failure.
class AdMobInterstitialImpl final : public Interstitial {
public:
    explicit AdMobInterstitialImpl(std::string key);

    bool IsLoadable() const override { return slot.status == Status::None || slot.status == Status::Init; }
    void Initialize() override;
    void Load(LoadCallback adManagerLoadCallback) override;
    void Show(const std::string& zone, ShownCallback adManagerShownCallback,
              CloseCallback adManagerCloseCallback) override;
    void Destroy() override;
    std::string GetNetworkAdapterName() const override { return slot.responseData.NetworkAdapterName; }

private:
    bool IsLoadedImpl(const std::string&) const override {
        // Both are needed: an ad is held shortly before OnAdLoaded marks it Loaded, and a shown ad
        // is held too.
        return slot.admob && slot.status == Status::Loaded;
    }

    void StartLoad(const LoadCallback& callback);
    void OnLoadCompleted(const std::shared_ptr<engine::FullScreenAd>& ad,
                         const std::optional<engine::AdError>& error);
    void OnAdLoaded();
    void OnAdFailedToLoad();
    engine::AdEvents Events();

    void ShowRestricted(const std::string& zone);
    void ShowAd(const std::string& zone);
    void OnAdFullScreenContentOpened();
    void OnAdFullScreenContentClosed();
    void OnAdFullScreenContentFailed(const std::string& reason);
    void Finish(Result result);

    std::string interstitialKey;
    // Reset by ShowAd, set by the click event and read at closing to choose the result.
    bool didClicked = false;
    FullScreenSlot slot{AdType};
};

}  // namespace platform::promotion

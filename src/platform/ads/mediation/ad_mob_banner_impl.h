#pragma once

#include "engine/device/ad_mediation.h"
#include "platform/ads/ad_units.h"
#include "platform/ads/step_scope.h"

namespace platform::promotion {

// One banner view of the SDK. It doesn't repeat a load that has failed.
class AdMobBannerImpl final : public Banner {
public:
    enum class Status { None, Init, Loading, Loaded, Show, Hide };
    friend constexpr std::string_view EnumNames(Status) { return "None, Init, Loading, Loaded, Show, Hide"; }

    AdMobBannerImpl(std::string network, bool onBottom, std::string adMobId, AdSize bannerSize);

    int Reload() override;
    int Initialize() override;
    int Load(LoadCallback callback) override;
    int Show() override;
    int Destroy() override;
    int Hide() override;

    int GetBannerHeightInPixel() override;
    bool IsVisible() const override { return admob && status == Status::Show; }
    bool IsLoadable() const override { return admob && status <= Status::Init; }
    bool IsLoaded() const override { return admob && status >= Status::Loaded; }
    bool IsHidden() const override { return admob && status == Status::Hide; }

private:
    void StartLoad(const LoadCallback& callback);
    engine::AdEvents Events();
    void OnBannerAdLoaded();
    void OnBannerAdLoadFailed(const engine::AdError& error);
    void LogStatus(const char* operation) const;

    std::string networkInConfig, adMobId;
    AdSize bannerSize;
    std::shared_ptr<engine::BannerView> admob;
    Status status = Status::None;
    // Steps that last as long as the unit, and as the present view.
    StepScope unit, view;
};

}  // namespace platform::promotion

#pragma once

#include "engine/core/tasks/task.h"
#include "engine/device/ad_mediation.h"
#include "engine/device/attribution_sdk.h"
#include "platform/ads/mediation_helper.h"

#include <functional>

namespace platform::promotion {

// Starts the mediation SDK once consent allows ads and the player's age is known, and holds the units' work
// back until then. All instances share their state. An int is QorviConstants::Success or Fail.
class AdMobMediationHelper final : public IMediationHelper {
public:
    int Initialize() override;
    int SetAdsMuted(bool muted) override;
    // With the margin around it; 0 on failure.
    int GetBannerHeightInPixel(AdSize adSize) override;

    // Runs the action now, or when the SDK has started. While ads may not be requested, the other one.
    static int DoWithInitSafety(std::function<void()> action, std::function<void()> onFailure);
    // To the attribution SDK, which may cap a revenue that the publisher has only estimated.
    static engine::Task<int> SendAdRevenueEvent(engine::AdPrecision precision, AdType adType, float revenue,
                                                std::string networkName, std::string currencyCode,
                                                engine::AttributionValues parameters);
};

struct AdMobAdRequestFactory {
    // For personalised ads, unless the player had to agree to them and has not.
    static engine::AdRequest Create();
};

struct AdSizeUtil {
    static std::optional<engine::BannerSize> ConvertPromotionAdSizeToGoogleAdSize(AdSize adSize);
    static AdSize GetDefaultAdSize();
};

struct Native {
    // 60 where the phone can't tell.
    static int GetBannerHeightInPixel(engine::BannerSize size);
};

}  // namespace platform::promotion

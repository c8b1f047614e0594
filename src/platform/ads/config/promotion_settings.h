#pragma once

#include "engine/core/ordered_map.h"
#include "platform/ads/config/configuration.h"

#include <functional>

namespace platform::promotion {

// The remote value "promotion". Zero and none change nothing.
struct RemotePromotion {
    void Fields(engine::JsonFields& fields);

    int interstitialTriggerLevel = 0;
    int rewardDailyLimit = 0;
    std::optional<Countries> interstitialBlockedCountries{};
    std::optional<Zones> interstitialZones{};
    std::optional<engine::OrderedMap<std::string, std::optional<Zones>>> interstitialZonesByCountry{};
};

// What the back end may change. Its values are stored, and from then on win over the configuration's.
class PromotionSettings {
public:
    static constexpr const char* InterstitialTriggerLevelKey = "admanager_interstitial_trigger_level";
    static constexpr const char* RewardDailyLimitKey = "admanager_reward_daily_limit";
    static constexpr const char* InterstitialBlockedCountriesKey = "admanager_interstitial_blocked_countries";
    static constexpr int DefaultVostrelInterstitialTriggerLevel = 10;
    static constexpr int DefaultQorviInterstitialTriggerLevel = 100;

    PromotionSettings(std::function<Configuration*()> getConfiguration,
                      std::function<std::string()> getCurrentCountry)
        : getConfiguration(std::move(getConfiguration)), getCurrentCountry(std::move(getCurrentCountry)) {}

    int InterstitialTriggerLevel() const;
    int RewardDailyLimit() const;
    Countries InterstitialBlockedCountries() const;

    // False without one.
    bool ApplyConfiguration(const Configuration* configuration);
    // False when the zones could not be applied; the rest has been.
    bool ApplyRemotePromotion(const RemotePromotion& remote);

private:
    void ApplyRemoteCountries(const std::optional<Countries>& countries);
    std::optional<Zones> GetRemoteInterstitialZones(const RemotePromotion& remote) const;
    bool ApplyRemoteZones(const std::optional<Zones>& zones);

    std::function<Configuration*()> getConfiguration;
    std::function<std::string()> getCurrentCountry;
    int adConfigRewardDailyLimit = 999;
    Countries adConfigInterstitialBlockedCountries;
};

}  // namespace platform::promotion

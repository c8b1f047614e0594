/*
 * Merges remote promotion values into the stored preferences and reads back the value in force:
 * the stored one if present, else a default or what the last configuration gave.
 * ApplyRemotePromotion stores the trigger level, daily limit and blocked countries, but hands the
 * zones to the Configuration, so no preference is written for them here. ApplyConfiguration
 * refreshes the private members and leaves the preferences alone.
 */
#include "platform/ads/config/promotion_settings.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "platform/ads/promotion_log.h"
#include "platform/core/platform_context.h"

#include <fmt/ranges.h>

namespace platform::promotion {
namespace {

using engine::Preferences;

constexpr const char* remoteTag = "AdManager :: GetRemotePromotion";

void ApplyRemoteNumber(const char* title, const char* key, int value, int current) {
    // Zero stands for "not sent", so the back end can't set a number to 0 this way. The current
    // value serves just for the log.
    if (value == 0) return LogLine("{0} :: {1} not Changed by Remote Config: {2}", remoteTag, title, current);
    LogLine("{0} :: {1} Changed by Remote Config: {2}", remoteTag, title, value);
    Preferences::Current().SetInt(key, value);
}

}  // namespace

void RemotePromotion::Fields(engine::JsonFields& fields) {
    fields("interstitialTriggerLevel", interstitialTriggerLevel);
    fields("rewardDailyLimit", rewardDailyLimit);
    fields("interstitialBlockedCountries", interstitialBlockedCountries);
    fields("interstitialZones", interstitialZones);
    fields("interstitialZonesByCountry", interstitialZonesByCountry);
}

int PromotionSettings::InterstitialTriggerLevel() const {
    const ConfigurationTable* const table = PlatformContext::ConfigurationTable();
    // With nothing stored the default is 10 for vostrel and 100 otherwise, also when there is no
    // table yet.
    const bool isVostrel = table && table->pubid == "vostrel";
    return Preferences::Current().GetInt(
        InterstitialTriggerLevelKey,
        isVostrel ? DefaultVostrelInterstitialTriggerLevel : DefaultQorviInterstitialTriggerLevel);
}

int PromotionSettings::RewardDailyLimit() const {
    // -1 marks "nothing stored". With 5 from the configuration the answer is 5; once a remote 3 is
    // stored, it is 3.
    const int stored = Preferences::Current().GetInt(RewardDailyLimitKey, -1);
    return stored == -1 ? adConfigRewardDailyLimit : stored;
}

Countries PromotionSettings::InterstitialBlockedCountries() const {
    // Tests for the key, not for an empty list: a stored "[]" means that no country is blocked and
    // must still win over the configuration's list.
    if (!Preferences::Current().HasKey(InterstitialBlockedCountriesKey))
        return adConfigInterstitialBlockedCountries;
    return ModuleGuard(InterstitialBlockedCountriesKey, [] {
        const std::string stored = Preferences::Current().GetString(InterstitialBlockedCountriesKey, "[]");
        return engine::FromJsonText<std::optional<Countries>>(stored).value_or(Countries());
    });
}

bool PromotionSettings::ApplyConfiguration(const Configuration* configuration) {
    if (!configuration) return false;
    // A configuration without a limit keeps the earlier one, 999 at first, whereas the country
    // list below is replaced even by an empty one.
    adConfigRewardDailyLimit = configuration->RewardDailyLimit.value_or(adConfigRewardDailyLimit);
    adConfigInterstitialBlockedCountries = configuration->InterstitialBlockedCountries;
    return true;
}

bool PromotionSettings::ApplyRemotePromotion(const RemotePromotion& remote) {
    // Needs its name: an unnamed temporary would end on this line, before the writes it is meant
    // to span.
    const Preferences::Batch batch;
    ApplyRemoteNumber("Interstitial Trigger Level", InterstitialTriggerLevelKey,
                      remote.interstitialTriggerLevel, InterstitialTriggerLevel());
    ApplyRemoteNumber("Reward Daily Limit", RewardDailyLimitKey, remote.rewardDailyLimit, RewardDailyLimit());
    ApplyRemoteCountries(remote.interstitialBlockedCountries);
    return ApplyRemoteZones(GetRemoteInterstitialZones(remote));
}

void PromotionSettings::ApplyRemoteCountries(const std::optional<Countries>& countries) {
    if (countries)
        Preferences::Current().SetString(InterstitialBlockedCountriesKey, engine::ToJsonText(*countries));
    // Reads the list back through the getter after the write, so the log shows what is now in
    // force.
    LogLine("{0} :: Blocked Countries {1}: {2}", remoteTag, countries ? "Changed" : "not Changed",
            fmt::format("{}", fmt::join(InterstitialBlockedCountries(), ",")));
}

// None means "change nothing", while an empty list is a change. With a country map holding "KR",
// the country "kr" gets that entry's list, and "US" gets the general list or, without one, an
// empty list.
std::optional<Zones> PromotionSettings::GetRemoteInterstitialZones(const RemotePromotion& remote) const {
    if (!remote.interstitialZonesByCountry) return remote.interstitialZones;
    const std::string country = getCurrentCountry ? getCurrentCountry() : "";
    for (const auto& [code, zones] : *remote.interstitialZonesByCountry) {
        // An unknown country matches no entry, not even one with an empty code, and goes on to the
        // general list.
        if (country.empty() || !engine::EqualsIgnoringCase(code, country)) continue;
        LogLine("{0} :: Interstitial Zones selected by country: {1}", remoteTag, country);
        return zones.value_or(Zones());
    }
    if (remote.interstitialZones) return remote.interstitialZones;
    LogLine("{0} :: Interstitial Zones fallback to local config for country: {1}", remoteTag, country);
    return Zones();
}

bool PromotionSettings::ApplyRemoteZones(const std::optional<Zones>& zones) {
    if (!zones) {
        LogLine("{0} :: Interstitial Zones not Changed by Remote Config", remoteTag);
        return true;
    }
    // Asked for at the moment of use and not kept, as there may be no configuration yet.
    Configuration* const configuration = getConfiguration ? getConfiguration() : nullptr;
    if (!configuration || !configuration->ApplyRemoteZones(*zones)) {
        WarnLine("{0} :: Interstitial Zones {1}", remoteTag,
                 configuration ? "failed to apply" : "skipped because Config is null");
        return false;
    }
    LogLine("{0} :: Interstitial Zones Changed by Remote Config: {1}", remoteTag, zones->size());
    return true;
}

}  // namespace platform::promotion

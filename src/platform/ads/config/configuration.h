#pragma once

#include "platform/ads/ad_type.h"
#include "platform/ads/config/interstitial_zone.h"

#include <optional>

namespace platform::promotion {

using Countries = std::vector<std::string>;

// One ad unit to make.
struct Order {
    std::string adNetwork;
    AdType adType = AdType::NONE;
    std::string primaryKey;
    std::string lowMemoryKey;  // for a limited device; may be empty
    std::vector<std::string> placementID;
};

// Whether the text is worth parsing. If not, a warning names the source and the place.
bool HasJsonShape(std::string_view text, std::string_view source);

// The table "adconfig.STORE", and the zones: the back end's, else a stored copy of the shipped ones.
class Configuration {
public:
    static constexpr int ADMANAGER_VERSION = 3;
    static constexpr const char* INTERSTITIAL_ZONE_KEY = "InterstitialZone";
    static constexpr const char* INTERSTITIAL_ZONE_REMOTE_KEY = "InterstitialZoneRemote";

    // These give nothing, and say why, when the table is missing or damaged.
    static std::optional<Configuration> GetConfig();
    static std::optional<std::string> ResourceJson();
    // At a value of the wrong kind it stops, and gives what it has read.
    static std::optional<Configuration> LoadFromJson(const std::string& json);
    static std::optional<Zones> LoadZoneListByJson(const std::string& json);

    // Told whenever a zone list was put in place.
    static ZoneUpdaterList& ZoneUpdaters();
    static std::string GetUserLocaleSuffix();
    static std::string GetVariantSuffix();
    // The first that exists.
    static std::optional<std::string> GetTextAsset(const std::vector<std::string>& names);
    static bool GetVersionChanged();

    bool UpdateZoneList();
    bool UpdateZoneListByPrefs(const std::string& key = INTERSTITIAL_ZONE_KEY);
    bool UpdateZoneListByResource();
    // They are stored. An empty list brings the shipped ones back.
    bool ApplyRemoteZones(const Zones& zones);

    const InterstitialZone* GetZoneByCondition(const std::string& zoneName, bool isEnter) const;
    bool IsMatchCondition(const std::string& zoneName, bool isEnter) const;
    std::vector<Order> GetOrdersByFilter(AdType typeFilter,
                                         const std::optional<std::string>& networkFilter) const;
    // "success", or what is wrong. Nothing without a mediation.
    std::optional<std::string> Validate() const;

    std::optional<std::string> mediation = "";
    std::optional<std::string> mediationKey = "";
    AdSize bannerSize = AdSize::None;
    std::vector<Order> order;
    std::optional<Zones> zoneList;
    std::optional<int> RewardDailyLimit;
    Countries InterstitialBlockedCountries;

private:
    const InterstitialZone* FindZone(const std::string& zoneName, bool isEnter) const;
};

}  // namespace platform::promotion

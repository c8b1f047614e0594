/*
 * Builds the ad settings from the JSON table packaged for the store, and finds the interstitial
 * zone that fits a moment. GetConfig loads the text, LoadFromJson reads it into a Configuration,
 * and UpdateZoneList then fills zoneList from the first source that works: remote zones in the
 * preferences, the stored copy of the shipped ones, or the packaged resource. ApplyRemoteZones can
 * replace the list later. Both of these tell the ZoneUpdaters on success. Until zoneList is
 * filled, zone lookups find nothing and Validate answers with an error.
 */
#include "platform/ads/config/configuration.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "platform/ads/promotion_log.h"
#include "platform/core/platform_context.h"
#include "platform/device/native_interface.h"
#include "platform/http/json_validator.h"
#include "platform/profile/profile.h"

#include <algorithm>

namespace platform::promotion {
namespace {

using engine::JsonValue;
using engine::Preferences;

constexpr const char* LOW_MEMORY_CONFIG_KEY = "lowMemoryKey";

// Ends the reading, and keeps what was read. Any other failure loses the whole table.
struct WrongKind : std::runtime_error {
    using runtime_error::runtime_error;
};

// Adds the place to a JSON error and lets the caller choose its weight: with WrongKind,
// LoadFromJson keeps what was read so far, while the default passes its catch and leaves through
// ModuleGuard.
template <typename T, typename Failure = std::runtime_error>
T ReadAt(const JsonValue& value, const std::string& place) {
    try {
        return engine::FromJson<T>(value);
    } catch (const engine::JsonError& error) {
        throw Failure(place + ": " + error.what());
    }
}

// The result points into object, so it must not outlive the parsed tree.
const JsonValue& RequiredMember(const JsonValue& object, const std::string& name, const std::string& place) {
    const JsonValue* const member = object.Find(name);
    if (!member) throw std::runtime_error(place + "." + name + ": it is missing");
    return *member;
}

// The case of the letters counts here.
template <typename Enum>
Enum EnumAt(const std::string& text, const std::string& place) {
    // Takes the name or the number as text: for AdType, "VIDEO" and "3" both give VIDEO, while
    // "video" throws.
    for (const Enum value : engine::EnumValues<Enum>()) {
        if (text == engine::EnumName(value) || text == std::to_string(static_cast<int>(value))) return value;
    }
    throw std::runtime_error(place + ": \"" + text + "\" is none of " + std::string(EnumNames(Enum())));
}

std::optional<std::string> TextOnly(const JsonValue& value) {
    return value.IsText() ? std::optional(value.AsText()) : std::nullopt;
}

// Accepts the number bare or as text, so 5 and " 5 " both give 5. A value that does not parse is
// only logged, and RewardDailyLimit stays as it was, which may be the limit of an earlier order.
void ReadDailyLimit(const JsonValue& value, const std::string& place, Configuration& config) {
    if (const auto limit = engine::ParseNumber(engine::Trim(TextOnly(value).value_or(value.ToText())))) {
        config.RewardDailyLimit = limit;
        return;
    }
    LogLine("daily video view limit 값이 올바르지 않습니다. 기본값으로 설정합니다.");
    WarnLine("error message : {0}.dailyVideoViewLimit: expected a whole number", place);
}

void ReadOrder(const JsonValue& entry, const std::string& place, Configuration& config) {
    if (!entry.IsObject()) throw WrongKind(place + ": expected an object");
    const JsonValue& placements = RequiredMember(entry, "placementID", place);
    // An order whose placementID is present but not a list is left out silently, and the reading
    // goes on with the next one.
    if (!placements.IsArray()) return;
    const auto text = [&](const std::string& name) {
        return ReadAt<std::string>(RequiredMember(entry, name, place), place + "." + name);
    };
    // The whole Order is built before push_back runs, so an entry that throws halfway adds nothing
    // to the list.
    config.order.push_back(
        {.adNetwork = text("adNetwork"),
         .adType = EnumAt<AdType>(text("adType"), place + ".adType"),
         .primaryKey = text("primaryKey"),
         .lowMemoryKey = entry[LOW_MEMORY_CONFIG_KEY].IsNull() ? "" : text(LOW_MEMORY_CONFIG_KEY),
         .placementID = ReadAt<std::vector<std::string>, WrongKind>(placements, place + ".placementID")});
    const JsonValue* const limit = entry.Find("dailyVideoViewLimit");
    // There is one limit for the whole configuration, so with several video orders the last valid
    // value wins. Other ad types may carry the member without effect.
    if (limit && config.order.back().adType == AdType::VIDEO) ReadDailyLimit(*limit, place, config);
}

// The orders come first, so a WrongKind among them leaves all later fields at their defaults. If
// the third of five entries is a plain text, the first two orders are kept, mediation stays "" and
// bannerSize stays None.
void ReadConfiguration(const JsonValue& root, Configuration& config) {
    const JsonValue& orders = RequiredMember(root, "order", "adconfig");
    // An object in place of the list ends the reading with the defaults kept; a number, a text or
    // null loses the table.
    if (orders.IsObject()) throw WrongKind("adconfig.order: expected a list");
    if (!orders.IsArray()) throw std::runtime_error("adconfig.order: expected a list");
    for (size_t i = 0; i < orders.Items().size(); ++i)
        ReadOrder(orders.Items()[i], foundation::Format("adconfig.order[{0}]", i), config);

    if (!root.Find("networks"))
        FailAssertion("AdManager.LoadFromJson adconfig should have 'networks' colume");
    // The member has to exist, but a value that is not text counts as no mediation, for which
    // Validate gives no verdict.
    config.mediation = TextOnly(RequiredMember(root, "mediation", "adconfig"));
    // Only text will do here: "5" gives SmartBanner, but a bare 5 becomes an empty text, matches
    // no size and loses the whole table.
    if (const JsonValue* const size = root.Find("bannerSize"))
        config.bannerSize = EnumAt<AdSize>(TextOnly(*size).value_or(""), "adconfig.bannerSize");
    if (const JsonValue* const key = root.Find("mediationKey")) config.mediationKey = TextOnly(*key);
    // A null list means that no country is blocked. A value of another kind throws and loses the
    // table, although everything else has been read by now.
    config.InterstitialBlockedCountries =
        ReadAt<std::optional<Countries>>(root["blackCountryList"], "adconfig.blackCountryList")
            .value_or(Countries());
}

InterstitialZone::WHEN MomentOf(bool isEnter) {
    return isEnter ? InterstitialZone::WHEN::IN : InterstitialZone::WHEN::OUT;
}

void ForgetRemoteZones() {
    Preferences::Current().DeleteKey(Configuration::INTERSTITIAL_ZONE_REMOTE_KEY);
    Preferences::Current().Save();
}

}  // namespace

// The parse after a failed check serves only to find the reason for the warning; its result is
// thrown away.
bool HasJsonShape(std::string_view text, std::string_view source) {
    if (JsonValidator::Validate(text)) return true;
    try {
        JsonValue::Parse(text);
        WarnLine("{0} is neither an object nor a list", source);
    } catch (const engine::JsonError& error) {
        WarnLine("{0} is damaged: {1}", source, error.what());
    }
    return false;
}

std::optional<Configuration> Configuration::GetConfig() {
    std::optional<Configuration> config;
    if (const auto json = ResourceJson()) config = LoadFromJson(*json);
    // The outcome of the zone update is not passed on: a good table without zones is still
    // returned, and Validate then reports the missing list.
    if (foundation::Assertion::Check(config.has_value(), "Configurtaion is null")) config->UpdateZoneList();
    return config;
}

std::optional<std::string> Configuration::ResourceJson() {
    const std::string name = "adconfig." + StoreTypeExtensions::ToLabel(PlatformContext::StoreType());
    auto text = engine::Resources::LoadText(name);
    if (!text) WarnLine("adconfig not found - {0}", name);
    return text;
}

std::optional<Configuration> Configuration::LoadFromJson(const std::string& json) {
    LogLine("json: {0}", json);
    if (!HasJsonShape(json, "adconfig")) return std::nullopt;
    return ModuleGuard("Configuration.LoadFromJson", [&] {
        // The lambda returns an optional so that the guard has an empty value to give when an
        // exception other than WrongKind gets out.
        std::optional config{Configuration()};
        try {
            ReadConfiguration(JsonValue::Parse(json), *config);
        } catch (const WrongKind& error) {
            WarnLine("AdManager.LoadFromJson JsonSerializationException : {0}", error.what());
        }
        LogLine("Configuration.LoadFromJson Mediation:{0}, Order Count:{1}, ", config->mediation.value_or(""),
                config->order.size());
        return config;
    });
}

// An empty list counts as a failure: "[]" has the right shape and parses, but gives nothing, so
// callers never put an empty list in place.
std::optional<Zones> Configuration::LoadZoneListByJson(const std::string& json) {
    if (json.empty()) FailAssertion("Configuration.LoadZoneList zonelist is null or empty!!");
    if (json.empty() || !HasJsonShape(json, "The interstitial zone list")) return std::nullopt;
    try {
        auto zones = engine::FromJsonText<Zones>(json);
        if (!zones.empty()) return zones;
        FailAssertion("Configuration.LoadZoneList zone is null or empty!!");
    } catch (const engine::JsonError& error) {
        WarnLine("The interstitial zone list is damaged: {0}", error.what());
    }
    return std::nullopt;
}

// Shared by every Configuration, so a listener stays joined when the configuration is loaded anew.
ZoneUpdaterList& Configuration::ZoneUpdaters() {
    return foundation::Singleton<ZoneUpdaterList>::Instance();
}

std::string Configuration::GetUserLocaleSuffix() {
    const std::string locale = NativeInterface::GetCurrentLocaleID();
    if (locale.empty()) WarnLine("Configuration :: GetUserLocaleSuffix : the device tells no locale");
    return locale.empty() ? "" : "_" + locale;
}

std::string Configuration::GetVariantSuffix() {
    const std::string& variant = RuntimeAdConfig::Instance().InterstitialTestVariant;
    return variant.empty() ? "" : "_" + variant;
}

// Existence alone decides. A text that later turns out to be damaged does not bring the next name
// into play.
std::optional<std::string> Configuration::GetTextAsset(const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        if (auto text = engine::Resources::LoadText(name)) return text;
    }
    return std::nullopt;
}

// Without a stored version "1.0.0" is assumed, so a bundle of that version counts as unchanged on
// its first run.
bool Configuration::GetVersionChanged() {
    return Preferences::Current().GetString("CurrentVersion", "1.0.0") != NativeInterface::GetBundleVersion();
}

// If every source fails, zoneList keeps its former content, nobody is told and the answer is
// false.
bool Configuration::UpdateZoneList() {
    const Preferences& preferences = Preferences::Current();
    bool isLoaded = false;
    if (preferences.HasKey(INTERSTITIAL_ZONE_REMOTE_KEY)) {
        isLoaded = UpdateZoneListByPrefs(INTERSTITIAL_ZONE_REMOTE_KEY);
        // A remote list that cannot be read is deleted, or each later update would try it and fail
        // again.
        if (!isLoaded) ForgetRemoteZones();
    }
    // The stored copy may stem from the previous release, so after a version change it is passed
    // over and the packaged resource is read and stored in its place.
    if (!isLoaded && preferences.HasKey(INTERSTITIAL_ZONE_KEY) && !Profile::IsVersionChanged())
        isLoaded = UpdateZoneListByPrefs();
    if (!isLoaded && !UpdateZoneListByResource()) return false;
    ZoneUpdaters().UpdateZones();
    return true;
}

// Replaces zoneList only after a successful read, so a bad entry leaves the current zones alone.
bool Configuration::UpdateZoneListByPrefs(const std::string& key) {
    const auto zones = LoadZoneListByJson(Preferences::Current().GetString(key));
    if (zones) zoneList = zones;
    return zones.has_value();
}

bool Configuration::UpdateZoneListByResource() {
    std::vector<std::string> names{INTERSTITIAL_ZONE_KEY};
    if (RuntimeAdConfig::Instance().IsInterstitialVariantEnabled) {
        const std::string local = INTERSTITIAL_ZONE_KEY + GetUserLocaleSuffix();
        // Puts the most specific name first. With locale suffix "_en" and variant suffix "_B" the
        // order is InterstitialZone_en_B, InterstitialZone_en, InterstitialZone.
        names.insert(names.begin(), {local + GetVariantSuffix(), local});
    }
    using foundation::Assertion;
    const auto text = GetTextAsset(names);
    if (!Assertion::Check(text.has_value(),
                          "Configuration :: UpdateZoneListByResource : InterstitialZone is null"))
        return false;
    const auto zones = LoadZoneListByJson(*text);
    if (!Assertion::Check(zones.has_value(), "Configuration.LoadZoneList zonelist Load done and empty!!"))
        return false;
    zoneList = zones;
    // Stored as the original text, and only once it has parsed, so that UpdateZoneListByPrefs can
    // read it with the same parser.
    Preferences::Current().SetString(INTERSTITIAL_ZONE_KEY, *text);
    return true;
}

bool Configuration::ApplyRemoteZones(const Zones& zones) {
    if (zones.empty()) {
        ForgetRemoteZones();
        // With the remote key gone, this falls back to the shipped zones. UpdateZoneList tells the
        // updaters itself, so this branch does not.
        return UpdateZoneList();
    }
    Preferences::Current().SetString(INTERSTITIAL_ZONE_REMOTE_KEY, engine::ToJsonText(zones));
    Preferences::Current().Save();
    zoneList = zones;
    // Comes after zoneList is set, so that updaters which look at the zones find the new ones.
    ZoneUpdaters().UpdateZones();
    return true;
}

// The pointer leads into zoneList and is dead once the list is replaced, so use it before the next
// zone update and do not keep it.
const InterstitialZone* Configuration::GetZoneByCondition(const std::string& zoneName, bool isEnter) const {
    LogLine("Configuration.GetZoneByCondition {0}, {1}", zoneName, engine::EnumName(MomentOf(isEnter)));
    return FindZone(zoneName, isEnter);
}

bool Configuration::IsMatchCondition(const std::string& zoneName, bool isEnter) const {
    return FindZone(zoneName, isEnter) != nullptr;
}

// The order of the list matters: if several zones match, the first is taken.
const InterstitialZone* Configuration::FindZone(const std::string& zoneName, bool isEnter) const {
    if (!zoneList) return nullptr;
    const auto found = std::ranges::find_if(*zoneList, [&](const InterstitialZone& zone) {
        return zone.IsStatusMatch(zoneName, MomentOf(isEnter));
    });
    return found == zoneList->end() ? nullptr : &*found;
}

// Returns copies in table order. Without a network filter every network passes; with one, the case
// of the letters counts.
std::vector<Order> Configuration::GetOrdersByFilter(AdType typeFilter,
                                                    const std::optional<std::string>& networkFilter) const {
    std::vector<Order> found;
    std::ranges::copy_if(order, std::back_inserter(found), [&](const Order& one) {
        return one.adType == typeFilter && (!networkFilter || one.adNetwork == *networkFilter);
    });
    return found;
}

// The missing zone list is checked first, so it is reported even where there is no mediation.
// After that the first order that does not fit ends the check.
std::optional<std::string> Configuration::Validate() const {
    if (!zoneList) return "Error: zoneList is null";
    if (!mediation) return std::nullopt;
    // Only the mediation is lowered, so order networks must be in lower case: mediation "Abc" fits
    // network "abc" but not "Abc".
    const std::string network = engine::ToLower(*mediation);
    for (const Order& one : order) {
        if (one.adType == AdType::NONE || one.adNetwork == network) continue;
        return foundation::Format(
            "Error: Order AdType:{0}, Network:{1}, Mediation:{2} order's network must be equal to mediation!",
            engine::EnumName(one.adType), one.adNetwork, network);
    }
    return "success";
}

}  // namespace platform::promotion

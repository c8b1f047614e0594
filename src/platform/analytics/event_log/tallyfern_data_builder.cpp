/*
 * Makes a log row in two steps. When the event happens, TryCreateQuivelLogSavingData takes an id
 * and the device's time and collects all fields, so the row shows the state of that moment,
 * however long it waits. Just before sending, CreateQuivelLogLoadingData replaces the date alone
 * with one on the server's clock. The two checks at the top tell the dispatcher when it may begin
 * and when the server's time can be used.
 */
#include "platform/analytics/event_log/tallyfern_data_builder.h"

#include "engine/core/clock.h"
#include "engine/core/guid.h"
#include "engine/device/attribution_sdk.h"
#include "engine/net/url.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/date_text.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_sender.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile.h"
#include "platform/time/server_time.h"

#include <fmt/format.h>

namespace platform {
namespace {

using engine::PercentEncode;

// The format has a space in it and another comes before GMT, so the text has to be encoded before
// it can stand in an address.
std::string LogDate(engine::Moment utc) {
    return PercentEncode(foundation::ToText(utc.ToUtc(), TallyfernDataBuilder::DATE_FORMAT) + " GMT");
}

// Keeps seven significant digits and drops trailing zeros: 0.5 stays "0.5", and 12345678 becomes
// "1.234568E+07" before the culture is applied.
std::string FloatText(float number) {
    return AnalyticsUtils::InDeviceCulture(fmt::format("{:.7G}", number));
}

// macOS is reported as IOS, and whatever matches none of the checks as Linux.
std::string PlatformText() {
    if (ApplicationUtil::IsRuntimeIOS() || ApplicationUtil::IsRuntimeOSX()) return "IOS";
    if (ApplicationUtil::IsRuntimeAndroid()) return "ANDROID";
    return ApplicationUtil::IsRuntimeWindows() ? "Windows" : "Linux";
}

// Without the property the text is empty, and the record still has its "ostrane_id" field.
std::string AccountId() {
    const TextMap& properties = IUserPropertyHolder::UserProperty();
    const auto found = properties.find(TallyfernDataBuilder::OstraneId_Key);
    return found == properties.end() ? "" : found->second;
}

// A record is worth sending without it.
std::string AttributionId() {
    engine::AttributionSdk* const sdk = engine::AttributionSdk::Current();
    return sdk ? ModuleGuard("AttributionSdk.GetInstallId", [&] { return sdk->GetInstallId(); }) : "";
}

}  // namespace

bool TallyfernDataBuilder::IsValidServerTime() {
    return ServerTime::Instance().State() == ServerTimeState::Valid;
}

bool TallyfernDataBuilder::HasFinishedInit() {
    return PlatformContext::Instance() != nullptr;
}

std::optional<LogSchema> TallyfernDataBuilder::TryCreateQuivelLogSavingData(const std::string& eventName,
                                                                            const TextMap& eventParam) {
    if (!foundation::Assertion::Check(
            !eventName.empty(),
            "TallyfernDataBuilder.TryCreateQuivelLogSavingData eventName is null or empty"))
        return std::nullopt;
    // Id, time and name are set before the fields are made, because CreateQuivelLogData copies
    // them into "log_guid", "logdate" and "event".
    LogSchema row{engine::NewGuid(), engine::Clock::UtcNow(), eventName, {}};
    row.log = ModuleGuard("TallyfernDataBuilder.CreateQuivelLogData",
                          [&] { return CreateQuivelLogData(row, eventParam); });
    // A finished record has its fixed fields even when the event has no parameters, so an empty
    // map can only mean that making it failed.
    if (!row.log.empty()) return row;
    foundation::QorviLogger::LogWarning(
        "AnalyticsQuivelSender.CreateQuivelLogData:: Error - logdata is null");
    return std::nullopt;
}

// Values are encoded here and not at sending, so whoever adds a field with free text has to encode
// it as well. Encoding again later would spoil the percent signs.
TextMap TallyfernDataBuilder::CreateQuivelLogData(const LogSchema& row, const TextMap& ps) {
    using Names = AnalyticsConstants;
    const engine::DeviceFacts& device = engine::Device::Facts();
    TextMap fields{{"event", row.eventName},
                   {"logdate", LogDate(row.timeStamp)},
                   {"a", PlatformContext::AppID()},
                   {"b", PercentEncode(NativeInterface::GetBundleIdentifier())},
                   {Names::VID, Profile::VID()},
                   {Names::V, PercentEncode(Profile::CurrentVersion())},
                   {"dv", PercentEncode(Profile::CurrentVersion() + Profile::GetPrefix())},
                   {"o", PercentEncode(device.operatingSystem)},
                   {"d", PercentEncode(device.model)},
                   {Names::IT, Profile::InstallTimeStr()},
                   {Names::IV, PercentEncode(Profile::InstallVersion() + Profile::InstallPrefix())},
                   {"ostrane_id", PercentEncode(AccountId())},
                   {"tpc", std::to_string(Platform::TotalPurchaseCount())},
                   {"tpa", std::to_string(Platform::TotalPurchaseAmount())},
                   {"ltv", FloatText(Platform::LTV())},
                   {"iaa_revenue", FloatText(Platform::IAARevenue())},
                   {"iaa_reward_revenue", FloatText(Platform::IAARewardRevenue())},
                   {"iaa_reward_imp", std::to_string(Platform::IAARewardImp())},
                   {"af_id", PercentEncode(AttributionId())},
                   {"c", PercentEncode(Profile::Campaign())},
                   {"af_siteid", PercentEncode(Profile::AFSiteID())},
                   {"media_source", PercentEncode(Profile::MediaSource())},
                   {"af_keywords", PercentEncode(Profile::AFKeywords())},
                   {Names::AGREED_AD_TARGETING, EventValue(Platform::IsTargetingAdsAgreed()).ToString()},
                   {Names::AGREED_TOS, EventValue(Platform::IsTOSAgreed()).ToString()},
                   {"log_guid", row.logSchemaId},
                   {"platform", PlatformText()}};
    // Runs after the fixed fields are in, so that a clash can be seen. A parameter called
    // "platform" would otherwise replace the real platform; instead the throw ends the whole
    // record, not just that parameter.
    for (const auto& [name, value] : ps) {
        if (fields.contains(name))
            throw std::invalid_argument(row.eventName + " has a parameter " + name +
                                        ", which every record has");
        // Only the value is encoded. The name goes in as it came and has to fit an address
        // already.
        fields[name] = PercentEncode(value);
    }
    return fields;
}

TextMap TallyfernDataBuilder::CreateQuivelLogLoadingData(LogSchema queriedLog) {
    // The difference between the clocks is measured now and added to the event's own time, so the
    // wait in the list doesn't count. If the server is 90 seconds ahead, an event stamped 10:00:00
    // is sent as 10:01:30, even an hour later.
    const engine::TimeSpan offset =
        ServerTime::Instance().GetServerTime(ServerJump::Ignore) - engine::Clock::UtcNow();
    queriedLog.log["logdate"] = LogDate(queriedLog.timeStamp + offset);
    // A member of a parameter isn't moved on return by itself; without the move the whole map
    // would be copied.
    return std::move(queriedLog.log);
}

}  // namespace platform

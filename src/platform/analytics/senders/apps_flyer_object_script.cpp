#include "platform/analytics/senders/apps_flyer_object_script.h"

#include "engine/core/preferences.h"
#include "engine/scene/template_library.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/senders/apps_flyer_manager.h"
#include "platform/profile/profile.h"

namespace platform {
namespace {

using engine::AttributionSdk;
using foundation::Guard;
using foundation::QorviLogger;

void WriteToSdkLog(const char* tag, const std::string& text) {
    Guard(tag, [&] { AttributionSdk::Required().Log(tag, text); });
}

// Empty, and a warning, when it is damaged.
engine::JsonObject ReadCallbackData(const char* tag, const std::string& text) {
    WriteToSdkLog(tag, text);
    return Guard(tag, [&] { return engine::JsonValue::Parse(text).Members(); });
}

}  // namespace

void CustomAppsFlyerObjectScript::OnConversionDataSuccess(const std::string& conversionData) {
    TakeConversionData(ReadCallbackData("didReceiveConversionData", conversionData));
}

void CustomAppsFlyerObjectScript::OnConversionDataFail(const std::string& error) {
    WriteToSdkLog("didReceiveConversionDataWithError", error);
}

void CustomAppsFlyerObjectScript::OnAppOpenAttribution(const std::string& attributionData) {
    ReadCallbackData("onAppOpenAttribution", attributionData);
}

void CustomAppsFlyerObjectScript::OnAppOpenAttributionFailure(const std::string& error) {
    WriteToSdkLog("onAppOpenAttributionFailure", error);
}

void AppsFlyerObjectScript::WhenStarted() {
    Guard("AppsFlyerObjectScript.Start", [&] {
        QorviLogger::Log(foundation::Format("AppsFlyer::initSDK : {0} / {1} / {2}",
                                            devKey.empty() ? "no key" : "***", appID, getConversionData));
        AttributionSdk& sdk = AttributionSdk::Required();
        receiving = sdk.InitSdk(devKey, appID, getConversionData ? this : nullptr);
        AppsFlyerManager::OnAfterInitialize().Call();
        sdk.EnableConsentStringCollection();
        sdk.StartSdk();
        const std::string installId = sdk.GetInstallId();
        AnalyticsHelper::SetUserProperty("af_id", installId);
        QorviLogger::Log("AppsFlyerId : " + installId);
    });
}

void AppsFlyerObjectScript::TakeConversionData(const engine::JsonObject& data) {
    const std::pair<const char*, void (*)(const std::string&)> properties[] = {
        {"campaign", Profile::SetCampaign},
        {"af_siteid", Profile::SetAFSiteID},
        {"media_source", Profile::SetMediaSource},
        {"af_keywords", Profile::SetAFKeywords}};
    const engine::Preferences::Batch oneWrite;
    for (const auto& [key, store] : properties) {
        if (data.contains(key)) store(EventValue::FromJson(data.at(key)).ToString());
    }
}

void RegisterAttributionComponents() {
    engine::RegisterComponent<AppsFlyerObjectScript>("AppsFlyerObjectScript");
    engine::RegisterComponent<CustomAppsFlyerObjectScript>("CustomAppsFlyerObjectScript");
}

}  // namespace platform

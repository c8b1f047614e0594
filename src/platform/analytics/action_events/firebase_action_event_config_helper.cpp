/*
 * Loads the action events' configuration from Firebase Remote Config and tells the listeners when
 * a list is there. Init waits for the SDK and then runs one task that sets defaults, fetches, and
 * looks at the outcome. A success replaces both the list in memory and the stored text, while a
 * failure reads that text back. In both cases configs is filled before Notify, since listeners
 * read it through Configs.
 */
#include "platform/analytics/action_events/firebase_action_event_config_helper.h"

#include "engine/core/json/json_record.h"
#include "engine/device/sdk_remote_config.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/date_text.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/utilities/prefs_util.h"

namespace platform {

using engine::SdkFetchInfo;
using engine::SdkRemoteConfig;
using foundation::QorviLogger;

// These names are the format of the remote list and of the stored copy, so a renamed one would no
// longer match texts already saved.
void ActionEventConfig::Fields(engine::JsonFields& fields) {
    fields("key", key);
    fields("cv30BoundaryValue", cv30BoundaryValue);
}

void FirebaseActionEventConfigHelper::Init() {
    QorviLogger::Log("FirebaseActionEventConfigHelper Init!");
    // The SDK may be ready long after this returns, so the callback does nothing if the helper is
    // gone by then. weak_from_this needs a shared_ptr as the owner; without one nothing would
    // load.
    FirebaseInitializer::InvokeWithInitSafety([weak = weak_from_this()] {
        if (const auto helper = weak.lock()) helper->tasks.Run(helper->InitWithFirebaseRemoteConfig());
    });
}

engine::Task<> FirebaseActionEventConfigHelper::InitWithFirebaseRemoteConfig() {
    // When the back end has no value, GetString then gives a valid empty list.
    const std::map<std::string, std::string> defaults{{CONFIG_DATASET_KEY, "[]"}};
    co_await ModuleGuard("SdkRemoteConfig.SetDefaults", SdkRemoteConfig::Required().SetDefaults(defaults));
    co_await FetchDataAsync();
    co_await FetchComplete();
}

engine::Task<> FirebaseActionEventConfigHelper::FetchDataAsync() {
    QorviLogger::Log("Fetching data...");
    // Failures end here because FetchComplete must still run: it reads the outcome from Info and
    // turns to the stored list.
    try {
        co_await SdkRemoteConfig::Required().Fetch();
        QorviLogger::Log("Fetch completed successfully!");
    } catch (const engine::TaskCancelled&) {
        QorviLogger::Log("Fetch canceled.");
    } catch (const std::exception&) {
        QorviLogger::Log("Fetch encountered an error.");
    }
}

engine::Task<> FirebaseActionEventConfigHelper::FetchComplete() {
    const SdkFetchInfo info = SdkRemoteConfig::Required().Info();
    // No listener is told in this case, so the events keep the configuration that they have.
    if (info.status == SdkFetchInfo::Status::Pending)
        co_return QorviLogger::Log("Latest Fetch call still pending.");
    if (info.status == SdkFetchInfo::Status::Failure) co_return FallBackOnStored(info);

    // Fetched values can't be read through GetString until they are activated.
    co_await ModuleGuard("SdkRemoteConfig.Activate", SdkRemoteConfig::Required().Activate());
    const std::string text = SdkRemoteConfig::Required().GetString(CONFIG_DATASET_KEY);
    QorviLogger::Log("Remote data loaded : " + text);
    configs = SafeDeserialize(text);
    // The text is stored as it came, so the fallback goes through the same parsing.
    PrefsUtil::SetAndSave(CONFIG_DATASET_KEY, text);
    Notify();
}

void FirebaseActionEventConfigHelper::FallBackOnStored(const SdkFetchInfo& info) {
    if (engine::Preferences::Current().HasKey(CONFIG_DATASET_KEY)) {
        const std::string text = engine::Preferences::Current().GetString(CONFIG_DATASET_KEY);
        QorviLogger::Log("playerPrefs data loaded : " + text);
        configs = SafeDeserialize(text);
    }
    // Listeners are told even with nothing stored. On a first load the list is then empty, and
    // boundary events keep to the watched event's first threshold.
    Notify();
    if (info.failureReason == SdkFetchInfo::FailureReason::Throttled)
        QorviLogger::Log("Fetch throttled until " + foundation::ToGeneralText(info.throttledEndTime.ToUtc()));
    if (info.failureReason == SdkFetchInfo::FailureReason::Error)
        QorviLogger::Log("Fetch failed for unknown reason");
}

void FirebaseActionEventConfigHelper::Notify() {
    ModuleGuard("FirebaseActionEventConfigHelper.OnFetchComplete", [&] { OnFetchComplete().Call(*this); });
}

std::vector<ActionEventConfig> FirebaseActionEventConfigHelper::SafeDeserialize(const std::string& json) {
    try {
        return engine::FromJsonText<std::vector<ActionEventConfig>>(json);
    } catch (const engine::JsonError& error) {
        QorviLogger::LogError(std::string("fail deserialize config : ") + CONFIG_DATASET_KEY + ": " +
                              error.what());
        return {};
    }
}

}  // namespace platform

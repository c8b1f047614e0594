/*
 * Measures three costs: logging one event through all senders, a coin gain that passes a
 * threshold, and a single save of the preferences. Each benchmark first builds a StartedAnalytics,
 * whose constructor brings the whole analytics stack up, so that the start stays outside the timed
 * loop. The last benchmark is the yardstick for the second, and both write to preferences in a
 * temporary folder.
 */
#include "engine/core/frame_loop.h"
#include "engine/core/temporary_folder.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/event_log/analytics_quivel_sender.h"
#include "platform/analytics/senders/analytics_appsflyer_sender.h"
#include "platform/analytics/senders/analytics_firebase_sender.h"
#include "platform/analytics/senders/apps_flyer_manager.h"
#include "platform/analytics/senders/apps_flyer_object_script.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/mobile_sdk/firebase_initializer.h"

#include <benchmark/benchmark.h>

namespace platform {
namespace {

// No frame runs while it is measured, so the event log's records pile up.
constexpr int eventsMeasured = 2000;

// The three senders with their SDKs started, and preferences on the disk.
struct StartedAnalytics {
    StartedAnalytics() {
        foundation::QorviLogger::OnRuntimeMethodLoad();
        ConfigurationTable table;
        table.appsflyer_appid = "key";
        table.storeType = StoreType::GoogleStore;
        PlatformContext::SetConfigurationTable(table);
        RegisterAttributionComponents();
        assets.templates.Add("AppsFlyerObject", R"({"AppsFlyerObjectScript": {}})");
        // Set before the initializer runs, so the key is already there at its first look.
        preferences.SetInt(FirebaseInitializer::checkedPermissionKey, 1);
        FirebaseInitializer::BeforeSceneLoad();
        RegisterActionEvents();
        AnalyticsHelper::AddSender(std::make_shared<AnalyticsAppsflyerSender>());
        AnalyticsHelper::AddSender(std::make_shared<AnalyticsQuivelSender>());
        AnalyticsHelper::AddSender(std::make_shared<AnalyticsFirebaseSender>());
        AnalyticsHelper::BindEvents();
        ActionEventManager::BeforeSceneLoad();
        Module::AddModuleContext(std::make_shared<AppsFlyerManager>());
        // The task stays in a local until RunFor returns, so it outlives the frames that carry the
        // start forward.
        const engine::Task<> starting = Platform::InitAsync();
        loop.RunFor(1);
    }

    // The order of the members matters: preferences needs the folder's path, and scene needs
    // assets. They are destroyed in reverse, so the scene goes first and the folder last, after
    // everything that might use its files.
    engine::TemporaryFolder folder;
    engine::FrameLoop loop{engine::MakeVirtualClock()};
    engine::DesktopPhone phone;
    engine::Preferences preferences{folder.Path() / "preferences"};
    engine::SceneAssets assets;
    foundation::SingletonsEnd singletonsEnd;
    engine::Scene scene{assets};
};

void EventThroughAllSenders(benchmark::State& state) {
    const StartedAnalytics started;
    for (auto _ : state)
        AnalyticsHelper::LogEvent("level_up", ANALYTICS_TYPE::ALL, EventValues{"Level_12", 3, 0.25F});
}
// Left to itself the library would choose the number of iterations, and with it how large the pile
// of records grows.
BENCHMARK(EventThroughAllSenders)->Iterations(eventsMeasured);

// Boundary, value and threshold: three events and five keys.
void CoinGainPastAThreshold(benchmark::State& state) {
    StartedAnalytics started;
    // The result is dereferenced unchecked, which relies on the constructor above having called
    // RegisterActionEvents.
    auto& gains = *ActionEventManager::GetActionEvent<CoinPriceEvent>("AEO_GETC");
    for (auto _ : state) {
        // Forgetting the progress makes every gain start from the same state and pass the
        // threshold again. The deletions are inside the timed loop and count towards the result.
        for (const char* key :
             {"AEO_GETC_Value", "AEO_GETC_SentIndex", "AEO_GETC_TotalPrice", "AEO_GETC_CV30_Value"})
            started.preferences.DeleteKey(key);
        gains.AddPrice(6);
    }
}
// Wall time rather than processor time, so that waiting for the disk is counted too.
BENCHMARK(CoinGainPastAThreshold)->Iterations(eventsMeasured)->UseRealTime();

// What the gain can't be cheaper than, and should be little dearer.
void OneSaveOfThePreferences(benchmark::State& state) {
    StartedAnalytics started;
    int count = 0;
    for (auto _ : state) {
        // A new value each time, so that no save finds the preferences unchanged.
        started.preferences.SetInt("count", ++count);
        started.preferences.Save();
    }
}
BENCHMARK(OneSaveOfThePreferences)->Iterations(eventsMeasured)->UseRealTime();

}  // namespace
}  // namespace platform

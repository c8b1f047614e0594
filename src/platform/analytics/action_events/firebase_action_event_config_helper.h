#pragma once

#include "engine/core/tasks/task_scope.h"
#include "platform/analytics/action_events/action_event_config.h"

#include <memory>

namespace engine {
struct SdkFetchInfo;
}

namespace platform {

// Fetches the list through the mobile back-end SDK, once that has started, and stores it for the runs in
// which the fetch fails.
class FirebaseActionEventConfigHelper final
    : public ActionEventConfigHelper,
      public std::enable_shared_from_this<FirebaseActionEventConfigHelper> {
public:
    // Of the remote value and of the preference.
    static constexpr const char* CONFIG_DATASET_KEY = "ActionEventConfigDataSet";

    void Init() override;
    const std::vector<ActionEventConfig>& Configs() const override { return configs; }

    // A damaged text is logged and gives an empty list.
    static std::vector<ActionEventConfig> SafeDeserialize(const std::string& json);

private:
    engine::Task<> InitWithFirebaseRemoteConfig();
    static engine::Task<> FetchDataAsync();
    engine::Task<> FetchComplete();
    void FallBackOnStored(const engine::SdkFetchInfo& info);
    void Notify();

    std::vector<ActionEventConfig> configs;
    engine::TaskScope tasks{"the action events' configuration"};
};

}  // namespace platform

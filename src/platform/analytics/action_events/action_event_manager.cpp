/*
 * Keeps the registered events in one process-wide store and routes values, configuration and daily
 * resets to them by key. Registration comes first, then BeforeSceneLoad, then the values from the
 * game. The configuration is loaded asynchronously, so it may reach the events through
 * OnReadyActionEventConfig after they have started.
 */
#include "platform/analytics/action_events/action_event_manager.h"

#include "engine/core/ordered_map.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/action_events/periodic_timer.h"
#include "platform/core/module_guard.h"

#include <algorithm>
#include <limits>

namespace platform {
namespace {

using foundation::Format;
using foundation::QorviLogger;

struct ActionEvents : foundation::Singleton<ActionEvents> {
    engine::OrderedMap<std::string, std::unique_ptr<ActionEventBase>> allActionEvent;
    std::string coinInventoryId = "coin";
    std::shared_ptr<ActionEventConfigHelper> configHelper;
    engine::Subscription fetching;
};

}  // namespace

void ActionEventManager::SetActionEvent(std::unique_ptr<ActionEventBase> actionEvent) {
    QorviLogger::Log(Format("call SetActionEvent !! :: add ActionEvent to allActionEvent (dict) : {0}",
                            foundation::QorviTime::UnscaledTime()));
    // The look-up makes an empty slot for a new key, so a filled one means a duplicate. The
    // newcomer is then destroyed on return.
    auto& place = ActionEvents::Instance().allActionEvent[actionEvent->Key()];
    if (place)
        return QorviLogger::LogError("ActionEventManager: there is an event " + place->Key() + " already");
    place = std::move(actionEvent);
}

void ActionEventManager::SetActionEventConfigHelper(std::shared_ptr<ActionEventConfigHelper> configHelper) {
    QorviLogger::Log("call SetActionEventConfigHelper !! :: will ActionEventConfigHelper.Init()");
    ActionEvents& events = ActionEvents::Instance();
    // This share keeps the helper alive while it loads, for FirebaseActionEventConfigHelper refers
    // to itself weakly in its callback.
    events.configHelper = std::move(configHelper);
    // First, for a source may answer from inside Init.
    events.fetching = events.configHelper->OnFetchComplete().Add(OnReadyActionEventConfig);
    ModuleGuard("ActionEventConfigHelper.Init", [&] { events.configHelper->Init(); });
}

void ActionEventManager::OnReadyActionEventConfig(const ActionEventConfigHelper& configHelper) {
    QorviLogger::Log("OnReadyActionEventConfig !!");
    for (const ActionEventConfig& config : configHelper.Configs()) {
        QorviLogger::Log(Format("{0} : cv30BoundaryValue : {1}", config.key, config.cv30BoundaryValue));
        // A key without an event is logged by Find and skipped, and the rest of the list still
        // applies. Of two entries with one key the later wins.
        if (ActionEventBase* const event = Find(config.key)) event->SetConfig(config);
    }
}

void ActionEventManager::BeforeSceneLoad() {
    QorviLogger::Log("ActionEventManager.BeforeSceneLoad");
    for (const auto& [key, event] : ActionEvents::Instance().allActionEvent) {
        // The timer keeps a plain pointer, which stays valid because the event lives on the heap
        // and nothing here removes it from the store. Daily events share one condition, as they
        // ask for the same period.
        if (event->Rules().type == ActionEventType::DAILY)
            PeriodicTimer::Add(std::chrono::days(1), std::bind_front(&ActionEventBase::Reset, event.get()));
    }
    // The events start before the timer, whose first check may already call for a reset.
    Start();
    PeriodicTimer::Start();
}

void ActionEventManager::Start() {
    const engine::Preferences::Batch oneWrite;
    for (const auto& entry : ActionEvents::Instance().allActionEvent)
        ModuleGuard("ActionEventManager.Start", [&] { entry.second->Start(); });
}

void ActionEventManager::AddValue(const std::string& key, int amount) {
    const ActionEventBase* const event = Find(key);
    if (!event || amount <= 0) return;
    // The sum stops at the highest int instead of overflowing: with 10 to add, a value of
    // 2147483640 is first lowered to 2147483637 and ends as 2147483647.
    SetValue(key, std::min(event->Value(), std::numeric_limits<int>::max() - amount) + amount);
}

void ActionEventManager::SetValue(const std::string& key, int value) {
    if (ActionEventBase* const event = Find(key))
        ModuleGuard("ActionEventManager.SetValue", [&] { event->SetValue(value); });
}

ActionEventBase* ActionEventManager::Find(const std::string& key) {
    const auto& all = ActionEvents::Instance().allActionEvent;
    if (const auto found = all.find(key); found != all.end()) return found->second.get();
    QorviLogger::LogError("not contains ActionEvent Key : " + key);
    return nullptr;
}

const std::string& ActionEventManager::CoinInventoryId() {
    return ActionEvents::Instance().coinInventoryId;
}

void ActionEventManager::SetCoinInventoryId(std::string itemId) {
    ActionEvents::Instance().coinInventoryId = std::move(itemId);
}

}  // namespace platform

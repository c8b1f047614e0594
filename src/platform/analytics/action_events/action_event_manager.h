#pragma once

#include "platform/analytics/action_events/action_event_base.h"

#include <memory>
#include <string>

namespace platform {

// Owns the action events, by the keys of AnalyticsConstants::AEO_Events. A key that none has is an error, and
// changes nothing. Main thread only.
class ActionEventManager {
public:
    // Of two with one key the first stays.
    static void SetActionEvent(std::unique_ptr<ActionEventBase> actionEvent);
    static void SetActionEventConfigHelper(std::shared_ptr<ActionEventConfigHelper> configHelper);
    // Once, when all are registered: starts them and the daily resets.
    static void BeforeSceneLoad();

    static void AddValue(const std::string& key, int amount);
    static void SetValue(const std::string& key, int value);
    // None for one of another kind, too: GetActionEvent<CoinPriceEvent>(key).
    template <typename T = ActionEventBase>
    static T* GetActionEvent(const std::string& key) {
        return dynamic_cast<T*>(Find(key));
    }

    // The wallet's item whose gains and uses feed the coin price events.
    static const std::string& CoinInventoryId();
    static void SetCoinInventoryId(std::string itemId);

private:
    static ActionEventBase* Find(const std::string& key);
    static void Start();
    static void OnReadyActionEventConfig(const ActionEventConfigHelper& configHelper);
};

}  // namespace platform

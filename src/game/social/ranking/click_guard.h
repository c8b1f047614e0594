#pragma once

#include "foundation/diagnostics/singleton.h"

#include <map>
#include <string>

namespace game {

// Refuses an action that was accepted a moment ago, so that a double tap sends one request.
class TroupelClickGuard final : public foundation::Singleton<TroupelClickGuard> {
public:
    static constexpr double DefaultCooldownSec = 0.5;
    static constexpr double StaleEntrySec = 10;
    static constexpr size_t CleanupThreshold = 64;

    // The cool-down counts from the last tap that was accepted. An empty key is never refused.
    static bool CanProceed(const std::string& key, double cooldownSec = DefaultCooldownSec);

private:
    void RemoveStaleEntries(double now);

    std::map<std::string, double> lastAcceptedTime;
};

}  // namespace game

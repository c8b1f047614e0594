#include "game/social/ranking/click_guard.h"

#include "engine/core/frame_loop.h"

namespace game {

bool TroupelClickGuard::CanProceed(const std::string& key, double cooldownSec) {
    if (key.empty()) return true;
    TroupelClickGuard& guard = Instance();
    const double now = engine::FrameLoop::Current().UnscaledTime();
    const auto [entry, isNew] = guard.lastAcceptedTime.try_emplace(key, now);
    if (!isNew && now - entry->second < cooldownSec) return false;
    entry->second = now;
    if (guard.lastAcceptedTime.size() > CleanupThreshold) guard.RemoveStaleEntries(now);
    return true;
}

void TroupelClickGuard::RemoveStaleEntries(double now) {
    std::erase_if(lastAcceptedTime, [now](const auto& entry) { return now - entry.second >= StaleEntrySec; });
}

}  // namespace game

#include "game/meta/economy/last_online_login.h"

#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
#include "platform/time/server_time_manager.h"

namespace game {

void UpdateLastOnlineLoginDate() {
    using platform::ServerTimeManager;
    if (!Define::IsEngineEditor() && !ServerTimeManager::CanUseServerTime()) return;
    // Testers travel in time by the device's clock.
    const bool byDevice = Define::IsEngineEditor() || Define::IsTesting();
    PlayerInfo::SetLastOnlineLoginDate(
        ServerTimeManager::GetLocalTime(byDevice ? platform::TimeBase::Device : platform::TimeBase::Server));
}

}  // namespace game

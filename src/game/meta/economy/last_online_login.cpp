#include "game/meta/economy/last_online_login.h"

#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
#include "platform/time/server_time_manager.h"

namespace game {

void UpdateLastOnlineLoginDate() {
    using platform::ServerTimeManager;
    if (!ServerTimeManager::CanUseServerTime()) return;
    // Testers travel in time by the device's clock.
    PlayerInfo::SetLastOnlineLoginDate(ServerTimeManager::GetLocalTime(
        Define::IsTesting() ? platform::TimeBase::Device : platform::TimeBase::Server));
}

}  // namespace game

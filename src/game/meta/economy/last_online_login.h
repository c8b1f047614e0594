#pragma once

namespace game {

// Notes the present moment as PlayerInfo::LastOnlineLoginDate, unless the server's time is unknown. It stands
// apart from PlayerInfo because the rules know no clock.
void UpdateLastOnlineLoginDate();

}  // namespace game

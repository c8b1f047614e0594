#include "game/social/leaderboard/components.h"

#include "engine/scene/template_library.h"
#include "game/social/leaderboard/leaderboard_root.h"
#include "game/social/leaderboard/leaderboard_tab.h"

namespace game {

void RegisterLeaderboardComponents() {
    engine::RegisterComponent<LeaderboardFriendItem>("LeaderboardFriendItem");
    engine::RegisterComponent<LeaderboardGroupButtonHandler>("LeaderboardGroupButtonHandler");
    engine::RegisterComponent<LeaderboardHandler>("LeaderboardHandler");
    engine::RegisterComponent<LeaderboardPlayerItem>("LeaderboardPlayerItem");
    engine::RegisterComponent<LeaderboardRoot>("LeaderboardRoot");
    engine::RegisterComponent<LeaderboardStateIndicator>("LeaderboardStateIndicator");
    engine::RegisterComponent<LeaderboardTab>("LeaderboardTab");
    engine::RegisterComponent<LeaderboardTableView>("LeaderboardTableView");
    engine::RegisterComponent<LeaderboardTeamItem>("LeaderboardTeamItem");
}

}  // namespace game

#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/sprite.h"
#include "game/social/ranking/player_name.h"
#include "game/social/ranking/team_delegate.h"

#include <functional>
#include <string>
#include <string_view>

namespace game {

// What the rush and the league alike ask of the game.
class CompetitionDelegate {
public:
    static std::string MyName() { return PlayerName::MyName(); }
    static std::string MyTeamId() { return TeamDelegate::MyTeamId(); }

    // The first three have a chest each, and all others share one.
    static std::string SmallChestName(std::string_view rankKey);
    static engine::SpriteRef GetRewardImage(int oneBasedRank);

protected:
    // Calls back whenever the player's name or team has changed: his row shows both.
    void WatchMyTeamData(std::function<void()> onChange);

private:
    bool OnChangeMyTeamData(const std::string& name, const std::string& teamId);

    std::string beforeMyName = "BEFORE_NAME_CANNOT_EXIST";
    std::string beforeTeamId = "BEFORE_TEAMID_CANNOT_EXIST";
    engine::Subscription myData;
};

}  // namespace game

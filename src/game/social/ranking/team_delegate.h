#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/sprite.h"
#include "foundation/diagnostics/singleton.h"

#include <string>

namespace game {

// What the rankings need to know of teams.
class TeamDelegate final : public foundation::Singleton<TeamDelegate> {
public:
    static constexpr const char* NoTeamId = "team_id_cannot_exist";

    // From now on OnChangeTeam is told.
    static void Init();
    // With the id of the player's new team, which is empty when he has left his.
    static engine::Listeners<const std::string&>& OnChangeTeam() { return Instance().teamListeners; }

    // NoTeamId without a team, so that it equals no row's.
    static std::string MyTeamId();
    // From 0; -1 gives the badge of those who have no team.
    static engine::SpriteRef GetTeamBadgeSprite(int badgeIndex);
    // Who joins the team there is led to the team tab, past all popups.
    static void ShowTeamInfoPopup(const std::string& teamId);

private:
    void OnChangeMyTeamData(const std::string& teamId);

    std::string beforeTeamId = "BEFORE_TEAMID_CANNOT_EXIST";
    engine::Listeners<const std::string&> teamListeners;
    engine::Subscription myData;
};

}  // namespace game

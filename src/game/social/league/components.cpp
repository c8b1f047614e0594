/*
 * Ties league component classes to strings equal to their class names, for lookup by name. A class
 * that is renamed needs its string kept, or changed wherever that string is used.
 */
#include "game/social/league/components.h"

#include "engine/scene/template_library.h"
#include "game/social/league/league_button.h"
#include "game/social/league/league_popup_cores.h"

namespace game {

void RegisterLeagueComponents() {
    engine::RegisterComponent<LeagueButton>("LeagueButton");
    engine::RegisterComponent<LeagueGainRewardPopupCore>("LeagueGainRewardPopupCore");
    engine::RegisterComponent<LeagueItem>("LeagueItem");
    engine::RegisterComponent<LeagueJoinPopupCore>("LeagueJoinPopupCore");
    engine::RegisterComponent<LeaguePopupCore>("LeaguePopupCore");
    engine::RegisterComponent<LeagueRewardHolder>("LeagueRewardHolder");
    engine::RegisterComponent<LeagueTableView>("LeagueTableView");
}

}  // namespace game

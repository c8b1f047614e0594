/*
 * Records the team tutorial as shown on entry, before the base popup enters, so the record does
 * not depend on how the player leaves it.
 */
#include "game/social/team/popups/team_tutorial_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "game/social/team/troupel_manager.h"

namespace game {

void TeamTutorialPopup::OnWillEnter(const ui::AnyValue& param) {
    TroupelManager::SetHasShownTeamTutorial(true);
    TabTutorialPopup::OnWillEnter(param);
}

void TeamTutorialPopup::Describe(engine::Fields& fields) {
    TabTutorialPopup::Describe(fields);
    fields.Add("tsTabTeam", tsTab);
}

}  // namespace game

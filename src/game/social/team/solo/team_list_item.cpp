/*
 * Shows a team in a row and passes taps on the row or its buttons, as the team's id, to a listener
 * higher up in the scene, which decides what they mean.
 */
#include "game/social/team/solo/team_list_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/social/ranking/ancestors.h"

namespace game::troupel {

void TeamListItem::WhenCreated() {
    for (engine::Button* button : {btn, greyBtn})
        button->AddListener([this] { OnClickJoin(); });
}

void TeamListItem::SetData(const Team& team) {
    teamName->SetText(ShownText(team.Name));
    teamBadge->SetSprite(BadgeSprite(team.BadgeIndex));
    memberCount->SetText(MemberCountText(team));
    teamId = team.UId;
    // The pending state is read only here, so the row must be filled again after a request to
    // join. The id has to be set first, as both lines use it.
    btn->Object().SetActive(!Teams().IsPendingTeamId(teamId));
    greyBtn->Object().SetActive(Teams().IsPendingTeamId(teamId));
}

void TeamListItem::OnClickJoin() {
    if (auto* listener = Extensions::GetComponentInParentRecursive<ITeamButtonListener>(Object()))
        listener->OnClickTeamButton(teamId);
}

void TeamListItem::Describe(engine::Fields& fields) {
    fields.Add("memberCount", memberCount)
        .Add("teamName", teamName)
        .Add("teamBadge", teamBadge)
        .Add("btn", btn)
        .Add("greyBtn", greyBtn);
}

}  // namespace game::troupel

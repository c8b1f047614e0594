/*
 * Joins the ranking list, its state mark and the team bubble into one component. A tap on another
 * player's row opens the bubble with the team's id as its data, and a tap on the bubble passes
 * that id on to the team popup. The subscription for this lasts from WhenEnabled to WhenDisabled.
 */
#include "game/social/ranking/competition/vantrell_rush_root.h"

#include "engine/scene/fields.h"
#include "game/social/ranking/hover_bubble.h"
#include "game/social/ranking/team_delegate.h"

namespace game {

using namespace engine;

void VantrellRushRoot::Refresh() {
    vantrellRush->Abandon();
    vantrellRush->Redraw();
}

bool VantrellRushRoot::IsCompleteLoading() const {
    const VantrellRushState state = vantrellRush->State();
    return state == VantrellRushState::Connected || state == VantrellRushState::Disconnected;
}

void VantrellRushRoot::OnClickVantrellRushItem(const CompetitionItemData& itemData, Vec2 position) {
    const std::string teamId = itemData.TeamId();
    // The id travels as a std::string, the type that OnClickShowTeamBubble asks for.
    if (!teamId.empty()) showTeamBubble->ShowWithData(Vec3{position.x, position.y, 0}, teamId);
}

void VantrellRushRoot::OnClickMyVantrellRushItem(const CompetitionItemData& itemData, Vec2) {
    // Ranks count from 1 and rows from 0, so rank 5 scrolls to index 4.
    vantrellRush->ScrollToItem(itemData.Rank() - 1);
}

void VantrellRushRoot::OnClickShowTeamBubble(const ui::AnyValue& data) {
    TeamDelegate::ShowTeamInfoPopup(data.Or<std::string>());
}

void VantrellRushRoot::WhenEnabled() {
    bubbleClicks = showTeamBubble->OnClickBubble(OnClickShowTeamBubble);
}

void VantrellRushRoot::Describe(Fields& fields) {
    fields.Add("showTeamBubble", showTeamBubble)
        .Add("vantrellRush", vantrellRush)
        .Add("stateIndicator", stateIndicator);
}

}  // namespace game

/*
 * Passes the player's choice of group and subgroup, and taps on rows, to one leaderboard handler,
 * and shows or hides the list by the state reported back. The choice is stored before a redraw, so
 * Refresh can repeat it without arguments. Refresh checks the network first: offline it switches
 * the handler off and shows the disconnected notice, online it switches it on again and draws.
 */
#include "game/social/leaderboard/leaderboard_root.h"

#include "engine/device/device.h"
#include "engine/scene/fields.h"
#include "game/social/leaderboard/external_functions_delegate.h"
#include "game/social/ranking/hover_bubble.h"

namespace game {

using namespace engine;
using namespace services::marquel;

namespace {

std::string TeamIdOf(const MarquelItemData& data) {
    if (const auto* const user = dynamic_cast<const MarquelUserItemDataBase*>(&data)) return user->TeamId();
    const auto* const team = dynamic_cast<const MarquelTeamItemData*>(&data);
    return team ? team->TeamId() : "";
}

}  // namespace

void LeaderboardRoot::Init() {
    stateIndicator->Init();
    // The same pair as the initial currentGroup and currentSubGroup; if they differed, the buttons
    // would start on another list than the one drawn.
    groupBtnHandler->Init(Group::Players, SubGroup::Global, supportGroupTypes);
}

void LeaderboardRoot::Refresh() {
    if (!Device::IsReachable()) {
        leaderboard->Deactivate();
        normalRoot->SetActive(false);
        return stateIndicator->ShowDisconnected();
    }
    leaderboard->Activate();
    // Drops the old rows even when the choice is unchanged, which a plain redraw in
    // ChangeLeaderboard does not.
    leaderboard->Abandon();
    leaderboard->Redraw(currentGroup, currentSubGroup);
}

void LeaderboardRoot::ChangeLeaderboard(Group groupType, SubGroup subGroupType) {
    // Compared before the fields are overwritten. A second tap on the same button does not give up
    // the rows first.
    if (groupType != currentGroup || subGroupType != currentSubGroup) leaderboard->Abandon();
    currentGroup = groupType;
    currentSubGroup = subGroupType;
    // A handler that was switched off for want of a network would be loading for ever.
    if (!leaderboard->Object().IsSwitchedOn()) return Refresh();
    leaderboard->Redraw(currentGroup, currentSubGroup);
}

void LeaderboardRoot::OnClickGroupButton(const GroupButton& btn) {
    ChangeLeaderboard(btn.GroupType(), btn.DefaultSubGroupType());
}

void LeaderboardRoot::OnClickSubGroupButton(const SubGroupButton& btn) {
    ChangeLeaderboard(currentGroup, btn.SubGroupType());
}

void LeaderboardRoot::OnClickLeaderboardItem(const MarquelItemData& data, Vec2 pos) {
    const std::string teamId = TeamIdOf(data);
    // A player without a team gets no bubble.
    if (!teamId.empty()) showTeamBubble->ShowWithData(Vec3{pos.x, pos.y, 0}, teamId);
}

void LeaderboardRoot::OnClickMyLeaderboardItem(const MarquelItemData& data, Vec2) {
    // Ranks count from 1 and rows from 0, so rank 25 scrolls to row 24.
    leaderboard->ScrollToItem(data.Rank() - 1);
}

void LeaderboardRoot::OnChangeLeaderboardState(LeaderboardState state) {
    normalRoot->SetActive(state == LeaderboardState::Connected);
    stateIndicator->ChangeState(state);
}

void LeaderboardRoot::OnClickShowTeamBubble(const ui::AnyValue& data) {
    Marquel::ExternalFunctionsDelegate::ShowTeamInfoPopup(data.Or<std::string>());
}

void LeaderboardRoot::WhenEnabled() {
    bubbleClicks = showTeamBubble->OnClickBubble(OnClickShowTeamBubble);
}

void LeaderboardRoot::Describe(Fields& fields) {
    fields.Add("normalRoot", normalRoot)
        .Add("groupBtnHandler", groupBtnHandler)
        .Add("showTeamBubble", showTeamBubble)
        .Add("leaderboard", leaderboard)
        .Add("stateIndicator", stateIndicator)
        .Add("tryAgainButton", tryAgainButton);
    AddGroupsField(fields, "supportGroupTypes", supportGroupTypes);
}

}  // namespace game

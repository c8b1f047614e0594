/*
 * Loads a team and shows it with its members, then carries out what the player asks: joining,
 * editing, leaving or managing a member. Open reads the team before the popup exists and hands it
 * over as a Param; from then on UpdateTeamInfo replaces the team, its member rows and the edit
 * button together. Click handlers check what they can at once, then start a static task in the
 * application scope. Such a task holds only a handle to the popup, so it can finish after the
 * popup is gone, and it copies what it needs later before it waits.
 */
#include "game/social/team/popups/team_info_popup.h"

#include "engine/core/encoding/utf8.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/social/leaderboard/leaderboard_data_helper.h"
#include "game/social/ranking/click_guard.h"
#include "game/social/team/popups/input_name_popup.h"
#include "game/social/team/popups/popup_utility.h"
#include "game/social/team/popups/team_edit_popup.h"
#include "game/social/team/troupel_custom.h"
#include "game/social/team/widgets/team_info_holder.h"
#include "platform/account/ostrane_helper.h"
#include "platform/profile/profile.h"
#include "services/team/troupel_config.h"
#include "ui/effects/click_sound.h"
#include "ui/lists/table_view.h"

#include <algorithm>

#include <fmt/format.h>

namespace game::troupel {

using namespace engine;
using foundation::ApplicationScope;

void TeamInfoPopup::OpenPopup(std::string teamId, std::string zone, CloseCallback closeCallback) {
    const std::vector<std::string> needed{services::team::TroupelConfig::TroupelUrl()};
    // Just one of the two tasks is made, so the strings and the callback are moved only when the
    // team is really going to be read.
    ApplicationScope().Run(platform::OstraneHelper::IsServiceUnavailable(needed)
                               ? platform::OstraneHelper::ShowServiceUnavailableAlert(needed)
                               : Open(std::move(teamId), std::move(zone), std::move(closeCallback)));
}

Task<> TeamInfoPopup::Open(std::string teamId, std::string zone, CloseCallback closeCallback) {
    const DBResult<Team> read = co_await WhileLoading(Teams().GetTeamInfoAsync(teamId));
    // The popup is shown only once the team is there, so it has no loading or empty state of its
    // own.
    if (read.IsSuccess()) co_return PopupUtility::Show(Name, Param{read.data, zone}, closeCallback);
    Toast(platform::Profile::IsEnableCheat() ? EnumName(read.error) : texts::networkIsUnstable);
    foundation::Debugger::Verbose(EnumName(read.error));
}

// -- what it shows

void TeamInfoPopup::WhenCreated() {
    editBtn->AddListener([this] { OnClickEdit(); });
    leaveButton->AddListener([this] { OnClickLeave(); });
    // The pending button shares the join handler, which finds the waiting request itself and tells
    // the player so.
    for (Button* button : {joinBtn, pendingBtn})
        button->AddListener([this] { OnClickJoin(); });
    goIndicator->SetActive(false);
    // The table asks for its rows through these callbacks and reads members as it is at that
    // moment, so a change to members has to be followed by a refresh.
    answers = AnswerTable(*tableView, {.itemName = "Troupel_TeamMemberListItem",
                                       .count = [this] { return static_cast<int>(members.size()); },
                                       .size = [this](int) { return listItemRect->Size(); },
                                       .fill =
                                           [this](SceneObject& row, int index) {
                                               row.Get<TeamMemberListItem>()->SetData(index, members[index]);
                                           }});
}

void TeamInfoPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const auto given = param.Or<Param>();
    whereOpen = given.zone;
    // UpdatePopup compares ids with teamInfo, so the team has to be set first.
    UpdateTeamInfo(given.teamInfo);
    UpdatePopup();
    // The buttons are checked on each change, even when the news is about another team: if the
    // player joins team A while B is shown, B stays but its buttons may have to change.
    myData = Teams().OnMyDataValueChanged.AddListener([this](auto&, const Team& team) {
        if (team.UId == teamInfo.UId) UpdateTeamInfo(team);
        UpdatePopup();
    });
}

void TeamInfoPopup::OnWillLeave() {
    // The subscription goes first, so that no late change fills the table again after it has been
    // cleared.
    myData = {};
    BasePopupHandler::OnWillLeave();
    tableView->ClearAllCells();
}

// Membership picks one of two button groups, and inside the group for strangers either join or
// pending is shown. Before teams have opened nothing is asked about pending requests: join is
// shown, and a tap on it names the level needed.
void TeamInfoPopup::UpdatePopup() {
    memberBtnGroup->SetActive(IsMyTeam());
    notMemberBtnGroup->SetActive(!IsMyTeam());
    const bool isPending = Teams().IsOpen() && Teams().IsPendingTeamId(teamInfo.UId);
    joinBtn->Object().SetActive(!isPending);
    pendingBtn->Object().SetActive(isPending);
}

void TeamInfoPopup::UpdateTeamInfo(Team team) {
    teamInfo = std::move(team);
    teamInfoHolder->Setup(teamInfo);
    members.clear();
    for (const auto& [id, member] : teamInfo.Members)
        members.push_back(member);
    // This iterator is good only until the sort below, which moves the members about. The player's
    // rank is therefore read before it. For a team he is not in, the search ends at end() and the
    // edit button is hidden.
    const auto me = std::ranges::find(members, Teams().MyData().UId, &TeamMember::UserId);
    editBtn->Object().SetActive(me != members.end() && me->Rank > MemberRank::Member);
    // Members who compare equal stay in the order in which the team lists them.
    std::ranges::stable_sort(members,
                             [](auto& a, auto& b) { return TeamMemberExtension::Compare(a, b) < 0; });
    tableView->RefreshAll();
}

// The handle is tested again after the wait, because the popup may have been destroyed meanwhile.
// The result is returned either way, so the caller can still report or log it.
template <typename T>
Task<T> TeamInfoPopup::Indicate(Self self, Task<T> call) {
    if (self) self->goIndicator->SetActive(true);
    // The team's operations don't throw.
    const T result = co_await call;
    if (self) self->goIndicator->SetActive(false);
    co_return result;
}

// The dialog answers true for its red button and false for its green one, and the caller says
// which of them means yes. Promote asks for Green: an answer of false equals (Green == Red), which
// is false too, so it is confirmed. An answer that is no bool counts as no. In the questions below
// the third text belongs to the green button and the fourth to the red.
Task<bool> TeamInfoPopup::Confirm(CommonTwoButtonPopup::Param question, ConfirmedBy button) {
    const ui::AnyValue isRed = co_await PopupUtility::ShowAsync(CommonTwoButtonPopup::Name, question);
    co_return isRed.Is<bool>() && *isRed.As<bool>() == (button == ConfirmedBy::Red);
}

// -- joining, editing and leaving

void TeamInfoPopup::OnClickJoin() {
    // The guard's key holds the team's id, so each team is guarded separately.
    if (!TroupelClickGuard::CanProceed("JoinRequest." + teamInfo.UId)) return Button::SilenceClick();
    if (!Teams().IsOpen()) return Toast(fmt::format("Clear Level {} to join\na team!", teamsOpenLevel));
    if (Teams().IsPendingTeamId(teamInfo.UId)) return Toast(texts::requestIsPending);
    ApplicationScope().Run(Join(this));
}

Task<> TeamInfoPopup::Join(Self self) {
    if (!co_await InputNamePopup::EnsureName(InputNamePopup::State::Team) || !self) co_return;
    // Asked only after the name has been entered, since the player may have got a team during that
    // wait.
    if (!Teams().MyData().TeamId.empty()) co_return Toast(texts::hasTeamAlready);
    const Team team = self->teamInfo;
    const std::string zone = self->whereOpen;
    const DBResult<> result = co_await Indicate(self, Teams().JoinTeamAsync(team.UId));
    if (!result.IsSuccess()) co_return ReportFailure(result.error);
    // Success means either that the player is in or that his request is waiting, and only the
    // pending list tells which. Only a real join is logged, but both close the popup with JOIN.
    if (Teams().IsPendingTeamId(team.UId)) {
        Toast(texts::requestIsPending);
    } else {
        LogHelper::SendTeamLog("Join", team, zone);
    }
    PopupUtility::Close(self.Get(), JOIN_TYPE::JOIN);
}

void TeamInfoPopup::OnClickEdit() {
    ApplicationScope().Run(Edit(this));
}

Task<> TeamInfoPopup::Edit(Self self) {
    const ui::AnyValue isSaved = co_await PopupUtility::ShowAsync(TeamEditPopup::Name, self->teamInfo);
    if (!isSaved.Or(false)) co_return;
    // The edit popup answers only whether it saved, so the new values come from the player's own
    // team data. The log is written even if this popup has closed.
    if (self) self->UpdateTeamInfo(Teams().TeamData());
    LogHelper::SendTeamLog("Edit", Teams().TeamData());
}

void TeamInfoPopup::OnClickLeave() {
    ApplicationScope().Run(Leave(this));
}

Task<> TeamInfoPopup::Leave(Self self) {
    // Copied before the player leaves, so that the log can still name the team afterwards.
    const Team team = self->teamInfo;
    if (!co_await Confirm({"Are you sure?", "Do you want to\nleave your team?", "Cancel", "Leave"},
                          ConfirmedBy::Red))
        co_return;
    const DBResult<> result = co_await Indicate(self, Teams().LeaveTeamAsync());
    if (!result.IsSuccess()) co_return ReportFailure(result.error);
    LeaderboardDataHelper::UploadCurrentLevel();
    LogHelper::SendTeamLog("Leave", team);
    PopupUtility::Close(self.Get(), JOIN_TYPE::NONE);
}

// -- the members

void TeamInfoPopup::OnClickTeamMember(const TeamMember& member, Vec3 position) {
    // The other member must rank strictly lower: a co-leader who taps another co-leader gets no
    // bubble and hears no click.
    const bool mayManage = IsMyTeam() && MyRank() >= MemberRank::CoLeader && member.Rank < MyRank();
    if (!mayManage || member.UserId == Teams().MyData().UId) return;
    ui::PlayClick();
    leaderMenu->Show(position, member);
}

void TeamInfoPopup::OnClickAction(Action action) {
    // The member is the bubble's data, so it is read before the bubble is hidden. A bubble without
    // a member gives a blank id, and then nothing is started.
    const TeamMember member = leaderMenu->Member();
    leaderMenu->Hide();
    if (!Trim(member.UserId).empty()) ApplicationScope().Run(Manage(this, action, member));
}

// This is no coroutine: the question is built in full before it returns, so the reference to the
// member need not outlive the call.
Task<bool> TeamInfoPopup::Confirm(Action action, const TeamMember& member) {
    const std::string name = "<color=#37780c>" + ShownAmongTags(member.UserName) + "</color>";
    if (action == Action::Kick) {
        return Confirm({"Kick Member?", "Do you want to kick\n" + name + " out of your team?\n\n", "Cancel",
                        "Kick", ShownText(member.UserName)},
                       ConfirmedBy::Red);
    }
    if (action == Action::Promote) {
        return Confirm(
            {"Promote Member?", "Do you want to promote\n" + name + " to Co-leader?", "Promote", "Cancel"},
            ConfirmedBy::Green);
    }
    return Confirm({"Demote Co-leader", "Do you want to demote \n" + name + "?", "Demote", "Cancel"},
                   ConfirmedBy::Green);
}

Task<> TeamInfoPopup::Manage(Self self, Action action, TeamMember member) {
    if (!co_await Confirm(action, member)) co_return;
    // The team as it was before the change, for the log; a demotion is not logged.
    const Team before = Teams().TeamData();
    // Only the chosen operation is called, since the conditional evaluates a single branch.
    const DBResult<> result = co_await Indicate(
        self, action == Action::Kick      ? Teams().KickMemberAsync(member.UserId, member.UserName)
              : action == Action::Promote ? Teams().PromoteMemberAsync(member.UserId)
                                          : Teams().DemoteMemberAsync(member.UserId));
    if (!result.IsSuccess()) co_return ReportFailure(result.error);
    if (action != Action::Demote)
        LogHelper::SendTeamLog(action == Action::Kick ? "Kick" : "Promote", before, member.UserName);
    if (self) co_await Reload(self);
}

// The caller must have checked the handle, because the team's id is read from the popup before the
// first wait.
Task<> TeamInfoPopup::Reload(Self self) {
    // The last answer may be from before the change.
    const DBResult<Team> read =
        co_await Indicate(self, Teams().GetTeamInfoAsync(self->teamInfo.UId, services::team::Force::Yes));
    // A team that no longer exists is passed over in silence, and the rows stay as they were.
    if (read.IsSuccess()) {
        if (self) self->UpdateTeamInfo(read.data);
    } else if (read.error != DBErrorCode::NotExistTeamID) {
        ReportFailure(read.error);
    }
}

// The three operations are what the bubble's buttons call; each leads to OnClickAction with its
// own action.
void TeamInfoPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("teamInfoHolder", teamInfoHolder)
        .Add("tableView", tableView)
        .Add("notMemberBtnGroup", notMemberBtnGroup)
        .Add("memberBtnGroup", memberBtnGroup)
        .Add("editBtn", editBtn)
        .Add("joinBtn", joinBtn)
        .Add("pendingBtn", pendingBtn)
        .Add("leaveButton", leaveButton)
        .Add("leaderMenu", leaderMenu)
        .Add("listItemRect", listItemRect)
        .Add("goIndicator", goIndicator)
        .Operation("OnClickKick", [this] { OnClickKick(); })
        .Operation("OnClickMakeCoLeader", [this] { OnClickMakeCoLeader(); })
        .Operation("OnClickDemoteCoLeader", [this] { OnClickDemoteCoLeader(); });
}

}  // namespace game::troupel

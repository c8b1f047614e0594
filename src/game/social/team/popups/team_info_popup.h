#pragma once

#include "game/social/team/popups/base_popup_handler.h"
#include "game/social/team/popups/common_two_button_popup.h"
#include "game/social/team/popups/team_member_list_item.h"

#include <functional>

namespace game::troupel {

class TeamInfoHolder;

// What the popup answers: JOIN when the player has joined the team, NONE when he has left it.
enum class JOIN_TYPE { NONE, PENDING, JOIN };

// A team and its members, with all that the player may do about them. Its calls run on when it is closed.
class TeamInfoPopup final : public BasePopupHandler, public ITeamMemberClickListener {
public:
    using CloseCallback = std::function<void(const ui::AnyValue&)>;
    static constexpr const char* Name = "TeamInfoPopup";

    struct Param {
        Team teamInfo;
        std::string zone;
    };

    // Reads the team and shows it; where that fails the player is told, and nobody is called back. The zone
    // is for the log: "ByTeams", "BySearch", "ByVantrellRush", "ByLeaderboard".
    static void OpenPopup(std::string teamId, std::string zone, CloseCallback closeCallback = {});

    TeamInfoPopup() : BasePopupHandler(Slide::Sounds) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnClickTeamMember(const TeamMember& member, engine::Vec3 position) override;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    using Self = engine::Handle<TeamInfoPopup>;
    enum class Action { Kick, Promote, Demote };
    enum class ConfirmedBy { Green, Red };

    static engine::Task<> Open(std::string teamId, std::string zone, CloseCallback closeCallback);
    // The indicator is on for as long as the call takes.
    template <typename T>
    static engine::Task<T> Indicate(Self self, engine::Task<T> call);
    static engine::Task<bool> Confirm(CommonTwoButtonPopup::Param question, ConfirmedBy button);
    static engine::Task<bool> Confirm(Action action, const TeamMember& member);
    static engine::Task<> Join(Self self);
    static engine::Task<> Edit(Self self);
    static engine::Task<> Leave(Self self);
    static engine::Task<> Manage(Self self, Action action, TeamMember member);
    static engine::Task<> Reload(Self self);

    bool IsMyTeam() const { return Teams().MyData().TeamId == teamInfo.UId; }
    void UpdatePopup();
    void UpdateTeamInfo(Team team);
    void OnClickJoin();
    void OnClickEdit();
    void OnClickLeave();
    void OnClickKick() { OnClickAction(Action::Kick); }
    void OnClickMakeCoLeader() { OnClickAction(Action::Promote); }
    void OnClickDemoteCoLeader() { OnClickAction(Action::Demote); }
    void OnClickAction(Action action);

    TeamInfoHolder* teamInfoHolder = nullptr;
    ui::TableView* tableView = nullptr;
    engine::SceneObject *notMemberBtnGroup = nullptr, *memberBtnGroup = nullptr;
    engine::Button *editBtn = nullptr, *joinBtn = nullptr, *pendingBtn = nullptr, *leaveButton = nullptr;
    HoverBubble* leaderMenu = nullptr;
    engine::LayoutRect* listItemRect = nullptr;
    engine::SceneObject* goIndicator = nullptr;

    std::string whereOpen;
    Team teamInfo;
    std::vector<TeamMember> members;
    std::vector<engine::Subscription> answers;
    engine::Subscription myData;
};

}  // namespace game::troupel

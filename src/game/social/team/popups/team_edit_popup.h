#pragma once

#include "game/social/team/popups/base_popup_handler.h"
#include "game/social/team/widgets/team_edit_holder.h"

namespace game::troupel {

// Changes the player's team, all but its name. It answers true when it has.
class TeamEditPopup final : public BasePopupHandler, public ITeamEditListener {
public:
    static constexpr const char* Name = "TeamEditPopup";

    TeamEditPopup() : BasePopupHandler(Slide::Silent) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnChangedTeamName(const std::string& name) override;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    static engine::Task<> EditTeam(engine::Handle<TeamEditPopup> popup, Team team);
    void OnClickSave();

    TeamEditHolder* teamEditHolder = nullptr;
    engine::Button *saveButton = nullptr, *saveGreyButton = nullptr;
};

// Answers the index of the badge that was tapped, as an int.
class SelectBadgePopup final : public BasePopupHandler {
public:
    SelectBadgePopup() : BasePopupHandler(Slide::Sounds) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    static void FillCell(engine::SceneObject& cell, int index);
    static void OnClickBadge(int index);

    ui::TableView* tableView = nullptr;
    std::vector<engine::Subscription> answers;
};

}  // namespace game::troupel

#pragma once

#include "game/social/team/widgets/team_edit_holder.h"
#include "game/social/team/widgets/team_ui_base.h"

namespace game::troupel {

// Founds a team. The form keeps what was typed between visits; the price is the team settings' matter.
class TeamCreateUI final : public TeamUIBase, public ITeamEditListener {
public:
    void Redraw() override { teamEditHolder->Setup(*this); }
    void Abandon() override {}
    void OnChangedTeamName(const std::string&) override { CheckButtonState(); }

    void WhenCreated() override;
    // The player's coins may have changed.
    void WhenEnabled() override { Redraw(); }
    void Describe(engine::Fields& fields) override;

private:
    // The view is hidden in the middle of it, so it is no routine of the view.
    static engine::Task<> CreateTeam(engine::Handle<TeamCreateUI> view);

    void CheckButtonState();
    void SetCrateButton(bool canCreate);
    void OnClickCreate();

    TeamEditHolder* teamEditHolder = nullptr;
    engine::Button *createButton = nullptr, *createGreyButton = nullptr;
};

}  // namespace game::troupel

/*
 * Founds a team from what the player enters in the edit holder. Changes of the name come back here
 * and switch between the active and the grey button. A tap checks the conditions again and starts
 * CreateTeam in the application scope, which sends a copy of the form and then resets and hides
 * the view.
 */
#include "game/social/team/solo/team_create_ui.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/random.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/ranking/click_guard.h"
#include "game/social/team/popups/input_name_popup.h"

namespace game::troupel {

using namespace engine;

void TeamCreateUI::WhenCreated() {
    constexpr int offeredBadges = 45;
    // The grey button has the same handler, so that a tap on it tells the player what is missing.
    for (Button* button : {createButton, createGreyButton})
        button->AddListener([this] { OnClickCreate(); });
    teamEditHolder->SetBadgeIndex(Random::Shared().Next(0, offeredBadges));
}

void TeamCreateUI::CheckButtonState() {
    // The reason is dropped here; it is shown only on a tap.
    std::string failMessage;
    SetCrateButton(HasThreeCharacters(teamEditHolder->TeamData().Name) &&
                   Teams().GetTroupel()->BeforeCreateMyTeam(failMessage));
}

void TeamCreateUI::SetCrateButton(bool canCreate) {
    createButton->Object().SetActive(canCreate);
    createGreyButton->Object().SetActive(!canCreate);
}

void TeamCreateUI::OnClickCreate() {
    if (!TroupelClickGuard::CanProceed("TeamCreate")) return engine::Button::SilenceClick();
    // Checked anew, since things may have changed since the buttons were last set.
    if (!HasThreeCharacters(teamEditHolder->TeamData().Name))
        return Toast("Team name should be at least three characters!");
    if (std::string failMessage; !Teams().GetTroupel()->BeforeCreateMyTeam(failMessage))
        return Toast(failMessage);
    foundation::ApplicationScope().Run(CreateTeam(this));
}

Task<> TeamCreateUI::CreateTeam(Handle<TeamCreateUI> view) {
    // One patience spans both waits, the one for the name and the one for the creation.
    const ui::ScreenPatience patience;
    if (!co_await InputNamePopup::EnsureName(InputNamePopup::State::Team, patience) || !view) co_return;
    // Read after the name step and copied, so what is checked is also what is sent.
    const Team team = view->teamEditHolder->TeamData();
    if (!TeamEditHolder::CheckWords(team)) co_return;
    const DBResult<Team> result =
        co_await WhileLoading(Teams().CreateMyTeamAsync(std::string(Trim(team.Name)), team.Description,
                                                        team.BadgeIndex, team.MinLevel, team.IsClosed),
                              patience);
    // After a failure the form keeps its text, so the player can try again.
    if (!result.IsSuccess()) co_return ReportFailure(result.error);
    // The team exists by now, whether or not the view does; only resetting the form needs the
    // view.
    if (!view) co_return;
    view->teamEditHolder->UpdateInfoToDefault();
    view->Deactivate();
}

void TeamCreateUI::Describe(Fields& fields) {
    fields.Add("teamEditHolder", teamEditHolder)
        .Add("createButton", createButton)
        .Add("createGreyButton", createGreyButton);
}

}  // namespace game::troupel

/*
 * Holds two popups: one edits the team's badge, description, closed state and least level, and the
 * other lets a badge be picked and answers with its index. The first hands the present team to
 * teamEditHolder and, on saving, compares what the holder gives back with Teams() before it sends
 * anything. The second fills its table at each entry and clears it on leaving.
 */
#include "game/social/team/popups/team_edit_popup.h"

#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/team/popups/popup_utility.h"
#include "ui/lists/table_view.h"

namespace game::troupel {

using namespace engine;

void TeamEditPopup::WhenCreated() {
    // Both buttons take the same way, so EditTeam and not the colour decides whether anything is
    // sent.
    for (Button* button : {saveButton, saveGreyButton})
        button->AddListener([this] { OnClickSave(); });
}

void TeamEditPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    teamEditHolder->Setup(Teams().TeamData(), *this);
}

void TeamEditPopup::OnChangedTeamName(const std::string& name) {
    saveButton->Object().SetActive(HasThreeCharacters(name));
    saveGreyButton->Object().SetActive(!HasThreeCharacters(name));
}

void TeamEditPopup::OnClickSave() {
    foundation::ApplicationScope().Run(EditTeam(this, teamEditHolder->TeamData()));
}

Task<> TeamEditPopup::EditTeam(Handle<TeamEditPopup> popup, Team team) {
    // Returns with the popup still open, so the player can go on editing.
    if (!TeamEditHolder::CheckWords(team)) co_return;
    // These are the four values that EditTeamAsync sends. One added there belongs here too, or a
    // change to it alone would close the popup unsent.
    const auto editable = [](const Team& of) {
        return std::tie(of.BadgeIndex, of.Description, of.IsClosed, of.MinLevel);
    };
    // Without a change no request is made, and the popup answers nothing instead of true.
    if (editable(team) == editable(Teams().TeamData())) co_return PopupUtility::Close(popup.Get(), {});
    const DBResult<> result = co_await WhileLoading(
        Teams().EditTeamAsync(team.BadgeIndex, team.Description, team.IsClosed, team.MinLevel));
    // After a failure this leaves the popup open, with the error reported.
    result.IsSuccess() ? PopupUtility::Close(popup.Get(), true) : ReportFailure(result.error);
}

void TeamEditPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("teamEditHolder", teamEditHolder)
        .Add("saveButton", saveButton)
        .Add("saveGreyButton", saveGreyButton);
}

void SelectBadgePopup::WhenCreated() {
    // FillCell adds a listener each time it fills a cell, so the empty hook has to remove it.
    // Otherwise a cell used again would also answer with its former index.
    answers = AnswerTable(
        *tableView, {.itemName = "Troupel_BadgeSelectButton",
                     .count = [] { return TotalBadgeCount; },
                     .size =
                         [](int) {
                             return Vec2{120, 120};
                         },
                     .fill = FillCell,
                     .empty = [](SceneObject& cell) { cell.GetBelow<Button>()->RemoveAllListeners(); }});
}

void SelectBadgePopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    tableView->RefreshAll(ui::ResetPos::Yes);
}

void SelectBadgePopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    tableView->ClearAllCells();
}

void SelectBadgePopup::FillCell(SceneObject& cell, int index) {
    cell.GetBelow<Image>()->SetSprite(BadgeSprite(index));
    // The index is captured by value, because the listener runs long after this call has returned.
    cell.GetBelow<Button>()->AddListener([index] { OnClickBadge(index); });
}

void SelectBadgePopup::OnClickBadge(int index) {
    // The badge is not applied here; its index goes to whoever showed the popup.
    PopupUtility::Close(index);
}

void SelectBadgePopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("tableView", tableView);
}

}  // namespace game::troupel

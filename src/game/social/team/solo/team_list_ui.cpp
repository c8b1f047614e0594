/*
 * Fills two views with teams, one recommended and one searched for, over a shared table that draws
 * its rows from teams. Loads run as routines of the view, and a new one stops the old, so that
 * only the latest request writes the list. A tap on a row can open the team's popup, and when that
 * closes the rows are drawn again.
 */
#include "game/social/team/solo/team_list_ui.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "engine/ui/text_field.h"
#include "game/social/team/popups/team_info_popup.h"
#include "ui/lists/table_view.h"

namespace game::troupel {

using namespace engine;

void TeamTableUI::WhenCreated() {
    answers = AnswerTable(
        *tableView,
        {.itemName = "Troupel_TeamListItem",
         .count = [this] { return static_cast<int>(teams.size()); },
         .size = [this](int) { return listItemRect->Size(); },
         .fill = [this](SceneObject& row, int index) { row.Get<TeamListItem>()->SetData(teams[index]); }});
}

void TeamTableUI::UpdateList() {
    // Without this an older load, perhaps still trying again, could later overwrite the newer
    // list.
    StopRoutines();
    StartRoutine(CoUpdateList());
}

Task<> TeamTableUI::CoUpdateList() {
    constexpr double pause = 3;
    // Draws the old rows again at once, so that their buttons are right while the list loads.
    tableView->RefreshAll();
    goText->SetActive(false);
    // The routine can be stopped at any of its waits, and the guard switches the sign off even
    // then. It holds a handle because the sign may be gone by that time.
    const ScopeExit ended([sign = Handle(goLoading)] {
        if (sign) sign->SetActive(false);
    });
    // Rows from an earlier load make the sign needless.
    goLoading->SetActive(teams.empty());
    co_await WaitUntil([] { return Teams().IsTeamDBValid(); });
    auto result = co_await Teams().GetTeamListAsync();
    // Only the first failure is reported; later tries fail silently.
    if (!result.IsSuccess()) ReportFailure(result.error);
    // What was shown stays meanwhile: that there are no teams would be wrong.
    while (!result.IsSuccess()) {
        co_await Delay(pause);
        result = co_await Teams().GetTeamListAsync();
    }
    teams = std::move(result.data.Teams);
    tableView->RefreshAll();
    goText->SetActive(teams.empty());
}

void TeamTableUI::OpenTeam(const std::string& teamId, std::string zone) {
    // The player may have asked to join.
    TeamInfoPopup::OpenPopup(teamId, std::move(zone), [view = Handle(this)](const ui::AnyValue&) {
        // The view may have been destroyed or hidden while the popup was open.
        if (view && view->IsActive()) view->tableView->RefreshAll();
    });
}

void TeamTableUI::Describe(Fields& fields) {
    fields.Add("tableView", tableView)
        .Add("listItemRect", listItemRect)
        .Add("goText", goText)
        .Add("goLoading", goLoading);
}

// -- joining

void TeamListUI::Redraw() {
    // Switching the view on calls WhenEnabled, which updates the list itself, so only one of the
    // two is done.
    Object().IsSwitchedOn() ? UpdateList() : Activate();
}

// Only the cells are cleared. The teams stay, so the next visit has rows to show while it loads.
void TeamListUI::Abandon() {
    StopRoutines();
    tableView->ClearAllCells();
}

void TeamListUI::OnClickTeamButton(const std::string& teamId) {
    Teams().IsPendingTeamId(teamId) ? Toast(texts::requestIsPending) : OpenTeam(teamId, "ByTeams");
}

// -- searching

void TeamSearchUI::WhenCreated() {
    TeamTableUI::WhenCreated();
    searchButton->AddListener([this] { OnClickSearch(); });
    showButton->AddListener([this] { OnClickShow(); });
    submits = searchText->OnSubmit([this](const std::string&) { OnClickSearch(); });
}

// Whatever the tab hears of the player redraws it. What he has found stays, perhaps with another button.
void TeamSearchUI::Redraw() {
    tableView->RefreshAll();
}

void TeamSearchUI::Abandon() {
    // Stopped before the list is emptied, so that a late answer cannot fill it again.
    StopRoutines();
    teams.clear();
    tableView->ClearAllCells();
    suggestion->SetActive(true);
    goText->SetActive(false);
}

void TeamSearchUI::OnClickSearch() {
    // Counts UTF-16 units, not bytes: three accented letters may take six bytes in UTF-8 but still
    // count as 3 and pass.
    if (Utf16Length(searchText->Text()) < 3)
        return Toast("At least three characters needed!", ui::MessagePos::CenterLow);
    // Also ends a load of recommended teams that is still running.
    StopRoutines();
    StartRoutine(Search(searchText->Text()));
}

Task<> TeamSearchUI::Search(std::string text) {
    auto result = co_await WhileLoading(Teams().SearchTeamAsync(text));
    // After a failure the earlier results stay on the screen.
    if (!result.IsSuccess()) co_return ReportFailure(result.error);
    teams = std::move(result.data.Teams);
    tableView->RefreshAll(ui::ResetPos::Yes);
    goText->SetActive(false);
    // A search without results brings the suggestion back, from which the player can ask for
    // recommended teams.
    suggestion->SetActive(teams.empty());
    if (teams.empty()) Toast("No Results!", ui::MessagePos::CenterLow);
}

void TeamSearchUI::OnClickShow() {
    suggestion->SetActive(false);
    UpdateList();
}

void TeamSearchUI::OnClickTeamButton(const std::string& teamId) {
    // A team with a pending request opens here too, unlike in TeamListUI.
    OpenTeam(teamId, "BySearch");
}

void TeamSearchUI::Describe(Fields& fields) {
    TeamTableUI::Describe(fields);
    fields.Add("searchText", searchText)
        .Add("searchButton", searchButton)
        .Add("showButton", showButton)
        .Add("suggestion", suggestion);
}

}  // namespace game::troupel

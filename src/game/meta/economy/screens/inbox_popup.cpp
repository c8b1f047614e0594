/*
 * Lists the heart mails in a pooled table and lets the player take them one by one. Entering hooks
 * the table's callbacks and fills it from InboxSystem; a click starts ReceiveReward and refreshes
 * the list while the heart still flies. The callbacks read the snapshot in items, so a position
 * holds only until the next UpdateContent. Without mails, the state of the teams decides what is
 * shown.
 */
#include "game/meta/economy/screens/inbox_popup.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/screens/frozen_bars.h"
#include "game/meta/economy/screens/mail_views.h"
#include "game/ui/status/heart_status.h"
#include "game/ui/status/status_overlay.h"
#include "resources/pool/pool.h"
#include "services/team/team_db_controller.h"
#include "ui/lists/table_view.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace game {
namespace {

constexpr engine::Vec2 mailSize{574, 112};

}  // namespace

void InboxPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    StatusOverlay::ShowUpOnPopup(HeartStatusParam(false, false), SelectStatus::HeartStatus);
    // The hooks must stand before UpdateContent, which refreshes the table and so needs their
    // count, size and cells.
    HookTable();
    UpdateContent();
}

void InboxPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    // Comes before EndSubscriptions, while the release hook can still give the cells back to the
    // pool.
    tableScrollRect->ClearAllCells();
    EndSubscriptions();
    StatusOverlay::ShowDownUnderPopup();
}

void InboxPopup::HookTable() {
    ui::TableView& table = *tableScrollRect;
    KeepWhileShown(table.OnGetTotalCellItemCount([this] { return static_cast<int>(items.size()); }));
    KeepWhileShown(table.OnGetCellItemSize([](int) { return mailSize; }));
    KeepWhileShown(table.OnGetCellItem([this](int position) { return IndexingItemOnSetTable(position); }));
    KeepWhileShown(table.OnReleaseCellItem(resources::Pool::AbandonImmediate));
}

engine::SceneObject* InboxPopup::IndexingItemOnSetTable(int position) {
    engine::SceneObject& cell = resources::Pool::GetItem("MailItem", &tableScrollRect->Content()->Object());
    cell.SetLocalScale(1);
    cell.Get<MailItem>()->Initialize(items.at(static_cast<size_t>(position)),
                                     [this, position] { OnClickGet(position); });
    return &cell;
}

void InboxPopup::UpdateContent() {
    items.clear();
    for (const auto& [index, mail] : InboxSystem::Mails())
        items.push_back(mail);
    mailCount->SetText(std::to_string(items.size()));
    ShowView(View::Mails);
    tableScrollRect->RefreshAll();
    if (!items.empty()) return;
    const auto& teams = services::team::TeamDBController::Instance();
    if (teams.IsOpen()) {
        ShowView(teams.HasTeam() ? View::Empty : View::Join);
    } else {
        ui::PopupManager::CloseWhenOnTop(*this);
    }
}

// normalRoot stays on for Empty as well as Mails; only Join replaces it.
void InboxPopup::ShowView(View view) {
    normalRoot->SetActive(view != View::Join);
    tableScrollRect->Object().SetActive(view == View::Mails);
    emptyRoot->SetActive(view == View::Empty);
    joinRoot->SetActive(view == View::Join);
}

void InboxPopup::OnClickGet(int position) {
    // With full lives the mail stays in the inbox.
    if (HeartManager::Instance().IsFull())
        return ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::LivesAreFull);
    // Null when the table has no cell there, and then the heart would have no place to fly from.
    const engine::LayoutRect* const cell = tableScrollRect->GetListItem(position);
    if (!cell) return;
    // The heart's position is read before UpdateContent, which refreshes the cells. ReceiveReward
    // takes the mail before its first wait, so the refresh below no longer lists it.
    foundation::ApplicationScope().Run(
        ReceiveReward(position, cell->Object().Get<MailItem>()->GetHeartPos()));
    UpdateContent();
}

engine::Task<> InboxPopup::ReceiveReward(int position, engine::Vec3 heartPos) {
    // Made before the mail is received, so that the bar doesn't run ahead of the flying heart. It
    // is released when the animation is over.
    const FrozenBars frozen;
    InboxSystem::ReceiveHeartMailOf(position);
    co_await StatusOverlay::AnimateGetHeart(RewardInfo::Heart(1), heartPos);
}

void InboxPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    const auto goToTeam = [] { ui::PopupManager::Close(HeartStatus::CloseParam::GoToTeamTab); };
    fields.Add("tableScrollRect", tableScrollRect)
        .Add("normalRoot", normalRoot)
        .Add("emptyRoot", emptyRoot)
        .Add("joinRoot", joinRoot)
        .Add("mailCount", mailCount)
        .Operation("OnClickJoin", goToTeam)
        .Operation("OnClickAskLives", goToTeam);
}

}  // namespace game

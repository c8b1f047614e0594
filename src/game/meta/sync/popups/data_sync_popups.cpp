#include "game/meta/sync/popups/data_sync_popups.h"

#include "engine/core/clock.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/extensions/date_text.h"
#include "foundation/extensions/format.h"
#include "game/meta/sync/popups/sign_in_popups.h"
#include "game/social/ranking/shown_level.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

namespace game {

void DataSelectView::Init(const SyncDataContainer& syncData) {
    syncDataContainer = syncData;
    levelText->SetText(foundation::Format("Level {0}", ShownLevel(int64_t{syncData.levelIndex} + 1)));
    coinCountText->SetText(foundation::Format("{0:n0}", syncData.coin));
    if (lastSyncDateText && !syncData.lastUpdateAt.empty()) SetLastSyncDate();
}

void DataSelectView::SetLastSyncDate() {
    std::string text = syncDataContainer.lastUpdateAt;
    std::ranges::replace(text, 'T', ' ');
    const std::optional<engine::Moment> utc = foundation::ParseUtc(text, foundation::exactDateForm);
    lastSyncDateText->SetText(utc ? foundation::ToText(utc->ToLocal(), "yyyy-MM-dd HH:mm") : text);
}

void DataSelectView::Describe(engine::Fields& fields) {
    fields.Add("levelText", levelText)
        .Add("coinCountText", coinCountText)
        .Add("lastSyncDateText", lastSyncDateText)
        .Operation("OnClickSync", [this] { ui::PopupManager::Close(syncDataContainer); });
}

void DataCopiesPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("serverSelectView", serverSelectView)
        .Add("clientSelectView", clientSelectView)
        .Add("messageText", messageText);
}

void DataSyncConflictPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const auto* const copies = param.As<SyncDataContainerForCompare>();
    if (!copies) return;
    serverSelectView->Init(copies->serverData);
    clientSelectView->Init(copies->localData);
    messageText->SetText(copies->question);
}

void DataSyncConfirmPopup::OnWillEnter(const ui::AnyValue& param) {
    using enum platform::ResolveDataConflictResult;
    BasePopupHandler::OnWillEnter(param);
    if (!param.Is<SyncDataContainer>()) return;
    syncDataContainer = *param.As<SyncDataContainer>();
    messageText->SetText(syncDataContainer.consequence);
    for (const auto& [view, side] :
         {std::pair(serverSelectView, SelectServer), {clientSelectView, SelectClient}}) {
        view->Object().SetActive(syncDataContainer.resolveDataConflictResult == side);
        view->Init(syncDataContainer);
    }
}

void DataSyncConfirmPopup::Describe(engine::Fields& fields) {
    DataCopiesPopup::Describe(fields);
    fields.Operation("OnClickConfirm", [this] { ui::PopupManager::Close(syncDataContainer); });
}

void DataSyncSuccessPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickQuit", [] { ui::PopupManager::Close(); });
}

void RegisterSyncComponents() {
    engine::RegisterComponent<DataSelectView>("DataSelectView");
    engine::RegisterComponent<DataSyncConfirmPopup>("DataSyncConfirmPopup");
    engine::RegisterComponent<DataSyncConflictPopup>("DataSyncConflictPopup");
    engine::RegisterComponent<DataSyncSuccessPopup>("DataSyncSuccessPopup");
    engine::RegisterComponent<SignInErrorPopup>("SignInErrorPopup");
    engine::RegisterComponent<SignInPopup>("SignInPopup");
    engine::RegisterComponent<SignOutPopup>("SignOutPopup");
    engine::RegisterComponent<SignSuccessPopup>("SignSuccessPopup");
}

}  // namespace game

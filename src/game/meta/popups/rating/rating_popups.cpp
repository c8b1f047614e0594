#include "game/meta/popups/rating/rating_popups.h"

#include "engine/scene/fields.h"
#include "game/meta/home/progress/rate_data.h"
#include "game/meta/popups/settings/setting_popup.h"
#include "game/meta/sync/data_sync_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

void RatingQuestion::Accept(void (*leadOn)()) {
    leadOn();
    RateData::SetDidRateOrFeedback(true);
    DataSyncHelper::UploadRateData();
    // Offline, the notice of that has just begun to open above it, and the player is to read that first.
    ui::PopupManager::CloseWhenOnTop(*this);
}

void RatingQuestion::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickYes", [this] { OnClickYes(); })
        .Operation("OnClickNo", [this] { OnClickNo(); })
        .Operation("OnClickQuit", [this] { OnClickQuit(); });
}

void HavingFunPopup::OnWillEnter(const ui::AnyValue& param) {
    RatingQuestion::OnWillEnter(param);
    RateData::SetShowRate();
}

void RateUsPopup::OnClickYes() {
    Accept(SettingPopup::ShowStoreRating);
}

void SendUsFeedbackPopup::OnClickYes() {
    Accept(SettingPopup::ShowHelpshift);
}

}  // namespace game

/*
 * Decides whether the sync banner appears in the ready or clear popup, dresses it in a level's
 * theme and hands a tap on to DataSyncHelper. The popup it sits in is found by going up from its
 * own object, and that name steers both the level check and the choice of theme.
 */
#include "game/meta/shop/banners/popup_data_sync_banner_area.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/play_page.h"
#include "game/play/theme/theme_helper.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

namespace game {

void PopupDataSyncBannerArea::WhenCreated() {
    BasePopupBottomBannerHandler::RouteTaps(*syncButton, Object());
}

std::string PopupDataSyncBannerArea::PopupName() const {
    const auto* const popup = Object().GetAbove<ui::BasePopupHandler>();
    return popup ? popup->GetName() : "";
}

bool PopupDataSyncBannerArea::CanShow() const {
    if (!DataSyncHelper::CanShow()) return false;
    const int levelNumber = PlayerInfo::HighestClearedLevelIndex() + 1;
    if (PopupName() == "ReadyPopup") return levelNumber >= CanShowDataSyncLevel;
    // Strictly greater here: a highest cleared index of 5 gives the number 6, which is enough for
    // the ready popup but not for the clear popup, where the index must reach 6.
    return PopupName() == "ClearPopup" && levelNumber > CanShowDataSyncLevel;
}

void PopupDataSyncBannerArea::SetTheme() {
    // The clear popup takes the theme of the play page's level. With no play page, or in another
    // popup, the level to play now decides.
    const PlayPage* const played = PopupName() == "ClearPopup" ? PlayPage::Instance() : nullptr;
    const Theme& theme =
        ThemeHelper::GetTheme(played ? played->LevelIndex() : LevelInformer::LevelIndexToPlayThisTime());
    bgImage->SetSprite(theme.dataSyncBgImage);
    descriptionText->SetFontMaterial(theme.contentTextMaterial);
}

engine::Task<> PopupDataSyncBannerArea::OnClickSync() {
    return DataSyncHelper::ProcessDataSync(ui::PopupManager::CurrentPopup<ui::BasePopupHandler>());
}

void PopupDataSyncBannerArea::Describe(engine::Fields& fields) {
    PopupBannerArea::Describe(fields);
    fields.Add("bgImage", bgImage).Add("descriptionText", descriptionText).Add("syncButton", syncButton);
}

}  // namespace game

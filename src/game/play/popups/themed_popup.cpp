#include "game/play/popups/themed_popup.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/play/theme/theme_helper.h"
#include "game/play/theme/theme_title_holder.h"

namespace game {

const Theme& ThemeOfRunningLevel() {
    board::PlayGameController* const play = PlayerInfo::TryToGetGameController();
    if (!play) return ThemeHelper::GetThem(ThemeType::Normal);
    return ThemeHelper::GetTheme(CustomPlayGameController::From(*play).LevelIndex());
}

void ThemedPopup::ApplyTheme(const Theme& theme) {
    popupBG->SetSprite(theme.popupBackgroundImage);
    closeButtonImage->SetTint(theme.closeButtonColor);
    for (engine::Image* inner : popupLongInnerBGs)
        inner->SetSprite(theme.popupLongInnerImage);
    for (engine::TextLabel* text : descTexts)
        text->SetTint(theme.contentTextColor);
    titleHolder->SetupTheme(theme);
}

void ThemedPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("titleHolder", titleHolder)
        .Add("popupBottomBannerHandler", popupBottomBannerHandler)
        .Add("popupBG", popupBG)
        .Add("closeButtonImage", closeButtonImage)
        .Add("popupLongInnerBGs", popupLongInnerBGs)
        .Add("descTexts", descTexts);
}

}  // namespace game

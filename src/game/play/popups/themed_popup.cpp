#include "game/play/popups/themed_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/text_label.h"
#include "engine/ui/image.h"
#include "game/play/theme/theme_title_holder.h"
#include "game/ui/widgets/theme.h"

namespace game {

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
        .Add("popupBG", popupBG)
        .Add("closeButtonImage", closeButtonImage)
        .Add("popupLongInnerBGs", popupLongInnerBGs)
        .Add("descTexts", descTexts);
}

}  // namespace game

#include "game/play/components.h"

#include "engine/scene/template_library.h"
#include "game/play/end_panel.h"
#include "game/play/masks/mask_handler.h"
#include "game/play/play_page.h"
#include "game/play/popups/components.h"
#include "game/play/theme/theme_title_holder.h"

namespace game {

void RegisterPlayComponents() {
    RegisterLevelPopupComponents();
    engine::RegisterComponent<EndPanel>("EndPanel");
    engine::RegisterComponent<LevelMaskHandler>("LevelMaskHandler");
    engine::RegisterComponent<PlayPage>("PlayPage");
    engine::RegisterComponent<ThemeTitleHolder>("ThemeTitleHolder");
}

}  // namespace game

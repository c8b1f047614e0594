/*
 * Ties the names that templates use to the components of the play page, such as its masks, gauges,
 * loading page and themes.
 */
#include "game/play/components.h"

#include "engine/scene/template_library.h"
#include "game/play/hud/gauge_handler.h"
#include "game/play/hud/score_gauge.h"
#include "game/play/hud/setting_play_scene_handler.h"
#include "game/play/masks/mask_handler.h"
#include "game/play/masks/play_mask_handler.h"
#include "game/play/page/loading_page.h"
#include "game/play/page/play_page_skin.h"
#include "game/play/play_page.h"
#include "game/play/popups/components.h"
#include "game/play/theme/theme_applier.h"
#include "game/play/theme/theme_title_holder.h"

namespace game {

// A new component of the page needs a line here before a template can ask for it by name. The
// boosters and the continues have functions of their own.
void RegisterPlayComponents() {
    // The level popups come along with this call, so whoever registers the play page needn't
    // register them separately.
    RegisterLevelPopupComponents();
    engine::RegisterComponent<LevelMaskHandler>("LevelMaskHandler");
    engine::RegisterComponent<LoadingPage>("LoadingPage");
    engine::RegisterComponent<PlayPage>("PlayPage");
    engine::RegisterComponent<GaugeHandler>("GaugeHandler");
    engine::RegisterComponent<PlayMaskHandler>("PlayMaskHandler");
    engine::RegisterComponent<PlayPageSkin>("PlayPageSkin");
    engine::RegisterComponent<ScoreGauge>("ScoreGauge");
    engine::RegisterComponent<SettingPlaySceneHandler>("SettingPlaySceneHandler");
    engine::RegisterComponent<SettingPlaySceneMaskHandler>("SettingPlaySceneMaskHandler");
    engine::RegisterComponent<ThemeApplier>("ThemeApplier");
    engine::RegisterComponent<ThemeTitleHolder>("ThemeTitleHolder");
}

}  // namespace game

/*
 * Connects the UI components with the engine. It gives the engine's buttons their click sound and
 * registers each component class under the name that templates use for it. Since templates rely on
 * these names, the function has to run before the first template that uses one of them is created.
 */
#include "ui/components.h"

#include "engine/audio/audio.h"
#include "engine/scene/template_library.h"
#include "engine/ui/button.h"
#include "ui/badge/badge.h"
#include "ui/drawing/gui_scene_fader.h"
#include "ui/drawing/plane_objects.h"
#include "ui/effects/arch_text.h"
#include "ui/effects/button_graphics.h"
#include "ui/effects/click_sound.h"
#include "ui/effects/selectable_effect_shadow.h"
#include "ui/effects/text_splitter.h"
#include "ui/effects/wave_text.h"
#include "ui/lists/center_grid_layout.h"
#include "ui/lists/horizontal_scroll_snap.h"
#include "ui/lists/scroll_level.h"
#include "ui/lists/table_view.h"
#include "ui/lists/vertical_auto_content.h"
#include "ui/lock/escape_button_handler.h"
#include "ui/lock/indicator_with_message.h"
#include "ui/overlay/overlay_manager.h"
#include "ui/page/page_manager.h"
#include "ui/popup/default_animation.h"
#include "ui/popup/popup_curtain_holder.h"
#include "ui/popup/popup_manager.h"
#include "ui/popup/scale_animation.h"
#include "ui/popup/slide_animation.h"
#include "ui/safe_area/safe_area_extensions.h"
#include "ui/safe_area/screen_cover.h"
#include "ui/tabs/swipe_conflict_handler.h"
#include "ui/toast/toast_message_system.h"

namespace ui {

// A new component needs its header above and a line here. The lines are in alphabetical order,
// which makes a missing one easy to spot.
void RegisterUiFrameworkComponents() {
    // The engine's button only knows that it has a player to call, not PlayClick itself. The
    // lambda captures nothing, so it stays valid after this function has returned.
    engine::Button::SetSoundPlayer([](std::string_view sound) {
        // Asked at each click and not once at registration, so this function may run before there
        // is any audio. Until then, a click makes no sound.
        if (engine::Audio::HasCurrent()) PlayClick(sound);
    });
    // The name is a separate string and does not follow the class. When a class is renamed, its
    // string has to stay, or templates that hold the old name no longer match.
    engine::RegisterComponent<ArchText>("ArchText");
    // A template that names "Badge" gets the class Badge, whose Describe offers it the fields
    // "badgeNode" and "numText".
    engine::RegisterComponent<Badge>("Badge");
    engine::RegisterComponent<ButtonGraphics>("ButtonGraphics");
    engine::RegisterComponent<CenterGridLayout>("CenterGridLayout");
    engine::RegisterComponent<DefaultAnimation>("DefaultAnimation");
    engine::RegisterComponent<EscapeButtonHandler>("EscapeButtonHandler");
    engine::RegisterComponent<ExtensibleSafeArea>("ExtensibleSafeArea");
    engine::RegisterComponent<GUISceneFader>("GUISceneFader");
    engine::RegisterComponent<HorizontalScrollSnap>("HorizontalScrollSnap");
    engine::RegisterComponent<IndicatorWithMessage>("IndicatorWithMessage");
    engine::RegisterComponent<IosNotchOffsetSafeAreaExtension>("IosNotchOffsetSafeAreaExtension");
    engine::RegisterComponent<OverlayParent>("OverlayParent");
    engine::RegisterComponent<PageParent>("PageParent");
    engine::RegisterComponent<PlaneMeshObject>("PlaneMeshObject");
    engine::RegisterComponent<PlaneRoundSpotObject>("PlaneRoundSpotObject");
    engine::RegisterComponent<PopupCurtainHolder>("PopupCurtainHolder");
    engine::RegisterComponent<PopupParent>("PopupParent");
    engine::RegisterComponent<PortraitSafeArea>("PortraitSafeArea");
    engine::RegisterComponent<ScaleAnimation>("ScaleAnimation");
    engine::RegisterComponent<ScreenCover>("ScreenCover");
    engine::RegisterComponent<ScrollLevel>("ScrollLevel");
    engine::RegisterComponent<SelectableEffectShadow>("SelectableEffectShadow");
    engine::RegisterComponent<SlideAnimation>("SlideAnimation");
    engine::RegisterComponent<SwipeConflictHandler>("SwipeConflictHandler");
    engine::RegisterComponent<TableView>("TableView");
    engine::RegisterComponent<TextSplitter>("TextSplitter");
    engine::RegisterComponent<ToastMessageSystem>("ToastMessageSystem");
    engine::RegisterComponent<VerticalAutoContent>("VerticalAutoContent");
    engine::RegisterComponent<WaveText>("WaveText");
}

}  // namespace ui

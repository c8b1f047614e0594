/*
 * Draws the home's play button for a level and opens the ready popup when it is tapped.
 * UpdateButtons sets title and colours from a level index, and Refresh calls it with the player's
 * own progress. The gain methods tell flying rewards where to land and answer their arrival.
 */
#include "game/play/popups/entry/main_play_button_holder.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/play/theme/theme_helper.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/haptic_helper.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

void MainPlayButtonHolder::UpdateButtons(int levelIndex) {
    SetLevelTitle(levelIndex);
    SetupTheme(levelIndex);
}

void MainPlayButtonHolder::SetLevelTitle(int levelIndex) {
    // The index counts from zero, so 0 reads "Level 1". Once all levels are cleared there is no
    // number to show.
    levelTitle->SetText(LevelInformer::IsClearAllLevel() ? "Coming soon"
                                                         : fmt::format("Level {}", levelIndex + 1));
}

void MainPlayButtonHolder::SetupTheme(int levelIndex) {
    // With all levels cleared, the index is not used to look up a theme; the normal one is taken.
    const ThemeType type =
        LevelInformer::IsClearAllLevel() ? ThemeType::Normal : ThemeHelper::GetThemeType(levelIndex);
    const Theme& theme = ThemeHelper::GetThem(type);
    buttonBg->SetSprite(theme.playButtonImage);
    // The titles' outline suits the red and the purple button, but not the green one.
    levelTitle->SetFontMaterial(type == ThemeType::Normal ? "Display SDF - Underlay-1c6b2a"
                                                          : theme.popupTitleTextMaterial);
}

void MainPlayButtonHolder::OnClickPlay() {
    // A tap that gets through while a popup is open is ignored, so it can't bring up a second one.
    if (!ui::PopupManager::CurrentPopup()) Play();
}

void MainPlayButtonHolder::Play() {
    // Runs in the application's scope and not as a routine of this button, so the ready popup's
    // task doesn't depend on the button staying enabled.
    foundation::ApplicationScope().Run(ReadyPopup::ShowAsync());
}

void MainPlayButtonHolder::Refresh() {
    UpdateButtons(PlayerInfo::HighestClearedLevelIndex());
    resources::QJSoundHelper::Play("play");
}

void MainPlayButtonHolder::OnArrived() {
    HapticHelper::VibrateLevel2();
    // Starts over each time, so that boosters landing in quick succession each get their own
    // bounce.
    animator->PlayFromStart(AnimatorConstant::Reward);
}

engine::Vec3 MainPlayButtonHolder::GetDestPos() const {
    return Object().WorldPosition();
}

engine::Vec3 MainPlayButtonHolder::GetDestScale() const {
    return Object().LocalScale();
}

void MainPlayButtonHolder::Describe(engine::Fields& fields) {
    fields.Add("levelTitle", levelTitle)
        .Add("buttonBg", buttonBg)
        .Add("animator", animator)
        .Operation("OnClickPlay", [this] { OnClickPlay(); });
}

}  // namespace game

/*
 * Dresses the surroundings of the board in a theme and moves the two bars into view. SetUp writes
 * the level's number, has the theme applier do its share, and then replaces pictures and text
 * materials one by one. The other two methods touch only the bars, for their entrance and for
 * their place in the drawing order. The parts arrive through the fields named in Describe, which
 * have to be filled before any of the other methods runs.
 */
#include "game/play/page/play_page_skin.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "game/play/theme/theme_applier.h"
#include "game/ui/widgets/theme.h"
#include "game/views/play/move_left_holder.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

void PlayPageSkin::SetUp(int levelIndex, const Theme& theme) {
    // Indexes count from 0, so index 0 is shown as Level 1.
    levelText->SetText(fmt::format("Level {}", levelIndex + 1));
    themeApplier->Apply(theme.name);
    // What a damaged theme lacks stays as it is.
    const auto show = [this](SpriteHolder* holder, const std::string& name) {
        if (!name.empty()) holder->SetSprite(GetScene().Assets().sprites.Find(name));
    };
    show(topBackground, theme.playSceneTopImage);
    for (Image* image : contentsBackgrounds)
        show(image, theme.playSceneTopInnerImage);
    show(bottomBackground, theme.playSceneBottomImage);
    show(settingButton, theme.settingButtonImage);
    show(moveTitleBackground, theme.playSceneMoveTitleBgImage);
    show(goalTitleBackground, theme.playSceneGoalTitleBgImage);
    show(characterBackground, theme.playSceneCharacterBgImage);
    // Shares its picture with the title of the moves, so a change of that image in the theme shows
    // in both places.
    show(levelBackground, theme.playSceneMoveTitleBgImage);
    for (Image* image : decoImages)
        show(image, theme.playSceneDecoImage);
    moveText->SetFontMaterial(theme.playSceneMovesTextMaterial);
    for (TextLabel* title : titleTexts)
        title->SetFontMaterial(theme.playSceneTitleBgTextMaterial);
}

void PlayPageSkin::ShowUIAnimation() {
    // The bars are moved out at once and not by the tween, which waits 0.3 seconds first; without
    // these two lines they would be seen in place during the wait. They slide in for 0.2 seconds,
    // so they stand still after half a second. OutBack carries them a little past their goal
    // before they settle.
    topUI->SetAnchoredPosition({0, 260});
    bottomUI->SetAnchoredPosition({0, -190});
    for (LayoutRect* bar : {topUI, bottomUI})
        MoveAnchored(*bar, Axis::Y, 0, 0.2).SetDelay(0.3).SetEase(Ease::OutBack, 1);
}

void PlayPageSkin::SetBottomUI(bool useRainbow) {
    // The override and the layer change as a pair: when the rainbow is over, both are put back, so
    // the bar is not left on the front layer.
    bottomCanvas->SetOverrideSorting(useRainbow);
    bottomCanvas->SetSortingLayer(useRainbow ? "GameFront" : "Canvas");
}

void PlayPageSkin::Describe(Fields& fields) {
    // The pointers are null until these fields are filled, and the methods above use them without
    // asking.
    fields.Add("themeApplier", themeApplier)
        .Add("topUI", topUI)
        .Add("bottomUI", bottomUI)
        .Add("bottomCanvas", bottomCanvas)
        .Add("topBackground", topBackground)
        .Add("contentsBackgrounds", contentsBackgrounds)
        .Add("bottomBackground", bottomBackground)
        .Add("settingButton", settingButton)
        .Add("moveTitleBackground", moveTitleBackground)
        .Add("goalTitleBackground", goalTitleBackground)
        .Add("characterBackground", characterBackground)
        .Add("levelBackground", levelBackground)
        .Add("decoImages", decoImages)
        .Add("moveText", moveText)
        .Add("titleTexts", titleTexts)
        .Add("levelText", levelText);
}

}  // namespace game

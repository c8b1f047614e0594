/*
 * Shows a level's title in the look of its theme. UpdateLevelTitle lets the base class do its part
 * first and then hands the level's theme to SetupTheme.
 */
#include "game/play/theme/theme_title_holder.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/play/theme/theme_helper.h"

namespace game {

void ThemeTitleHolder::UpdateLevelTitle(int levelIndex, bool isClear, bool updateKey) {
    TitleHolder::UpdateLevelTitle(levelIndex, isClear, updateKey);
    SetupTheme(ThemeHelper::GetTheme(levelIndex));
}

void ThemeTitleHolder::SetupTheme(const Theme& theme) {
    // Set before the parts are checked, since a holder without them still needs its number in the
    // theme's material.
    LevelIndexText().SetFontMaterial(theme.popupTitleTextMaterial);
    if (!goThemeTitle || !themeTitleText) return;
    // A theme without a material for this text has no title to show, so the object is hidden.
    const bool hasTitle = !theme.themeTitleTextMaterial.empty();
    goThemeTitle->SetActive(hasTitle);
    if (!hasTitle) return;
    themeTitleText->SetTint(theme.themeTitleTextColor);
    themeTitleText->SetFontMaterial(theme.themeTitleTextMaterial);
    themeTitleText->SetText(theme.name == "SuperHard" ? "Super Hard" : theme.name);
}

void ThemeTitleHolder::Describe(engine::Fields& fields) {
    TitleHolder::Describe(fields);
    fields.Add("goThemeTitle", goThemeTitle).Add("themeTitleText", themeTitleText);
}

}  // namespace game

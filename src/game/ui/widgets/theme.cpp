/*
 * Reads a theme from a JSON text resource that is found by the theme's name. Load fetches the text
 * and parses it, and the parser learns from Fields which key belongs to which member. The whole of
 * it runs under a guard, so a caller only has to deal with a theme or none.
 */
#include "game/ui/widgets/theme.h"

#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "engine/graphics/color_field.h"
#include "foundation/diagnostics/guard.h"

namespace game {

std::optional<Theme> Theme::Load(const std::string& name) {
    const std::string path = "Theme/" + name;
    return foundation::Guard(path, [&]() -> std::optional<Theme> {
        const std::optional<std::string> text = engine::Resources::LoadText(path);
        // A theme that does not exist is an ordinary answer, so it leaves here before the parser
        // could fail on it.
        if (!text) return std::nullopt;
        Theme theme = engine::FromJsonText<Theme>(*text);
        // The name is not among the keys in Fields, so it has to be set after parsing.
        theme.name = name;
        return theme;
    });
}

// The keys are those of the data files: a member can be renamed freely, but its key only together
// with the files.
void Theme::Fields(engine::JsonFields& fields) {
    engine::ColorField(fields, "contentTextColor", contentTextColor);
    engine::ColorField(fields, "closeButtonColor", closeButtonColor);
    engine::ColorField(fields, "themeTitleTextColor", themeTitleTextColor);
    fields("popupTitleTextMaterial", popupTitleTextMaterial);
    fields("themeTitleTextMaterial", themeTitleTextMaterial);
    fields("contentTextMaterial", contentTextMaterial);
    fields("playSceneMovesTextMaterial", playSceneMovesTextMaterial);
    fields("playSceneTitleBgTextMaterial", playSceneTitleBgTextMaterial);
    fields("playButtonImage", playButtonImage);
    fields("popupBackgroundImage", popupBackgroundImage);
    fields("popupLongInnerImage", popupLongInnerImage);
    fields("popupShortInnerImage", popupShortInnerImage);
    fields("settingButtonImage", settingButtonImage);
    fields("inGameBoosterButtonImage", inGameBoosterButtonImage);
    fields("playSceneTopImage", playSceneTopImage);
    fields("playSceneTopInnerImage", playSceneTopInnerImage);
    fields("playSceneBottomImage", playSceneBottomImage);
    fields("playSceneMoveTitleBgImage", playSceneMoveTitleBgImage);
    fields("playSceneGoalTitleBgImage", playSceneGoalTitleBgImage);
    fields("playSceneCharacterBgImage", playSceneCharacterBgImage);
    fields("playSceneDecoImage", playSceneDecoImage);
    fields("dataSyncBgImage", dataSyncBgImage);
    fields("outOfMoveBgImage", outOfMoveBgImage);
}

}  // namespace game

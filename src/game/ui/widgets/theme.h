#pragma once

#include "engine/graphics/color.h"

#include <optional>
#include <string>

namespace engine {
class JsonFields;
}

namespace game {

// How the screens around a level look, from `assets/tables/Theme`: harder levels have other colours.
struct Theme {
    // None when there is no such theme, or a damaged one, which is reported.
    static std::optional<Theme> Load(const std::string& name);
    void Fields(engine::JsonFields& fields);

    std::string name;
    engine::Color contentTextColor, closeButtonColor, themeTitleTextColor;
    // Names of text materials.
    std::string popupTitleTextMaterial, themeTitleTextMaterial, contentTextMaterial,
        playSceneMovesTextMaterial, playSceneTitleBgTextMaterial;
    // Names of sprites; empty where the theme shows none.
    std::string playButtonImage, popupBackgroundImage, popupLongInnerImage, popupShortInnerImage,
        settingButtonImage, inGameBoosterButtonImage, playSceneTopImage, playSceneTopInnerImage,
        playSceneBottomImage, playSceneMoveTitleBgImage, playSceneGoalTitleBgImage, playSceneCharacterBgImage,
        playSceneDecoImage, dataSyncBgImage, outOfMoveBgImage;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace engine {
class Canvas;
class Image;
class LayoutRect;
class SpriteHolder;
class TextLabel;
}  // namespace engine

namespace game {

class MoveLeftHolder;
class ThemeApplier;
struct Theme;

// What stands around the board: the background and the two bars, in the look of the level's theme.
class PlayPageSkin final : public engine::Component {
public:
    void SetUp(int levelIndex, const Theme& theme);
    // Out of sight at once, and in after a moment.
    void ShowUIAnimation();
    // The bottom bar stands above the light of a double rainbow, or no longer.
    void SetBottomUI(bool useRainbow);

    void Describe(engine::Fields& fields) override;

private:
    ThemeApplier* themeApplier = nullptr;
    engine::LayoutRect* topUI = nullptr;
    engine::LayoutRect* bottomUI = nullptr;
    engine::Canvas* bottomCanvas = nullptr;
    engine::Image* topBackground = nullptr;
    std::vector<engine::Image*> contentsBackgrounds;
    engine::Image* bottomBackground = nullptr;
    engine::Image* settingButton = nullptr;
    engine::Image* moveTitleBackground = nullptr;
    engine::Image* goalTitleBackground = nullptr;
    engine::SpriteHolder* characterBackground = nullptr;
    engine::Image* levelBackground = nullptr;
    std::vector<engine::Image*> decoImages;
    MoveLeftHolder* moveText = nullptr;
    std::vector<engine::TextLabel*> titleTexts;
    engine::TextLabel* levelText = nullptr;
};

}  // namespace game

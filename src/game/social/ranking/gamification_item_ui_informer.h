#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/sprite.h"

#include <string_view>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// One look of a ranked row. The materials are names for TextLabel::SetFontMaterial.
struct GamificationItemUIInfo {
    static constexpr std::string_view NormalTextMaterialName = "Display SDF Material";

    engine::SpriteRef Bg() const;
    engine::SpriteRef InnerBg() const;
    std::string_view MainOutlineTextMaterial() const { return mainOutlineTextMaterialName; }
    std::string_view SubOutlineTextMaterial() const { return subOutlineTextMaterialName; }
    static std::string_view DefaultOutlineTextMaterial() { return NormalTextMaterialName; }

    std::string_view bgName, innerBgName;
    std::string_view mainOutlineTextMaterialName, subOutlineTextMaterialName;
    engine::Color mainTextColor, subTextColor;
};

enum class Medals { Hidden, Shown };

// What the rows of rankings, leaderboards and teams share.
class GamificationItemUIInformer {
public:
    static constexpr int noMaximum = -1;

    // The player's own row or that of his team, and all others.
    static const GamificationItemUIInfo Me, Other;

    // A medal for the first three, "100+" beyond the maximum, and "-" for a rank below 1.
    static void SetRank(engine::Image& rankBadge, engine::TextLabel& rankText, int rank, int maximum,
                        Medals medals = Medals::Shown);
};

}  // namespace game

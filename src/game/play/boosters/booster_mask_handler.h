#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/meta/economy/boosters/booster_info.h"

namespace engine {
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

// Drops in from the top of the play page, and explains the booster that the player has selected.
class BoosterMaskHandler final : public engine::Component {
public:
    // It drops anew, also when it is shown already.
    void Setup(BoosterType type);
    void Hide();

    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* boosterRoot = nullptr;
    engine::Image* boosterImage = nullptr;
    engine::Image* boosterNameImage = nullptr;
    engine::TextLabel* description = nullptr;
    engine::Tween drop;
};

}  // namespace game

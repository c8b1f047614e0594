#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/meta/tutorials/level/tutorial.h"

namespace engine {
class Curtain;
class TextLabel;
}  // namespace engine

namespace game {

// What a tutorial's step says, and the controls that lead past it.
class TutorialTextBox final : public engine::Component {
public:
    static engine::Vec3 GetTextPosition(TutorialTextPos textPos);

    void UpdateDescription(const TutorialInfo& step);
    // A tap goes on, except on these areas of the world: there it reaches the board.
    void OfferToContinue(const std::vector<engine::Rect>& tappable);
    void Hide();

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* descriptionHolder = nullptr;
    engine::TextLabel* descriptionText = nullptr;
    engine::Curtain* continueCurtain = nullptr;
    engine::SceneObject* continueText = nullptr;
    engine::SceneObject* skipButton = nullptr;
    float descriptionStartScale = 0.8f;
    float descriptionScaleDuration = 0.3f;
    engine::Tween growing;
};

}  // namespace game

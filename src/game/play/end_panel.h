#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// What a play came to, with one way to go on.
class EndPanel final : public engine::Component {
public:
    struct Content {
        std::string title;
        std::string message;
        std::string button;
        int stars = -1;  // of 3; below 0 for none to be shown
    };
    // The action follows a press of the button.
    void Show(const Content& content, std::function<void()> onButton);
    void Hide();
    // Where the goals stand that the player has and hasn't reached.
    engine::SceneObject& GoalRow() const { return *goalRow; }

    void Describe(engine::Fields& fields) override;

private:
    void ShowStars(int count);
    void OnClickButton();

    engine::Animator* animator = nullptr;
    engine::TextLabel* title = nullptr;
    engine::TextLabel* message = nullptr;
    engine::TextLabel* buttonText = nullptr;
    engine::SceneObject* starRow = nullptr;
    engine::SceneObject* goalRow = nullptr;
    std::function<void()> buttonAction;
    engine::Sequence starEntrance;
};

}  // namespace game

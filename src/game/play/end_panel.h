#pragma once

#include "ui/popup/base_popup_handler.h"

#include <functional>
#include <string>

namespace engine {
class TextLabel;
}

namespace game {

// What a play came to, with one way to go on. Opened with a Content, it answers with that one's `choice`.
class EndPanel final : public ui::BasePopupHandler {
public:
    enum class Choice { None, Replay, NextLevel };
    struct Content {
        std::string title;
        std::string message;
        std::string button;
        Choice choice = Choice::Replay;
        int stars = -1;  // of 3; below 0 for none to be shown
        // Puts the views of the goals into their row.
        std::function<void(engine::SceneObject& row)> addGoals = {};
    };

    EndPanel() : BasePopupHandler("EndPanel") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    // The player may still be tapping to skip the bonus time.
    void OnClickCurtain() override {}
    ui::AnyValue DefaultCloseParam() const override { return choice; }

    void Describe(engine::Fields& fields) override;

private:
    void ShowStars(int count);

    engine::TextLabel* title = nullptr;
    engine::TextLabel* message = nullptr;
    engine::TextLabel* buttonText = nullptr;
    engine::SceneObject* starRow = nullptr;
    engine::SceneObject* goalRow = nullptr;
    Choice choice = Choice::None;
};

}  // namespace game

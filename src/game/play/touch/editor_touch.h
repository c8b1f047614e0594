#pragma once

#include "board/view/input/input_handler.h"

namespace game {

// Follows the pointer: reports one object when it is let go, and two as soon as it is drawn from one onto
// another or pressed on another. The selection lasts until the owner forgets it.
class EditorTouch : public board::InputHandler {
public:
    static constexpr const char* TOUCH_ID = "editor_touch_1";

    std::optional<board::TouchData> Update() override;
};

// The game's taps: the object on which a single finger leaves the screen. What lies over the board keeps its
// touches, also those that end elsewhere, and the second of two that were meant for a popup that is gone.
class CustomEditorTouch final : public EditorTouch {
public:
    std::optional<board::TouchData> Update() override;
    // In each frame without an Update: a finger that came down in one of these doesn't tap.
    void Ignore() { touched = false; }

private:
    bool touched = false;
};

}  // namespace game

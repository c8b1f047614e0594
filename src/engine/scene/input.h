#pragma once

#include "engine/graphics/geometry.h"

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended };

// A finger on the screen, or the mouse with its main button held.
struct Touch {
    int id = 0;
    TouchPhase phase = TouchPhase::Began;
    Vec2 position;  // in the world
    Vec2 movement;  // since the frame before
    Vec2 start;
    // The earliest moment at which it may have come down, in the frame loop's unscaled seconds: the picture
    // of that moment is the last that the player can have seen before.
    double startTime = 0;
};

enum class MouseButton { Main, Second, Middle };

// Fingers, mouse and keys as they are in this frame. The window reports them; tests do it themselves.
class Input {
public:
    const std::vector<Touch>& Touches() const { return touches; }
    const Touch* FindTouch(int id) const;
    // No finger is on the screen, nor was in this frame, nor will be seen in the next.
    bool IsUntouched() const { return touches.empty() && reports.empty(); }
    // Of the first finger, or the mouse wherever it is.
    Vec2 PointerPosition() const { return pointer; }
    bool IsHeld(MouseButton button) const { return buttons.contains(button); }
    bool WasPressed(MouseButton button) const { return edges.pressedButtons.contains(button); }
    bool WasReleased(MouseButton button) const { return edges.releasedButtons.contains(button); }
    // How far the wheel turned in this frame.
    float Wheel() const { return wheel; }

    // Keys by name: "A", "Space", "Escape", "F1", "Left". A phone's back key is "Escape".
    bool IsKeyHeld(std::string_view key) const { return heldKeys.contains(key); }
    bool WasKeyPressed(std::string_view key) const { return edges.pressedKeys.contains(key); }
    bool WasKeyReleased(std::string_view key) const { return edges.releasedKeys.contains(key); }
    bool IsAnyKeyHeld() const { return !heldKeys.empty(); }
    bool WasAnyKeyPressed() const { return !edges.pressedKeys.empty(); }
    // Nobody else hears of this stroke of the key, nor of its release.
    void TakeKey(const std::string& key);

    // What was typed in this frame, in UTF-8, with the keys of typing.h.
    const std::string& TypedText() const { return typed; }
    // What a keyboard for Korean, Chinese or Japanese is still putting together; it is typed when it is done.
    const std::string& Composition() const { return composition; }

    // What happens is noted here and seen from the next frame's input phase on.
    void TouchDown(int id, Vec2 position);
    void TouchMove(int id, Vec2 position);
    void TouchUp(int id, Vec2 position);
    void MovePointer(Vec2 position) { pointer = position; }
    void SetButton(MouseButton button, bool held);
    void TurnWheel(float by) { nextWheel += by; }
    void KeyDown(std::string key);
    void KeyUp(std::string_view key);
    void Type(std::string_view text) { nextTyped += text; }
    void Compose(std::string text) { composition = std::move(text); }

    // Once a frame, before anything looks.
    void BeginFrame();

private:
    struct Report {
        int id;
        TouchPhase phase;
        Vec2 position;
        std::optional<double> time{};  // the earliest possible, known from the first frame after it on
    };
    using Keys = std::set<std::string, std::less<>>;
    // What went down and came up in one frame.
    struct Edges {
        Keys pressedKeys, releasedKeys;
        std::set<MouseButton> pressedButtons, releasedButtons;
    };

    // False when it has to wait for the next frame.
    bool Take(const Report& report);

    std::vector<Touch> touches;
    std::vector<Report> reports;
    Vec2 pointer;
    std::set<MouseButton> buttons;
    float wheel = 0, nextWheel = 0;
    std::string typed, nextTyped, composition;
    Keys heldKeys;
    Edges edges, nextEdges;
};

}  // namespace engine

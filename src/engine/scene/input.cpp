#include "engine/scene/input.h"

#include "engine/core/frame_loop.h"

#include <algorithm>
#include <utility>

namespace engine {

const Touch* Input::FindTouch(int id) const {
    const auto found = std::ranges::find(touches, id, &Touch::id);
    return found == touches.end() ? nullptr : &*found;
}

void Input::TouchDown(int id, Vec2 position) {
    reports.push_back({id, TouchPhase::Began, position});
}

void Input::TouchMove(int id, Vec2 position) {
    reports.push_back({id, TouchPhase::Moved, position});
}

void Input::TouchUp(int id, Vec2 position) {
    reports.push_back({id, TouchPhase::Ended, position});
}

void Input::SetButton(MouseButton button, bool held) {
    if (held && buttons.insert(button).second) nextEdges.pressedButtons.insert(button);
    if (!held && buttons.erase(button) > 0) nextEdges.releasedButtons.insert(button);
}

void Input::KeyDown(std::string key) {
    if (heldKeys.insert(key).second) nextEdges.pressedKeys.insert(std::move(key));
}

void Input::KeyUp(std::string_view key) {
    const auto held = heldKeys.find(key);
    if (held != heldKeys.end()) nextEdges.releasedKeys.insert(heldKeys.extract(held));
}

void Input::TakeKey(const std::string& key) {
    for (Keys* keys : {&heldKeys, &edges.pressedKeys, &edges.releasedKeys})
        keys->erase(key);
}

void Input::BeginFrame() {
    wheel = std::exchange(nextWheel, 0.0f);
    edges = std::exchange(nextEdges, {});
    typed = std::exchange(nextTyped, {});
    std::erase_if(touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
    for (Touch& touch : touches) {
        touch.phase = TouchPhase::Stationary;
        touch.movement = {};
    }

    const FrameLoop& loop = FrameLoop::Current();
    for (Report& report : reports) {
        if (!report.time) report.time = loop.UnscaledTime() - loop.UnscaledDeltaTime();
    }
    // What comes after one that has to wait waits as well, so that quick taps stay in their order.
    size_t taken = 0;
    while (taken < reports.size() && Take(reports[taken]))
        ++taken;
    reports.erase(reports.begin(), reports.begin() + static_cast<std::ptrdiff_t>(taken));
    if (!touches.empty()) pointer = touches.front().position;
}

// A finger has one phase a frame: one that came, moved and went between two frames does the rest in the next
// one. Another that comes after it is never seen beside it, or two thumbs that tap by turns would look like a
// grip.
bool Input::Take(const Report& report) {
    const auto touch = std::ranges::find(touches, report.id, &Touch::id);
    if (report.phase == TouchPhase::Began &&
        std::ranges::count(touches, TouchPhase::Ended, &Touch::phase) > 0)
        return false;
    if (touch == touches.end()) {
        if (report.phase == TouchPhase::Began)
            touches.push_back(
                {report.id, TouchPhase::Began, report.position, {}, report.position, *report.time});
        return true;
    }
    if (touch->phase == TouchPhase::Ended) return true;
    if (touch->phase == TouchPhase::Began) return false;
    touch->movement += report.position - touch->position;
    touch->position = report.position;
    // Of a finger that comes down twice the lifting was lost.
    touch->phase = report.phase == TouchPhase::Ended ? TouchPhase::Ended : TouchPhase::Moved;
    return true;
}

}  // namespace engine

#include "engine/scene/input.h"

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

    // A finger has one phase a frame: one that came and went between two frames is lifted in the next one.
    std::vector<Report> later;
    for (const Report& report : reports) {
        const auto touch = std::ranges::find(touches, report.id, &Touch::id);
        if (report.phase == TouchPhase::Began) {
            if (touch == touches.end()) {
                touches.push_back({report.id, TouchPhase::Began, report.position, {}, report.position});
            } else {
                later.push_back(report);
            }
            continue;
        }
        const bool waits = std::ranges::find(later, report.id, &Report::id) != later.end();
        if (touch == touches.end() && !waits) continue;
        const bool ends = report.phase != TouchPhase::Moved;
        if (waits || (ends && touch->phase == TouchPhase::Began)) {
            later.push_back(report);
            continue;
        }
        touch->movement += report.position - touch->position;
        touch->position = report.position;
        if (touch->phase != TouchPhase::Began) touch->phase = report.phase;
    }
    reports = std::move(later);
    if (!touches.empty()) pointer = touches.front().position;
}

}  // namespace engine

/*
 * Turns touches into lists of selected objects, kept by touch id, and reports a list when a
 * gesture is complete. SingleTouch and MultiTouch choose the touches and ids for a frame and pass
 * them to Follow, which changes the selection and decides on a report. A report is a copy: the
 * selection stays until the owner removes it, and until then it can be reported again.
 */
#include "board/view/input/input_handler.h"

#include "engine/scene/box_collider.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"

#include <algorithm>
#include <utility>

namespace board {

using namespace engine;

// An editor's popup covers the whole screen.
static bool IsCovered(const Touch& touch) {
    return Scene::Current().Touches().TouchableAt(touch.position) != nullptr;
}

SceneObject* InputHandler::Raycast(Vec2 position) {
    const BoxCollider* const collider = ColliderAt(Scene::Current(), position);
    return collider ? &collider->Object() : nullptr;
}

bool InputHandler::HasObject(const std::string& touchId, const SceneObject& object) const {
    const auto found = touchInfos.find(touchId);
    return found != touchInfos.end() &&
           std::ranges::count(found->second, &object, &Handle<SceneObject>::Get) > 0;
}

void InputHandler::AddObject(const std::string& touchId, SceneObject& object) {
    // A finger resting on one object raycasts it again with each move. A duplicate would make that
    // look like a drag between two objects.
    if (!HasObject(touchId, object)) touchInfos[touchId].push_back(object);
}

void InputHandler::RemoveObject(const std::string& touchId, const SceneObject& object) {
    if (const auto found = touchInfos.find(touchId); found != touchInfos.end())
        std::erase_if(found->second, [&object](const auto& selected) { return selected.Get() == &object; });
}

void InputHandler::RemoveSelectObject(const std::string& touchId, int index) {
    // Also turns away unknown ids, for which the lookup below would create an empty selection.
    if (index < 0 || index >= GetSelectedObjectCount(touchId)) return;
    Selection& selection = touchInfos[touchId];
    selection.erase(selection.begin() + index);
}

int InputHandler::GetSelectedObjectCount(const std::string& touchId) const {
    const auto found = touchInfos.find(touchId);
    return found == touchInfos.end() ? 0 : static_cast<int>(found->second.size());
}

std::string InputHandler::TakeTouchId(std::string otherwise) {
    // The exchange clears the saved id, so it serves one touch only.
    return std::exchange(savedTouchId, std::nullopt).value_or(std::move(otherwise));
}

// A touch that begins on A and ends there reports A. If it moves on to B, the selection becomes A,
// B and is reported during the move; the end then finds two objects and reports nothing.
std::optional<TouchData> InputHandler::Follow(const Touch& touch, const std::string& touchId) {
    if (touch.phase == TouchPhase::Ended) return ReportIfSelected(touchId, 1);
    if (touch.phase != TouchPhase::Began && touch.phase != TouchPhase::Moved) return std::nullopt;
    SceneObject* const hit = Raycast(touch.position);
    if (touch.phase == TouchPhase::Moved) {
        // With nothing selected at the start a drag picks up nothing, and a third object is never
        // added.
        if (hit && GetSelectedObjectCount(touchId) == 1) AddObject(touchId, *hit);
        return ReportIfSelected(touchId, 2);
    }
    // Under a saved id the object may be selected already; touching it again deselects it.
    if (hit && HasObject(touchId, *hit)) {
        RemoveObject(touchId, *hit);
    } else if (hit) {
        AddObject(touchId, *hit);
    }
    return std::nullopt;
}

std::optional<TouchData> InputHandler::ReportIfSelected(const std::string& touchId, int count) const {
    if (GetSelectedObjectCount(touchId) != count) return std::nullopt;
    return TouchData{touchId, touchInfos.at(touchId)};
}

std::optional<TouchData> SingleTouch::Update() {
    const std::vector<Touch>& touches = Scene::Current().Input().Touches();
    if (touches.empty() || IsCovered(touches.front())) return std::nullopt;
    return Follow(touches.front(), TakeTouchId(std::to_string(touches.front().id)));
}

std::optional<TouchData> MultiTouch::Update() {
    for (const Touch& touch : Scene::Current().Input().Touches()) {
        if (IsCovered(touch)) continue;
        const std::string finger = std::to_string(touch.id);
        const std::string touchId = touch.phase == TouchPhase::Began ? TakeTouchId(finger) : finger;
        // This touch already has a report in the queue and must not add another before that one is
        // handed out.
        if (std::ranges::count(reports, touchId, &TouchData::touchId) > 0) continue;
        if (std::optional<TouchData> report = Follow(touch, touchId)) reports.push_back(std::move(*report));
    }
    if (reports.empty()) return std::nullopt;
    TouchData first = std::move(reports.front());
    // What remains is handed out by later calls, in the order in which it was found.
    reports.erase(reports.begin());
    return first;
}

}  // namespace board

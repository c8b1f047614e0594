#pragma once

#include "engine/scene/input.h"
#include "engine/scene/scene_object.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace board {

// A gesture that is over: the object that was tapped, or the two between which the finger was drawn.
struct TouchData {
    std::string touchId;
    std::vector<engine::Handle<engine::SceneObject>> selectedObjects;
};

// Turns touches of the current scene into selections of objects that have a collider. The owner calls Update
// once a frame, acts on what it reports and then forgets that touch with RemoveTouchInfo.
class InputHandler {
public:
    virtual ~InputHandler() = default;

    virtual std::optional<TouchData> Update() = 0;

    // The nearest object at a place in the world, or none.
    static engine::SceneObject* Raycast(engine::Vec2 position);

    bool HasObject(const std::string& touchId, const engine::SceneObject& object) const;
    // At most once for a touch.
    void AddObject(const std::string& touchId, engine::SceneObject& object);
    void RemoveObject(const std::string& touchId, const engine::SceneObject& object);
    // By its place in the order of selection.
    void RemoveSelectObject(const std::string& touchId, int index);
    int GetSelectedObjectCount(const std::string& touchId) const;
    void RemoveTouchInfo(const std::string& touchId) { touchInfos.erase(touchId); }
    // The next Update selects under this id, not the finger's.
    void SaveLastTouchId(std::string touchId) { savedTouchId = std::move(touchId); }

protected:
    std::string TakeTouchId(std::string otherwise);
    // One frame of a touch: it selects where it begins and where it is drawn to.
    std::optional<TouchData> Follow(const engine::Touch& touch, const std::string& touchId);

private:
    using Selection = std::vector<engine::Handle<engine::SceneObject>>;

    std::optional<TouchData> ReportIfSelected(const std::string& touchId, int count) const;

    std::map<std::string, Selection> touchInfos;
    std::optional<std::string> savedTouchId;
};

// Follows the first finger only.
class SingleTouch final : public InputHandler {
public:
    std::optional<TouchData> Update() override;
};

// Follows every finger. Of gestures that end in one frame it reports one a frame.
class MultiTouch final : public InputHandler {
public:
    std::optional<TouchData> Update() override;

private:
    std::vector<TouchData> reports;
};

}  // namespace board

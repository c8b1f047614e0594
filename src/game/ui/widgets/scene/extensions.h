#pragma once

#include "engine/core/tasks/completion_source.h"
#include "engine/scene/scene_object.h"

#include <string_view>

namespace engine {
class Image;
}

// Small operations on objects, rectangles and images that many screens need.
namespace game::Extensions {

// The nearest one on the object or above it.
engine::Canvas* GetParentCanvas(const engine::SceneObject& object);
// Zero outside any canvas.
engine::Vec3 GetLocalPositionInCanvas(const engine::LayoutRect& rect);

void HideAllChildren(engine::SceneObject& parent);
// By its name or path. None when there is no such child.
engine::SceneObject* ActivateChild(engine::SceneObject& parent, std::string_view childName);

// The distance of one side from its anchor, inwards.
void SetLeft(engine::LayoutRect& rect, float left);
void SetRight(engine::LayoutRect& rect, float right);
void SetTop(engine::LayoutRect& rect, float top);
void SetBottom(engine::LayoutRect& rect, float bottom);

// As large as its sprite, and no longer stretched with its parent.
void SetNativeSize(engine::Image& image, float scale = 1);

inline int ToMilliseconds(float seconds) {
    return static_cast<int>(seconds * 1000);
}

// Not while it is pending, nor when it failed or was cancelled.
template <typename T>
bool IsSuccess(const engine::CompletionSource<T>& source) {
    if (!source.IsComplete()) return false;
    try {
        source.Completion().await_resume();
        return true;
    } catch (...) {
        return false;
    }
}

template <typename T>
T GetResultOrDefault(const engine::CompletionSource<T>& source) {
    return IsSuccess(source) ? source.Completion().await_resume() : T();
}

}  // namespace game::Extensions

namespace game::RectTransformExtensions {

void SetDefaultScale(engine::LayoutRect& rect);
float GetWidth(const engine::LayoutRect& rect);
float GetHeight(const engine::LayoutRect& rect);
void SetPivotAndAnchors(engine::LayoutRect& rect, engine::Vec2 point);
// About its pivot; the anchors stay.
void SetWidth(engine::LayoutRect& rect, float width);
void SetHeight(engine::LayoutRect& rect, float height);

}  // namespace game::RectTransformExtensions

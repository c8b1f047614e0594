/*
 * Small helpers that look things up on scene objects: handlers, paths, bounds and the sorting
 * order of texts. The path helpers climb from parent to parent and share IsTopmost as their end.
 */
#include "ui/extensions/scene_extensions.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/debugger.h"

namespace ui {

using namespace engine;

namespace {

// True for the root and for its direct children, so the recursion below always has a parent to go
// to.
bool IsTopmost(const SceneObject& node) {
    return !node.Parent() || !node.Parent()->Parent();
}

}  // namespace

Component* SceneObjectExtension::GetHandler(const SceneObject& object) {
    for (const auto& component : object.Components()) {
        // The handler interface is no Component, so only the object's actual type can tell.
        if (component->Exists() && dynamic_cast<IHandlerBase*>(component.get())) return component.get();
    }
    return nullptr;
}

std::string SceneNodeExtension::GetFullName(const SceneObject& node) {
    // For B below A below the root this gives "A/B".
    return IsTopmost(node) ? node.Name() : GetFullName(*node.Parent()) + "/" + node.Name();
}

const SceneObject& SceneNodeExtension::GetTopmost(const SceneObject& node) {
    return IsTopmost(node) ? node : GetTopmost(*node.Parent());
}

Rect LayoutRectExtension::GetBounds(const LayoutRect& rect) {
    const Affine& toWorld = rect.Object().ToWorld();
    const Vec2 first = toWorld * rect.Area().At({0, 0}), third = toWorld * rect.Area().At({1, 1});
    return Rect::Around((first + third) / 2, third - first);
}

void WorldTextExtension::SetSortingOrder(SceneObject& text, int order) {
    if (auto* label = text.Get<TextLabel>()) return label->SetSortingOrder(order);
    foundation::Debugger::Error(text.FullName() + ": the renderer of its text was not found");
}

int WorldTextExtension::GetSortingOrder(const SceneObject& text) {
    const auto* label = text.Get<TextLabel>();
    return label ? label->SortingOrder() : 0;
}

}  // namespace ui

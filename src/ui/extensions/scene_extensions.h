#pragma once

#include "engine/scene/scene_object.h"

#include <string>

namespace engine {
class LayoutRect;
}

namespace ui {

// A component that stands for its object and all below it, and moves data between them and their model.
class IHandlerBase {
public:
    virtual ~IHandlerBase() = default;
    virtual void DoDataExchange() = 0;
};

class SceneObjectExtension {
public:
    // The first of the object's components that is a handler, or none.
    static engine::Component* GetHandler(const engine::SceneObject& object);

    // The first active one on or below the nearest handler that has any. The scene itself is drawn from one
    // fixed point of view, so the caller says which kind of component he takes for a camera.
    template <typename Camera>
    static Camera* FindCameraForObject(const engine::SceneObject& object) {
        for (const engine::SceneObject* level = &object; level; level = level->Parent()) {
            if (!GetHandler(*level)) continue;
            if (Camera* camera = level->GetBelow<Camera>(engine::Search::Active)) return camera;
        }
        return nullptr;
    }
};

// The scene's root counts as no parent here.
class SceneNodeExtension {
public:
    static void ChangeLayersRecursively(engine::SceneObject& node, const std::string& layer) {
        node.SetLayerBelow(layer);
    }
    // "A/B/C"
    static std::string GetFullName(const engine::SceneObject& node);
    static const engine::SceneObject& GetTopmost(const engine::SceneObject& node);
    static void SetDefault(engine::SceneObject& node) { node.ResetPlace(); }
};

class LayoutRectExtension {
public:
    // In the world, from its lower left corner to its upper right one, wherever turning has put them.
    static engine::Rect GetBounds(const engine::LayoutRect& rect);
};

// For objects with a TextLabel. Without one, setting is reported and the order is 0.
class WorldTextExtension {
public:
    static void SetSortingOrder(engine::SceneObject& text, int order);
    static int GetSortingOrder(const engine::SceneObject& text);
};

}  // namespace ui

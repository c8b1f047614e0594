/*
 * Carries a change of content size up the tree. The changed object need not have a listener
 * itself, but above it the first object without a listener or a rectangle ends the walk.
 */
#include "engine/scene/content_size.h"

#include "engine/scene/scene_object.h"

namespace engine {

void TellContentSizeChanged(SceneObject& changed) {
    // Without a rectangle there is nothing to size.
    for (SceneObject* object = &changed; object && object->Rect(); object = object->Parent()) {
        bool goesOn = object == &changed;
        for (const auto& component : object->Components()) {
            auto* listener = dynamic_cast<ContentSizeListener*>(component.get());
            if (!listener) continue;
            listener->WhenContentSizeChanged();
            goesOn = true;
        }
        if (!goesOn) return;
    }
}

}  // namespace engine

#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/scene_object.h"

#include <string>
#include <vector>

namespace resources {

// A free list of copies of one template, for those who want one of their own. A copy is free while it is
// switched off.
class ObjectRecycler {
public:
    // Makes `count` copies ahead, under the parent.
    ObjectRecycler(std::string templateName, int count, engine::SceneObject& parent);

    // Switches a free copy on, or makes one. Throws when there is no such template.
    engine::SceneObject& NextFree();
    void FreeObject(engine::SceneObject& object);
    // Without telling the listeners.
    void FreeAll();

    // After a copy was handed out or freed: how many are free, and how many there are.
    engine::Listeners<int, int>& OnObjectRecyclerChanged() { return changed; }

private:
    engine::SceneObject& Make();
    void Tell();

    std::string templateName;
    engine::Handle<engine::SceneObject> parent;
    std::vector<engine::Handle<engine::SceneObject>> objects;
    engine::Listeners<int, int> changed;
};

}  // namespace resources

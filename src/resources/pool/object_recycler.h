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
    ObjectRecycler() = default;
    ObjectRecycler(std::string templateName, int count, engine::SceneObject* parent = nullptr) {
        Init(std::move(templateName), count, parent);
    }

    // Begins anew with `count` copies, under the parent or in the scene itself. Older copies are left to
    // themselves. What is not named stays as it was.
    void Init(std::string templateName, int count, engine::SceneObject* parent);
    void Init(engine::SceneObject* newParent) { Init(templateName, totalObjectsAtStart, newParent); }
    void Init() { Init(parent.Get()); }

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
    int totalObjectsAtStart = 0;
    engine::Handle<engine::SceneObject> parent;
    std::vector<engine::Handle<engine::SceneObject>> objects;
    engine::Listeners<int, int> changed;
};

}  // namespace resources

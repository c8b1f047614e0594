/*
 * Hands out copies of one template and takes them back by switching them on and off. The switch
 * itself is the record of what is free, so a copy that somebody else switches off can be handed
 * out again too. Init fills the list, NextFree draws from it or lengthens it, and handles of
 * destroyed copies are skipped until the next Tell drops them.
 */
#include "resources/pool/object_recycler.h"

#include "engine/scene/scene.h"
#include "foundation/diagnostics/guard.h"

#include <algorithm>
#include <stdexcept>

namespace resources {

using namespace engine;

void ObjectRecycler::Init(std::string newTemplateName, int count, SceneObject* newParent) {
    templateName = std::move(newTemplateName);
    totalObjectsAtStart = count;
    parent = newParent;
    objects.clear();
    foundation::Guard("ObjectRecycler.Init", [&] {
        for (int i = 0; i < count; ++i)
            Make().SetActive(false);
    });
}

SceneObject& ObjectRecycler::Make() {
    SceneObject& place = parent ? *parent : Scene::Current().Root();
    SceneObject* made = place.GetScene().Assets().templates.Create(templateName, place);
    if (!made) throw std::runtime_error("there is no template " + templateName);
    objects.emplace_back(made);
    return *made;
}

SceneObject& ObjectRecycler::NextFree() {
    const auto free = std::ranges::find_if(
        objects, [](const Handle<SceneObject>& object) { return object && !object->IsSwitchedOn(); });
    SceneObject& object = free == objects.end() ? Make() : **free;
    object.SetActive(true);
    Tell();
    return object;
}

void ObjectRecycler::FreeObject(SceneObject& object) {
    object.SetActive(false);
    Tell();
}

void ObjectRecycler::FreeAll() {
    for (const Handle<SceneObject>& object : objects) {
        if (object) object->SetActive(false);
    }
}

void ObjectRecycler::Tell() {
    // This must come first, because the count below follows the handles without testing them. With
    // three copies, one of them in use, the listeners hear 2 and 3.
    std::erase_if(objects, [](const Handle<SceneObject>& object) { return !object; });
    const auto free = std::ranges::count_if(
        objects, [](const Handle<SceneObject>& object) { return !object->IsSwitchedOn(); });
    changed.Call(static_cast<int>(free), static_cast<int>(objects.size()));
}

}  // namespace resources

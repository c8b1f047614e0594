/*
 * Walks from an object's parent up to the root, lazily, and finds an ancestor by name or by
 * component. A null pointer marks the end, so an object without a parent gives an empty range.
 */
#pragma once

#include "engine/scene/scene_object.h"

#include <iterator>
#include <ranges>
#include <string_view>
#include <utility>

// Searches among the objects above one. Unlike GetAbove they leave the object itself out.
namespace game::Extensions {

class ParentIterator {
public:
    using value_type = engine::SceneObject;
    using difference_type = std::ptrdiff_t;

    explicit ParentIterator(engine::SceneObject* first = nullptr) : object(first) {}

    engine::SceneObject& operator*() const { return *object; }
    // The parent is read at the moment of the step, so moving an object during the walk changes
    // where it goes. The end can't be advanced, as it has no object to ask.
    ParentIterator& operator++() { return *this = ParentIterator(object->Parent()); }
    ParentIterator operator++(int) { return std::exchange(*this, ParentIterator(object->Parent())); }
    bool operator==(const ParentIterator&) const = default;

private:
    engine::SceneObject* object;
};

// The nearest first, a step at a time.
inline std::ranges::subrange<ParentIterator> TraverseParents(const engine::SceneObject& object) {
    return {ParentIterator(object.Parent()), ParentIterator()};
}

inline engine::SceneObject* FindParentRecursive(const engine::SceneObject& object, std::string_view name) {
    for (engine::SceneObject& parent : TraverseParents(object)) {
        // The nearest ancestor of that exact name wins.
        if (parent.Name() == name) return &parent;
    }
    return nullptr;
}

template <typename T>
T* GetComponentInParentRecursive(const engine::SceneObject& object) {
    // GetAbove starts with the object it is called on, hence the call on the parent.
    return object.Parent() ? object.Parent()->GetAbove<T>() : nullptr;
}

}  // namespace game::Extensions

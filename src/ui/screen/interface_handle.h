#pragma once

#include "engine/scene/handle.h"

namespace ui {

// A Handle to something that is known by an interface only: empty once the component behind it was destroyed.
// What is no component, and not otherwise engine::Handled, has to outlive it.
template <typename Interface>
class InterfaceHandle {
public:
    InterfaceHandle() = default;
    InterfaceHandle(Interface* target)
        : target(target), owner(dynamic_cast<engine::Handled*>(target)), hasOwner(owner) {}

    Interface* Get() const { return hasOwner && !owner ? nullptr : target; }
    explicit operator bool() const { return Get(); }
    Interface* operator->() const { return Get(); }
    Interface& operator*() const { return *Get(); }

private:
    Interface* target = nullptr;
    engine::Handle<engine::Handled> owner;
    bool hasOwner = false;
};

}  // namespace ui

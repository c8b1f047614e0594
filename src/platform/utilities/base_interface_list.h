#pragma once

#include "platform/core/module_guard.h"

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <vector>

namespace platform {

// Listeners of one interface, owned elsewhere, in the order in which they came.
template <typename T>
class BaseInterfaceList {
public:
    // One that is added twice is called twice.
    void Add(T& newItem) {
        list.push_back(&newItem);
        ++revision;
    }
    void Remove(const T& item) {
        const auto found = std::ranges::find(list, &item);
        if (found == list.end()) return;
        list.erase(found);
        ++revision;
    }

    // Calls the action with each listener and the arguments. A failure is logged and ends it, and so does a
    // change of the list.
    template <typename Action, typename... Args>
    void Traverse(const Action& action, const Args&... args) const {
        ModuleGuard("BaseInterfaceList.Traverse", [&] {
            const long revisionAtStart = revision;
            for (T* const item : list) {
                std::invoke(action, *item, args...);
                if (revision != revisionAtStart) throw std::logic_error("the list was changed on the way");
            }
        });
    }

private:
    std::vector<T*> list;
    long revision = 0;
};

}  // namespace platform

#pragma once

#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace foundation {

// Drops its bottom element when it is full, and allocates only when it is made. Walked from the top down.
template <typename T>
class FixedSizeStack {
public:
    explicit FixedSizeStack(size_t maxSize) : maxSize(maxSize) { items.reserve(maxSize); }

    int Count() const { return static_cast<int>(items.size()); }
    bool Contains(const T& item) const { return std::ranges::find(items, item) != items.end(); }
    auto begin() const { return items.rbegin(); }
    auto end() const { return items.rend(); }

    void Push(T item) {
        if (maxSize == 0) return Debugger::Warning("FixedSizeStack.Push: the stack has no room at all");
        if (items.size() == maxSize) items.erase(items.begin());
        items.push_back(std::move(item));
    }
    // Both give the default value, and a warning, when it is empty.
    T Pop() {
        if (WarnIfEmpty()) return T{};
        T top = std::move(items.back());
        items.pop_back();
        return top;
    }
    T Peek() const { return WarnIfEmpty() ? T{} : items.back(); }
    void Clear() { items.clear(); }

private:
    bool WarnIfEmpty() const {
        if (items.empty()) Debugger::Warning("Stack is empty.");
        return items.empty();
    }

    size_t maxSize;
    std::vector<T> items;
};

}  // namespace foundation

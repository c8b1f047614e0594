#pragma once

#include "foundation/diagnostics/debugger.h"

#include <deque>
#include <utility>

namespace foundation {

// A list of the latest items, the oldest first. Only Add heeds the maximum, and drops one item at most.
template <typename T>
class CircularQuene : public std::deque<T> {
public:
    explicit CircularQuene(int maxCount) : maxCount(maxCount) {}

    int MaxCount() const { return maxCount; }
    void SetMaxCount(int count) { maxCount = count; }

    void Add(T item) {
        this->push_back(std::move(item));
        if (std::ssize(*this) > maxCount) this->pop_front();
    }
    // The newest; the default value, and a warning, when there is none.
    T Pop() {
        if (this->empty()) {
            Debugger::Warning("CircularQuene.Pop: the list is empty");
            return T{};
        }
        T newest = std::move(this->back());
        this->pop_back();
        return newest;
    }

private:
    int maxCount;
};

}  // namespace foundation

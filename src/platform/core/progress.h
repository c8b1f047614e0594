#pragma once

#include <concepts>
#include <functional>
#include <utility>

namespace platform {

// Tells how far an operation has come, from 0 to 1. One that was given no listener tells nobody.
class Progress {
public:
    Progress() = default;
    template <std::invocable<float> Listener>
    Progress(Listener listener) : listener(std::move(listener)) {}

    void Report(float value) const {
        if (listener) listener(value);
    }
    // For one of `count` steps that weigh the same.
    Progress OfStep(int index, int count) const {
        return [whole = *this, index, count](float value) {
            whole.Report((static_cast<float>(index) + value) / static_cast<float>(count));
        };
    }

private:
    std::function<void(float)> listener;
};

}  // namespace platform

#pragma once

#include <functional>
#include <iterator>
#include <optional>
#include <utility>

namespace foundation {

// A range whose elements are worked out while it is walked, so it may be endless. Each walk begins anew.
template <typename T>
class LazySequence {
public:
    // Gives one element with each call, then nothing. Each walk works on a copy of it.
    using Step = std::function<std::optional<T>()>;

    class Iterator {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        explicit Iterator(Step step) : step(std::move(step)), current(this->step()) {}
        const T& operator*() const { return *current; }
        Iterator& operator++() {
            current = step();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return !current; }

    private:
        Step step;
        std::optional<T> current;
    };

    explicit LazySequence(Step first) : first(std::move(first)) {}

    Iterator begin() const { return Iterator(first); }
    std::default_sentinel_t end() const { return {}; }

private:
    Step first;
};

}  // namespace foundation

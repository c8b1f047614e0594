#pragma once

#include "engine/core/counted.h"

#include <algorithm>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

// Ends what it stands for (a listener, an action of the frame loop) when it goes.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<void> held) : held(std::make_shared<Held>(std::move(held))) {}

    // Those of the whole process that are in force.
    static int Count() { return Counted<Subscription>::Count(); }

    void Cancel() { held.reset(); }

private:
    struct Held {
        explicit Held(std::shared_ptr<void> what) : what(std::move(what)) {}

        std::shared_ptr<void> what;
        Counted<Subscription> counted;
    };

    std::shared_ptr<Held> held;
};

// Those who want to be told about one kind of event, called in the order in which they came. They may come
// and go at any time, also while they are being called, and from any thread.
template <typename... Args>
class Listeners {
public:
    using Listener = std::function<void(Args...)>;

    Subscription Add(Listener listener) {
        auto added = std::make_shared<Listener>(std::move(listener));
        const std::lock_guard lock(mutex);
        std::erase_if(listeners, [](const auto& old) { return old.expired(); });
        listeners.push_back(added);
        return Subscription(std::move(added));
    }

    bool IsEmpty() const {
        const std::lock_guard lock(mutex);
        return std::ranges::all_of(listeners, [](const auto& listener) { return listener.expired(); });
    }

    // Throws the first failure, when everyone was called.
    void Call(Args... args) const {
        std::exception_ptr error;
        for (const auto& called : Current()) {
            try {
                if (const auto listener = called.lock()) (*listener)(args...);
            } catch (...) {
                if (!error) error = std::current_exception();
            }
        }
        if (error) std::rethrow_exception(error);
    }

private:
    std::vector<std::weak_ptr<Listener>> Current() const {
        const std::lock_guard lock(mutex);
        return listeners;
    }

    mutable std::mutex mutex;
    std::vector<std::weak_ptr<Listener>> listeners;
};

}  // namespace engine

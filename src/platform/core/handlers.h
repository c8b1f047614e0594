#pragma once

#include "engine/core/listeners.h"

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace platform {

template <typename Signature>
class Handlers;

// An event of the platform. Its handlers are called in the order in which they came; they may come and go
// from any thread. Unlike with engine::Listeners, the first one that fails ends the dispatch.
template <typename Result, typename... Args>
class Handlers<Result(Args...)> {
public:
    struct Handler {
        std::function<Result(Args...)> call;
        std::string name;
    };

    // The name tells the log whose handler takes the time: "AnalyticsHub.OnChangeConsent".
    engine::Subscription Add(std::function<Result(Args...)> call, std::string name = "") {
        auto added = std::make_shared<Handler>(Handler{std::move(call), std::move(name)});
        const std::lock_guard lock(mutex);
        std::erase_if(handlers, [](const auto& old) { return old.expired(); });
        if (added->call) handlers.push_back(added);
        return engine::Subscription(std::move(added));
    }

    // For a dispatch that takes time. One that has left meanwhile is empty.
    std::vector<std::weak_ptr<Handler>> Current() const {
        const std::lock_guard lock(mutex);
        return handlers;
    }

    void Call(Args... args) const {
        for (const auto& current : Current()) {
            if (const auto handler = current.lock()) handler->call(args...);
        }
    }

private:
    mutable std::mutex mutex;
    std::vector<std::weak_ptr<Handler>> handlers;
};

}  // namespace platform

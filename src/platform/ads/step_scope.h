#pragma once

#include "platform/core/module_guard.h"

#include <functional>
#include <memory>

namespace platform::promotion {

// Steps for later that belong to a unit, a load or a show, and must not outlive it: they are dropped when the
// scope goes or begins anew. What one fails with is logged.
class StepScope {
public:
    template <typename Step>
    auto Bind(Step step) const {
        return [alive = std::weak_ptr(token), step](const auto&... args) {
            if (!alive.expired()) ModuleGuard("StepScope.Step", [&] { step(args...); });
        };
    }
    // Through the mediation's executor.
    void Post(std::function<void()> step) const;
    void NextFrame(std::function<void()> step) const;
    // Of game time.
    void After(double seconds, std::function<void()> step) const;

    void Renew() { token = std::make_shared<char>(); }

private:
    std::shared_ptr<char> token = std::make_shared<char>();
};

// Seconds since the ads were first used. Unlike game time it runs on while an ad covers the game.
double RealTime();

}  // namespace platform::promotion

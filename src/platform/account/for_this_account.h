#pragma once

#include "engine/core/tasks/completion_source.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/guard.h"
#include "platform/account/ostrane_helper.h"

namespace platform {

namespace detail {

template <typename T>
engine::Task<> TellEnd(engine::Task<T>& flow, engine::CompletionSource<bool> ended) {
    co_await engine::detail::Settle(flow);
    ended.SetResult(true);
}

}  // namespace detail

// A flow for the account that the player has now. Once another one has taken its place, the flow ends
// wherever it waits, be it for a reply, an animation or the player, and whoever awaits it gets `otherwise`.
// Requests end by themselves; this is for what goes on after other waits, and for what a screen awaits.
//
//     return ForThisAccount(JoinInternal(user), JoinResultType::FailInitialize);
template <typename T>
engine::Task<T> ForThisAccount(engine::Task<T> flow, T otherwise = foundation::detail::FailureValue<T>()) {
    const engine::CancellationToken account = OstraneHelper::AccountToken();
    try {
        engine::Task<T> running = std::move(flow);
        const engine::CompletionSource<bool> ended;
        const engine::Task<> following = detail::TellEnd(running, ended);
        co_await ended.Completion(account);
        co_return running.Result();
    } catch (const engine::TaskCancelled&) {
        if (!account.IsCancelled()) throw;
    }
    co_return otherwise;
}

inline engine::Task<> ForThisAccount(engine::Task<> flow) {
    const auto toItsEnd = [](engine::Task<> running) -> engine::Task<bool> {
        co_await running;
        co_return true;
    };
    co_await ForThisAccount(toItsEnd(std::move(flow)), false);
}

}  // namespace platform

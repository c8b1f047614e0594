#pragma once

#include "engine/core/stack_trace.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/for_this_account.h"

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

// What the operations of the team module have in common.

namespace services::team {

// Like foundation::Guard, but without its warning about slow calls: these wait for servers. It keeps `steps`
// to their end, so they may be a lambda that captures.
template <typename Result>
engine::Task<Result> Guarded(std::string name, std::function<engine::Task<Result>()> steps, Result failure) {
    try {
        co_return co_await steps();
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (...) {
        foundation::QorviLogger::LogWarning(name + ": " + engine::Describe(std::current_exception()));
    }
    co_return failure;
}

// The same, and the steps go on to their end when the caller doesn't: a popup that closes must not leave the
// player half in a team. They end with his account, which gives the failure too.
template <typename Result>
engine::Task<Result> RunToItsEnd(std::string name, std::function<engine::Task<Result>()> steps,
                                 Result failure) {
    return engine::WithCancellation(
        platform::ForThisAccount(Guarded(std::move(name), std::move(steps), failure), failure), {},
        foundation::ApplicationScope());
}

template <typename Result>
engine::Task<> WithoutResult(engine::Task<Result> task) {
    co_await task;
}

// For what nobody waits for. It ends with the account too.
template <typename Result>
void Start(engine::Task<Result> task) {
    foundation::ApplicationScope().Run(platform::ForThisAccount(WithoutResult(std::move(task))));
}

// False when that many seconds of scaled time have passed first.
engine::Task<bool> WaitAtMost(double seconds, std::function<bool()> condition);

// Reports each argument, given as name and text, that is empty: the prefix, then "teamId is null or empty".
// True when none is.
bool CheckGiven(std::string_view prefix,
                std::initializer_list<std::pair<std::string_view, std::string_view>> arguments);

bool IsBlank(std::string_view text);
constexpr std::string_view TrueOrFalse(bool flag) {
    return flag ? "True" : "False";
}

}  // namespace services::team

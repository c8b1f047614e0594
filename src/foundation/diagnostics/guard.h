#pragma once

#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/constants.h"
#include "foundation/diagnostics/qorvi_time.h"
#include "foundation/diagnostics/result.h"

#include <string>
#include <string_view>
#include <type_traits>

namespace foundation {

// Whose operation is guarded: it decides how a failure and a slow call are logged.
enum class CodeFamily { Game, Platform, Utility };

namespace detail {

void LogFailure(CodeFamily family, std::string_view operation, const std::exception_ptr& error);
void LogIfSlow(CodeFamily family, std::string_view operation, double start);

template <typename T>
using GuardedResult = std::conditional_t<std::is_void_v<T>, int, T>;

template <typename T>
inline constexpr bool isTask = false;
template <typename T>
inline constexpr bool isTask<engine::Task<T>> = true;

template <typename T>
inline constexpr bool isResult = false;
template <typename T>
inline constexpr bool isResult<QorviResult<T>> = true;

template <typename T>
GuardedResult<T> FailureValue() {
    static_assert(!std::is_enum_v<T>, "name the failure value: an enumeration's first is often Success");
    if constexpr (std::is_void_v<T> || std::is_same_v<T, int>) {
        return QorviConstants::Fail;
    } else if constexpr (std::is_same_v<T, float>) {
        return static_cast<float>(QorviConstants::Fail);
    } else if constexpr (isResult<T>) {
        return QorviResult<>::Failure();
    } else {
        return T{};
    }
}

}  // namespace detail

// Runs an operation that can fail (reading, parsing, network, listeners, hooks of the engine, screens) so
// that its failure does not reach the caller: it is logged once, and the caller gets `failureValue`. That is,
// unless he names one, the default of the result type: a failure for a QorviResult, QorviConstants::Fail for
// an int and for operations without a result. For an enumeration he must name it. Warns when the call took
// too long. A cancellation is no failure: it passes on.
//
//     return Guard("LoadRanking", [&] { return Parse(text); });
//     return Guard("Join", [&] { return Join(team); }, JoinResult::Fail);
template <CodeFamily family = CodeFamily::Game, typename Operation,
          typename Result = std::invoke_result_t<Operation>>
detail::GuardedResult<Result> Guard(
    std::string_view name, Operation&& operation,
    detail::GuardedResult<Result> failureValue = detail::FailureValue<Result>()) {
    static_assert(!detail::isTask<Result>, "hand over the task itself, so that it is guarded to its end");
    const double start = QorviTime::UnscaledTime();
    try {
        if constexpr (std::is_void_v<Result>) {
            operation();
            detail::LogIfSlow(family, name, start);
            return QorviConstants::Success;
        } else {
            Result result = operation();
            detail::LogIfSlow(family, name, start);
            return result;
        }
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (...) {
        detail::LogFailure(family, name, std::current_exception());
    }
    detail::LogIfSlow(family, name, start);
    return failureValue;
}

// The same for an operation that takes time, from now to its end.
//
//     return Guard("ShowReward", ShowRewardInternal(reward));
template <CodeFamily family = CodeFamily::Game, typename T>
engine::Task<detail::GuardedResult<T>> Guard(
    std::string name, engine::Task<T> operation,
    detail::GuardedResult<T> failureValue = detail::FailureValue<T>()) {
    const double start = QorviTime::UnscaledTime();
    try {
        if constexpr (std::is_void_v<T>) {
            co_await operation;
            detail::LogIfSlow(family, name, start);
            co_return QorviConstants::Success;
        } else {
            T result = co_await operation;
            detail::LogIfSlow(family, name, start);
            co_return result;
        }
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (...) {
        detail::LogFailure(family, name, std::current_exception());
    }
    detail::LogIfSlow(family, name, start);
    co_return failureValue;
}

}  // namespace foundation

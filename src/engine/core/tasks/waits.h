#pragma once

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/completion_source.h"
#include "engine/core/tasks/task_scope.h"

#include <memory>
#include <optional>
#include <tuple>
#include <vector>

namespace engine {

// A token that is cancelled after that many seconds of scaled time, or with its parent. Not any more once the
// deadline itself is gone.
class Deadline {
public:
    explicit Deadline(double seconds, const CancellationToken& parent = {});

    CancellationToken Token() const { return source->Token(); }

private:
    std::shared_ptr<CancellationSource> source;
    Task<> timer;
};

namespace detail {

// Waits for its end, and leaves result or failure in it.
template <typename T>
Task<> Settle(Task<T>& task) {
    struct Ending : decltype(task.operator co_await()) {
        void await_resume() const {}
    };
    co_await Ending{task.operator co_await()};
}

template <typename T>
struct KeptTask {
    Task<T> task;
    CompletionSource<bool> ended;
};

template <typename T>
Task<> Keep(std::shared_ptr<KeptTask<T>> kept) {
    co_await Settle(kept->task);
    // With nobody left to take the failure, the keeper logs it.
    if (kept.use_count() == 1) static_cast<void>(kept->task.Result());
    kept->ended.SetResult(true);
}

Task<> RunOnPool(std::function<void()> work);

}  // namespace detail

// Like WaitAll of plain tasks, with the results in the order of the tasks.
template <typename T>
Task<std::vector<T>> WaitAll(std::vector<Task<T>> tasks) {
    for (Task<T>& task : tasks)
        co_await detail::Settle(task);
    std::vector<T> results;
    for (Task<T>& task : tasks)
        results.push_back(task.Result());
    co_return results;
}

// auto [ranking, table] = co_await WaitAll(GetRanking(), GetTable());
template <typename... T>
Task<std::tuple<T...>> WaitAll(Task<T>... tasks) {
    (co_await detail::Settle(tasks), ...);
    co_return std::tuple<T...>{tasks.Result()...};
}

// Waits for a task that must not be stopped halfway, such as a request. When the token is cancelled the wait
// throws TaskCancelled, and the task runs on in `keeper`.
template <typename T>
Task<T> WithCancellation(Task<T> task, CancellationToken token, TaskScope& keeper) {
    const auto kept = std::make_shared<detail::KeptTask<T>>();
    kept->task = std::move(task);
    keeper.Run(detail::Keep(kept));
    co_await kept->ended.Completion(token);
    co_return kept->task.Result();
}

// The same for at most that many seconds of scaled time. Gives nothing when they ran out; for a task without
// a result, false.
template <typename T>
auto WithTimeout(Task<T> task, double seconds, TaskScope& keeper, CancellationToken token = {})
    -> Task<std::conditional_t<std::is_void_v<T>, bool, std::optional<T>>> {
    const Deadline deadline(seconds, token);
    try {
        Task<T> waiting = WithCancellation(std::move(task), deadline.Token(), keeper);
        if constexpr (std::is_void_v<T>) {
            co_await waiting;
            co_return true;
        } else {
            co_return co_await waiting;
        }
    } catch (const TaskCancelled&) {
        if (token.IsCancelled() || !deadline.Token().IsCancelled()) throw;
    }
    co_return std::conditional_t<std::is_void_v<T>, bool, std::optional<T>>();
}

// Does the work on another thread and goes on in a later frame with its result or failure. The work runs to
// its end even when the task does not, so it must own what it touches. On a virtual clock it always takes one
// frame.
template <typename Work, typename Result = std::invoke_result_t<Work&>>
Task<Result> RunOnPool(Work work) {
    const auto shared = std::make_shared<Work>(std::move(work));
    if constexpr (std::is_void_v<Result>) {
        co_await detail::RunOnPool([shared] { (*shared)(); });
    } else {
        const auto result = std::make_shared<std::optional<Result>>();
        co_await detail::RunOnPool([shared, result] { result->emplace((*shared)()); });
        co_return std::move(**result);
    }
}

// Unlike NextFrame it never goes on in this frame, so that a routine that begins with a touch counts no
// frame's time twice.
inline WaitUntil FrameAfterThis() {
    return WaitUntil(
        [now = FrameLoop::Current().FrameCount()] { return FrameLoop::Current().FrameCount() != now; });
}

}  // namespace engine

#pragma once

#include "board/model/grid/tile_lock.h"
#include "engine/core/tasks/task_scope.h"

#include <concepts>
#include <type_traits>
#include <utility>
#include <vector>

namespace board {

namespace detail {

// What a coroutine got as a parameter lives until somebody drops its task; what it took over goes when it
// ends, also when it fails. What it waits for goes first: it may use what is held.

template <typename Held>
engine::Task<> WaitHolding(engine::Task<> rest, Held held) {
    [[maybe_unused]] const Held taken = std::move(held);
    engine::Task<> waiting = std::move(rest);
    co_await waiting;
}

// Runs `next` and keeps what it holds until its own task has ended.
template <typename Next>
engine::Task<> Continue(Next next) {
    if constexpr (std::is_void_v<std::invoke_result_t<Next&>>) {
        next();
        return {};
    } else {
        engine::Task<> rest = next();
        if (rest.IsDone()) return rest;
        return WaitHolding(std::move(rest), std::move(next));
    }
}

template <typename Next>
engine::Task<> WaitThen(engine::Task<> first, Next next) {
    Next taken = std::move(next);
    engine::Task<> waiting = std::move(first);
    co_await waiting;
    engine::Task<> rest = Continue(std::move(taken));
    co_await rest;
}

}  // namespace detail

// Goes on with `next` when `first` has ended: at once, without a coroutine, when there is nothing to wait
// for.
//
// An empty Task is one that is done. Operations of the board return one whenever no animation holds them, so
// that a play without a screen runs as plain calls. They are plain functions that end with
//
//     return Then(view->OnMove(from, to), [lock = TileLock(to)] { ... });
//
// What the continuation holds is released when it is done, and also when the wait fails or is cancelled: then
// `next` does not run.
template <typename Next>
engine::Task<> Then(engine::Task<> first, Next next) {
    if (!first.IsDone()) return detail::WaitThen(std::move(first), std::move(next));
    if (first.Error()) return first;
    return detail::Continue(std::move(next));
}

// Keeps the tile locked until the task has ended, well or not. The tile is to be looked at again afterwards.
inline engine::Task<> LockWhile(Tile& tile, TileLock::Kind kind, engine::Task<> task) {
    if (task.IsDone()) {
        tile.SetChecked(true);
        return task;
    }
    return Then(std::move(task), [lock = TileLock(tile, kind)] {});
}

// The same for an animation that `show` starts: the view finds the tile locked.
template <std::invocable Show>
engine::Task<> LockWhile(Tile& tile, TileLock::Kind kind, Show show) {
    TileLock lock(tile, kind);
    engine::Task<> showing = show();
    return Then(std::move(showing), [lock = std::move(lock)] {});
}

// Tasks that run side by side. Those that are done already cost nothing.
class TaskGroup {
public:
    void Add(engine::Task<> task) {
        if (!task.IsDone() || task.Error()) tasks.push_back(std::move(task));
    }
    // Ends with the last of them; fails with the first failure.
    engine::Task<> End() {
        if (tasks.empty()) return {};
        return engine::WaitAll(std::move(tasks));
    }

private:
    std::vector<engine::Task<>> tasks;
};

}  // namespace board

/*
 * Advances coroutines by hand. Copies of a Routine share one coroutine frame, which MoveNext
 * resumes up to its next yield. RoutineStack puts a yielded routine on top of the one that yielded
 * it, so the inner one finishes first. Waiting for seconds is left to the caller of Step.
 */
#include "platform/tasks/routine.h"

namespace platform {
namespace {

using RoutineFrame = std::coroutine_handle<Routine::promise_type>;

Routine AwaitRequest(WebRequestEnumerator request) {
    while (request.MoveNext())
        co_yield {};
}

}  // namespace

Routine Routine::promise_type::get_return_object() {
    Routine routine;
    routine.frame.reset(this, [](promise_type* promise) { RoutineFrame::from_promise(*promise).destroy(); });
    return routine;
}

bool Routine::MoveNext() const {
    // Its own step may drop the last other copy.
    const auto alive = frame;
    if (!alive) return false;
    const auto handle = RoutineFrame::from_promise(*alive);
    if (handle.done()) return false;
    alive->current = {};
    handle.resume();
    // The exchange makes a failure surface once; later calls find the coroutine done and return
    // false.
    if (alive->error) std::rethrow_exception(std::exchange(alive->error, nullptr));
    return !handle.done();
}

const Yield& Routine::Current() const {
    return frame->current;
}

const Yield* RoutineStack::Step() {
    // A copy, since Follow may make `entries` reallocate.
    const Routine top = entries.back().routine;
    if (!top.MoveNext()) {
        entries.pop_back();
        return nullptr;
    }
    Follow(top.Current());
    return &top.Current();
}

void RoutineStack::Follow(const Yield& yielded) {
    if (const auto* source = std::get_if<std::shared_ptr<IEnumerable>>(&yielded)) {
        if (*source) entries.push_back({(*source)->GetEnumerator(), *source});
    } else if (const auto* inner = std::get_if<Routine>(&yielded)) {
        if (*inner && *inner != entries.back().routine) entries.push_back({*inner});
    } else if (const auto* request = std::get_if<WebRequestEnumerator>(&yielded)) {
        entries.push_back({AwaitRequest(*request)});
    }
}

}  // namespace platform

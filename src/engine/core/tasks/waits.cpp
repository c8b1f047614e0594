/*
 * Implements timed cancellation and pool work that is awaited by polling its future once a frame.
 */
#include "engine/core/tasks/waits.h"

#include "engine/core/tasks/thread_pool.h"

namespace engine {
namespace {

// Shares ownership of the source, so it exists whenever the delay ends.
Task<> CancelAfter(double seconds, std::shared_ptr<CancellationSource> source) {
    co_await Delay(seconds);
    source->Cancel();
}

}  // namespace

Deadline::Deadline(double seconds, const CancellationToken& parent)
    : source(std::make_shared<CancellationSource>(parent)), timer(CancelAfter(seconds, source)) {}

Task<> detail::RunOnPool(std::function<void()> work) {
    constexpr size_t mostThreads = 8;
    static ThreadPool pool(mostThreads);
    std::future<void> done = pool.Add(std::move(work));
    // Virtual frames take no time, so how many pass meanwhile would be chance.
    if (FrameLoop::Current().IsVirtual()) done.wait();
    // Checks after the wait, so even finished work takes one frame.
    do {
        co_await NextFrame();
    } while (done.wait_for(std::chrono::seconds(0)) != std::future_status::ready);
    // Rethrows what the work threw.
    done.get();
}

}  // namespace engine

/*
 * Runs queued jobs on threads that are started on demand. Add queues a job and wakes a thread,
 * Serve loops over NextJob, and failures travel through the future.
 */
#include "engine/core/tasks/thread_pool.h"

namespace engine {

ThreadPool::~ThreadPool() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    changed.notify_all();
    threads.clear();
}

std::future<void> ThreadPool::Add(std::function<void()> work) {
    const std::lock_guard lock(mutex);
    std::future<void> done = jobs.emplace_back(std::move(work)).get_future();
    // One idle thread and two queued jobs start another thread, up to the limit.
    if (jobs.size() > idle && threads.size() < mostThreads) threads.emplace_back([this] { Serve(); });
    changed.notify_one();
    return done;
}

void ThreadPool::Serve() {
    while (auto job = NextJob())
        (*job)();
}

std::optional<std::packaged_task<void()>> ThreadPool::NextJob() {
    std::unique_lock lock(mutex);
    ++idle;
    changed.wait(lock, [this] { return isEnding || !jobs.empty(); });
    --idle;
    // Empty here means ending, so queued jobs are finished first.
    if (jobs.empty()) return std::nullopt;
    auto job = std::move(jobs.front());
    jobs.pop_front();
    return job;
}

}  // namespace engine

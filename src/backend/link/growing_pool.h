#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>

#include <httplib.h>

namespace backend {

// The HTTP library gives each connection a thread, also those that only wait. This one makes a thread when a
// connection would have to wait for one, so that a server has room for many and is still quick to start.
class GrowingPool final : public httplib::TaskQueue {
public:
    explicit GrowingPool(size_t mostThreads) : mostThreads(mostThreads) {}

    void enqueue(std::function<void()> job) override {
        {
            const std::lock_guard lock(mutex);
            jobs.push_back(std::move(job));
            if (jobs.size() > idleThreads && threads.size() < mostThreads)
                threads.emplace_back([this] { Work(); });
        }
        changed.notify_one();
    }
    void shutdown() override {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        changed.notify_all();
        threads.clear();
    }

private:
    void Work() {
        std::unique_lock lock(mutex);
        while (true) {
            ++idleThreads;
            changed.wait(lock, [this] { return !jobs.empty() || isEnding; });
            --idleThreads;
            if (jobs.empty()) return;
            const std::function<void()> job = std::move(jobs.front());
            jobs.pop_front();
            lock.unlock();
            job();
            lock.lock();
        }
    }

    const size_t mostThreads;
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::function<void()>> jobs;
    size_t idleThreads = 0;
    bool isEnding = false;
    std::vector<std::jthread> threads;
};

}  // namespace backend

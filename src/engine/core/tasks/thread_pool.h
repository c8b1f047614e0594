#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

namespace engine {

// Makes threads as they are needed, since much of the work only waits. Its end waits for the work that was
// handed in: it may be a file that is being saved.
class ThreadPool {
public:
    explicit ThreadPool(size_t mostThreads) : mostThreads(mostThreads) {}
    ThreadPool(const ThreadPool&) = delete;
    ThreadPool& operator=(const ThreadPool&) = delete;
    ~ThreadPool();

    std::future<void> Add(std::function<void()> work);

private:
    void Serve();
    std::optional<std::packaged_task<void()>> NextJob();

    const size_t mostThreads;
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::packaged_task<void()>> jobs;
    size_t idle = 0;
    bool isEnding = false;
    std::vector<std::jthread> threads;
};

}  // namespace engine

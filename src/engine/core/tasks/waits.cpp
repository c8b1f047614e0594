#include "engine/core/tasks/waits.h"

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

namespace engine {
namespace {

// Makes threads as they are needed, since much of the work only waits for the network. The program's end
// waits for the work that was handed in: it may be a file that is being saved.
class ThreadPool {
public:
    ~ThreadPool() {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        changed.notify_all();
        threads.clear();
    }

    std::future<void> Add(std::function<void()> work) {
        const std::lock_guard lock(mutex);
        std::future<void> done = jobs.emplace_back(std::move(work)).get_future();
        if (jobs.size() > idle && threads.size() < mostThreads) threads.emplace_back([this] { Serve(); });
        changed.notify_one();
        return done;
    }

private:
    static constexpr size_t mostThreads = 8;

    void Serve() {
        while (auto job = NextJob())
            (*job)();
    }

    std::optional<std::packaged_task<void()>> NextJob() {
        std::unique_lock lock(mutex);
        ++idle;
        changed.wait(lock, [this] { return isEnding || !jobs.empty(); });
        --idle;
        if (jobs.empty()) return std::nullopt;
        auto job = std::move(jobs.front());
        jobs.pop_front();
        return job;
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::packaged_task<void()>> jobs;
    size_t idle = 0;
    bool isEnding = false;
    std::vector<std::jthread> threads;
};

Task<> CancelAfter(double seconds, std::shared_ptr<CancellationSource> source) {
    co_await Delay(seconds);
    source->Cancel();
}

}  // namespace

Deadline::Deadline(double seconds, const CancellationToken& parent)
    : source(std::make_shared<CancellationSource>(parent)), timer(CancelAfter(seconds, source)) {}

Task<> detail::RunOnPool(std::function<void()> work) {
    static ThreadPool pool;
    std::future<void> done = pool.Add(std::move(work));
    // Virtual frames take no time, so how many pass meanwhile would be chance.
    if (FrameLoop::Current().IsVirtual()) done.wait();
    do {
        co_await NextFrame();
    } while (done.wait_for(std::chrono::seconds(0)) != std::future_status::ready);
    done.get();
}

}  // namespace engine

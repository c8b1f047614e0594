/*
 * Spreads an index loop over the calling thread and a few kept workers. ParallelFor builds a
 * Batches on its own stack; every thread that runs it claims ranges from one atomic counter until
 * they run out. BatchWorkers offers it to sleeping threads under a mutex, and the caller works
 * too, then waits for the helpers before the failure is rethrown.
 */
#include "engine/core/tasks/parallel_for.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {
namespace {

// One call's work. Any number of threads may run it at a time.
class Batches {
public:
    Batches(size_t count, size_t batchSize, const std::function<void(size_t)>& body)
        : count(count), batchSize(batchSize), body(body) {}

    // Until none is left to take.
    void Run() {
        try {
            // With count 10 and batchSize 4 the claims are 0, 4 and 8; the last covers 8 and 9,
            // and 12 ends the loop.
            for (size_t first; (first = next.fetch_add(batchSize)) < count;) {
                for (size_t index = first; index < std::min(first + batchSize, count); ++index)
                    body(index);
            }
        } catch (...) {
            // A failing thread takes no more batches, while others go on. The exchange lets one
            // thread alone write the error.
            if (!hasFailed.exchange(true)) error = std::current_exception();
        }
    }
    // When nobody runs them any more.
    void ThrowIfFailed() const {
        if (error) std::rethrow_exception(error);
    }

private:
    const size_t count, batchSize;
    const std::function<void(size_t)>& body;
    std::atomic<size_t> next = 0;
    std::atomic<bool> hasFailed = false;
    std::exception_ptr error;
};

class BatchWorkers {
public:
    BatchWorkers() {
        constexpr unsigned mostWorkers = 3;
        // A count of 0 (unknown) or 1 gives one worker, 8 gives three: the caller is the remaining
        // thread.
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, mostWorkers + 1) - 1;
        while (threads.size() < count)
            threads.emplace_back([this] { Serve(); });
    }
    ~BatchWorkers() {
        Change([&] { isEnding = true; });
        for (std::thread& thread : threads)
            thread.join();
    }

    void Share(Batches& batches) {
        // Also covers a body that calls ParallelFor itself.
        if (isTaken.exchange(true)) return batches.Run();
        Change([&] { offered = &batches; });
        batches.Run();
        std::unique_lock lock(mutex);
        // Those that have not woken by now are not waited for.
        offered = nullptr;
        // The batches live in the caller's frame, so no helper may still be inside Run on return.
        done.wait(lock, [&] { return helping == 0; });
        isTaken = false;
    }

private:
    void Change(const std::function<void()>& change) {
        const std::lock_guard lock(mutex);
        change();
        changed.notify_all();
    }

    void Serve() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [&] { return offered || isEnding; });
            if (isEnding) return;
            Batches& batches = *offered;
            ++helping;
            lock.unlock();
            batches.Run();
            lock.lock();
            // Otherwise this worker would take the same offer again.
            offered = nullptr;
            if (--helping == 0) done.notify_one();
        }
    }

    std::atomic<bool> isTaken = false;
    std::mutex mutex;
    std::condition_variable changed, done;
    Batches* offered = nullptr;
    int helping = 0;
    bool isEnding = false;
    std::vector<std::thread> threads;
};

}  // namespace

void ParallelFor(size_t count, size_t batchSize, const std::function<void(size_t)>& body) {
    // A batch size of 0 becomes 1, or the counter would never advance.
    Batches batches(count, std::clamp<size_t>(batchSize, 1, std::max<size_t>(count, 1)), body);
    if (count <= batchSize) {
        batches.Run();
    } else {
        static BatchWorkers workers;
        workers.Share(batches);
    }
    batches.ThrowIfFailed();
}

}  // namespace engine

#include "engine/core/tasks/task_scope.h"

#include "engine/core/console.h"

#include <algorithm>

namespace engine {

Task<> WaitAll(std::vector<Task<>> tasks) {
    std::exception_ptr firstError;
    for (Task<>& task : tasks) {
        try {
            co_await task;
        } catch (...) {
            if (!firstError) firstError = std::current_exception();
        }
    }
    if (firstError) std::rethrow_exception(firstError);
}

Task<> TaskScope::LogFailure(Task<> task, std::string scope) {
    try {
        // A parameter would live until the scope is swept, and with it all that the task holds.
        Task<> running = std::move(task);
        co_await running;
    } catch (const TaskCancelled&) {
        // Whoever cancelled it knows.
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Error, "A task of " + scope + " failed: " + error.what());
    } catch (...) {
        Console::Write(ConsoleEntry::Error, "A task of " + scope + " failed without saying why");
    }
}

void TaskScope::Run(Task<> task) {
    if (cancellation.IsCancelled()) return;
    if (tasks.size() >= sweepAt) {
        std::erase_if(tasks, [](const Task<>& running) { return running.IsDone(); });
        sweepAt = std::max<size_t>(16, tasks.size() * 2);
    }
    tasks.push_back(LogFailure(std::move(task), name));
}

int TaskScope::RunningCount() const {
    return static_cast<int>(std::ranges::count_if(tasks, [](const Task<>& task) { return !task.IsDone(); }));
}

void TaskScope::End() {
    cancellation.Cancel();
    // Ending one may run code that looks at the scope again, so it leaves the list first.
    while (!tasks.empty()) {
        const Task<> last = std::move(tasks.back());
        tasks.pop_back();
    }
}

}  // namespace engine

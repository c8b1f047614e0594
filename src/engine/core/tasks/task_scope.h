#pragma once

#include "engine/core/tasks/task.h"

#include <string>
#include <type_traits>
#include <vector>

namespace engine {

// Waits for all of them, then throws the first failure, if there was one.
Task<> WaitAll(std::vector<Task<>> tasks);

// Holds the tasks that nobody awaits: those of a play, of a screen, of the application. Logs what one fails
// with. Ending the scope cancels its token, then ends whatever still runs, before the things that the tasks
// touch go away: declare the scope after them.
class TaskScope {
public:
    explicit TaskScope(std::string name) : name(std::move(name)) {}
    TaskScope(const TaskScope&) = delete;
    TaskScope& operator=(const TaskScope&) = delete;
    ~TaskScope() { End(); }

    // A task handed over after the end is ended at once.
    void Run(Task<> task);
    template <typename T>
    requires(!std::is_void_v<T>) void Run(Task<T> task) { Run(IgnoreResult(std::move(task))); }

    CancellationToken Token() const { return cancellation.Token(); }
    int RunningCount() const;
    void End();

private:
    template <typename T>
    static Task<> IgnoreResult(Task<T> task) {
        co_await task;
    }
    static Task<> LogFailure(Task<> task, std::string scope);

    std::string name;
    CancellationSource cancellation;
    std::vector<Task<>> tasks;
    size_t sweepAt = 16;
};

}  // namespace engine

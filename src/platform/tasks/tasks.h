#pragma once

#include "platform/core/handlers.h"
#include "platform/tasks/routine.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>

namespace platform {

// Work that is started once and says when it is done.
class ITask {
public:
    virtual ~ITask() = default;
    virtual Handlers<void()>& OnComplete() = 0;
    virtual bool IsDone() const = 0;
    virtual void Execute() = 0;
    virtual std::string ToString() const;
};

// Stays undone when its action fails.
class FuncTask final : public ITask {
public:
    explicit FuncTask(std::function<void()> func) : func(std::move(func)) {}

    Handlers<void()>& OnComplete() override { return onComplete; }
    bool IsDone() const override { return isDone; }
    void Execute() override;

private:
    std::function<void()> func;
    Handlers<void()> onComplete;
    bool isDone = false;
};

// Executes a task and waits until it is done.
class EnumerableTask final : public IEnumerable {
public:
    explicit EnumerableTask(std::shared_ptr<ITask> task) : task(std::move(task)) {}

    Routine GetEnumerator() override;
    std::string ToString() const { return task->ToString(); }

private:
    std::shared_ptr<ITask> task;
};

// One routine with those that it yields.
class SingleTask final : public IEnumerable {
public:
    explicit SingleTask(Routine routine) : enumerator(std::move(routine)) {}

    Handlers<void()>& OnComplete() { return onComplete; }
    Routine GetEnumerator() override;

private:
    Routine enumerator;
    Handlers<void()> onComplete;
};

// A set of routines. A run uses up what was registered.
class Tasks : public IEnumerable {
public:
    // What is absent is logged as an error and left out.
    void Add(std::shared_ptr<ITask> task);
    void Add(std::shared_ptr<IEnumerable> enumerable);
    void Add(Routine routine);

    int RegisteredTasks() const { return static_cast<int>(registeredEnumerators.size()); }
    bool IsRunning() const { return isRunning; }
    Handlers<void()>& OnComplete() { return onComplete; }

protected:
    std::deque<Routine> registeredEnumerators;
    bool isRunning = false;
    Handlers<void()> onComplete;
};

// One after another, also those that are added during the run.
class SerialTasks final : public Tasks {
public:
    Routine GetEnumerator() override;
};

// In turns, one step of one routine at a time. Those that are added during the run wait for the next.
class ParallelTasks final : public Tasks {
public:
    Routine GetEnumerator() override;
};

// The enumerable's routine, which keeps it alive.
Routine RoutineOf(std::shared_ptr<IEnumerable> enumerable);

}  // namespace platform

/*
 * Builds larger routines out of smaller ones. A task, an enumerable or a routine added to a set
 * ends up as a Routine in one queue. Running the set steps them through RoutineStacks and yields
 * after each step, so the holder sets the pace. Those yields are empty, so a wait for seconds
 * inside a set counts as one step.
 */
#include "platform/tasks/tasks.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "platform/core/module_guard.h"

#include <stdexcept>
#include <vector>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Console;
using engine::ConsoleEntry;

template <typename T>
bool IsPresent(const T& argument, const char* name) {
    return ModuleGuard("Tasks.Add", [&] {
        if (!argument) throw std::invalid_argument(fmt::format("the {} is absent", name));
        return true;
    });
}

}  // namespace

std::string ITask::ToString() const {
    return engine::NameOf(typeid(*this));
}

void FuncTask::Execute() {
    ModuleGuard("FuncTask.Execute", [this] {
        func();
        // Set before the handlers run, so they see a finished task, and a throw from one of them
        // can't leave it undone.
        isDone = true;
        onComplete.Call();
    });
}

Routine EnumerableTask::GetEnumerator() {
    // Runs at the first MoveNext, not when the routine is made. A task that finishes inside
    // Execute costs no yield.
    task->Execute();
    while (!task->IsDone())
        co_yield {};
}

Routine SingleTask::GetEnumerator() {
    for (RoutineStack stack(enumerator); !stack.IsEmpty();) {
        stack.Step();
        // Also yields after the step that ends the routine. One with a single yield takes two
        // steps, and onComplete is called in the third MoveNext.
        co_yield {};
    }
    onComplete.Call();
}

void Tasks::Add(std::shared_ptr<ITask> task) {
    if (IsPresent(task, "task")) Add(std::make_shared<EnumerableTask>(std::move(task)));
}

void Tasks::Add(std::shared_ptr<IEnumerable> enumerable) {
    if (!IsPresent(enumerable, "enumerable")) return;
    const auto* const set = dynamic_cast<const Tasks*>(enumerable.get());
    // An empty set is reported but still added.
    if (set && set->RegisteredTasks() == 0)
        Console::Write(ConsoleEntry::Error, "Avoid to Register zero size tasks");
    Add(RoutineOf(std::move(enumerable)));
}

void Tasks::Add(Routine routine) {
    if (IsPresent(routine, "routine")) registeredEnumerators.push_back(std::move(routine));
}

Routine SerialTasks::GetEnumerator() {
    isRunning = true;
    Console::Write(ConsoleEntry::Log,
                   fmt::format("Serialized Tasks Started, number of tasks: {}", RegisteredTasks()));
    while (!registeredEnumerators.empty()) {
        for (RoutineStack stack(registeredEnumerators.front()); !stack.IsEmpty();) {
            stack.Step();
            co_yield {};
        }
        // Removed only when it has ended, so RegisteredTasks counts the running one too.
        registeredEnumerators.pop_front();
    }
    // Cleared before onComplete, so a handler finds the set idle.
    isRunning = false;
    Console::Write(ConsoleEntry::Log, "All Serialized Tasks Ended");
    onComplete.Call();
}

Routine ParallelTasks::GetEnumerator() {
    isRunning = true;
    std::vector<RoutineStack> listOfStacks(registeredEnumerators.begin(), registeredEnumerators.end());
    registeredEnumerators.clear();
    Console::Write(ConsoleEntry::Log,
                   fmt::format("Parallel Tasks Started, number of tasks: {}", listOfStacks.size()));
    while (!listOfStacks.empty()) {
        for (RoutineStack& stack : listOfStacks) {
            // With three routines, each moves on at every third MoveNext.
            stack.Step();
            co_yield {};
        }
        // Ended stacks go only after a full round: erasing inside the loop would upset its
        // iterators, and Step must not meet an empty stack.
        std::erase_if(listOfStacks, [](const RoutineStack& stack) { return stack.IsEmpty(); });
    }
    Console::Write(ConsoleEntry::Log, "All Parallel Tasks Ended");
    isRunning = false;
    onComplete.Call();
}

Routine RoutineOf(std::shared_ptr<IEnumerable> enumerable) {
    const Routine routine = enumerable->GetEnumerator();
    while (routine.MoveNext())
        co_yield routine.Current();
}

}  // namespace platform

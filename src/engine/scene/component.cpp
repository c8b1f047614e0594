/*
 * Runs the life of a component and the routines tied to it. Refresh combines the component's flags
 * with the state of its object and calls WhenEnabled or WhenDisabled only when the result differs
 * from the last one. Components waiting to start or settle are queued in the scene as plain
 * pointers.
 */
#include "engine/scene/component.h"

#include "engine/core/console.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"

#include <algorithm>
#include <exception>

#include <fmt/format.h>

namespace engine {

struct Component::Routines {
    struct Entry {
        RoutineId id;
        std::unique_ptr<TaskScope> scope;
    };
    std::vector<Entry> running;
    RoutineId lastId = 0;
};

Component::Component() = default;
Component::~Component() = default;

Scene& Component::GetScene() const {
    return object->GetScene();
}

void Component::SetEnabled(bool newEnabled) {
    enabled = newEnabled;
    Refresh();
}

bool Component::IsActive() const {
    return enabled && !destroyed && object->IsActive();
}

void Component::Refresh() {
    const bool now = created && IsActive();
    if (now == active) return;
    // Stored before the hook runs, so that a hook that calls SetEnabled compares with the new
    // state.
    active = now;
    if (!active) {
        Notify(&Component::WhenDisabled);
        return;
    }
    if (!started) GetScene().starting.push_back(this);
    Notify(&Component::WhenEnabled);
}

void Component::Notify(void (Component::*hook)()) {
    try {
        (this->*hook)();
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Error, fmt::format("{} failed: {}", object->FullName(), error.what()));
    }
}

void Component::AskToSettle() {
    if (settling || destroyed) return;
    settling = true;
    GetScene().settling.push_back(this);
}

void Component::Create() {
    if (created || destroyed) return;
    created = true;
    Notify(&Component::WhenCreated);
}

// Being marked as destroyed makes IsActive false, so Refresh sends WhenDisabled first if it was
// active. WhenDestroyed follows once the routines are stopped, and only if WhenCreated was due
// before.
void Component::End() {
    if (destroyed) return;
    destroyed = true;
    Refresh();
    StopRoutines();
    if (created) Notify(&Component::WhenDestroyed);
    EndLife();
}

void Component::Destroy() {
    if (destroyed) return;
    End();
    auto& siblings = object->components;
    // Searched after End, since its hooks may have changed the list. The scene then takes the
    // component over, as this method is still running on it.
    const auto place =
        std::ranges::find(siblings, this, [](const auto& component) { return component.get(); });
    if (place == siblings.end()) return;
    GetScene().Bury(std::move(*place));
    siblings.erase(place);
}

// Each routine gets a scope of its own, so that it can be ended alone. Ids count up from 1, and 0
// means that nothing was started. Finished entries are dropped at the next start.
RoutineId Component::StartRoutine(Task<> routine) {
    if (!object->IsActive()) return 0;
    if (!routines) routines = std::make_unique<Routines>();
    std::erase_if(routines->running, [](const auto& entry) { return entry.scope->RunningCount() == 0; });
    const RoutineId id = ++routines->lastId;
    auto scope = std::make_unique<TaskScope>(object->Name());
    scope->Run(std::move(routine));
    routines->running.push_back({id, std::move(scope)});
    return id;
}

void Component::StopRoutine(RoutineId routine) {
    if (!routines) return;
    // Taken out first: the clean-up of a routine may start or stop others.
    const auto place = std::ranges::find(routines->running, routine, &Routines::Entry::id);
    if (place == routines->running.end()) return;
    const auto stopped = std::move(place->scope);
    routines->running.erase(place);
}

void Component::StopRoutines() {
    // The list is emptied before the scopes are destroyed, so clean-up that starts or stops
    // routines meets a list that is not being torn down.
    if (routines) const auto stopped = std::exchange(routines->running, {});
}

bool Component::IsRunning(RoutineId routine) const {
    return routines && std::ranges::any_of(routines->running, [&](const auto& entry) {
               return entry.id == routine && entry.scope->RunningCount() > 0;
           });
}

bool Component::Call(std::string_view operation, std::string_view argument) {
    Fields fields;
    fields.called = operation;
    fields.argument = argument;
    Describe(fields);
    return fields.wasCalled;
}

}  // namespace engine

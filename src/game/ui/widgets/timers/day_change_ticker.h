#pragma once

#include "engine/core/date_time.h"
#include "foundation/core/subject_manager.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/scene/singleton_component.h"

#include <functional>

namespace game::RegulatEventInvoker {

class IDayChangedEvent : public foundation::SubjectEvent<IDayChangedEvent> {
public:
    virtual void OnDayChanged() = 0;
};

// Looks at the local date of the trusted time once a second, and tells its listeners when that is another
// than before, or known for the first time: once, however many days have passed, and whichever way.
class Worker final : public foundation::SingletonComponent<Worker> {
public:
    static void AddEvent(foundation::ISubjectEvent& handler) {
        Instance().subject.SubscribeSubjects(handler);
    }
    static void RemoveEvent(foundation::ISubjectEvent& handler) {
        Instance().subject.UnsubscribeSubjects(handler);
    }

    void Begin();
    void InvokeEvent();

    // A listener that fails is logged, and the others are still told.
    template <typename Event>
    void InvokeSubject(const std::function<void(Event&)>& invokeAction) {
        if (!invokeAction) return;
        for (Event& listener : subject.GetSubject<Event>())
            foundation::Guard("InvokeSubject", [&] { invokeAction(listener); });
    }

    foundation::SubjectManager& Subject() { return subject; }
    // Local; zero until there is a trusted time.
    engine::DateTime LastTime() const { return lastTime; }
    void SetLastTime(engine::DateTime time) { lastTime = time; }

private:
    engine::Task<> LookEverySecond();

    foundation::SubjectManager subject;
    engine::DateTime lastTime;
};

}  // namespace game::RegulatEventInvoker

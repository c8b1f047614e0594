#include "foundation/core/subject_manager.h"

#include <algorithm>

namespace foundation {

void SubjectManager::SubscribeSubjects(ISubjectEvent& handler) {
    for (const auto* subscriber = handler.interfaces; subscriber; subscriber = subscriber->next)
        Subscribe(*subscriber);
}

void SubjectManager::UnsubscribeSubjects(ISubjectEvent& handler) {
    for (const auto* subscriber = handler.interfaces; subscriber; subscriber = subscriber->next)
        Unsubscribe(*subscriber);
}

void SubjectManager::Subscribe(const ISubjectEvent::Interface& subscriber) {
    std::vector<void*>& handlers = subjects[subscriber.event].handlers;
    if (std::ranges::find(handlers, subscriber.handler) == handlers.end())
        handlers.push_back(subscriber.handler);
}

void SubjectManager::Unsubscribe(const ISubjectEvent::Interface& subscriber) {
    const auto found = subjects.find(subscriber.event);
    if (found == subjects.end()) return;
    detail::SubscriberList& list = found->second;
    if (list.deliveries > 0) {
        std::ranges::replace(list.handlers, subscriber.handler, nullptr);
    } else {
        std::erase(list.handlers, subscriber.handler);
    }
}

}  // namespace foundation

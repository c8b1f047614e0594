#include "foundation/core/subject_manager.h"

#include <algorithm>

namespace foundation {

void detail::SubscriberList::Remove(void* handler) {
    if (deliveries > 0) {
        std::ranges::replace(handlers, handler, nullptr);
    } else {
        std::erase(handlers, handler);
    }
}

ISubjectEvent::Interface::~Interface() {
    for (const auto& list : joined)
        list->Remove(handler);
}

SubjectManager::~SubjectManager() {
    for (const auto& [event, list] : subjects)
        std::ranges::fill(list->handlers, nullptr);
}

void SubjectManager::SubscribeSubjects(ISubjectEvent& handler) {
    for (auto* subscriber = handler.interfaces; subscriber; subscriber = subscriber->next)
        Subscribe(*subscriber);
}

void SubjectManager::UnsubscribeSubjects(ISubjectEvent& handler) {
    for (auto* subscriber = handler.interfaces; subscriber; subscriber = subscriber->next)
        Unsubscribe(*subscriber);
}

void SubjectManager::Subscribe(ISubjectEvent::Interface& subscriber) {
    std::shared_ptr<detail::SubscriberList>& list = subjects[subscriber.event];
    if (!list) list = std::make_shared<detail::SubscriberList>();
    if (std::ranges::find(subscriber.joined, list) != subscriber.joined.end()) return;
    // One who listens to play after play must not gather the lists of all that have ended.
    std::erase_if(subscriber.joined, [&](const auto& old) {
        return std::ranges::find(old->handlers, subscriber.handler) == old->handlers.end();
    });
    subscriber.joined.push_back(list);
    list->handlers.push_back(subscriber.handler);
}

void SubjectManager::Unsubscribe(ISubjectEvent::Interface& subscriber) {
    const auto found = subjects.find(subscriber.event);
    if (found == subjects.end()) return;
    found->second->Remove(subscriber.handler);
    std::erase(subscriber.joined, found->second);
}

}  // namespace foundation

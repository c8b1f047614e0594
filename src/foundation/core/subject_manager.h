#pragma once

#include <cstddef>
#include <iterator>
#include <unordered_map>
#include <vector>

namespace foundation {

// What every subscriber of an event bus is: an object that knows its event interfaces.
class ISubjectEvent {
public:
    ISubjectEvent() = default;
    // A copy has interfaces of its own.
    ISubjectEvent(const ISubjectEvent&) {}
    ISubjectEvent& operator=(const ISubjectEvent&) { return *this; }
    virtual ~ISubjectEvent() = default;

private:
    friend class SubjectManager;
    template <typename Event>
    friend class SubjectEvent;

    struct Interface {
        const void* event;
        void* handler;
        Interface* next;
    };
    Interface* interfaces = nullptr;
};

// Makes an interface an event:
//
//     class IHitEvent : public SubjectEvent<IHitEvent> {
//     public:
//         virtual void OnHit(Tile& tile) = 0;
//     };
template <typename Event>
class SubjectEvent : public virtual ISubjectEvent {
public:
    SubjectEvent() : own{&id, this, interfaces} { interfaces = &own; }
    SubjectEvent(const SubjectEvent&) : SubjectEvent() {}
    SubjectEvent& operator=(const SubjectEvent&) { return *this; }

private:
    friend class SubjectManager;
    template <typename Other>
    friend class Subscribers;

    // Only its address counts.
    static inline char id = 0;

    Interface own;
};

namespace detail {

struct SubscriberList {
    // Null where someone left while the others were being called.
    std::vector<void*> handlers;
    int deliveries = 0;
};

}  // namespace detail

// Those who hear of an event, in the order in which they subscribed. Who leaves while they are called is not
// called any more; who joins meanwhile is called from the next time on.
template <typename Event>
class Subscribers {
public:
    explicit Subscribers(detail::SubscriberList* list) : list(list) {
        if (list) ++list->deliveries;
    }
    Subscribers(const Subscribers&) = delete;
    Subscribers& operator=(const Subscribers&) = delete;
    ~Subscribers() {
        if (list && --list->deliveries == 0) std::erase(list->handlers, nullptr);
    }

    class Iterator {
    public:
        Iterator(const detail::SubscriberList* list, size_t end) : list(list), end(end) { SkipGaps(); }

        Event& operator*() const {
            return static_cast<Event&>(*static_cast<SubjectEvent<Event>*>(list->handlers[index]));
        }
        Iterator& operator++() {
            ++index;
            SkipGaps();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return index == end; }

    private:
        void SkipGaps() {
            while (index < end && !list->handlers[index])
                ++index;
        }

        const detail::SubscriberList* list;
        size_t index = 0;
        size_t end;
    };

    Iterator begin() const { return Iterator(list, list ? list->handlers.size() : 0); }
    std::default_sentinel_t end() const { return {}; }

private:
    detail::SubscriberList* list;
};

// An event bus. Its owner hands it to those who publish and those who subscribe. To publish:
//
//     for (IHitEvent& subscriber : subjects.GetSubject<IHitEvent>()) subscriber.OnHit(tile);
//
// The bus owns nobody: a subscriber leaves before it goes, unless nothing is published after it. For one
// thread.
class SubjectManager {
public:
    SubjectManager() = default;
    SubjectManager(const SubjectManager&) = delete;
    SubjectManager& operator=(const SubjectManager&) = delete;

    template <typename Event>
    Subscribers<Event> GetSubject() {
        const auto found = subjects.find(&SubjectEvent<Event>::id);
        return Subscribers<Event>(found == subjects.end() ? nullptr : &found->second);
    }

    // To every event that the handler has an interface for. Subscribing again changes nothing.
    void SubscribeSubjects(ISubjectEvent& handler);
    void UnsubscribeSubjects(ISubjectEvent& handler);

    // To one event alone.
    template <typename Event>
    void SubscribeSubjectSpecific(Event& handler) {
        Subscribe(static_cast<SubjectEvent<Event>&>(handler).own);
    }
    template <typename Event>
    void UnsubscribeSubjectSpecific(Event& handler) {
        Unsubscribe(static_cast<SubjectEvent<Event>&>(handler).own);
    }

private:
    void Subscribe(const ISubjectEvent::Interface& subscriber);
    void Unsubscribe(const ISubjectEvent::Interface& subscriber);

    std::unordered_map<const void*, detail::SubscriberList> subjects;
};

}  // namespace foundation

#pragma once

#include <cstddef>
#include <iterator>
#include <memory>
#include <unordered_map>
#include <vector>

namespace foundation {

namespace detail {

// Shared by the bus, its subscribers and the deliveries under way, which may end in any order.
struct SubscriberList {
    void Remove(void* handler);

    // Null where someone left while the others were being called.
    std::vector<void*> handlers;
    int deliveries = 0;
};

}  // namespace detail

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
        ~Interface();

        const void* event;
        void* handler;
        Interface* next;
        std::vector<std::shared_ptr<detail::SubscriberList>> joined{};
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

// Those who hear of an event, in the order in which they subscribed. Who leaves while they are called is not
// called any more; who joins meanwhile is called from the next time on.
template <typename Event>
class Subscribers {
public:
    explicit Subscribers(std::shared_ptr<detail::SubscriberList> subscribers) : list(std::move(subscribers)) {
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

    Iterator begin() const { return Iterator(list.get(), list ? list->handlers.size() : 0); }
    std::default_sentinel_t end() const { return {}; }

private:
    std::shared_ptr<detail::SubscriberList> list;
};

// An event bus. Its owner hands it to those who publish and those who subscribe. To publish:
//
//     for (IHitEvent& subscriber : subjects.GetSubject<IHitEvent>()) subscriber.OnHit(tile);
//
// The bus owns nobody. A subscriber that goes leaves by itself, and a bus that goes ends its deliveries. For
// one thread.
class SubjectManager {
public:
    SubjectManager() = default;
    SubjectManager(const SubjectManager&) = delete;
    SubjectManager& operator=(const SubjectManager&) = delete;
    ~SubjectManager();

    template <typename Event>
    Subscribers<Event> GetSubject() {
        const auto found = subjects.find(&SubjectEvent<Event>::id);
        return Subscribers<Event>(found == subjects.end() ? nullptr : found->second);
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
    void Subscribe(ISubjectEvent::Interface& subscriber);
    void Unsubscribe(ISubjectEvent::Interface& subscriber);

    std::unordered_map<const void*, std::shared_ptr<detail::SubscriberList>> subjects;
};

}  // namespace foundation

#include "foundation/core/subject_manager.h"

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include <gtest/gtest.h>

namespace foundation {
namespace {

class IHitEvent : public SubjectEvent<IHitEvent> {
public:
    virtual void OnHit(int damage) = 0;
};

class IShuffleEvent : public SubjectEvent<IShuffleEvent> {
public:
    virtual void OnShuffle() = 0;
};

// An event that brings another one along.
class IForcedShuffleEvent : public IShuffleEvent, public SubjectEvent<IForcedShuffleEvent> {
public:
    virtual void OnForcedShuffle() = 0;
};

class Counter {
public:
    virtual ~Counter() = default;
    int count = 0;
};

class Mission : public Counter, public IHitEvent, public IForcedShuffleEvent {
public:
    void OnHit(int damage) override { count += damage; }
    void OnShuffle() override { count += 100; }
    void OnForcedShuffle() override { count += 1000; }
};

class Listener : public IHitEvent {
public:
    Listener(std::string name, std::string& log) : name(std::move(name)), log(log) {}
    void OnHit(int) override {
        log += name;
        if (then) then();
    }

    std::string name;
    std::string& log;
    std::function<void()> then;
};

class SubjectManagerTest : public testing::Test {
protected:
    std::string Hit() {
        log.clear();
        for (IHitEvent& subscriber : subjects.GetSubject<IHitEvent>())
            subscriber.OnHit(1);
        return log;
    }

    std::string log;
    Listener a{"a", log}, b{"b", log}, c{"c", log}, d{"d", log};
    SubjectManager subjects;
};

TEST_F(SubjectManagerTest, FindsSubscribersByEveryEventInterfaceTheyHave) {
    Mission original;
    original.count = 5;
    Mission mission = original;
    ISubjectEvent& handler = mission;
    subjects.SubscribeSubjects(handler);
    subjects.SubscribeSubjects(handler);
    Hit();
    EXPECT_EQ(mission.count, 6);
    for (IShuffleEvent& subscriber : subjects.GetSubject<IShuffleEvent>())
        subscriber.OnShuffle();
    for (IForcedShuffleEvent& subscriber : subjects.GetSubject<IForcedShuffleEvent>())
        subscriber.OnForcedShuffle();
    EXPECT_EQ(mission.count, 1106);
    EXPECT_EQ(original.count, 5);

    subjects.UnsubscribeSubjectSpecific<IShuffleEvent>(mission);
    for (IShuffleEvent& subscriber : subjects.GetSubject<IShuffleEvent>())
        subscriber.OnShuffle();
    Hit();
    EXPECT_EQ(mission.count, 1107);
    subjects.UnsubscribeSubjects(handler);
    Hit();
    EXPECT_EQ(mission.count, 1107);
}

TEST_F(SubjectManagerTest, MayChangeWhileItDelivers) {
    for (Listener* listener : {&a, &b, &c})
        subjects.SubscribeSubjectSpecific<IHitEvent>(*listener);
    auto shortLived = std::make_unique<Listener>("x", log);
    subjects.SubscribeSubjects(*shortLived);
    b.then = [&] {
        subjects.UnsubscribeSubjects(a);
        subjects.UnsubscribeSubjects(b);
        if (shortLived) subjects.UnsubscribeSubjects(*shortLived);
        shortLived.reset();
        subjects.SubscribeSubjects(d);
    };
    EXPECT_EQ(Hit(), "abc");
    EXPECT_EQ(Hit(), "cd");
    subjects.SubscribeSubjects(a);
    EXPECT_EQ(Hit(), "cda");
}

TEST_F(SubjectManagerTest, ASubscriberThatGoesLeavesEveryBus) {
    SubjectManager other;
    auto before = std::make_unique<Listener>("x", log);
    auto meanwhile = std::make_unique<Listener>("y", log);
    for (Listener* listener : {before.get(), &a, meanwhile.get(), &b})
        subjects.SubscribeSubjects(*listener);
    other.SubscribeSubjects(*before);
    before.reset();
    a.then = [&] { meanwhile.reset(); };
    EXPECT_EQ(Hit(), "ab");
    for (IHitEvent& subscriber : other.GetSubject<IHitEvent>())
        subscriber.OnHit(1);
    EXPECT_EQ(log, "ab");
}

TEST_F(SubjectManagerTest, ASubscriberMayEndTheBus) {
    auto bus = std::make_unique<SubjectManager>();
    bus->SubscribeSubjects(a);
    bus->SubscribeSubjects(b);
    a.then = [&] { bus.reset(); };
    for (IHitEvent& subscriber : bus->GetSubject<IHitEvent>())
        subscriber.OnHit(1);
    EXPECT_EQ(log, "a");
    subjects.SubscribeSubjects(b);
    EXPECT_EQ(Hit(), "b");
}

TEST_F(SubjectManagerTest, AnEventMayCauseTheSameEvent) {
    for (Listener* listener : {&a, &b, &c})
        subjects.SubscribeSubjects(*listener);
    a.then = [&] {
        a.then = nullptr;
        for (IHitEvent& subscriber : subjects.GetSubject<IHitEvent>())
            subscriber.OnHit(1);
        subjects.UnsubscribeSubjects(b);
    };
    EXPECT_EQ(Hit(), "aabcc");
}

TEST_F(SubjectManagerTest, AFailingSubscriberEndsThatDeliveryOnly) {
    subjects.SubscribeSubjects(a);
    subjects.SubscribeSubjects(b);
    a.then = [&] {
        subjects.UnsubscribeSubjects(a);
        throw std::runtime_error("out of flour");
    };
    EXPECT_THROW(Hit(), std::runtime_error);
    EXPECT_EQ(Hit(), "b");
}

}  // namespace
}  // namespace foundation

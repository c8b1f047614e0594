/*
 * Times one publish: the loop walks the manager's subscribers of one interface and makes a virtual
 * call on each.
 */
#include "foundation/core/subject_manager.h"

#include <array>

#include <benchmark/benchmark.h>

namespace foundation {
namespace {

class IHitEvent : public SubjectEvent<IHitEvent> {
public:
    virtual void OnHit(int damage) = 0;
};

class Mission : public IHitEvent {
public:
    // The total passes through DoNotOptimize, or the compiler could drop the subtraction as
    // unused.
    void OnHit(int damage) override { benchmark::DoNotOptimize(left -= damage); }

private:
    int left = 0;
};

// One event to 10 subscribers.
void PublishEvent(benchmark::State& state) {
    // Declared before the manager, so the subscribers outlive it.
    std::array<Mission, 10> missions;
    SubjectManager subjects;
    for (Mission& mission : missions)
        subjects.SubscribeSubjects(mission);
    for (auto _ : state) {
        for (IHitEvent& subscriber : subjects.GetSubject<IHitEvent>())
            subscriber.OnHit(1);
    }
}
BENCHMARK(PublishEvent);

}  // namespace
}  // namespace foundation

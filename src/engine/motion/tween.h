#pragma once

#include "engine/core/frame_loop.h"
#include "engine/motion/tween_state.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

// Things that change smoothly over time. Making a tween starts it: it first runs in the tween phase of this
// frame (made later in the frame, of the next), and reads its start value then. Of two tweens that change the
// same thing, the later one wins.

namespace engine {

class TweenWait;

// A handle to a running tween; copies are the same tween, and it runs on without any. Set it up before it
// first runs.
class Tween {
public:
    // No tween: as if it had ended.
    Tween() = default;
    explicit Tween(std::shared_ptr<detail::TweenState> state);

    Tween& SetEase(Easing easing);
    Tween& SetEase(Ease ease, double overshoot, double period = 0);
    Tween& SetDelay(double seconds);
    Tween& SetLoops(int count, LoopType type = LoopType::Restart);
    Tween& SetId(TweenId id);
    // The object that it changes. When that is gone or back in its pool, the tween ends without a word.
    Tween& SetTarget(SceneObject& object);
    // Runs by the clock's time, so that a changed time scale leaves it alone.
    Tween& SetUnscaled();
    // After each step.
    Tween& OnUpdate(std::function<void()> action);
    Tween& OnComplete(std::function<void()> action);

    bool IsActive() const;
    // Stops where it is. Nobody is called back.
    void Kill();
    // Jumps to the end; an endless one, to the end of the round that it is in.
    void Complete(Callbacks callbacks = Callbacks::Run);

    // co_await tween; goes on in the first task phase after it ended in any way. None of these fails. When
    // the token is cancelled they go on at once, and the tween
    TweenWait OrLeaveRunning(CancellationToken token) const;  // runs on,
    TweenWait OrComplete(CancellationToken token) const;      // jumps to its end and calls back,
    TweenWait OrStop(CancellationToken token) const;          // or stops where it is.
    auto operator co_await() const -> TweenWait;
    // The same for an operation that returns a task without being a coroutine.
    Task<> AsTask() const;

protected:
    friend class TweenWait;
    friend class Sequence;
    std::shared_ptr<detail::TweenState> state;
};

// Tweens, pauses and calls on one time line. An ease set on it goes to those of its tweens that have none of
// their own. An empty one ends when it first runs.
class Sequence : public Tween {
public:
    Sequence();

    // After everything so far.
    Sequence& Append(Tween tween);
    Sequence& AppendInterval(double seconds);
    Sequence& AppendCallback(std::function<void()> action);
    // Together with what was appended last.
    Sequence& Join(Tween tween);
    // At that many seconds from the start.
    Sequence& Insert(double at, Tween tween);
    Sequence& InsertCallback(double at, std::function<void()> action);

private:
    detail::SequenceState& Line();
};

// See Tween.
class TweenWait final : public detail::FrameWaiter {
public:
    enum class WhenCancelled { LeaveRunning, Complete, Stop };

    TweenWait(Tween tween, WhenCancelled whenCancelled, CancellationToken token)
        : FrameWaiter(std::move(token)), tween(std::move(tween)), whenCancelled(whenCancelled) {}

    bool await_ready() const { return !tween.IsActive() || IsCancelled(); }
    void await_resume();

private:
    bool IsOver(const FrameLoop&) override { return !tween.IsActive(); }

    Tween tween;
    WhenCancelled whenCancelled;
};

// Runs the tweens of a frame loop. One is current at a time, the one made last; the static operations mean
// that one.
class Tweens {
public:
    explicit Tweens(FrameLoop& loop = FrameLoop::Current());
    Tweens(const Tweens&) = delete;
    Tweens& operator=(const Tweens&) = delete;
    ~Tweens();

    // By name, also those that stand in a sequence; the rest of the sequence goes on.
    static bool IsRunning(const TweenId& id);
    static void Kill(const TweenId& id);
    static void Complete(const TweenId& id, Callbacks callbacks = Callbacks::Run);
    // Everything that changes the object.
    static void KillTarget(const SceneObject& object);

    int RunningCount() const;

private:
    friend class Tween;

    static Tweens& Current();
    void Add(std::shared_ptr<detail::TweenState> tween) { running.push_back(std::move(tween)); }
    void Update();
    void Step(detail::TweenState& tween);
    // Every running tween, and those inside of sequences.
    static void VisitAll(const std::function<void(detail::TweenState&)>& visitor);

    FrameLoop& loop;
    Tweens* outer;
    std::vector<std::shared_ptr<detail::TweenState>> running;
    std::vector<std::shared_ptr<detail::TweenState>> leaving;
    FrameSubscription subscription;
};

// Changes anything that can be read and written.
template <typename Read, typename Write, typename Course>
Tween TweenAlong(Read read, Write write, Course course, double seconds) {
    auto state = std::make_shared<detail::ValueTween<Read, Write, Course>>(std::move(read), std::move(write),
                                                                           std::move(course));
    state->duration = seconds;
    return Tween(std::move(state));
}

template <typename Value, typename Read, typename Write>
Tween TweenTo(Read read, Write write, Value end, double seconds) {
    const auto straight = [end](Value start) {
        return [start, end](double part) { return start + (end - start) * part; };
    };
    return TweenAlong(std::move(read), std::move(write), straight, seconds);
}

// Counts from one number to another: a score, the fill of a gauge.
template <typename Write>
Tween TweenNumber(double from, double to, double seconds, Write write) {
    return TweenTo([from] { return from; }, std::move(write), to, seconds);
}

}  // namespace engine

/*
 * Steps tweens once a frame and lets callers set them up, wait for them and end them. Making a
 * tween registers its shared state with the current Tweens object; the handles write to that state
 * or ask it. In the tween phase Update moves each state that stands on its own by the frame's
 * time, then drops the ended ones and those that a sequence took in. A sequence moves its own
 * tweens, so isInSequence keeps the list from stepping them a second time.
 */
#include "engine/motion/tween.h"

#include "engine/core/console.h"
#include "engine/scene/scene_object.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

// The constructor puts the new object here and the destructor puts `outer` back, so nested Tweens
// must go in the reverse order of their making.
Tweens* current = nullptr;

Task<> Finish(Tween tween) {
    co_await tween;
}

}  // namespace

Tween::Tween(std::shared_ptr<detail::TweenState> state) : state(std::move(state)) {
    // The parameter of the same name was moved from and is null by now.
    Tweens::Current().Add(this->state);
}

Tween& Tween::SetEase(Easing easing) {
    state->easing = std::move(easing);
    return *this;
}

Tween& Tween::SetEase(Ease ease, double overshoot, double period) {
    return SetEase(Easing(ease, overshoot, period));
}

Tween& Tween::SetDelay(double seconds) {
    state->delay = seconds;
    return *this;
}

Tween& Tween::SetLoops(int count, LoopType type) {
    state->loops = count;
    state->loopType = type;
    return *this;
}

Tween& Tween::SetId(TweenId id) {
    state->id = std::move(id);
    return *this;
}

Tween& Tween::SetTarget(SceneObject& object) {
    state->target.emplace(object);
    return *this;
}

Tween& Tween::SetUnscaled() {
    state->isUnscaled = true;
    return *this;
}

Tween& Tween::OnUpdate(std::function<void()> action) {
    state->onUpdate = std::move(action);
    return *this;
}

Tween& Tween::OnComplete(std::function<void()> action) {
    state->onComplete = std::move(action);
    return *this;
}

bool Tween::IsActive() const {
    return state && state->IsActive();
}

void Tween::Kill() {
    if (state) state->End();
}

void Tween::Complete(Callbacks callbacks) {
    // A callback may let go of this handle.
    if (const auto completed = state) completed->Complete(callbacks);
}

TweenWait Tween::OrLeaveRunning(CancellationToken token) const {
    return TweenWait(*this, TweenWait::WhenCancelled::LeaveRunning, std::move(token));
}

TweenWait Tween::OrComplete(CancellationToken token) const {
    return TweenWait(*this, TweenWait::WhenCancelled::Complete, std::move(token));
}

TweenWait Tween::OrStop(CancellationToken token) const {
    return TweenWait(*this, TweenWait::WhenCancelled::Stop, std::move(token));
}

auto Tween::operator co_await() const -> TweenWait {
    return OrLeaveRunning({});
}

Task<> Tween::AsTask() const {
    return Finish(*this);
}

void TweenWait::await_resume() {
    // Still active: the wait was cancelled.
    if (!tween.IsActive()) return;
    if (whenCancelled == WhenCancelled::Complete) tween.Complete();
    if (whenCancelled == WhenCancelled::Stop) tween.Kill();
}

Sequence::Sequence() : Tween(std::make_shared<detail::SequenceState>()) {}

detail::SequenceState& Sequence::Line() {
    return static_cast<detail::SequenceState&>(*state);
}

Sequence& Sequence::Append(Tween tween) {
    // A sequence's duration is its end so far: after a tween of 2 seconds and a pause of 1, the
    // next one starts at 3.
    return Insert(state->duration, std::move(tween));
}

Sequence& Sequence::AppendInterval(double seconds) {
    auto pause = std::make_shared<detail::PauseState>();
    pause->duration = seconds;
    Line().Insert(state->duration, std::move(pause));
    return *this;
}

Sequence& Sequence::AppendCallback(std::function<void()> action) {
    return InsertCallback(state->duration, std::move(action));
}

Sequence& Sequence::Join(Tween tween) {
    return Insert(Line().LastStart(), std::move(tween));
}

Sequence& Sequence::Insert(double at, Tween tween) {
    // A tween that has ended already is left out. An active one stays in the running list until
    // the next Update, which drops it without releasing its callbacks, as the sequence still needs
    // them.
    if (tween.IsActive()) Line().Insert(at, std::move(tween.state));
    return *this;
}

Sequence& Sequence::InsertCallback(double at, std::function<void()> action) {
    // A call is a pause of no length whose onComplete runs when the line reaches it. The sequence
    // alone holds it; it is not added to Tweens.
    auto call = std::make_shared<detail::PauseState>();
    call->onComplete = std::move(action);
    Line().Insert(at, std::move(call));
    return *this;
}

Tweens::Tweens(FrameLoop& loop) : loop(loop), outer(current) {
    current = this;
    // A busy board has about as many.
    running.reserve(200);
    leaving.reserve(200);
    subscription = loop.On(FramePhase::Tweens, [this] { Update(); });
}

Tweens::~Tweens() {
    for (size_t i = 0; i < running.size(); ++i) {
        running[i]->End();
        running[i]->Release();
    }
    current = outer;
}

Tweens& Tweens::Current() {
    if (!current) throw std::logic_error("no tweens can run: there is no Tweens object");
    return *current;
}

// Scenes that go after their tweens may still ask to end them.
bool Tweens::IsRunning(const TweenId& id) {
    bool isRunning = false;
    // Unnamed tweens all have equal ids, so without IsGiven an empty id would match each of them.
    VisitAll([&](detail::TweenState& tween) { isRunning |= id.IsGiven() && tween.id == id; });
    return isRunning;
}

void Tweens::Kill(const TweenId& id) {
    VisitAll([&](detail::TweenState& tween) {
        if (id.IsGiven() && tween.id == id) tween.End();
    });
}

void Tweens::Complete(const TweenId& id, Callbacks callbacks) {
    VisitAll([&](detail::TweenState& tween) {
        if (id.IsGiven() && tween.id == id) tween.Complete(callbacks);
    });
}

void Tweens::KillTarget(const SceneObject& object) {
    VisitAll([&](detail::TweenState& tween) {
        if (tween.target && tween.target->Get() == &object) tween.End();
    });
}

// By index and up to the length at the start: whatever is called may start tweens.
void Tweens::VisitAll(const std::function<void(detail::TweenState&)>& visitor) {
    if (!current) return;
    const auto& running = current->running;
    const size_t count = running.size();
    for (size_t i = 0; i < count; ++i) {
        detail::TweenState& tween = *running[i];
        // Those in a sequence are reached through the sequence's own Visit; taking them here as
        // well would visit them twice.
        if (tween.IsActive() && !tween.isInSequence) tween.Visit(visitor);
    }
}

int Tweens::RunningCount() const {
    return static_cast<int>(std::ranges::count_if(
        running, [](const auto& tween) { return tween->IsActive() && !tween->isInSequence; }));
}

// Callbacks may end any tween and start others, which run from the next frame on; the list shrinks at the end
// only.
void Tweens::Update() {
    const size_t count = running.size();
    for (size_t i = 0; i < count; ++i)
        Step(*running[i]);

    const auto stays = [](const auto& tween) { return tween->IsActive() && !tween->isInSequence; };
    // Stable, so that the order of making is kept: of two tweens that change the same thing, the
    // later must go on writing last.
    const auto firstLeaving = std::stable_partition(running.begin(), running.end(), stays);
    // Moved out first, because letting go of callbacks may destroy what they hold, and that code
    // may change the running list.
    leaving.assign(std::make_move_iterator(firstLeaving), std::make_move_iterator(running.end()));
    running.erase(firstLeaving, running.end());
    for (const auto& tween : leaving) {
        if (!tween->isInSequence) tween->Release();
    }
    leaving.clear();
}

void Tweens::Step(detail::TweenState& tween) {
    if (!tween.IsActive() || tween.isInSequence) return;
    const double delta = tween.isUnscaled ? loop.UnscaledDeltaTime() : loop.DeltaTime();
    try {
        // Errors of callbacks are reported inside MoveTo. Those of reading or writing the value
        // arrive here, and would otherwise keep the tweens behind this one from their step.
        tween.MoveTo(tween.Time() + delta, Callbacks::Run);
        // MoveTo stops the time exactly at the total: a tween of 1 second at 0.9 that gets 0.2
        // more stands at 1, not 1.1, and ends.
        if (tween.Time() >= tween.TotalDuration()) tween.End();
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Error, std::string("A tween ended with an error: ") + error.what());
        tween.End();
    }
}

}  // namespace engine

/*
 * Turns a tween's time into what it shows at that moment. MoveTo takes an absolute time, begins
 * the tween once its delay is over, walks through the rounds in between, shows the moment within
 * the round and then calls back. A sequence shows a moment by moving its items to their share of
 * it, forwards in GoOn and backwards in GoBack. Items that are over are marked but not ended,
 * since a later round may move them back.
 */
#include "engine/motion/tween_state.h"

#include "engine/core/console.h"
#include "engine/scene/scene_object.h"

#include <algorithm>
#include <cassert>
#include <limits>
#include <utility>

namespace engine::detail {
namespace {
// Summed frame times miss round numbers by a hair; nothing should come a frame late for that.
constexpr double hair = 1e-9;

// A failing callback is reported and keeps nothing from going on: the next one may release what the board
// waits for.
void Call(const std::function<void()>& callback) {
    try {
        if (callback) callback();
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Error, std::string("A tween's callback failed: ") + error.what());
    }
}

}  // namespace

double TweenState::TotalDuration() const {
    // The delay counts once: 1 second of delay and 3 rounds of 2 make 7. An endless tween of no
    // length counts as one round, so it can end.
    if (loops == endlessly && duration > 0) return std::numeric_limits<double>::infinity();
    return delay + duration * std::max(loops, 1);
}

void TweenState::MoveTo(double seconds, Callbacks callbacks) {
    if (target && !target->Get()) return End();

    const double total = TotalDuration();
    time = seconds + hair >= total ? total : seconds;
    if (!hasBegun) {
        if (time < delay) return;
        hasBegun = true;
        Begin();
    }
    const double played = std::max(time - delay, 0.0);
    const double rounds = duration > 0 ? played / duration : 0;
    // With no delay and 3 rounds of 2 seconds, time 5 gives 2.5 rounds, so round 2. Time 6 gives
    // 3, which is held at 2, so that the end of the last round is shown.
    const int current = loops == endlessly
                            ? static_cast<int>(rounds)
                            : std::min(static_cast<int>(rounds + hair), std::max(loops, 1) - 1);
    // A long frame may jump over the end of a round. Each such round is played out with its calls
    // before the next is shown from its start; in a restart loop that takes a sequence's items
    // back, so that they can run again.
    while (round < current && IsActive()) {
        ShowInRound(duration, callbacks);
        ++round;
        ShowInRound(0, Callbacks::Skip);
    }
    while (round > current) {
        ShowInRound(0, Callbacks::Skip);
        --round;
        ShowInRound(duration, Callbacks::Skip);
    }
    if (IsActive()) ShowInRound(std::clamp(played - round * duration, 0.0, duration), callbacks);

    if (callbacks == Callbacks::Skip) return;
    if (IsActive()) Call(onUpdate);
    if (!IsActive() || time < total) return;
    // Makes a Complete from within onComplete do nothing. The old value comes back afterwards, as
    // a tween in a looping sequence can finish again in a later round.
    const bool wasFinishing = std::exchange(isFinishing, true);
    Call(onComplete);
    isFinishing = wasFinishing;
}

void TweenState::ShowInRound(double seconds, Callbacks callbacks) {
    const bool isWayBack = loopType == LoopType::Yoyo && round % 2 == 1;
    Show(isWayBack ? duration - seconds : seconds, callbacks);
}

void TweenState::Complete(Callbacks callbacks) {
    if (hasEnded || std::exchange(isFinishing, true)) return;
    // `round` counts from 0: in the third round it is 2, and 3 loops make the total finite.
    if (loops == endlessly) loops = round + 1;
    MoveTo(TotalDuration(), callbacks);
    End();
}

void TweenState::Release() {
    onUpdate = nullptr;
    onComplete = nullptr;
}

void SequenceState::Insert(double at, std::shared_ptr<TweenState> tween) {
    assert(!HasBegun() && "a sequence is complete before it first runs");
    const double end = at + tween->TotalDuration();
    assert(end < std::numeric_limits<double>::infinity() && "an endless tween has no place in a sequence");
    tween->isInSequence = true;
    lastStart = at;
    duration = std::max(duration, end);
    // upper_bound puts an item behind those with the same start, so they run in the order of
    // insertion.
    const auto place = std::ranges::upper_bound(items, at, {}, &Item::start);
    items.insert(place, Item{at, std::move(tween)});
}

void SequenceState::End() {
    TweenState::End();
    for (Item& item : items)
        item.tween->End();
}

void SequenceState::Release() {
    TweenState::Release();
    for (Item& item : items)
        item.tween->Release();
}

void SequenceState::Visit(const std::function<void(TweenState&)>& visitor) {
    visitor(*this);
    for (Item& item : items)
        item.tween->Visit(visitor);
}

void SequenceState::Begin() {
    if (!easing) return;
    // This must come before the items begin, as a value tween without an easing takes the default
    // one when it begins.
    for (Item& item : items) {
        if (!item.tween->easing) item.tween->easing = easing;
    }
}

void SequenceState::Show(double seconds, Callbacks callbacks) {
    if (seconds < shown) {
        GoBack(seconds);
    } else {
        GoOn(seconds, callbacks);
    }
    // Set last: GoBack needs the moment shown before to tell which items have run.
    shown = seconds;
}

void SequenceState::GoOn(double seconds, Callbacks callbacks) {
    for (Item& item : items) {
        if (item.start > seconds + hair || !IsActive()) return;
        if (item.isOver || !item.tween->IsActive()) continue;
        const double length = item.tween->TotalDuration();
        const double moment = std::clamp(seconds - item.start, 0.0, length);
        item.isOver = moment + hair >= length;
        item.tween->MoveTo(moment, callbacks);
    }
}

// Calls are made on the way forwards only.
void SequenceState::GoBack(double seconds) {
    // Backwards, so that of two items that change the same thing the earlier one writes its start
    // value last.
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        const double moment = seconds - item->start;
        const bool isTouched = item->isOver || item->start < shown;
        if (!isTouched || !item->tween->IsActive()) continue;
        // An item that ended by the new moment stays over. One of no length at that very moment
        // does not: a call at 0 is made again when the next round starts from 0.
        if (moment > 0 && moment >= item->tween->TotalDuration()) continue;
        item->isOver = false;
        item->tween->MoveTo(std::max(moment, 0.0), Callbacks::Skip);
    }
}

}  // namespace engine::detail

/*
 * Fills badges with the moves that each video of an offer brings, and animates them in the offer,
 * between the videos and on the play page. The holders take both the amounts and the count of
 * watched videos from ContinueHelper, and that count decides which badges are ticked, opened or
 * flown. Between the videos, SetView shows the state before the last video and Anim then plays the
 * change. On the play page, the badges of the watched videos pop up in turn and fly to the text of
 * the moves.
 */
#include "game/play/continues/move_badges.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/play/continues/continue_helper.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// In seconds. It limits the wait for a clip's end and does not cut the clip itself.
constexpr double longestBadgeClip = 3;

// Pairs badges and amounts by index and stops at the shorter list. A badge with no amount keeps
// its old text.
template <typename Badge>
void WriteVideoMoves(const std::vector<Badge*>& badges) {
    const auto& moves = ContinueHelper::AddMoveOnWatchAdsList;
    for (size_t i = 0; i < badges.size() && i < moves.size(); ++i)
        badges[i]->SetBadgeText(moves[i]);
}

// Of the video that is to be watched next.
int CurrentWatchAdIndex() {
    // The count of watched videos is also the index of the next one, as indices start at 0. After
    // two videos the next has index 2, and the one just watched has index 1.
    return ContinueHelper::WatchAdCount();
}

void PlayBadgeAppears() {
    SFXSoundIntervalHelper::Play("collection_appear");
}

}  // namespace

void MoveBadge::SetBadgeText(int move) {
    badgeText->SetText(fmt::format("+{}", move));
}

void MoveBadge::Describe(Fields& fields) {
    fields.Add("badgeText", badgeText);
}

// -- in the offer

void ContinueMoveBadge::AnimShine() {
    if (animator) animator->PlayFromStart(AnimatorConstant::Change);
}

void ContinueMoveBadge::Describe(Fields& fields) {
    MoveBadge::Describe(fields);
    fields.Add("animator", animator);
}

void ContinuePopupAdBadgeHolder::SetView() {
    WriteVideoMoves(moveBadges);
}

void ContinuePopupAdBadgeHolder::Describe(Fields& fields) {
    fields.Add("moveBadges", moveBadges);
}

// -- between the videos

void ContinueAdMoveBadge::AnimIdle(int myIndex) {
    // With two videos watched this is 1: badge 0 is ticked, badge 1 is open and badge 2 is off.
    // With none watched it is -1, and all of them are off.
    const int justWatched = CurrentWatchAdIndex() - 1;
    if (myIndex == justWatched) return animator->Play(AnimatorConstant::OnIdle);
    animator->Play(myIndex < justWatched ? AnimatorConstant::CheckIdle : AnimatorConstant::Off);
}

Task<> ContinueAdMoveBadge::AnimComplete() {
    return PlayUntil(AnimatorConstant::Check, isComplete);
}

Task<> ContinueAdMoveBadge::AnimOpen() {
    return PlayUntil(AnimatorConstant::On, isOpen);
}

// The flag is a member of the badge, taken by reference, because the clip's end reaches the badge
// through the operations "Complete" and "Open" while this waits.
Task<> ContinueAdMoveBadge::PlayUntil(const char* state, bool& hasEnded) {
    // Cleared before the clip starts, or the end of an earlier run would finish this wait at once.
    hasEnded = false;
    animator->PlayFromStart(state);
    const Deadline patience(longestBadgeClip);
    // When the time runs out the task still ends normally, so whoever waits for the badge goes on,
    // and only the log tells of it.
    co_await WaitUntil([&] { return hasEnded || patience.Token().IsCancelled(); });
    if (!hasEnded)
        foundation::Debugger::Error(
            fmt::format("{}: \"{}\" never told of its end", Object().FullName(), state));
}

void ContinueAdMoveBadge::Describe(Fields& fields) {
    MoveBadge::Describe(fields);
    fields.Add("animator", animator)
        .Operation("Complete", [this] { isComplete = true; })
        .Operation("Open", [this] { isOpen = true; })
        .Operation("PlayCompleteSound", [] { SFXSoundIntervalHelper::Play("collection_earn"); })
        .Operation("PlayOpenSound", [] { PlayBadgeAppears(); });
}

void ContinueAdRewardPopupAdBadgeHolder::SetView() {
    WriteVideoMoves(moveBadges);
    for (int i = 0; i < std::ssize(moveBadges); ++i)
        moveBadges[i]->AnimIdle(i);
}

Task<> ContinueAdRewardPopupAdBadgeHolder::Anim() {
    co_await Delay(0.05);
    const int next = CurrentWatchAdIndex();
    std::vector<Task<>> clips;
    // Before the first video there is nothing to tick, and next - 1 would be -1.
    if (next >= 1) {
        clips.push_back(moveBadges.at(next - 1)->AnimComplete());
        co_await Delay(0.3);
    }
    // After the last video there is no next badge, and at(next) would throw.
    if (!ContinueHelper::IsWatchAllAd()) clips.push_back(moveBadges.at(next)->AnimOpen());
    // Ends when both the tick and the opening have ended, or just the one that was started.
    co_await WaitAll(std::move(clips));
}

void ContinueAdRewardPopupAdBadgeHolder::Describe(Fields& fields) {
    fields.Add("moveBadges", moveBadges);
}

// -- on the play page

void PlayPageContinueAdMoveBadge::SetAlpha(float alpha) {
    if (fadeGroup) fadeGroup->SetOpacity(alpha);
}

void PlayPageContinueAdMoveBadge::PlayParticle() {
    for (ParticleEffect* particle : startParticles)
        particle->Play();
}

void PlayPageContinueAdMoveBadge::Describe(Fields& fields) {
    MoveBadge::Describe(fields);
    fields.Add("startParticles", startParticles).Add("fadeGroup", fadeGroup);
}

// Remembers where the badges belong, since a flight leaves them at the text of the moves. SetView
// reads these positions by index, so this has to run before it.
void PlayPageContinueAdBadgeHolder::WhenCreated() {
    for (const PlayPageContinueAdMoveBadge* badge : moveBadges)
        restPositions.push_back(badge->Object().LocalPosition());
}

void PlayPageContinueAdBadgeHolder::SetView() {
    // The routines and tweens of an earlier flight have to end first, or they would go on to
    // change the scale and position that are set below. Each flight carries this holder's id, so
    // one call ends them all.
    StopRoutines();
    Tweens::Kill(Object().Id());
    WriteVideoMoves(moveBadges);
    for (size_t i = 0; i < moveBadges.size(); ++i) {
        SceneObject& badge = moveBadges[i]->Object();
        badge.SetActive(false);
        badge.SetLocalScale(0.f);
        badge.SetLocalPosition(restPositions[i]);
    }
}

void PlayPageContinueAdBadgeHolder::SetViewBeforeAnim() {
    for (int i = 0; i < std::ssize(moveBadges); ++i) {
        // With two videos watched, badges 0 and 1 become active but stay transparent until
        // AnimOneBadge gives each its turn.
        moveBadges[i]->Object().SetActive(i < ContinueHelper::WatchAdCount());
        moveBadges[i]->SetAlpha(0);
    }
}

void PlayPageContinueAdBadgeHolder::FlyWatchedBadges(Vec3 moveTextPosition) {
    SetView();
    SetViewBeforeAnim();
    // The count is passed by value, so the flights don't depend on ContinueHelper once they have
    // started.
    StartRoutine(FlyInTurn(ContinueHelper::WatchAdCount(), moveTextPosition));
}

Task<> PlayPageContinueAdBadgeHolder::FlyInTurn(int count, Vec3 moveTextPosition) {
    for (int i = 0; i < count; ++i) {
        // Each flight is a routine of its own, so they overlap: the third badge starts 0.4 seconds
        // after the first, while that one is still popping up.
        StartRoutine(AnimOneBadge(i, moveTextPosition));
        co_await Delay(0.2);
    }
}

Task<> PlayPageContinueAdBadgeHolder::AnimOneBadge(int index, Vec3 moveTextPosition) {
    // More watched videos than badges do no harm: the surplus flights end here.
    if (index < 0 || index >= std::ssize(moveBadges)) co_return;
    PlayPageContinueAdMoveBadge* const badge = moveBadges[index];
    SceneObject& object = badge->Object();
    badge->SetAlpha(1);
    PlayBadgeAppears();
    Sequence flight;
    flight.SetId(Object().Id()).SetTarget(object);
    // The badge pops up for 0.75 seconds, rests for 0.3, flies for 0.8 while it shrinks to 0.6,
    // and vanishes in 0.1, which makes 1.95 seconds. The sound is played twice, at the start and
    // again with the particles at the largest size.
    flight.Append(ScaleTo(object, 1.1f, 0.25))
        .AppendCallback([badge] { badge->PlayParticle(); })
        .AppendCallback(PlayBadgeAppears)
        .Append(ScaleTo(object, 0.9f, 0.25))
        .Append(ScaleTo(object, 1.f, 0.25))
        .AppendInterval(0.3)
        .Append(MoveWorld(object, moveTextPosition, 0.8).SetEase(Ease::InBack, 1))
        .Join(ScaleTo(object, 0.6f, 0.8))
        .Append(ScaleTo(object, 0.f, 0.1))
        .AppendCallback([&object] { object.SetActive(false); });
    co_await flight;
}

void PlayPageContinueAdBadgeHolder::Describe(Fields& fields) {
    fields.Add("moveBadges", moveBadges);
}

}  // namespace game

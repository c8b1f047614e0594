/*
 * Plays a banner's gain and sees to it that the gain is applied even when the animation is cut
 * short. GainAnimationAsync leads through the steps: the gain icon pops out and jumps, the main
 * icon bounces, the banner's data is updated, and a full banner opens its icon. All numbers and
 * flags come from the banner given to Init, which also notes where the gain icon rests. Every run
 * starts from that place and returns to it.
 */
#include "game/meta/events/core/event_banner_anim_holder.h"

#include "engine/motion/object_tweens.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/debugger.h"
#include "game/ui/widgets/gauge.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// The factor multiplies the scale passed to Swelling, not that of the swell before: 1.1 and then
// 0.9 on a scale of 2 gives 2.2 and then 1.8.
struct Swell {
    float factor;
    double seconds;
};

// The first eases out, the others are even.
Sequence Swelling(SceneObject& object, Vec3 scale, std::initializer_list<Swell> swells) {
    Sequence sequence;
    Ease ease = Ease::OutQuad;
    for (const Swell& swell : swells)
        sequence.Append(
            ScaleTo(object, scale * swell.factor, swell.seconds).SetEase(std::exchange(ease, Ease::Linear)));
    return sequence;
}

Task<> PlayUnlessCancelled(Sequence sequence, CancellationToken token) {
    co_await sequence.OrStop(token);
    if (token.IsCancelled()) foundation::Debugger::Verbose(TaskCancelled().what());
}

}  // namespace

void EventBannerAnimHolder::Init(IEventAnimBanner& banner) {
    eventAnimBanner = &banner;
    originGainPos = gain->AnchoredPosition();
}

void EventBannerAnimHolder::SetUpUI() {
    gain->Object().SetActive(false);
    // A full banner hides its time even if it has no full icon to show instead; in that case
    // neither is visible.
    timeBG->SetActive(!IsFullWhenActive() && HasTimer());
    fullRoot->SetActive(IsFullWhenActive() && HasFullIcon());
}

void EventBannerAnimHolder::UpdateDataAndUI(Ending ending) {
    eventAnimBanner->UpdateDataProcess();
    // A cancelled run applies the data but leaves the objects of the banner as they are.
    if (ending == Ending::Played) SetUpUI();
}

// Tidies up after a run however that ends: a routine of the banner is dropped where it stands.
struct EventBannerAnimHolder::Run {
    // Being a local of the coroutine, Run is destroyed on a normal end, on an early return and
    // when the suspended routine is dropped.
    ~Run() {
        if (!isOver) foundation::Debugger::Verbose("Animation 연출 중지_GainAnimationAsync : " + bannerName);
        if (!isApplied) holder.UpdateDataAndUI(Ending::Canceled);
        holder.gain->SetAnchoredPosition(holder.originGainPos);
    }

    EventBannerAnimHolder& holder;
    std::string bannerName;
    bool isApplied = false, isOver = false;
};

Task<> EventBannerAnimHolder::GainAnimationAsync(std::function<void()> onEnd) {
    const CancellationToken token = eventAnimBanner->BannerObject().DestroyToken();
    Run run{*this, eventAnimBanner->BannerObject().Name()};
    co_await AnimateGainIconAsync(token);
    // Leaves with isApplied still false, so the destructor of Run applies the gain.
    if (token.IsCancelled()) co_return;
    // Not awaited: the bounce takes 0.49 seconds and goes on while the data is updated.
    AnimateMainIconBounce();
    SetUpBeforeProgressBarAnimation();
    co_await AnimateProgressBarAsync(token);
    // Set before the update, so that a failure inside it doesn't make the destructor apply the
    // gain a second time.
    run.isApplied = true;
    UpdateDataAndUI(Ending::Played);
    if (IsFullWhenActive() && HasFullIcon()) co_await AnimateOpenIconAsync(token);
    // The last step ends normally even when cancelled, so the token is asked once more before the
    // callback may run.
    run.isOver = !token.IsCancelled();
    if (run.isOver && onEnd) onEnd();
}

Task<> EventBannerAnimHolder::AnimateGainIconAsync(CancellationToken token) {
    SceneObject& object = gain->Object();
    object.SetLocalScale(0);
    gain->SetAnchoredPosition(originGainPos);
    object.SetActive(true);
    gainCount->Object().SetActive(true);
    gainCount->SetText(fmt::format("x{}", eventAnimBanner->GainAmount()));

    // The jump works in local positions, while the rest position is an anchored one. Their
    // difference is the local point whose anchored position is zero: local (120, 40) less anchored
    // (20, 10) gives (100, 30), where the icon lands.
    const Vec3 anchor{object.LocalPosition().Flat() - originGainPos, 0};
    Sequence sequence = Swelling(object, {1, 1, 1}, {{1.1f, 0.2}, {0.9f, 0.1}, {1.05f, 0.1}, {1, 0.1}});
    // Times count from the start of the sequence. The swells end at 0.5, the icon rests until 0.7,
    // squashes, and jumps from 0.8 to 1.3.
    const auto at = [&sequence](double time, Tween part) {
        sequence.Insert(time, part.SetEase(Ease::Linear));
    };
    at(0.7, ScaleTo(object, {1.2f, 0.8f, 1}, 0.1));
    at(0.7, MoveLocal(object, Axis::Y, -0.3f, 0.1));
    at(0.8, ScaleTo(object, {0.8f, 1.2f, 1}, 0.1));
    at(0.8, JumpLocal(object, anchor, 100, 1, 0.5));
    at(0.9, ScaleTo(object, 1, 0.2));
    return PlayUnlessCancelled(sequence, token);
}

void EventBannerAnimHolder::AnimateMainIconBounce() {
    Swelling(*icon, icon->LocalScale(), {{1.25f, 0.15}, {1, 0.12}, {1.05f, 0.12}, {1, 0.1}});
}

Task<> EventBannerAnimHolder::AnimateOpenIconAsync(CancellationToken token) {
    fullRoot->SetActive(true);
    // Read before the icon shrinks to 0.1, since the swells must end at its full size.
    const Vec3 scale = fullRoot->LocalScale();
    fullRoot->SetLocalScale(0.1f);
    return PlayUnlessCancelled(Swelling(*fullRoot, scale, {{1.2f, 0.2}, {1, 0.1}, {1.05f, 0.1}, {1, 0.1}}),
                               token);
}

void EventBannerAnimHolder::Describe(Fields& fields) {
    fields.Add("icon", icon)
        .Add("timeBG", timeBG)
        .Add("fullRoot", fullRoot)
        .Add("gain", gain)
        .Add("gainCount", gainCount)
        .Add("progress", progress)
        .Add("flareParticle", flareParticle);
}

}  // namespace game

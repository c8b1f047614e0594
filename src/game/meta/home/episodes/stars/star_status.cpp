/*
 * Shows a star count and flies stars to and from it. A gained star grows, pauses and flies to the
 * counter's own star, where the arrival effects play; a spent star starts there and flies to a
 * given target, and then an action runs. The flying stars are borrowed for the length of a scope.
 * Both flights wait across frames, so they keep handles to what may be destroyed meanwhile and
 * test them before going on.
 */
#include "game/meta/home/episodes/stars/star_status.h"

#include "engine/motion/object_tweens.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/home/episodes/borrowed_item.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/episodes/page/meta_page.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/ui/status/overlay_status_handler.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "ui/popup/popup_manager.h"

#include <stdexcept>

namespace game {

using namespace engine;

namespace {

constexpr double starFlightTime = 0.8;
constexpr Vec3 starBirthplace{0, -100, 0};

// Move and scaling run side by side for the same 0.8 s. The target's place and scale are read once
// at the start, so the star doesn't follow a target that moves later.
Tween StarFlight(SceneObject& star, const SceneObject& target, Ease ease) {
    return Sequence()
        .Append(MoveWorld(star, target.WorldPosition(), starFlightTime).SetEase(ease))
        .Join(ScaleTo(star, target.LocalScale(), starFlightTime).SetEase(ease))
        .SetTarget(star);
}

}  // namespace

void StarStatus::Init(Count count) {
    const MetaManager& meta = MetaManager::Instance();
    SetText(count == Count::Previous ? meta.PrevStarCount() : meta.StarCount());
}

void StarStatus::SetText(int starCount) {
    // Kept for AnimateUseStar, which counts down from the number on display.
    shownCount = starCount;
    textCount->SetText(std::to_string(starCount));
}

Task<> StarStatus::AnimateStarEffect() {
    // Tested after each wait below, before a member is touched.
    const Handle<StarStatus> counter(this);
    SFXSoundIntervalHelper::Play("star_appear");
    const BorrowedItem light("MetaStarAppear", *Object().Parent());
    light->SetLocalPosition(starBirthplace);
    light->SetLocalScale(0.9f);
    const BorrowedItem star("MetaStarEffect", *Object().Parent());
    star->SetLocalPosition(starBirthplace);
    star->SetLocalScale(0);

    // Growth takes 0.2 s and the pause another 0.2 s, so with the flight the star arrives after
    // 1.2 s.
    co_await Sequence().Append(ScaleTo(*star, 0.7f, 0.2).SetEase(Ease::OutBack)).AppendInterval(0.2);
    // The test guards the read of tsStar, which belongs to this counter.
    if (counter) co_await StarFlight(*star, *tsStar, Ease::InBack);
    if (counter) OnArrived();
}

Task<> StarStatus::AnimateUseStar(SceneObject& starTransform, std::function<void()> action) {
    const Handle<SceneObject> target(starTransform);
    {
        // The inner block gives the star back before the action runs, so the two don't overlap on
        // the target.
        const BorrowedItem star("MetaStarEffect", *Object().Parent());
        star->SetWorldPosition(GetDestPos());
        star->SetLocalScale(GetDestScale());
        // Counts from the displayed number, not the manager's, so overlapping flights each take
        // one off: 5 becomes 4 and then 3. It drops as the star departs, before the wait.
        SetText(shownCount - 1);
        co_await StarFlight(*star, starTransform, Ease::OutCubic);
    }
    // The action is skipped when the target has gone during the flight, or when it is empty.
    if (target && action) action();
}

void StarStatus::OnClick() {
    // While the meta page is animating, the click is silenced and opens nothing.
    if (MetaPage::IsAnimation()) return Button::SilenceClick();
    // Runs in the application's scope through a static method, so the popups that follow don't
    // rely on this counter.
    foundation::ApplicationScope().Run(OpenEarnStarPopup());
}

Task<> StarStatus::OpenEarnStarPopup() {
    // The ready popup follows when the first one closes with true; quitting gives false and ends
    // the chain.
    if (co_await ui::PopupManager::ShowAsync<bool>("EarnStarPopup")) co_await ReadyPopup::ShowAsync();
}

void StarStatus::GainItem(const RewardInfo&) {
    throw std::logic_error("StarStatus.GainItem is not implemented");
}

// AnimateStarEffect ends with this; a spent star lands elsewhere and doesn't call it.
void StarStatus::OnArrived() {
    HapticHelper::VibrateLevel2();
    SFXSoundIntervalHelper::Play("star_earn");
    particle->Play();
    ArrivedTween(Object());
}

Vec3 StarStatus::GetDestPos() const {
    return tsStar->WorldPosition();
}

Vec3 StarStatus::GetDestScale() const {
    return tsStar->LocalScale();
}

void StarStatus::WhenStarted() {
    FitBarToScreen(*Object().Rect(), *tsRoot);
}

void StarStatus::Describe(Fields& fields) {
    fields.Add("tsRoot", tsRoot)
        .Add("textCount", textCount)
        .Add("tsStar", tsStar)
        .Add("particle", particle)
        .Operation("OnClick", [this] { OnClick(); });
}

}  // namespace game

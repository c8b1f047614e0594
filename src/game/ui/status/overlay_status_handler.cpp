/*
 * Slides a status bar in and out from above, fits it to narrow screens and passes wallet changes
 * on to the derived bar. Jumps and slides share one tween, and each ends the one before it. The
 * wallet is heard only between WhenEnabled and WhenDisabled, while the button and its tweener are
 * looked up once, on the bar's own object, in WhenCreated.
 */
#include "game/ui/status/overlay_status_handler.h"

#include "engine/motion/object_tweens.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/ui/widgets/buttons/button_tweener.h"
#include "game/ui/widgets/haptic_helper.h"
#include "resources/sound/qj_sound_helper.h"

namespace game {

using namespace engine;

namespace {

// Must stay above 0, as Slide takes a y above 0 for a hide.
constexpr float hiddenBarY = 300;

// The ratio is width by height.
float BarScaleFor(float aspectRatio) {
    // A screen of 1080 by 2400 has 0.45 and gets 0.83; one of 1080 by 1920 has 0.5625 and keeps
    // the full size.
    if (aspectRatio < 0.4f) return 0.78f;
    return aspectRatio < 0.5f ? 0.83f : 1;
}

}  // namespace

void FitBarToScreen(LayoutRect& bar, SceneObject& shown) {
    const float factor = BarScaleFor(bar.GetScene().Screen().AspectRatio());
    // This multiplies the present x, so it may run only once per bar: at 0.83 an x of 100 becomes
    // 83, and a second call would make it about 69.
    bar.SetAnchoredPosition(bar.AnchoredPosition() * Vec2{factor, 1});
    shown.SetLocalScale(factor);
}

void StatusBar::SetActive(bool isActive) {
    if (Exists()) Object().SetActive(isActive);
}

void StatusBar::SetWillInteractButton(bool willInteract) {
    statusButton->SetInteractable(willInteract);
    statusTweener->SetEnabled(willInteract);
    willInteractButton = willInteract;
}

void StatusBar::HideDirectly() {
    slide.Kill();
    isOut = true;
    rootTransform->SetAnchoredPosition({0, hiddenBarY});
}

void StatusBar::ShowDirectly() {
    slide.Kill();
    isOut = false;
    rootTransform->SetAnchoredPosition({});
}

Tween StatusBar::AnimShow(double duration) {
    return Slide(0, duration, Ease::OutBack);
}

Tween StatusBar::AnimHide(double duration) {
    return Slide(hiddenBarY, duration, Ease::InBack);
}

Tween StatusBar::Slide(float y, double duration, Ease ease) {
    // A longer slide that went on would have the last word.
    slide.Kill();
    // Set before the tween has moved anything, so that an arrangement made during the slide finds
    // the bar already where it wants it.
    isOut = y > 0;
    slide = MoveAnchored(*rootTransform, Axis::Y, y, duration).SetEase(ease, 1);
    return slide;
}

void StatusBar::ShowArrival(std::string_view sound) {
    HapticHelper::VibrateLevel2();
    resources::QJSoundHelper::Play(sound);
    particle->Play();
    ArrivedTween(Object());
}

void StatusBar::WhenCreated() {
    statusButton = Object().Get<Button>();
    statusTweener = Object().Get<ButtonTweener>();
}

void StatusBar::WhenStarted() {
    FitBarToScreen(*Object().Rect(), *tsRoot);
}

void StatusBar::WhenEnabled() {
    walletChanges = Wallet::ItemChangedCallback().Add(
        [this](const InventoryItem& item, int amount, ItemCount) { OnItemChanged(item, amount); },
        "StatusBar.OnItemChanged");
}

void StatusBar::WhenDisabled() {
    walletChanges.Cancel();
}

void StatusBar::Describe(Fields& fields) {
    fields.Add("rootTransform", rootTransform)
        .Add("tsRoot", tsRoot)
        .Add("canvas", canvas)
        .Add("goPlusIcon", goPlusIcon)
        .Add("particle", particle);
}

}  // namespace game

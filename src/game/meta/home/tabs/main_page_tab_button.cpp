/*
 * Moves, resizes and dresses a button of the tab bar as the active tab changes. Width and place
 * are worked out from the index of the active tab, while icon, title and background follow
 * isFocused. Resizing, moving and growing have a tween each, so that a new one replaces just its
 * own predecessor. The home's button is also a target for gained things.
 */
#include "game/meta/home/tabs/main_page_tab_button.h"

#include "engine/motion/object_tweens.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/debugger.h"
#include "game/ui/widgets/haptic_helper.h"
#include "ui/tabs/tab_swiper.h"

namespace game {

using namespace engine;
using ui::PlayAnim;

namespace {

constexpr double tabButtonSeconds = 0.15;

// The one that ran before might outlast it, and leave a button half grown.
void ReplaceTween(Tween& running, Tween next, PlayAnim playAnim) {
    running.Kill();
    running = std::move(next);
    // Completing the new tween at once puts the button in its end state, so both ways share one
    // description of it.
    if (playAnim == PlayAnim::No) running.Complete();
}

}  // namespace

void MainPageTabButton::OnClickTab() {
    TabButton::OnClickTab();
    HapticHelper::VibrateLevel1();
}

void MainPageTabButton::Initialize(int tabIndex, ui::TabSwiper& swiper) {
    TabButton::Initialize(tabIndex, swiper);
    // The page opens on the home tab, so its button starts focused before the first toggle.
    isFocused = tabType == MainPageTabType::Home;
    PlayGrowingAnim(PlayAnim::No);
}

void MainPageTabButton::ToggleTabButton(int activeButtonIndex, PlayAnim playAnim) {
    TabButton::ToggleTabButton(activeButtonIndex, playAnim);
    // The type can be compared with an index because its number is the tab's place.
    isFocused = tabType == activeButtonIndex;
    PlayGrowingAnim(playAnim);
}

// The active button counts as two, hence the extra one: with 5 active tabs and a width of 1080, a
// narrow button gets 1080 / 6 = 180 and the active one 360.
float MainPageTabButton::NarrowWidth() const {
    return parentTabSwiper->TabSize().x / static_cast<float>(parentTabSwiper->ActiveTabCount() + 1);
}

float MainPageTabButton::GetButtonWidth(int activeButtonIndex) const {
    return NarrowWidth() * (index == activeButtonIndex ? 2.f : 1.f);
}

// Buttons to the right of the active one move on by one narrow width. With 180 and tab 2 active,
// the five stand at 0, 180, 360, 720 and 900.
float MainPageTabButton::GetButtonPositionX(int activeButtonIndex) const {
    return NarrowWidth() * static_cast<float>(activeButtonIndex < index ? index + 1 : index);
}

void MainPageTabButton::UpdateButtonWidth(int activeButtonIndex, PlayAnim playAnim) {
    LayoutRect& rect = *Object().Rect();
    ReplaceTween(resizing,
                 ResizeTo(rect, {GetButtonWidth(activeButtonIndex), rect.Size().y}, tabButtonSeconds)
                     .SetId(InstanceID()),
                 playAnim);
}

void MainPageTabButton::UpdateButtonPosition(int activeButtonIndex, PlayAnim playAnim) {
    const Vec2 place{GetButtonPositionX(activeButtonIndex), 0};
    ReplaceTween(moving, MoveAnchored(*Object().Rect(), place, tabButtonSeconds).SetId(InstanceID()),
                 playAnim);
}

void MainPageTabButton::PlayGrowingAnim(PlayAnim playAnim) {
    constexpr float raisedY = 42;
    constexpr double shrinkSeconds = 0.1;
    background->SetActive(isFocused);

    SceneObject& icon = iconPivot->Object();
    Sequence change;
    if (isFocused) {
        // The icon overshoots to 1.05 and settles at 1 in a second step; the rise and the title's
        // growth run along with the first.
        change.Insert(0, ScaleTo(icon, 1.05f, tabButtonSeconds))
            .Insert(tabButtonSeconds, ScaleTo(icon, 1.f, tabButtonSeconds).SetEase(Ease::OutSine))
            .Insert(0, MoveAnchored(*iconPivot, Axis::Y, raisedY, tabButtonSeconds))
            .Insert(0, ScaleTo(titleText->Object(), 1.f, tabButtonSeconds));
    } else {
        change.Insert(0, ScaleTo(icon, onDownScale, shrinkSeconds))
            .Insert(0, MoveAnchored(*iconPivot, Axis::Y, 0, shrinkSeconds));
        // Set directly and not in the sequence, so the title vanishes at once while the icon may
        // still be shrinking.
        titleText->Object().SetLocalScale(0);
    }
    ReplaceTween(growing, change.SetEase(Ease::OutCirc).SetTarget(Object()), playAnim);
}

long MainPageTabButton::InstanceID() const {
    return Object().Id();
}

LayoutRect& MainPageTabButton::ButtonTransform() const {
    return *Object().Rect();
}

std::function<void()> MainPageTabButton::OnClickTutorialButton() {
    // Captures a handle that is checked on each call, so a call after the button is gone does
    // nothing.
    return [button = Handle<MainPageTabButton>(this)] {
        if (button) button->OnClickTab();
    };
}

void MainPageTabButton::Describe(Fields& fields) {
    TabButton::Describe(fields);
    MainPageTabType::Choose(fields, "tabType", tabType);
    fields.Add("iconPivot", iconPivot)
        .Add("titleText", titleText)
        .Add("background", background)
        .Add("onDownScale", onDownScale);
}

// -- the home's

void MainPageHomeTabButton::GainItem(const RewardInfo&) {
    foundation::Debugger::Warning("MainPageHomeTabButton.GainItem: the home's button keeps no items");
}

void MainPageHomeTabButton::OnArrived() {
    gainEffect->Play();
}

// Place and scale come from the same marker, but the place is in world space and the scale is
// local.
Vec3 MainPageHomeTabButton::GetDestPos() const {
    return gainDestPosition->WorldPosition();
}

Vec3 MainPageHomeTabButton::GetDestScale() const {
    return gainDestPosition->LocalScale();
}

void MainPageHomeTabButton::Describe(Fields& fields) {
    MainPageTabButton::Describe(fields);
    fields.Add("gainEffect", gainEffect).Add("gainDestPosition", gainDestPosition);
}

}  // namespace game

/*
 * Drops a banner from above the screen to its middle, holds it there, lets it fall out at the
 * bottom and then closes the popup. Entering dresses the banner in the running level's theme and
 * starts that routine. A tap and the back key both set one flag, which ends the hold and doubles
 * the global time scale; disabling the popup puts the scale back.
 */
#include "game/play/continues/continue_ribbon_popup.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "game/play/popups/themed_popup.h"
#include "game/ui/widgets/theme.h"

#include <utility>

namespace game {

using namespace engine;

void ContinueRibbonPopup::OnWillEnter(const ui::AnyValue& param) {
    BannerPopup::OnWillEnter(param);
    const Theme& theme = ThemeOfRunningLevel();
    background->SetSprite(theme.outOfMoveBgImage);
    text->SetTint(theme.contentTextColor);
    StartRoutine(Anim());
}

Task<> ContinueRibbonPopup::Anim() {
    // Puts the banner out of sight at once, so that it isn't seen at its laid-out position before
    // the first step of the slide.
    Place(1);
    co_await Slide(1, 0.5, Ease::OutBack);
    const Deadline hold(0.75);
    // The flag stays set, so a tap during the slide in skips this hold as well.
    co_await WaitUntil([&] { return isSpeedUp || hold.Token().IsCancelled(); });
    co_await Slide(0.5, 0, Ease::InBack);
    co_await CloseAfter(0);
}

// Anchor and pivot move against each other. At 0 the banner's top edge lies on the screen's bottom
// edge, at 0.5 the two centres meet, and at 1 its bottom edge lies on the screen's top edge. This
// holds for a banner of any height.
void ContinueRibbonPopup::Place(double height) {
    const auto y = static_cast<float>(height);
    banner->SetAnchors({0, y}, {1, y});
    banner->SetPivot({0.5f, 1 - y});
    banner->SetAnchoredPosition({0, 0});
}

Tween ContinueRibbonPopup::Slide(double from, double to, Ease ease) {
    return TweenNumber(from, to, 0.6, [this](double height) { Place(height); })
        .SetEase(ease)
        .SetTarget(Object());
}

void ContinueRibbonPopup::SpeedUp() {
    isSpeedUp = true;
    FrameLoop::Current().SetTimeScale(2);
}

void ContinueRibbonPopup::WhenDisabled() {
    // The time scale belongs to the whole frame loop, so it is reset only if this popup has
    // changed it. Clearing the flag also readies the popup for its next use.
    if (std::exchange(isSpeedUp, false)) FrameLoop::Current().SetTimeScale(1);
}

void ContinueRibbonPopup::Describe(Fields& fields) {
    BannerPopup::Describe(fields);
    fields.Add("banner", banner).Add("background", background).Add("text", text);
}

}  // namespace game

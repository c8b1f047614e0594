#include "game/social/race/screens/devad_ovizu_icon.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "game/ui/bubbles/bubble.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

void DevadOvizuIcon::Redraw() {
    const bool isOpen = CanShowOpenView();
    SetRank();
    goAlertRed->SetActive(DevadOvizuHelper::CanShowIconAlert());
    bgImage->SetSprite(isOpen ? "bg_btn_complete" : "bg_btn_devadovizu");
    bgImage->UseSpriteSize();
    normalRoot->SetActive(!isOpen);
    openRoot->SetActive(isOpen);
    timerHolder->Object().SetActive(!isOpen);
    if (!isOpen) SetTimer();
}

void DevadOvizuIcon::SetRank() {
    const int rank = DevadOvizuHelper::CachedRankOnIcon();
    rankText->SetText(rank == 0 ? "" : fmt::format("#{0}", rank));
}

void DevadOvizuIcon::SetTimer() {
    if (DevadOvizuHelper::IsSeasonEnd()) return timerHolder->SetTimerWhenFinished();
    timerHolder->SetTimerText(DevadOvizuHelper::EndTime());
}

Task<ui::AnyValue> DevadOvizuIcon::ShowPopup() {
    co_await DevadOvizuHelper::OnClickIcon();
    co_return ui::AnyValue();
}

Task<> DevadOvizuIcon::ProcessAfterMainFlow() {
    // A hidden icon would use its bubble up unseen.
    const BubbleState state = IsActive() ? DevadOvizuHelper::GetIconBubbleState() : BubbleState::None;
    SetBubble(state);
    if (state != BubbleState::None) StartRoutine(ShowBubbleAnim(state));
    return {};
}

void DevadOvizuIcon::SetBubble(BubbleState state) {
    textBubble->Object().SetActive(state != BubbleState::None);
    if (state == BubbleState::BeatsYou) textBubble->SetView("Someone beats you!");
    if (state == BubbleState::LeadContinuously) textBubble->SetView("You're in the lead!");
    if (state == BubbleState::AlmostThere) textBubble->SetView("Almost there!");
}

Task<> DevadOvizuIcon::ShowBubbleAnim(BubbleState state) {
    DevadOvizuHelper::SetIconBubbleState(state);
    SceneObject& bubble = textBubble->Object();
    bubble.SetLocalScale(0);
    co_await ScaleTo(bubble, 1, 0.2);

    const Input& input = GetScene().Input();
    co_await WaitUntil([&input, end = FrameLoop::Current().Time() + 3] {
        return FrameLoop::Current().Time() >= end || input.WasAnyKeyPressed() ||
               std::ranges::count(input.Touches(), TouchPhase::Began, &Touch::phase) > 0;
    });
    co_await ScaleTo(bubble, 0, 0.2);
    SetBubble(BubbleState::None);
}

void DevadOvizuIcon::Describe(Fields& fields) {
    fields.Add("normalRoot", normalRoot)
        .Add("openRoot", openRoot)
        .Add("bgImage", bgImage)
        .Add("rankText", rankText)
        .Add("timerHolder", timerHolder)
        .Add("goAlertRed", goAlertRed)
        .Add("textBubble", textBubble)
        .Add("collectAnimStrategy", collectAnimStrategy);
}

}  // namespace game

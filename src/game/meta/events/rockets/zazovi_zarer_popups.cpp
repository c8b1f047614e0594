/*
 * Shows the event's progress as the manager holds it. The start popup and the main popup share the
 * timer, gauge and reward of the current mission; the main one adds a column of pooled tiers and
 * can show the start popup as its help. The gain popup dims the screen, lifts the banner above the
 * dimming, waits for its animation and closes itself.
 */
#include "game/meta/events/rockets/zazovi_zarer_popups.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/events/rockets/zazovi_zarer_banner.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_reward_data_object.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/play_button_result.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "resources/pool/pool.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

namespace game {

using namespace engine;

// -- the current mission

void ZazoviZarerMissionPopup::Init(int count, MissionRewardView::Contents contents,
                                   std::function<void()> onTimerEnd) {
    const ZazoviZarerManager& event = ZazoviZarerManager::Instance();
    if (const auto timer = event.GetUserEventTimer()) timerHolder->StartTimer(*timer, std::move(onTimerEnd));
    // The total may run past the goal before the home passes the mission, so 12 of 5 is drawn as 5
    // of 5.
    gauge->UpdateGaugeInstantly(std::min(count, event.GoalCount()), event.GoalCount());
    reward->Show(event.Index(), contents);
}

void ZazoviZarerMissionPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    // The start popup's timer callback holds a bare this, so the timer must not run on after the
    // popup leaves.
    timerHolder->StopTimer();
    BubbleHelper::Instance().UnInit();
}

void ZazoviZarerMissionPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("timerHolder", timerHolder).Add("gauge", gauge).Add("reward", reward);
}

void ZazoviZarerStartPopup::OnWillEnter(const ui::AnyValue& param) {
    ZazoviZarerMissionPopup::OnWillEnter(param);
    Init(ZazoviZarerManager::Instance().IconCount(), MissionRewardView::Contents::BubbleAbove,
         [this] { StartRoutine(ShowEnd()); });
}

// The home ends the round, once the time is known for sure.
Task<> ZazoviZarerStartPopup::ShowEnd() {
    // The timer's end alone does not swap the texts. ResetEvent clears HasEverOpened, and that is
    // what this waits for.
    co_await WaitUntil([] { return !ZazoviZarerManager::Instance().HasEverOpened(); });
    invitation->SetActive(false);
    farewell->SetActive(true);
}

void ZazoviZarerStartPopup::Describe(Fields& fields) {
    ZazoviZarerMissionPopup::Describe(fields);
    fields.Add("invitation", invitation).Add("farewell", farewell);
}

// -- all missions

void ZazoviZarerPopup::OnWillEnter(const ui::AnyValue& param) {
    ZazoviZarerMissionPopup::OnWillEnter(param);
    InitMission();
    InitScroll();
}

void ZazoviZarerPopup::InitMission() {
    Init(ZazoviZarerManager::Instance().TotalCount(), MissionRewardView::Contents::BubbleBelow);
}

void ZazoviZarerPopup::InitScroll() {
    using Tier = ZazoviZarerRewardDataObject;
    constexpr float tierHeight = 180;
    const auto heightOf = [](int tiers) { return tierHeight * static_cast<float>(tiers); };
    const int count = ZazoviZarerManager::Instance().MissionCount();
    const int current = ZazoviZarerManager::Instance().Index();

    LayoutRect& content = *scrollRect->Content();
    content.SetSize({content.Size().x, heightOf(count)});
    for (int index = count - 1; index >= 0; --index) {
        Tier& tier = *resources::Pool::GetItem<Tier>(Tier::ItemName, &content.Object());
        // A pooled tier may still carry its last use, so scale, place, state and ways are all set
        // anew.
        tier.Object().SetLocalScale(1);
        // The middle of the tier, counted from the foot of the column: index 0 lies at 90, index 3
        // at 630.
        tier.Object().Rect()->SetAnchoredPosition({0, heightOf(index) + tierHeight / 2});
        tier.Init(index, index < current    ? Tier::State::Finished
                         : index == current ? Tier::State::Current
                                            : Tier::State::Locked);
        // The first mission has nothing below it, so both ways are off. The last keeps the first
        // way but not the second; those between have both.
        tier.SetWays(index != 0, index != 0 && index < count - 1);
    }
    const float farthest = heightOf(count) - scrollRect->Viewport().Size().y;
    // Puts the middle of the tier two below the current one at the viewport's lower edge: index 10
    // gives 8 * 180 + 90 = 1530. Index 0 would give -270 and is held at 0. The clamp needs a
    // column at least as high as the viewport.
    scrollRect->SetPosition({0, -std::clamp(heightOf(current - 2) + tierHeight / 2, 0.0f, farthest)});
}

// Only now: the column is seen until the popup has shrunk away.
void ZazoviZarerPopup::OnDidLeave() {
    // The shine turns endlessly, so it has to be stopped before its tier goes back to the pool.
    ZazoviZarerRewardDataObject::Release();
    for (SceneObject* tier : scrollRect->Content()->Object().Children())
        resources::Pool::AbandonImmediate(*tier);
}

// Not a routine, which would end as the popup steps aside.
void ZazoviZarerPopup::OnClickTutorialButton() {
    foundation::ApplicationScope().Run(ShowInfoPopup(this));
}

Task<> ZazoviZarerPopup::ShowInfoPopup(Handle<ZazoviZarerPopup> popup) {
    co_await ui::PopupManager::WaitWhileChanging();
    // The popup may have gone during the wait, hence a Handle that is checked again after each
    // await.
    if (!popup) co_return;
    const PopupUtility::Callback comeBack = [popup] {
        resources::QJSoundHelper::Play(popup->PopupInSFX());
        // Draws only the timer, gauge and reward again; the column is still in place and would
        // otherwise be filled twice.
        popup->InitMission();
    };
    const ui::AnyValue answer =
        co_await PopupUtility::ShowSpuriously("ZazoviZarerStartPopup", popup.Get(), comeBack);
    // A choice to play made in the help popup closes this one too, with the same answer, so that
    // whoever opened it learns of the choice.
    if (popup && answer.Or<PlayButtonResult>().goToLevel) ui::PopupManager::Close(answer);
}

void ZazoviZarerPopup::Describe(Fields& fields) {
    ZazoviZarerMissionPopup::Describe(fields);
    fields.Add("scrollRect", scrollRect).Operation("OnClickTutorialButton", [this] {
        OnClickTutorialButton();
    });
}

// -- the gain

void ZazoviZarerAnimPopup::OnWillEnter(const ui::AnyValue& param) {
    zazoviZarerBanner = param.Or<Handle<ZazoviZarerBanner>>();
    imageBg->SetTint(black.WithAlpha(0));
    // Raised to this popup's own order, or the banner would be dimmed along with the home. Without
    // a banner only the dimming plays.
    if (zazoviZarerBanner) zazoviZarerBanner->Lift(GetSortingOrder());
}

Task<> ZazoviZarerAnimPopup::PlayAnim() {
    co_await FadeTo(*imageBg, 0.847f, 0.2);
    if (zazoviZarerBanner) co_await zazoviZarerBanner->AnimShowGain();
    co_await FadeTo(*imageBg, 0, 0.2);
    ui::PopupManager::CloseByName(GetName());
}

void ZazoviZarerAnimPopup::WhenDisabled() {
    // Done here and not at the end of PlayAnim, so that the banner also goes back when the popup
    // is disabled before the animation is over.
    if (zazoviZarerBanner) zazoviZarerBanner->PutBack();
}

void ZazoviZarerAnimPopup::Describe(Fields& fields) {
    fields.Add("imageBg", imageBg);
}

}  // namespace game

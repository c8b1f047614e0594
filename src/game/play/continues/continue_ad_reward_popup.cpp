/*
 * Runs the popup that offers the next reward video. Entering fills the badges, the text and the
 * buttons from what ContinueHelper knows, and a watched video fills them again and plays the badge
 * animation. It stays open after a video only while there are more to watch.
 */
#include "game/play/continues/continue_ad_reward_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/continues/move_badges.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

namespace game {

void ContinueAdRewardPopup::OnWillEnter(const ui::AnyValue&) {
    ApplyTheme(ThemeOfRunningLevel());
    badgeHolder->SetView();
    SetDescription();
    SetButtons();
    // Set on entering and taken back in OnWillLeave; the two calls belong together.
    ContinueHelper::SetAllAdChanceInfoAtContinueAdRewardPopup(true);
}

void ContinueAdRewardPopup::OnWillLeave() {
    ContinueHelper::SetAllAdChanceInfoAtContinueAdRewardPopup(false);
}

void ContinueAdRewardPopup::SetDescription() {
    descTMP->SetText(ContinueHelper::IsWatchAllAd() ? "You got all reward!\nBeat the level with extra moves!"
                                                    : "Watch another AD to claim\nthe next rewards!");
}

void ContinueAdRewardPopup::SetButtons() {
    const bool isAllWatched = ContinueHelper::IsWatchAllAd();
    goWatchButton->SetActive(!isAllWatched);
    // With every video watched the other button is hidden, and this one widens from 270 to 360.
    // Its height is kept.
    playButtonRect->SetSize({isAllWatched ? 360.f : 270.f, playButtonRect->Size().y});
}

engine::Task<> ContinueAdRewardPopup::Anim() {
    // Held until the function ends, so it covers the badge animation and the 0.3 seconds after it.
    const ui::ScreenMultiLock lock;
    co_await badgeHolder->Anim();
    co_await engine::Delay(0.3);
}

void ContinueAdRewardPopup::OnClickWatchAd() {
    StartRoutine(ProcessWatchAd());
}

engine::Task<> ContinueAdRewardPopup::ProcessWatchAd() {
    const bool isWatched = co_await ContinueHelper::ShowAd();
    if (isWatched) {
        badgeHolder->SetView();
        SetDescription();
        SetButtons();
        co_await Anim();
        // With videos left, the popup stays for the next one. After the last, or after one that
        // wasn't watched, it goes on to close.
        if (!ContinueHelper::IsWatchAllAd()) co_return;
    }
    // A notice may lie on top that says why there was no video. The player reads that first.
    ui::PopupManager::CloseWhenOnTop(*this);
}

void ContinueAdRewardPopup::Describe(engine::Fields& fields) {
    ThemedPopup::Describe(fields);
    fields.Add("playButtonRect", playButtonRect)
        .Add("goWatchButton", goWatchButton)
        .Add("descTMP", descTMP)
        .Add("badgeHolder", badgeHolder)
        .Operation("OnClickPlay", [] { ui::PopupManager::Close(); })
        .Operation("OnClickWatchAd", [this] { OnClickWatchAd(); });
}

}  // namespace game

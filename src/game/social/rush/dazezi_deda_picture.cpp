/*
 * Fills the picture of the rush's popups with its running or its ended look. The methods for the
 * end build on each other: InitOnClaim runs InitOnFinish, which runs InitInternal, and each adds
 * its own part. The tutorial button hides the current popup, shows the explanation, and brings the
 * hidden one back unless the player goes on to a level.
 */
#include "game/social/rush/dazezi_deda_picture.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/rush/dazezi_deda_popups.h"
#include "game/social/rush/rank_chest.h"
#include "game/ui/play_button_result.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using ui::PopupManager;

void DazeziDedaPicture::InitInternal(Season season, TutorialButton tutorialButton) {
    const bool isEnd = season == Season::Ended;
    bgImage->SetSprite(isEnd ? endImage : startImage);
    goOpen->SetActive(!isEnd);
    goEnd->SetActive(isEnd);
    goTutorialButton->SetActive(tutorialButton == TutorialButton::Shown);
    SetTimer();
}

void DazeziDedaPicture::InitOnFinish(int rank) {
    InitInternal(Season::Ended, TutorialButton::Hidden);
    // Off by default, so that a chest from an earlier claim does not linger. InitOnClaim switches
    // it on again, and so must do it after this call.
    goReward->SetActive(false);
    rankText->SetText(fmt::format("#{0}", rank));
}

void DazeziDedaPicture::InitOnClaim(int rank, const std::string& spriteName) {
    InitOnFinish(rank);
    goReward->SetActive(true);
    rewardChest->Init(RankChest(rank, spriteName, 0.8f));
}

// InitInternal calls this without a callback. A caller who wants one has to set the timer after
// InitOnOpen, as DazeziDedaAlarmPopup::SetView does.
void DazeziDedaPicture::SetTimer(std::function<void()> onTimerEnd) {
    // The service has the last word, whatever the clock says.
    timerHolder->StartTimer(
        DazeziDedaHelper::IsSeasonEnd() ? Moment() : DazeziDedaHelper::Instance().EndTime(),
        std::move(onTimerEnd));
}

void DazeziDedaPicture::OnClickTutorial() {
    // No routine: the picture is switched off with its popup.
    foundation::ApplicationScope().Run(ShowAlarmPopup(*this));
}

// Static and given a handle, because the picture may be gone when the awaited popup closes; the
// handle is tested before its use.
Task<> DazeziDedaPicture::ShowAlarmPopup(Handle<DazeziDedaPicture> picture) {
    if (PopupManager::CurrentPopup<DazeziDedaAlarmPopup>()) co_return;
    // Taken before the explanation is shown, as that would be the current popup afterwards.
    const Handle<ui::BasePopupHandler> hidden = PopupManager::CurrentPopup<ui::BasePopupHandler>();
    co_await PopupUtility::HideSpuriously(hidden.Get());
    const ui::AnyValue answer =
        co_await PopupManager::ShowAsync(DazeziDedaAlarmPopup::Name, DazeziDedaAlarmPopup::State::AfterJoin);
    // The player leaves for a level, so all popups close with this answer and the hidden one is
    // not brought back.
    if (answer.Or<PlayButtonResult>().goToLevel) co_return PopupManager::CloseAllImmediate(answer);
    co_await PopupUtility::ShowSpuriously(hidden.Get(), [picture] {
        // The season may have ended behind the explanation, so the timer is set afresh from the
        // present state.
        if (picture) picture->SetTimer();
    });
}

void DazeziDedaPicture::Describe(Fields& fields) {
    fields.Add("bgImage", bgImage)
        .Add("goOpen", goOpen)
        .Add("goEnd", goEnd)
        .Add("goTutorialButton", goTutorialButton)
        .Add("rankText", rankText)
        .Add("goReward", goReward)
        .Add("rewardChest", rewardChest)
        .Add("timerHolder", timerHolder)
        .Add("startImage", startImage)
        .Add("endImage", endImage)
        .Operation("OnClickTutorial", [this] { OnClickTutorial(); });
}

}  // namespace game

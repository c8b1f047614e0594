/*
 * Runs the invitation and the ranking of the rush. The invitation chooses its text by the State it
 * is opened with and turns to its closing look when the picture's timer runs out. The ranking
 * starts a routine that awaits the refreshed data and only then sets the table, the buttons and
 * the picture. Claim and Finish run in the application scope rather than as routines of the popup,
 * so stopping the refresh does not stop them.
 */
#include "game/social/rush/dazezi_deda_popups.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/ranking/competition/vantrell_rush_root.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/rush/dazezi_deda_picture.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "game/ui/bubbles/bubble_helper.h"

namespace game {

using namespace engine;

// -- the invitation

void DazeziDedaAlarmPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    DazeziDedaHelper::OnShowAlarmPopup();
    // Opened without a State, the popup sets no text and starts no timer.
    if (const auto* const state = param.As<State>()) SetView(*state);
}

void DazeziDedaAlarmPopup::SetView(State state) {
    dazeziDedaPicture->InitOnOpen(DazeziDedaPicture::TutorialButton::Hidden);
    descText->SetText(state == State::BeforeJoin
                          ? "Beat a level to get unlimited lives\nand join Dazezi Deda!"
                          : "Beat levels to collect hats\nand compete with others\nfor amazing rewards!");
    // InitOnOpen has just started the timer without a callback, so the one that leads to ShowEnd
    // has to follow it.
    dazeziDedaPicture->SetTimer([this] { ShowEnd(); });
}

void DazeziDedaAlarmPopup::ShowEnd() {
    descText->SetText("Dazezi Deda is over!\nSee you next season!");
    playButton->SetActive(false);
    continueButton->SetActive(true);
}

void DazeziDedaAlarmPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("dazeziDedaPicture", dazeziDedaPicture)
        .Add("descText", descText)
        .Add("playButton", playButton)
        .Add("continueButton", continueButton);
}

// -- the ranking

void DazeziDedaPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    refreshing = StartRoutine(Refresh());
}

void DazeziDedaPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    // Refresh may still be waiting for the service or for the table to load. Stopped here, it does
    // not go on to fill a popup that is leaving.
    StopRoutine(refreshing);
    BubbleHelper::Instance().UnInit();
}

void DazeziDedaPopup::OnDidLeave() {
    root->Abandon();
}

Task<> DazeziDedaPopup::Refresh() {
    DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    pictureHandler->SetTimer();
    root->InitBeforeRefreshServer();
    co_await rush.RefreshServerCached();

    SetContent();
    SetButton();
    // CanEscape reads this flag. It is false until the first refresh is through, so the popup is
    // not locked while the data is on its way.
    isCurtainLock = rush.CanClaim();
    CheckFinished();
    co_await SetPictureAsync();
}

void DazeziDedaPopup::CheckFinished() {
    foundation::ApplicationScope().Run(DazeziDedaHelper::Instance().Finish());
}

void DazeziDedaPopup::SetContent() {
    root->Init(VantrellRushHelper::User());
    root->Refresh();
}

// A waiting reward leaves the claim button alone. With nothing to claim, a running season shows
// only the close button, and an ended one shows close and continue together.
void DazeziDedaPopup::SetButton() {
    const bool canClaim = DazeziDedaHelper::Instance().CanClaim();
    closeButton->SetActive(!canClaim);
    claimButton->SetActive(canClaim);
    continueButton->SetActive(!canClaim && DazeziDedaHelper::IsSeasonEnd());
}

Task<> DazeziDedaPopup::SetPictureAsync() {
    // The picture keeps its earlier look until the table has loaded; just its timer was set at the
    // start of Refresh.
    co_await WaitUntil([this] { return root->IsCompleteLoading(); });
    const DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    if (!rush.IsSeasonEnd()) {
        pictureHandler->InitOnOpen(DazeziDedaPicture::TutorialButton::Shown);
    } else if (rush.CanClaim()) {
        // At rank 3 with a reward waiting, the picture shows "#3" and the chest. Once nothing is
        // left to claim, the branch below shows "#3" alone.
        pictureHandler->InitOnClaim(rush.MyData()->rank, rush.GetMySmallRewardChestSpriteName());
    } else {
        pictureHandler->InitOnFinish(rush.MyData()->rank);
    }
}

void DazeziDedaPopup::OnClickClaim() {
    foundation::ApplicationScope().Run(DazeziDedaHelper::Instance().Claim());
}

void DazeziDedaPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("pictureHandler", pictureHandler)
        .Add("root", root)
        .Add("closeButton", closeButton)
        .Add("claimButton", claimButton)
        .Add("continueButton", continueButton)
        .Operation("OnClickClaim", [] { OnClickClaim(); });
}

}  // namespace game

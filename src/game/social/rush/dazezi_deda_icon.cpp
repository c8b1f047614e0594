/*
 * Drives the home icon of the rush. The decisions come from the DazeziDedaHelper singleton, while
 * the icon keeps just its widgets and the id of its end check. Redraw paints the icon and then
 * starts a routine that acts only within two seconds after the end time: it lets the helper finish
 * the rush and paints once more. ShowPopup picks one of four flows by the helper's state.
 */
#include "game/social/rush/dazezi_deda_icon.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/rush/dazezi_deda_popups.h"
#include "game/ui/widgets/scene/extensions.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "platform/time/server_time_manager.h"

namespace game {

using namespace engine;

// This and PopupOpenParam test the same CanJoin, so name and parameter fit together: a State goes
// only to DazeziDedaAlarmPopup, which reads it on entering.
std::string DazeziDedaIcon::PopupName() const {
    return DazeziDedaHelper::Instance().CanJoin() ? DazeziDedaAlarmPopup::Name : DazeziDedaPopup::Name;
}

ui::AnyValue DazeziDedaIcon::PopupOpenParam() const {
    return DazeziDedaHelper::Instance().CanJoin() ? DazeziDedaAlarmPopup::State::BeforeJoin : ui::AnyValue();
}

bool DazeziDedaIcon::CanShow() const {
    return DazeziDedaHelper::Instance().CanShowIcon();
}

bool DazeziDedaIcon::CanAnimIcon() const {
    return DazeziDedaHelper::Instance().CanAnimIcon();
}

ICollectForIconAnim& DazeziDedaIcon::CollectForIconAnim() {
    return DazeziDedaHelper::Instance().IconAnimProgress();
}

// The first test that holds wins: joining goes before the start popup, that before the end popup,
// and the plain ranking is what remains.
Task<ui::AnyValue> DazeziDedaIcon::ShowPopup() {
    DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    if (rush.CanJoin()) return BaseIcon::ShowPopup();
    if (rush.CanExposeRankStartPopup()) return rush.ShowStartRankPopupProcess();
    if (rush.CanExposeRankEndPopup()) return rush.ShowEndRankPopupProcess();
    return rush.ShowRankPopupProcess();
}

// It outlasts the home: wins that wait for the service count as soon as the ranking has come.
void DazeziDedaIcon::Initialize() {
    DazeziDedaHelper::Instance().OnEnterMainPage();
}

void DazeziDedaIcon::Redraw() {
    Draw();
    // CheckEnd can still be waiting in OnFinish when the next Redraw comes, so a second one is not
    // started beside it.
    if (!IsRunning(endCheck)) endCheck = StartRoutine(CheckEnd());
}

void DazeziDedaIcon::Draw() {
    const DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    const bool canShowOpenRoot = rush.CanClaim();
    SetRank();
    goAlert->SetActive(rush.CanShowAlert());
    bgImage->SetSprite(canShowOpenRoot ? "bg_btn_complete" : "bg_btn_rush");
    Extensions::SetNativeSize(*bgImage);
    normalRoot->SetActive(!canShowOpenRoot);
    openRoot->SetActive(canShowOpenRoot);
    timerHolder->Object().SetActive(!canShowOpenRoot);
    if (!canShowOpenRoot) SetTimer();
}

void DazeziDedaIcon::SetRank() {
    // This is the rank stored in the preferences, not the live one, so the icon keeps it until a
    // new one is stored. Zero counts as no rank and hides the root.
    const int rank = DazeziDedaHelper::Instance().IconAnimProgress().CachedRankOnIcon();
    const bool hasRank = DazeziDedaHelper::HasJoined() && rank != 0;
    rankRoot->SetActive(hasRank);
    rankText->SetText(hasRank ? std::to_string(rank) : "");
}

void DazeziDedaIcon::SetTimer() {
    if (DazeziDedaHelper::HasCheckedFinishedAndNeedToReset()) return timerHolder->SetTimerWhenFinished();
    timerHolder->SetTimerText(DazeziDedaHelper::Instance().EndTime());
}

Task<> DazeziDedaIcon::CheckEnd() {
    DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    const TimeSpan sinceEnd =
        platform::ServerTimeManager::GetUtcTime(platform::TimeBase::Server) - rush.EndTime();
    // With an end at 12:00:00, a check at 12:00:01 goes on, while one at 12:00:00 sharp or from
    // 12:00:02 onwards stops here. A rush long over is therefore not finished again at each
    // redraw.
    if (sinceEnd <= TimeSpan::zero() || sinceEnd >= std::chrono::seconds(2)) co_return;
    co_await rush.OnFinish();
    // Not Redraw, which would check again for as long as those seconds last.
    Draw();
}

void DazeziDedaIcon::Describe(Fields& fields) {
    fields.Add("normalRoot", normalRoot)
        .Add("openRoot", openRoot)
        .Add("bgImage", bgImage)
        .Add("rankRoot", rankRoot)
        .Add("rankText", rankText)
        .Add("timerHolder", timerHolder)
        .Add("goAlert", goAlert)
        .Add("collectAnimStrategy", collectAnimStrategy);
}

}  // namespace game

#include "game/social/race/screens/devad_ovizu_start_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/social/race/screens/devad_ovizu_join.h"
#include "game/social/race/screens/devad_ovizu_texts.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "platform/core/growing_pause.h"
#include "ui/popup/popup_manager.h"

namespace game {

void DevadOvizuStartPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    cts = engine::CancellationSource();
    if (const auto* const state = param.As<State>()) SetView(*state);
}

void DevadOvizuStartPopup::OnWillLeave() {
    ShowLoadingAnim(false);
    cts.Cancel();
}

void DevadOvizuStartPopup::SetView(State state) {
    SetDescription(state);
    SetTimer();
    ShowLoadingAnim(false);
}

void DevadOvizuStartPopup::SetTimer() {
    timerHolder->StartTimer(DevadOvizuHelper::EndTime(), [this] { StartRoutine(AwaitNextSeason()); });
}

engine::Task<> DevadOvizuStartPopup::AwaitNextSeason() {
    description->SetText(DevadOvizuTexts::SeasonOver);
    ShowLoadingAnim(isJoinConnecting);
    for (platform::GrowingPause pause; !co_await DevadOvizuHelper::RenewInvitation();)
        co_await engine::Delay(pause.Next());
    SetDescription(State::SeasonStart);
    SetTimer();
    ShowLoadingAnim(isJoinConnecting);
}

void DevadOvizuStartPopup::SetDescription(State state) {
    switch (state) {
        case State::SeasonStart:
            return description->SetText(DevadOvizuTexts::Goal());
        case State::TableEndSuccess:
            return description->SetText(DevadOvizuTexts::Ranked(DevadOvizuHelper::MyLastRaceRank()));
        case State::TableEndFail:
            return description->SetText(DevadOvizuTexts::NotRanked);
    }
}

void DevadOvizuStartPopup::ShowLoadingAnim(bool isOn) {
    isJoinConnecting = isOn;
    goBuffering->SetActive(isOn);
    // There is nothing to start between two seasons.
    goStartButton->SetActive(!isOn && VantrellRaceHelper::IsSeasonOpen());
}

void DevadOvizuStartPopup::OnClickClose() {
    if (!isJoinConnecting) ui::PopupManager::Close(DefaultCloseParam());
}

void DevadOvizuStartPopup::OnClickStart() {
    if (!isJoinConnecting) StartRoutine(ClickStartAsync());
}

engine::Task<> DevadOvizuStartPopup::ClickStartAsync() {
    if (co_await TryToJoinDevadOvizu(
            "open_popup", [this](bool isOn) { ShowLoadingAnim(isOn); }, cts.Token()))
        ui::PopupManager::Close(CloseParam::JoinSuccess);
}

void DevadOvizuStartPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("description", description)
        .Add("goBuffering", goBuffering)
        .Add("goStartButton", goStartButton)
        .Add("timerHolder", timerHolder)
        .Operation("OnClickStart", [this] { OnClickStart(); });
}

}  // namespace game

#include "game/social/race/screens/devad_ovizu_start_popup.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/social/race/screens/devad_ovizu_join.h"
#include "game/social/race/screens/devad_ovizu_texts.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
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
    timerHolder->StartTimer(DevadOvizuHelper::EndTime());
    ShowLoadingAnim(false);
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
    goStartButton->SetActive(!isOn);
}

void DevadOvizuStartPopup::OnClickClose() {
    VantrellRaceHelper::PlayButtonSound();
    if (!isJoinConnecting) ui::PopupManager::Close(DefaultCloseParam());
}

void DevadOvizuStartPopup::OnClickStart() {
    VantrellRaceHelper::PlayButtonSound();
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

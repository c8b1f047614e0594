#pragma once

#include "game/social/race/rules/devad_ovizu_enums.h"
#include "ui/popup/base_popup_handler.h"

namespace engine {
class TextLabel;
}

namespace game {

class TickAnimTimerHolder;

// Invites the player to a table, and joins it. It is opened with a State.
class DevadOvizuStartPopup final : public ui::BasePopupHandler {
public:
    using State = DevadOvizuStartState;
    using CloseParam = DevadOvizuStartAnswer;

    DevadOvizuStartPopup() : BasePopupHandler("DevadOvizuStartPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    ui::AnyValue DefaultCloseParam() const override { return CloseParam::Close; }
    void OnClickClose() override;
    void OnClickStart();

    void Describe(engine::Fields& fields) override;

private:
    bool CanEscape() const override { return BasePopupHandler::CanEscape() && !isJoinConnecting; }
    void SetView(State state);
    void SetDescription(State state);
    void SetTimer();
    void ShowLoadingAnim(bool isOn);
    engine::Task<> AwaitNextSeason();
    engine::Task<> ClickStartAsync();

    engine::TextLabel* description = nullptr;
    engine::SceneObject* goBuffering = nullptr;
    engine::SceneObject* goStartButton = nullptr;
    TickAnimTimerHolder* timerHolder = nullptr;
    bool isJoinConnecting = false;
    engine::CancellationSource cts;
};

}  // namespace game

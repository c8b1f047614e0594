#pragma once

#include "engine/core/tasks/completion_source.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "ui/popup/base_popup_handler.h"

#include <deque>

namespace engine {
class Animator;
class TextLabel;
}  // namespace engine

namespace game {

class DailySpinPopupView;

// Offers the spins that the day has left, one after the other. After a spin on the wheel that it shows it
// answers a RewardParam, whose rewards were given already.
class DailySpinPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "DailySpinPopup";

    DailySpinPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    ui::AnyValue DefaultCloseParam() const override;
    void Describe(engine::Fields& fields) override;

private:
    static constexpr int None = -1;

    void Init();
    void InitQueue();
    void UnInit();
    void StartOver();
    // The home goes on looking for midnight under the popup.
    bool HasDayChanged() const;
    void Refresh();
    void RefreshButton();

    void OnClickButton();
    engine::Task<> Spin(DailySpinManager::Pick pick);
    engine::Task<> AnimSpin(int index);
    engine::Task<> AnimChange();
    void OnChangeWheel();

    void OnClickCheatReset();
    // By the id of a slot's reward, or "jackpot".
    void OnClickCheatPickReward(const std::string& name);

    DailySpinPopupView* glintWheel = nullptr;
    DailySpinPopupView* coinWheel = nullptr;
    engine::SceneObject* goWheels = nullptr;
    engine::SceneObject* goEnd = nullptr;
    engine::Animator* animator = nullptr;
    engine::TextLabel* buttonText = nullptr;
    engine::SceneObject* goCheat = nullptr;

    std::deque<DailySpinPopupView*> queue;  // of the spins after the one that is offered
    DailySpinPopupView* prevPopupView = nullptr;
    DailySpinPopupView* currentPopupView = nullptr;
    int expectedSpinIndex = 0;
    int prevGotRewardIndex = None;  // the same wheel doesn't give it twice in a row
    bool isEnd = false;
    engine::CompletionSource<bool> onChangeWheelTask, onChangeCompleteTask, onCompleteHideTitle;
};

}  // namespace game

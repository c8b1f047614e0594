#pragma once

#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/core/quest_button.h"

namespace engine {
class LayoutRect;
}

namespace game {

// The cake on the home. Its gauge is that of the running step, and a badge counts the chests that wait.
class ZedoZarizBanner final : public QuestButton {
public:
    static constexpr const char* CompleteBGName = "bg_btn_complete";
    static constexpr const char* NormalBGName = "bg_btn_zedozariz";

    ZedoZarizManager& TargetEvent() const override { return ZedoZarizManager::Instance(); }
    int Priority() const override { return 4; }
    bool CanShow() const override { return QuestButton::CanShow() && TargetEvent().HasEverOpened(); }
    bool CanPlayCompleteAnim() const override;
    engine::Task<> AnimProgressUI() override;

    void Describe(engine::Fields& fields) override;

private:
    // Only right at a goal: with the next berry the gauge is back.
    bool CanShowFullRoot() const override;
    void InitGainIcon(int count) override;
    void SetSprite() override;
    void SetCake();
    void SetBg();
    void SetAlert() override;
    void SetGaugeBeforeAnim() override;

    int ShownStep() const { return TargetEvent().GetCurrentProgressStepIndex(ProgressType::Icon); }
    int StepStart() const { return TargetEvent().GetPreviousStepGoalCount(ProgressType::Icon); }
    int StepLength() const { return ZedoZarizManager::GetStepGoalCount(ShownStep()) - StepStart(); }

    engine::Image* cakeImage = nullptr;
    engine::LayoutRect* cakeRect = nullptr;
    engine::Image* bgImage = nullptr;
    engine::SceneObject* goRewardCountBadge = nullptr;
    engine::TextLabel* badgeCount = nullptr;
};

}  // namespace game

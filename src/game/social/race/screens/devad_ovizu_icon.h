#pragma once

#include "game/meta/home/icons/base_icon.h"
#include "game/social/race/devad_ovizu_helper.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class TextBubble;
class TickTextTimerHolder;

// The dog race at home: the player's place and the time left, or the reward that waits.
class DevadOvizuIcon final : public BaseIcon, public IIconToAnim, public IAnimSpecsForCollectingIcon {
public:
    using BubbleState = DevadOvizuHelper::BubbleState;

    std::string PopupName() const override { return "DevadOvizuPopup"; }
    int Priority() const override { return 1; }
    bool CanShow() const override { return DevadOvizuHelper::CanShowIcon(); }
    void Redraw() override;
    void Initialize() override { SetBubble(BubbleState::None); }
    void UnInitialize() override { SetBubble(BubbleState::None); }
    engine::Task<> ProcessAfterMainFlow() override;
    engine::Task<ui::AnyValue> ShowPopup() override;

    bool CanAnimIcon() const override { return DevadOvizuHelper::CanAnimIcon(); }
    engine::Task<> AnimIcon() override { return collectAnimStrategy->Anim(*this); }
    ICollectForIconAnim& CollectForIconAnim() override { return *DevadOvizuHelper::CollectForIconAnim(); }
    bool CanPlayCompleteAnim() const override { return DevadOvizuHelper::CanClaim(); }
    // A level is always one step, and there is no gauge.
    void InitGainIcon() override {}
    engine::Task<> AnimProgressUI() override { return {}; }
    void SetProgressReset() override {}

    void WhenDisabled() override { SetBubble(BubbleState::None); }
    void Describe(engine::Fields& fields) override;

private:
    static bool CanShowOpenView() { return DevadOvizuHelper::CanClaim() && !DevadOvizuHelper::CanAnimIcon(); }
    void SetRank();
    void SetTimer();
    void SetBubble(BubbleState state);
    engine::Task<> ShowBubbleAnim(BubbleState state);

    engine::SceneObject* normalRoot = nullptr;
    engine::SceneObject* openRoot = nullptr;
    engine::Image* bgImage = nullptr;
    engine::TextLabel* rankText = nullptr;
    TickTextTimerHolder* timerHolder = nullptr;
    engine::SceneObject* goAlertRed = nullptr;
    TextBubble* textBubble = nullptr;
    CollectAnimStrategy* collectAnimStrategy = nullptr;
};

}  // namespace game

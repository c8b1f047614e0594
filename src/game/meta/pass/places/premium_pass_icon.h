#pragma once

#include "game/meta/home/icons/base_icon.h"
#include "game/meta/home/icons/collect_anim_strategy.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class BaseTimerHolder;
class Gauge;

// The pass on the home screen: a step in progress, a step that was reached and not yet seen, or the end of
// the season. A tap runs the flow that is due, or opens the track.
class PremiumPassIcon final : public BaseIcon, public IIconToAnim, public IAnimSpecsForCollectingIcon {
public:
    std::string PopupName() const override;
    int Priority() const override { return 1; }
    bool CanShow() const override;
    void Redraw() override;
    engine::Task<ui::AnyValue> ShowPopup() override;

    bool CanAnimIcon() const override;
    engine::Task<> AnimIcon() override { return collectAnimStrategy->Anim(*this); }

    ICollectForIconAnim& CollectForIconAnim() override;
    void InitGainIcon() override;
    bool CanPlayCompleteAnim() const override;
    engine::Task<> AnimProgressUI() override;
    void SetProgressReset() override {}

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* normalRoot = nullptr;
    engine::SceneObject* openRoot = nullptr;
    engine::SceneObject* finishRoot = nullptr;
    engine::Image* bgImage = nullptr;
    Gauge* gauge = nullptr;
    BaseTimerHolder* timerHolder = nullptr;
    engine::SceneObject* goRewardCountBadge = nullptr;
    engine::TextLabel* badgeCount = nullptr;
    engine::SceneObject* goShineKey = nullptr;
    engine::TextLabel* gainCountText = nullptr;
    CollectAnimStrategy* collectAnimStrategy = nullptr;
};

}  // namespace game

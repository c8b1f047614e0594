#pragma once

#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/home/icons/base_icon.h"
#include "game/meta/home/icons/collect_anim_strategy.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class BaseTickTimerHolder;
class Gauge;

// A collect event's icon on the home: a gauge, the time left, an alert dot, and another look while a reward
// waits. The gauge shows what the icon has shown so far, and counts up only in the collect animation.
class QuestButton : public BaseIcon, public IIconToAnim, public IAnimSpecsForCollectingIcon {
public:
    virtual CollectEventController& TargetEvent() const = 0;

    std::string PopupName() const override { return TargetEvent().RelatedPopupName(); }
    bool CanShow() const override { return TargetEvent().CanShow(); }
    void Redraw() override;

    bool CanAnimIcon() const override { return TargetEvent().CanAnimIcon(); }
    engine::Task<> AnimIcon() override { return collectAnimStrategy->Anim(*this); }
    ICollectForIconAnim& CollectForIconAnim() override { return TargetEvent(); }
    void InitGainIcon() final { InitGainIcon(TargetEvent().DeltaCount()); }
    bool CanPlayCompleteAnim() const override { return TargetEvent().CanClaim(ProgressType::Total); }
    engine::Task<> AnimProgressUI() override;
    void SetProgressReset() override;

    void Describe(engine::Fields& fields) override;

protected:
    virtual void InitGainIcon(int count) = 0;
    virtual bool CanShowFullRoot() const { return TargetEvent().CanClaim(ProgressType::Icon); }
    bool CanShowNormalRoot() const { return !CanShowFullRoot(); }

    // The steps of Redraw. It comes every second, so an object that is to stay is never switched off between
    // them: that would start its animation anew.
    virtual void BeforeRedraw() {}
    virtual void SetAlert();
    virtual void SetSprite() = 0;
    virtual void SetRoot();
    virtual void SetTimer();
    virtual void SetGaugeBeforeAnim();

    engine::SceneObject* normalRoot = nullptr;
    engine::SceneObject* fullRoot = nullptr;
    Gauge* gauge = nullptr;
    BaseTickTimerHolder* timerHolder = nullptr;
    engine::SceneObject* goAlert = nullptr;
    engine::Image* gainIcon = nullptr;
    engine::TextLabel* gainCountText = nullptr;
    CollectAnimStrategy* collectAnimStrategy = nullptr;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"

#include <string>
#include <vector>

namespace game {

class DailySpinLightHandler;
class RewardDrawer;

// A wheel of the spin's popup. Slot i lies between 45 i and 45 (i + 1) degrees, counter-clockwise from the
// pointer. Both wheels play their states on the popup's animator.
class DailySpinPopupView : public engine::Component {
public:
    static constexpr double UIAnimDuration = 0.1;
    static constexpr double SpinDuration = 4;

    virtual std::string ButtonText() const = 0;
    virtual void Init();
    virtual void UnInit();
    virtual void HideUI() { HideButtonAnim(); }
    virtual engine::Task<> ShowUI();

    void IdleView() { Play(IdleAnimName()); }
    void HideButtonAnim() { Play(HideButtonAnimName()); }
    void HideTitleAnim() { Play(HideTitleAnimName()); }
    void RefreshItems();
    // At least five turns, to the middle of that slot.
    engine::Task<> AnimSpin(int rewardIndex);

    void Describe(engine::Fields& fields) override;

private:
    virtual std::string AnimPrefix() const = 0;
    std::string IdleAnimName() const { return AnimPrefix() + "_idle"; }
    std::string HideButtonAnimName() const { return AnimPrefix() + "_hideButton"; }
    std::string HideTitleAnimName() const { return AnimPrefix() + "_hideTitle"; }
    void Play(const std::string& animName);
    void ResetRotation();
    // From 0 to 360.
    float WheelAngle() const;
    engine::Task<> AnimRotateArrow();

    std::vector<RewardDrawer*> rewardDrawers;  // none for the jackpot
    DailySpinLightHandler* lightHandler = nullptr;
    engine::SceneObject* wheel = nullptr;
    engine::SceneObject* arrow = nullptr;
};

// For the free spin.
class DailySpinGlintWheel final : public DailySpinPopupView {
public:
    std::string ButtonText() const override { return "Spin!"; }

private:
    std::string AnimPrefix() const override;
};

// For the paid ones, with the coin bar above it.
class DailySpinCoinWheel final : public DailySpinPopupView {
public:
    std::string ButtonText() const override;
    void Init() override;
    void UnInit() override;
    void HideUI() override;
    engine::Task<> ShowUI() override;

private:
    std::string AnimPrefix() const override;
};

}  // namespace game

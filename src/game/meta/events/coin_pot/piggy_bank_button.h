/*
 * Declares the piggy bank's home icon and the strategy that gives its collecting animation a
 * sound. The button is the icon and also the object being animated: AnimIcon hands the button to
 * the strategy, and the interfaces it implements supply the steps and the gauge.
 */
#pragma once

#include "game/meta/home/icons/base_icon.h"
#include "game/meta/home/icons/collect_anim_strategy.h"

#include <vector>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class Gauge;

class PiggyBankCollectAnimStrategy final : public CollectAnimStrategy {
    void PlayEarnSound() override;
};

// The piggy bank on the home. It shows the coins that it has been seen to collect.
class PiggyBankButton final : public BaseIcon,
                              public IIconToAnim,
                              public IAnimSpecsForCollectingIcon,
                              ICollectForIconAnim {
public:
    std::string PopupName() const override;
    ui::AnyValue PopupOpenParam() const override;
    int Priority() const override { return 4; }
    bool CanShow() const override;
    void Redraw() override;

    bool CanAnimIcon() const override;
    // The strategy pointer is used without a test, so it must be filled in before the first
    // animation.
    engine::Task<> AnimIcon() override { return collectAnimStrategy->Anim(*this); }
    // ICollectForIconAnim is a private base; the conversion works here because it is made inside
    // the class.
    ICollectForIconAnim& CollectForIconAnim() override { return *this; }
    void InitGainIcon() override;
    bool CanPlayCompleteAnim() const override;
    engine::Task<> AnimProgressUI() override;
    // Empties just the drawn gauge; the bank's counts stay as they are.
    void SetProgressReset() override { SetGauge(0); }

    void Describe(engine::Fields& fields) override;

private:
    void UpdateIconProgress() override;
    void SetGauge(int coins);

    engine::Image* bgImage = nullptr;
    engine::SceneObject* goNormalPiggyImage = nullptr;
    engine::SceneObject* goFullPiggyImage = nullptr;
    engine::SceneObject* goCanBuyCoinDeco = nullptr;
    std::vector<engine::SceneObject*> goFullCoinDecos;
    engine::SceneObject* goFlare = nullptr;
    engine::SceneObject* normalRoot = nullptr;
    engine::SceneObject* fullRoot = nullptr;
    Gauge* gauge = nullptr;
    engine::TextLabel* gainCountText = nullptr;
    CollectAnimStrategy* collectAnimStrategy = nullptr;
};

}  // namespace game

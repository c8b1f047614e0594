#pragma once

#include "game/play/popups/banners/banner_popup.h"

namespace game {

class CustomPlayGameController;

// Shows an ability that the level begins with, and lets it fly to the moves. It is opened with a pointer to
// the running CustomPlayGameController.
class ReadyRibbonPopup final : public BannerPopup {
public:
    ReadyRibbonPopup() : BannerPopup("ReadyRibbonPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Appear(CustomPlayGameController* controller);
    void GainAbilityAnimation(CustomPlayGameController& controller);

    engine::SceneObject* abilityIcon = nullptr;
};

}  // namespace game

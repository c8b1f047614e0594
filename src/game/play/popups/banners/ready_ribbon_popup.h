#pragma once

#include "game/play/popups/banners/banner_popup.h"

namespace engine {
class TextLabel;
}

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
    // The mascot is part of the template, so there is nothing to wait for.
    static engine::Task<> LoadMascot() { return {}; }
    void GainAbilityAnimation(CustomPlayGameController& controller);

    engine::SceneObject* abilityIcon = nullptr;
    // Both may be missing, and stay as the template has them.
    engine::TextLabel* abilityCount = nullptr;
    engine::SceneObject* dragonRoot = nullptr;
};

}  // namespace game

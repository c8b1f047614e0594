/*
 * Declares the popup part that offers the activation: Init sets it up for the player's state, and
 * Close takes the press away.
 */
#pragma once

#include "engine/scene/component.h"

namespace game {

class PremiumPassPopupActivateButton final : public engine::Component {
public:
    void Init();
    // The season is over.
    void Close();

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* goWhenNotPremiumUser = nullptr;
    engine::SceneObject* goWhenPremiumUser = nullptr;
};

}  // namespace game

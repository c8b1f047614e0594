#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/meta/pass/track/shown_step.h"

#include <functional>

namespace engine {
class Button;
}

namespace game {

// What a row offers: its reward, the same behind a ticket, a ticket alone, a check mark, or nothing.
class PremiumPassPopupStepStateViewHandler final : public engine::Component {
public:
    void Init(ShownStep shown);
    // The old look shrinks away, and the one that fits then grows.
    void AnimChange(ShownStep shown);
    // In place of all others.
    void AddButtonListener(std::function<void()> action);
    engine::Button& ClaimButton() const { return *claimButton; }

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* GetActivatedObject(ShownStep shown) const;
    void ShowOnly(engine::SceneObject* chosen, float scale);
    engine::Tween AnimRelease();
    void AnimShow(ShownStep shown);
    static void OnClickTicket();

    engine::Button* claimButton = nullptr;
    engine::SceneObject* goClaimButton = nullptr;
    engine::SceneObject* goTClaimWithTicketButton = nullptr;
    engine::SceneObject* goTicketButton = nullptr;
    engine::SceneObject* goCheck = nullptr;
    // What stands behind the ticket while it is sold, and when it isn't.
    engine::SceneObject* claimWithTicket = nullptr;
    engine::SceneObject* noTicketOnSale = nullptr;
    engine::SceneObject* cachedActivatedGameObject = nullptr;
    engine::Tween change;
};

}  // namespace game

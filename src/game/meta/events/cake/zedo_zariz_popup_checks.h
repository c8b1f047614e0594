/*
 * Offers the cake event's popup at its opening and at its end: two conditions on the manager's
 * state share one popup name, asked of the manager on each call.
 */
#pragma once

#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

class ZedoZarizPopupCheck : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return ZedoZarizManager::Instance().RelatedPopupName(); }
};

class ZedoZarizOpenPopupCheck final : public ZedoZarizPopupCheck {
public:
    bool CanShow() const override {
        ZedoZarizManager& cake = ZedoZarizManager::Instance();
        // CanShowUnlockPopup alone is not enough; the end check asks nothing of HasEverOpened.
        return cake.CanShowUnlockPopup() && cake.HasEverOpened();
    }
};

class ZedoZarizEndPopupCheck final : public ZedoZarizPopupCheck {
public:
    bool CanShow() const override { return ZedoZarizManager::Instance().CanShowEndPopup(); }
};

}  // namespace game

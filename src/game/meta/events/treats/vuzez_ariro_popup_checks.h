/*
 * Two checks decide whether the treats' popup may be shown, one for its opening and one for its
 * end. Both leave the conditions to the manager and share the popup's name through their base.
 */
#pragma once

#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

class VuzezAriroPopupCheck : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return VuzezAriroManager::Instance().RelatedPopupName(); }
};

class VuzezAriroOpenPopupCheck final : public VuzezAriroPopupCheck {
public:
    // An event that has never opened is held back here, even if its unlock popup could be shown.
    bool CanShow() const override {
        return VuzezAriroManager::Instance().CanShowUnlockPopup() &&
               VuzezAriroManager::Instance().HasEverOpened();
    }
};

class VuzezAriroEndPopupCheck final : public VuzezAriroPopupCheck {
public:
    bool CanShow() const override { return VuzezAriroManager::Instance().CanShowEndPopup(); }
};

}  // namespace game

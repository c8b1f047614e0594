#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

// Each runs a flow of the pass, which opens its own popups.
class PremiumPassPopupCheck : public BaseCheckablePopup {
public:
    std::string PopupName() const override;
};

class PremiumPassOpenPopupCheck final : public PremiumPassPopupCheck {
public:
    bool CanShow() const override;
    engine::Task<ui::AnyValue> ShowPopup() override;
};

// For an activation that took place away from the home.
class PremiumPassPurchasePopupCheck final : public PremiumPassPopupCheck {
public:
    bool CanShow() const override;
    engine::Task<ui::AnyValue> ShowPopup() override;
};

class PremiumPassEndPopupCheck final : public PremiumPassPopupCheck {
public:
    bool CanShow() const override;
    engine::Task<ui::AnyValue> ShowPopup() override;
};

}  // namespace game

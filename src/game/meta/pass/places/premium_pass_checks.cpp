/*
 * Lets the pass's start, purchase and end take part in a row of popups: CanShow asks
 * PremiumPassHelper whether the step is due, and ShowPopup runs it to its end.
 */
#include "game/meta/pass/places/premium_pass_checks.h"

#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"

namespace game {

std::string PremiumPassPopupCheck::PopupName() const {
    return PremiumPassPopup::Name;
}

bool PremiumPassOpenPopupCheck::CanShow() const {
    return PremiumPassHelper::CanProcessOpen();
}

engine::Task<ui::AnyValue> PremiumPassOpenPopupCheck::ShowPopup() {
    const auto closeParam = co_await PremiumPassHelper::ProcessStart();
    // The flow may finish without a parameter, and then the value is empty.
    co_return closeParam ? ui::AnyValue(*closeParam) : ui::AnyValue();
}

bool PremiumPassPurchasePopupCheck::CanShow() const {
    return PremiumPassHelper::CanProcessPurchase();
}

engine::Task<ui::AnyValue> PremiumPassPurchasePopupCheck::ShowPopup() {
    // This flow has no result to hand on, hence the empty value.
    co_await PremiumPassHelper::ProcessAfterPurchase();
    co_return ui::AnyValue();
}

bool PremiumPassEndPopupCheck::CanShow() const {
    return PremiumPassHelper::CanProcessEnd();
}

engine::Task<ui::AnyValue> PremiumPassEndPopupCheck::ShowPopup() {
    co_await PremiumPassHelper::ProcessEnd();
    co_return ui::AnyValue();
}

}  // namespace game

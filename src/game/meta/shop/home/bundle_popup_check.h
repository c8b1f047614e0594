/*
 * One check class parameterised by a bundle id, with a final subclass for each bundle that does
 * nothing but pass its id. The id drives the sale check, the popup's open parameter and the record
 * made after closing.
 */
#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"
#include "game/meta/shop/store/store_item_info.h"

namespace game {

// Offers a bundle at home when its model says that it is time.
class BundlePopupCheck : public BaseCheckablePopup {
public:
    std::string PopupName() const override;
    ui::AnyValue PopupOpenParam() const override { return bundleId; }
    bool CanShow() const override;
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override;

protected:
    // Protected, so a check is made only through a subclass that fixes the id.
    explicit BundlePopupCheck(std::string bundleId) : bundleId(std::move(bundleId)) {}

private:
    // Const: what was checked in CanShow is the same bundle that is opened and then marked as
    // shown.
    const std::string bundleId;
};

class HardLevelBundlePopupCheck final : public BundlePopupCheck {
public:
    HardLevelBundlePopupCheck() : BundlePopupCheck(BundleId::HardLevel) {}
};

class SuperHardLevelBundlePopupCheck final : public BundlePopupCheck {
public:
    SuperHardLevelBundlePopupCheck() : BundlePopupCheck(BundleId::SuperHardLevel) {}
};

class LuckyBundlePopupCheck final : public BundlePopupCheck {
public:
    LuckyBundlePopupCheck() : BundlePopupCheck(BundleId::Lucky) {}
};

class BeginnerBundlePopupCheck final : public BundlePopupCheck {
public:
    BeginnerBundlePopupCheck() : BundlePopupCheck(BundleId::Beginner) {}
};

}  // namespace game

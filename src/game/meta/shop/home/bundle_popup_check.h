#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

// Offers a bundle at home when its model says that it is time.
class BundlePopupCheck final : public BaseCheckablePopup {
public:
    explicit BundlePopupCheck(std::string bundleId) : bundleId(std::move(bundleId)) {}

    std::string PopupName() const override;
    ui::AnyValue PopupOpenParam() const override { return bundleId; }
    bool CanShow() const override;
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override;

private:
    const std::string bundleId;
};

}  // namespace game

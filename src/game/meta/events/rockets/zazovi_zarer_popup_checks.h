/*
 * Ties the start and end popups to the event's state. Each check asks the manager whether its
 * popup may show, and changes the event once that popup has closed: the first lets counting begin,
 * the second runs the reset that was held back. Both then hand the closing value on to the base.
 */
#pragma once

#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

class ZazoviZarerStartOpenPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "ZazoviZarerStartPopup"; }
    bool CanShow() const override { return ZazoviZarerManager::Instance().CanShowUnlockPopup(); }
    // From here on rockets count. Not when the period has ended under the popup.
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override {
        ZazoviZarerManager& event = ZazoviZarerManager::Instance();
        if (event.HasEverOpened()) event.SetHasShowUnlockPopup(true);
        return BaseCheckablePopup::ProcessAfterClosePopup(std::move(closeParam));
    }
};

class ZazoviZarerEndOpenPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "ZazoviZarerEndPopup"; }
    bool CanShow() const override { return ZazoviZarerManager::Instance().CanShowEndPopup(); }
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override {
        // Comes before the base's step, so that the flow goes on with the due flag already
        // cleared.
        ZazoviZarerManager::Instance().ShowEndPopup();
        return BaseCheckablePopup::ProcessAfterClosePopup(std::move(closeParam));
    }
};

}  // namespace game

/*
 * Offers the piggy bank's popup from the home flow, once for its opening and once for a full bank.
 * Both checks pass EVENT_EXPOSURE, by which the popup tells such an offer from a touch on the
 * icon.
 */
#pragma once

#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/events/coin_pot/piggy_bank_popup.h"
#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

class PiggyBankPopupCheck : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return PiggyBankPopup::Name; }
    ui::AnyValue PopupOpenParam() const override { return LogHelper::How::EVENT_EXPOSURE; }
};

class PiggyBankOpenPopupCheck final : public PiggyBankPopupCheck {
public:
    bool CanShow() const override {
        const PiggyBankManager& bank = PiggyBankManager::Instance();
        return bank.CanExposeOpenPopup() && bank.HasEverOpened();
    }
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override {
        // The method is no coroutine itself, so the showing is noted at the call, before the
        // base's task is awaited.
        PiggyBankManager::Instance().OnShownOpenPopup();
        return PiggyBankPopupCheck::ProcessAfterClosePopup(std::move(closeParam));
    }
};

// The popup itself notes that it has told of a full bank.
class PiggyBankFullPopupCheck final : public PiggyBankPopupCheck {
public:
    bool CanShow() const override { return PiggyBankManager::Instance().CanExposeFullPopup(); }
};

}  // namespace game

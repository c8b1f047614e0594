#pragma once

#include "game/ui/widgets/popups/sequential_info_popup.h"
#include "ui/popup/base_popup_handler.h"

namespace game {

class PiggyBankPopupView;

// Shows the piggy bank and sells it. It is opened with the LogHelper::How of the offer, and answers a
// purchase with a RewardParam; while the bank is empty it only introduces it, and answers a PlayButtonResult.
class PiggyBankPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "PiggyBankPopup";

    PiggyBankPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    void OnClickCurtain() override;
    void OnClickClose() override;
    void Describe(engine::Fields& fields) override;

private:
    void OnClickBuy();
    static engine::Task<> Buy();
    static void OnClickNoBuy();
    void OnClickInfo();
    engine::Task<> ShowInfoPopup();

    PiggyBankPopupView* piggyBankPopupView = nullptr;
    bool isUnlockPopup = false;
};

class PiggyBankInfoPopup final : public SequentialInfoPopup {
public:
    static constexpr const char* Name = "PiggyBankInfoPopup";

    PiggyBankInfoPopup() : SequentialInfoPopup(Name) {}
};

}  // namespace game

#pragma once

#include "game/ui/widgets/popups/popup_utility.h"
#include "ui/popup/base_popup_handler.h"

namespace game {

class ShopTableHandler;

// The shop's list for a player who is short of coins in the middle of something else.
class ShopPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "ShopPopup";

    ShopPopup() : BasePopupHandler(Name) {}

    using BasePopupHandler::Show;
    // In the caller's place, which then comes back; but not the store of lives once they are unlimited.
    static void Show(ui::BasePopupHandler* caller, PopupUtility::Callback callback = {});

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;

    void Describe(engine::Fields& fields) override;

private:
    ShopTableHandler* shopTable = nullptr;
    engine::Subscription grants;
};

}  // namespace game

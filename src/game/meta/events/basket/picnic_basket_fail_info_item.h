/*
 * Gives the fail info an entry for the basket, which can show only while the basket is open,
 * taught and not empty.
 */
#pragma once

#include "game/meta/events/basket/picnic_basket_icon.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/play/popups/losses/fail_info.h"

namespace game {

class PicnicBasketFailInfoItem final : public FailInfoMissionItem {
public:
    int Priority() const override { return 1; }
    bool CanShow() const override { return PicnicBasketManager::Instance().IsPicnicBasket(); }

private:
    std::string SpriteName() const override {
        // A count of 2 gives btn_picnicbasket_02.
        return PicnicBasketIcon::SpriteName(PicnicBasketManager::Instance().PicnicBasketCount());
    }
    std::string CountText() const override { return ""; }
};

}  // namespace game

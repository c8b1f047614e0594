#pragma once

#include <concepts>
#include <functional>

namespace game {

// How a bar is to behave while a popup is up.
//
// The bars read `isShowPopupAboveThisPopup` in opposite senses. When it is set, the shop opens above the
// popup, but the heart store opens in its place; so a popup that steps aside for both clears it for the coins
// and sets it for the hearts.
struct StatusParam {
    using Callback = std::function<void()>;

    bool willInteract;
    bool isShowPopupAboveThisPopup;
    Callback onPopupShowUpAgain;  // when the popup is back from stepping aside

protected:
    StatusParam(bool willInteract, bool isShowPopupAboveThisPopup, Callback onPopupShowUpAgain)
        : willInteract(willInteract),
          isShowPopupAboveThisPopup(isShowPopupAboveThisPopup),
          onPopupShowUpAgain(std::move(onPopupShowUpAgain)) {}
};

struct CoinStatusParam : StatusParam {
    explicit CoinStatusParam(bool willInteract = false, Callback onPopupShowUpAgain = {})
        : CoinStatusParam(willInteract, false, std::move(onPopupShowUpAgain)) {}
    // A template, since a lambda without captures would pass for a flag too.
    CoinStatusParam(bool willInteract, std::same_as<bool> auto isShowPopupAboveThisPopup,
                    Callback onPopupShowUpAgain = {})
        : StatusParam(willInteract, isShowPopupAboveThisPopup, std::move(onPopupShowUpAgain)) {}
};

// Its second flag is the plus sign.
struct HeartStatusParam : StatusParam {
    HeartStatusParam() : HeartStatusParam(true, false) {}
    HeartStatusParam(bool willInteract, bool willShowPlus, Callback onPopupShowUpAgain = {})
        : HeartStatusParam(willInteract, willShowPlus, false, std::move(onPopupShowUpAgain)) {}
    HeartStatusParam(bool willInteract, bool willShowPlus,
                     std::same_as<bool> auto isShowShopPopupAboveThisPopup, Callback onPopupShowUpAgain = {})
        : StatusParam(willInteract, isShowShopPopupAboveThisPopup, std::move(onPopupShowUpAgain)),
          willShowPlus(willShowPlus) {}

    bool willShowPlus;
};

}  // namespace game

#pragma once

namespace game {

// Where the premium track was offered.
enum class PremiumPassBuyPlaceType { MainPopup, Shop, ShopPopup, ContinueBanner, HeartStoreBanner };

// How the main popup or an offer has ended. Its opener hands it to ProcessWithMainPopupCloseParam.
struct PremiumPassPopupCloseParam {
    enum class Type { None, Purchase, SpecialReward };

    bool IsPurchase() const { return type == Type::Purchase; }

    Type type = Type::None;
};

}  // namespace game

#pragma once

#include "game/meta/economy/screens/frozen_bars.h"

#include <memory>

namespace game {

// Where the premium track was offered.
enum class PremiumPassBuyPlaceType { MainPopup, Shop, ShopPopup, ContinueBanner, HeartStoreBanner };

// How the main popup or an offer has ended. Its opener hands it to ProcessWithMainPopupCloseParam.
struct PremiumPassPopupCloseParam {
    enum class Type { None, Purchase, SpecialReward };

    bool IsPurchase() const { return type == Type::Purchase; }

    Type type = Type::None;
    // At home the bar counts the new lives when they fly to it, or shows them when nobody has this any more.
    std::shared_ptr<const FrozenLives> livesToFly = nullptr;
};

}  // namespace game

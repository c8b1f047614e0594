#pragma once

#include <string>

namespace game {

enum class BundleBadgeSprite { None = 0, Red = 1, Purple = 2, Orange = 3 };
enum class BonusBadgeTextType { None = 0, Percent = 1, BestValue = 2, MostValue = 3 };
// The heap that stands for a bundle's coins; the sprites have these names in lower case.
enum class CoinSprite { NONE = 0, BUNDLE1, BUNDLE2, BUNDLE3, BUNDLE4, BUNDLE5, BUNDLE6 };

// The offers that have rules of their own.
struct BundleId {
    static constexpr const char* Beginner = "beginnerbundle";
    static constexpr const char* DontGiveUp1 = "dontgiveup1";
    static constexpr const char* DontGiveUp2 = "dontgiveup2";
    static constexpr const char* HardLevel = "hardlevelbundle";
    static constexpr const char* SuperHardLevel = "superhardlevelbundle";
    static constexpr const char* Lucky = "luckybundle";
};

// How the shop shows an offer. What it costs and holds is its ShopItem.
struct StoreItemInfo {
    explicit StoreItemInfo(const std::string& itemId, std::string templateName = "")
        : itemId(itemId), shopItemId(itemId), templateName(std::move(templateName)) {}
    virtual ~StoreItemInfo() = default;

    virtual bool IsAvailable() const = 0;

    std::string itemId;
    std::string shopItemId;
    std::string templateName;  // of a bundle's cell in the shop's list
    bool hasTimer = false;
};

struct StoreCoinInfo final : StoreItemInfo {
    using StoreItemInfo::StoreItemInfo;

    bool IsAvailable() const override { return true; }

    int coin = 0;  // known once its view has shown it
};

struct StoreBundleInfo : StoreItemInfo {
    using StoreItemInfo::StoreItemInfo;

    bool IsAvailable() const override;
    bool IsValueBadge() const {
        return badgeTextType == BonusBadgeTextType::BestValue ||
               badgeTextType == BonusBadgeTextType::MostValue;
    }

    BundleBadgeSprite badgeSprite = BundleBadgeSprite::None;
    BonusBadgeTextType badgeTextType = BonusBadgeTextType::None;
    CoinSprite coinSprite = CoinSprite::NONE;
    int bonusPercent = 0;
    bool isOnlyOneChance = false;
};

struct StoreDefaultBundleInfo final : StoreBundleInfo {
    using StoreBundleInfo::StoreBundleInfo;

    bool IsAvailable() const override { return true; }
};

}  // namespace game

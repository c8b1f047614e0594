#pragma once

#include <string>
#include <string_view>

namespace engine {
class JsonFields;
}

namespace platform {

// The game's wallet, as far as gifts need it.
class IGiftWallet {
public:
    virtual ~IGiftWallet() = default;

    // False when the catalogue has no such item.
    virtual bool GainShopItem(const std::string& id, int times, const std::string& where) = 0;
    virtual void Gain(const std::string& id, int count, const std::string& where) = 0;
    virtual void Save() = 0;
};

// Something that the operators have sent to one player.
struct ItemInfo {
    // Each is a grant of its own: a slip of the operator's finger must not hang the game.
    static constexpr int mostShopItems = 1000;

    // The caller saves the wallet. What makes no sense is reported and skipped.
    void Gain(IGiftWallet& wallet) const;
    std::string ToString() const;
    void Fields(engine::JsonFields& fields);

    std::string _id{};   // by which it is claimed
    std::string type{};  // "shop" or "inventory"
    std::string itemId{};
    int itemCount = 0;
    std::string inGameNotiTitle{};
    std::string inGameNotiMsg{};
    std::string itemName{};
};

enum class DefaultReceiveItemsResult {
    Success,
    Empty,
    LoadItemFail,
    ReceiveItemFail,
    UserCancelled,
    PlatformInitFail
};
constexpr std::string_view EnumNames(DefaultReceiveItemsResult) {
    return "Success, Empty, LoadItemFail, ReceiveItemFail, UserCancelled, PlatformInitFail";
}

}  // namespace platform

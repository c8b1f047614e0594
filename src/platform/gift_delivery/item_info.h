#pragma once

#include <string>
#include <string_view>

namespace platform {

// Something that the operators have sent to one player.
struct ItemInfo {
    std::string _id{};   // by which it is claimed
    std::string type{};  // "shop" or "inventory"
    std::string itemId{};
    int itemCount = 0;
    std::string inGameNotiTitle{};
    std::string inGameNotiMsg{};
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

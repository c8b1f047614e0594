#pragma once

#include "engine/core/task.h"
#include "platform/gift_delivery/item_info.h"

#include <functional>
#include <optional>
#include <vector>

namespace game {

// The game's side of gift delivery: it shows what the operators have sent, claims it, and only then gives it.
// The caller brings the calls to the account and the service. The screen is locked while they are awaited.
class CustomHollicotHelper {
public:
    using Items = std::vector<platform::ItemInfo>;
    using WaitReady = std::function<engine::Task<bool>()>;
    using LoadItems = std::function<engine::Task<std::optional<Items>>()>;
    using ReceiveMultipleItems = std::function<engine::Task<bool>(std::vector<std::string> ids)>;

    static constexpr const char* Where = "hollicot";
    // Item ids that are orders.
    static constexpr const char* PiggyControl = "piggybank_write_bank_coin";
    static constexpr const char* PiggyReset = "piggybank_reset_and_give_coin";
    static constexpr const char* LevelControl = "levelcontrol";

    static engine::Task<> Load(WaitReady waitReady, LoadItems loadItems);
    // What the last load brought, until it was shown.
    static std::optional<Items>& ItemInfosList();
    // An alert for each notice, then one for all gifts. What is not confirmed stays on the service.
    static engine::Task<platform::DefaultReceiveItemsResult> ShowReceiveItemsPopup(
        ReceiveMultipleItems claim);
    // The caller saves the wallet. What makes no sense is reported and skipped.
    static void HandleItemInfo(const platform::ItemInfo& item);
};

}  // namespace game

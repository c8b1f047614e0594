#pragma once

#include "engine/core/tasks/task.h"
#include "platform/gifts/item_info.h"

#include <optional>
#include <vector>

namespace game {

// The game's side of gift delivery: it shows what the operators have sent, claims it, and only then gives it.
// The player plays on meanwhile.
class CustomHollicotHelper {
public:
    using Items = std::vector<platform::ItemInfo>;

    static constexpr const char* Where = "hollicot";
    // Item ids that are orders.
    static constexpr const char* PiggyControl = "piggybank_write_bank_coin";
    static constexpr const char* PiggyReset = "piggybank_reset_and_give_coin";
    static constexpr const char* LevelControl = "levelcontrol";

    static engine::Task<> Load();
    // What the last load brought, until it was shown.
    static std::optional<Items>& ItemInfosList();
    // An alert for each notice, then one for all gifts. What is not confirmed stays on the service. It goes
    // on to its end when its caller doesn't: what is claimed must be given.
    static engine::Task<platform::DefaultReceiveItemsResult> ShowReceiveItemsPopup();
    // The caller saves the wallet. What makes no sense is reported and skipped.
    static void HandleItemInfo(const platform::ItemInfo& item);

private:
    static engine::Task<> LoadInternal();
};

}  // namespace game

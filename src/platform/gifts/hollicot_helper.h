#pragma once

#include "engine/core/tasks/task.h"
#include "platform/core/async_utility.h"
#include "platform/gifts/item_info.h"

#include <memory>
#include <optional>
#include <vector>

namespace platform::hollicot {

// Gift delivery: what the operators have left for the player's account. An item is claimed first and given
// afterwards, so never twice. Nothing is sent unless the account is ready.
class HollicotHelper {
public:
    using Items = std::vector<ItemInfo>;

    static constexpr int TimeOutForPlatformInit = AsyncUtility::readinessPolls;

    static engine::Task<std::optional<Items>> LoadItems();
    // True: the service has let go of them all, and the caller must give them. The ids are their `_id`.
    static engine::Task<bool> ReceiveItem(std::string itemId);
    static engine::Task<bool> ReceiveItem(const ItemInfo& itemInfo);
    static engine::Task<bool> ReceiveMultipleItems(std::vector<std::string> itemIds);
    static engine::Task<bool> ReceiveMultipleItems(const Items& itemInfoArray);

    enum class Claim {
        Accepted,
        Refused,  // one of them doesn't wait any more, as when another phone has got it; none was let go of
        Unknown,  // no answer, or the phone can't note them: they stay, or the next load finds them claimed
    };
    // Notes them first, so that they can be given whatever happens then: see ClaimedGifts.
    static engine::Task<Claim> NoteAndClaim(Items items);

    // The first item speaks for all, so there must be one.
    static std::string GetTitle(const Items& itemInfoArray);
    static std::string GetDescription(const Items& itemInfoArray);
    static std::string GetDefaultTitle() { return "Received Items"; }
    static std::string GetDefaultDescription(const Items& itemInfoArray);
    static std::string GetRepositoryId();

    static engine::Task<bool> WaitUntilPlatformInit();
    // An alert with "OK", once no other is open.
    static engine::Task<bool> ConfirmByAlert(std::string title, std::string message);
    // Loads, shows, claims and gives all that waits, and what an earlier call has claimed in vain. It goes on
    // to its end when its caller doesn't.
    static engine::Task<DefaultReceiveItemsResult> ShowDefaultReceiveItemsPopup(
        std::shared_ptr<IGiftWallet> wallet);
};

}  // namespace platform::hollicot

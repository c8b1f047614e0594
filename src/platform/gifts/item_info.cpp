/*
 * Puts one gift into the wallet according to its type, and maps it to JSON both for the service's
 * replies and for the note of claimed gifts.
 */
#include "platform/gifts/item_info.h"

#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform {

void ItemInfo::Gain(IGiftWallet& wallet) const {
    using foundation::QorviLogger;
    constexpr const char* where = "hollicot";
    QorviLogger::Log("------- ItemInfo.Gain : type : " + type);
    if (type == "inventory") return wallet.Gain(itemId, itemCount, where);
    if (type != "shop") return QorviLogger::LogWarning("not support type : " + type);
    if (itemCount > mostShopItems)
        QorviLogger::LogWarning(fmt::format("wrong itemCount ({}) : {}", itemId, itemCount));
    // A count of 1500 is reported above and grants 1000 times; -3 becomes 0. The count of an
    // inventory item goes to the wallet as it is.
    if (!wallet.GainShopItem(itemId, std::clamp(itemCount, 0, mostShopItems), where))
        QorviLogger::LogWarning("wrong itemId (shop item) : " + itemId);
}

std::string ItemInfo::ToString() const {
    return fmt::format("{} / {} / {} / {} / {} / {}", _id, type, itemId, itemCount, inGameNotiTitle,
                       inGameNotiMsg);
}

// These names are the keys in stored notes as well, so after a rename an old note would no longer
// fill that field.
void ItemInfo::Fields(engine::JsonFields& fields) {
    fields("_id", _id);
    fields("type", type);
    fields("itemId", itemId);
    fields("itemName", itemName);
    fields("itemCount", itemCount);
    fields("inGameNotiTitle", inGameNotiTitle);
    fields("inGameNotiMsg", inGameNotiMsg);
}

}  // namespace platform

#include "platform/gifts/claimed_gifts.h"

#include "engine/core/json/json_record.h"
#include "platform/account/ostrane_helper.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>

namespace platform::hollicot {
namespace {

constexpr const char* claimedGiftsKey = "HOLLICOT_CLAIMED_GIFTS";

struct GiftNote {
    void Fields(engine::JsonFields& fields) {
        fields("userId", userId);
        fields("list", list);
    }

    std::string userId;
    std::vector<ItemInfo> list;
};

}  // namespace

bool ClaimedGifts::Note(const std::vector<ItemInfo>& gifts) {
    PrefsUtil::SetObject(claimedGiftsKey, GiftNote{OstraneHelper::UserId().value_or(""), gifts});
    return engine::Preferences::Current().Save();
}

std::vector<ItemInfo> ClaimedGifts::Take(const std::vector<ItemInfo>& waiting) {
    GiftNote note = PrefsUtil::GetObject<GiftNote>(claimedGiftsKey).value_or(GiftNote());
    if (note.list.empty() || note.userId != OstraneHelper::UserId()) return {};
    const auto isClaimed = [&](const ItemInfo& gift) {
        return std::ranges::count(waiting, gift._id, &ItemInfo::_id) == 0;
    };
    const auto unclaimed = std::ranges::stable_partition(note.list, isClaimed);
    std::vector<ItemInfo> claimed(note.list.begin(), unclaimed.begin());
    Note({unclaimed.begin(), unclaimed.end()});
    return claimed;
}

}  // namespace platform::hollicot

#include "platform/gifts/claimed_gifts.h"

#include "engine/core/json/json_record.h"
#include "platform/account/ostrane_helper.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform::hollicot {
namespace {

constexpr const char* claimedGiftsKey = "HOLLICOT_CLAIMED_GIFTS";

// As earlier builds kept it, one for all accounts.
struct SharedNote {
    void Fields(engine::JsonFields& fields) {
        fields("userId", userId);
        fields("list", list);
    }

    std::string userId;
    std::vector<ItemInfo> list;
};

std::string UserId() {
    return OstraneHelper::UserId().value_or("");
}

std::string KeyOfNote() {
    return fmt::format("{}_{}", claimedGiftsKey, UserId());
}

std::vector<ItemInfo> TakeNote() {
    using Gifts = std::vector<ItemInfo>;
    engine::Preferences& preferences = engine::Preferences::Current();
    Gifts gifts = PrefsUtil::GetObject<Gifts>(KeyOfNote()).value_or(Gifts());
    preferences.DeleteKey(KeyOfNote());
    const SharedNote old = PrefsUtil::GetObject<SharedNote>(claimedGiftsKey).value_or(SharedNote());
    if (old.userId != UserId()) return gifts;
    preferences.DeleteKey(claimedGiftsKey);
    gifts.insert(gifts.end(), old.list.begin(), old.list.end());
    return gifts;
}

}  // namespace

bool ClaimedGifts::Note(const std::vector<ItemInfo>& gifts) {
    PrefsUtil::SetObject(KeyOfNote(), gifts);
    return engine::Preferences::Current().Save();
}

std::vector<ItemInfo> ClaimedGifts::Take(const std::vector<ItemInfo>& waiting) {
    std::vector<ItemInfo> noted = TakeNote();
    const auto isClaimed = [&](const ItemInfo& gift) {
        return std::ranges::count(waiting, gift._id, &ItemInfo::_id) == 0;
    };
    const auto unclaimed = std::ranges::stable_partition(noted, isClaimed);
    std::vector<ItemInfo> claimed(noted.begin(), unclaimed.begin());
    if (!unclaimed.empty()) Note({unclaimed.begin(), unclaimed.end()});
    return claimed;
}

void ClaimedGifts::Drop(const std::vector<ItemInfo>& gifts) {
    std::vector<ItemInfo> noted = TakeNote();
    std::erase_if(
        noted, [&](const ItemInfo& gift) { return std::ranges::count(gifts, gift._id, &ItemInfo::_id) > 0; });
    Note(noted);
}

}  // namespace platform::hollicot

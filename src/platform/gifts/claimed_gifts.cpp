/*
 * Keeps a list of gifts for each account in the preferences, from just before they are claimed
 * until they are given or dropped. Note writes the list with this phone's session; Take, Drop and
 * DropClaimedElsewhere lift it off with TakeNote, sort the gifts by their _id and put the rest
 * back through Store. Note replaces the account's list, so Take has to run before it, or claimed
 * gifts still on the list are lost.
 */
#include "platform/gifts/claimed_gifts.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/json/json_record.h"
#include "platform/account/ostrane_helper.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform::hollicot {
namespace {

constexpr const char* claimedGiftsKey = "HOLLICOT_CLAIMED_GIFTS";

struct NotedGift : ItemInfo {
    void Fields(engine::JsonFields& fields) {
        ItemInfo::Fields(fields);
        fields("session", session);
    }

    std::string session{};  // empty in the notes of earlier builds
};
using NotedGifts = std::vector<NotedGift>;

// As earlier builds kept it, one for all accounts.
struct SharedNote {
    void Fields(engine::JsonFields& fields) {
        fields("userId", userId);
        fields("list", list);
    }

    std::string userId;
    NotedGifts list;
};

std::string UserId() {
    return OstraneHelper::UserId().value_or("");
}

std::string KeyOfNote() {
    return fmt::format("{}_{}", claimedGiftsKey, UserId());
}

// Two phones of one account differ in it.
std::string Session() {
    return engine::ToHex(engine::Sha256(OstraneHelper::AccessToken().Reveal()));
}

// Reads and deletes in one go, so its caller must store again what is to stay. The shared note
// joins in only when its userId is the present account's; otherwise it is left where it is.
NotedGifts TakeNote() {
    engine::Preferences& preferences = engine::Preferences::Current();
    NotedGifts gifts = PrefsUtil::GetObject<NotedGifts>(KeyOfNote()).value_or(NotedGifts());
    preferences.DeleteKey(KeyOfNote());
    const SharedNote old = PrefsUtil::GetObject<SharedNote>(claimedGiftsKey).value_or(SharedNote());
    if (old.userId != UserId()) return gifts;
    preferences.DeleteKey(claimedGiftsKey);
    gifts.insert(gifts.end(), old.list.begin(), old.list.end());
    return gifts;
}

bool Store(const NotedGifts& gifts) {
    // After TakeNote an empty list needs no key: Save then stores just the deletion.
    if (!gifts.empty()) PrefsUtil::SetObject(KeyOfNote(), gifts);
    return engine::Preferences::Current().Save();
}

void DropIf(const std::function<bool(const NotedGift&)>& isToGo) {
    NotedGifts noted = TakeNote();
    if (noted.empty()) return;
    std::erase_if(noted, isToGo);
    Store(noted);
}

}  // namespace

bool ClaimedGifts::Note(const std::vector<ItemInfo>& gifts) {
    NotedGifts noted;
    for (const ItemInfo& gift : gifts)
        noted.push_back({gift, Session()});
    return Store(noted);
}

std::vector<ItemInfo> ClaimedGifts::Take(const std::vector<ItemInfo>& waiting) {
    NotedGifts noted = TakeNote();
    const auto isClaimed = [&](const ItemInfo& gift) {
        return std::ranges::count(waiting, gift._id, &ItemInfo::_id) == 0;
    };
    // With a, b and c noted and b waiting, the order becomes a, c, b: a and c are returned, and b
    // goes back on the note.
    const auto unclaimed = std::ranges::stable_partition(noted, isClaimed);
    const std::vector<ItemInfo> claimed(noted.begin(), unclaimed.begin());
    if (!unclaimed.empty()) Store({unclaimed.begin(), unclaimed.end()});
    return claimed;
}

void ClaimedGifts::Drop(const std::vector<ItemInfo>& gifts) {
    DropIf([&](const NotedGift& gift) { return std::ranges::count(gifts, gift._id, &ItemInfo::_id) > 0; });
}

void ClaimedGifts::DropClaimedElsewhere(const std::map<std::string, std::string>& sessions) {
    DropIf([&](const NotedGift& gift) {
        const auto claim = sessions.find(gift._id);
        // A gift stays when its note has no session, when the service names none for it, or when
        // both are the same.
        return !gift.session.empty() && claim != sessions.end() && claim->second != gift.session;
    });
}

}  // namespace platform::hollicot

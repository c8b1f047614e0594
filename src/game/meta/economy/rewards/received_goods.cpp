/*
 * Remembers received ids as one stored list, oldest first, which is loaded and written back whole
 * for each new id.
 */
#include "game/meta/economy/rewards/received_goods.h"

#include "engine/core/json/json_record.h"
#include "game/board/storage/prefs_helper.h"

#include <algorithm>

namespace game {
namespace {

constexpr const char* receivedKey = "RECEIVED_GOODS";
// Those of some weeks. No backup is older.
constexpr size_t mostKept = 60;

struct Ids {
    void Fields(engine::JsonFields& fields) { fields("list", list); }

    std::vector<std::string> list;
};

}  // namespace

void ReceivedGoods::Note(const std::string& id) {
    // A gift without an id could not be told from others, so it is not noted.
    if (id.empty()) return;
    std::vector<std::string> ids = All();
    ids.push_back(id);
    Replace(std::move(ids));
}

bool ReceivedGoods::Has(const std::string& id) {
    return std::ranges::count(All(), id) > 0;
}

std::vector<std::string> ReceivedGoods::All() {
    return PrefsHelper::LoadJson<Ids>(receivedKey).list;
}

void ReceivedGoods::Replace(std::vector<std::string> ids) {
    // Drops from the front, where the oldest are: of 63 ids the first three go.
    if (ids.size() > mostKept) ids.erase(ids.begin(), ids.end() - mostKept);
    PrefsHelper::SaveJson(receivedKey, Ids{std::move(ids)});
}

}  // namespace game

#include "support/servers.h"

#include <algorithm>
#include <fstream>

namespace program::ledger {
namespace {

constexpr const char* networkIds[]{"FACEBOOK 1001", "FACEBOOK 1002"};

}  // namespace

Json Servers::Of(const std::string& service) const {
    std::ifstream file(folder / (service + ".json"));
    return file ? Json::parse(file, nullptr, false) : Json::object();
}

std::map<std::string, std::string> Servers::Links() const {
    std::map<std::string, std::string> links;
    const Json stored = Of("ostrane").value("links", Json::object());
    for (size_t i = 0; i < std::size(people); ++i) {
        if (stored.contains(networkIds[i])) links[people[i]] = stored[networkIds[i]];
    }
    return links;
}

bool Servers::HasGift(const std::string& account) const {
    const Json gifts = Of("hollicot").value(account, Json::array());
    return std::ranges::any_of(gifts, [](const Json& gift) { return !gift.contains("claimedBy"); });
}

std::optional<int> Servers::RaceScore(const std::string& account) const {
    const Json entries = Of("vantrell").value(account, Json::object()).value("entries", Json::object());
    return entries.contains("race") ? std::optional(entries["race"].value("score", 0)) : std::nullopt;
}

void Servers::Mark(const Entry& prize) const {
    Json marks = Of("marks");
    marks[prize.account] = {{"item", prize.item}, {"count", prize.amount}};
    std::ofstream(folder / Entry::marksFile) << marks;
}

std::optional<Copy> Servers::InCloud(const std::string& account) const {
    const Json save = Of("imprinta").value(account, Json::object());
    if (!save.contains("data") || !save["data"].contains("walletdata")) return std::nullopt;
    const auto record = [&](const char* key) {
        return Json::parse(save["data"].value(key, "{}"), nullptr, false);
    };
    Copy copy{account, record("playdata").value("highestClearedLevelIndex", 0),
              record("metaData").value("useCost", 0), record("walletdata")["inventoryItems"]};
    const Json pass = record("premiumPassData").value("premiumPassUserData", Json());
    copy.goods[Entry::pass] = pass.is_object() && pass.value("isPremiumUser", false);
    copy.goods[Entry::mails] = static_cast<int>(record("heartData").value("mailItems", Json()).size());
    return copy;
}

}  // namespace program::ledger

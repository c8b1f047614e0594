/*
 * Keeps a list of owed purchases in the preferences, in the order in which they were added.
 * Nothing is held in memory: each operation loads the list, and those that change it store it
 * whole. First, ReplaceFirst and RemoveFirst all mean the first entry that fits the current
 * account.
 */
#include "platform/player_record/owed_purchases.h"

#include "platform/account/ostrane_helper.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>
#include <vector>

namespace platform::pivrel {
namespace {

using Purchases = std::vector<OwedPurchase>;

constexpr const char* owedPurchasesKey = "PIVREL_OWED_PURCHASES";

Purchases LoadOwed() {
    return PrefsUtil::GetObject<Purchases>(owedPurchasesKey).value_or(Purchases());
}

void StoreOwed(const Purchases& owed) {
    // An empty list is stored as no key at all, which LoadOwed reads as empty again.
    if (!owed.empty()) return PrefsUtil::SetObject(owedPurchasesKey, owed);
    engine::Preferences::Current().DeleteKey(owedPurchasesKey);
}

Purchases::iterator FirstOfAccount(Purchases& owed) {
    const std::string userId = OstraneHelper::UserId().value_or("");
    return std::ranges::find_if(owed, [&](const OwedPurchase& purchase) {
        // A purchase without a user fits every account. With entries of B, of nobody and of A,
        // account A gets the second one first.
        return purchase.userId.empty() || purchase.userId == userId;
    });
}

}  // namespace

void OwedPurchase::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("item", item);
    fields("price", price);
    fields("countBefore", countBefore);
}

void OwedPurchases::Add(const std::string& item, const std::string& price) {
    Purchases owed = LoadOwed();
    owed.push_back({OstraneHelper::UserId().value_or(""), item, price});
    StoreOwed(owed);
}

std::optional<OwedPurchase> OwedPurchases::First() {
    Purchases owed = LoadOwed();
    const auto first = FirstOfAccount(owed);
    return first != owed.end() ? std::optional(*first) : std::nullopt;
}

void OwedPurchases::ReplaceFirst(const OwedPurchase& purchase) {
    const engine::Preferences::Batch oneWrite;
    Purchases owed = LoadOwed();
    // The entry is searched for anew, so it is the one that First gave only if neither the account
    // nor the list has changed in between.
    if (const auto first = FirstOfAccount(owed); first != owed.end()) *first = purchase;
    StoreOwed(owed);
}

void OwedPurchases::RemoveFirst() {
    const engine::Preferences::Batch oneWrite;
    Purchases owed = LoadOwed();
    if (const auto first = FirstOfAccount(owed); first != owed.end()) owed.erase(first);
    StoreOwed(owed);
}

}  // namespace platform::pivrel

/*
 * Holds item counts in one list, filled first with the catalogue's consumables at their starting
 * counts and then overwritten by the stored text. Loading goes from the preferences through
 * deciphering to pairs of id and count, and saving goes the other way. Gains, uses and refunds
 * change a count in place and then raise the changed event, so listeners read the new count. Save
 * refuses until the loaded flag is set, which keeps starting counts from replacing stored ones.
 */
#include "game/meta/economy/wallet/wallet_instance.h"

#include "engine/core/console.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/settings/keep_aside.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/store_crypto_utility.h"
#include "game/meta/economy/wallet/wallet.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/utilities/json_extensions.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Console;
using engine::ConsoleEntry;
using foundation::Assertion;
using foundation::QorviLogger;
using ActionEvents = platform::AnalyticsConstants::AEO_Events;

// A finite count stays finite: beyond its range it would count as infinite.
void ChangeCount(InventoryItem& item, int change) {
    if (item.IsInfinite()) return;
    // The sum is made in 64 bits, so it can't overflow before it is clamped: 5 with a change of -8
    // gives -3 and ends at 0, and a sum that is too large ends one below infiniteCount.
    item.count = static_cast<int>(std::clamp<int64_t>(int64_t{item.count} + change, 0, infiniteCount - 1));
}

bool IsSoundAmount(std::string_view operation, const std::string& id, int amount) {
    if (amount >= 0) return true;
    QorviLogger::LogError(fmt::format("{} refuses the negative amount {} of {}", operation, amount, id));
    return false;
}

// Rounds to four decimals: 0.12346 becomes 1234.6, then 1235, then 0.1235.
float ReportedPrice(const InventoryItem& item) {
    return std::nearbyint(item.unitPrice * 10000) / 10000;
}

// Only the coin item adds to the event, with its rounded unit price times the count: 200 coins at
// 0.01 add 2. Without an event under that key nothing is added.
void AddCoinPrice(const char* eventKey, const InventoryItem& item, int count) {
    using platform::ActionEventManager;
    if (item.id != ActionEventManager::CoinInventoryId()) return;
    if (auto* const event = ActionEventManager::GetActionEvent<platform::CoinPriceEvent>(eventKey))
        event->AddPrice(ReportedPrice(item) * static_cast<float>(count));
}

void LogGain(const InventoryItem& item, int count, const std::string& where, bool isBought) {
    using platform::AnalyticsHelper;
    if (where == WalletSource::Restore) return;
    const auto log = isBought ? AnalyticsHelper::LogItemBuy : AnalyticsHelper::LogItemEarn;
    log(item.id, count, item.count, where, ReportedPrice(item));
    AddCoinPrice(ActionEvents::GAIN_COIN_PRICE, item, count);
}

void LogUse(const InventoryItem& item, int count, const std::string& where) {
    if (where == WalletSource::RestoreExpired) return;
    platform::AnalyticsHelper::LogItemUse(item.id, count, item.count, where, ReportedPrice(item));
    AddCoinPrice(ActionEvents::USE_COIN_PRICE, item, count);
}

// Numbers are turned to text first, so 5 and "5" are read alike.
std::optional<int> StoredCount(const engine::JsonValue& value) {
    return engine::ParseNumber(value.IsText() ? value.AsText() : value.ToText());
}

// The text is kept as it was stored, still enciphered if it was, and is saved at once, for the
// next save of the wallet overwrites the original.
void SetWalletAside(const std::string& stored) {
    const std::string key = foundation::KeepAside(WalletInstance::DamagedKeyPrefix, stored);
    engine::Preferences::Current().Save();
    QorviLogger::LogError(fmt::format("The wallet in {} can't be read in full; its text is kept in {}",
                                      WalletInstance::StorageKey, key));
}

}  // namespace

WalletInstance::WalletInstance(const TillwardInstance& catalogue) : catalogue(catalogue) {
    for (const InventoryItem& definition : catalogue.InventoryItems()) {
        // Items that are no consumables stay out until a gain or a load adds them, so Get can
        // return null for an id that the catalogue knows.
        if (definition.consumable) GetOrAdd(definition.id);
    }
}

// -- loading and saving

bool WalletInstance::Load() {
    // Set before the text is applied, for listeners run meanwhile and may save, which Save refuses
    // on an unloaded wallet.
    loaded = true;
    const std::string stored = engine::Preferences::Current().GetString(StorageKey);
    // An empty text leaves the starting counts. The text is a copy read before any listener ran,
    // so a save by one of them doesn't change what is set aside.
    if (!stored.empty() && !ApplyStored(stored)) SetWalletAside(stored);
    Wallet::FireLoadingDoneEvent();
    return loaded;
}

// The items stay where they are, for others point to them.
void WalletInstance::Reload() {
    for (InventoryItem& item : items) {
        // Back to the starting count first, since Load touches only the ids that the stored text
        // names. An item in that text raises a second event there, with its stored count.
        item.count = InventoryItem::FromId(item.id).count;
        Wallet::FireItemChangedEvent(item, item.count, ItemCount::Total);
    }
    Load();
}

bool WalletInstance::ApplyStored(const std::string& stored) {
    // A failed deciphering becomes an empty text, which falls through to the check for a plain
    // list.
    const std::string deciphered = StoreCryptoUtility::Decrypt(stored).value_or("");
    if (!deciphered.empty()) return ApplyJson(deciphered, ChangedEvents::Raise);
    // Earlier builds, and devices without a key, store the plain list.
    const size_t first = stored.find_first_not_of(" \t\r\n");
    if (first != stored.npos && stored[first] == '[') return ApplyJson(stored, ChangedEvents::Raise);
    QorviLogger::LogWarning("Data is corrupted or encrypted with a different key. Resetting inventory.");
    return false;
}

bool WalletInstance::LoadFromJson(const std::string& json, ChangedEvents events) {
    loaded = true;
    const bool isWhole = ApplyJson(json, events);
    Wallet::FireLoadingDoneEvent();
    return isWhole;
}

bool WalletInstance::ApplyJson(const std::string& json, ChangedEvents events) {
    const std::optional<engine::JsonArray> list = platform::JsonExtensions::ArrayListFromJson(json);
    if (!list) {
        Console::Write(ConsoleEntry::Warning, "Error loading wallet_inventory");
        return false;
    }
    bool isWhole = true;
    // Ids and counts alternate, so i steps by two. In ["coin",1200,"heart"] the second pair has no
    // count: it is reported as pair 2, coin is still applied, and the result is false.
    for (size_t i = 0; i < list->size(); i += 2) {
        const std::optional<int> count = i + 1 < list->size() ? StoredCount((*list)[i + 1]) : std::nullopt;
        if ((*list)[i].IsText() && count) {
            ApplyCount((*list)[i].AsText(), *count, events);
        } else {
            QorviLogger::LogError(fmt::format("Wallet.Load: pair {} is not an id and a count", i / 2 + 1));
            isWhole = false;
        }
    }
    return isWhole;
}

void WalletInstance::ApplyCount(const std::string& id, int count, ChangedEvents events) {
    // Comes before GetOrAdd, which would add an item for an unknown id. Such an id is skipped with
    // a warning and doesn't make the list count as unreadable.
    if (!Get(id) && !catalogue.GetInventoryItemByID(id)) {
        Console::Write(ConsoleEntry::Warning, "Wallet.Load ItemID Not Found : " + id);
        return;
    }
    InventoryItem& item = GetOrAdd(id);
    // Set directly, for ChangeCount would leave an infinite item alone and could never reach the
    // infinite count.
    item.count = count;
    if (events == ChangedEvents::Raise) Wallet::FireItemChangedEvent(item, count, ItemCount::Total);
}

bool WalletInstance::Save(WalletFlush flush) {
    if (!loaded) {
        Console::Write(ConsoleEntry::Error, "Can't Save non initialized Wallet");
        return false;
    }
    const std::string plain = ToJson();
    const std::optional<std::string> enciphered = StoreCryptoUtility::Encrypt(plain);
    if (!enciphered)
        QorviLogger::LogWarning("WalletInstance.Save: Encryption failed. Saving as plain text as fallback.");
    engine::Preferences& preferences = engine::Preferences::Current();
    // The plain list starts with a bracket, by which ApplyStored knows it again.
    preferences.SetString(StorageKey, enciphered.value_or(plain));
    return flush == WalletFlush::Later || preferences.Save();
}

std::string WalletInstance::ToJson() const {
    ReportIfUnloaded();
    engine::JsonValue list = engine::JsonArray();
    // Counts of 0 are written too: without them a used-up item would come back at its starting
    // count on the next load.
    for (const InventoryItem& item : items) {
        list.Add(item.id);
        list.Add(item.count);
    }
    return list.ToText();
}

// -- counts

InventoryItem* WalletInstance::Get(const std::string& id) {
    const auto found = std::ranges::find(items, id, &InventoryItem::id);
    return found == items.end() ? nullptr : &*found;
}

// A new item begins with the count of its definition, and a gain is added to that.
InventoryItem& WalletInstance::GetOrAdd(const std::string& id) {
    InventoryItem* const item = Get(id);
    return item ? *item : items.emplace_back(InventoryItem::FromId(id));
}

int WalletInstance::GetItemCount(const std::string& id) {
    const InventoryItem* const item = Get(id);
    return item ? item->count : 0;
}

bool WalletInstance::HasNonConsumable() const {
    return std::ranges::any_of(items,
                               [](const InventoryItem& item) { return !item.consumable && item.count > 0; });
}

void WalletInstance::Gain(const std::string& id, int count, const std::string& where) {
    ReportIfUnloaded();
    Console::Write(ConsoleEntry::Log, fmt::format("wallet.Gain : {}  count:{}", id, count));
    if (!IsSoundAmount("Wallet.Gain", id, count)) return;
    InventoryItem& item = GetOrAdd(id);
    ChangeCount(item, count);
    Wallet::FireItemChangedEvent(item, count, ItemCount::Change);
    LogGain(item, count, where, where == WalletSource::Iap);
}

void WalletInstance::Gain(const ShopItem& shopItem, const std::string& where) {
    ReportIfUnloaded();
    Console::Write(ConsoleEntry::Log, "wallet.Gain : " + shopItem.id);
    for (const ShopItem::Package& package : shopItem.rewards) {
        InventoryItem& item = GetOrAdd(package.itemId);
        if (package.IsInfinite()) {
            item.count = package.count;
        } else {
            ChangeCount(item, package.count);
        }
        Wallet::FireItemChangedEvent(item, package.count, ItemCount::Change);
        LogGain(item, package.count, where, where == WalletSource::Iap || where == WalletSource::Recovery);
    }
}

bool WalletInstance::Use(const std::string& id, int count, const std::string& where) {
    ReportIfUnloaded();
    InventoryItem* const item = Get(id);
    if (!item) {
        Console::Write(ConsoleEntry::Error, "Wallet Error : Use of non-existing item [" + id + "]");
        return false;
    }
    if (!IsSoundAmount("Wallet.Use", id, count) || item->count == 0) return false;
    // Counts as used, but nothing changes, so no event or log follows.
    if (item->IsInfinite()) return true;
    // More than there is empties the item: 3 with a use of 5 ends at 0, while the event carries
    // -5, the log 5, and the result is true. The amount can't be negative here, so its negation
    // can't overflow.
    ChangeCount(*item, -count);
    Wallet::FireItemChangedEvent(*item, -count, ItemCount::Change);
    Assertion::Check(where != WalletSource::Iap, "WalletInstance.Use where is iap!!");
    LogUse(*item, count, where);
    return true;
}

void WalletInstance::Refund(const ShopItem& shopItem) {
    ReportIfUnloaded();
    Console::Write(ConsoleEntry::Log, "wallet.Refund : " + shopItem.id);
    for (const ShopItem::Package& package : shopItem.rewards) {
        InventoryItem* const item = Get(package.itemId);
        if (!item) continue;
        if (!package.IsInfinite()) {
            ChangeCount(*item, -package.count);
        } else if (const InventoryItem* const definition = catalogue.GetInventoryItemByID(item->id)) {
            // The count from before the infinite package was not kept, so the item falls back to
            // its definition's count.
            item->count = definition->count;
        }
        Wallet::FireItemChangedEvent(*item, -package.count, ItemCount::Change);
    }
}

void WalletInstance::MigrationFromBalanceToInventory(const std::string& id) {
    InventoryItem* const item = Get(id);
    if (!Assertion::Check(
            item,
            "MigrationFromBalanceToInventory : you must prepare Inventory Item at Context _ Id : " + id))
        return;
    if (item->count != 0) {
        QorviLogger::Log(
            fmt::format("MigrationFromBalanceToInventory : inventoryItemId Already exist _ now count is : {}",
                        item->count));
        return;
    }
    Assertion::Check(item->consumable,
                     "MigrationFromBalaceToInventory : plz set GameMoney's consumable to true ");
    ChangeCount(*item, engine::Preferences::Current().GetInt("wallet_balance"));
}

// Only reports: the caller goes on with the counts it has. Save makes its own check and refuses.
void WalletInstance::ReportIfUnloaded() const {
    if (!loaded) Console::Write(ConsoleEntry::Error, "Accessing Unloaded Wallet");
}

}  // namespace game

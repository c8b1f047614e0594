/*
 * Turns purchases and item changes into rows of nine texts that leave through LogHelper::Log under
 * one event name. Each public send call makes one TillwardTransactionLogger, which draws its id
 * when it is constructed, and sends its rows through it; both of that class's Send methods end in
 * SendLog, which adds stage, alias and purchase count. Item values, aliases, the item counter and
 * the session live in one shared TransactionState, so they have to be set before the calls whose
 * rows need them. The stage name and the purchase count go through the preferences instead.
 */
#include "platform/analytics/common_log/tillward_logger.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/common_log/log_helper.h"
#include "platform/utilities/prefs_util.h"

#include <cmath>
#include <map>

namespace platform::commonlog {
namespace {

// Held in memory only, so values, aliases and the counter have to be given again in each run.
struct TransactionState : foundation::Singleton<TransactionState> {
    std::string session;
    std::map<std::string, float> inventoryValues;
    std::map<std::string, std::string> inventoryAliases;
    std::function<int(const std::string&)> itemCounter;
};

// Trims first so that the plus sign is looked for at the first real character: " +4.99" becomes
// "4.99". A number that is infinite or NaN counts as no price, so it can't reach the total in
// SendLog.
std::optional<float> ParsePrice(std::string_view text) {
    text = engine::Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    const std::optional<float> price = engine::ParseNumber<float>(text);
    return price && std::isfinite(*price) ? price : std::nullopt;
}

}  // namespace

// A stored name "12" with the session "ab" gives "12&ab", and "12" alone without a session. The
// name is saved and the session is not, so a new run starts with the bare name.
std::string TillwardStage::StageName() {
    const std::string name = engine::Preferences::Current().GetString(TILLWARD_STAGE_NAME_KEY);
    return Session().empty() ? name : name + "&" + Session();
}

void TillwardStage::SetStageName(const std::string& name) {
    PrefsUtil::SetAndSave(TILLWARD_STAGE_NAME_KEY, name);
}

// The reference is to the shared string itself, so a later SetSession changes what it shows. Copy
// it to keep the old session.
const std::string& TillwardStage::Session() {
    return TransactionState::Instance().session;
}

void TillwardStage::SetSession(std::string session) {
    TransactionState::Instance().session = std::move(session);
}

void TillwardLogger::SetItemCounter(std::function<int(const std::string&)> counter) {
    TransactionState::Instance().itemCounter = std::move(counter);
}

int TillwardLogger::GetItemCount(const std::string& itemId) {
    const auto& counter = TransactionState::Instance().itemCounter;
    // Calling an empty std::function throws, so it is tested first and an unset counter gives 0.
    return counter ? counter(itemId) : 0;
}

int TillwardLogger::PurchasingCount() {
    return PrefsUtil::GetCount(PurchasingCountKey);
}

void TillwardLogger::SetPurchasingCount(int count) {
    PrefsUtil::SetAndSave(PurchasingCountKey, count);
}

void TillwardLogger::SetValue(const std::string& itemId, float value) {
    TransactionState::Instance().inventoryValues[itemId] = value;
}

// An item without a value is worth 0. With a value of 0.5 and a count of 3 the total is 1.5.
float TillwardLogger::GetTotalPrice(const std::string& itemId, int count) {
    const auto& values = TransactionState::Instance().inventoryValues;
    return values.contains(itemId) ? values.at(itemId) * static_cast<float>(count) : 0;
}

void TillwardLogger::SetAlias(const std::string& itemId, const std::string& alias) {
    TransactionState::Instance().inventoryAliases[itemId] = alias;
}

std::string TillwardLogger::GetAlias(const std::string& itemId) {
    const auto& aliases = TransactionState::Instance().inventoryAliases;
    return aliases.contains(itemId) ? aliases.at(itemId) : itemId;
}

void TillwardLogger::SendIapLog(const std::string& where, const PurchasedItem& shopItem) {
    const TillwardTransactionLogger transaction;
    // Raised before any row is built, because SendLog reads the count again for each one: with a
    // stored count of 0, the BUY row and all EARN_IAP rows report 1. If the price can't be read,
    // the BUY row is missing, but the count stays raised and the reward rows still go out.
    SetPurchasingCount(PurchasingCount() + 1);
    transaction.SendBuyLog(where, shopItem.id, shopItem.price);
    for (const auto& [itemId, count] : shopItem.rewards)
        transaction.SendInventoryLog(TillwardStatus::EARN_IAP, where, itemId, count);
}

void TillwardLogger::ExchangeLog(const std::string& where, const std::string& usedItem, int usedCount,
                                 const std::string& earnedItem, int earnedCount) {
    // One logger for both rows gives them the same id, which ties the item spent to the item
    // gained. Two loggers would report two unrelated transactions.
    const TillwardTransactionLogger transaction;
    transaction.SendInventoryLog(TillwardStatus::USE, where, usedItem, usedCount);
    transaction.SendInventoryLog(TillwardStatus::EARN, where, earnedItem, earnedCount);
}

void TillwardLogger::ExchangeLogByAd(const std::string& where, const std::string& item, int count) {
    const TillwardTransactionLogger transaction;
    // The same item and count go in and out, so the pair adds up to zero. The holding count is
    // asked for at sending, not worked out from the rows.
    transaction.SendInventoryLog(TillwardStatus::EARN_AD, where, item, count);
    transaction.SendInventoryLog(TillwardStatus::USE, where, item, count);
}

void TillwardLogger::InventoryLog(TillwardStatus status, const std::string& where, const std::string& item,
                                  int count) {
    TillwardTransactionLogger().SendInventoryLog(status, where, item, count);
}

void TillwardTransactionLogger::SendBuyLog(const std::string& where, const std::string& shopItemId,
                                           const std::string& price) const {
    // The total is the price as paid, not a value from SetValue. Count 1 and holding 0 are fixed,
    // as the item counter isn't asked about shop items.
    if (const std::optional<float> paid = ParsePrice(price))
        return SendLog(TillwardStatus::BUY, where, shopItemId, 1, *paid, 0);
    foundation::Debugger::Error("Cannot Parse shopItemPriceString: " + where + ", " + shopItemId + ", " +
                                price);
}

void TillwardTransactionLogger::SendInventoryLog(TillwardStatus status, const std::string& where,
                                                 const std::string& item, int count) const {
    // Value and holding are looked up by the item's own id. The alias comes in only in SendLog, so
    // SetValue and the counter must not be given aliases.
    SendLog(status, where, item, count, TillwardLogger::GetTotalPrice(item, count),
            TillwardLogger::GetItemCount(item));
}

void TillwardTransactionLogger::SendLog(TillwardStatus status, const std::string& where,
                                        const std::string& item, int count, float totalValue,
                                        int holdingCount) const {
    // Just these two statuses carry the purchase count; rows of any other status report 0 there.
    const bool isPaid = status == TillwardStatus::EARN_IAP || status == TillwardStatus::BUY;
    // The texts have no names, so their order is what tells them apart and has to stay. A total of
    // 1.5 is written with two decimals, and a holding of -1 is reported as 0.
    LogHelper::Log(Constants::TillwardInfoEventName,
                   {transactionId, std::string(status.ToString()), engine::ToLower(where),
                    TillwardStage::StageName(), TillwardLogger::GetAlias(item), std::to_string(count),
                    foundation::Format("{0:F2}", totalValue), std::to_string(std::max(holdingCount, 0)),
                    std::to_string(isPaid ? TillwardLogger::PurchasingCount() : 0)});
}

}  // namespace platform::commonlog

#pragma once

#include "engine/core/guid.h"
#include "foundation/extensions/enum_alt.h"

#include <functional>
#include <string>
#include <vector>

namespace platform::commonlog {

struct TillwardStatus : foundation::EnumAlt<TillwardStatus> {
    using EnumAlt::EnumAlt;

    static const TillwardStatus USE, EARN, EARN_AD, EARN_IAP, BUY;
};
inline constexpr TillwardStatus TillwardStatus::USE{1, "Use"};
inline constexpr TillwardStatus TillwardStatus::EARN{2, "Earn"};
inline constexpr TillwardStatus TillwardStatus::EARN_AD{3, "Earn_ad"};
inline constexpr TillwardStatus TillwardStatus::EARN_IAP{4, "Earn_iap"};
inline constexpr TillwardStatus TillwardStatus::BUY{5, "Buy"};

// Where the player is, as the records of all loggers tell it.
class TillwardStage {
public:
    static constexpr const char* TILLWARD_STAGE_NAME_KEY = "TILLWARD_STAGE_NAME_KEY";

    // During an attempt at a level, "&" and the session follow the stored name.
    static std::string StageName();
    static void SetStageName(const std::string& name);
    // Ties the records of one attempt together. Empty between attempts.
    static const std::string& Session();
    static void SetSession(std::string session);
};

// What the catalogue says of a shop item that was bought with money.
struct PurchasedItem {
    struct Package {
        std::string itemId;
        int count = 0;
    };

    std::string id;
    std::string price;
    std::vector<Package> rewards;
};

// Describes each change of the player's items, after it was made. Each call is one transaction.
class TillwardLogger {
public:
    static constexpr const char* PurchasingCountKey = "TILLWARDLOG.V9";

    // The wallet stands above the platform, so the game says how to ask it. Until then the player holds
    // nothing.
    static void SetItemCounter(std::function<int(const std::string& itemId)> counter);
    static int GetItemCount(const std::string& itemId);

    static int PurchasingCount();
    static void SetPurchasingCount(int count);

    // What one unit of the item is worth.
    static void SetValue(const std::string& itemId, float value);
    static float GetTotalPrice(const std::string& itemId, int count);
    // The id under which it is reported.
    static void SetAlias(const std::string& itemId, const std::string& alias);
    static std::string GetAlias(const std::string& itemId);

    static void SendIapLog(const std::string& where, const PurchasedItem& shopItem);
    static void ExchangeLog(const std::string& where, const std::string& usedItem, int usedCount,
                            const std::string& earnedItem, int earnedCount);
    // For an item that an ad gives and that is spent at once.
    static void ExchangeLogByAd(const std::string& where, const std::string& item, int count);
    static void InventoryLog(TillwardStatus status, const std::string& where, const std::string& item,
                             int count);
};

// One transaction: its records share an id.
class TillwardTransactionLogger {
public:
    // A price that is no number is an error, and nothing is sent.
    void SendBuyLog(const std::string& where, const std::string& shopItemId, const std::string& price) const;
    void SendInventoryLog(TillwardStatus status, const std::string& where, const std::string& item,
                          int count) const;

private:
    void SendLog(TillwardStatus status, const std::string& where, const std::string& item, int count,
                 float totalValue, int holdingCount) const;

    std::string transactionId = engine::NewGuid();
};

}  // namespace platform::commonlog

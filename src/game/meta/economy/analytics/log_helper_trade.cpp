/*
 * Sends what the player earns, uses and buys, and follows the offers shown to them. Single item
 * records meet in SendItemRecord, while purchases build records that hold both the price and what
 * was received. Each open offer has a logger in OpenOffers under its zone: it is created once,
 * takes classifications, and is removed when the offer ends. The offers live in memory only, so
 * one that is open when the game closes is not resumed.
 */
#include "engine/core/console.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/analytics/item_values.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "platform/analytics/common_log/tillward_logger.h"

#include <map>

#include <fmt/format.h>

namespace game {
namespace {

using foundation::Guard;
using platform::commonlog::ChanceInfoLogger;
using platform::commonlog::TillwardLogger;

// An entry exists exactly as long as the offer of its zone is open, so the same zone can be opened
// again after its end.
struct OpenOffers : foundation::Singleton<OpenOffers> {
    std::map<std::string, ChanceInfoLogger> chanceInfoLoggers;
};

TillwardStatus StatusOf(Earned earned) {
    return earned == Earned::ByAd ? TillwardStatus::EARN_AD : TillwardStatus::EARN;
}

// The common path of earning, using and other inventory changes. A failure in any of them is
// therefore reported under the one name below.
void SendItemRecord(TillwardStatus status, const std::string& itemId, int count, const std::string& where,
                    ItemUse use) {
    Guard("LogHelper.SendInventoryLog", [&] {
        // Gets the plain id. The prefix is added only for the record: an instant "move" is logged
        // as "inst_move".
        ItemValues::CheckInfinityBoosterValueDynamically(itemId, count);
        TillwardLogger::InventoryLog(status, where, use == ItemUse::Instant ? "inst_" + itemId : itemId,
                                     count);
    });
}

}  // namespace

// -- transactions

void LogHelper::SendEarnLog(const std::string& itemId, int count, const std::string& where, Earned earned,
                            ItemUse use) {
    SendItemRecord(StatusOf(earned), itemId, count, where, use);
}

void LogHelper::SendUseLog(const std::string& itemId, int count, const std::string& where, ItemUse use) {
    SendItemRecord(TillwardStatus::USE, itemId, count, where, use);
}

void LogHelper::SendInventoryLog(const std::string& itemId, int count, const std::string& where,
                                 TillwardStatus status) {
    SendItemRecord(status, itemId, count, where, ItemUse::Stock);
}

void LogHelper::SendBuyWithCoins(const std::string& earnItemId, int earnCount, int price,
                                 const std::string& where) {
    Guard("LogHelper.SendBuyWithCoins", [&] {
        ItemValues::CheckInfinityBoosterValueDynamically(earnItemId, earnCount);
        // One record holds both sides, the coins paid and the item received, so no separate use of
        // coins is sent from here.
        TillwardLogger::ExchangeLog(where, ItemId::Coin, price, earnItemId, earnCount);
    });
}

void LogHelper::SendBuyIap(const std::string& iapId, const std::string& where) {
    Guard("LogHelper.SendBuyIap", [&] {
        TillwardInstance* const catalogue = TillwardContext::Instance();
        // A catalogue that is not there is treated like one that lacks the item.
        const ShopItem* const shopItem = catalogue ? catalogue->GetShopItemByID(iapId) : nullptr;
        if (!shopItem) return;
        // The rewards start empty and are filled by the loop, so a bundle of three items leaves as
        // one record with three rewards.
        platform::commonlog::PurchasedItem purchased{shopItem->id, shopItem->GetPrice(), {}};
        for (const auto& [itemId, count] : shopItem->rewards) {
            ItemValues::CheckInfinityBoosterValueDynamically(itemId, count);
            purchased.rewards.push_back({itemId, count});
        }
        TillwardLogger::SendIapLog(where, purchased);
    });
}

void LogHelper::SendContinueLog(int moveCount, int tryCount, Earned earned) {
    Guard("LogHelper.SendContinueLog", [&] {
        const platform::commonlog::TillwardTransactionLogger transaction;
        const std::string where = fmt::format("continue_{}", tryCount);
        // The moves are spent at once and never reach the stock, so they are logged as earned and
        // then as used, and the two cancel out. Five moves from an ad at try 2 give EARN_AD 5 and
        // USE 5 of "inst_move" at "continue_2".
        for (const TillwardStatus status : {StatusOf(earned), TillwardStatus::USE})
            transaction.SendInventoryLog(status, where, "inst_move", moveCount);
    });
}

// -- offers

void LogHelper::CreateChanceLoggerIfNotExist(const std::string& zone, How how) {
    Guard("LogHelper.CreateChanceLoggerIfNotExist", [&] {
        auto& loggers = OpenOffers::Instance().chanceInfoLoggers;
        // The first zone is the key, the second goes to the logger's constructor. If the zone is
        // already open nothing is built, and the running offer keeps its own "how".
        if (!loggers.try_emplace(zone, zone, how).second) return;
        engine::Console::Write(
            engine::ConsoleEntry::Log,
            fmt::format("Chance Logger Created: {}, logger count: {}", zone, loggers.size()));
    });
}

void LogHelper::ChanceClassification(const std::string& zone, Classification classification,
                                     const std::string& action) {
    Guard("LogHelper.ChanceClassification", [&] {
        auto& loggers = OpenOffers::Instance().chanceInfoLoggers;
        // Without the test, at would throw for a zone that has no open offer.
        if (loggers.contains(zone)) loggers.at(zone).ChanceClassfication(classification, action);
    });
}

void LogHelper::EndChanceProcessIfExist(const std::string& zone, const std::string& chanceResult) {
    Guard("LogHelper.EndChanceProcessIfExist", [&] {
        // The logger is taken out of the map before it is ended, so the zone is free again even if
        // the ending fails.
        const auto ended = OpenOffers::Instance().chanceInfoLoggers.extract(zone);
        if (ended) ended.mapped().EndProcessWith(chanceResult);
    });
}

}  // namespace game

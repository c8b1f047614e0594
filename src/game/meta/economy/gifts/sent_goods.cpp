#include "game/meta/economy/gifts/sent_goods.h"

#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/store/shop_item.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/pass/premium_pass_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {
namespace {

// Each life is a stored mail: a slip of the operator's finger must not fill the device.
constexpr int mostLives = 1000;
constexpr const char* timedCountKey = "SENT_TIMED_GOODS";

void GiveLives(int count) {
    if (count > mostLives)
        engine::Console::Write(engine::ConsoleEntry::Error,
                               fmt::format("too many lives in one gift : {}", count));
    InboxSystem::AddHeartMail(std::min(count, mostLives), "Zadar");
}

}  // namespace

int SentGoods::TimedCount() {
    return std::max(0, PrefsHelper::GetInt(timedCountKey));
}

void SentGoods::SetTimedCount(int count) {
    PrefsHelper::SetInt(timedCountKey, count);
}

void SentGoods::GiveItem(const std::string& id, int count, const std::string& where) {
    if (id == ItemId::Heart) return GiveLives(count);
    Wallet::Gain(id, count, where);
    if (id.find("infinity") != id.npos) SetTimedCount(TimedCount() + 1);
    if (RewardInfo::IsInfiniteReadyBooster(id)) BoosterData::TurnGainIntoTime(id, count);
    // For this season and the next: the record holds no more.
    constexpr int mostTickets = 2;
    for (int ticket = 0; id == ItemId::GoldTicket && ticket < std::min(count, mostTickets); ++ticket)
        PremiumPassHelper::OnGift();
}

void SentGoods::GiveShopItem(const ShopItem& shopItem, int times, const std::string& where) {
    if (times < 1) return;
    for (const ShopItem::Package& package : shopItem.rewards) {
        if (package.IsInfinite()) {
            ShopItem infinite;
            infinite.rewards = {package};
            Wallet::Gain(infinite, where);
            SetTimedCount(TimedCount() + 1);
        } else {
            const int64_t count = std::min<int64_t>(int64_t{times} * package.count, infiniteCount - 1);
            GiveItem(package.itemId, static_cast<int>(count), where);
        }
    }
}

}  // namespace game

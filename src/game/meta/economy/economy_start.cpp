#include "game/meta/economy/economy_start.h"

#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/gifts/control_center.h"
#include "game/meta/economy/store/iap_helper.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"
#include "platform/analytics/common_log/tillward_logger.h"

namespace game {

void EconomyStart::BeforePlatform() {
    platform::Module::AddModuleContext(std::make_shared<TillwardInstance>());
    IAPHelper::InitIsRich();
    ControlCenter::BeforeSceneLoad();
}

void EconomyStart::AfterPlatform() {
    platform::commonlog::TillwardLogger::SetItemCounter(Wallet::GetItemCount);
    BoosterData::SetWalletCallback();
    DailyGiftManager::GiveOwedGift();
}

}  // namespace game

#include "game/meta/economy/economy_start.h"

#include "game/meta/economy/gifts/control_center.h"
#include "game/meta/economy/store/iap_helper.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"
#include "platform/analytics/common_log/tillward_logger.h"

namespace game {

void EconomyStart::BeforePlatform() {
    platform::Module::AddModuleContext(std::make_shared<TillwardInstance>());
    // A new player's first coins are reported before the game's analytics start.
    platform::commonlog::TillwardLogger::SetItemCounter(Wallet::GetItemCount);
    IAPHelper::InitIsRich();
    ControlCenter::BeforeSceneLoad();
}

}  // namespace game

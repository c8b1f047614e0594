#include "game/meta/economy/economy_start.h"

#include "game/meta/economy/gifts/control_center.h"
#include "game/meta/economy/store/iap_helper.h"
#include "game/meta/economy/store/tillward_instance.h"

namespace game {

void EconomyStart::BeforePlatform() {
    platform::Module::AddModuleContext(std::make_shared<TillwardInstance>());
    IAPHelper::InitIsRich();
    ControlCenter::BeforeSceneLoad();
}

}  // namespace game

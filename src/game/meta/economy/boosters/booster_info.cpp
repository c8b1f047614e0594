/*
 * Derives a booster's two sprites and its wallet entry from a single inventory item id, and
 * refreshes the button bound to it.
 */
#include "game/meta/economy/boosters/booster_info.h"

#include "foundation/diagnostics/guard.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/meta/economy/wallet/wallet.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game {

// In the initializers the parameter description hides the member of that name, so the member takes
// the moved argument.
BoosterInfo::BoosterInfo(BoosterType type, int minLevelIndex, std::string itemId, std::string description)
    : Booster{type},
      inventoryItemId(std::move(itemId)),
      description(std::move(description)),
      minLevelIndex(minLevelIndex) {}

engine::SpriteRef BoosterInfo::GetSprite() const {
    return resources::SpriteCacheHelper::Get("reward_" + inventoryItemId);
}

engine::SpriteRef BoosterInfo::GetTitleSprite() const {
    return resources::SpriteCacheHelper::Get("txt_" + inventoryItemId);
}

InventoryItem* BoosterInfo::GetInventoryItem() const {
    return Wallet::Get(inventoryItemId);
}

bool BoosterInfo::UpdateHandler() const {
    // The handle is tested first, so without a living handler the guard is never entered.
    return boosterHandler && foundation::Guard("BoosterInfo.UpdateHandler", [this] {
               boosterHandler->UpdateBooster();
               return true;
           });
}

}  // namespace game

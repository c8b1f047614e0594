/*
 * Registers the four basket components with the engine, each under a text that matches its class
 * name.
 */
#include "game/meta/events/basket/components.h"

#include "engine/scene/scene.h"
#include "game/meta/events/basket/picnic_basket_fail_info_item.h"
#include "game/meta/events/basket/picnic_basket_icon.h"
#include "game/meta/events/basket/picnic_basket_popup.h"

namespace game {

// The texts are separate from the types: renaming a class leaves its registered name as it was.
void RegisterBasketComponents() {
    engine::RegisterComponent<PicnicBasketFailInfoItem>("PicnicBasketFailInfoItem");
    engine::RegisterComponent<PicnicBasketIcon>("PicnicBasketIcon");
    engine::RegisterComponent<PicnicBasketPlace>("PicnicBasketPlace");
    engine::RegisterComponent<PicnicBasketPopup>("PicnicBasketPopup");
}

}  // namespace game

/*
 * Marks the player's present step each time the popup is about to enter, and closes it on play.
 */
#include "game/meta/events/basket/picnic_basket_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/meta/events/basket/picnic_basket_manager.h"

namespace game {

void PicnicBasketPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    Init();
}

void PicnicBasketPopup::Init() {
    int step = 0;
    // Steps count from 1 in list order: a count of 2 switches on the second mark alone, and 0
    // switches on none.
    for (engine::SceneObject* check : goChecks)
        check->SetActive(++step == PicnicBasketManager::Instance().PicnicBasketCount());
}

void PicnicBasketPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("goChecks", goChecks).Operation("OnClickPlay", [this] { OnClickClose(); });
}

}  // namespace game

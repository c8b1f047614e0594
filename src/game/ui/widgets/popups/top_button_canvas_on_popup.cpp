#include "game/ui/widgets/popups/top_button_canvas_on_popup.h"

#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

namespace game {

void TopButtonCanvasOnPopup::SetLayer() {
    auto* const popup = ui::PopupManager::CurrentPopup<ui::BasePopupHandler>();
    if (!canvas || !popup || !popup->DrawRoot()) return;
    canvas->SetOverrideSorting(true);
    canvas->SetSortingLayer(popup->DrawRoot()->SortingLayer());
    canvas->SetSortingOrder(popup->DrawRoot()->SortingOrder() + 1);
}

void TopButtonCanvasOnPopup::Describe(engine::Fields& fields) {
    fields.Add("canvas", canvas);
}

}  // namespace game

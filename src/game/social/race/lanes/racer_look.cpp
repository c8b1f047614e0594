#include "game/social/race/lanes/racer_look.h"

#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/ui/image.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "ui/popup/base_popup_handler.h"

#include <fmt/format.h>

namespace game {

const RacerLook& RacerLook::Of(const vantrell::VantrellItemData& racer) {
    static constexpr RacerLook me{"me", "Display SDF - Underlay-03547a", "#154FA6", "#034258"};
    static constexpr RacerLook others{"others", "Display SDF - Underlay-7d390c", "#7D390C", "#654103"};
    return DevadOvizuHelper::IsMyData(racer) ? me : others;
}

std::string RacerLook::SpriteName(std::string_view part) const {
    return fmt::format("{}_{}_devadovizu", part, owner);
}

void RacerLook::DrawNameTag(engine::Image& tag, engine::TextLabel& label, const std::string& name) const {
    tag.SetSprite(SpriteName("bg_nametag"));
    label.SetFontMaterial(nameMaterial);
    label.SetText(name);
}

void LiftAbovePopup(engine::SortingGroup& group, int by) {
    auto* const popup = group.Object().GetAbove<ui::BasePopupHandler>();
    if (!popup || !popup->DrawRoot()) return;
    group.SetSortingLayer(popup->DrawRoot()->SortingLayer());
    group.SetSortingOrder(popup->DrawRoot()->SortingOrder() + by);
}

}  // namespace game

/*
 * Adapts the race's flows to the interface of checkable popups. CanShow asks the question and
 * ShowPopup runs the flow, both fixed as template arguments, so each alias is a type of its own
 * without state.
 */
#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"
#include "game/social/race/devad_ovizu_helper.h"

namespace game {

// Each runs a flow of the race, which opens its popups itself.
template <bool (*isDue)(), engine::Task<> (*flow)()>
class DevadOvizuPopupCheck final : public BaseCheckablePopup {
public:
    // The same name for every check made from this template.
    std::string PopupName() const override { return "DevadOvizuPopup"; }
    bool CanShow() const override { return isDue(); }
    engine::Task<ui::AnyValue> ShowPopup() override {
        // Waits for the whole flow, whose task carries no answer, hence the empty value.
        co_await flow();
        co_return ui::AnyValue();
    }
};

using DevadOvizuSeasonStartPopupCheck =
    DevadOvizuPopupCheck<DevadOvizuHelper::CanExposeSeasonStart, DevadOvizuHelper::ProcessSeasonStart>;
using DevadOvizuTableEndPopupCheck =
    DevadOvizuPopupCheck<DevadOvizuHelper::CanExposeTableEnd, DevadOvizuHelper::ProcessTableEnd>;
using DevadOvizuSeasonEndPopupCheck =
    DevadOvizuPopupCheck<DevadOvizuHelper::CanExposeSeasonEnd, DevadOvizuHelper::ProcessSeasonEnd>;

}  // namespace game

#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

// Points at the team tab once teams have opened, and leads there.
class TeamOpenPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "TeamTutorialPopup"; }
    ui::AnyValue PopupOpenParam() const override;
    bool CanShow() const override;
    engine::Task<ui::AnyValue> ShowPopup() override;
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override;
};

}  // namespace game

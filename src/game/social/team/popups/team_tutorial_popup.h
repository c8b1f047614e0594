#pragma once

#include "game/meta/popups/tab_tutorial_popup.h"

namespace game {

// Points at the team's tab when teams have opened.
class TeamTutorialPopup final : public TabTutorialPopup {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/ui/developer_action.h"
#include "tools/home_cheats/time_utility_cheat_view.h"

namespace tools {

// What a tester may do on the main page. As a component of that page it follows the testers' clock for as
// long as the page lives.
class MainPageCheats final : public engine::Component, public ITimeCheatListener {
public:
    // In the order of their buttons.
    static std::vector<game::DeveloperAction> Actions();

    void OnChangeTime() override;
    void OnResetTime() override;

    void WhenCreated() override { listening = TimeUtilityCheatView::AddListener(*this); }
    void WhenDestroyed() override { listening.Cancel(); }

private:
    engine::Subscription listening;
};

}  // namespace tools

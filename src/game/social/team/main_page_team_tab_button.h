#pragma once

#include "engine/core/listeners.h"
#include "game/meta/home/tabs/main_page_tab_button.h"

#include <vector>

namespace game {

// Shows one of two counts: what the player can do for himself and his team, or else how many teammates wait
// for a life from him.
class MainPageTeamTabButton final : public MainPageTabButton {
public:
    void Initialize(int tabIndex, ui::TabSwiper& swiper) override;

    void WhenEnabled() override;
    void WhenDisabled() override { listeners.clear(); }
    void Describe(engine::Fields& fields) override;

private:
    void SetTitle();
    void HideBadges();
    void RefreshBadgeCountText();

    // Both in that order.
    std::vector<engine::SceneObject*> badges;
    std::vector<engine::TextLabel*> badgeTexts;
    std::vector<engine::Subscription> listeners;
};

}  // namespace game

#pragma once

#include "game/meta/home/main_page_tab_type.h"
#include "ui/tabs/tab.h"

namespace game {

class LeaderboardRoot;

// The main page's tab that holds the leaderboards. Each arrival draws the list anew; without a connection it
// tries again by itself, and when the player says so.
class LeaderboardTab final : public ui::Tab {
public:
    ui::TabType TabType() const override { return MainPageTabType::Leaderboard; }
    void Initialize(ui::TabSwiper& swiper) override;
    void Refresh() override;
    void OnWillLoad() override;
    void OnDidUnload() override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> ShowAndTryAgain();
    engine::Task<> EnterWithNetworkRecoveryAsync();

    LeaderboardRoot* root = nullptr;
    bool isAskedAgain = false;
};

}  // namespace game

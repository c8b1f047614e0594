#pragma once

#include "game/meta/home/main_page_tab_type.h"
#include "ui/tabs/tab.h"

namespace engine {
class TextLabel;
}

namespace game {

namespace troupel {
class TeamTab;
}

// The main page's tab that holds the team screen. The teams start when it is first initialised.
class TeamTab final : public ui::Tab {
public:
    // None while the main page shows another tab, or is not there.
    static TeamTab* Shown();
    // Slides the main page to it, where there is one.
    static void GoTo();
    // "Team" for a member and "Teams" for all others.
    static std::string Title();

    ui::TabType TabType() const override { return MainPageTabType::Team; }
    void Initialize(ui::TabSwiper& swiper) override;
    void Refresh() override;
    void OnWillLoad() override;
    engine::Task<bool> OnDidLoad() override;
    void OnDidUnload() override;
    void SetTitle();
    // For a help button. Teams have no help page, so it does nothing.
    void OnClickHowToPlay() {}

    void Describe(engine::Fields& fields) override;

private:
    void UpdateScoreAndRefresh();
    // For as long as the tab is shown.
    engine::Task<> KeepInReach();
    engine::Task<> TryRecoverTroupelAsync();

    engine::TextLabel* textTitle = nullptr;
    troupel::TeamTab* tab = nullptr;
    engine::RoutineId recovery = 0;
};

}  // namespace game

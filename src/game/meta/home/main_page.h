#pragma once

#include "game/ui/status/coin_status_mediator.h"
#include "ui/page/page_handler.h"

namespace engine {
class LayoutRect;
}

namespace game {

class HomeTab;
class TabSwiperMainPage;

// The page between levels: five tabs on a strip, their buttons, and the bars above. It is made anew for each
// arrival, and always opens on the home tab.
class MainPage final : public ui::PageHandler, public ICoinStatusMediator {
public:
    static constexpr const char* Name = "MainPage";
    static constexpr const char* BgmMain = "bgm_main";

    TabSwiperMainPage& MainTab() const { return *mainTab; }
    HomeTab& Home() const { return *homeTab; }
    engine::LayoutRect& TabsRoot() const { return *tabsRoot; }

    void OnWillEnter(const ui::AnyValue&) override;
    void OnDidEnter(const ui::AnyValue&) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    void OnEscape() override;
    void GoToShopTab() override;

    void Describe(engine::Fields& fields) override;

private:
    void Prepare();

    TabSwiperMainPage* mainTab = nullptr;
    HomeTab* homeTab = nullptr;
    engine::LayoutRect* tabsRoot = nullptr;
};

}  // namespace game

#pragma once

#include "game/meta/home/main_page_tab_type.h"
#include "game/ui/status/coin_status_mediator.h"
#include "ui/tabs/tab_swiper.h"

namespace game {

// The strip of the main page's five tabs.
class TabSwiperMainPage final : public ui::TabSwiper, public IMainCoinStatusListener {
public:
    ui::TabSwiperType TabSwiperType() const override { return CustomTabSwiperType::MainPage; }
    void GoToShopTab() override { StartGoToTab(MainPageTabType::Shop); }
};

}  // namespace game

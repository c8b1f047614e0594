#pragma once

#include "ui/tabs/tab_types.h"

#include <string_view>

namespace game {

// The numbers are the tabs' places, from the left; templates use the names.
struct MainPageTabType {
    static constexpr ui::TabType Shop{0, "Shop"};
    static constexpr ui::TabType Leaderboard{1, "Leaderboard"};
    static constexpr ui::TabType Home{2, "Home"};
    static constexpr ui::TabType Team{3, "Team"};
    static constexpr ui::TabType Episode{4, "Episode"};

    // For a component's Describe.
    template <typename Fields>
    static void Choose(Fields& fields, std::string_view name, ui::TabType& field) {
        fields.Choice(name, field,
                      {{"Shop", Shop},
                       {"Leaderboard", Leaderboard},
                       {"Home", Home},
                       {"Team", Team},
                       {"Episode", Episode}});
    }
};

struct CustomTabSwiperType {
    static constexpr ui::TabSwiperType MainPage{1, "MainPage"};
};

}  // namespace game

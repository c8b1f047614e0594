#include "engine/ui/scroll_view.h"
#include "game/meta/home/main_page.h"
#include "game/meta/shop/views/shop_table_handler.h"
#include "shop_game.h"
#include "ui/page/page_manager.h"

// Nobody asks again once a price is tapped, so it takes no touch that was not meant for it.

namespace game {
namespace {

using engine::Vec2;
using testing::IsEmpty;

float Scrolled() {
    auto* const table = ui::PageManager::CurrentPage<MainPage>()->Object().GetBelow<ShopTableHandler>();
    return table->Object().GetBelow<engine::ScrollView>()->Position().y;
}

// One in the middle of the screen.
program::Sight::Button AnyPrice(ShopGame& game) {
    const program::Sight sight = game.Look();
    const auto distance = [](const program::Sight::Button& button) {
        return button.text.starts_with('$') ? std::abs(button.place.y) : 1000;
    };
    return std::ranges::min(sight.buttons, {}, distance);
}

TEST(HastyShopTest, AQuickSwipeFromAPriceScrollsHoweverTheFramesCome) {
    ShopGame game(3);
    game.PressAndWait("ShopButton");
    game.PressAndWait("More offers", 2);
    float way = 250;
    for (const auto& [framesPerSecond, hang] : {std::pair(60, 0.1), {60, 0.3}, {12, 0.0}, {5, 0.0}}) {
        game.SetFrameRate(framesPerSecond);
        for (const double seconds : {0.06, 0.2, 0.06, 0.2}) {
            SCOPED_TRACE(testing::Message() << framesPerSecond << " frames, " << hang << ", " << seconds);
            const Vec2 price = AnyPrice(game).place;
            const float before = Scrolled();
            if (hang > 0) game.Hang(hang);
            game.Drag(price, price + Vec2{0, way}, seconds);
            game.Wait(4);
            ASSERT_THAT(game.Look().popups, IsEmpty());
            EXPECT_GT(std::abs(Scrolled() - before), 100);
            way = -way;
        }
    }
}

TEST(HastyShopTest, WhatHasJustComeUnderTheFingerIsNotBought) {
    ShopGame game(3);
    const Vec2 tab = game.Look().FindButton("ShopButton")->place;
    game.PressAndWait("ShopButton", 2);
    const Vec2 price = AnyPrice(game).place;
    game.PressAndWait("HomeButton", 2);

    game.Tap(tab);
    game.Wait(0.25);
    game.Tap(price);
    game.Wait(1);
    EXPECT_THAT(game.Look().popups, IsEmpty()) << "the tab has only just come";

    const Vec2 more = game.Look().FindButton("More offers")->place;
    for (int tap = 0; tap < 2; ++tap) {
        game.Tap(more);
        game.Wait(0.2);
    }
    game.Wait(1);
    EXPECT_THAT(game.Look().popups, IsEmpty()) << "prices came where the button was";

    for (const double gliding : {0.1, 0.4}) {
        game.Drag({0, 200}, {0, -200}, 0.1);
        game.Drag({0, -200}, {0, 200}, 0.1);
        game.Wait(gliding);
        game.Tap(AnyPrice(game).place);
        game.Wait(0.1);
        game.Tap(AnyPrice(game).place);
        game.Wait(1);
        EXPECT_THAT(game.Look().popups, IsEmpty()) << "it passed by";
    }

    game.Wait(3);
    game.Tap(AnyPrice(game).place);
    game.AwaitPopup("BuySuccessPopup");
}

TEST(HastyShopTest, WhatFollowsAnOfferThatHasEndedIsNotBoughtInItsPlace) {
    ShopGame game(3);
    ShopGame::OpenLuckyWindow(std::chrono::seconds(30));
    game.PressAndWait("ShopButton", 2);
    const auto topPrice = [&] {
        std::vector<program::Sight::Button> buttons = game.Look().buttons;
        std::erase_if(buttons, [](const auto& button) { return !button.text.starts_with('$'); });
        return std::ranges::max(buttons, {}, [](const auto& button) { return button.place.y; });
    };
    const program::Sight::Button lucky = topPrice();
    game.Away(60);
    ASSERT_TRUE(game.WaitUntil([&] { return topPrice().text != lucky.text; }, 3));
    game.Tap(lucky.place);
    game.Wait(1.5);
    ASSERT_THAT(game.Look().popups, IsEmpty());
    game.Tap(lucky.place);
    game.AwaitPopup("BuySuccessPopup");
}

}  // namespace
}  // namespace game

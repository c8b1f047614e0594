/*
 * Fills the home's right column with icons of the test's own and checks which of them get a place,
 * how they catch up with what was collected, and that a reward is paid though its icon has gone.
 * An icon keeps the progress it displays apart from the progress it has, and the home's animation
 * closes the gap through the interfaces that the icon implements. The tests change an icon's
 * fields directly and then arrive at the page again or wait for the column to notice.
 */
#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/icons/base_icon.h"
#include "game/meta/home/icons/collect_anim_strategy.h"
#include "game/ui/pages/page_utility.h"
#include "game/ui/widgets/gauge.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// An event that gives a reward for ten.
struct CollectingIcon final : BaseIcon, IIconToAnim, IAnimSpecsForCollectingIcon, ICollectForIconAnim {
    explicit CollectingIcon(int priority) : priority(priority) {}

    std::string PopupName() const override { return "InventoryPopup"; }
    int Priority() const override { return priority; }
    bool CanShow() const override { return canShow; }
    void Redraw() override { Bar().UpdateGaugeInstantly(shown, 10); }

    // A gap between shown and total asks for the animation, and UpdateIconProgress closes it, so
    // an icon that has caught up is not animated again.
    bool CanAnimIcon() const override { return shown < total; }
    Task<> AnimIcon() override { return Object().Get<CollectAnimStrategy>()->Anim(*this); }
    ICollectForIconAnim& CollectForIconAnim() override { return *this; }
    void InitGainIcon() override {
        Object().Find("Gain/Count")->Get<TextLabel>()->SetText("+" + std::to_string(total - shown));
    }
    bool CanPlayCompleteAnim() const override { return total >= 10; }
    Task<> AnimProgressUI() override { return Bar().AnimIconGauge(total, 10).AsTask(); }
    // Only counts the call and leaves shown and total alone, so a test can see that a full gauge
    // is reset exactly once.
    void SetProgressReset() override { ++resets; }
    void UpdateIconProgress() override { shown = total; }

    Gauge& Bar() const { return *Object().GetBelow<Gauge>(); }

    int priority;
    bool canShow = true;
    int shown = 0, total = 0, resets = 0;
};

class HomeIconsTest : public testing::Test {
protected:
    HomeIconsTest() {
        SceneObject& column = *HomeTab::Current()->Object().FindBelow("RightIcons");
        for (SceneObject* feature : column.Children())
            feature->Destroy();
        // The home's own icons are removed first, so that these six alone compete for the places.
        // Two share priority 4 to show how a tie is settled.
        for (const int priority : {5, 4, 1, 4, 9, 2}) {
            SceneObject& object = *column.GetScene().Assets().templates.Create("CollectingHomeIcon", column);
            object.SetName("Icon" + std::to_string(icons.size()));
            icons.push_back(&object.Add<CollectingIcon>(priority));
        }
    }

    // The same page enters again.
    void Arrive() { PageUtility::StartChange("MainPage"); }

    // 0 for one that is hidden.
    std::vector<float> Heights() const {
        std::vector<float> heights;
        for (const CollectingIcon* icon : icons)
            heights.push_back(icon->IsActive() ? icon->Object().Rect()->AnchoredPosition().y : 0);
        return heights;
    }

    program::HomeGame game{3};
    std::vector<CollectingIcon*> icons;
};

TEST_F(HomeIconsTest, FourShowByPriorityAndAllCatchUpWithWhatWasCollected) {
    icons[2]->total = 4;
    icons[1]->total = 10;
    icons[4]->total = 3;  // it finds no place, and must not hold up the others
    Arrive();
    // The text is total minus shown of the third icon, 4 - 0, so it proves that the animation has
    // begun.
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().Shows("+4"); }));
    game.Wait(0.45);
    game.SaveScreen("home_icons");
    EXPECT_TRUE(game.Look().locked);
    game.Settle();

    // The lowest number comes first, from -90 downwards in steps of 180. Priorities 1, 2, 4 and 4
    // get the places, the equal ones in the order they were added, while 5 and 9 stay hidden.
    EXPECT_THAT(Heights(), ElementsAre(0, -450, -90, -630, 0, -270));
    for (const CollectingIcon* icon : icons) {
        // Holds for the hidden icons too: the fifth had 3 to catch up with and no place to show
        // it.
        EXPECT_EQ(icon->shown, icon->total);
        EXPECT_EQ(icon->resets, icon == icons[1] ? 1 : 0);
    }

    icons[2]->canShow = false;
    // Nobody is told of the change; a little over a second is enough for the column to look again.
    // The rest move up, and priority 5 gets the last place.
    game.Wait(1.1);
    EXPECT_THAT(Heights(), ElementsAre(-630, -270, 0, -450, 0, -90));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(HomeIconsTest, WhatAnIconsPopupGrantsIsPaidThoughTheIconGoes) {
    Arrive();
    game.Settle();
    const int coins = Wallet::GetItemCount(ItemId::Coin);
    game.Press("Icon2");
    game.Settle(program::DuePopups::Keep);
    ASSERT_THAT(game.Look().popups, ElementsAre("InventoryPopup"));

    // Must come before the popup closes, so that the icon disappears while its reward is still
    // being paid.
    icons[2]->canShow = false;
    ui::PopupManager::Close(RewardParam(RewardInfo::Coin(70), "test", RewardParam::Type::EventReward));
    game.Wait(0.5);
    EXPECT_FALSE(icons[2]->IsActive());
    game.Settle();
    EXPECT_TRUE(game.Look().Shows(std::to_string(coins + 70)));
}

}  // namespace
}  // namespace game

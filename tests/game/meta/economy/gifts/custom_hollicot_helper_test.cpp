#include "game/meta/economy/gifts/custom_hollicot_helper.h"

#include "game/board/progress/player_info.h"
#include "game/meta/economy/gifts/control_center.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "support/economy_fixture.h"
#include "ui/lock/screen_lock.h"

namespace game {
namespace {

using platform::DefaultReceiveItemsResult;

template <typename T>
engine::Task<T> InNextFrame(T answer) {
    co_await engine::NextFrame();
    co_return answer;
}

class GiftDeliveryTest : public EconomyTest {
protected:
    void Load(const CustomHollicotHelper::Items& items) {
        const engine::Task<> loading = CustomHollicotHelper::Load(
            [] { return InNextFrame(true); }, [&] { return InNextFrame(std::optional(items)); });
        loop.RunUntil([&] { return loading.IsDone(); });
    }
    engine::Task<DefaultReceiveItemsResult> Show() {
        auto showing = CustomHollicotHelper::ShowReceiveItemsPopup([this](std::vector<std::string> ids) {
            claimed.insert(claimed.end(), ids.begin(), ids.end());
            return InNextFrame(acceptsClaims);
        });
        loop.RunFrame();
        return showing;
    }

    std::vector<std::string> claimed;
    bool acceptsClaims = true;
};

TEST_F(GiftDeliveryTest, ShowsOneAlertAfterAnotherAndGivesWhatWasClaimed) {
    Load({{"a", "inventory", "coin", 500, "", "For you"},
          {"b", "inventory", "notification", 0, "", "One"},
          {"c", "inventory", "notification", 0, "News", "Two"},
          {"d", "inventory", "levelcontrol", 12},
          {"e", "inventory", "heart", 2}});
    ControlCenter::ShowAlert({.idx = "1", .title = "First", .desc = "here"});
    auto showing = Show();
    EXPECT_EQ(Alert(), "First: here");
    Answer(true);
    EXPECT_EQ(Alert(), "Notice: One");
    Answer(false);
    EXPECT_EQ(Alert(), "News: Two");
    Answer(true);
    EXPECT_EQ(Alert(),
              "Received Items: For you\n\n- [inventory] coin : 500\n- [inventory] Go to level : 12\n"
              "- [inventory] heart : 2\n");
    Answer(true);
    EXPECT_EQ(showing.Result(), DefaultReceiveItemsResult::Success);
    EXPECT_THAT(claimed, testing::ElementsAre("c", "a", "d", "e"));
    EXPECT_EQ(Show().Result(), DefaultReceiveItemsResult::LoadItemFail);
    Kill();
    EXPECT_EQ(Count("coin"), 1500);
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 11);
    EXPECT_EQ(InboxSystem::MailCount(), 2);
}

TEST_F(GiftDeliveryTest, AFailedClaimGivesNothingAndFreesTheScreen) {
    acceptsClaims = false;
    Load({{"a", "shop", "coin1000", 1}});
    auto showing = Show();
    EXPECT_TRUE(ui::ScreenLock::IsLock());
    Answer(true);
    EXPECT_EQ(showing.Result(), DefaultReceiveItemsResult::ReceiveItemFail);
    EXPECT_FALSE(ui::ScreenLock::IsLock());
    EXPECT_EQ(Count("coin"), 1000);
}

TEST_F(GiftDeliveryTest, OrdersWithSenselessCountsAreSkipped) {
    PiggyBankManager& bank = PiggyBankManager::Instance();
    const auto order = [](const char* id, int count) {
        CustomHollicotHelper::HandleItemInfo({"", "inventory", id, count});
    };
    order(CustomHollicotHelper::PiggyControl, 700);
    order(CustomHollicotHelper::PiggyReset, -1);
    order(CustomHollicotHelper::LevelControl, std::numeric_limits<int>::min());
    order("coin", -5000);
    EXPECT_EQ(bank.GetCoinCount(ProgressType::Total), 700);
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 0);

    order(CustomHollicotHelper::PiggyReset, 0);
    EXPECT_EQ(bank.GetCoinCount(ProgressType::Total), 0);
    EXPECT_EQ(Count("coin"), 5000);
}

}  // namespace
}  // namespace game

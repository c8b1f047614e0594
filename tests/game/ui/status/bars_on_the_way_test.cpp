/*
 * Walks a player through home, level, popups and shop, and notes at each stop which status bars
 * are visible and which take taps. Wanderer turns that into one short string, so an expectation
 * reads like "hearts coins+". Visibility is judged from the scene itself, by where a bar's plate
 * lies and what is in front of it, since a bar can be active and still be covered or off screen.
 * The stops build on each other, so their order matters.
 */
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/sync/converters/player_converters.h"
#include "game/play/play_page.h"
#include "game/ui/status/coin_status.h"
#include "game/ui/status/heart_status.h"
#include "support/home_game.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// A player who looks for his lives and coins wherever he goes.
class Wanderer : public program::HomeGame {
public:
    Wanderer() : HomeGame(std::vector<std::string>(), Preparation()) {}
    explicit Wanderer(int cleared) : HomeGame(cleared) {}

    // "hearts coins+": the bars that he sees, and a plus for each that takes taps.
    std::string Bars(std::string_view screen) {
        SaveScreen("bars_" + std::string(screen));
        const std::string hearts = Find(HeartStatus::Instance(), "hearts");
        const std::string coins = Find(CoinStatus::Instance(), "coins");
        return hearts + (hearts.empty() || coins.empty() ? "" : " ") + coins;
    }
    void RunOutOfMoves() {
        StartLevel();
        CustomPlayGameController& play = *PlayPage::Instance()->Controller();
        // Taking the moves away and pushing the state directly reaches the offer to continue
        // without playing the level.
        play.SetAllowedMove(0);
        play.PushState(board::GameStateIndex::FAIL);
        AwaitPopup("ContinuePopup");
    }
    void GiveUp() {
        // Other popups may come before the last one, so it closes whatever is on top until
        // FailPopup appears.
        while (TopPopup() != "FailPopup")
            PressAndWait("Close");
        Wait(1);
    }

private:
    std::string Find(const StatusBar* bar, std::string name) {
        // A bar that was not created yet counts the same as one that is switched off.
        if (!bar || !bar->Object().IsActive()) return "";
        const engine::Rect plate = bar->Object().FindBelow("Plate")->Rect()->WorldArea();
        // The centre of the plate stands for the whole bar: it must be on the screen, and it is
        // where the scene is asked what a touch would hit.
        const engine::Vec2 place{plate.x + plate.width / 2, plate.y + plate.height / 2};
        if (!Running().Scene().Screen().World().Contains(place)) return "";
        // Nothing may lie in front of it, but for the cover of a lock, which can't be seen.
        const engine::Drawable* const front = Running().Scene().Touches().TouchableAt(place);
        // Without a lock, the touchable in front must belong to the bar; finding none counts as
        // hidden too. Under a lock the test is skipped, as the cover would be hit first.
        if (!Look().locked && (!front || !front->Object().IsBelow(bar->Object()))) return "";
        return Offers(bar->Object().Name()) ? name + "+" : name;
    }
};

TEST(BarsOnTheWayTest, ANewPlayerSeesThemFromHisSecondLevelOn) {
    Wanderer game;
    game.WinLevel(program::DuePopups::Keep);
    ASSERT_TRUE(game.Meets("MetaIconTutorialPopup"));
    game.PressAndWait("MetaIcon", 2);
    EXPECT_EQ(game.Bars("build_page"), "");
    game.PressAndWait("Task", 6.5);
    game.PressAndWait("Task", 2);
    ASSERT_EQ(game.TopPopup(), "NotEnoughStarPopup");
    game.PressAndWait("Play", 2);
    EXPECT_EQ(game.Bars("ready_on_build_page"), "hearts+ coins+");
    game.PressAndWait("Play", 6);
    EXPECT_EQ(game.Bars("level"), "");

    for (const char* const attempt : {"first", "second"}) {
        SCOPED_TRACE(attempt);
        game.RunOutOfMoves();
        // Compares the letters, not the pointers. On the first attempt the lives are still full
        // and the heart bar offers nothing; giving up costs one, so from then on it has its plus.
        const bool isFull = attempt == std::string("first");
        EXPECT_EQ(game.Bars("continue"), isFull ? "hearts coins+" : "hearts+ coins+");
        game.GiveUp();
        EXPECT_EQ(game.Bars("fail"), "hearts+ coins+");
        game.PressAndWait("Try again", 6);
        EXPECT_EQ(game.Bars("retry"), "");
    }
    // A third time out of moves, now played on, to see that the bars leave with the popup.
    game.RunOutOfMoves();
    game.PressAndWait("PlayOn", 3);
    EXPECT_EQ(game.Bars("continued"), "");
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(BarsOnTheWayTest, EachScreenShowsThoseThatItNeeds) {
    Wanderer game(20);
    EXPECT_EQ(game.Bars("home"), "hearts+ coins+");
    game.StartLevel();
    game.Wait(1.5);
    game.PressAndWait("Hammer");
    ASSERT_EQ(game.TopPopup(), "BoosterStoreUnlockPopup");
    // A tool is paid for in coins, so the heart bar stays away.
    EXPECT_EQ(game.Bars("tool"), "coins+");
    game.PressAndWait("Close");
    game.LoseLevel();

    game.PressAndWait("ShopButton", 2);
    EXPECT_EQ(game.Bars("shop"), "hearts coins");
    game.PressAndWait("Stars");
    game.PressAndWait("Play", 2);
    game.PressAndWait("OK");
    EXPECT_EQ(game.Bars("ready_on_shop_tab"), "hearts+ coins+");
    game.PressAndWait("Close");
    // The popup gave both bars their plus; closing it must take that back, as the shop shows them
    // without.
    EXPECT_EQ(game.Bars("shop_again"), "hearts coins");
    game.PressAndWait("HomeButton", 2);
    EXPECT_EQ(game.Bars("home_again"), "hearts+ coins+");

    // The task that pays a chest with coins alone.
    UserMetaData record;
    // Puts the player at task 2 with the tutorials marked as seen, so that none of them stands
    // between the icon and the task.
    record.lastVersion = MetaManager::Version;
    record.taskIndex = 2;
    record.hasShownMetaIconTutorial = record.hasShownMetaTaskTutorial1 = record.hasShownMetaTaskTutorial2 =
        true;
    UserMetaDataConverter().SaveToClient(record);
    // The record was saved behind the home tab's back; the callback makes the tab take it up
    // before the icon is pressed.
    HomeTab::Current()->OnServerSelectedCallback();
    game.Settle();
    game.PressAndWait("MetaIcon", 2);
    game.Press("Task");
    game.AwaitPopup("MetaRewardChestPopup");
    game.Wait(1.5);
    EXPECT_EQ(game.Bars("chest"), "");
    game.Tap({0, 0});
    // No bar shows over the closed chest. Once it is tapped, the coin bar appears alone and
    // without a plus.
    game.Wait(0.9);
    EXPECT_EQ(game.Bars("chest_coins"), "coins");
}

}  // namespace
}  // namespace game

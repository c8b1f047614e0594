/*
 * Presses the panel's cheats on the running home page and checks the wallet, hearts, events and
 * other managers they act on. TesterAtHome adds shortcuts for whole gestures to the panel fixture:
 * a cheat from opening to closing, a row's field with its button, an option of an open list. The
 * managers are reached through shared instances or static calls, so a test sees at once what a tap
 * has changed. Steps build on the state left by earlier ones.
 */
#include "backend/backend.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/ui/dropdown.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/tutorials/page/main_page_tutorial_helper.h"
#include "panel_fixture.h"
#include "platform/account/ostrane_helper.h"
#include "platform/time/client_time.h"
#include "support/home_game.h"
#include "tools/panel/cheat_manager.h"
#include "ui/page/page_manager.h"

#include <set>

namespace tools {
namespace {

using game::BoosterData;
using game::BoosterType;
using game::HeartManager;
using game::PlayerInfo;
using game::Wallet;
using platform::ClientTime;

class TesterAtHome : public WithPanel<program::HomeGame> {
public:
    using WithPanel::WithPanel;

    // Leaves the panel closed and the page at rest, so calls can follow one another; OpenTab opens
    // the panel anew for the next.
    void Cheat(const std::string& caption) {
        OpenTab("Cheat");
        TapOn(caption);
        TapOn("Close");
        Settle();
    }
    // The row's name is the start of both paths: "Level" leads to "Level/Field" and "Level/Set".
    // Rows whose button has another caption pass it in.
    void Enter(const std::string& row, std::string_view text, const std::string& button = "Set") {
        TypeInto(row + "/Field", text);
        TapOn(row + "/" + button);
    }
    // Of the drop-down that is open.
    void TapOption(int index) {
        Wait(0.3);
        // The list is looked up from the scene's root and the option by its position, so index 0
        // is the first one.
        TapOn(Running().Scene().Root().FindBelow("ToolDropdownList")->FindBelow("Content")->Child(index));
        Wait(0.3);
    }
    std::string TextOf(const std::string& path) { return OnPanel(path).Get<engine::TextLabel>()->Text(); }
};

TEST(HomeCheats, ComeAndGoWithThePage) {
    TesterAtHome game(3);
    game.OpenTab("Main Page");
    // Counted before the page is entered ten more times; a page that left its tabs behind would
    // raise the number.
    const int tabs = game.OnPanel("Tabs").ChildCount();
    const int coins = Wallet::GetItemCount("coin");
    for (int visit = 0; visit < 10; ++visit) {
        ui::PageManager::ChangeImmediate("MainPage");
        game.OpenTab("Main Page");
    }
    EXPECT_EQ(game.OnPanel("Tabs").ChildCount(), tabs);
    game.TapOn("Coins/+10000");
    // One tap must add 10000 once. Handlers left over from earlier visits would add it several
    // times.
    EXPECT_EQ(Wallet::GetItemCount("coin"), coins + 10000);
    game.TapOn("Close");
    game.Settle();

    // The speed moves between 0.1, 1 and 10 and stays put at either end. The last key brings it
    // back to 1, so the waits below run at normal speed.
    for (const auto& [key, speed] :
         {std::pair{"]", 10.0}, {"]", 10}, {"[", 1}, {"[", 0.1}, {"[", 0.1}, {"]", 1}}) {
        game.Key(key);
        EXPECT_EQ(engine::FrameLoop::Current().TimeScale(), speed);
    }
    game.Press("Level 4");
    game.Wait(2);
    const std::vector<CheatInfo> cheats = CheatManager::Instance().GetCheatInfos();
    std::set<std::string> captions;
    // insert() reports false for a caption that is already there. Captions must be unique because
    // TapOn finds a button by its name and takes the first match.
    for (const CheatInfo& cheat : cheats)
        EXPECT_TRUE(captions.insert(cheat.attribute.ButtonName).second) << cheat.attribute.ButtonName;
    EXPECT_EQ(cheats.back().attribute.ButtonName, "Reset ReadyTutorial Flag");
    game.Settle();

    // The clock outlives the page that listened to it.
    game.WinLevel();
    game.OpenTab("Time Utility");
    game.TapOn("+1 hour");
    game.TapOn("Close");
    game.Key("E");
    game.Wait(2);
    EXPECT_EQ(game.Look().page, "EditPage");
    TinkerdeckManager::Instance().OpenTinkerdeck();
    // The tab belongs to the home page and has to be gone once another page is shown.
    EXPECT_FALSE(game.OnPanel("Tabs").Find("Time Utility"));
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

TEST(HomeCheats, MoveTheEventsAndBoosters) {
    TesterAtHome game(120);
    game.WinLevel();
    auto& cake = game::ZedoZarizManager::Instance();
    auto& rockets = game::ZazoviZarerManager::Instance();
    auto& treats = game::VuzezAriroManager::Instance();
    game.OpenTab("Cheat");
    game.SaveScreen("panel_home_cheats");
    // The totals are absolute: steps end at 4, 12 and 24, so "Max - 1" gives 3, 11 and 23. The
    // order jumps up and down to show that a cheat sets the total and doesn't add to it.
    for (const auto& [caption, total] : {std::pair{"Set Max", 24},
                                         {"Set Step 3 Max - 1", 23},
                                         {"Reset", 0},
                                         {"Set Step 1 Max - 1", 3},
                                         {"Set Step 2 Max - 1", 11}}) {
        game.TapOn(std::string("ZedoZariz - ") + caption);
        EXPECT_EQ(cake.TotalCount(), total) << caption;
    }
    game.TapOn("ZazoviZarer - Set Max - 1");
    EXPECT_EQ(rockets.TotalCount(), rockets.GoalCount() - 1);
    game.TapOn("Piggy Bank - Set Max");
    EXPECT_EQ(game::PiggyBankManager::Instance().GetCoinCount(game::ProgressType::Icon), 4000);
    game.TapOn("Add 15minute infinity BOMB");
    EXPECT_TRUE(BoosterData::IsInfiniteBoosterWithTimer(BoosterType::BOMB));
    // Must end the timer that the BOMB cheat has just started, hence the check in between.
    game.TapOn("Deactivate infinity ready booster");
    EXPECT_FALSE(BoosterData::IsThereAnyInfiniteBooster());
    game.TapOn("Close");
    game.Wait(1.1);
    EXPECT_TRUE(game.Look().Shows("4/5"));
    game.SaveScreen("home_after_cheats");

    // Clearing the first step moves the index to 1; the next cheat then fills the second step to
    // one short of its goal. GoalCount() is read afterwards, so it is compared within the same
    // step.
    game.Cheat("VuzezAriro - Set Step Clear");
    game.Cheat("VuzezAriro - Set Step Max - 1");
    EXPECT_EQ(treats.Index(), 1);
    EXPECT_EQ(treats.TotalCount(), treats.GoalCount() - 1);
    game.Cheat("VuzezAriro - Reset");
    EXPECT_EQ(treats.Index(), 0);
    game.Cheat("Meta - Next Episode");
    game.Cheat("Meta - Next Task");
    EXPECT_EQ(game::MetaManager::Instance().EpisodeIndex(), 1);
    EXPECT_EQ(game::MetaManager::Instance().TaskIndex(), 1);
    game.SaveScreen("home_after_episode_cheats");
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

TEST(HomeCheats, AllMayBePressedOneAfterAnother) {
    TesterAtHome game(120);
    game.OpenTab("Cheat");
    // The panel stays open here, so the cheats run in list order on top of each other's results.
    for (const CheatInfo& cheat : CheatManager::Instance().GetCheatInfos()) {
        game.TapOn(cheat.attribute.ButtonName);
        if (cheat.attribute.ButtonName == "Reset & Show Tutorial") {
            game.Wait(1);
            EXPECT_TRUE(game::page_tutorial::MainPageTutorialHelper::DialogueObject());
        }
        // A cheat may set off a page change, which has to be over before the next button is
        // tapped.
        ASSERT_TRUE(game.WaitUntil([] { return !ui::PageManager::IsChanging(); }));
    }
    EXPECT_TRUE(game::MetaManager::Instance().IsAllClear());
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

TEST(TimeTab, MovesTheClockAndAllThatGoesByIt) {
    TesterAtHome game(120);
    // Only an event with nothing left to show is reset without its popup.
    auto& cake = game::ZedoZarizManager::Instance();
    // Reaches, shows and claims the goals one by one. The total ends at the last goal, the 24 that
    // is checked before the jump of a week.
    for (const int goal : cake.goalCountList) {
        cake.Cheat(goal);
        cake.SetPopupCount(goal);
        cake.OnClaimReward(cake.GetRewardList());
    }
    game.OpenTab("Time Utility");
    game.TapOn("+1 hour");
    game.TapOn("+1 hour");
    // Two hours are 7200 seconds, and -30 minutes take off 1800, which leaves 5400. The word and
    // the number too large for a 32-bit count of seconds must change nothing.
    for (const char* minutes : {"-30", "soon", "2000000000"})
        game.Enter("Minutes", minutes, "Jump");
    EXPECT_EQ(ClientTime::JumpSec(), 5400);
    // The jump is also stored in the preferences, not just held in memory.
    EXPECT_EQ(engine::Preferences::Current().GetInt(ClientTime::JumpSecKey), 5400);

    // With game time stopped the date must still move on, so it can't depend on the time scale.
    // The scale is put back to 1 before the steps that follow.
    engine::FrameLoop::Current().SetTimeScale(0);
    const std::string shown = game.TextOf("Date");
    game.Wait(2);
    EXPECT_NE(game.TextOf("Date"), shown);
    engine::FrameLoop::Current().SetTimeScale(1);
    game.SaveScreen("panel_time");

    // Spends five hearts, so that the jump of a week has something to refill as well as an event
    // to reset.
    HeartManager::Instance().UseHeart(5, "test");
    EXPECT_EQ(cake.TotalCount(), 24);
    game.TapOn("+1 week");
    EXPECT_EQ(cake.TotalCount(), 0);
    game.Wait(2);
    EXPECT_EQ(Wallet::GetItemCount("heart"), 5);

    HeartManager::Instance().AddInfiniteHeartTime(60);
    BoosterData::AddInfiniteBoosterTime(BoosterType::ROCKET, 15);
    // Taking the clock back must also end the unlimited hearts and boosters that were started
    // while it was ahead.
    game.TapOn("Reset");
    EXPECT_EQ(ClientTime::JumpSec(), 0);
    EXPECT_FALSE(HeartManager::Instance().IsInfiniteHeart());
    EXPECT_FALSE(BoosterData::IsThereAnyInfiniteBooster());
}

TEST(MaintenanceTab, FollowsTheOutage) {
    // The time service answers 503 from the start and asks for a retry after 600 seconds.
    TesterAtHome game(3, program::DuePopups::Close, {"--fail", "time:status=503,retryAfter=600"});
    game.OpenTab("503 Maintenance");
    // While the fault lasts, Clear doesn't bring the status back to normal.
    game.TapOn("Clear");
    const std::string until = platform::OstraneHelper::GetServiceUnavailableUntilLocalString();
    EXPECT_EQ(game.TextOf("Status"), "점검중 · " + until + " 까지");
    game.SaveScreen("panel_maintenance");
    game.Running().Servers().ClearFaults();
    // The fault is lifted first, then 700 seconds pass, more than the 600 that were asked for.
    game.Away(700);
    game.Wait(1.1);
    EXPECT_EQ(game.TextOf("Status"), "점검중 아님 (정상)");
    game.TapOn("Show the players' alert");
    game.Wait(1);
    game.SaveScreen("panel_maintenance_alert");
}

TEST(MainPageTab, SetsLivesCoinsAndTheLevel) {
    TesterAtHome game(7);
    game.OpenTab("Main Page");
    EXPECT_EQ(game.TextOf("Position"), "Not Playing");
    game.TapOn("Lives/+1");
    // The extra life arrives as mail and isn't added to the hearts, so taking one away afterwards
    // leaves 4.
    EXPECT_EQ(game::InboxSystem::MailCount(), 1);
    game.TapOn("Lives/-1");
    EXPECT_EQ(HeartManager::Instance().GetHeart(), 4);
    // Taking 60 minutes from nothing must not leave a debt, or the next +60 would only even it
    // out.
    game.TapOn("Unlimited lives/-60 min");
    game.TapOn("Unlimited lives/+60 min");
    EXPECT_TRUE(HeartManager::Instance().IsInfiniteHeart());
    game.TapOn("Coins/-10000");
    // The balance stops at 0 and doesn't go negative.
    EXPECT_EQ(Wallet::GetItemCount("coin"), 0);
    game.TapOn("Rich player");
    EXPECT_TRUE(game::StoreData::IsRich());

    // Empty, not a number, zero, negative and too big for 32 bits: the progress has to stay at 7
    // for each.
    for (const char* text : {"", "twelve", "0", "-4", "99999999999"}) {
        game.Enter("Level", text);
        EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 7) << text;
    }
    // The number typed is the level to play next, so 12 means that 11 are cleared. The 100000
    // typed later is ignored and leaves that 11.
    game.Enter("Level", "12");
    game.TapOn("Close");
    game.Settle();
    EXPECT_TRUE(game.Look().Shows("Level 12"));
    game.OpenTab("Main Page");
    game.Enter("Level", "100000");
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 11);
}

TEST(MainPageTab, ChoosesTheDataSetAndTheLogLevel) {
    using foundation::Debugger, foundation::LogLevel, game::DataSetManager;
    TesterAtHome game(7);
    game.OpenTab("Main Page");
    const std::vector<std::string> sets = DataSetManager::Postfixes();
    // Choosing the last set proves something only if another one is in use before.
    ASSERT_NE(DataSetManager::GetPostfix(), sets.back());
    game.TapOn("Level set/List");
    game.Wait(0.3);
    game.SaveScreen("panel_data_sets");
    game.TapOption(static_cast<int>(sets.size()) - 1);
    EXPECT_EQ(DataSetManager::GetPostfix(), sets.back());
    EXPECT_EQ(DataSetManager::ManualPostfix(), sets.back());

    const LogLevel before = Debugger::CurrentLogLevel();
    // Goes to Silent and back to the level found at the start, so the change doesn't outlast the
    // test. The enum's value serves as the option's index, so the list must follow the enum's
    // order.
    for (const LogLevel level : {LogLevel::Silent, before}) {
        game.TapOn("Log level/List");
        game.Wait(0.3);
        game.SaveScreen("panel_log_levels");
        game.TapOption(static_cast<int>(level));
        EXPECT_EQ(Debugger::CurrentLogLevel(), level);
    }
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

TEST(MainPageTab, MovesTheSeasonPass) {
    TesterAtHome game(29);
    game.WinLevel();
    game.OpenTab("Main Page");
    game.Enter("Step", "9");
    game.Enter("Keys in the step", "2");
    // Just the beginning is compared, so the number of keys the step needs may vary.
    EXPECT_THAT(game.TextOf("Position"), testing::StartsWith("Tier : 9 -> (2/"));
    EXPECT_TRUE(game::PremiumPassHelper::CanGetStartReward(game::PremiumPassStep::Type::Free));
    game.TapOn("Claim all");
    EXPECT_FALSE(game::PremiumPassHelper::CanGetStartReward(game::PremiumPassStep::Type::Free));
    game.TapOn("Test level data");
    game.SaveScreen("panel_main_page");
    game.TapOn("Rush");
    game.SaveScreen("panel_main_page_end");
    game.TapOn("Reset");
    // The blank after the 1 keeps tiers such as 10 from matching.
    EXPECT_THAT(game.TextOf("Position"), testing::StartsWith("Tier : 1 "));
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

}  // namespace
}  // namespace tools

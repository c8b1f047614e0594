/*
 * Follows the player through the episodes, where stars from cleared levels pay for tasks and each
 * finished task uncovers a picture in the scenery. Most tests restore a record with a chosen
 * episode and task, let the home tab react to it, and then walk through the popups that are due.
 * Others look at the shipped data: whether the levels yield enough stars, and whether each task
 * has its picture. Episode and task indices count from 0, while episode data and sceneries are
 * numbered from 1.
 */
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/scene.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/sync/converters/player_converters.h"
#include "game/play/level_data_loader.h"
#include "game/ui/status/coin_status.h"
#include "platform/profile/profile.h"
#include "support/home_game.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using program::HomeGame;
using testing::ElementsAre;

MetaManager& Meta() {
    return MetaManager::Instance();
}

// Waits up to 30 * 0.5 = 15 seconds for this popup to be the only one open. The second look after
// 0.6 seconds rejects one that closes again at once or is joined by another.
bool AwaitPopup(HomeGame& game, const std::string& name) {
    for (int step = 0; step < 30 && game.Look().popups != std::vector{name}; ++step)
        game.Wait(0.5);
    game.Wait(0.6);
    return game.Look().popups == std::vector{name};
}

void OpenMetaPage(HomeGame& game) {
    game.Press("MetaIcon");
    game.Wait(1.5);
}

// As a copy from the cloud does it.
void Restore(HomeGame& game, int episodeIndex, int taskIndex) {
    UserMetaData record;
    record.lastVersion = MetaManager::Version;
    record.episodeIndex = episodeIndex;
    record.taskIndex = taskIndex;
    // With the pointers marked as shown, none of them comes up among the popups that a test
    // expects.
    record.hasShownMetaIconTutorial = record.hasShownMetaTaskTutorial1 = record.hasShownMetaTaskTutorial2 =
        true;
    UserMetaDataConverter().SaveToClient(record);
    // The home tab has to be told after the record is written, because this is where it takes up
    // the new episode and what is due.
    HomeTab::Current()->OnServerSelectedCallback();
    game.Wait(1.5);
}

TEST(EpisodesTest, TheShippedLevelsPayForAllEpisodesWithFewStarsToSpare) {
    HomeGame game(5);
    const int levels = LevelDataLoader::MaxLevel();
    // One star for each level, so the count is what the whole game can earn.
    PlayerInfo::SetHighestClearedLevelIndex(levels);
    Meta().CheatAllClear();
    EXPECT_TRUE(Meta().IsAllClear());
    // Below 0 the episodes would cost more than the levels give; above 5 too many stars would be
    // left over.
    EXPECT_THAT(Meta().StarCount(), testing::AllOf(testing::Ge(0), testing::Le(5)));
    // Going back through each episode must return every star that was spent.
    for (int episode = 0; episode < MetaManager::EpisodeCount; ++episode)
        Meta().CheatPrevEpisode();
    EXPECT_EQ(Meta().StarCount(), levels);
}

TEST(EpisodesTest, EachTaskBringsAPicture) {
    HomeGame game(5);
    engine::Scene& scene = game.Running().Scene();
    for (int number = 1; number <= MetaManager::EpisodeCount; ++number) {
        const auto episode = MetaManager::LoadEpisodeData(number);
        const engine::SceneObject* const scenery =
            scene.Assets().templates.Create(fmt::format("Scenery_{:02}", number), scene.Root());
        ASSERT_TRUE(episode && scenery) << number;
        for (int task = 1; task <= EpisodeData::MaxTaskCount; ++task) {
            const auto* const picture = scenery->Find(fmt::format("Center/Task{}/Picture", task));
            // A missing picture counts as not shown, which is right for the numbers beyond the
            // episode's own tasks. Sharing one comparison catches a picture too many as well as
            // one too few.
            EXPECT_EQ(picture && picture->Get<engine::SpriteDrawer>()->Shown(), task <= episode->TaskCount())
                << "episode " << number << ", task " << task;
        }
    }
}

TEST(EpisodesTest, ANewPlayerIsLedToHisFirstTaskAndOnToTheNextLevel) {
    HomeGame game(1);
    Meta().SetHasShownMetaIconTutorial(false);
    Meta().CheckShowMetaIconTutorial();
    HomeTab::Current()->StartMainSceneFlow();
    ASSERT_TRUE(AwaitPopup(game, "MetaIconTutorialPopup"));
    game.SaveScreen("episode_icon_tutorial");
    OpenMetaPage(game);
    game.SaveScreen("episode_first_task");
    game.Key("Escape");
    game.Press("Task");
    game.Wait(6.5);
    EXPECT_EQ(Meta().TaskIndex(), 1);
    // The single star of the one cleared level has been spent, so the next task must be refused.
    EXPECT_EQ(Meta().StarCount(), 0);

    game.Press("Task");
    ASSERT_TRUE(AwaitPopup(game, "NotEnoughStarPopup"));
    game.SaveScreen("episode_too_dear");
    game.Press("Play");
    EXPECT_TRUE(AwaitPopup(game, "ReadyPopup"));
}

TEST(EpisodesTest, TheLastTaskPaysItsChestOnceAndUnlocksTheNextEpisode) {
    HomeGame game(5);
    Restore(game, 0, 5);
    const int coins = Wallet::GetItemCount(ItemId::Coin);
    OpenMetaPage(game);
    game.Press("MetaRewardObject");
    game.Wait(0.4);
    game.SaveScreen("episode_chest_bubble");
    game.Press("Task");
    ASSERT_TRUE(AwaitPopup(game, "MetaRewardChestPopup"));
    game.Wait(1.5);
    game.SaveScreen("episode_chest");
    // The coins and the finished task are checked right after the tap, with no wait between,
    // because both must be stored before the animation runs.
    game.Tap({0, 0});
    // A kill from here on must find both.
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), coins + 100);
    EXPECT_TRUE(Meta().IsLastTask());
    // The coins fly in front of its curtain.
    EXPECT_EQ(CoinStatus::Instance()->DrawRoot().SortingLayer(), "Popup");
    game.Wait(0.9);
    game.SaveScreen("episode_chest_coins");

    ASSERT_TRUE(AwaitPopup(game, "MetaEpisodeCompletePopup"));
    game.SaveScreen("episode_complete");
    ASSERT_TRUE(AwaitPopup(game, "MetaEpisodeUnlockPopup"));
    game.Wait(1.7);
    game.SaveScreen("episode_unlock");
    game.Press("Continue");
    game.Wait(1.7);
    game.SaveScreen("episode_change");
    game.Settle();
    EXPECT_TRUE(game.Look().Shows("0 / 6"));
    EXPECT_EQ(Meta().EpisodeIndex(), 1);
    EXPECT_EQ(Meta().StarCount(), 3);
    // Compared once more at the end, since the popups that follow must not pay the chest again.
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), coins + 100);
}

TEST(EpisodesTest, ATaskThatWasBegunInAnotherGameIsNeitherDoneNorPaid) {
    HomeGame game(5);
    // The task is begun on the old record and claimed on the restored one. The claim has to notice
    // the change and leave both the index and the stars alone.
    Meta().BeginTask();
    Restore(game, 2, 3);
    const int stars = Meta().StarCount();
    Meta().ClaimAndClearTask();
    EXPECT_EQ(Meta().TaskIndex(), 3);
    EXPECT_EQ(Meta().StarCount(), stars);
}

TEST(EpisodesTest, ARestoredRecordBringsItsOwnEpisodeAndWhatIsDueInIt) {
    HomeGame game(5);
    // A task index equal to the number of tasks means that the episode is done, so the unlocking
    // of the next one is due.
    Restore(game, 2, 7);
    EXPECT_THAT(game.Look().popups, ElementsAre("MetaEpisodeUnlockPopup"));
    // Restored over the open popup, which belongs to the old record and must not linger.
    Restore(game, 3, 5);
    game.Settle();
    EXPECT_EQ(Meta().EpisodeIndex(), 3);
    EXPECT_TRUE(game.Look().Shows("5 / 7"));
    game.SaveScreen("episode_home");
    game.Press("EpisodeButton");
    game.Wait(1);
    EXPECT_TRUE(game.Look().Shows("The Berry Garden"));
    game.SaveScreen("episode_list");
}

TEST(EpisodesTest, APlayerFromBeforeTheEpisodeTabIsLedToItOnce) {
    HomeGame game(5);
    // The place is taken before the tutorial covers the page, so the tap goes where the player
    // would touch.
    const auto tabButton = game.Look().FindButton("EpisodeButton")->place;
    platform::Profile::SetInstallVersion("2212.0.1");
    HomeTab::Current()->StartMainSceneFlow();
    ASSERT_TRUE(AwaitPopup(game, "EpisodeSceneTutorialPopup"));
    game.SaveScreen("episode_tab_tutorial");
    game.Tap(tabButton);
    game.Wait(1.5);
    EXPECT_TRUE(game.Look().Shows("The Little Shop"));
    EXPECT_FALSE(Meta().CanShowEpisodePageTutorial());
}

TEST(EpisodesTest, AfterTheLastEpisodeTheIconOnlyPromisesMore) {
    HomeGame game(5);
    const int last = MetaManager::EpisodeCount;
    Restore(game, last - 1, MetaManager::LoadEpisodeData(last)->TaskCount());
    game.Press("MetaIcon");
    EXPECT_TRUE(AwaitPopup(game, "MetaComingSoonPopup"));
    game.SaveScreen("episode_coming_soon");

    // A copy may hold any number.
    Meta().SetUseCost(-2147483647);
    // At the largest int, adding one to find the next episode would overflow. The negative cost
    // must not add stars to the five that were earned.
    Meta().SetEpisodeIndex(2147483647);
    EXPECT_EQ(Meta().StarCount(), 5);
    EXPECT_FALSE(Meta().GetNextEpisodeTitle());
    Meta().SetEpisodeIndex(-2147483647);
    // Taking the raw index from the count would overflow an int, so a positive result shows that
    // the index was brought into range.
    EXPECT_GT(MetaManager::EpisodeCount - Meta().EpisodeIndex(), 0);
}

TEST(EpisodesTest, AnEpisodeThatDoesNotExistIsReportedAndLevelsCanStillBePlayed) {
    HomeGame game(5);
    // Taken before the restore, so only warnings caused by the unknown episode count.
    const auto warnings = game.Look().warnings;
    Restore(game, 40, 0);
    EXPECT_FALSE(Meta().IsActive());
    EXPECT_GT(game.Look().warnings, warnings);
    game.StartLevel();
}

}  // namespace
}  // namespace game

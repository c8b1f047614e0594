/*
 * Plays level tutorials on a staged page and checks what the player sees and can do at each step.
 * Pupil joins the stage to the static tutorial state: AwaitStep runs the loop until a step is on
 * screen, Obey taps what that step points at, and AwaitEnd waits until the tutorial is over. The
 * popup and step accessors read whatever is current, so they are meant for the time after
 * AwaitStep has succeeded. One parameterised test walks through the levels named in the shipped
 * table, and single tests cover boosters, skipping, restarts and bad cells.
 */
#include "board/view/entity_view.h"
#include "board/view/tile_view.h"
#include "engine/core/application.h"
#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "engine/core/temporary_folder.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/touch_events.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_masks.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/views/play/custom_play_game_view.h"
#include "support/driven_game.h"
#include "support/folders.h"
#include "support/logged_errors.h"
#include "support/page_stage.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <cstdlib>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

// A player who meets the tutorial of a level, which counts from 1.
class Pupil : public PageStage {
public:
    // The stage and the tutorial manager count levels from 0, so Pupil(9) opens index 8. The base
    // is built before the body runs, so progress and policy are set on a stage that already
    // exists.
    explicit Pupil(int level) : PageStage(level - 1), level(level) {
        PlayerInfo::SetHighestClearedLevelIndex(level - 1);
        TutorialManager::SetPolicy(TutorialPolicy::Once);
    }

    // Dereferences the lookup, so the level has to have a play tutorial in the loaded table.
    const Tutorial& Lesson() const { return *TutorialManager::GetTutorial(level - 1, Tutorial::Type::PLAY); }
    bool HasCleared() const { return TutorialManager::DidTutorialCleared(Lesson()); }
    static engine::SceneObject& Popup() { return ui::PopupManager::CurrentPopup<TutorialPopup>()->Object(); }
    static const TutorialInfo& Step() { return *TutorialPopup::GetCurrentTutorialInfo(); }

    // A booster's gift is declined on the way.
    bool AwaitStep(size_t index) {
        // Steps are recognised by their description, so two steps in a row with the same text
        // would look like one to this wait. It gives up after 15 seconds.
        const bool isShown = loop.RunUntil(
            [&] {
                // Anything open before the tutorial would keep it waiting, so another popup is
                // closed on each pass until the tutorial itself shows.
                if (ui::PopupManager::CurrentPopup() && !TutorialManager::IsShowing())
                    ui::PopupManager::Close();
                // The order matters: Step() dereferences the current info, which is therefore
                // tested for null first.
                return TutorialManager::IsShowing() && TutorialPopup::GetCurrentTutorialInfo() &&
                       Step().description == Lesson().tutorialInfos[index].description;
            },
            15);
        // Runs on a little so that checks and taps don't fall on the step's first frame. The
        // result was taken before, so this can't change it.
        loop.RunFor(0.35);
        return isShown;
    }
    // False means that the tutorial was still being processed after 15 seconds.
    bool AwaitEnd() {
        return loop.RunUntil([] { return !TutorialPopup::IsProcessingTutorial(); }, 15);
    }

    // Gives the point to tap as the world position of the tile's view. The cell has to be on the
    // board, since the tile is dereferenced unchecked.
    Vec2 PlaceOf(TutorialCell cell) const {
        return page->View().GetTileView(*Board().GetTile(cell.x, cell.y))->Object().WorldPosition().Flat();
    }
    static Vec2 PlaceOf(BoosterType type) {
        return BoosterData::GetBoosterButton(type)->Object().WorldPosition().Flat();
    }
    // What the step shows him to do.
    void Obey() {
        // The board takes no tap that was meant for what was there before the lesson.
        loop.RunUntil([this] { return !scene.Touches().IsSettling(); });
        // A step that lights a booster button is obeyed by pressing the button; the hand is looked
        // at only when there is no such mask.
        if (const auto* const button = Step().FirstMask<BoosterMaskInfo>())
            return TapScreen(PlaceOf(button->boosterType));
        // The hand hangs below the thing it points at, so its parent's position is the target.
        // With no active hand the tap goes to the default point, as the place doesn't matter for a
        // step that merely wants to be continued.
        const engine::SceneObject& hand = *Popup().FindBelow("Hand");
        TapScreen(hand.IsActive() ? hand.Parent()->WorldPosition().Flat() : Vec2());
    }

    const int level;
};

// -- the table

std::vector<int> LevelsWithTutorials() {
    // Reads the table from the source folder, not through the game's resources, because the list
    // is needed to register the tests, before a stage exists.
    const auto table = engine::FromJsonText<TutorialDataStorage>(
        *engine::ReadFile(SourceFolder() / "assets/tables/TutorialDataMaster.json"));
    std::vector<int> levels;
    // The table counts levels from 1, as Pupil does, so the numbers are passed on unchanged.
    for (const TutorialData& tutorial : table.tutorialDataList)
        levels.push_back(tutorial.levelIndex);
    return levels;
}

// A hand on a cube shows a whole group, and no other cube that is lit could be matched in its place. What is
// to be tapped can't be passed over by a tap elsewhere.
void ExpectFitsBoard(const Pupil& pupil) {
    // Checks an either-or: Continue is there exactly when the step has neither an interactable
    // tile mask nor an active booster mask. With one of them the right side is true, so the button
    // has to be inactive.
    EXPECT_NE(Pupil::Popup().FindBelow("Continue")->IsActive(),
              Pupil::Step().FirstMask<TileMaskInteractableInfo>() ||
                  Pupil::Step().FirstMask<BoosterActiveMaskInfo>());
    // The remaining checks concern lit cells, so a step without a board mask ends here.
    const auto* const lit = Pupil::Step().FirstMask<BoardMaskInfo>();
    if (!lit) return;
    EXPECT_THAT(lit->maskedTileCoords, testing::Not(IsEmpty()));
    // Cells and text are compared in world coordinates, the ones that PlaceOf returns.
    const engine::Rect words = Pupil::Popup().FindBelow("Words")->Rect()->WorldArea();
    for (const TutorialCell cell : lit->maskedTileCoords) {
        EXPECT_FALSE(words.Contains(pupil.PlaceOf(cell))) << "the text hides " << cell.x << ", " << cell.y;
        EXPECT_TRUE(pupil.Board().GetTile(cell.x, cell.y)->Visible()) << cell.x << ", " << cell.y;
    }
    // Only a step that waits for a match and has a hand on a cell teaches a group. The others have
    // no group to compare with the mask.
    const std::optional<TutorialCell> hand = Pupil::Step().AnimationCell();
    if (!hand || Pupil::Step().continueTrigger != TutorialTrigger::MATCH) return;
    const board::Tile& taught = *pupil.Board().GetTile(hand->x, hand->y);
    // A special piece is used by itself, without a colour group around it, so the group check
    // doesn't apply.
    if (TutorialMasks::HasSpecialPiece(taught)) return;
    // A null group means that the cube under the hand has nothing to match with, so the step
    // couldn't be obeyed on this board.
    const board::TileSet* const group = taught.CachedColorConnectedTiles();
    ASSERT_TRUE(group);
    // The whole group has to be open to taps, because the player may tap another cube of it than
    // the one under the hand.
    for (const board::Tile* tile : *group)
        EXPECT_TRUE(TutorialManager::CanClickTile({tile->X(), tile->Y()})) << tile->X() << ", " << tile->Y();
}

class EveryTutorialTest : public testing::TestWithParam<int> {};

// It fails when a changed level has broken its tutorial. TUTORIAL_SEEDS=50 tries harder.
TEST_P(EveryTutorialTest, IsPlayedToItsEndWhateverCubesFall) {
    // The variable does two things: its number replaces the usual 3 seeds, and its mere presence
    // saves pictures of the steps during the first seed. Text that atoi can't read gives 0, and
    // then no seed is played.
    const char* const wanted = std::getenv("TUTORIAL_SEEDS");
    const int seeds = wanted ? std::atoi(wanted) : 3;
    Pupil pupil(GetParam());
    const board::LoggedErrors errors;
    // Replaces the Once policy of Pupil's constructor. Under Once the first seed would clear the
    // tutorial and the second would wait for it in vain.
    TutorialManager::SetPolicy(TutorialPolicy::Always);
    for (int seed = 1; seed <= seeds; ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        // The same pupil is started afresh for each seed, so the seed alone changes which cubes
        // fall.
        pupil.Start({.levelIndex = GetParam() - 1, .seed = seed});
        for (size_t index = 0; index < pupil.Lesson().tutorialInfos.size(); ++index) {
            SCOPED_TRACE(fmt::format("step {}", index + 1));
            ASSERT_TRUE(pupil.AwaitStep(index));
            ExpectFitsBoard(pupil);
            if (wanted && seed == 1)
                pupil.SaveScreen(fmt::format("tutorial_{:03}_{}", GetParam(), index + 1));
            // Taken before the tap, since the tap may use up a move.
            const int moves = pupil.Board().AllowedMove();
            // An interactable tile means a move unless a booster is held: a booster's hit on a
            // tile is not counted as one.
            const bool isMove = Pupil::Step().FirstMask<TileMaskInteractableInfo>() &&
                                !IngameBoosterHandler::SelectedIngameBooster();
            pupil.Obey();
            // isMove counts as 1 or 0. With 20 moves left, an ordinary match has to bring 19,
            // while a booster press or a Continue has to leave 20.
            ASSERT_TRUE(
                pupil.loop.RunUntil([&] { return pupil.Board().AllowedMove() == moves - isMove; }, 5));
        }
        // The next seed may start only once this tutorial has finished. The page must still be in
        // play then, as a lesson isn't meant to end the level.
        ASSERT_TRUE(pupil.AwaitEnd());
        EXPECT_TRUE(pupil.page->IsRunning());
    }
    // View and board can be compared only at rest, because pieces still on their way would show up
    // as differences.
    ASSERT_TRUE(pupil.Settle());
    EXPECT_THAT(pupil.Differences(), IsEmpty());
    EXPECT_EQ(errors.Text(), "");
}

// The table is read when the tests are registered, so a level added to it gets its test without a
// change here. The level number becomes the test's name.
INSTANTIATE_TEST_SUITE_P(Shipped, EveryTutorialTest, testing::ValuesIn(LevelsWithTutorials()),
                         testing::PrintToStringParamName());

// -- the popup

TEST(TutorialPopupTest, ANewPlayerIsLedThroughTheFirstLevelOnce) {
    // Both runs share this folder, so the second finds what the first has saved.
    const engine::TemporaryFolder data;
    const std::vector<std::string> arguments{"--tutorials", "Once", "--data", data.Path()};
    {
        // The inner scope ends the first game before the second opens the same data.
        program::DrivenGame game(arguments);
        ASSERT_TRUE(game.WaitUntil(TutorialPopup::IsWaitingPlayerInput));
        game.Wait(0.5);
        game.SaveScreen("tutorial_first_step");
        // Another group, and the gear's corner.
        const int moves = PlayPage::Instance()->Controller()->AllowedMove();
        // While the step waits, this tap must neither cost a move nor close the tutorial.
        game.Tap({-152, -65});
        game.Wait(1);
        EXPECT_EQ(PlayPage::Instance()->Controller()->AllowedMove(), moves);
        EXPECT_THAT(game.Look().popups, ElementsAre("TutorialPopup"));

        // Escape skips the tutorial. The board has to be left matching its view and open to play,
        // so the next move brings the count down by one.
        game.Key("Escape");
        game.Wait(1);
        EXPECT_THAT(game.Look().popups, IsEmpty());
        EXPECT_THAT(DifferencesOn(*PlayPage::Instance()), IsEmpty());
        game.Move();
        EXPECT_EQ(PlayPage::Instance()->Controller()->AllowedMove(), moves - 1);
    }
    // The policy is still Once and the skipped tutorial counts as cleared, so the restarted game
    // has to show none.
    program::DrivenGame restarted(arguments);
    // There is no page yet while the game starts, so the instance is tested before it is asked.
    ASSERT_TRUE(restarted.WaitUntil(
        [] { return PlayPage::Instance() && PlayPage::Instance()->IsWaitingForPlayer(); }));
    // Leaves a popup time to appear; an empty list at the first quiet moment would prove little.
    restarted.Wait(1);
    EXPECT_THAT(restarted.Look().popups, IsEmpty());
}

TEST(TutorialPopupTest, TheTaughtBoosterIsHeldAndHitsOnlyTheLitCube) {
    Pupil pupil(9);
    // The booster's gift comes first. AwaitStep closes it and goes on to the tutorial.
    ASSERT_TRUE(pupil.WaitForPopup("BoosterStoreUnlockPopup"));
    ASSERT_TRUE(pupil.AwaitStep(0));
    pupil.SaveScreen("tutorial_booster");
    // The first step is obeyed by pressing the booster's button, which leaves the hammer selected
    // for the second.
    pupil.Obey();
    ASSERT_TRUE(pupil.AwaitStep(1));

    // Four things that could drop or waste the hammer: its button again, a cell that isn't lit, a
    // point low on the screen, and a loss of focus. After them the hammer must still be held and
    // the step still be waiting.
    pupil.TapScreen(Pupil::PlaceOf(BoosterType::HAMMER));
    pupil.TapScreen(pupil.PlaceOf({0, 7}));
    pupil.TapScreen({0, -440});
    engine::Application::SetFocused(false);
    engine::Application::SetFocused(true);
    pupil.loop.RunFor(1);
    EXPECT_TRUE(IngameBoosterHandler::SelectedIngameBooster());
    EXPECT_TRUE(TutorialPopup::IsWaitingPlayerInput());

    // Now the lit cube is hit, which uses the hammer and ends the tutorial.
    pupil.Obey();
    ASSERT_TRUE(pupil.AwaitEnd());
    EXPECT_FALSE(IngameBoosterHandler::SelectedIngameBooster());
    // While lit, the button may be drawn with a sorting of its own. This must be undone at the
    // end, or the button would stay above later layers.
    EXPECT_FALSE(BoosterData::GetBoosterButton(BoosterType::HAMMER)
                     ->Object()
                     .Get<engine::Canvas>()
                     ->OverridesSorting());
    EXPECT_TRUE(pupil.HasCleared());
}

// Uses the same test for special pieces as the masks do, so a bomb placed by a start booster is
// counted.
int SpecialPiecesOn(board::PlayGameController& board) {
    return static_cast<int>(std::ranges::count_if(
        board.PlayingTiles(), [](const board::Tile* tile) { return TutorialMasks::HasSpecialPiece(*tile); }));
}

TEST(TutorialPopupTest, StartBoostersWaitForItAndOneThatIsCutOffReturns) {
    const std::string bomb = BoosterData::GetBoosterItemId(BoosterType::BOMB);
    Pupil pupil(21);
    // Counts after the gain, so the later checks hold whatever the wallet held before.
    Wallet::Gain(bomb, 2);
    const int owned = Wallet::GetItemCount(bomb);
    // Leaves the bomb as the only booster chosen for the start. This comes before the loop is run,
    // so the choice stands when the play begins.
    BoosterData::ProcessOnSelectedReadyBoosters([](BoosterData::ReadyList& selected) {
        selected = {BoosterData::GetBoosterIndex(BoosterType::BOMB)};
    });
    // With the first step on screen the bomb must not be on the board yet, since it could change
    // the cubes that are taught.
    ASSERT_TRUE(pupil.AwaitStep(0));
    EXPECT_EQ(SpecialPiecesOn(pupil.Board()), 0);

    // Restarts level 21, which is index 20, in the middle of its tutorial. Being cut off must not
    // count as clearing it, and the bomb must not have been paid for.
    pupil.Start({.levelIndex = 20});
    EXPECT_FALSE(TutorialPopup::IsProcessingTutorial());
    EXPECT_FALSE(pupil.HasCleared());
    ASSERT_TRUE(pupil.AwaitStep(0));
    EXPECT_EQ(Wallet::GetItemCount(bomb), owned);

    // Each of these would end it.
    const Vec2 skip = Pupil::Popup().FindBelow("Skip")->WorldPosition().Flat();
    // Both ways out are used one after the other, so the ending is asked for twice. The bomb must
    // still be taken from the wallet once and placed once: with 2 owned, 1 is left.
    pupil.TapScreen(skip);
    ui::PopupManager::CurrentPopup()->OnEscape();
    ASSERT_TRUE(pupil.AwaitEnd());
    // Gives the start booster time to land after the tutorial has made way for it.
    pupil.loop.RunFor(4);
    EXPECT_TRUE(pupil.HasCleared());
    EXPECT_EQ(Wallet::GetItemCount(bomb), owned - 1);
    EXPECT_EQ(SpecialPiecesOn(pupil.Board()), 1);
}

TEST(TutorialPopupTest, ItIsClearedWhenTheTaughtMoveEndsTheLevel) {
    Pupil pupil(3);
    ASSERT_TRUE(pupil.AwaitStep(0));
    // With a single move left, the taught match is also the last one. The tutorial has to be
    // recorded as cleared although the level's end follows at once.
    pupil.Board().SetAllowedMove(1);
    pupil.Obey();
    ASSERT_TRUE(pupil.AwaitEnd());
    EXPECT_TRUE(pupil.HasCleared());
    EXPECT_TRUE(pupil.WaitForPopup("ContinuePopup"));
}

// Uses a plain stage because Pupil expects a lesson to exist. The popup is opened by hand for
// index 7 and has to close itself within half a second.
TEST(TutorialPopupTest, OpenedWithoutATutorialItLeavesTheBoardFree) {
    PageStage stage(7);
    ASSERT_TRUE(stage.loop.RunUntil([&] { return stage.page->IsWaitingForPlayer(); }));
    ui::PopupManager::Show(TutorialPopup::Name,
                           TutorialPopupParameter{7, Tutorial::Type::PLAY, &stage.page->View()});
    stage.loop.RunFor(0.5);
    EXPECT_FALSE(ui::PopupManager::CurrentPopup());
}

TEST(TutorialPopupTest, ACellOffTheBoardIsReportedAndTheTutorialCanBeSkipped) {
    Pupil pupil(21);
    // Plays the tutorial of level 21 on the board of another level, so that a cell it names is
    // missing.
    pupil.Start({.levelIndex = 20, .levelBytes = *engine::ReadFile(BuildFolder() / "assets/levels/2.bytes")});
    const board::LoggedErrors errors;
    ASSERT_TRUE(pupil.AwaitStep(0));
    // The message counts from 1: index 20 is reported as level 21, and the first step as step 1.
    EXPECT_THAT(errors.Text(),
                testing::HasSubstr("TutorialDataMaster, level 21, step 1: the cell (8, 3) is off the board"));
    // The step is shown in spite of the bad cell, so the player needs a way out of it.
    ui::PopupManager::CurrentPopup()->OnEscape();
    EXPECT_TRUE(pupil.AwaitEnd());
}

}  // namespace
}  // namespace game

/*
 * Checks how tutorials get from their stored table into play. Steps are converted to JSON and
 * back, small tables written by the tests are loaded through the manager, and its answers about
 * what may be shown are compared with level, type, boosters and saved progress. The last tests
 * send swaps to a running tutorial and sample the pixels of a mask. Tables count levels from 1 and
 * the manager from 0, so levelIndex 5 is asked for as 4.
 */
#include "engine/core/application.h"
#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "engine/core/temporary_folder.h"
#include "engine/graphics/texture.h"
#include "game/board/progress/player_info.h"
#include "game/meta/tutorials/level/built_in_tutorials.h"
#include "game/meta/tutorials/level/tutorial_converter.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_masks.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "support/logged_errors.h"
#include "support/page_stage.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using testing::HasSubstr;
using enum Tutorial::Type;

// Each step goes to text, back to a step and to text again. Equal texts alone would miss what the
// first conversion had dropped, so masks, hand cell and trigger are also compared with the
// original step.
TEST(TutorialConverterTest, EveryBuiltInStepComesBackFromItsStoredForm) {
    // With no tutorials the loops would pass without checking a thing.
    ASSERT_FALSE(TutorialDataMaster::TutorialsData().empty());
    for (const Tutorial& tutorial : TutorialDataMaster::TutorialsData()) {
        for (const TutorialInfo& step : tutorial.tutorialInfos) {
            const std::string stored = engine::ToJsonText(TutorialConverter::ConvertInfo2Data(step));
            const TutorialInfo read =
                TutorialConverter::ConvertData2Info(engine::FromJsonText<TutorialInfoData>(stored));
            EXPECT_EQ(engine::ToJsonText(TutorialConverter::ConvertInfo2Data(read)), stored);
            EXPECT_EQ(read.maskInfos.size(), step.maskInfos.size()) << stored;
            EXPECT_EQ(read.AnimationCell(), step.AnimationCell()) << stored;
            EXPECT_EQ(read.continueTrigger, step.continueTrigger) << stored;
        }
    }
}

class TutorialManagerTest : public testing::Test {
protected:
    // Writes the table to a folder of its own and points the resources there just for the load.
    // The usual root is put back before the folder is deleted on return. ReplaceFile reports
    // failure as true, hence the ASSERT_FALSE.
    void Load(const std::string& table) {
        const engine::TemporaryFolder assets;
        ASSERT_FALSE(engine::ReplaceFile(assets.Path() / "tables/TutorialDataMaster.json", table));
        const std::filesystem::path usual = engine::Resources::Root();
        engine::Resources::SetRoot(assets.Path());
        TutorialManager::LoadTutorials();
        engine::Resources::SetRoot(usual);
        // Set on each load, so the tests don't depend on the policy that was in force before.
        TutorialManager::SetPolicy(TutorialPolicy::Once);
    }

    PageStage stage{0};
    // Gathers the text over several loads, so a later check also sees earlier messages.
    board::LoggedErrors errors;
};

// Three of the four tutorials have a mistake: a trigger out of range, an unknown booster and no
// steps at all. Each is reported with its level and step counted from 1, and the fourth is still
// loaded, which leaves a list of one.
TEST_F(TutorialManagerTest, AMistakeIsNamedAndCostsOnlyItsOwnTutorial) {
    Load(R"({"tutorialDataList": [
        {"levelIndex": 1, "type": 1, "infoList": [{}, {"continueTrigger": 9}]},
        {"levelIndex": 2, "type": 1, "infoList": [{"boosterMasks": [{"maskType": 1, "boosterType": 12}]}]},
        {"levelIndex": 3, "type": 1},
        {"levelIndex": 4, "type": 1, "infoList": [{}]}]})");
    EXPECT_THAT(errors.Text(),
                HasSubstr("TutorialDataMaster, level 1, step 2: continueTrigger is 9, expected 0 to 5"));
    EXPECT_THAT(errors.Text(), HasSubstr("level 2, step 1: boosterType is 12"));
    // A missing list is reported as a missing first step.
    EXPECT_THAT(errors.Text(), HasSubstr("level 3, step 1: it is missing"));
    EXPECT_EQ(TutorialManager::GetTutorialList()->size(), 1u);

    // This document breaks off inside its array. Level 4, which is index 3, must still have its
    // tutorial afterwards.
    Load("{\"tutorialDataList\": [");
    EXPECT_TRUE(TutorialManager::GetTutorial(3, PLAY));
}

TEST_F(TutorialManagerTest, ATutorialShowsUntilItIsClearedAndNeverForAButtonThatIsNotThere) {
    Load(R"({"tutorialDataList": [
        {"levelIndex": 5, "type": 1, "infoList": [{}]},
        {"levelIndex": 6, "type": 1, "infoList": [{"boosterMasks": [{"maskType": 1, "boosterType": 5}]}]},
        {"levelIndex": 30, "type": 1, "infoList": [{"boosterMasks": [{"maskType": 1, "boosterType": 1}]}]}]})");
    // The tutorial points at a booster button, which has to be usable. Here level 6 asks for the
    // hammer while it is still locked.
    EXPECT_FALSE(TutorialManager::CanShowTutorial(5, PLAY)) << "the hammer is locked";
    EXPECT_FALSE(TutorialManager::CanShowTutorial(29, PLAY)) << "a start booster";
    // The entry for this level is of type 1, which is PLAY, so asking for READY finds nothing to
    // show.
    EXPECT_FALSE(TutorialManager::CanShowTutorial(4, READY));
    ASSERT_TRUE(TutorialManager::CanShowTutorial(4, PLAY));

    // Clearing is remembered in the preferences under a key with the type and the level counted
    // from 1, so index 4 is stored as 5. Deleting the record makes the tutorial available again.
    TutorialManager::SetTutorialCleared(*TutorialManager::GetTutorial(4, PLAY));
    EXPECT_EQ(stage.preferences.GetInt("LAST_CLEARED_TUTORIAL_INDEX@PLAY@5"), 1);
    EXPECT_FALSE(TutorialManager::CanShowTutorial(4, PLAY));
    TutorialManager::DeleteTutorialClearData(4);
    EXPECT_TRUE(TutorialManager::CanShowTutorial(4, PLAY));

    // The switch alone has no effect; it works only together with the editor flag set below.
    PlayerInfo::SetAlwaysDisableTutorial(true);
    EXPECT_TRUE(TutorialManager::CanShowTutorial(4, PLAY)) << "only testers can switch them off";
    engine::Application::SetEditor(true);
    EXPECT_FALSE(TutorialManager::CanShowTutorial(4, PLAY));
    // The flag is static and would otherwise carry over into later tests.
    engine::Application::SetEditor(false);
}

TEST_F(TutorialManagerTest, AStepOfSwapsTakesOnlyThePairThatItsHandShows) {
    // The index in this list is also the step's animType, so the order must agree with the
    // directions of the hand. Up is the larger y: (3, 4) lies above (3, 3).
    const TutorialCell partners[]{{3, 4}, {3, 2}, {2, 3}, {4, 3}};  // up, down, left, right
    std::vector<std::string> steps;
    for (int way = 0; way < 4; ++way) {
        // Doubled braces are how fmt writes a literal brace; the three single pairs take the
        // direction and the partner's cell.
        steps.push_back(
            fmt::format(R"({{"description": "Swap them!", "textPos": 1, "continueTrigger": 1, "animType": {},
            "animPosition": {{"x": 3, "y": 3}}, "boardMaskType": 1,
            "boardMaskCoordinates": [{{"x": 3, "y": 3}}, {{"x": {}, "y": {}}}]}})",
                        way, partners[way].x, partners[way].y));
    }
    // The four steps form one tutorial of level 1, the level that the fixture's stage plays as
    // index 0.
    Load(fmt::format(R"({{"tutorialDataList": [{{"levelIndex": 1, "type": 1, "infoList": [{}]}}]}})",
                     fmt::join(steps, ",")));
    for (const TutorialCell partner : partners) {
        ASSERT_TRUE(stage.loop.RunUntil(TutorialPopup::IsWaitingPlayerSwap, 5));
        board::Tile& first = *stage.Board().GetTile(3, 3);
        // (4, 4) lies diagonally from (3, 3) and isn't lit, so the step must go on waiting.
        stage.page->TouchHandler()->onTwoTileInput.Call(first, *stage.Board().GetTile(4, 4));
        EXPECT_TRUE(TutorialPopup::IsWaitingPlayerSwap());
        // The pair is given in reverse, partner first, because the player may start the swap from
        // either end. The step stops waiting at once, so the next round waits for the following
        // step.
        stage.page->TouchHandler()->onTwoTileInput.Call(*stage.Board().GetTile(partner.x, partner.y), first);
        EXPECT_FALSE(TutorialPopup::IsWaitingPlayerSwap());
    }
    EXPECT_TRUE(stage.loop.RunUntil([] { return !TutorialPopup::IsProcessingTutorial(); }, 5));
    EXPECT_EQ(errors.Text(), "");
}

TEST(TutorialMasksTest, TheMaskTextureIsOpaqueOverItsCellsAlone) {
    PageStage stage({"CCC", "012", "110"});
    // The third cell, (7, 7), is off this small board and must be left out without spoiling the
    // rest.
    const auto texture = TutorialMasks::CreateGameMask({{{0, 0}, {2, 1}, {7, 7}}});
    ASSERT_EQ(texture->Width(), 3 * 76);
    const std::vector<std::uint8_t> pixels = texture->Pixels();
    std::string opaque;
    // Samples the middle of each cell, which is 76 pixels wide and 80 high. A row has 228 pixels
    // of 4 bytes, alpha last: for x = 2 in the top row that is byte 4 * (40 * 228 + 190) + 3 =
    // 37243.
    for (size_t fromTop = 0; fromTop < 2; ++fromTop) {
        for (size_t x = 0; x < 3; ++x)
            opaque += pixels.at(4 * ((fromTop * 80 + 40) * 3 * 76 + x * 76 + 38) + 3) > 0 ? '#' : '.';
    }
    // Rows are read from the top while cells count y from the bottom. The top row "..#" therefore
    // shows cell (2, 1), and the bottom row "#.." shows cell (0, 0).
    EXPECT_EQ(opaque, "..##..");
}

}  // namespace
}  // namespace game

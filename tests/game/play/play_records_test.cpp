/*
 * Checks two kinds of records of play: the row that is sent when a play ends, and the tutorial
 * table that is read from JSON. The row is caught by a subscriber while a level is lost twice in a
 * row. The table is read, written and read again, and its fields are compared after that.
 */
#include "engine/core/json/json_record.h"
#include "game/play/records/kestrune_play_log_sender.h"
#include "game/play/records/tutorial_data.h"
#include "support/page_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::_;
using testing::ElementsAre;

TEST(PlayRecordsTest, EachEndedPlayIsARowThatCountsItsRetries) {
    // One move and a goal of 9: the tap takes the group of three 1s, so the play fails with 9 - 3
    // = 6 to go. That is the NORMAL_PIECE:6 in the row.
    PageStage stage({"CCC", "012", "110", "201"}, {.moves = 1, .goal = 9});
    std::vector<std::vector<std::string>> rows;
    // The subscription has to be kept as long as rows are wanted, here for the whole test.
    const engine::Subscription recording =
        KestrunePlayLogSender::Init([&rows](const auto& row) { rows.push_back(row.GetValue()); });
    for (size_t play = 1; play <= 2; ++play) {
        ASSERT_TRUE(stage.Settle());
        stage.TapTile(*stage.Board().GetTile(0, 1));
        // The count must equal the number of the play, so the second play is seen to add a row of
        // its own. The replay below starts the same level again, which makes that row a retry.
        ASSERT_TRUE(stage.loop.RunUntil([&] { return rows.size() == play; }));
        ASSERT_TRUE(stage.WaitForPopup("ContinuePopup"));
        stage.page->ReplayGame();
    }
    EXPECT_THAT(rows[1], ElementsAre("1.0.0", "0", testing::MatchesRegex("[0-9]\\.[0-9][0-9]"), _, "1", "0.0",
                                     "1", "0", "NORMAL_PIECE:6", _));
}

TEST(PlayRecordsTest, ATutorialTableIsReadAsItWasWritten) {
    const auto table = engine::FromJsonText<TutorialDataStorage>(R"({"tutorialDataList": [
        {"levelIndex": 8, "type": 1, "infoList": [{"continueTrigger": 3, "animType": 7,
            "boardMaskCoordinates": [{"x": 2, "y": 5}], "boosterMasks": [{"maskType": 2, "boosterType": 5}]}]}]})");
    // Going through the writer as well means that a field that is read but not written would show
    // up as lost.
    const auto again = engine::FromJson<TutorialDataStorage>(engine::ToJson(table));
    const TutorialInfoData& step = again.tutorialDataList.at(0).infoList.at(0);
    // Enums stand in the table as numbers: the 3 is read as CLICK_BOOSTER and the mask type 2 as
    // NotInteractable. The animation type 7 comes back as None.
    EXPECT_EQ(step.continueTrigger, TutorialTrigger::CLICK_BOOSTER);
    EXPECT_EQ(step.animType, TutoAnimType::None);
    EXPECT_THAT(step.boardMaskCoordinates, ElementsAre(TutorialCell{2, 5}));
    EXPECT_EQ(step.boosterMasks.at(0).maskType, MaskType::NotInteractable);
}

}  // namespace
}  // namespace game

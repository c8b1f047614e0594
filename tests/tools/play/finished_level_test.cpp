/*
 * Builds small levels from commands and checks what CheckFinishedLevel and CheckLayout report
 * about them, and when LayoutPicture and FlowPicture take two levels for alike. Edited prepares
 * the level for each test: it edits a blank play, saves it as a record and loads that into a
 * StillBoard, so the functions under test see what a saved level holds. Expected reports are
 * complete lists, so one message too many fails as well as one missing.
 */
#include "tools/play/finished_level.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_game_initializer.h"
#include "tools/play/board_edits.h"
#include "tools/play/command_words.h"
#include "tools/play/level_source.h"

#include <gmock/gmock.h>

namespace tools {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::HasSubstr;

// The new level of the editor with these changes, in the words of board_run.
std::unique_ptr<board::StillBoard> Edited(int width, const std::vector<std::string_view>& commands,
                                          int height = 10) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto play = LevelSource::Blank(width, height).data.NewPlay(1);
    play->headless.Start();
    auto others = OtherGoals::Go;
    for (const std::string_view command : commands) {
        const std::vector<std::string_view> words = SplitWords(command);
        if (words.front() == "put") BoardEdits::Put(play->board, words);
        if (words.front() == "drag") BoardEdits::Drag(play->board, words);
        // exchange hands out Go for the first goal and leaves Stay for the later ones. So the
        // first goal clears away those of the blank level, and a second one joins it instead of
        // replacing it.
        if (words.front() == "goal")
            BoardEdits::SetGoal(play->board, words, std::exchange(others, OtherGoals::Stay));
    }
    auto level = std::make_unique<board::StillBoard>(std::make_shared<const game::CustomGameInitializer>());
    EXPECT_EQ(
        board::RecordSerializationManager::Load(*level, board::RecordSerializationManager::Save(play->board))
            .message,
        "");
    return level;
}

TEST(FinishedLevel, TellsTheDesignerWhatCannotBeWon) {
    // An empty list is a claim too: nothing of that sort may be reported. Height comes last with a
    // default, so that a case names it only where it matters.
    struct Case {
        const char* what;
        int width;
        std::vector<std::string_view> commands;
        std::vector<const char*> errors;
        std::vector<const char*> warnings;
        int height = 10;
    };
    // Several cases come in pairs around one condition. Orange never falls, so a goal of 20 with
    // none painted is an error, while a goal of 2 with two painted is fine. A red jam alone never
    // opens, but with a red jar of 5 and the goal it passes. With the exit at 0 0 on a board four
    // wide, columns 1 to 3 are the ones named.
    const Case cases[]{
        {"a new level", 9, {}, {}, {}},
        {"a colour that never falls",
         9,
         {"goal 일반블럭: ORANGE 20"},
         {"Orange cubes never fall, but are wanted by the goal \"일반블럭: ORANGE\" (20)"},
         {}},
        {"as many as are painted",
         9,
         {"put 1 1 NORMAL_PIECE orange", "put 2 1 NORMAL_PIECE orange", "goal 일반블럭: ORANGE 2"},
         {},
         {}},
        {"jam in a colour that never falls",
         9,
         {"put 4 4 309 purple count=5"},
         {"Purple cubes never fall, but are wanted by the jam at (4,4) (5)"},
         {}},
        {"jam as painted", 9, {"drag 309 4 4 6 4 red"}, {"the jam at (4,4) never opens"}, {}},
        {"jam with a jar", 9, {"drag 309 4 4 6 4 red", "put 5 4 309 red count=5", "goal 잼"}, {}, {}},
        {"a direction block as painted",
         9,
         {"put 4 4 130 red"},
         {"the direction block at (4,4) never fires"},
         {}},
        {"a jar without a goal", 9, {"put 4 4 133"}, {}, {"the cookie jar at (4,4)"}},
        {"a goal that looks done",
         9,
         {"put 4 4 29", "goal 젤라토 컵", "goal 젤라토"},
         {},
         {"begins at 0, and looks done"}},
        {"an exit in mid-air", 4, {"put 1 3 101"}, {"the exit at (1,3) collects no cake"}, {}},
        {"cakes without exits",
         4,
         {"put 1 3 9", "put 0 0 101", "goal 케이크 1"},
         {},
         {"without an exit to be seen: (1,0) (2,0) (3,0)"}},
        {"more columns than the screen has", 10, {}, {"the board has 10 columns"}, {}},
        {"a goal beyond all moves",
         4,
         {"goal 일반블럭: RED 9000", "goal 일반블럭: BLUE 5"},
         {"the goal \"일반블럭: RED\" is out of reach"},
         {},
         5},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        const board::LevelVerifyResult found =
            CheckFinishedLevel(*Edited(each.width, each.commands, each.height));
        const auto contain = [](const std::vector<const char*>& texts) {
            std::vector<testing::Matcher<std::string>> matchers;
            for (const char* const text : texts)
                matchers.push_back(HasSubstr(text));
            // Matches one text per message, in order; with no texts it accepts only an empty list.
            // The matchers are copied, so the local vector may go.
            return ElementsAreArray(matchers);
        };
        EXPECT_THAT(found.errorMessages, contain(each.errors));
        EXPECT_THAT(found.warningMessages, contain(each.warnings));
    }
}

TEST(FinishedLevel, RefusesNumbersThatNoPhoneBears) {
    const auto errorsOf = [](const std::function<void(board::StillBoard&)>& change, int height = 10) {
        const auto level = Edited(9, {}, height);
        change(*level);
        return CheckLayout(*level).errorMessages;
    };
    // Takes the field to spoil and returns a change for errorsOf that writes 10000 into it. The
    // field is captured by value, because the change is called after spawn has returned.
    const auto spawn = [](int board::SpawnConditionParameter::*number) {
        return [number](board::StillBoard& level) {
            auto* const setting = level.GetGlobalSetting<board::SpawnPieceGlobalSetting>(
                board::GlobalSettingIndex::SPAWN_PIECE);
            static_cast<board::SpawnConditionParameter*>(setting->GetParameter())->*number = 10000;
        };
    };
    // The two sides of the limit: 14 rows pass, and 15 do not.
    EXPECT_THAT(errorsOf([](auto&) {}, 14), testing::IsEmpty());
    EXPECT_THAT(errorsOf([](auto&) {}, 15), ElementsAre("the board has 15 rows, and the screen shows 14"));
    EXPECT_THAT(errorsOf([](auto& level) { level.SetAllowedMove(0); }),
                ElementsAre("the level has no moves"));
    EXPECT_THAT(
        errorsOf([](auto& level) {
            // The word template is needed because level is auto here: without it the compiler
            // would read the < after As as a comparison.
            level.GetTile(4, 4)->Piece()->template As<board::IColor>()->SetColor(board::ColorIndex(9));
        }),
        ElementsAre("the piece at (4,4) has the colour 9, and the game has 0 to 5"));
    for (const auto number :
         {&board::SpawnConditionParameter::minCount, &board::SpawnConditionParameter::spawnCountPerTurn})
        EXPECT_THAT(errorsOf(spawn(number)), ElementsAre(HasSubstr("10000")));
}

TEST(FinishedLevel, HasThePictureOfAnotherWhoseBlockersStandOnItsTiles) {
    const std::string macarons = LayoutPicture(*Edited(4, {"put 1 1 6", "put 2 1 6"}));
    // Where blockers stand makes the picture, not their kind: 7 and 102 in the same places give
    // what two of kind 6 give. One blocker a row higher, or a board one column wider, gives
    // another.
    EXPECT_EQ(LayoutPicture(*Edited(4, {"put 1 1 7", "put 2 1 102"})), macarons);
    EXPECT_NE(LayoutPicture(*Edited(4, {"put 1 1 6", "put 2 2 6"})), macarons);
    EXPECT_NE(LayoutPicture(*Edited(5, {"put 1 1 6", "put 2 1 6"})), macarons);
    EXPECT_EQ(LayoutPicture(*Edited(4, {"put 1 1 NORMAL_PIECE orange"})), "") << "cubes are no picture";
}

TEST(FinishedLevel, HasTheFlowOfItsMirrorImage) {
    using board::Direction;
    const auto flow = [](int x, Direction direction, const char* blocker) {
        const auto level = Edited(4, {blocker});
        level->GetTile(x, 1)->SetDropDirections({direction});
        return FlowPicture(*level);
    };
    const std::string toTheRight = flow(0, Direction::RIGHT, "put 1 1 6");
    // On four columns the mirror turns x into 3 - x: the tile at 0 goes to 3, the blocker at 1 to
    // 2, and RIGHT becomes LEFT. The blocker is a 7 instead of a 6, so its kind does not count
    // here either. The next line moves the tile but mirrors neither direction nor blocker, and
    // must differ.
    EXPECT_EQ(flow(3, Direction::LEFT, "put 2 2 7"), toTheRight);
    EXPECT_NE(flow(3, Direction::RIGHT, "put 1 1 6"), toTheRight);
    EXPECT_EQ(flow(0, Direction::DOWN, "put 1 1 6"), "") << "many boards fall through the same outline";
}

}  // namespace
}  // namespace tools

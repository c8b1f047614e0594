/*
 * Sends text commands to a BoardSession and checks the JSON it answers: rows, moves, score,
 * missions, or an error with its reason. A session keeps its board from one command to the next,
 * so within a test the order of commands matters. Both fixtures play a blank level from seed 1,
 * which makes the answers repeatable, but under different rules. The last test compares the text
 * form of a level with its built form by asking a session over each for its board.
 */
#include "tools/play/board_session.h"

#include "engine/core/frame_loop.h"
#include "support/folders.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace tools {
namespace {

using nlohmann::json;
using testing::HasSubstr;

// GoogleTest builds this anew for each test, so no test sees another's board. Answers list rows
// from the top: y 3, the row of creators, is rows[0], and y 0 is rows[3].
class BoardSessionTest : public testing::Test {
protected:
    json Answer(const std::string& command) { return json::parse(session.Answer(command)); }
    // Cubes that match nowhere, so that a test puts all that matters.
    void FillWithChecks() {
        for (int cell = 0; cell < 9; ++cell) {
            // Side neighbours differ by one in x + y, so they never share a colour. Cell 5 is x 2,
            // y 1: the sum 3 is odd, so yellow. Nine cells fill y 0 to 2 and leave the creators
            // alone.
            const char* const color = (cell % 3 + cell / 3) % 2 ? "yellow" : "green";
            Answer(fmt::format("put {} {} NORMAL_PIECE {}", cell % 3, cell / 3, color));
        }
    }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    BoardSession session{LevelSource::Blank(3, 4).data.NewPlay(1)};
};

TEST_F(BoardSessionTest, ShowsTheBoardAsTestersReadIt) {
    FillWithChecks();
    session.Answer("put 0 0 NORMAL_PIECE red");
    session.Answer("put 1 0 2 h");
    session.Answer("put 2 0 LINE_PIECE v");
    session.Answer("put 0 1 3");
    session.Answer("put 1 1 FLY_AWAY_PIECE");
    EXPECT_EQ(session.Answer("put 2 1 RAINBOW_PIECE purple"),
              R"({"state":"READY","moves":30,"score":0,"missions":[{"kind":1,"left":100}],)"
              R"("rows":["# # #","g y g","bomb fly rainbow-p","r line-h line-v"],"events":{"shuffles":0}})");
}

TEST_F(BoardSessionTest, WhatIsReplacedCountsForNothing) {
    for (const char* const put : {"put 1 1 BOMB_PIECE none", "put 1 1 DEFAULT_CREATOR none"}) {
        Answer("put 1 1 NORMAL_PIECE red");
        const json answer = Answer(put);
        EXPECT_EQ(answer["score"], 0) << put;
        EXPECT_EQ(answer["missions"][0]["left"], 100) << put;
    }
}

TEST_F(BoardSessionTest, PlaysToTheEndAndOn) {
    FillWithChecks();
    Answer("put 0 0 NORMAL_PIECE red");
    Answer("put 1 0 NORMAL_PIECE red");
    // With one move left, the tap below ends the game. It takes the two red cubes and no more, as
    // those around them are green or yellow: 100 - 2 = 98.
    Answer("moves 1");
    const json lost = Answer("tap 1 0");
    EXPECT_EQ(lost["state"], "FAIL");
    EXPECT_EQ(lost["missions"][0]["left"], 98);
    EXPECT_EQ(Answer("moves 3")["error"], "the game is over");

    const json continued = Answer("continue 5");
    EXPECT_EQ(continued["state"], "READY");
    EXPECT_EQ(continued["moves"], 5);
}

TEST_F(BoardSessionTest, BoostersCostNoMove) {
    FillWithChecks();
    Answer("put 0 0 NORMAL_PIECE red");
    EXPECT_EQ(Answer("booster hammer 0 0")["missions"][0]["left"], 99);
    Answer("booster start bomb");
    const json answer = Answer("booster picnic fly");
    EXPECT_THAT(answer["rows"].dump(), testing::AllOf(HasSubstr("bomb"), HasSubstr("fly")));
    EXPECT_EQ(answer["moves"], 30);
}

TEST_F(BoardSessionTest, WrongCommandsSayWhyAndChangeNothing) {
    const auto board = session.Answer("show");
    // Some cases sit just past a limit: x 3 on a board three wide, y 4 on one four high.
    // 99999999999 is beyond a 32-bit int. The byte 0xFF is not valid UTF-8, and parse would refuse
    // an answer that repeated it raw.
    const std::pair<const char*, const char*> cases[]{
        {"", "expected tap, put"},
        {"jump", "expected tap, put"},
        {"tap 1", "expected: tap X Y"},
        {"tap 1 x", "'x' is no whole number"},
        {"tap 3 0", "no cell at 3 0"},
        {"tap 0 3", "no cell at 0 3"},  // where the creators are
        {"put 0 0 CAKE", "no entity 'CAKE'"},
        {"put 0 0 1 pink", "'pink' is neither"},
        {"put 0 0", "expected: put X Y KIND"},
        {"put 0 0 1 size=2x2", "NORMAL_PIECE has no size"},
        {"put 0 0 1 color=5000", "Color: unknown value 5000"},
        {"drag 1 0 0 1 1", "no straight way leads on to 1 1"},
        {"drag 1 0 0 1 0 2", "expected: drag KIND"},
        {"goal 1 0", "a goal goes from 1"},
        {"cell 0 4", "no cell at 0 4"},
        {"put 0 0 1 h", "NORMAL_PIECE has no direction"},
        {"put 0 0 201 red", "DEFAULT_CREATOR has no colour"},
        {"booster", "expected: booster start"},
        {"booster start bomb cake", "'cake' is none of"},
        {"moves 0", "moves go from 1"},
        {"moves 99999999999", "no whole number"},
        {"continue 5", "only a lost game"},
        {"show \xff", "expected: show"},
        {"\xff 1", "expected tap, put"},
        {"tap \xff 1", "no whole number"},
    };
    for (const auto& [command, reason] : cases) {
        EXPECT_THAT(Answer(command).value("error", ""), HasSubstr(reason)) << command;
        EXPECT_EQ(session.Answer("show"), board) << command;
    }
    // Not even the next random number: the same tap gives what it gives without them.
    BoardSession other(LevelSource::Blank(3, 4).data.NewPlay(1));
    for (const char* const tap : {"tap 0 0", "tap 1 1", "tap 2 2", "tap 1 0"})
        EXPECT_EQ(session.Answer(tap), other.Answer(tap));
}

TEST_F(BoardSessionTest, PutsTheGamesKindsWithTheirFields) {
    struct Case {
        const char* put;
        int type;
        const char* fields;
    };
    // Each case holds the words after "put 0 0", then the expected type and fields. Red is 0 and
    // blue 3, so red,red,blue gives [0, 0, 3]; its durability 3 is expected without being asked
    // for.
    const Case cases[]{
        {"6 type=coffee durability=4", 3, R"({"Durability": 4})"},
        {"133 type=test34", 1, "{}"},
        {"111 type=fridge size=2x2 durability=7", 1, R"({"width": 2, "durability": 7})"},
        {"118 colors=red,red,blue", 0, R"({"colorIndices": [0, 0, 3], "durability": 3})"},
        {"130 blue order=2 count=4 direction=right size=2x1", 0,
         R"({"Color": 3, "Order": 2, "Durability": 4, "Direction": 6, "Width": 2})"},
        {"309 red group=2 count=5", 0, R"({"Color": 0, "Order": 2, "Durability": 5})"},
    };
    for (const auto& [put, type, fields] : cases) {
        SCOPED_TRACE(put);
        EXPECT_FALSE(Answer(fmt::format("put 0 0 {}", put)).contains("error"));
        const json entity = Answer("cell 0 0")["entities"].back();
        EXPECT_EQ(entity["type"], type);
        const json expected = json::parse(fields);
        // Fields that the case does not name are not compared. items() refers to expected, so that
        // has to be a variable that outlives the loop.
        for (const auto& [name, value] : expected.items())
            EXPECT_EQ(entity["fields"][name], value) << name;
    }
}

TEST_F(BoardSessionTest, WinsByALabelledGoal) {
    FillWithChecks();
    Answer("put 0 2 309 red count=2");
    EXPECT_EQ(Answer("goal 잼")["missions"], json::parse(R"([{"kind": 309, "left": 2}])"));
    // What a tester replaces is not collected.
    for (const char* const put : {"put 1 0 1 red", "put 1 0 1 red", "put 2 0 1 red"})
        EXPECT_EQ(Answer(put)["missions"][0]["left"], 2);
    EXPECT_EQ(Answer("tap 1 0")["state"], "SUCCESS");
}

TEST_F(BoardSessionTest, ACreatorDropsTheOptionsThatItIsGiven) {
    EXPECT_THAT(Answer("put 0 3 201 options=99")["error"].get<std::string>(),
                testing::StartsWith("a creator's options go from 1 to "));
    EXPECT_EQ(Answer("goal 초콜렛 토끼 5")["missions"][0]["left"], 5);
    Answer("put 0 3 201 options=10");
    Answer("put 0 2 2 v");
    // The vertical line piece empties column 0, so what the creator drops can fall to y 0, which
    // is rows[3]. The space after 22 keeps a longer number such as 221 from matching.
    EXPECT_THAT(Answer("tap 0 2")["rows"][3].get<std::string>(), testing::StartsWith("22 "));
}

class FrameworkSessionTest : public testing::Test {
protected:
    // The answer to the last one.
    json Run(std::initializer_list<const char*> commands) {
        json answer;
        for (const char* const command : commands) {
            answer = json::parse(session.Answer(command));
            // The streamed part runs only on a failure. Otherwise answer["error"] would add a null
            // entry to the answer, and comparisons of whole answers would go wrong.
            EXPECT_FALSE(answer.contains("error")) << command << ": " << answer["error"];
        }
        return answer;
    }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    BoardSession session{LevelSource::Blank(5, 6, RuleSet::Framework).data.NewPlay(1)};
};

TEST_F(FrameworkSessionTest, PutsAKindWithItsFieldsAndWinsByItsGoal) {
    const json cell = Run({"put 1 0 21 size=3x1 durability=2 type=4", "cell 3 0"});
    EXPECT_EQ(cell["entities"],
              json::parse(R"([{"kind": 21, "name": "FIXED_SPECIAL_RECT_BLOCKER_PIECE", "type": 4,
        "fields": {"x": 1, "y": 0, "width": 3, "height": 1, "durability": 2}}])"));
    // Each line piece fired along y 0 takes one of the durability: 2, 1, 0. The direction is given
    // once as h and once as direction=h.
    const json won = Run({"goal 21 1 type=4", "put 0 0 2 h", "tap 0 0", "put 0 0 2 direction=h", "tap 0 0"});
    EXPECT_EQ(won["state"], "SUCCESS");
}

TEST_F(FrameworkSessionTest, WhatIsPutOverTakesNothingAlongAndWhatIsRefusedChangesNothing) {
    const json board =
        Run({"put 0 0 123 group=1", "put 1 0 123 group=1", "put 2 0 21", "put 1 0 7", "put 3 1 1 red"});
    // The 7 replaced one piece of the group, and the other is still there. The red cube at 3 1
    // removed the whole piece 21 that had been put at 2 0, hence the dots.
    EXPECT_THAT(board["rows"][5].get<std::string>(), testing::StartsWith("123 7 . . "));
    EXPECT_EQ(board["score"], 0);
    for (const char* const refused :
         {"put 0 0 DURABLE_COVER", "put 4 0 21", "put 4 0 9999", "put 0 4 21", "put 0 0 7 durability=-1"}) {
        EXPECT_TRUE(json::parse(session.Answer(refused)).contains("error")) << refused;
        EXPECT_EQ(Run({"show"}), board) << refused;
    }
}

TEST_F(FrameworkSessionTest, PortalsAndDraggedBeltsWorkAsIfLoaded) {
    const json moved = Run({"put 0 2 ENTRANCE_PORTAL target=1", "put 4 4 EXIT_PORTAL target=1", "put 0 2 6",
                            "drag NORMAL_CONVEYOR 1 0 3 0 target=2", "put 1 0 22", "put 4 4 1 orange",
                            "put 4 3 1 orange", "tap 4 4"});
    // The tap removes both orange cubes, so 4 4 and 4 3 are free: the 6 put on the entrance comes
    // out at 4 4 and falls one cell.
    EXPECT_EQ(Run({"cell 4 3"})["entities"][0]["kind"], 6) << moved;
    const json middle = Run({"cell 2 0"})["entities"];
    // The same turn carried the 22 along the belt from 1 0 to 2 0. Output 6 is the number that
    // direction=right gives elsewhere in these tests.
    EXPECT_EQ(middle[0]["fields"], json::parse(R"({"type": 1, "input": 2, "output": 6, "targetIndex": 2})"));
    EXPECT_EQ(middle[1]["kind"], 22);
}

TEST_F(FrameworkSessionTest, ACellTellsWhatABossHides) {
    const json cell = Run({"put 1 1 7 durability=3", "put 0 0 BOSS_PIECE", "cell 1 1"});
    // The boss put at 0 0 covers 1 1 too, so the 10 is its own, and the 3 belongs to the piece
    // under it.
    EXPECT_EQ(cell["entities"][0]["fields"]["durability"], 10) << "as loading sets it";
    EXPECT_EQ(cell["hidden"][0]["fields"]["Durability"], 3);
}

TEST(LevelSource, ReadsBothFormsOfALevelAndSaysWhatIsWrong) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto edited = LevelSource::Read(SourceFolder() / "assets/levels/7.txt");
    const auto shipped = LevelSource::Read(BuildFolder() / "assets/levels/7.bytes");
    ASSERT_EQ(edited.message + shipped.message, "");
    EXPECT_EQ(edited.data.Number(), 7);
    EXPECT_EQ(BoardSession(edited.data.NewPlay(5)).Answer("show"),
              BoardSession(shipped.data.NewPlay(5)).Answer("show"));

    EXPECT_THAT(LevelSource::Read("no/such.json").message, HasSubstr("cannot be read"));
    EXPECT_THAT(LevelSource::Read(SourceFolder() / "CMakeLists.txt").message,
                HasSubstr("CMakeLists.txt: no JSON text"));
    EXPECT_TRUE(LevelSource::Blank(0, 9).HasError());
}

}  // namespace
}  // namespace tools

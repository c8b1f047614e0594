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

class BoardSessionTest : public testing::Test {
protected:
    json Answer(const std::string& command) { return json::parse(session.Answer(command)); }
    // Cubes that match nowhere, so that a test puts all that matters.
    void FillWithChecks() {
        for (int cell = 0; cell < 9; ++cell) {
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
    Answer("moves 1");
    const json lost = Answer("tap 1 0");
    EXPECT_EQ(lost["state"], "FAIL");
    EXPECT_EQ(lost["missions"][0]["left"], 98);
    EXPECT_EQ(Answer("moves 3")["error"], "the game is over");

    const json continued = Answer("continue 5");
    EXPECT_EQ(continued["state"], "READY");
    EXPECT_EQ(continued["moves"], 5);
}

TEST_F(BoardSessionTest, WrongCommandsSayWhyAndChangeNothing) {
    const auto board = session.Answer("show");
    const std::pair<const char*, const char*> cases[]{
        {"", "expected tap, put"},
        {"jump", "expected tap, put"},
        {"tap 1", "expected: tap X Y"},
        {"tap 1 x", "'x' is no whole number"},
        {"tap 3 0", "no cell at 3 0"},
        {"tap 0 3", "no cell at 0 3"},  // where the creators are
        {"put 0 0 CAKE", "no entity 'CAKE'"},
        {"put 0 0 1 pink", "'pink' is neither"},
        {"put 0 0 2 h v", "expected: put X Y KIND"},
        {"put 0 0 1 h", "NORMAL_PIECE has no direction"},
        {"put 0 0 201 red", "DEFAULT_CREATOR has no colour"},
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

TEST(LevelSource, ReadsBothFormsOfALevelAndSaysWhatIsWrong) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto edited = LevelSource::Read(SourceFolder() / "assets/levels/7.json");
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

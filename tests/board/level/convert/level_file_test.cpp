/*
 * Loads and saves levels as JSON and as binary records and checks what is kept, refused or left
 * out. Errors come in two grades: a level that cannot be used at all gives a result with HasError,
 * while a single unknown item is dropped and only named in the message. Loading fills a board that
 * the caller provides, so each load gets a new one. A still board stands for the editor and
 * accepts more than a board for play, which needs at least one goal.
 */
#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "support/level_game.h"
#include "support/logged_errors.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace board {

namespace {

using testing::HasSubstr;
using testing::Not;

// A board of 2 x 2 tiles: two creators above a red cube and a vertical line piece.
std::string SmallLevel(std::string_view entities = R"({"index": 1, "extraParameter": "{\"Color\": 0}"})",
                       std::string_view mission = R"({"missionIndex": 1,
                           "entityData": {"index": 1, "extraParameter": "{\"Color\": 0}"},
                           "extraParameter": "{\"Goal\": 12}"})") {
    return fmt::format(R"({{
        "width": 2, "height": 2, "allowedMove": 15, "author": "Mina", "description": "The first steps",
        "tiles": [
            {{"visible": true, "canPassThroughPiece": true, "dropDirections": [0, 1], "entities": [{}]}},
            {{"visible": true, "entities": [
                {{"index": 2, "displayType": 3, "extraParameter": "{{\"Color\": -1, \"LineDirection\": 1}}"}}]}},
            {{"entities": [{{"index": 201}}]}},
            {{"entities": [{{"index": 201, "extraParameter": "{{\"creatorSelections\": [{{\"selected\": false, \"createdEntity\": {{\"index\": 25}}}}]}}"}}]}}],
        "missions": [{}],
        "globalSettings": [
            {{"index": 3, "extraParameter": "{{\"scores\": [100, 200, 300]}}"}},
            {{"index": 1, "extraParameter": "{{\"ColorPriorities\": [2, 1, 0]}}"}},
            {{"index": 4, "extraParameter": "{{}}"}}]}})",
                       entities, mission);
}

class LevelFileTest : public testing::Test {
protected:
    // All boards of a test share the game, but each call gives an empty board, so nothing is
    // carried over from one load to the next.
    std::unique_ptr<GameController> NewBoard() const { return std::make_unique<StillBoard>(game); }
    // Returns the message alone, which is also filled when the load succeeded but left something
    // out.
    std::string ErrorOf(const std::string& json) const {
        return JsonSerializationManager::Load(*NewBoard(), json).message;
    }

    std::shared_ptr<LevelGame> game = std::make_shared<LevelGame>();
};

}  // namespace

TEST_F(LevelFileTest, LoadsAJsonLevel) {
    const auto board = NewBoard();

    const auto result = JsonSerializationManager::Load(*board, SmallLevel());

    ASSERT_EQ(result.message, "");
    // On success the data holds the description of the level.
    EXPECT_EQ(result.data, "The first steps");
    EXPECT_EQ(board->Author(), "Mina");
    EXPECT_EQ(board->AllowedMove(), 15);
    EXPECT_EQ(board->GetTile(0, 0)->Piece()->GetColor(), ColorIndex(0));
    EXPECT_EQ(board->GetTile(0, 0)->DropDirections(), (Directions{Direction::DOWN, Direction::DOWN_LEFT}));
    EXPECT_EQ(board->GetTile(1, 0)->Piece()->DisplayType(), 3);
    EXPECT_TRUE(board->GetTile(1, 1)->HasCreator());
    // The level names one mission, but there are four slots, and the unused ones hold null.
    ASSERT_EQ(board->Missions().size(), 4u);
    EXPECT_EQ(board->Missions()[0]->GetInitialGoalCount(), 12);
    EXPECT_EQ(board->Missions()[1], nullptr);
    // Scores are counted from 1, so the third one is the last of the three in the file.
    EXPECT_EQ(board->GetGlobalSetting<ScoreGlobalSetting>(GlobalSettingIndex::SCORE)->GetScore(3), 300);
    // Three priorities in the file become six weights, with 0 for the colours that it does not
    // list.
    EXPECT_THAT(
        board->GetGlobalSetting<NormalPieceGlobalSetting>(GlobalSettingIndex::NORMAL_PIECE)->Probabilities(),
        testing::ElementsAre(163, 100, 0, 0, 0, 0));
}

TEST_F(LevelFileTest, SavesWhatItLoadedInBothForms) {
    const auto edited = NewBoard();
    ASSERT_EQ(JsonSerializationManager::Load(*edited, SmallLevel(R"({"index": 1})")).message, "");
    // The first saved text is the measure for all that follows, since the handwritten level
    // differs from it in spacing and in what it leaves out.
    const std::string json = JsonSerializationManager::Save(*edited, "notes");
    const std::string binary = RecordSerializationManager::Save(*edited);

    const auto fromJson = NewBoard();
    ASSERT_EQ(JsonSerializationManager::Load(*fromJson, json).data, "notes");
    const auto fromBinary = NewBoard();
    ASSERT_EQ(RecordSerializationManager::Load(*fromBinary, binary).message, "");

    EXPECT_EQ(JsonSerializationManager::Save(*fromJson, "notes"), json);
    // The binary form is saved without the notes, so they are passed again here to make the texts
    // comparable.
    EXPECT_EQ(JsonSerializationManager::Save(*fromBinary, "notes"), json);
    EXPECT_EQ(RecordSerializationManager::Save(*fromBinary), binary);
    // The comparisons above would miss a value that was lost in the very first load, so one entity
    // is checked against the text of the level.
    EXPECT_THAT(
        json,
        HasSubstr(R"({"index":2,"displayType":3,"extraParameter":"{\"Color\":-1,\"LineDirection\":1}"})"));
}

TEST_F(LevelFileTest, TakesNullForWhatIsAbsent) {
    const auto board = NewBoard();
    // The names of members are also accepted with a capital letter. A null tile becomes a tile
    // without entities, and null lists inside the settings count as empty.
    const auto result = JsonSerializationManager::Load(*board, R"({
        "Width": 1, "Height": 1, "Tiles": [null], "missions": [], "author": null,
        "globalSettings": [{"index": 3, "extraParameter": "{\"scores\": null}"},
                           {"index": 5, "extraParameter": "{\"options\": null}"}]})");

    ASSERT_EQ(result.message, "");
    EXPECT_TRUE(board->GetTile(0, 0)->Entities().empty());
    EXPECT_EQ(board->GetGlobalSetting<ScoreGlobalSetting>(GlobalSettingIndex::SCORE)->GetScore(1), 0);
}

TEST_F(LevelFileTest, RefusesWhatItCannotPlay) {
    struct Case {
        const char* what;
        std::string level;
        const char* error;
    };
    // The deep brackets must not exhaust the stack. Unclosed, they are no JSON; closed and in an
    // unknown member, they are passed over, and the level fails only for its missing size. The
    // board of 2 x 3 tiles needs six entries, and the huge one would need 10^12 tiles. Positions
    // in messages count from 0, so entities[1] is the second piece on the tile.
    const Case cases[] = {
        {"no JSON", "{\"width\": 2", "no JSON text: "},
        {"brackets without end", std::string(100'000, '['), "no JSON text: "},
        {"lists in lists in a member",
         R"({"a": )" + std::string(100'000, '[') + std::string(100'000, ']') + R"(, "b": 0, "c": 0})",
         "a board of 0 x 0 tiles"},
        {"a number beyond all numbers", "{\"width\": 1e999}", "no JSON text: "},
        {"no level", "null", "an object expected, null found"},
        {"a board without tiles", R"({"width": 2, "height": 3})", "tiles: 6 expected, 0 found"},
        {"a huge board", R"({"width": 1000000, "height": 1000000})", "a board of 1000000 x 1000000 tiles"},
        {"two pieces on a tile", SmallLevel(R"({"index": 1}, {"index": 3})"),
         "tiles[0].entities[1]: Layer entity already have"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        // A part of the message is enough, because the wording of the JSON reader may follow after
        // it.
        EXPECT_THAT(ErrorOf(each.level), HasSubstr(each.error));
    }
}

TEST_F(LevelFileTest, LosesOnlyTheItemThatItDoesNotKnow) {
    const std::string cube = R"({"index": 1, "extraParameter": "{\"Color\": 0}"})";
    const std::string goal =
        R"({"missionIndex": 1, "entityData": {"index": 1}, "extraParameter": "{\"Goal\": 12}"})";
    // The defaults describe the usual outcome: the cube stays on the first tile, and only the
    // first mission slot is filled. A case gives its own values only where it differs.
    struct Case {
        const char* what;
        std::string level;
        const char* leftOut;
        size_t entities = 1;  // on the first tile
        std::vector<bool> goals{true, false};
    };
    // An unknown entity is dropped, but an entity with a parameter of the wrong type stays and
    // loses just that parameter. A dropped mission leaves its slot empty instead of moving the
    // next one up, hence {false, true} in the case of the unknown mission.
    const Case cases[] = {
        {"a kind that other games have", SmallLevel(R"({"index": 907}, )" + cube),
         "tiles[0].entities[0]: this game has no entity of the kind BOSS_PIECE"},
        {"a kind without a name", SmallLevel(cube + R"(, {"index": 8888})"),
         "tiles[0].entities[1]: this game has no entity of the kind 8888"},
        {"a parameter of another shape",
         SmallLevel(R"({"index": 1, "extraParameter": "{\"Color\": \"red\"}"})"),
         "tiles[0].entities[0].extraParameter.Color: a whole number expected, string found"},
        {"a creator that makes an unknown kind",
         SmallLevel(
             R"({"index": 201, "extraParameter": "{\"creatorSelections\": [{\"selected\": true, \"createdEntity\": {\"index\": 6}}]}"})"),
         "createdEntity: this game has no entity of the kind MOVABLE_BLOCKER_PIECE"},
        {"a mission of an unknown kind",
         SmallLevel(cube, R"({"missionIndex": 77}, )" + goal),
         "missions[0]: this game has no mission of the kind 77",
         1,
         {false, true}},
        {"a mission without a goal",
         SmallLevel(cube, goal + R"(, {"missionIndex": 1, "entityData": {"index": 1}})"),
         "missions[1]: extraParameter: a goal expected"},
        {"a mission about an unknown kind",
         SmallLevel(cube, goal + R"(, {"missionIndex": 1, "entityData": {"index": 6}})"),
         "missions[1].entityData: this game has no entity of the kind MOVABLE_BLOCKER_PIECE"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        PlayGameController play(game, {});
        const auto loaded = JsonSerializationManager::Load(play, each.level);
        // The load counts as a success although its message is not empty.
        ASSERT_FALSE(loaded.HasError()) << loaded.message;
        EXPECT_THAT(loaded.message, HasSubstr(each.leftOut));
        EXPECT_EQ(play.GetTile(0, 0)->Entities().size(), each.entities);
        // The line piece on the next tile shows that the loss did not spread.
        EXPECT_EQ(play.GetTile(1, 0)->Piece()->Index(), EntityIndex::LINE_PIECE);
        for (size_t slot = 0; slot < each.goals.size(); ++slot)
            EXPECT_EQ(play.Missions()[slot] != nullptr, each.goals[slot]);

        // What was dropped must not come back: saved in either form, the level loads without a
        // message and gives the same text again.
        for (const bool isBinary : {false, true}) {
            const auto again = NewBoard();
            EXPECT_EQ(
                isBinary
                    ? RecordSerializationManager::Load(*again, RecordSerializationManager::Save(play)).message
                    : JsonSerializationManager::Load(*again, JsonSerializationManager::Save(play)).message,
                "");
            EXPECT_EQ(JsonSerializationManager::Save(*again), JsonSerializationManager::Save(play));
        }
    }
}

TEST_F(LevelFileTest, PlaysNoLevelWithoutAGoalThatTheEditorCanStillMend) {
    // The only mission is of an unknown kind and is dropped, which leaves the level without a
    // goal.
    const std::string level = SmallLevel("", R"({"missionIndex": 77})");
    PlayGameController play(game, {});
    // The same text is refused for play and accepted by the still board, so the kind of board
    // decides.
    EXPECT_THAT(JsonSerializationManager::Load(play, level).message,
                HasSubstr("no goal is left to play for"));
    EXPECT_FALSE(JsonSerializationManager::Load(*NewBoard(), level).HasError());
}

TEST_F(LevelFileTest, TellsTheDesignerWhichParameterItCouldNotRead) {
    // The log is caught only while this object lives, so it has to exist before the load.
    const LoggedErrors logged;
    // The returned message is ignored; this test reads the log.
    ErrorOf(SmallLevel(R"({"index": 1, "extraParameter": "{\"Color\": \"red\"}"})"));
    EXPECT_THAT(logged.Text(), HasSubstr("Deserialize Failed: Color: a whole number expected"));
    // The log also quotes the raw parameter, so that the designer can find it in the level. The
    // general message about a failed entity must not appear, since the entity itself was kept.
    EXPECT_THAT(logged.Text(), HasSubstr("data.extraParameter: {\"Color\": \"red\"}"));
    EXPECT_THAT(logged.Text(), Not(HasSubstr("Entity Conversion Failed")));
}

}  // namespace board

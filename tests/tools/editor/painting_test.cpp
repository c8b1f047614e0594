/*
 * Works the board and the palette with the mouse and keys and checks the level that results. The
 * first test makes, checks, plays and saves a whole level; the later ones take up single tools,
 * undo and redo, copying, resizing and large boards. Many compare the level's text or saved tiles
 * before and after, so that a change anywhere on the board is noticed. The undo stack is shared
 * through RevokelHelper, so the order of the gestures decides what an undo brings back.
 */
#include "board/level/binary/record_serialization_manager.h"
#include "board/model/rules/mission.h"
#include "editor_stage.h"
#include "engine/core/preferences.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sprite_holder.h"
#include "foundation/scene/revokel_helper.h"

namespace tools {
namespace {

using board::EntityIndex;
using foundation::RevokelHelper;

// The sprites that a sample shows.
std::vector<std::string> PictureOf(const board::EntityView& sample) {
    std::vector<std::string> names;
    for (const engine::Drawable* part : sample.Object().AllBelow<engine::Drawable>()) {
        const auto* const picture = dynamic_cast<const engine::SpriteHolder*>(part);
        // Skips drawables that are no sprites, and parts that are inactive or show nothing, so the
        // list is what can be seen.
        if (picture && part->IsActive() && picture->Shown()) names.push_back(picture->Shown()->name);
    }
    return names;
}

TEST_F(EditorTest, ADesignerMakesALevelWithTheMouseAndPlaysIt) {
    Tap(Find("OverviewComponent", "New"));
    EXPECT_EQ(Inspector().LevelIndex(), 2);
    Pick(0, 1);
    game.Tap(At(0, 4));
    Pick(6, 0);
    // A drag paints the tiles it passes: x from 2 to 6 makes five pieces.
    game.Drag(At(2, 0), At(6, 0));
    EXPECT_FALSE(Level().GetTile(0, 4)->Visible());
    EXPECT_EQ(Level().GetEntityCount(Level().GetTile(2, 0)->Piece()->Index()), 5);

    // Without a tool in hand, a right click on a tile of the top row opens the choice for its
    // creator.
    game.Key("Escape");
    RightClick(At(3, 9));
    Tap(*Find("CreatorSelectionPopup", "Rows").Children()[3]);
    game.SaveScreen("editor_creator");
    game.Press("Save and close");

    // Looked up anew for each use. The missions begin at child 1, so slots()[1] is Missions()[0]
    // in the saved level.
    const auto slots = [&] { return Find("ClearInfoComponent", "Body").Children(); };
    Choose(*slots()[1]->Find("missionDropDown"), "와플");
    // Auto ties the count to the board: five pieces are there now, and the sixth, placed further
    // down, must raise it to 6 by itself.
    Tap(*slots()[1]->Find("Auto"));
    Choose(*slots()[2]->Find("missionDropDown"), "일반블럭: BLUE");
    Type(*slots()[2]->Find("missionCountInput"), "12");
    // One move is far too few, which Check reports. It also lets the trial end after a single
    // move.
    Type(Find("ClearInfoComponent", "allowedMoveInput"), "1");
    Pick(6, 0);
    game.Tap(At(7, 0));
    EXPECT_EQ(slots()[1]->Find("missionCountInput")->Get<engine::TextField>()->Text(), "6");
    game.SaveScreen("editor");
    game.Press("Check");
    EXPECT_TRUE(Says("far too few moves: the level has 1,"));
    game.Press("ok");

    std::vector<std::vector<std::string>> samples;
    // Remembers what each palette sample looks like, as the trial must leave the palette
    // unchanged.
    std::ranges::transform(Desk().Tool().Tools(), std::back_inserter(samples),
                           [](const board::EntityView* sample) { return PictureOf(*sample); });
    game.Press("Bomb");
    game.Press("Play");
    game.SaveScreen("editor_question");
    game.Press("YES");
    // The trial may not add a key to the stored preferences or remove one.
    const std::vector<std::string> stored = engine::Preferences::Current().Keys();
    game.Wait(3);
    game.SaveScreen("editor_trial");
    // Taps along a row, from -228 to 228 in steps of 76, until a move is made and the editor
    // returns. The limit of 40 ends the search if that never happens.
    for (int x = 0; x < 40 && !LevelEditorHelper::View()->IsActive(); ++x) {
        game.Tap({static_cast<float>(x % 7 - 3) * 76, -100});
        game.Wait(0.5);
    }
    ASSERT_TRUE(LevelEditorHelper::View()->IsActive());
    EXPECT_EQ(engine::Preferences::Current().Keys(), stored);
    game.Wait(0.1);
    game.SaveScreen("editor_after_trial");
    for (size_t tool = 0; tool < samples.size(); ++tool)
        EXPECT_EQ(PictureOf(*Desk().Tool().Tools()[tool]), samples[tool]) << tool;

    // YES to the question before the trial has saved the level, so the file must match what the
    // editor shows after it.
    const auto saved = LevelFile::LoadLevelFromJsonFile(Level().Game(), FileOf(2));
    EXPECT_EQ(saved->ToText(), EditGameController::FromText(Level().Game(), Level().ToText())->ToText());
    EXPECT_EQ(saved->Missions()[0]->GetRemainCount(*saved), 6);
    EXPECT_EQ(saved->Missions()[1]->GetRemainCount(*saved), 12);
    EXPECT_THAT(saved->ToText(), testing::HasSubstr(R"(\"selected\":true)"));
    EXPECT_EQ(game.Look().warnings, 0);
}

// So many, so that several cores share the levels.
constexpr int editors = 4;
class ShippedLevelsTest : public EditorTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Editors, ShippedLevelsTest, testing::Range(1, editors + 1));

// Each instance takes every fourth level: number 2 checks 2, 6, 10 and so on. The loop ends at the
// first missing file, so a gap in the shipped numbers would cut it short.
TEST_P(ShippedLevelsTest, AreSavedAsTheyWereOpened) {
    for (int number = GetParam();
         LevelFile::Exists(LevelFile::GetFilename(SourceFolder() / "assets/levels", number));
         number += editors) {
        SCOPED_TRACE(number);
        // Compared as binary records, so differences in the layout of the JSON do not count.
        const auto record = [&](std::string_view text) {
            return board::RecordSerializationManager::Save(
                *EditGameController::FromText(Level().Game(), text));
        };
        Put(1, Shipped(number));
        ASSERT_TRUE(Inspector().LoadLevel(Dialogs::Shown));
        scene.Settle();
        // Opening a level must not alter it, even after the layout has settled.
        ASSERT_FALSE(Inspector().Modified());
        // Not by a save, whose check of the level the build has made already.
        ASSERT_TRUE(record(Level().ToText()) == record(Shipped(number)));
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(EditorTest, WhateverThePaletteOffersIsPlacedErasedUndoneAndRedone) {
    Resize(3, 4);
    // Over a large piece, which an undo must bring back whole.
    Pick(10, 4);
    game.Tap(At(0, 0));
    const auto tiles = [&] { return Level().SaveTiles(); };
    const auto before = tiles();
    for (board::EntityView* sample : Desk().Tool().Tools()) {
        if (sample->Entity().Index() == EntityIndex::BLANK_MODIFIER) continue;
        SCOPED_TRACE(sample->GetDisplayText());
        Desk().Tool().SelectEntity(*sample);
        game.Tap(At(1, 1));
        const auto placed = tiles();
        RightClick(At(1, 1));
        const auto erased = tiles();
        // Back from erased to placed and to the start, then forward again through the same states.
        for (const auto& [step, expected] : {std::pair(&RevokelHelper::Undo, &placed),
                                             {RevokelHelper::Undo, &before},
                                             {RevokelHelper::Redo, &placed},
                                             {RevokelHelper::Redo, &erased}}) {
            step();
            ASSERT_TRUE(tiles() == *expected);
        }
        // The one step left on the stack is the placing of the large piece, from which each sample
        // has to start.
        while (RevokelHelper::DoStack().size() > 1)
            RevokelHelper::Undo();
        ASSERT_TRUE(tiles() == before);
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(EditorTest, WhatWasUndoneIsMadeAnewOverLaterEdits) {
    const auto tiles = [&] { return Level().SaveTiles(); };
    Pick(1, 1);
    game.Tap(At(1, 1));
    // The undone piece stays available for a redo while a large piece is laid over the same tile.
    RevokelHelper::Undo();
    Pick(10, 4);
    game.Tap(At(1, 1));
    const auto large = tiles();
    RevokelHelper::Redo();
    // The large piece covers these four tiles. Redoing a piece on one of them takes it away whole,
    // and the other three must not stay empty.
    for (const auto& [x, y] : {std::pair(1, 1), {2, 1}, {1, 2}, {2, 2}}) {
        const board::Entity* const piece = Level().GetTile(x, y)->Piece();
        EXPECT_TRUE(piece && piece->Index() == EntityIndex::NORMAL_PIECE) << x << "," << y;
    }
    RevokelHelper::Undo();
    EXPECT_TRUE(tiles() == large);

    game.Key("Escape");
    RightClick(At(3, 9));
    game.Press("Save and close");
    const auto unpicked = tiles();
    RightClick(At(3, 9));
    Tap(*Find("CreatorSelectionPopup", "Rows").Children()[3]);
    game.Press("Save and close");
    const auto picked = tiles();
    EXPECT_FALSE(picked == unpicked);
    // A visit to the popup is one step, so a single undo leads back to what the first visit saved.
    RevokelHelper::Undo();
    EXPECT_TRUE(tiles() == unpicked);
    RevokelHelper::Redo();
    EXPECT_TRUE(tiles() == picked);
}

TEST_F(EditorTest, ADragLaysARollUpAndAKeyWithTheWheelTunesAPiece) {
    const engine::Vec2 cube = Desk().Tool().Tools()[7]->Object().WorldPosition().Flat();
    // A drag that begins on a sample must not pick it.
    game.Drag(cube, cube + engine::Vec2{0, 60});
    EXPECT_FALSE(Desk().Tool().IsSelectedEntity());
    Pick(20, 0);
    game.Drag(At(1, 1), At(4, 1));
    EXPECT_EQ(Level().GetTile(1, 1)->GetEntity<board::IPath>()->Output(), board::Direction::RIGHT);
    EXPECT_TRUE(Inspector().CheckLevelClearVerification());

    const auto turn = [&](engine::Vec2 place) {
        // The wheel acts on what lies under the pointer, so the pointer goes there first.
        input.MovePointer(place);
        Holding("D", [&] {
            input.TurnWheel(-1);
            game.Wait(0.02);
        });
    };
    const auto durability = [&](int x) {
        return Level().GetTile(x, 5)->Piece()->As<board::IDurability>()->Durability();
    };
    Pick(21, 0);
    game.Tap(At(2, 5));
    turn(At(2, 5));
    EXPECT_EQ(durability(2), 4);
    // Over the sample in hand, the wheel tunes the tool, and the next piece placed has the new
    // durability.
    turn(Desk().Tool().GetCurrentEntityView()->Object().WorldPosition().Flat());
    game.Tap(At(6, 5));
    EXPECT_EQ(durability(6), 4);

    // The arrows are the editor's, and a field keeps its letters.
    game.Key("Right");
    EXPECT_EQ(game.Running().Loop().TimeScale(), 1);
    Tap(Find("OverviewComponent", "authorInput"));
    game.Key("A");
    EXPECT_FALSE(Says("MODIFIED"));
}

TEST_F(EditorTest, APatternPastedOverTheEdgeKeepsWhatFits) {
    Pick(10, 4);
    game.Tap(At(0, 0));
    Pick(4, 0);
    game.Tap(At(2, 0));
    game.Key("Escape");
    const std::string before = Level().ToText();
    game.Tap(At(0, 0));
    // The second corner, taken with Shift, makes a pattern of three by two tiles, with the large
    // piece in its first two columns.
    Holding("Left Shift", [&] { game.Tap(At(2, 1)); });
    Command("C");
    game.Tap(At(6, 4));
    // Moves the selection from column 6 to 7. The pattern would then reach column 9 of a board
    // that ends at 8, so its third column falls away while the large piece still fits.
    game.Key("Right");
    Command("V");
    game.SaveScreen("editor_paste");
    const board::Entity* const pasted = Level().GetTile(7, 4)->Piece();
    EXPECT_EQ(pasted, Level().GetTile(8, 5)->Piece());
    EXPECT_EQ(Level().GetEntityCount(pasted->Index()), 2);
    EXPECT_EQ(Level().GetEntityCount(Level().GetTile(2, 0)->Piece()->Index()), 1);
    // The whole paste is one step to undo.
    Command("Z");
    EXPECT_EQ(Level().ToText(), before);
}

TEST_F(EditorTest, ALargePieceKeepsItsTilesThroughEveryResize) {
    Pick(10, 4);
    game.Tap(At(3, 3));
    const EntityIndex kind = Level().GetTile(3, 3)->Piece()->Index();
    // Each entry names the lower left tile of the piece after that button, counting on from the
    // one before. Adding on the left moves it from x 3 to 4 and adding at the bottom from y 3 to
    // 4, while the right and the top move nothing.
    const std::tuple<const char*, int, int> steps[]{{"+ Left", 4, 3},   {"+ Right", 4, 3}, {"+ Top", 4, 3},
                                                    {"+ Bottom", 4, 4}, {"- Left", 3, 4},  {"- Right", 3, 4},
                                                    {"- Top", 3, 4},    {"- Bottom", 3, 3}};
    for (const auto& [button, x, y] : steps) {
        game.Press(button);
        AgreeToLoss();
        EXPECT_TRUE(Level().GetTile(x, y)->HasEntity(kind) && Level().GetTile(x + 1, y + 1)->HasEntity(kind))
            << button;
        // The creators must stay in the top row, wherever that is after the resize.
        EXPECT_TRUE(Level().GetTile(0, Level().Height() - 1)->HasCreator()) << button;
        EXPECT_TRUE(Level().GetTile(0, Level().Height() - 2)->Visible()) << button;
    }

    const std::string before = Level().ToText();
    // The piece stands in columns 3 and 4, so a board of width 4 would cut it. The other two
    // widths lie just outside the allowed range. A refusal must leave the level as it was.
    for (const auto& [width, reason] :
         {std::pair(4, "reaches beyond the board"), {0, "1 to 100"}, {101, "1 to 100"}}) {
        Resize(width, 10);
        EXPECT_TRUE(Says(reason)) << width;
        game.Press("ok");
        EXPECT_EQ(Level().ToText(), before);
    }
}

TEST_F(EditorTest, ALargeBoardIsDraggedWithShiftAndShowsItsMap) {
    Resize(30, 30);
    Pick(6, 0);
    game.Drag(At(2, 2), At(8, 6));
    const std::string before = Level().ToText();
    const engine::Vec2 place = At(9, 9);
    // A tool is still in hand, so the unchanged text below shows that a drag with Shift moves the
    // board and paints nothing.
    Holding("Left Shift", [&] {
        game.Drag({200, 200}, {-100, 0});
        game.SaveScreen("editor_map");
        EXPECT_TRUE(Find("MiniMap").IsActive());
    });
    // The drag goes 300 to the left; more than 200 of that is enough here.
    EXPECT_LT(At(9, 9).x, place.x - 200);
    EXPECT_EQ(Level().ToText(), before);
}

}  // namespace
}  // namespace tools

/*
 * Follows levels between the editor, their files and a spreadsheet, with the stress on what
 * happens when a step is refused. The tests put sound, broken or foreign text on disk, work the
 * editor's buttons and questions, and then compare the files with what they should hold. Further
 * tests cover the counts written for the sheet and the edit page with its trial play. Saving,
 * leaving a level and changing the folder go through the inspector, which keeps the level's index
 * and whether it was modified.
 */
#include "backend/backend.h"
#include "backend/sheets/sheet_service.h"
#include "editor_stage.h"
#include "engine/core/application.h"
#include "engine/core/preferences.h"
#include "game/play/play_page.h"
#include "tools/editor/page/edit_page.h"
#include "tools/editor/sheets/count_readers.h"
#include "tools/sheets/google_sheet_manager.h"
#include "ui/page/page_manager.h"

#include <fmt/format.h>

namespace tools {
namespace {

using testing::ElementsAre;

TEST_F(EditorTest, NoWorkAndNoFileIsLostToARefusal) {
    // The brace is never closed, so level 2 cannot be read when the editor tries to go there.
    Put(2, "{\"width\": 3");
    const std::string first = *engine::ReadFile(FileOf(1));
    Choose(Find("ClearInfoComponent", "missionDropDown"), "미션 없음");
    game.Press("Next");
    // YES asks to save first. A level without a mission is already won, so the save is refused and
    // the editor stays where it is.
    game.Press("YES");
    EXPECT_TRUE(Says("won before the first move"));
    game.Press("ok");
    game.Press("Next");
    // Escape takes neither answer: the level stays open and modified.
    game.Key("Escape");
    EXPECT_TRUE(Inspector().Modified());

    game.Press("Next");
    // NO gives up the changes, but the next file cannot be read, so level 1 stays open. The Go
    // button below must end the same way, and neither path may touch a file.
    game.Press("NO");
    EXPECT_TRUE(Says("파일 포맷이 올바르지 않습니다. "));
    game.Press("ok");
    EXPECT_EQ(Inspector().LevelIndex(), 1);
    Type(Find("OverviewComponent", "levelIndexInput"), "2");
    Tap(Find("OverviewComponent", "Go"));
    game.Press("NO");
    game.Press("ok");
    EXPECT_EQ(Inspector().LevelIndex(), 1);
    EXPECT_EQ(engine::ReadFile(FileOf(1)), first);
    EXPECT_EQ(engine::ReadFile(FileOf(2)), "{\"width\": 3");

    // What cannot be written stays modified, and so the question comes again.
    Type(Find("OverviewComponent", "savePathInput"), "/proc/none");
    game.Press("NO");
    game.Wait(0.1);
    EXPECT_TRUE(Says("none/1.txt"));
    // The level gets a real mission, so that the save below can fail at the writing and not at the
    // check for a level already won.
    Choose(Find("ClearInfoComponent", "missionDropDown"), "일반블럭: RED");
    Type(Find("ClearInfoComponent", "missionCountInput"), "5");
    EXPECT_FALSE(Inspector().SaveLevel());
    EXPECT_TRUE(Says("/proc/none/1.txt"));
}

TEST_F(EditorTest, ClosingTheWindowAsksForUnsavedWork) {
    int ends = 0;
    const engine::Subscription ending = engine::Application::OnEnd([&ends] { ++ends; });
    const auto question = "레벨이 변경되었습니다.";
    Choose(Find("ClearInfoComponent", "missionDropDown"), "미션 없음");
    // Two ways to stay: Escape drops the question, and YES tries a save that is refused. Neither
    // may end the program.
    for (const char* refusal : {"Escape", "YES"}) {
        engine::Application::Quit();
        game.Wait(0.1);
        ASSERT_TRUE(Says(question));
        refusal == std::string("Escape") ? game.Key(refusal) : game.Press(refusal);
        game.Wait(0.1);
        EXPECT_EQ(ends, 0) << refusal;
    }
    EXPECT_TRUE(Says("won before the first move"));
    game.Press("ok");
    engine::Application::Quit();
    game.Wait(0.1);
    // NO gives up the work, and the end is announced exactly once over all three attempts.
    game.Press("NO");
    game.Wait(0.1);
    EXPECT_EQ(ends, 1);
}

TEST_F(EditorTest, ALevelStaysWithItsFileWhenTheFolderChanges) {
    const engine::TemporaryFolder other;
    const auto fileThere = [&](int level) { return LevelFile::GetFilename(other.Path(), level); };
    // The other folder has no level 1, so the editor must come up with level 2 there.
    for (const int level : {2, 4})
        LevelFile::SaveLevelData(Shipped(level), fileThere(level));
    Type(Find("OverviewComponent", "authorInput"), "Ann");

    Type(Find("OverviewComponent", "savePathInput"), other.Path().string());
    // The path field names the new folder already, yet the question and the save after YES must be
    // about the file in the old one.
    EXPECT_TRUE(Says(FileOf(1).string()));
    game.SaveScreen("editor_folder");
    game.Press("YES");
    game.Wait(0.1);
    EXPECT_EQ(LevelFile::LoadLevelFromJsonFile(Level().Game(), FileOf(1))->Author(), "Ann");
    EXPECT_EQ(Inspector().LevelIndex(), 2);
    EXPECT_FALSE(Inspector().Modified());
    EXPECT_TRUE(Says(other.Path().filename().string() + "/2.txt"));
    EXPECT_EQ(engine::ReadFile(fileThere(2)), Shipped(2));

    // Somebody else writes the file while it is open: that is said once, and only then replaced.
    LevelFile::SaveLevelData(Shipped(3), fileThere(2));
    EXPECT_FALSE(Inspector().SaveLevel());
    EXPECT_TRUE(Says("has changed since the level was opened"));
    game.Press("ok");
    EXPECT_EQ(engine::ReadFile(fileThere(2)), Shipped(3));
    EXPECT_TRUE(Inspector().SaveLevel());

    LevelFile::SaveLevelData("{", fileThere(3));
    Type(Find("OverviewComponent", "authorInput"), "Bob");
    // Levels 1 to 9 are asked for, but the folder holds just 2, 3 and 4. The broken level 3 is
    // passed over and reported, which leaves the count of 2.
    Type(Find("OverviewComponent", "firstOfAuthor"), "1");
    Type(Find("OverviewComponent", "lastOfAuthor"), "9");
    Tap(Find("OverviewComponent", "Set"));
    game.Press("NO");
    game.SaveScreen("editor_author");
    game.Press("OK");
    EXPECT_TRUE(Says("Levels that name \"Bob\" now: 2."));
    EXPECT_TRUE(Says("Level 3 stays as it is"));
    game.Press("ok");
    EXPECT_EQ(Level().Author(), "Bob");
    EXPECT_EQ(LevelFile::LoadLevelFromJsonFile(Level().Game(), fileThere(4))->Author(), "Bob");
    EXPECT_EQ(engine::ReadFile(fileThere(3)), "{");
}

TEST_F(EditorTest, ALevelWithItemsOfAnotherGameOpensWithoutThem) {
    // Taken through the editor once, so that the comparison at the end is about content and not
    // about how the shipped file was formatted.
    const std::string sound = EditGameController::FromText(Level().Game(), Shipped(3))->ToText();
    std::string text = sound;
    const auto insert = [&](std::string_view before, std::string_view item) {
        // Works on the first match, which is why the messages name index 0. The text searched for
        // has to be there, and the comma after each new item needs another item behind it.
        text.insert(text.find(before) + before.size(), item);
    };
    insert(R"("entities":[)", R"({"index":8888,"displayType":0},)");
    insert(R"("missions":[)", R"({"missionIndex":77,"entityData":{"index":1}},)");
    // The extra parameter is JSON inside a JSON string. It reads well, but has a number where a
    // list belongs.
    insert(R"("globalSettings":[)", R"({"index":3,"extraParameter":"{\"scores\":7}"},)");
    Put(2, text);
    game.Press("Next");
    game.Wait(0.3);
    EXPECT_TRUE(Says("tiles[0].entities[0]: this game has no entity of the kind 8888"));
    EXPECT_TRUE(Says("missions[0]: this game has no mission of the kind 77"));
    EXPECT_TRUE(Says("globalSettings[0].extraParameter.scores: a list expected"));
    game.SaveScreen("left_out");
    game.Press("ok");
    ASSERT_TRUE(Inspector().SaveLevel());
    // What the editor left out is gone from the file, and nothing else has changed.
    EXPECT_EQ(engine::ReadFile(FileOf(2)), sound);
}

TEST_F(EditorTest, PiecesThatFallInARingAreRefusedByTheirTiles) {
    // Tile (4,2) now passes its pieces up to (4,3), which drops them down again, so they would
    // never come to rest.
    Level().GetTile(4, 2)->SetDropDirections({board::Direction::UP});
    EXPECT_FALSE(Inspector().SaveLevel());
    EXPECT_TRUE(Says("pieces fall in a ring: (4,2) (4,3)"));
}

TEST_F(EditorTest, MovesGoToASheetAndComeBack) {
    // The gap at level 4 ends the export: levels 1 to 3 go out, and level 5 does not.
    for (const int number : {1, 2, 3, 5})
        Put(number, Shipped(20 + number));
    // The file of the open level was replaced behind the editor's back, so it is read anew.
    Inspector().LoadLevel(Dialogs::Hidden);
    game.Press("Export");
    game.Wait(0.5);
    EXPECT_TRUE(Says("3 levels are in the sheet"));
    game.Press("ok");

    const auto await = [&](auto task) {
        // A task moves on only while the game runs, so the wait has to drive it before the result
        // is taken.
        game.WaitUntil([&] { return task.IsDone(); });
        return task.Result();
    };
    const GoogleSheetManager sheets("levels");
    const std::string name = await(sheets.GetSheetNames()).value().at(0);
    const GoogleSheetManager::Grid rows = await(sheets.GetDataRange(name)).value();
    // One row of headings and three of levels.
    ASSERT_THAT(rows, testing::AllOf(testing::SizeIs(4), testing::Each(testing::SizeIs(54))));
    EXPECT_EQ(rows[0][24], "마카롱");
    EXPECT_EQ(rows[1][6], std::to_string(Level().AllowedMove()));

    const auto& service = game.Running().Servers().Get<backend::SheetService>();
    std::filesystem::rename(service.FileOf("levels", name), service.FileOf("levels", "Import"));
    // Rows and columns count from 1 here but from 0 in the grid: column 7 is rows[..][6], and row
    // 2 is level 1. Level 1 gets 77 moves, level 2 keeps its own, and level 3 gets an impossible
    // -4.
    await(sheets.SetColumn("Import", 2, 7, {"77", rows[2][6], "-4"}));
    game.Press("Import");
    game.Wait(0.5);
    EXPECT_TRUE(Says("Stopped at level 3"));
    game.Press("ok");
    EXPECT_EQ(Level().AllowedMove(), 77);
    // Level 2 was given the number it had, and level 3 was refused, so both files must be the same
    // to the byte.
    EXPECT_EQ(engine::ReadFile(FileOf(2)), Shipped(22));
    EXPECT_EQ(engine::ReadFile(FileOf(3)), Shipped(23));

    // A name is never a path, and a cell may hold anything.
    await(sheets.CreateSheetIfNotExist("../a#b"));
    // The comma, the quotes and the line break would each split the cell if it were stored without
    // quoting.
    await(sheets.SetValue("../a#b", 2, 2, "x,\"y\"\nz"));
    EXPECT_THAT(await(sheets.GetRow("../a#b", 2, 1, 3)).value(), ElementsAre("", "x,\"y\"\nz", ""));
    EXPECT_EQ(await(sheets.GetFirstEmptyRow("../a#b")), 3);
    EXPECT_EQ(await(sheets.CreateSheet("../a#b")).msg, "A sheet of that name exists already");
    await(sheets.DeleteSheetIfExist("../a#b"));
    EXPECT_FALSE(await(sheets.HasSheet("../a#b")));

    // With the service down, a call must report failure and the export must say so.
    game.Running().Servers().SetFault("sheets", {.down = true});
    EXPECT_EQ(await(sheets.GetLastRow("Import")), GoogleSheetManager::failed);
    game.Press("Export");
    game.Wait(0.5);
    EXPECT_TRUE(Says("The spreadsheet refused"));
}

TEST_F(EditorTest, DurabilitiesAreCountedOneByOne) {
    // Places three pieces side by side from one palette row: two of the first column and one of
    // the third.
    for (int x = 0; const size_t column : {0, 0, 2}) {
        Desk().Tool().SelectEntity(*Desk().Tool().Tools()[6 * 7 + column]);
        game.Tap(At(x++, 0));
    }
    foundation::CsvRow row;
    // Asks for three counts, of durability 1, 2 and 3: two pieces have 1, none has 2 and one has
    // 3.
    CustomDurabilityReader<board::Entity>::Read(row, Level(), 3, 0);
    EXPECT_THAT(row.fields, ElementsAre("2", "0", "1"));
}

TEST(EditPageTest, ItsPlayIsARealOneAndLeavingAsksFirst) {
    program::DrivenGame game({"--edit-page"});
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().Shows("DataSet:MASTER") && !game.Look().locked; }));
    game.Key("]");
    game.SaveScreen("edit_page");
    game.Key("A");
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().page == "PlayPage" && !game.Look().locked; }));
    // The play counts levels from 0 and the editor from 1, so this is the editor's level 2.
    EXPECT_EQ(ui::PageManager::CurrentPage<game::PlayPage>()->LevelIndex(), 1);
    game.Wait(2);
    // With a single move left, the next one ends the play and leads back to the editor.
    ui::PageManager::CurrentPage<game::PlayPage>()->Controller()->SetAllowedMove(1);
    game.Move();
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().page == "EditPage" && !game.Look().locked; }));
    EditInspector& inspector = ui::PageManager::CurrentPage<EditPage>()->Desk().Inspector();
    EXPECT_EQ(inspector.LevelIndex(), 2);

    game.Press("Sections");
    game.Wait(0.1);
    game.SaveScreen("editor_vertical");
    game.Press("Next");
    game.Press("Close");
    EXPECT_EQ(inspector.LevelIndex(), 3);
    game.Key("F1");
    game.Wait(0.3);
    game.SaveScreen("hot_keys");
    game.Key("Escape");
    game.Wait(0.3);

    // Marks the level as modified without an edit, which is enough for leaving to ask.
    inspector.SetModified();
    game.Key("Escape");
    game.Press("NO");
    EXPECT_TRUE(game.WaitUntil([&] { return game.Look().page == "MainPage"; }));
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace tools

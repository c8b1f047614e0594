/*
 * Drives the level editor's sections as a hand would, with Tap, Type and Choose on widgets found
 * by section and name. The outcome is read from the screen, from a widget or from the level, which
 * in one test is first written to text and parsed back. Steps of a test share one level and
 * inspector, so their order matters.
 */
#include "board/entities/collectors/collect_color_piece.h"
#include "board/level/model/global_settings.h"
#include "board/level/model/missions.h"
#include "board/setup/framework_game.h"
#include "editor_stage.h"
#include "tools/editor/page/game_editor_host.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/editor/sections/level_sections.h"

namespace tools {
namespace {

using board::GlobalSettingIndex;

TEST_F(EditorTest, TheColoursSharesFollowEveryPriority) {
    Choose(*Find("ColorComponent", "Purple").Find("priority"), "LOW");
    EXPECT_TRUE(game.Look().Shows("20.00") && game.Look().Shows("0.00"));
    Choose(*Find("ColorComponent", "Orange").Find("priority"), "LOW");
    // The figures are shares of 100: 20.00 is a fifth, 16.67 a sixth. Changing Orange alone must
    // rewrite six texts.
    EXPECT_EQ(std::ranges::count(game.Look().texts, "16.67"), 6);

    Tap(Find("SpawnPieceComponent", "Unfold"));
    Tap(Find("SpawnPieceComponent", "maxRateSlider"));
    EXPECT_EQ(Find("SpawnPieceComponent", "maxRate").Get<engine::TextField>()->Text(), "0.50");
    game.SaveScreen("editor_settings");
    // Three lines stay of the four, and the empty one counts among them.
    EXPECT_EQ(OverviewComponent::Truncate("a\n\nc\nd"), "a\n\nc");
}

TEST_F(EditorTest, AGoalThatTheMenuLacksStays) {
    Level().Missions()[1] = Level().Arena().Make<board::EliminateEntityMission>(
        Level().CreateEntity(board::EntityIndex::BOMB_PIECE));
    // The mission was swapped behind the inspector's back, so the inspector has to read the level
    // again.
    Inspector().Reload(Level());
    game.Wait(0.05);
    EXPECT_TRUE(Level().Missions()[1]);
}

class FrameworkHost final : public GameEditorHost {
    std::shared_ptr<const board::IGameInitializer> GameInitializer() override {
        return std::make_shared<board::FrameworkGame>();
    }
};

TEST_F(EditorTest, TheSectionsThatThisGameLacksEditTheFrameworksSettings) {
    // The fixture's editor goes first, so that the one shown next is built on the other host.
    LevelEditorHelper::DestroyEditor();
    LevelEditorHelper::Initialize(std::make_shared<FrameworkHost>());
    LevelEditorHelper::ShowEditor();
    game.Wait(0.1);
    ASSERT_FALSE(Inspector().Modified());
    for (const char* section : {"BossComponent", "MysteryComponent", "PieceSpreaderComponent"})
        Tap(Find(section, "Unfold"));
    Type(Find("BossComponent", "health"), "9");
    Choose(Find("BossComponent", "spawnDirection"), "LEFT");
    game.SaveScreen("editor_boss");
    Type(Find("MysteryComponent", "Body").Child(0).Child(2), "150");
    Type(Find("TimeBombComponent", "countInput"), "7");
    auto& thrown = Find("PieceSpreaderComponent", "entityIndex");
    // The last option's position is kept because the check below uses it as an index into
    // SpreaderEntities(), which relies on both lists having the same order.
    const int option = static_cast<int>(thrown.Get<engine::Dropdown>()->Options().size()) - 1;
    Choose(thrown, thrown.Get<engine::Dropdown>()->Options().back());

    Tap(Find("CameraComponent", "Add camera"));
    Type(Find("CameraDrawer", "maxX"), "20");
    Type(Find("CameraDrawer", "maxY"), "4");
    Tap(Find("CameraComponent", "Add camera"));
    // Moves the edited camera below the new one, so the typed values are expected in areas[1]. The
    // 20 comes back as 8, while the 4 is kept.
    Tap(Find("CameraDrawer", "Down"));
    game.SaveScreen("editor_cameras");

    // Going through text shows what a saved level would hold, not just what the widgets show.
    const auto saved = EditGameController::FromText(Level().Game(), Level().ToText());
    const auto& boss = saved->GetGlobalSetting<board::BossGlobalSetting>(GlobalSettingIndex::BOSS)->Boss();
    EXPECT_EQ(boss.health, 9);
    EXPECT_EQ(boss.spawnDirection, board::Direction::LEFT);
    EXPECT_EQ(saved->GetGlobalSetting<board::MysteryGlobalSetting>(GlobalSettingIndex::MYSTERY)
                  ->GeneratableEntities()[0]
                  .probability,
              150);
    EXPECT_EQ(saved->GetGlobalSetting<board::TimeBombGlobalSetting>(GlobalSettingIndex::TIME_BOMB)
                  ->CreationTimeCount(),
              7);
    EXPECT_EQ(saved->GetGlobalSetting<board::SpreaderGlobalSetting>(GlobalSettingIndex::PIECE_SPREADER)
                  ->SpreadEntity()
                  ->Index(),
              saved->Initializer().SpreaderEntities()[static_cast<size_t>(option)].entity->Index());
    const auto areas =
        saved->GetGlobalSetting<board::CameraGlobalSetting>(GlobalSettingIndex::CAMERA)->Details();
    ASSERT_EQ(areas.size(), 2);
    EXPECT_EQ(std::tuple(areas[0].y.max, areas[1].x.max, areas[1].y.max), std::tuple(9, 8, 4));
}

TEST_F(EditorTest, TheColourPickersRowsFollowTheirEntries) {
    board::CollectColorPiece piece({"Red", "Green", "Blue"}, 1, 1);
    int closings = 0;
    PopupUtility::ShowCollectColorPopup(piece, [&](bool isChanged) { closings += isChanged; });
    // Red, Green, Blue lose their first row, leaving Green, Blue; the second row then becomes Red
    // and another Green is added. Green, Red, Green are the indices 1, 0, 1.
    Tap(Find("CollectColorPopup", "Remove"));
    Choose(Find("CollectColorPopup", "Rows").Child(1).Child(0), "Red");
    Tap(Find("CollectColorPopup", "Green"));
    game.SaveScreen("editor_colours");
    game.Key("Escape");
    EXPECT_THAT(piece.ColorIndices(), testing::ElementsAre(1, 0, 1));
    // Three edits, yet the callback may report a change just once.
    EXPECT_EQ(closings, 1);
}

}  // namespace
}  // namespace tools

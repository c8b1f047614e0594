/*
 * Builds a blank level straight into a controller: size and moves first, then one tile for each
 * cell, then a single goal. All of that falls between the calls before and after loading, while
 * the score and colour settings are changed only afterwards.
 */
#include "game/board/setup/custom_level_initializer.h"

#include "board/level/model/setting_parameters.h"
#include "board/model/controller/game_controller.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/setup/custom_color_index.h"
#include "game/board/setup/custom_destroy_entity_mission.h"

namespace game {

using namespace board;

void CustomLevelInitializer::LoadDefaultLevel(GameController& controller, int width, int height) const {
    constexpr int moves = 30;
    constexpr int redCubes = 100;

    controller.InitializeBeforeLoad();
    controller.SetWidth(width);
    controller.SetHeight(height);
    controller.SetAllowedMove(moves);
    controller.SetInitialAllowedMove(moves);
    // Rows are the outer loop, so in an empty controller the tile at x, y gets index y * width +
    // x: with a width of 9, the tile at 2, 1 has index 11. The row with the greatest y becomes the
    // creators.
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x)
            controller.Tiles().push_back(CreateDefaultTileData(controller, y == height - 1, x, y));
    }
    auto* const mission = controller.Arena().Make<CustomDestroyEntityMission>(
        controller.Templates().Make<CustomNormalPiece>(CustomColorIndex::RED));
    mission->SetGoal(redCubes);
    // Null stands for an unused slot, so code that walks the missions has to check for it.
    controller.Missions() = {mission, nullptr, nullptr, nullptr};
    controller.InitializeAfterLoad();

    ScoreParameter scores;
    scores.isAuto = true;
    controller.FindGlobalSetting(GlobalSettingIndex::SCORE)->SetParameter(&scores);
    using enum NormalPieceColorPriority;
    NormalPieceGlobalSettingParameter colors;
    colors.colorPriorities = {LOW, LOW, LOW, LOW, NONE, NONE};
    controller.FindGlobalSetting(GlobalSettingIndex::NORMAL_PIECE)->SetParameter(&colors);
}

Tile* CustomLevelInitializer::CreateDefaultTileData(GameController& controller, bool makeCreator, int x,
                                                    int y) const {
    Tile* const tile = controller.CreateTile(x, y);
    // A creator's tile is hidden and lets no piece pass; a cube's tile is the opposite in both.
    tile->SetVisible(!makeCreator);
    tile->SetCanPassThroughPiece(!makeCreator);
    const EntityIndex content = makeCreator ? EntityIndex::DEFAULT_CREATOR : EntityIndex::NORMAL_PIECE;
    tile->AddOrUpdateEntity(*controller.CreateEntity(content));
    return tile;
}

}  // namespace game

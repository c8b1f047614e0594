/*
 * Finds groups of equally coloured neighbours and answers match questions from them. A flood fill
 * collects a group around a tile, while the condition reads the group cached on the selected tile.
 * The cache must therefore be refreshed after the board changes and before a match is tested,
 * which CheckColorConnectedStep does between turns. Coloured rainbow pieces are an exception that
 * matches without a group.
 */
#include "board/model/rules/same_match.h"

#include "board/entities/special_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/match_interaction.h"

namespace board {
namespace {

void Traverse(Tile& tile, ColorIndex color, TileSet& colorConnected) {
    // Added before the neighbours are visited: this marks the tile as seen and keeps two
    // neighbours from calling each other forever. The depth can reach the size of the group.
    colorConnected.Append(tile);
    for (Tile* adjacent : tile.AdjacentTiles()) {
        if (!colorConnected.Contains(*adjacent) &&
            SameMatchTraverseUtility::GetGroupColor(*adjacent) == color) {
            Traverse(*adjacent, color, colorConnected);
        }
    }
}

}  // namespace

void SameMatchTraverseUtility::TraverseColorConnectedTilesRecursive(Tile& pivotTile,
                                                                    TileSet& colorConnected) {
    const ColorIndex color = GetGroupColor(pivotTile);
    // A pivot that joins no group leaves the set as it was, without even the pivot in it.
    if (color != ColorIndex::NONE) Traverse(pivotTile, color, colorConnected);
}

void SameMatchTraverseUtility::RefreshColorGroups(PlayGameController& controller) {
    controller.FindColorGroups();
    IPlayGameView* const view = controller.View();
    // The groups are already current at this point; without a view just the redrawing is skipped.
    if (!view) return;
    for (Tile* tile : controller.PlayingTiles())
        view->OnUpdateEntity(*tile, tile->Piece());
}

bool SameMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    const Entity* const piece = interaction.SelectedPiece();
    if (piece && piece->Has(Trait::ColoredRainbowPiece)) return true;
    const TileSet* const group = interaction.SelectedTile()->CachedColorConnectedTiles();
    // The group includes the selected tile itself, so a lone piece has size 1 and does not match.
    return group && group->size() > 1;
}

void SameMatchCondition::GetMatchedTiles(const MatchInteraction& interaction,
                                         std::vector<Tile*>& matched) const {
    const Entity* const piece = interaction.SelectedPiece();
    const TileSet* const group = interaction.SelectedTile()->CachedColorConnectedTiles();
    // A rainbow piece passes CanMatch but reports no matched tiles here.
    if (!group || (piece && piece->Has(Trait::ColoredRainbowPiece))) return;
    for (Tile* tile : *group) {
        // The selected tile is left out: a group of 5 yields 4 tiles, which is why the size is
        // that number and one.
        if (tile != interaction.SelectedTile()) matched.push_back(tile);
    }
}

Entity* SameMatchCondition::MakeLineEntity(PlayGameController& controller) const {
    LinePiece* const line = controller.CreateEntity<LinePiece>(EntityIndex::LINE_PIECE);
    if (!line) return nullptr;
    // GetGroupColor turns NO_COLOR into NONE, so the new line piece joins no colour group.
    line->SetColor(ColorIndex::NO_COLOR);
    const bool isVertical = controller.Random().Next(0, 2) == 0;
    line->SetLineDirection(isVertical ? LineDirection::VERTICAL : LineDirection::HORIZONTAL);
    return line;
}

engine::Task<StepResult> CheckColorConnectedStep::Activate(PlayGameController& controller, bool) {
    SameMatchTraverseUtility::RefreshColorGroups(controller);
    // Refreshing groups moves and destroys nothing, so the step reports no change.
    co_return StepResult::UNCHANGED;
}

}  // namespace board

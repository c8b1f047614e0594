/*
 * Turns the size of a matched group into a special piece and a hint priority, and decides which
 * taps count as matches. GetBoosterType holds the thresholds for both MakeEntity and
 * GetHintPriority, so a change there moves the piece and its hint together. Line pieces also draw
 * on the LineDirections of the play, which remembers earlier ones.
 */
#include "game/board/match/custom_match_conditions.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/match_interaction.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_play_game_controller.h"

namespace game {

using namespace board;

BoosterType CustomSameMatchCondition::GetBoosterType(int connectedCount) {
    // The largest threshold must come first, as each test has only a lower bound. A group of 7
    // fails 9 and 8, passes 6 and gives FIRECRACKER; a group of 9 would pass every test.
    if (connectedCount >= MinCountRainbow) return BoosterType::RAINBOW;
    if (connectedCount >= MinCountBomb) return BoosterType::BOMB;
    if (connectedCount >= MinCountLine) return BoosterType::FIRECRACKER;
    if (connectedCount >= MinCountFly) return BoosterType::ROCKET;
    return BoosterType::NONE;
}

bool CustomSameMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    const TileSet* const group = interaction.SelectedTile()->CachedColorConnectedTiles();
    // A tile may have no cached group, and then there is no match.
    return group && group->size() >= 2;
}

Entity* CustomSameMatchCondition::MakeEntity(PlayGameController& controller,
                                             const MatchInteraction& interaction) const {
    switch (GetBoosterType(interaction.ConnectedCount())) {
        case BoosterType::ROCKET:
            return controller.CreateEntity(EntityIndex::FLY_AWAY_PIECE);
        case BoosterType::FIRECRACKER:
            return MakeLineEntity(controller);
        case BoosterType::BOMB:
            return controller.CreateEntity(EntityIndex::BOMB_PIECE);
        case BoosterType::RAINBOW: {
            Entity* const rainbow = controller.CreateEntity(EntityIndex::RAINBOW_PIECE);
            rainbow->As<IColor>()->SetColor(GetColor(interaction, HasColor()));
            return rainbow;
        }
        default:
            // Groups of 2 to 4 do match, but end here and leave no piece.
            return nullptr;
    }
}

int CustomSameMatchCondition::GetHintPriority(const MatchInteraction& interaction) const {
    // The values rise with the group size, in the order of the thresholds: a group of 6 gives 30,
    // one of 8 gives 40.
    switch (GetBoosterType(interaction.ConnectedCount())) {
        case BoosterType::ROCKET:
            return 25;
        case BoosterType::FIRECRACKER:
            return 30;
        case BoosterType::BOMB:
            return 40;
        case BoosterType::RAINBOW:
            return 45;
        default:
            return 0;
    }
}

Entity* CustomSameMatchCondition::MakeLinePiece(PlayGameController& controller) {
    LineDirections& directions = CustomPlayGameController::From(controller).LineDirections();
    // Next moves the run of directions on and may draw a random number, so call this only for a
    // piece that is really wanted; an extra call changes the directions that follow.
    return controller.Arena().Make<CustomLinePiece>(ColorIndex::NO_COLOR,
                                                    directions.Next(controller.Random()));
}

bool CustomNoColorMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    const Entity* const piece = interaction.SelectedPiece();
    const IColor* const colored = piece ? piece->As<IColor>() : nullptr;
    const Tile& tile = *interaction.SelectedTile();
    // A missing piece, or one without IColor, leaves colored null and gives false. The tile is
    // dereferenced above without a test, so the interaction must have a selected tile.
    return interaction.ByInput() && colored && colored->Color() == ColorIndex::NO_COLOR &&
           !Glintberry::CheckEntity(tile) && !tile.HasEntity(EntityIndex::BLOCKER_LOCK);
}

}  // namespace game

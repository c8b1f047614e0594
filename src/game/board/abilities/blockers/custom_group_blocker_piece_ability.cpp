/*
 * Picks the playing tiles whose group blocker piece belongs to this ability's group. The targets
 * play no part.
 */
#include "game/board/abilities/blockers/custom_group_blocker_piece_ability.h"

#include "board/model/controller/play_game_controller.h"
#include "game/board/pieces/blockers/group_blockers.h"

#include <algorithm>
#include <iterator>

namespace game {

using namespace board;

std::optional<std::vector<Tile*>> RemoveGroupAbility::GetAffectedTiles(PlayGameController& controller,
                                                                       std::span<Tile* const>) const {
    std::vector<Tile*> tiles;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(tiles), [this](const Tile* tile) {
        // A tile without such a piece is passed over before Group() is read.
        const auto* const blocker = tile->GetEntity<CustomGroupBlockerPiece>();
        return blocker && blocker->Group() == group;
    });
    // No match gives an empty list, not an empty optional.
    return tiles;
}

}  // namespace game

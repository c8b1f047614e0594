#pragma once

#include "board/abilities/rearranging/jump_move_data.h"

#include <optional>
#include <span>
#include <vector>

namespace board {

class BossPiece;
class PlayGameController;

// Where a boss jumps to: on in its lane, or, where that ends, in again from a side. It never lands in the
// lane of another.
class BossMoveStrategy {
public:
    virtual ~BossMoveStrategy() = default;

    // None when it fits nowhere. The boss itself must be off its tiles. Throws without a boss setting.
    std::optional<JumpMoveData> CreateMoveData(PlayGameController& controller, BossPiece& boss,
                                               std::span<BossPiece* const> bosses);

protected:
    // With its origin there.
    virtual bool CanPlace(const PlayGameController& controller, const BossPiece& boss, int x, int y) const;

private:
    void CalculateOccupiedTileMap(const PlayGameController& controller, const BossPiece& boss,
                                  std::span<BossPiece* const> bosses);
    Tile* SearchFromCurrentBossDirection(const PlayGameController& controller, const BossPiece& boss) const;
    // As near as can be to the side that it comes from, anywhere along it.
    Tile* SearchFromNewDirection(PlayGameController& controller, const BossPiece& boss,
                                 Direction direction) const;

    std::vector<bool> occupiedTileMap;  // by the tiles' indices
};

}  // namespace board

#pragma once

#include "support/staged_play.h"

namespace game {

// A staged play of this game. To the right of the picture, beyond a column of holes, stand two columns of
// orange cubes: there is always a move, so nothing is shuffled.
class BlockerPlay : public board::StagedPlay {
public:
    explicit BlockerPlay(const std::vector<std::string_view>& picture,
                         const board::BoardOptions& options = {});

    // A move that touches nothing of the picture.
    void TapElsewhere();
    int Durability(int x, int y, board::Layer layer = board::Layer::PIECE) const;
};

}  // namespace game

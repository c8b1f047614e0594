#pragma once

#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"

namespace board {

// A rainbow without a colour: it joins no group, hits do nothing to it, and only a merge sets it off.
class RainbowPiece : public EntityKind<RainbowPiece, SpecialPiece<ZeroParameter>> {
public:
    RainbowPiece() : EntityKind(EntityIndex::RAINBOW_PIECE) {
        Answer(Rule::CanMatch, false);
        Answer(Rule::PreventSendSplashHit, true);
    }
};

}  // namespace board

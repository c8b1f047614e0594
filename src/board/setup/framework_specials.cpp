#include "board/abilities/fly_away_attack_strategy.h"
#include "board/abilities/rainbow_convert_strategy.h"
#include "board/entities/dummy_piece.h"
#include "board/entities/special_pieces.h"
#include "board/setup/framework_game.h"

namespace board {

void FrameworkGame::AddSpecials() {
    AddTemplate<LinePiece>(ColorIndex::NO_COLOR, LineDirection::RANDOM);
    AddTemplate<BombPiece>(ColorIndex::NO_COLOR);
    AddTemplate<ColoredRainbowPiece>(ColorIndex::NO_COLOR);
    AddTemplate<FlyAwayPiece>(ColorIndex::NO_COLOR);
    AddTemplate<DummyPiece>();

    makeFlyAwayStrategy = [] { return std::make_shared<DefaultFlyAwayPieceAttackStrategy>(); };
    rainbowConvertStrategy = arena.Make<DefaultRainbowConvertStrategy>();
}

}  // namespace board

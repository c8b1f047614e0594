/*
 * Builds a game for level tests in its constructor: templates first, then missions and settings,
 * then the checks, which live in the game's arena.
 */
#include "support/level_game.h"

#include "board/entities/special_pieces.h"
#include "board/level/verify/level_verifiers.h"

namespace board {

Jar::Jar(int hits) : EntityKind(EntityIndex::MOVABLE_BLOCKER_PIECE, DurabilityParameter(hits)) {}

LevelGame::LevelGame() : PlainGame(6) {
    AddTemplate<LinePiece>(ColorIndex::NO_COLOR, LineDirection::RANDOM);
    AddTemplate<BombPiece>(ColorIndex::NO_COLOR);
    AddTemplate<ColoredRainbowPiece>(ColorIndex::NO_COLOR);
    AddTemplate<FlyAwayPiece>(ColorIndex::NO_COLOR);
    AddMissionsAndSettings();
    // The assignment replaces the list as a whole, so these six are the checks of this game.
    verifiers = {arena.Make<CreatorVerify>(),           arena.Make<DestroyEntityMissionVerify>(),
                 arena.Make<FillEntityMissionVerify>(), arena.Make<HitEntityMissionVerify>(),
                 arena.Make<InvisibleTileVerify>(),     arena.Make<ScoreVerify>()};
}

}  // namespace board

#include "support/level_game.h"

#include "board/entities/special_pieces.h"
#include "board/level/model/global_settings.h"
#include "board/level/verify/level_verifiers.h"

namespace board {

Jar::Jar(int hits) : Piece(EntityIndex::MOVABLE_BLOCKER_PIECE, DurabilityParameter(hits)) {
    SetTraits(Trait::Durability);
}

LevelGame::LevelGame() : PlainGame(6) {
    AddTemplate<LinePiece>(ColorIndex::NO_COLOR, LineDirection::RANDOM);
    AddTemplate<BombPiece>(ColorIndex::NO_COLOR);
    AddTemplate<ColoredRainbowPiece>(ColorIndex::NO_COLOR);
    AddTemplate<FlyAwayPiece>(ColorIndex::NO_COLOR);
    missionTemplates = {
        {MissionIndex::DESTROY_ENTITY, arena.Make<DestroyEntityMission>()},
        {MissionIndex::ELIMINATE_ENTITY, arena.Make<EliminateEntityMission>()},
        {MissionIndex::HIT_ENTITY, arena.Make<HitEntityMission>()},
        {MissionIndex::FILL_ENTITY, arena.Make<FillEntityMission>()},
        {MissionIndex::ELIMINATE_DURABILITY_ENTITY, arena.Make<EliminateDurabilityEntityMission>()},
        {MissionIndex::MERGE_SPECIAL_PIECE, arena.Make<MergeSpecialPieceMission>()},
    };
    scoreVariables.SetValue(ScoreVariableKey::BonusScore, 50);
    scoreVariables.SetValue(ScoreVariableKey::StarCriteria2, 0.5f);
    scoreVariables.SetValue(ScoreVariableKey::StarCriteria3, 1);
    settings = {
        arena.Make<ScoreGlobalSetting>(ScoreCount(), scoreVariables), arena.Make<DifficultyGlobalSetting>(),
        arena.Make<NormalPieceGlobalSetting>(ColorNames().size()), arena.Make<CascadingGlobalSetting>()};
    verifiers = {arena.Make<CreatorVerify>(),           arena.Make<DestroyEntityMissionVerify>(),
                 arena.Make<FillEntityMissionVerify>(), arena.Make<HitEntityMissionVerify>(),
                 arena.Make<InvisibleTileVerify>(),     arena.Make<ScoreVerify>()};
}

}  // namespace board

/*
 * Puts together a small working game: one piece kind, one creator, one mission, one match
 * condition and the makers of steps and states. The constructor only stores the makers, so new
 * states come into being when CreateStates is called. AddMissionsAndSettings swaps the missions
 * and settings for a larger set, and CreateTile makes tiles for a controller.
 */
#include "board/setup/plain_game.h"

#include "board/entities/check_shuffle_step.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/after_play_game_state.h"
#include "board/model/controller/creator.h"
#include "board/model/controller/end_game_states.h"
#include "board/model/controller/play_game_state.h"
#include "board/model/controller/ready_game_state.h"
#include "board/model/grid/normal_piece.h"

namespace board {

// Each entry has the same text, so what counts is how many there are: PlainGame(6) gives six
// entries of "colour".
PlainGame::PlainGame(int colorCount) : colorNames(static_cast<size_t>(colorCount), "colour") {
    missionTemplates[MissionIndex::DESTROY_ENTITY] = arena.Make<DestroyEntityMission>();
    AddTemplate<NormalPiece>(ColorIndex::RANDOM);
    AddTemplate<DefaultCreator>(creatorEntities);
    settings.push_back(arena.Make<NormalPieceGlobalSetting>(colorNames.size()));
    matchConditions.push_back(&sameMatch);
    scores.SetScores(EntityIndex::NORMAL_PIECE, {.difficultyPoint = 0, .destroyScore = 10});
    makeColorStrategy = [](PlayGameController&) { return std::make_unique<SimpleCreatorColorStrategy>(); };
    makeSteps = [] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<CheckColorConnectedStep>());
        steps.push_back(std::make_unique<CheckShuffleStep>());
        // Checked again after the shuffle step because a shuffle moves pieces and may recolour
        // them.
        steps.push_back(std::make_unique<CheckColorConnectedStep>());
        return steps;
    };
    makeStates = [this] {
        std::vector<std::unique_ptr<GameState>> states;
        states.push_back(std::make_unique<ReadyGameState>());
        states.push_back(std::make_unique<SameMatchPlayGameState>());
        // makeSteps is read when the states are made, not now, so a replacement set later, as
        // FrameworkGame does, is the one that runs.
        states.push_back(std::make_unique<AfterPlayGameState>(makeSteps()));
        states.push_back(std::make_unique<FailGameState>());
        states.push_back(std::make_unique<SuccessGameState>());
        return states;
    };
}

void PlainGame::AddMissionsAndSettings() {
    // Assigns the whole map, and the settings below likewise, so anything added to either before
    // this call is lost from it.
    missionTemplates = {
        {MissionIndex::DESTROY_ENTITY, arena.Make<DestroyEntityMission>()},
        {MissionIndex::ELIMINATE_ENTITY, arena.Make<EliminateEntityMission>()},
        {MissionIndex::HIT_ENTITY, arena.Make<HitEntityMission>()},
        {MissionIndex::FILL_ENTITY, arena.Make<FillEntityMission>()},
        {MissionIndex::ELIMINATE_DURABILITY_ENTITY, arena.Make<EliminateDurabilityEntityMission>()},
        {MissionIndex::MERGE_SPECIAL_PIECE, arena.Make<MergeSpecialPieceMission>()},
    };
    // These must be in place before the score setting below is made from them.
    scoreVariables.SetValue(ScoreVariableKey::BonusScore, 50);
    scoreVariables.SetValue(ScoreVariableKey::StarCriteria2, 0.5f);
    scoreVariables.SetValue(ScoreVariableKey::StarCriteria3, 1);
    settings = {
        arena.Make<ScoreGlobalSetting>(ScoreCount(), scoreVariables), arena.Make<DifficultyGlobalSetting>(),
        arena.Make<NormalPieceGlobalSetting>(ColorNames().size()), arena.Make<CascadingGlobalSetting>()};
}

// The tile goes into the controller's arena, not the game's, so its life follows that board and
// not the game.
Tile* PlainGame::CreateTile(GameController& controller, int x, int y) const {
    return controller.Arena().Make<Tile>(controller, x, y);
}

Tile* PlainGame::CreateTile(GameController& controller, const Tile& tile) const {
    return controller.Arena().Make<Tile>(controller, tile);
}

}  // namespace board

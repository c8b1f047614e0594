#pragma once

#include "board/entities/booster_creator_listener.h"
#include "board/model/controller/play_game_state.h"

#include <unordered_map>

namespace game {

// After a win: the moves that are left turn into line pieces, then the special pieces on the board fire one
// after the other, until none is left and the board is still.
class CustomBonusTimeGameState final : public board::SameMatchPlayGameState,
                                       public board::IBoosterCreatorListener {
public:
    CustomBonusTimeGameState()
        : SameMatchPlayGameState(board::GameStateIndex::BONUS, board::DropInput::Ignore) {}

    void OnEnterState(board::PlayGameController& controller, board::StateParam param) override;
    void OnLeaveState(board::PlayGameController& controller) override;
    void Update(board::PlayGameController& controller) override;

    bool CanCreate(board::PlayGameController&) override { return boosterCreationCount > 0; }
    board::Entity* GetCreateEntity(board::PlayGameController& controller, board::Tile& tile) override;
    engine::Task<> AfterCreateBooster(engine::CancellationToken token) override;
    int GetBonusScore() const override;

protected:
    board::Spawn SpawnRule() const override { return board::Spawn::NormalPiecesOnly; }

private:
    // Always a line piece.
    static board::Entity* CreateRandomBooster(board::PlayGameController& controller);
    engine::Task<> StartBonusTime(board::PlayGameController& controller);
    // False when no special piece is left.
    bool HitBooster(board::PlayGameController& controller);

    board::PlayGameController* controller = nullptr;
    int boosterCreationCount = 0;  // moves not yet turned into a piece
    bool isFiring = false;
    double hitBoosterDelay = 0;
    // Something that never breaks may hold a piece down: it is left alone in the end.
    std::unordered_map<const board::Entity*, int> hits;
};

}  // namespace game

/*
 * Turns unused moves into pieces and then fires special pieces one by one. OnEnterState starts the
 * StartBonusTime task, during which Update only refreshes the colour groups; once isFiring is set,
 * Update tries a hit, then lets pieces drop, and pops the state when nothing is left to hit and
 * the board is stable. boosterCreationCount links the phases: it starts at the allowed moves,
 * AfterCreateBooster lowers it, and OnLeaveState pays out the rest.
 */
#include "game/board/states/custom_bonus_time_game_state.h"

#include "board/model/controller/play_tile_extension.h"
#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/boosters/custom_booster_creator.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/setup/game_parameters_manager.h"

namespace game {

void CustomBonusTimeGameState::OnEnterState(board::PlayGameController& entered, board::StateParam) {
    Initialize();
    controller = &entered;
    boosterCreationCount = controller->AllowedMove();
    isFiring = false;
    hitBoosterDelay = 0;
    hits.clear();
    controller->LockCascade();
    controller->Start(StartBonusTime(*controller));
}

void CustomBonusTimeGameState::OnLeaveState(board::PlayGameController&) {
    controller->UnlockCascade();
    // Pays for moves that did not become pieces: with 3 left and a bonusScore of 200, the score
    // rises by 600.
    if (boosterCreationCount > 0) controller->AddScore(boosterCreationCount * GetBonusScore());
    CustomPlayGameController::From(*controller).OnEndBonusTime();
}

engine::Task<> CustomBonusTimeGameState::StartBonusTime(board::PlayGameController& play) {
    // Also when a flight breaks: otherwise bonus time would never end.
    const engine::ScopeExit fireAfterwards([this] { isFiring = true; });
    co_await CustomBoosterCreator::CreateBonus(play, *this, boosterCreationCount,
                                               board::CreateBoosterReason::BONUS_TIME, board::Ignore::Effect);
    CustomPlayGameController::From(play).OnStartBonusTimeHitBooster();
}

board::Entity* CustomBonusTimeGameState::CreateRandomBooster(board::PlayGameController& play) {
    return play.CreateEntity(board::EntityIndex::LINE_PIECE);
}

board::Entity* CustomBonusTimeGameState::GetCreateEntity(board::PlayGameController& play, board::Tile&) {
    board::Entity* const piece = CreateRandomBooster(play);
    // Draws its direction, and a colour if that was left open.
    piece->OnCreateInGame(play);
    return piece;
}

engine::Task<> CustomBonusTimeGameState::AfterCreateBooster(engine::CancellationToken token) {
    if (token.IsCancelled()) {
        foundation::Debugger::Verbose("AfterCreateBooster Cancelled: the play has closed");
    } else if (controller->AllowedMove() > 0) {
        // Both counts fall together for each piece made; at 0, CanCreate refuses further pieces.
        --boosterCreationCount;
        controller->DecreaseAllowedMove(false);
    }
    return {};
}

int CustomBonusTimeGameState::GetBonusScore() const {
    return GameParametersManager::Instance().bonusScore;
}

void CustomBonusTimeGameState::Update(board::PlayGameController& play) {
    CustomPlayGameController::From(play).RefreshColorGroups();
    if (!isFiring) return;
    const bool isHitting = HitBooster(play);
    if (!isHitting && IsBoardStable(play)) {
        play.PopState();
        return;
    }
    ValidateEntities(play);
    DropAndMatch(play);
}

bool CustomBonusTimeGameState::HitBooster(board::PlayGameController& play) {
    constexpr double PER_HIT_BOOSTER_SECONDS = 0.3;
    // The tenth attempt on a piece still hits and the eleventh skips it, so an unbreakable one
    // cannot hold up the end.
    constexpr int mostHits = 10;

    hitBoosterDelay += engine::FrameLoop::Current().DeltaTime();
    // Between two hits the answer is true, which keeps Update from popping the state before the
    // board has been searched again.
    if (hitBoosterDelay < PER_HIT_BOOSTER_SECONDS) return true;
    // Keeps the surplus for the next interval: 0.25 plus a frame of 0.1 gives 0.35, so a hit is
    // due and 0.05 remains.
    hitBoosterDelay -= PER_HIT_BOOSTER_SECONDS;
    for (board::Tile* tile : play.PlayingTiles()) {
        // Fly-aways stay: there is nothing left for them to seek.
        if (!Glintberry::HasSpecialPiece(*tile) || tile->HasEntity(board::EntityIndex::FLY_AWAY_PIECE) ||
            ++hits[tile->Piece()] > mostHits) {
            continue;
        }
        board::PlayTileExtension::Hit(*tile, play, board::HitType::NONE, nullptr, false);
        return true;
    }
    return false;
}

}  // namespace game

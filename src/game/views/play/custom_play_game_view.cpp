#include "game/views/play/custom_play_game_view.h"

#include "board/level/model/global_settings.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "game/board/progress/game_end_result.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/board/board_bounds.h"
#include "game/views/glintberry.h"
#include "game/views/goals/mission_holder.h"
#include "game/views/play/game_listener.h"
#include "game/views/play/moves_panel.h"

namespace game {

using namespace engine;

// -- life

void CustomPlayGameView::Initialize(CustomPlayGameController& newController, IGameListener& newListener) {
    listener = &newListener;
    PlayGameView::Initialize(newController);
    Object().SetLocalPosition(restPosition);
    allowedMove = 0;
    pivotTile = nullptr;
    lastArrival = -1;
    missionHolder->Init();
    newController.SubjectManager().SubscribeSubjects(*this);
}

void CustomPlayGameView::ClearAll() {
    shake.Kill();
    PlayGameView::ClearAll();
    boardBounds->Abandon();
}

void CustomPlayGameView::Describe(Fields& fields) {
    fields.Add("boardBounds", boardBounds)
        .Add("missionHolder", missionHolder)
        .Add("missionRow", missionRow)
        .Add("movesPanel", movesPanel)
        .Add("topUIRoot", topUIRoot);
}

void CustomPlayGameView::ShakeBoard() {
    shake.Kill();
    Object().SetLocalPosition(restPosition);
    shake = ShakePosition(Object(), 30, 0.4, 25).SetEase(Ease::OutCirc);
}

// -- the course of the play

void CustomPlayGameView::BeforeGameUpdate() {
    // Speeds first: the views move by them.
    moveStrategies.BeforeGameUpdate(Controller());
    PlayGameView::BeforeGameUpdate();
}

void CustomPlayGameView::OnLoadCompleted() {
    PlayGameView::OnLoadCompleted();
    boardBounds->Redraw(*this);
    LayOutMissions();
    const float aspectRatio = GetScene().Screen().AspectRatio();
    Object().SetLocalScale(Glintberry::GetBoardScale(aspectRatio, Controller().Height()));
    SetTopUIScale(aspectRatio);
}

void CustomPlayGameView::SetTopUIScale(float aspectRatio) {
    const bool isWide = aspectRatio >= 0.5625f;
    topUIRoot->SetLocalPosition({0, isWide ? 15.f : 20.f});
    topUIRoot->SetLocalScale(isWide ? 1.05f : aspectRatio >= 0.45f ? 1 : 0.9f);
    movesPanel->Object().SetLocalPosition({isWide ? -251.f : -246.f, 0});
}

void CustomPlayGameView::OnChangeAllowedMove(int newAllowedMove) {
    using enum board::GameStateIndex;
    const int before = std::exchange(allowedMove, newAllowedMove);
    movesPanel->SetMoves(newAllowedMove);
    const board::GameStateIndex state = Controller().GetCurrentStateIndex();
    if (newAllowedMove < before && state != FAIL && state != SUCCESS && state != BONUS)
        OnPlayerMove(newAllowedMove);
}

void CustomPlayGameView::OnPlayerMove(int movesLeft) {
    listener->OnMove();
    if (movesLeft != 5) return;
    SFXSoundIntervalHelper::Play("moveleft");
    // Between the goals and the board: the next move is to be thought about now.
    constexpr Vec3 aboveTheBoard{0, 410, 0};
    EffectHandler::CreateEffect("Last5Moves", EffectParent(), EffectParent().PointFromWorld(aboveTheBoard));
}

void CustomPlayGameView::OnGameEnd(bool isWin, int score, bool isForced) {
    GameEndResult result;
    result.levelIndex = Play().LevelIndex();
    result.score = score;
    result.scoreGlobalSetting =
        Controller().GetGlobalSetting<board::ScoreGlobalSetting>(board::GlobalSettingIndex::SCORE);
    for (const board::MissionView* view : MissionViews())
        result.missions.push_back(&view->Mission());
    result.endReason = isWin                                ? GameEndReason::WIN
                       : Controller().DidTimeBombExploded() ? GameEndReason::TIME_BOMB
                                                            : GameEndReason::MOVE;
    result.isForced = isForced;
    result.remainMove = allowedMove;
    listener->OnGameEnd(result);
}

Task<> CustomPlayGameView::MoveCamera(board::BoardArea boardArea, bool withAnimation) {
    co_await WaitForMissionsToFinishMoving();
    co_await PlayGameView::MoveCamera(boardArea, withAnimation);
}

void CustomPlayGameView::SendEndMoveCamera() {
    PlayGameView::SendEndMoveCamera();
    listener->OnEndMoveCamera();
}

}  // namespace game

/*
 * Runs the view of a game in play: board shakes, the top panels, the character and the messages to
 * the listener. Initialize resets the state and must come first, as other methods use listener
 * without a check. OnLoadCompleted lays out the screen by its aspect ratio and the height of the
 * board. During play, OnChangeAllowedMove compares the new count with the last one and, on a real
 * move, tells the listener and sets off the warnings; OnGameEnd gathers the result.
 */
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
#include "game/views/goals/custom_mission_view.h"
#include "game/views/goals/mission_holder.h"
#include "game/views/play/game_listener.h"
#include "game/views/play/main_character_view.h"
#include "game/views/play/moves_panel.h"

namespace game {

using namespace engine;

// -- life

void CustomPlayGameView::Initialize(CustomPlayGameController& newController, IGameListener& newListener) {
    // Set before the base is initialized, so that an override called from there would already find
    // it.
    listener = &newListener;
    PlayGameView::Initialize(newController);
    Object().SetLocalPosition(restPosition);
    // From 0 the first count can only rise, so OnChangeAllowedMove doesn't take it for a move.
    allowedMove = 0;
    gatheredTiles.clear();
    missionGetEffect = {};
    missionHolder->Init();
    newController.SubjectManager().SubscribeSubjects(*this);
    listener->OnInitialize(newController);
    SetMainCharacterContinueState();
}

void CustomPlayGameView::ClearAll() {
    // The callback of calmingDown uses mainCharacterView, so both tweens end before the base
    // clears the view.
    shake.Kill();
    calmingDown.Kill();
    PlayGameView::ClearAll();
    boardBounds->Abandon();
}

void CustomPlayGameView::Describe(Fields& fields) {
    fields.Add("boardBounds", boardBounds)
        .Add("missionHolder", missionHolder)
        .Add("missionRow", missionRow)
        .Add("movesPanel", movesPanel)
        .Add("mainCharacterView", mainCharacterView)
        .Add("topUICanvas", topUICanvas)
        .Add("topUIRoot", topUIRoot);
}

// -- shakes

void CustomPlayGameView::ShakeBoard() {
    Shake(30, 0.4, 25, Ease::OutCirc);
}

void CustomPlayGameView::ShakeBoardTornado() {
    Shake(50, 1.4, 15, Ease::InQuad);
}

void CustomPlayGameView::Shake(float strength, double seconds, int vibrato, Ease ease) {
    // A shake cut off midway leaves the board off its place; without the reset the new one would
    // start from there.
    ResetUIPosition();
    shake = ShakePosition(Object(), strength, seconds, vibrato).SetEase(ease);
}

void CustomPlayGameView::ResetUIPosition() {
    shake.Kill();
    Object().SetLocalPosition(restPosition);
}

// -- what is drawn over what

void CustomPlayGameView::SetTopUILayer(const std::string& layerName) {
    topUICanvas->SetSortingLayer(layerName);
    // The goals are given their layer separately, and must be kept on that of the canvas.
    missionHolder->SetLayerName(layerName);
}

void CustomPlayGameView::SetMainCharaterLayer(const std::string& layerName) {
    mainCharacterView->SetLayer(layerName);
}

void CustomPlayGameView::SetBottomUILayer(bool useRainbow) {
    listener->SetBottomUI(useRainbow);
}

const Theme* CustomPlayGameView::CurrentTheme() const {
    return listener->CurrentTheme();
}

// -- the chef

void CustomPlayGameView::ShowMainCharacterAnimation(std::string_view state) {
    const bool endsSpecial = state == "play_specialEnd";
    // Once the last moves have begun, the special animations are left out, so that they don't
    // replace play_move; other states still pass.
    if (isShowLast3Move && (endsSpecial || state == "play_special")) return;
    // Whatever he does next is not to be cut short.
    calmingDown.Kill();
    mainCharacterView->ShowAnimation(state);
    if (!endsSpecial) return;
    // Goes back to idle after 1.2 seconds, unless another animation is shown first and kills the
    // sequence.
    calmingDown = Sequence().AppendInterval(1.2).SetTarget(Object()).OnComplete(
        [this] { mainCharacterView->ShowAnimation("idle"); });
}

void CustomPlayGameView::SetMainCharacterContinueState() {
    // Cleared so that ShowLast3Move can play its animation again.
    isShowLast3Move = false;
    ShowMainCharacterAnimation("play_idle");
}

// -- the course of the play

void CustomPlayGameView::BeforeGameUpdate() {
    // Speeds first: the views move by them.
    moveStrategies.BeforeGameUpdate(Controller());
    PlayGameView::BeforeGameUpdate();
    for (board::MissionView* goal : MissionViews())
        static_cast<CustomMissionView*>(goal)->FollowBoard();
}

void CustomPlayGameView::OnLoadCompleted() {
    PlayGameView::OnLoadCompleted();
    CalculateDashBound();
    UpdateMissionsScale();
    const float aspectRatio = GetScene().Screen().AspectRatio();
    SetViewScale(aspectRatio);
    SetTopUIScale(aspectRatio);
}

void CustomPlayGameView::CalculateDashBound() {
    boardBounds->Redraw(*this);
}

void CustomPlayGameView::SetViewScale(float aspectRatio) {
    Object().SetLocalScale(Glintberry::GetBoardScale(aspectRatio, Controller().Height()));
}

void CustomPlayGameView::SetTopUIScale(float aspectRatio) {
    // Wide starts at 9:16, which is 0.5625. A ratio of 0.5 gives height 20 and scale 1, and 0.44
    // gives 20 and 0.9. On a wide screen the moves panel and the character also stand 5 further
    // out.
    const bool isWide = aspectRatio >= 0.5625f;
    topUIRoot->SetLocalPosition({0, isWide ? 15.f : 20.f});
    topUIRoot->SetLocalScale(isWide ? 1.05f : aspectRatio >= 0.45f ? 1 : 0.9f);
    movesPanel->Object().SetLocalPosition({isWide ? -251.f : -246.f, 0});
    mainCharacterView->Object().Parent()->SetLocalPosition({isWide ? 229.f : 224.f, 0});
}

void CustomPlayGameView::OnChangeAllowedMove(int newAllowedMove) {
    using enum board::GameStateIndex;
    // Stored before anything else is called, so OnGameEnd reads the new count.
    const int before = std::exchange(allowedMove, newAllowedMove);
    movesPanel->UpdateMoveLeftText(newAllowedMove);
    const board::GameStateIndex state = Controller().GetCurrentStateIndex();
    // Only a drop counts as a move: 10 to 9 does, while 4 to 9 doesn't, nor does the same count
    // again. A drop in one of the three end states isn't taken for the player's.
    if (newAllowedMove < before && state != FAIL && state != SUCCESS && state != BONUS)
        OnPlayerMove(newAllowedMove);
}

void CustomPlayGameView::OnPlayerMove(int movesLeft) {
    listener->OnMove();
    if (movesLeft == 5) ShowLast5Move();
    // Both counts are checked, so a drop from 4 straight to 2 still starts it; the flag keeps 2
    // from starting it again after 3.
    if (movesLeft == 3 || movesLeft == 2) ShowLast3Move();
}

void CustomPlayGameView::ShowLast3Move() {
    if (!std::exchange(isShowLast3Move, true)) ShowMainCharacterAnimation("play_move");
}

void CustomPlayGameView::ShowLast5Move() {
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
    result.missions = GetCurrentMissions();
    // A win comes before an exploded bomb, and running out of moves is what remains when neither
    // holds.
    result.endReason = isWin                                ? GameEndReason::WIN
                       : Controller().DidTimeBombExploded() ? GameEndReason::TIME_BOMB
                                                            : GameEndReason::MOVE;
    result.isForced = isForced;
    result.remainMove = allowedMove;
    listener->OnGameEnd(result);
}

void CustomPlayGameView::OnContinueGame(int addMoveCount) {
    listener->OnContinueGame(addMoveCount);
}

void CustomPlayGameView::OnCombo(int combo) {
    listener->OnCombo(combo);
}

SpriteRef CustomPlayGameView::CreateMaskSprite(int border) const {
    // If the listener has no sprite to give, the base makes the mask.
    const SpriteRef drawn = listener->GetMaskSprite();
    return drawn ? drawn : PlayGameView::CreateMaskSprite(border);
}

Task<> CustomPlayGameView::MoveCamera(board::BoardArea boardArea, bool withAnimation) {
    // The goals finish moving before the camera starts. The area is taken by value, so it lasts
    // through the wait.
    co_await WaitForMissionsToFinishMoving();
    co_await PlayGameView::MoveCamera(boardArea, withAnimation);
}

void CustomPlayGameView::SendEndMoveCamera() {
    PlayGameView::SendEndMoveCamera();
    listener->OnEndMoveCamera();
}

}  // namespace game

/*
 * Draws a coloured cube and plays its end, which takes one of three ways. A cube of a merging
 * group is started by OnMatch and slides, and OnDestroyEntity then waits for the slide; a cube
 * outside such a group bursts without a wait; a cube that flies to a goal leaps there in
 * OnAchieveMission. The state in matchableView decides between the first two, and Prepare clears
 * it for each new use. The sprite depends on the size of the connected group cached on the tile,
 * so it is chosen anew at each update.
 */
#include "game/views/cubes/custom_normal_piece_view.h"

#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "game/board/match/custom_match_conditions.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/glintberry.h"
#include "game/views/goals/mission_move_animator.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

// The colour's value is the index into the letters, so value 2 gives g. A negative value becomes a
// huge index in the cast and fails the size test, as does a value of 6 or more. RANDOM is answered
// before that test.
std::optional<char> ColorLetter(board::ColorIndex color) {
    constexpr std::string_view letters = "rygbpo";
    // The editor's cube of any colour is a grey red one.
    if (color == board::ColorIndex::RANDOM) return letters[0];
    const auto index = static_cast<size_t>(color.Value());
    return color.IsRealColor() && index < letters.size() ? std::optional(letters[index]) : std::nullopt;
}

// Gives only the first part of a sprite name, to which Redraw adds the letter, as in bomb_g. Mind
// that the pictures do not follow the names of the enum: ROCKET is drawn as flyaway and
// FIRECRACKER as rocket.
const char* CustomNormalPieceView::GetBlockSpriteName(int connectedCount) {
    switch (CustomSameMatchCondition::GetBoosterType(connectedCount)) {
        case BoosterType::ROCKET:
            return "flyaway";
        case BoosterType::FIRECRACKER:
            return "rocket";
        case BoosterType::BOMB:
            return "bomb";
        case BoosterType::RAINBOW:
            return "rainbow";
        default:
            return "block";
    }
}

// -- life

void CustomNormalPieceView::Prepare(board::Tile* tile, board::DrawMode) {
    // Without this a reused view would still count as matched: OnMatch would return at once, and
    // its end would be a silent wait instead of a burst.
    matchableView.Reset();
    matchEffect = nullptr;  // it went back with the view, and may be another cube's by now
    Redraw(tile);
}

void CustomNormalPieceView::OnUpdate(board::Tile* tile, board::Entity&, board::Layer) {
    Redraw(tile);
}

void CustomNormalPieceView::Redraw(const board::Tile* tile) {
    const board::ColorIndex color = Entity().GetColor();
    const std::optional<char> letter = ColorLetter(color);
    // For a colour without a letter the sprite, the tint and the treat all stay as they were.
    if (!letter) return;
    const board::TileSet* const group = tile ? tile->CachedColorConnectedTiles() : nullptr;
    // Without a tile, or before a group has been cached, the cube counts as connected to none.
    const int connectedCount = group ? static_cast<int>(group->size()) : 0;
    pieceSprite->SetSprite(fmt::format("{}_{}", GetBlockSpriteName(connectedCount), *letter));
    // White is set explicitly so that a reused view loses the grey of an earlier random cube.
    pieceSprite->SetTint(color == board::ColorIndex::RANDOM ? Color{0.5f, 0.5f, 0.5f} : white);
    const auto* const cube = Entity().As<CustomNormalPiece>();
    goVuzezAriro->SetActive(cube && cube->IsVuzezAriro());
}

// The groups are worked out before the base class does its own part, and only when the move has
// just finished.
void CustomNormalPieceView::AfterGameUpdate(board::PlayGameView& playView, board::TileView& tileView) {
    // Where it has landed, it may have joined others.
    if (MovingState() == board::MovingState::FINISHED)
        CustomPlayGameController::From(playView.Controller()).UpdateColorConnected(tileView.Tile());
    CustomEntityView::AfterGameUpdate(playView, tileView);
}

void CustomNormalPieceView::DestroySelf() {
    // The base class catches what its own teardown throws, so the merge effect is still cleared
    // after a failure.
    CustomEntityView::DestroySelf();
    ClearMatchEffect();
}

// Without a cached group the answer is no. The limit itself counts as large: if it were 5, a group
// of 4 would fly and a group of 5 would not.
bool CustomNormalPieceView::FliesToGoal(const board::Tile& tile) const {
    const board::TileSet* const group = tile.CachedColorConnectedTiles();
    return group &&
           static_cast<int>(group->size()) < CustomSameMatchCondition::GetMinimumViewMatchEventCount();
}

void CustomNormalPieceView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("pieceSprite", pieceSprite).Add("goVuzezAriro", goVuzezAriro);
}

// -- merging

void CustomNormalPieceView::OnMatch(board::PlayGameView& playView, board::Tile& start, board::Tile& end) {
    // This has to come before the tweens are killed. A second call would otherwise stop the
    // running slide, which matchableView starts only once, and would add a second effect.
    if (matchableView.Matched()) return;
    Tweens::KillTarget(Object());
    // A wobble or a pop cut short by the kill may have left the cube tilted or scaled.
    Object().SetLocalAngle(0);
    Object().SetLocalScale(1);
    matchableView.OnMatch(*this, playView, start, end);
    matchEffect = EffectHandler::CreateEffect("MergeBlock", Object(), {});
}

void CustomNormalPieceView::ClearMatchEffect() {
    if (matchEffect) matchEffect->DestroyEffect();
    matchEffect = nullptr;
}

// -- breaking

Task<> CustomNormalPieceView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                    board::HitType hitType) {
    // Only remembered here; the sound in CreateDestroyEffect takes its volume from it.
    SetLastHitType(hitType);
    return {};
}

Task<> CustomNormalPieceView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    goVuzezAriro->SetActive(false);
    if (matchableView.Matched()) {
        // The cube must stay until the slide is over. This way plays no burst and no break sound.
        co_await matchableView.OnHit(*this);
    } else {
        CreateDestroyEffect(playView, ignored);
    }
}

void CustomNormalPieceView::CreateDestroyEffect(board::PlayGameView& playView, board::Ignored ignored) {
    // Changes with each whole second: at 7.4 s it is 7 % 2 + 1 = 2, at 8.1 s it is 1. Cubes that
    // break within the same second share a clip.
    const int variant = static_cast<int>(FrameLoop::Current().Time()) % 2 + 1;
    SFXSoundIntervalHelper::Play(fmt::format("block_match{}", variant),
                                 Glintberry::GetSoundVolume(LastHitType()) * 0.5f);
    // The sound has been asked for by now, so Ignore::Effect leaves out only the burst.
    const std::optional<char> letter = ColorLetter(Entity().GetColor());
    if (ignored.Has(board::Ignore::Effect) || !letter) return;

    SceneObject& parent = playView.EffectParent();
    // Measured in the space of the effects' parent, as is the limit below. With maxY at 8, a cube
    // more than 9 tile heights up gets no burst.
    const Vec3 position = parent.PointFromWorld(Object().WorldPosition());
    // New cubes may be hit on their way, before they have come into sight.
    if (position.y > static_cast<float>(playView.GetBoardArea().maxY + 1) * playView.TileSize().y) return;
    const auto upper = static_cast<char>(*letter - 'a' + 'A');
    EffectHandler* const burst =
        EffectHandler::CreateEffect(fmt::format("Crash_Block_{}", upper), parent, position);
    if (!burst) return;
    if (auto* const handler = burst->Object().Get<NormalPieceEffectHandler>())
        handler->SetActivePiece(CanShowDestroyEffect());
}

// An entity of another class has no goal to fly to here, so its burst shows the piece.
bool CustomNormalPieceView::CanShowDestroyEffect() const {
    const auto* const cube = Entity().As<CustomNormalPiece>();
    return !cube || !cube->MissionAchieved();
}

Task<> CustomNormalPieceView::OnAchieveMission(board::PlayGameView&, Vec3 goalPosition, board::Tile&,
                                               board::Entity*) {
    // It leaps up from the board and is as small as the goal's picture when it arrives.
    const double seconds = GameParametersManager::Instance().missionMoveRandomDuration.min;
    // Replaces the growth from nothing in the base class. With a minimum of 0.8 s the cube swells
    // until 0.2 s, holds, then shrinks from 0.28 s to 0.8 s.
    Sequence leap;
    leap.Insert(0, ScaleTo(Object(), 1.15f, seconds * 0.25).SetEase(Ease::OutQuad));
    leap.Insert(seconds * 0.35, ScaleTo(Object(), 0.8f, seconds * 0.65).SetEase(Ease::InOutSine));
    // Only the flight is awaited; the scaling runs beside it.
    co_await MissionMoveAnimator::MoveOnly(goalPosition, Object());
}

void NormalPieceEffectHandler::Describe(Fields& fields) {
    fields.Add("pieceObject", pieceObject);
}

}  // namespace game

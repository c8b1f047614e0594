/*
 * Picks the best move after the board has waited more than five seconds and animates its pieces in
 * an endless loop. UpdateTimer leads to ShowHint, which asks the controller for a move, lets
 * CreateTweens find the piece views, and adds one more effect between the tiles of a merge.
 * Animate notes the pose of a piece beside its tween, and Reset needs that note to undo
 * everything. Reset therefore has to run before the pieces are moved by anything else.
 */
#include "game/play/hints/swap_hint_timer.h"

#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/match_interaction.h"
#include "board/model/rules/merge_condition.h"
#include "board/view/entity_view.h"
#include "board/view/play_game_view.h"
#include "board/view/tile_view.h"
#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/play/play_page.h"
#include "resources/pool/pool.h"

namespace game {

using namespace engine;

// Any other direction gives a zero vector: the moving piece then stays in place, but still grows
// and glows.
static Vec3 HintDirection(const board::IInteraction& interaction) {
    switch (board::InteractionHelper::GetInputDirection(interaction)) {
        case board::Direction::UP:
            return {0, 1, 0};
        case board::Direction::DOWN:
            return {0, -1, 0};
        case board::Direction::LEFT:
            return {-1, 0, 0};
        case board::Direction::RIGHT:
            return {1, 0, 0};
        default:
            return {};
    }
}

// A tap takes its whole group, also where the rule that it meets counts fewer.
static std::span<board::Tile* const> HintedTiles(const board::IInteraction& interaction) {
    const std::span<board::Tile* const> touched = interaction.InputTiles();
    // Only a single touched tile can mean a tap. Its group may be null, and then the targets of
    // the interaction are used. The returned span owns nothing, so it is for use at once.
    const board::TileSet* const group =
        touched.size() == 1 ? touched[0]->CachedColorConnectedTiles() : nullptr;
    const bool isMatch = dynamic_cast<const board::MatchInteraction*>(&interaction) != nullptr;
    return group && isMatch ? std::span<board::Tile* const>(*group) : interaction.TargetTiles();
}

// A pooled glow can still carry the place and opacity of its last use, so both are set anew before
// it is faded in.
static SpriteDrawer& GetGlowEffect(SceneObject& piece) {
    SpriteDrawer& glow = *resources::Pool::GetItem<SpriteDrawer>("GlowEffect", &piece);
    glow.Object().ResetPlace();
    glow.Object().SetLocalPosition({0, 0, -1});
    glow.SetOpacity(0);
    return glow;
}

void SwapHintTimer::Reset() {
    // The list is emptied first, so a second Reset finds nothing to undo. Each tween is killed
    // before the pose is written back, or its next step would overwrite it. A piece that has gone
    // in the meantime has an empty handle and is skipped, but its glow is still handed back if
    // there is one.
    for (TweenInfo& info : std::exchange(tweens, {})) {
        info.tween.Kill();
        if (info.glowEffect) resources::Pool::Abandon(*info.glowEffect);
        if (!info.transform) continue;
        info.transform->SetLocalScale(info.originScale);
        info.transform->SetLocalPosition(info.originLocalPos);
        info.transform->SetLocalAngles(info.originRotation);
    }
    specialHintEffect.reset();
    showHint = false;
    elapsedTime = 0;
}

void SwapHintTimer::UpdateTimer(board::PlayGameController& controller, board::PlayGameView& view) {
    // A shown hint stays until Reset, so there is one for each wait. Time does not count while the
    // solver runs. If no move is found, showHint stays false and the time stays above five, so the
    // next waiting frame asks again.
    if (!showHint && !PlayPage::IsProcessingSolver() && HasWaited(controller, 5)) ShowHint(controller, view);
}

void SwapHintTimer::ShowHint(board::PlayGameController& controller, const board::PlayGameView& view) {
    const board::InteractionPtr best = controller.GetBestInteraction();
    if (!best) return;
    CreateTweens(*best, view);
    if (dynamic_cast<const board::MergeCondition*>(&*best)) CreateMergeEffect(best->TargetTiles(), view);
    showHint = true;
}

void SwapHintTimer::CreateTweens(const board::IInteraction& interaction, const board::PlayGameView& view) {
    const std::span<board::Tile* const> tiles = HintedTiles(interaction);
    // The last tile is the one that moves, the others only turn. Tiles without a view or a piece
    // are passed over, and with no tiles at all back() is not reached.
    for (const board::Tile* tile : tiles) {
        const board::TileView* const tileView = view.GetTileView(*tile);
        const board::EntityView* const piece =
            tileView ? tileView->GetEntityView(board::Layer::PIECE) : nullptr;
        if (piece)
            Animate(piece->Object(), tile == tiles.back() ? Role::Moving : Role::Other,
                    HintDirection(interaction));
    }
}

void SwapHintTimer::Animate(SceneObject& piece, Role role, Vec3 direction) {
    const GameParametersManager& tuning = GameParametersManager::Instance();
    const double seconds = tuning.hintAnimDuration;
    const Easing curve(GetAnimationCurve(role));
    SpriteDrawer& glow = GetGlowEffect(piece);
    Tween motion = role == Role::Moving
                       ? MoveLocalBy(piece, direction * (tuning.hintMoveDistance * worldUnit), seconds)
                       : RotateBy(piece, tuning.hintRotationMax, seconds);
    // The parts end together: the scale takes half the time out and half back, while motion and
    // glow follow the curve for the whole of it. The loop has no end of its own; Reset kills it.
    Sequence sequence;
    sequence.Append(motion.SetEase(curve))
        .Join(ScaleTo(piece, tuning.hintScaleMax, seconds / 2).SetLoops(2, LoopType::Yoyo))
        .Join(FadeTo(glow, tuning.hintShineMax, seconds).SetEase(curve))
        .SetLoops(endlessly, LoopType::Yoyo)
        .SetTarget(piece);
    // The pose has to be taken here, before the sequence has moved the piece, since Reset restores
    // exactly these values.
    tweens.push_back(
        {sequence, piece, piece.LocalScale(), piece.LocalPosition(), piece.LocalAngles(), glow.Object()});
}

// Out, two bounces at the far end, and back. The others set out slowly.
Curve SwapHintTimer::GetAnimationCurve(Role role) {
    // Take a duration of 1, a bounce duration of 0.1 and a bounce distance of 0.2. The moving
    // piece is at 0.8 at time 0.4, at 1 at 0.45, at 0.8 at 0.5, and mirrors that on the way back.
    // The others have a ramp of 0.2, so they are only at 0.1 at time 0.3. The keys stay in order
    // only while the ramp is below 0.5, so the bounce plus 0.1 must be less than half the
    // duration.
    const GameParametersManager& tuning = GameParametersManager::Instance();
    const double whole = tuning.hintAnimDuration;
    const double bounce = tuning.hintMoveBounceDuration / whole;
    const double dip = 1 - tuning.hintMoveBounceDistance;
    const double ramp = role == Role::Moving ? bounce : bounce + 0.1 / whole;
    const double rampValue = role == Role::Moving ? dip : 0.1;
    const double slope = 0.5 * whole;
    return Curve({{0, 0},
                  {0.5 - ramp, rampValue, slope, slope},
                  {0.5 - bounce / 2, 1},
                  {0.5, dip},
                  {0.5 + bounce / 2, 1},
                  {0.5 + ramp, rampValue, -slope, -slope},
                  {1, 0}});
}

void SwapHintTimer::CreateMergeEffect(std::span<board::Tile* const> tiles, const board::PlayGameView& view) {
    // The angle below compares the first two tiles, so fewer than two give no effect.
    if (tiles.size() < 2) return;
    // Each tile adds its share of the average: two tiles at x 1 and 2 give 0.5 + 1 = 1.5.
    Vec3 middle;
    for (const board::Tile* tile : tiles)
        middle = middle + view.GetTilePosition(*tile) * (1.f / static_cast<float>(tiles.size()));
    // An equal X means that the tiles stand in one column, and the effect keeps its upright pose;
    // otherwise it is turned by a quarter.
    const float angle = tiles[0]->X() == tiles[1]->X() ? 0 : 90;
    specialHintEffect.emplace(
        EffectHandler::CreateEffect("SpecialHint", view.EffectParent(), middle, {0, 0, angle}));
}

}  // namespace game

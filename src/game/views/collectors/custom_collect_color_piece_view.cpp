/*
 * Draws a machine that holds one jar for each colour still to be collected, and the flight of a
 * jar to its goal. The slots are filled without gaps from the piece's remaining colours, in
 * Prepare, on updates and a moment after each hit that leaves some. The flight uses
 * `spriteMission` and moves the whole view, so it belongs to a view that isn't the one standing on
 * the board.
 */
#include "game/views/collectors/custom_collect_color_piece_view.h"

#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "game/board/pieces/collectors/custom_collect_color_piece.h"
#include "game/board/setup/custom_color_index.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/views/cubes/custom_normal_piece_view.h"
#include "game/views/goals/mission_move_animator.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

static constexpr const char* jarOfAnyColor = "jellybean_rainbow";

const CustomCollectColorPiece& CustomCollectColorPieceView::Piece() const {
    // The cast is unchecked, so the entity must be a CustomCollectColorPiece.
    return static_cast<const CustomCollectColorPiece&>(Entity());
}

// -- looks

void CustomCollectColorPieceView::Prepare(board::Tile*, board::DrawMode) {
    SetPivot(GoGame());
    PlaceOverRect(GoGame());
    // A flight leaves this jar with another sprite and scale, so a view used again has to start
    // afresh.
    spriteMission->Object().ResetPlace();
    spriteMission->SetSprite(jarOfAnyColor);
    if (IsInMission()) return;
    // A level may give it more durability than colours; any direct hit takes those jars.
    for (SpriteDrawer* slot : sprites)
        slot->SetSprite(jarOfAnyColor);
    SetColors();
    // The durability picks the resting pose and is kept between 0 and the number of slots, the
    // range that the lookup covers.
    animator->Play(AnimatorConstant::NumDict.at(NearestDrawn("durability", Durability(), 0, SlotCount())));
}

void CustomCollectColorPieceView::OnUpdate(board::Tile* tile, board::Entity& entity,
                                           board::Layer visibleMaxLayer) {
    CustomEntityView::OnUpdate(tile, entity, visibleMaxLayer);
    SetColors();
}

std::string CustomCollectColorPieceView::JarName(int color) const {
    // Held between red and orange, so that there's a letter to read below.
    const int drawn =
        NearestDrawn("colour", color, CustomColorIndex::RED.Value(), CustomColorIndex::ORANGE.Value());
    return fmt::format("jellybean_{}", *ColorLetter(board::ColorIndex{drawn}));
}

void CustomCollectColorPieceView::SetColors() {
    auto slot = sprites.begin();
    // A slot is used up only by a colour that's still there. If red and blue are left and the
    // green between them is gone, red takes the first slot and blue the second. Slots beyond the
    // last colour keep their sprite, and colours beyond the last slot aren't drawn.
    for (size_t i = 0; i < Piece().Colors().size() && slot != sprites.end(); ++i) {
        if (Piece().Colors()[i]) (*slot++)->SetSprite(JarName(Piece().ColorIndices().at(i)));
    }
}

// -- hits

Task<> CustomCollectColorPieceView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                          board::HitType hitType) {
    SetLastHitType(hitType);
    const int left = Durability();
    // `left` is the count after the hit, so the animation is the one for the count before it: with
    // 2 left, entry 3 plays. Counts beyond the slots play none.
    if (left >= 0 && left < SlotCount()) animator->Play(AnimatorConstant::NumHitDict.at(left + 1));
    PlayHitSound("jellybean_show");
    if (left != 0) {
        PlayHitSound("jellybean_lever");
        // Runs on its own, so the hit counts as finished at once and the board doesn't wait for
        // the jars to be sorted.
        Start(SortColorAsync());
    }
    return {};
}

Task<> CustomCollectColorPieceView::SortColorAsync() {
    co_await Delay(0.165);
    // The colours are read after the wait, so when two hits come close together both redraws show
    // the latest state.
    SetColors();
}

Task<> CustomCollectColorPieceView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    if (ignored.Has(board::Ignore::Effect)) return {};
    PlayHitSound("jellybean_break");
    CreateEffectAt(playView, "CrashCollectColor", GoGame());
    return {};
}

// -- the flight of a jar

// From this view's own hidden machine: the one on the board is gone with its last colour.
Vec3 CustomCollectColorPieceView::GetMissionStartPosition(board::PlayGameView& playView,
                                                          const board::Tile& hitTile) {
    // The piece's own place comes first; the tile that was hit only stands in when the board has
    // no tile there.
    const board::Tile* const origin = playView.Controller().GetTile(Piece().X(), Piece().Y());
    if (const board::TileView* const tileView = playView.GetTileView(origin ? *origin : hitTile))
        Object().SetWorldPosition(tileView->Object().WorldPosition());
    // Read after the view has been moved, as the bottom moves with it.
    return tsBottom->WorldPosition();
}

Task<> CustomCollectColorPieceView::OnAchieveMission(board::PlayGameView& playView, Vec3 goalPosition,
                                                     board::Tile& tile, board::Entity*) {
    // Before anything is awaited: the next hit takes another colour.
    if (Piece().RemoveIndex() >= 0) spriteMission->SetSprite(JarName(Piece().RemoveColorIndex()));
    // The last flight ended at 0.75. The scale must be back at 1 before the start is measured,
    // because the bottom's place depends on it.
    Object().SetLocalScale(1);
    const Vec3 start = GetMissionStartPosition(playView, tile);
    Object().SetWorldPosition(start);
    SceneObject& jar = spriteMission->Object();
    jar.SetLocalScale(0.3f);

    const auto [goal, firstBend, secondBend] = MissionMoveAnimator::GetMovePath(start, goalPosition.Flat());
    // The jar pops up to full size by 0.2 s and settles at 0.7 by 0.5 s, while the view rises by
    // 180 until 0.3 s. From 0.6 s it follows the curve and arrives at 1.4 s, growing to 1.3 on the
    // way and shrinking from 1.2 s on, so the whole takes 1.5 s.
    Sequence flight;
    // The target height is worked out here from the current position, so the view must already
    // stand at `start`.
    flight.Insert(0, MoveLocal(Object(), Axis::Y, Object().LocalPosition().y + 180, 0.3));
    flight.Insert(0, ScaleTo(jar, 1, 0.2));
    flight.Insert(0.2, ScaleTo(jar, 0.7f, 0.3));
    flight.Insert(0.6, CurveWorld(Object(), firstBend, secondBend, goal, 0.8)
                           .SetEase(MissionMoveAnimator::GetAnimationCurve()));
    flight.Insert(0.6, ScaleTo(Object(), 1.3f, 0.3).SetEase(Ease::OutSine));
    flight.Insert(1.2, ScaleTo(Object(), 0.75f, 0.3).SetEase(Ease::InSine));
    co_await flight;
}

void CustomCollectColorPieceView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("sprites", sprites)
        .Add("tsBottom", tsBottom)
        .Add("spriteMission", spriteMission)
        .Add("animator", animator);
}

}  // namespace game

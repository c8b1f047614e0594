/*
 * Draws the cake, its exit and the showcase that breaks stage by stage. The cake waits briefly on
 * a hit and, once its mission is achieved, flies to the goal from its tile. The exit works out its
 * direction once, in Prepare, and takes its place and angle from a table. The showcase sets its
 * picture from the durability in Prepare; after that each hit derives a stage from what is left,
 * and that stage picks the sound, the effect and the animation.
 */
#include "game/views/treasure/treasure_views.h"

#include "board/entities/paths/treasure.h"
#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/goals/mission_move_animator.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

struct ExitDrawInfo {
    board::Direction direction;
    Vec2 localPosition;
    float localRotation;
};

// One row for each side: 60 units out from the middle, and the angle that turns the painted exit
// that way, such as 90 for right. The row for down has to stay first, since Prepare falls back on
// it.
constexpr std::array<ExitDrawInfo, 4> exitDrawInfos{{
    {board::Direction::DOWN, {0, -60}, 0},
    {board::Direction::UP, {0, 60}, -180},
    {board::Direction::LEFT, {-60, 0}, -90},
    {board::Direction::RIGHT, {60, 0}, 90},
}};

// Painted, an exit points down. One that its level has not turned otherwise is turned to where the tile's
// pieces fall.
board::Direction DirectionOf(const board::TreasureGoal& exit, const board::Tile* tile) {
    using enum board::Direction;
    // DOWN stands for "not turned", so an exit set to DOWN on a tile whose pieces fall left points
    // left. Without a tile or a drop direction the exit's own direction holds.
    if (!tile || exit.Direction() != DOWN || tile->DropDirections().empty()) return exit.Direction();
    // Only the first drop direction counts.
    const board::Direction fall = *tile->DropDirections().begin();
    const board::Coordinate step = board::DIRECTION_OFFSETS[static_cast<size_t>(fall)];
    // Rows grow upwards here. The row is asked first, so a slanting fall of row -1 and column 1
    // gives DOWN, and the column matters only for a level one.
    if (step.Row != 0) return step.Row > 0 ? UP : DOWN;
    return step.Column > 0 ? RIGHT : LEFT;
}

// Stages run from 5 for the whole showcase down to 1 for the last hit.
constexpr int showcaseStages = 5;
constexpr int stageThatLosesTheGlass = 3;

}  // namespace

// -- cake

void CustomTreasurePieceView::Prepare(board::Tile*, board::DrawMode) {
    animator->Play(AnimatorConstant::Idle);
}

Task<> CustomTreasurePieceView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                      board::HitType hitType) {
    SetLastHitType(hitType);
    co_await Delay(0.2);
}

Task<> CustomTreasurePieceView::OnAchieveMission(board::PlayGameView& playView, Vec3 goalPosition,
                                                 board::Tile& tile, board::Entity*) {
    SFXSoundIntervalHelper::Play("sinker");
    animator->Play("bounce");
    // The flight sets out from the tile if it has a view, otherwise from where the cake happens to
    // be.
    if (const board::TileView* const tileView = playView.GetTileView(tile))
        Object().SetWorldPosition(tileView->Object().WorldPosition());
    co_await MissionMoveAnimator::MoveOnly(goalPosition, Object(), 1.5);
}

void CustomTreasurePieceView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("animator", animator);
}

// -- exit

void CustomTreasureGoalView::Prepare(board::Tile* tile, board::DrawMode mode) {
    const board::Direction direction = DirectionOf(static_cast<const board::TreasureGoal&>(Entity()), tile);
    const auto found = std::ranges::find(exitDrawInfos, direction, &ExitDrawInfo::direction);
    // A direction that isn't in the table is drawn as down.
    const ExitDrawInfo& info = found != exitDrawInfos.end() ? *found : exitDrawInfos.front();
    // While it is being placed in the editor, the exit sits in the middle instead of beside the
    // tile, but it is still turned.
    center->SetLocalPosition(mode == board::DrawMode::EDITOR_FOR_PLACEMENT ? Vec2() : info.localPosition);
    center->SetLocalAngle(info.localRotation);
    animator->Play(AnimatorConstant::On);
}

void CustomTreasureGoalView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("center", center).Add("animator", animator);
}

// -- showcase

void CustomDestroyWithSpreadTreasurePieceView::Prepare(board::Tile*, board::DrawMode) {
    SetPivot(GoGame());
    PlaceOverRect(GoGame());
    Redraw(Durability());
}

void CustomDestroyWithSpreadTreasurePieceView::Redraw(int durability) {
    animator->Play(AnimatorConstant::NumDict.at(NearestDrawn("durability", durability, 0, showcaseStages)));
}

Task<> CustomDestroyWithSpreadTreasurePieceView::OnHit(board::PlayGameView& playView, board::Tile&,
                                                       board::Entity&, board::HitType hitType) {
    SetLastHitType(hitType);
    const int left = Durability();
    // The durability already lacks this hit, so adding 1 gives the stage that was struck: 4 left
    // means stage 5, 2 left stage 3, 0 left stage 1. With 7 left, 8 is cut to 5.
    const int stage = std::clamp(left + 1, 1, showcaseStages);
    PlayHitSound(fmt::format("cake_showcase{}", stage));
    if (stage == stageThatLosesTheGlass) {
        // Started on its own, so that the hit doesn't wait for the delayed burst.
        Start(ShowEffectAsync(playView));
    } else {
        CreateEffectAt(playView, fmt::format("CrashDestroyWithSpreadTreasure{:02}", stage), GoGame());
    }
    // The last hit hides the showcase, after its effect was created at its place. With 5 or more
    // left it still looks whole, so there is sound and effect but no hit animation.
    if (left <= 0) {
        GoGame().SetActive(false);
    } else if (left < showcaseStages) {
        animator->Play(AnimatorConstant::NumHitDict.at(stage));
    }
    return {};
}

// The glass trembles before it bursts.
Task<> CustomDestroyWithSpreadTreasurePieceView::ShowEffectAsync(board::PlayGameView& playView) {
    co_await Delay(0.33);
    CreateEffectAt(playView, "CrashDestroyWithSpreadTreasure03", GoGame());
}

void CustomDestroyWithSpreadTreasurePieceView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("animator", animator);
}

}  // namespace game

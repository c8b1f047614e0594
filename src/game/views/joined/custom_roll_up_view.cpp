/*
 * Draws one part of a strip with a sprite, an offset and a turn chosen from the part's type and
 * its input and output sides. Prepare, OnUpdate and the end of OnHit go through Redraw, which sets
 * the look anew from the entity. A hit makes the part slide and goes on to the neighbour on the
 * input side, so that the strip moves together. The flag isPassingHitOn stops a hit that comes
 * back to where it started.
 */
#include "game/views/joined/custom_roll_up_view.h"

#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/pieces/blockers/custom_roll_up.h"
#include "game/board/setup/custom_game_initializer.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using board::Direction;
using board::PathType;

// Fields left out at a call keep these defaults, so a look without its own offset, scale or
// controller undoes what the last one set.
struct CustomRollUpView::DrawInfo {
    const char* spriteName;
    float x = 0;
    float scaleX = 1;
    bool hasController = false;
};

const CustomRollUp& CustomRollUpView::RollUp() const {
    return static_cast<const CustomRollUp&>(Entity());
}

// -- looks

void CustomRollUpView::Prepare(board::Tile* tile, board::DrawMode mode) {
    // In the game the depth grows by 0.01 a column: -0.1 in column 0, -0.05 in column 5.
    if (mode == board::DrawMode::GAME && tile)
        goController->SetLocalPosition({-10, 0, static_cast<float>(tile->X()) * 0.01f - 0.1f});
    ShowIconInPalette();
    Redraw();
}

void CustomRollUpView::OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) {
    CustomEntityView::OnUpdate(tile, entity, visibleMaxLayer);
    Redraw();
}

void CustomRollUpView::Redraw() {
    // Comes before the returns below, so that the offset left by a slide is undone on every path.
    tsRoot->ResetPlace();
    if (!GoGame().IsActive()) return;
    const Direction input = RollUp().Input(), output = RollUp().Output();
    if (!board::IsDirection(input) || !board::IsDirection(output)) return SetSprite({"TapeJelly_m"});

    switch (RollUp().Type()) {
        case PathType::SINGLE:
            SetSprite({.spriteName = "TapeJelly_end", .x = 23, .hasController = true});
            break;
        case PathType::BEGIN:
            SetSprite({.spriteName = "TapeJelly_begin", .x = 23, .hasController = true});
            break;
        case PathType::MIDDLE:
            SetSprite({.spriteName = "TapeJelly_middle", .x = -0.5f, .scaleX = 0.76f});
            break;
        default:
            SetSprite({.spriteName = "TapeJelly_single", .scaleX = 0.9f});
    }
    SetMirror(*tsRoot, input, output, 1, 1);
    // A tile is taller than wide.
    const auto isUpright = [](Direction side) { return side == Direction::UP || side == Direction::DOWN; };
    // This replaces the scale outright. No mirroring is lost, as RIGHT to LEFT is the one row of
    // GetMirrorDirections with a -1, and it never gets here.
    if (isUpright(input) || isUpright(output)) tsRoot->SetLocalScale({1.055f, 0.9f, 1});
}

void CustomRollUpView::SetSprite(const DrawInfo& part) {
    sprite->SetSprite(part.spriteName);
    sprite->Object().SetLocalPosition({part.x, 0});
    sprite->Object().SetLocalScale({part.scaleX, 1, 1});
    goController->SetActive(part.hasController);
}

board::MirrorTable CustomRollUpView::GetMirrorDirections() const {
    using enum Direction;
    return {{{RIGHT, LEFT}, {1, -1, 180}},
            {{LEFT, RIGHT}, {1, 1, 0}},
            {{UP, DOWN}, {1, 1, -90}},
            {{DOWN, UP}, {1, 1, 90}}};
}

// -- hits

Vec3 CustomRollUpView::GetLocalPositionByDirection(Direction direction) {
    if (!board::IsOrthogonal(direction)) {
        foundation::Debugger::Warning(
            fmt::format("A roll-up can't slide in direction {}", static_cast<int>(direction)));
        return {};
    }
    board::Coordinate step;
    step.Move(direction);
    return {static_cast<float>(step.Column) * CustomGameInitializer::tileWidth,
            static_cast<float>(step.Row) * CustomGameInitializer::tileHeight, 1};
}

Task<> CustomRollUpView::OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity&,
                               board::HitType hitType) {
    // The hit has come round a ring.
    if (isPassingHitOn) co_return;
    SetLastHitType(hitType);
    PlayHitSound("rolljelly");
    slide.Kill();
    // The sprite goes from its x of 23 to 0 in 0.1 and waits 0.1 more, which adds up to the
    // HitDelay of 0.2 in which the other parts slide.
    if (RollUp().Type() == PathType::SINGLE || RollUp().Type() == PathType::BEGIN) {
        slide = MoveLocal(sprite->Object(), {}, 0.1);
        co_await Tween(slide);
        co_await Delay(0.1);
    } else {
        // The slide starts before the hit is passed on, so both run at once. The copy is what gets
        // awaited, as a further hit may put another tween in slide meanwhile.
        const Tween own = slide = MoveLocal(*tsRoot, GetLocalPositionByDirection(RollUp().Input()), HitDelay);
        co_await PassHitOn(playView, tile, hitType);
        co_await own;
    }
    Redraw();
}

Task<> CustomRollUpView::PassHitOn(board::PlayGameView& playView, const board::Tile& tile,
                                   board::HitType hitType) {
    board::Tile* const previousTile = tile.Neighbor(RollUp().Input());
    board::Entity* const previous = previousTile ? previousTile->GetEntity(Entity().Layer()) : nullptr;
    if (!previous) return {};
    // All parts begin within this call.
    isPassingHitOn = true;
    // In a ring this call comes back to OnHit of this same view, which returns at once on the
    // flag. The flag is dropped before the task is awaited, so that a new hit during the slide
    // still counts.
    Task<> upstream = playView.OnHitEntity(*previousTile, *previous, hitType);
    isPassingHitOn = false;
    return upstream;
}

void CustomRollUpView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("tsRoot", tsRoot).Add("goController", goController).Add("sprite", sprite);
}

}  // namespace game

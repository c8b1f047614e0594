/*
 * Moves a view along a queue of legs, measured from the middle of the tile it now hangs under.
 * Move, MoveWithDirection and Conveyor fill the queue. BeforeGameUpdate spends each frame's
 * distance on it and, when it is used up, sets FINISHED, which AfterGameUpdate turns into rest. A
 * jump between belts also needs a copy of the view, which leaves the old belt while the view
 * itself enters the new one.
 */
#include "board/view/move/speed_entity_move_strategy.h"

#include "board/view/move/entity_move_utility.h"
#include "board/view/play_game_view.h"
#include "board/view/utility/material_cache_manager.h"
#include "board/view/view_factory.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <cmath>

namespace board {

using engine::Vec2;

namespace {

Vec2 FallOf(const Tile& tile) {
    // The first direction in the set decides; a tile without one falls straight down.
    const Directions& falls = tile.DropDirections();
    return EntityMoveUtility::GetOutDirection(falls.empty() ? Direction::DOWN : *falls.begin());
}

Vec2 RiseOf(const Tile& tile) {
    const Directions& rises = tile.RiseDirections();
    return rises.empty() ? -FallOf(tile) : EntityMoveUtility::GetOutDirection(*rises.begin());
}

// The piece is looked for on the end tile, so the model must have moved it there before Move is
// called.
bool IsClimb(const PlayGameView& playView, const Tile& end) {
    return playView.Controller().GetCurrentStateIndex() == GameStateIndex::AFTER_PLAY &&
           end.HasEntity(EntityIndex::CLIMBER_PIECE);
}

bool IsLinkedTile(const Tile& start, const Tile& end) {
    // Needs a conveyor on the start tile; the caller tests that first.
    return start.Neighbor(start.Conveyor()->Output()) == &end;
}

// How far it is from there until one of the coordinates that change has become 0.
float DistanceToMiddle(Vec2 from, Vec2 direction) {
    if (direction == Vec2()) return 0;
    // A coordinate that does not change counts as infinitely far, so the minimum ignores it. From
    // (-1,0) along (1,0) this gives 1; heading away from the middle gives 0.
    const auto along = [](float place, float step) { return step == 0 ? HUGE_VALF : -place / step; };
    return std::max(0.f, std::min(along(from.x, direction.x), along(from.y, direction.y)));
}

}  // namespace

void SpeedEntityMoveStrategy::OnCreate(EntityView& newParent, Tile*) {
    parent = &newParent;
    state = MovingState::READY;
}

void SpeedEntityMoveStrategy::OnDestroy() {
    state = MovingState::DESTROYED;
    path.clear();
    travelled = 0;
    portalInView.reset();
}

engine::Task<> SpeedEntityMoveStrategy::Move(PlayGameView& playView, Tile& start, Tile& end,
                                             board::MovingReason newReason) {
    // Comes before any leg is added, because an empty path tells it that the piece was at rest.
    SetOut(newReason);
    // A piece may also leave a portal's tile sideways, or be swapped away from it.
    if (start.ExitPortal() && end.EntrancePortal() && IsClimb(playView, end)) {
        // A climb takes the portal backwards, in at the exit and out at the entrance, hence the
        // rise directions.
        AddPassage(playView, start, end, RiseOf(start), RiseOf(end));
    } else if (start.EntrancePortal() && end.ExitPortal()) {
        AddPassage(playView, start, end, FallOf(start), FallOf(end));
    } else {
        AddLeg(playView, start, end);
    }
    return {};
}

engine::Task<> SpeedEntityMoveStrategy::MoveWithDirection(Vec2 direction, board::MovingReason newReason) {
    SetOut(newReason);
    const Vec2 from = parent->Object().LocalPosition().Flat();
    outDirection = engine::Vec3(direction).Normalized().Flat();
    // Replaces the legs still open instead of adding to them.
    path.assign(1, {from, from + outDirection * DistanceToMiddle(from, outDirection)});
    travelled = 0;
    return {};
}

engine::Task<> SpeedEntityMoveStrategy::Conveyor(PlayGameView& playView, Tile& start, Tile& end) {
    // A belt ride starts from 0 and speeds up; SetOut would give it the starting speed of a fall.
    speed = 0;
    reason = MovingReason::CONVEYOR;
    if (!start.Conveyor() || !end.Conveyor() || IsLinkedTile(start, end)) {
        AddLeg(playView, start, end);
    } else {
        JumpToBelt(playView, EntityMoveUtility::GetOutDirection(start.Conveyor()->Output()),
                   EntityMoveUtility::GetInDirection(end.Conveyor()->Input()));
    }
    return {};
}

// FINISHED counts as still falling: the path is empty then, but a step added before
// AfterGameUpdate goes on at the speed reached.
void SpeedEntityMoveStrategy::SetOut(board::MovingReason newReason) {
    // One that still falls keeps its speed.
    if (path.empty() && state != MovingState::FINISHED) speed = speeds.startDropSpeed;
    if (newReason == MovingReason::SWAP) speed = speeds.swapSpeed;
    reason = newReason;
}

Vec2 SpeedEntityMoveStrategy::ShiftTo(PlayGameView& playView, const Tile& start, const Tile& end) {
    const Vec2 shift = (playView.GetTilePosition(start) - playView.GetTilePosition(end)).Flat();
    // The open legs were measured from the start tile. If that lies 1 above the end tile, its
    // middle (0,0) becomes (0,1), and the next leg begins there.
    for (Leg& leg : path) {
        leg.from += shift;
        leg.to += shift;
    }
    return path.empty() ? parent->Object().LocalPosition().Flat() : path.back().to;
}

void SpeedEntityMoveStrategy::AddLeg(PlayGameView& playView, const Tile& start, const Tile& end) {
    const Vec2 from = ShiftTo(playView, start, end);
    path.push_back({from, {}});
    // A straight step keeps its material; for a diagonal one, Arrive sets it back.
    if (start.X() == end.X() || start.Y() == end.Y()) return;
    isDiagonal = true;
    parent->SetMaterial(MaskMaterial::diagonal);
}

void SpeedEntityMoveStrategy::AddPassage(PlayGameView& playView, const Tile& start, const Tile& end, Vec2 out,
                                         Vec2 in) {
    const Vec2 from = ShiftTo(playView, start, end);
    const Vec2 tileSize = playView.TileSize();
    // The legs do not join: the first runs a whole tile out, the second begins half a tile before
    // the middle of the end tile. Falling into a tile of height 1, that is from (0,0.5) to (0,0).
    path.push_back({from, from + out * tileSize, MovingState::PORTAL_IN});
    path.push_back({-in * tileSize * 0.5f, {}, MovingState::PORTAL_OUT});
}

void SpeedEntityMoveStrategy::JumpToBelt(PlayGameView& playView, Vec2 out, Vec2 in) {
    engine::SceneObject& object = parent->Object();
    // The copy takes over the view's parent and place, so it must be set up before the view jumps.
    portalInView.emplace(&ViewFactory::CreateEntityView(nullptr, parent->Entity(), DrawMode::GAME));
    portalInDirection = out;
    (*portalInView)->Object().SetParent(*object.Parent());
    (*portalInView)->Object().SetLocalPosition(object.LocalPosition());

    path.assign(1, {-in * playView.TileSize(), {}, MovingState::CONVEYOR_PORTAL});
    travelled = 0;
    // Done at once, or view and copy would share one place until the next step.
    object.SetLocalPosition({path.front().from, object.LocalPosition().z});
}

float SpeedEntityMoveStrategy::RemainingDistance() const {
    // Legs of 1 and 1 with 0.25 travelled leave 1.75. The gap between two legs of a passage does
    // not count.
    float distance = -travelled;
    for (const Leg& leg : path)
        distance += (leg.to - leg.from).Length();
    return std::max(distance, 0.f);
}

void SpeedEntityMoveStrategy::Accelerate(float seconds) {
    // A swap keeps its speed throughout.
    if (reason == MovingReason::SWAP) return;
    speed = std::min(speeds.endDropSpeed, speed + seconds * speeds.dropAcceleration);
}

void SpeedEntityMoveStrategy::BeforeGameUpdate(PlayGameView& playView, TileView& tileView) {
    if (!IsMoving()) return;
    const auto seconds = static_cast<float>(engine::FrameLoop::Current().DeltaTime());
    Accelerate(seconds);
    // LimitStep may cut the step, down to 0, for example to stay behind the piece below.
    Advance(LimitStep(playView, tileView, speed * seconds));
}

void SpeedEntityMoveStrategy::Advance(float distance) {
    engine::SceneObject& object = parent->Object();
    const float z = object.LocalPosition().z;
    travelled += distance;
    if (portalInView && *portalInView) {
        engine::SceneObject& copy = (*portalInView)->Object();
        copy.SetLocalPosition(copy.LocalPosition() + engine::Vec3(portalInDirection * distance));
    }
    while (!path.empty()) {
        // A copy, since the leg is erased before its state is read again.
        const Leg leg = path.front();
        const float length = (leg.to - leg.from).Length();
        // A leg without length keeps the old direction and is dropped below, so nothing is divided
        // by 0.
        if (length > 0) outDirection = (leg.to - leg.from) / length;
        if (travelled < length) {
            object.SetLocalPosition({leg.from + outDirection * travelled, z});
            // It shrinks on its way into a passage and grows on its way out.
            const float part = travelled / length;
            if (leg.state == MovingState::PORTAL_IN) object.SetLocalScale(1 - part);
            if (leg.state == MovingState::PORTAL_OUT) object.SetLocalScale(part);
            return;
        }
        // What is left over goes into the next leg: 1.3 travelled on a leg of 1 starts the next
        // one at 0.3.
        travelled -= length;
        path.erase(path.begin());
        // The last part drawn was below 1, so the full size has to be set here.
        if (leg.state == MovingState::PORTAL_OUT) object.SetLocalScale(1);
        if (leg.state == MovingState::CONVEYOR_PORTAL) {
            foundation::Debugger::Verbose("portalInView.DestroySelf");
            portalInView.reset();
        }
    }
    Arrive();
}

void SpeedEntityMoveStrategy::Arrive() {
    path.clear();
    travelled = 0;
    portalInView.reset();
    state = MovingState::FINISHED;
    // Puts the view exactly on the middle but keeps its depth, which AfterGameUpdate clears.
    parent->Object().SetLocalPosition({0, 0, parent->Object().LocalPosition().z});
    if (std::exchange(isDiagonal, false)) parent->SetMaterial(MaskMaterial::game);
}

void SpeedEntityMoveStrategy::AfterGameUpdate(PlayGameView&, TileView&) {
    // A step added since the arrival keeps the view moving, and then nothing may be reset.
    if (state != MovingState::FINISHED || IsMoving()) return;
    state = MovingState::READY;
    reason = MovingReason::NONE;
    speed = speeds.startDropSpeed;
    outDirection = {};
    parent->Object().SetLocalPosition({});
    parent->Object().SetLocalScale(1);
}

}  // namespace board

#include "board/view/move/speed_entity_move_strategy.h"

#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"

#include <algorithm>

namespace board {

using engine::Vec2;

namespace {

Vec2 StepOf(Direction direction) {
    if (!IsDirection(direction)) return {};
    const Coordinate offset = DIRECTION_OFFSETS[static_cast<size_t>(direction)];
    return {static_cast<float>(offset.Column), static_cast<float>(offset.Row)};
}

Vec2 FallOf(const Tile& tile) {
    return tile.DropDirections().empty() ? StepOf(Direction::DOWN) : StepOf(*tile.DropDirections().begin());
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
}

engine::Task<> SpeedEntityMoveStrategy::Move(PlayGameView& playView, Tile& start, Tile& end,
                                             board::MovingReason newReason) {
    // One that still falls keeps its speed.
    if (path.empty() && state != MovingState::FINISHED) speed = speeds.startDropSpeed;
    if (newReason == MovingReason::SWAP) speed = speeds.swapSpeed;
    reason = newReason;
    if (start.EntrancePortal()) {
        AddPassage(playView, start, end, FallOf(start), FallOf(end), MovingState::PORTAL_IN);
    } else {
        AddLeg(playView, start, end);
    }
    return {};
}

engine::Task<> SpeedEntityMoveStrategy::Conveyor(PlayGameView& playView, Tile& start, Tile& end) {
    speed = 0;
    reason = MovingReason::CONVEYOR;
    const IConveyor* const from = start.Conveyor();
    const IConveyor* const to = end.Conveyor();
    if (Tile::IsAdjacent(start, end) || !from || !to) {
        AddLeg(playView, start, end);
    } else {
        AddPassage(playView, start, end, StepOf(from->Output()), -StepOf(to->Input()),
                   MovingState::CONVEYOR_PORTAL);
    }
    return {};
}

Vec2 SpeedEntityMoveStrategy::ShiftTo(PlayGameView& playView, const Tile& start, const Tile& end) {
    const Vec2 shift = (playView.GetTilePosition(start) - playView.GetTilePosition(end)).Flat();
    for (Leg& leg : path) {
        leg.from += shift;
        leg.to += shift;
    }
    return path.empty() ? parent->Object().LocalPosition().Flat() : path.back().to;
}

void SpeedEntityMoveStrategy::AddLeg(PlayGameView& playView, const Tile& start, const Tile& end) {
    const Vec2 from = ShiftTo(playView, start, end);
    path.push_back({from, {}});
}

void SpeedEntityMoveStrategy::AddPassage(PlayGameView& playView, const Tile& start, const Tile& end, Vec2 out,
                                         Vec2 in, board::MovingState firstState) {
    const Vec2 from = ShiftTo(playView, start, end);
    const Vec2 tileSize = playView.TileSize();
    path.push_back({from, from + out * tileSize, firstState});
    path.push_back({-in * tileSize * 0.5f, {}, MovingState::PORTAL_OUT});
}

float SpeedEntityMoveStrategy::RemainingDistance() const {
    float distance = -travelled;
    for (const Leg& leg : path)
        distance += (leg.to - leg.from).Length();
    return std::max(distance, 0.f);
}

void SpeedEntityMoveStrategy::Accelerate(float seconds) {
    if (reason == MovingReason::SWAP) return;
    speed = std::min(speeds.endDropSpeed, speed + seconds * speeds.dropAcceleration);
}

void SpeedEntityMoveStrategy::BeforeGameUpdate(PlayGameView& playView, TileView& tileView) {
    if (!IsMoving()) return;
    const auto seconds = static_cast<float>(engine::FrameLoop::Current().DeltaTime());
    Accelerate(seconds);
    Advance(LimitStep(playView, tileView, speed * seconds));
}

void SpeedEntityMoveStrategy::Advance(float distance) {
    engine::SceneObject& object = parent->Object();
    const float z = object.LocalPosition().z;
    travelled += distance;
    while (!path.empty()) {
        const Leg leg = path.front();
        const float length = (leg.to - leg.from).Length();
        if (length > 0) outDirection = (leg.to - leg.from) / length;
        if (travelled < length) {
            object.SetLocalPosition({leg.from + outDirection * travelled, z});
            // It shrinks on its way into a passage and grows on its way out.
            const float part = travelled / length;
            if (leg.state != MovingState::MOVING)
                object.SetLocalScale(leg.state == MovingState::PORTAL_OUT ? part : 1 - part);
            return;
        }
        travelled -= length;
        path.erase(path.begin());
    }
    travelled = 0;
    state = MovingState::FINISHED;
    object.SetLocalPosition({0, 0, z});
}

void SpeedEntityMoveStrategy::AfterGameUpdate(PlayGameView&, TileView&) {
    if (state != MovingState::FINISHED || IsMoving()) return;
    state = MovingState::READY;
    reason = MovingReason::NONE;
    speed = speeds.startDropSpeed;
    outDirection = {};
    parent->Object().SetLocalPosition({});
    parent->Object().SetLocalScale(1);
}

}  // namespace board

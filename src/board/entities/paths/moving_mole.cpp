/*
 * Tells a caught mole from one that hides by a single flag, isValidMission. A direct hit sets it
 * before the mole is destroyed; a splash leaves it as it is, and CheckMovingMoleStep notes the
 * tile of a destroyed mole without it. When the step runs, it puts new moles on random shaded
 * tiles and reports those left over as caught.
 */
#include "board/entities/paths/moving_mole.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

#include <algorithm>

namespace board {

MovingMolePiece::MovingMolePiece() : EntityKind(EntityIndex::MOVING_MOLE_PIECE) {
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventMatch, Rule::PreventSwap, Rule::PreventShuffle, Rule::PreventGrow}, true);
}

HitResult MovingMolePiece::Hit(PlayGameController&, Tile&, HitType, board::Ability*) {
    if (MatchState() != MatchState::READY) return HitResult::NONE;
    isValidMission = true;
    return {.Changed = true, .Destroyed = true, .PreventHit = false};
}

HitResult MovingMolePiece::SplashHit(PlayGameController&, Tile&, HitType hitType, Entity*, Tile&,
                                     board::Ability*) {
    if (!CanSplashHitByHitType(hitType)) return HitResult::NONE;
    return {.Changed = true, .Destroyed = true, .PreventHit = false};
}

void MovingMolePiece::OnCreateAfterLoad(GameController& controller, Tile&) {
    isValidMission = !controller.AsPlay();
}

void MovingMolePiece::Apply(GameController& controller, Tile* tile) {
    // Not on this one: plays make their moles from the same template.
    MovingMolePiece& placed = *Clone(controller.Arena())->As<MovingMolePiece>();
    placed.isValidMission = !controller.AsPlay();
    // The qualified call goes past this override, which would otherwise call itself without end.
    placed.Entity::Apply(controller, tile);
}

void CheckMovingMoleStep::OnDestroyEntity(Tile& tile, Entity& entity) {
    const MovingMolePiece* const mole = entity.As<MovingMolePiece>();
    if (mole && !mole->CountsForMission()) hidingMoleTiles.push_back(tile.Index());
}

void CheckMovingMoleStep::TakeOver(const AfterMatchStep& other) {
    // The cast is unchecked: the caller has to pass a step of the same kind.
    hidingMoleTiles = static_cast<const CheckMovingMoleStep&>(other).hidingMoleTiles;
}

bool CheckMovingMoleStep::CanPlaceMovingMolePiece(const Tile& tile) const {
    // The tests for shade and piece come first and prove that the tile has entities, so front()
    // has one to return.
    return tile.HasEntity(EntityIndex::NORMAL_SHADE) && tile.HasEntity(EntityIndex::NORMAL_PIECE) &&
           !tile.HasLock() && tile.Entities().Sorted().front()->Layer() <= Layer::PIECE;
}

engine::Task<StepResult> CheckMovingMoleStep::Activate(PlayGameController& controller, bool timePaused) {
    // A paused run keeps the list for a later one.
    if (timePaused || hidingMoleTiles.empty()) co_return StepResult::FINISHED;
    // Emptied before the first await, so moles destroyed while this run is suspended go on a fresh
    // list.
    std::vector<int> hiding = std::exchange(hidingMoleTiles, {});
    std::vector<Tile*> places;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(places),
                         [this](const Tile* tile) { return CanPlaceMovingMolePiece(*tile); });
    Shuffle(places, controller.Random());
    // Three hiding moles and two places leave two places and one mole; two moles and five places
    // leave two places and none. Cutting the places first keeps the subtraction below from
    // wrapping around.
    places.resize(std::min(places.size(), hiding.size()));
    hiding.resize(hiding.size() - places.size());

    TaskGroup appearing;
    for (Tile* tile : places) {
        MovingMolePiece& mole = *controller.Arena().Make<MovingMolePiece>();
        tile->SetEntity(mole, {Ignore::Mission, Ignore::Effect});
        if (IPlayGameView* const view = controller.View())
            appearing.Add(view->OnMakeEntity(*tile, mole, MakeEntityReason::NONE));
    }
    co_await appearing.End();
    if (hiding.empty()) co_return StepResult::FINISHED;

    MovingMolePiece& caught = *controller.Arena().Make<MovingMolePiece>();
    // One mole that lies on no tile stands for all that are left. With the flag set it can count
    // for missions, and OnDestroyEntity would not list it as hiding.
    caught.SetCountsForMission(true);
    TaskGroup reports;
    for (const int index : hiding)
        reports.Add(
            controller.SendDestroyEntity(*controller.GetTile(index), caught, Ignore::Effect, HitType::NONE));
    co_await reports.End();
    co_return StepResult::FINISHED;
}

}  // namespace board

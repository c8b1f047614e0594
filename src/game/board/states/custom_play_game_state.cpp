/*
 * Runs the board while a move plays out and keeps the after-move steps going beside it.
 * ExecuteInteractionInfos sets the pivot tile, lets the base class carry out the interactions, and
 * starts ActivateStep, which waits for the input lock to open and then activates the steps.
 * stepRuns counts those runs, and IsBoardStable stays false until it is back at 0, while IsAtRest
 * judges the board alone.
 */
#include "game/board/states/custom_play_game_state.h"

#include "board/model/rules/single_interactions.h"
#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "game/board/match/custom_match_conditions.h"
#include "game/board/setup/custom_play_game_controller.h"

namespace game {

// Picks the tapped tile only if its cached colour group reaches the minimum size: with a minimum
// of 5, a group of 5 counts and one of 4 gives null. No interaction, no input tile or no cached
// group gives null too.
static const board::Tile* FindPivotTile(const board::Interactions& interactions) {
    if (interactions.empty() || interactions.front()->InputTiles().empty()) return nullptr;
    const board::Tile* const tapped = interactions.front()->InputTiles().front();
    const board::TileSet* const group = tapped->CachedColorConnectedTiles();
    const bool isLarge =
        group && static_cast<int>(group->size()) >= CustomSameMatchCondition::GetMinimumViewMatchEventCount();
    return isLarge ? tapped : nullptr;
}

void CustomPlayGameState::HandleUserInput(board::PlayGameController& controller,
                                          std::span<board::Tile* const> tiles) {
    if (CustomPlayGameController::From(controller).IsLockedInput()) return;
    SameMatchPlayGameState::HandleUserInput(controller, tiles);
}

void CustomPlayGameState::UseAbility(board::PlayGameController& controller, board::Ability& ability,
                                     std::span<board::Tile* const> tiles) {
    board::Interactions interactions;
    interactions.push_back(board::AbilityInteraction::Get(controller, ability, tiles));
    ExecuteInteractionInfos(controller, std::move(interactions));
}

void CustomPlayGameState::Update(board::PlayGameController& controller) {
    auto& play = CustomPlayGameController::From(controller);
    play.RefreshColorGroups();
    // With the board at rest and only steps outstanding, the base update is skipped. IsBoardStable
    // could not tell this case, since it is false whenever a run is open.
    const bool waitsOnlyForSteps = stepRuns > 0 && IsAtRest(controller);
    if (!play.IsPaused() && !waitsOnlyForSteps) SameMatchPlayGameState::Update(controller);
}

void CustomPlayGameState::ExecuteInteractionInfos(board::PlayGameController& controller,
                                                  board::Interactions interactions) {
    // Has to come first, because the next line moves the interactions away.
    CustomPlayGameController::From(controller).SetPivotTile(FindPivotTile(interactions));
    SameMatchPlayGameState::ExecuteInteractionInfos(controller, std::move(interactions));
    if (!steps.empty()) controller.Start(ActivateStep(controller));
}

engine::Task<> CustomPlayGameState::ActivateStep(board::PlayGameController& controller) {
    // One run serves all moves that come while it waits.
    if (controller.UsedMove() == lastMove) co_return;
    // Noted before the first wait, so a second call under the same move count returns at once and
    // does not run the steps again.
    lastMove = controller.UsedMove();
    // Holds the count up until the coroutine ends, also when the wait is cancelled.
    const engine::RaisedCount run(stepRuns);
    auto& play = CustomPlayGameController::From(controller);
    const std::function<bool()> canAct = [&play] { return !play.IsLockedInput(); };
    co_await engine::WaitUntil(canAct, controller.CancellationToken());
    std::vector<engine::Task<board::StepResult>> running;
    for (const std::unique_ptr<board::AfterMatchStep>& step : steps)
        running.push_back(step->Activate(controller, false));
    for (engine::Task<board::StepResult>& step : running)
        co_await step;
}

void CustomPlayGameState::ValidateEntities(board::PlayGameController& controller) {
    CustomPlayGameController::From(controller).OnCountCubes();
    SameMatchPlayGameState::ValidateEntities(controller);
}

bool CustomPlayGameState::IsBoardStable(board::PlayGameController& controller) {
    return stepRuns == 0 && IsAtRest(controller);
}

bool CustomPlayGameState::IsAtRest(board::PlayGameController& controller) {
    return !CustomPlayGameController::From(controller).IsCollecting() &&
           SameMatchPlayGameState::IsBoardStable(controller);
}

void CustomPlayGameState::OnDestroyEntity(board::Tile& tile, board::Entity& entity) {
    for (const std::unique_ptr<board::AfterMatchStep>& step : steps)
        step->OnDestroyEntity(tile, entity);
}

void CustomPlayGameState::TakeOver(const board::GameState& other) {
    SameMatchPlayGameState::TakeOver(other);
    const auto& theirs = static_cast<const CustomPlayGameState&>(other);
    lastMove = theirs.lastMove;
    // Steps are paired by position, so both states need the same kinds in the same order. stepRuns
    // is not copied, as the open runs belong to the other state.
    for (size_t index = 0; index < steps.size(); ++index)
        steps[index]->TakeOver(*theirs.steps[index]);
}

void CustomPlayGameState::MoveToCopy(board::BoardCopy& copy) {
    for (const std::unique_ptr<board::AfterMatchStep>& step : steps)
        step->MoveToCopy(copy);
}

void CustomPlayGameState::OnNotFoundStraightDrop(board::Tile& tile) {
    // Nothing is owed to a locked tile: what stands above it stays.
    if (tile.IsLocked() && !tile.CanPassThrough()) {
        tile.SetDropCount(0);
    } else {
        SameMatchPlayGameState::OnNotFoundStraightDrop(tile);
    }
}

}  // namespace game

/*
 * Holds queued boosters and puts them on the board as one step. AddBooster makes the entity and
 * hands it to the base class's queue; Activate later locks input and awaits Place, which each
 * subclass sends to its own function of CustomBoosterCreator. That function gets the step itself
 * as listener and asks it for entities through GetCreateEntity.
 */
#include "game/board/boosters/booster_steps.h"

#include "game/board/boosters/custom_booster_creator.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_play_game_controller.h"

namespace game {

using namespace board;

static Entity* MakeBooster(Arena& arena, BoosterIndex index) {
    switch (index) {
        case BoosterIndex::START_WITH_LINE_PIECE:
            return arena.Make<CustomLinePiece>(ColorIndex::NO_COLOR, LineDirection::RANDOM);
        case BoosterIndex::START_WITH_BOMB_PIECE:
            return arena.Make<CustomBombPiece>(ColorIndex::NO_COLOR);
        case BoosterIndex::START_WITH_RAINBOW_PIECE:
            return arena.Make<CustomRainbowPiece>(ColorIndex::RANDOM);
        case BoosterIndex::DOUBLE_FLYER:
            return arena.Make<CustomFlyAwayPiece>();
        // START_WITH_LINE_AND_BOMB_PIECE ends here too; null tells AddBooster to queue nothing.
        default:
            return nullptr;
    }
}

void BoosterQueueStep::AddBooster(PlayGameController& controller, BoosterIndex index) {
    if (Entity* const booster = MakeBooster(controller.Arena(), index))
        CheckBoosterStep::AddBooster(*booster);
}

engine::Task<StepResult> BoosterQueueStep::Activate(PlayGameController& controller, bool) {
    // Leaves before the input lock is taken, so a step that cannot place anything does not hold up
    // taps.
    if (!CanCreate(controller) || CustomPlayGameController::From(controller).IsIngameBoosterSelected())
        co_return StepResult::UNCHANGED;
    const InputLock inputLock(controller);
    co_await Place(controller);
    co_return StepResult::FINISHED;
}

Entity* BoosterQueueStep::GetCreateEntity(PlayGameController& controller, Tile& tile) {
    // Null is passed on: the tile search then drops that tile and tries another.
    Entity* const booster = CheckBoosterStep::GetCreateEntity(controller, tile);
    // A line's direction is drawn only now, so that a seed deals the same cubes with boosters and without.
    if (booster) booster->OnCreateInGame(controller);
    return booster;
}

engine::Task<> CustomCheckBoosterStep::Place(PlayGameController& controller) {
    return CustomBoosterCreator::Create(controller, *this, GetCreateBoosterCount(),
                                        CreateBoosterReason::BOOSTER_STEP, Ignore::Effect);
}

// Unlike the other step, this places nothing when there are fewer candidate tiles than boosters.
engine::Task<> CustomCheckPicnicBasketStep::Place(PlayGameController& controller) {
    return CustomBoosterCreator::CreatePicnicBasketBooster(controller, *this, GetCreateBoosterCount(),
                                                           CreateBoosterReason::NONE, Ignore::Effect);
}

}  // namespace game

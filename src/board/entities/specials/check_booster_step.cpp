/*
 * Feeds the player's boosters from a queue to BoosterCreator, which gets this step as its
 * listener. GetCreateEntity shows the front booster and AfterCreateBooster removes it, so the two
 * have to be called in turn for one booster after another. What is still queued when Activate
 * finishes stays for a later call.
 */
#include "board/entities/specials/check_booster_step.h"

#include "board/entities/specials/booster_creator.h"
#include "board/model/controller/board_copy.h"
#include "board/model/grid/tile.h"

#include <stdexcept>

namespace board {

engine::Task<StepResult> CheckBoosterStep::Activate(PlayGameController& controller, bool) {
    if (CanCreate(controller)) {
        // The flag for paused time is ignored, so boosters are placed during a pause too.
        co_await BoosterCreator::Create(controller, *this, CreateBoosterReason::BOOSTER_STEP);
    }
    co_return StepResult::FINISHED;
}

void CheckBoosterStep::TakeOver(const AfterMatchStep& other) {
    // The cast is unchecked: other must be a CheckBoosterStep. Only pointers are copied, so both
    // steps name the same entities until MoveToCopy exchanges them for those of the copy.
    boosterEntities = static_cast<const CheckBoosterStep&>(other).boosterEntities;
}

void CheckBoosterStep::MoveToCopy(BoardCopy& copy) {
    for (Entity*& booster : boosterEntities)
        booster = copy.Of(booster);
}

Entity* CheckBoosterStep::GetCreateEntity(PlayGameController&, Tile& tile) {
    if (boosterEntities.empty()) return nullptr;
    Entity* const booster = boosterEntities.front();
    IColor* const colored = booster->As<IColor>();
    if (colored && colored->Color() == ColorIndex::RANDOM) {
        if (!tile.Piece()) throw std::logic_error("Booster Create Only On NormalPiece");
        // Written into the queued entity itself, so a repeated call finds a fixed colour and no
        // longer asks the tile.
        colored->SetColor(tile.Piece()->GetColor());
    }
    return booster;
}

engine::Task<> CheckBoosterStep::AfterCreateBooster(engine::CancellationToken) {
    // This is no coroutine: the booster leaves the queue at the call, not when the task is
    // awaited.
    if (!boosterEntities.empty()) boosterEntities.erase(boosterEntities.begin());
    return {};
}

}  // namespace board

/*
 * Gives a colour to the pieces marked RANDOM, then checks whether the board can be played, and
 * draws again for the same pieces if not. Pieces with a set colour are never touched.
 */
#include "board/model/rules/random_color_calculator.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_helper.h"

#include <vector>

namespace board {
namespace {

std::vector<IColor*> GetRandomColorEntities(const PlayGameController& controller) {
    std::vector<IColor*> openColored;
    for (Tile* tile : controller.Tiles()) {
        for (Entity* entity : tile->Entities()) {
            IColor* const colored = entity->As<IColor>();
            if (colored && colored->Color() == ColorIndex::RANDOM) openColored.push_back(colored);
        }
    }
    return openColored;
}

void ChangeRandomColor(PlayGameController& controller, std::span<IColor* const> entities) {
    for (IColor* colored : entities)
        colored->SetColor(controller.CalculateRandomColor());
}

}  // namespace

void SameMatchRandomColorCalculator::Calculate(PlayGameController& controller) const {
    // Collected once, before the first draw: afterwards these pieces could no longer be told by
    // the colour RANDOM.
    const std::vector<IColor*> openColored = GetRandomColorEntities(controller);
    if (openColored.empty()) return;

    // If no draw succeeds, the colours of the last one stay and the caller is not told.
    for (int attempt = 0; attempt < RANDOM_RETRY_COUNT; ++attempt) {
        ChangeRandomColor(controller, openColored);
        if (InteractionHelper::IsInteractable(controller, std::nullopt)) return;
    }
}

}  // namespace board

#include "board/model/rules/random_color_calculator.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_helper.h"

#include <vector>

namespace board {

void SameMatchRandomColorCalculator::Calculate(PlayGameController& controller) const {
    std::vector<IColor*> openColored;
    for (Tile* tile : controller.Tiles()) {
        for (Entity* entity : tile->Entities()) {
            IColor* const colored = entity->As<IColor>();
            if (colored && colored->Color() == ColorIndex::RANDOM) openColored.push_back(colored);
        }
    }
    if (openColored.empty()) return;

    for (int attempt = 0; attempt < RANDOM_RETRY_COUNT; ++attempt) {
        for (IColor* colored : openColored)
            colored->SetColor(controller.CalculateRandomColor());
        if (InteractionHelper::IsInteractable(controller, std::nullopt)) return;
    }
}

}  // namespace board
